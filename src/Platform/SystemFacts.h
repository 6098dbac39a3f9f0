#pragma once
// Facts about the computer and how busy it is, for crash reports.

#include <cstdint>
#include <string>
#include <vector>

struct MemoryFacts { // in bytes
    std::uint64_t physical = 0, freePhysical = 0;
    std::uint64_t pageFile = 0, freePageFile = 0;
    std::uint64_t addresses = 0, usedAddresses = 0; // of this process
    std::uint64_t workingSet = 0, peakWorkingSet = 0;
};
MemoryFacts ReadMemoryFacts();

std::string ProcessorName();
std::string SystemName(); // with the version
std::vector<std::string> RunningPrograms();
std::vector<std::string> LoadedModules();     // paths of the libraries in this process
std::vector<std::string> HardwareAddresses(); // of the network adapters, like 0x0123456789ab
