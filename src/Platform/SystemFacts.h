#pragma once
// What kind of machine this is and how busy, for those who look for the reason of a fault.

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
std::string SystemName(); // with its version
std::vector<std::string> RunningPrograms();
std::vector<std::string> LoadedModules();     // of this process, by their paths
std::vector<std::string> HardwareAddresses(); // of the network adapters: 0x0123456789ab
