/*
 * Collects its facts from the text files that Linux offers under /proc, /sys and /etc. Two helpers
 * find a line by its beginning and take the number or the text from it; the lists come from
 * walking folders or the memory map of the process. A file that can't be read gives 0, an empty
 * text or no entry.
 */
#include "Platform/SystemFacts.h"

#include "Platform/MemoryMap.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sys/utsname.h>

namespace fs = std::filesystem;

namespace {

// The value in a line such as "MemTotal:   16303428 kB"; 0 when the line is missing.
std::uint64_t Kilobytes(const char* file, std::string_view name) {
    // strtoull skips the spaces and stops before the unit, so 16303428 kB becomes 16694710272
    // bytes. The name includes the colon, as the number is read right behind it.
    std::ifstream facts{file};
    for (std::string line; std::getline(facts, line);)
        if (line.starts_with(name)) return std::strtoull(line.c_str() + name.size(), nullptr, 10) * 1024;
    return 0;
}

std::string After(const char* file, std::string_view name, char separator) {
    std::ifstream facts{file};
    for (std::string line; std::getline(facts, line);)
        if (line.starts_with(name)) {
            // Without a separator, find returns npos, and adding 1 wraps to 0, so the whole line
            // is kept. Both calls of min keep substr from starting behind the end, which would
            // throw.
            const auto value = line.substr(std::min(line.find(separator) + 1, line.size()));
            return value.substr(std::min(value.find_first_not_of(" \""), value.size()));
        }
    return {};
}

} // namespace

MemoryFacts ReadMemoryFacts() {
    constexpr auto machine = "/proc/meminfo", process = "/proc/self/status";
    // The size of the address space is a fixed 2^47 bytes, or 128 TiB; the other values are read
    // anew at each call.
    return {.physical = Kilobytes(machine, "MemTotal:"),
            .freePhysical = Kilobytes(machine, "MemAvailable:"),
            .pageFile = Kilobytes(machine, "SwapTotal:"),
            .freePageFile = Kilobytes(machine, "SwapFree:"),
            .addresses = std::uint64_t{1} << 47,
            .usedAddresses = Kilobytes(process, "VmSize:"),
            .workingSet = Kilobytes(process, "VmRSS:"),
            .peakWorkingSet = Kilobytes(process, "VmHWM:")};
}

std::string ProcessorName() { return After("/proc/cpuinfo", "model name", ':'); }

std::string SystemName() {
    auto name = After("/etc/os-release", "PRETTY_NAME", '=');
    // After drops only the quote in front, so the closing one is removed here.
    std::erase(name, '"');
    utsname kernel{};
    uname(&kernel);
    return name + " (" + kernel.sysname + " " + kernel.release + ")";
}

std::vector<std::string> RunningPrograms() {
    std::vector<std::string> names;
    std::error_code gone;
    for (const auto& process : fs::directory_iterator{"/proc", gone}) {
        std::ifstream file{process.path() / "comm"};
        // Folders of processes are named by number, while others, such as "self", begin with a
        // letter. A process can end before its file is read; getline then fails and it is left
        // out.
        if (std::string name; process.path().filename().string()[0] <= '9' && std::getline(file, name))
            names.push_back(name);
    }
    return names;
}

std::vector<std::string> LoadedModules() {
    std::vector<std::string> paths;
    // A library can have several executable blocks in a row, so a path equal to the last one isn't
    // repeated. The leading slash leaves out blocks that don't come from a file.
    for (MemoryMap map; const auto block = map.Next();)
        if (block->rights == "r-xp" && block->name.starts_with('/') &&
            (paths.empty() || paths.back() != block->name))
            paths.emplace_back(block->name);
    return paths;
}

std::vector<std::string> HardwareAddresses() {
    std::vector<std::string> addresses;
    std::error_code gone;
    for (const auto& adapter : fs::directory_iterator{"/sys/class/net", gone}) {
        std::ifstream file{adapter.path() / "address"};
        std::string address; // 01:23:45:67:89:ab
        std::getline(file, address);
        std::erase(address, ':');
        constexpr std::size_t digits = 12;
        // Leaves out adapters without a real address, such as the loopback with its zeros. Longer
        // addresses are cut to 12 digits.
        if (address.size() >= digits && address.find_first_not_of('0') != address.npos)
            addresses.push_back("0x" + address.substr(0, digits));
    }
    return addresses;
}
