/*
 * Turns facts about the computer and the process into the texts of a report. The small functions
 * each format one block from figures that the caller has read; LogSystem writes three of these
 * blocks to a log, and PcReport joins them with the addresses, programs and modules. Both read the
 * memory facts once and pass them on, so the figures within one text agree. ClientMemoryText
 * serves the memory command and has its own layout.
 */
#include "Framework/Reports/SystemTexts.h"

#include <clocale>
#include <cstdlib>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

namespace {

// On Linux this link leads to the file of the running program, wherever it was started from.
constexpr auto Program = "/proc/self/exe";

std::string Lines(const std::vector<std::string>& texts) {
    std::string lines;
    for (const auto& text : texts) lines += text + "\n";
    return lines;
}

} // namespace

std::string GetLocalTimeStamp(const Clock& clock) {
    const auto now = clock.GetLocalTime();
    return Sprintf("%04d%02d%02d-%02d%02d%02d", now.year, now.month, now.day, now.hour, now.minute,
                   now.second);
}

std::string GetExeFileDate() {
    struct stat facts {};
    tm date{};
    if (stat(Program, &facts) != 0 || !localtime_r(&facts.st_mtime, &date)) return {};
    // The year counts from 1900 and the month from 0, so 124, 0 and 31 become "20240131". The date
    // is that of the last change to the file, in local time.
    return Sprintf("%04d%02d%02d", date.tm_year + 1900, date.tm_mon + 1, date.tm_mday);
}

std::string SystemInfoText() {
    return Sprintf(" = SYSTEM_INFO = \ndwPageSize ( %d )\ndwNumberOfProcessors ( %d )\n",
                   sysconf(_SC_PAGESIZE), std::thread::hardware_concurrency());
}

std::string MemoryStatusText(const MemoryFacts& facts) {
    // The used amounts are total minus free, in bytes: 8000 in all with 3000 free gives 5000. The
    // facts hold the used address space instead, so there the free amount is calculated.
    return Sprintf(" = MEMORYSTATUSEX = \nullTotalPhys ( %d )\nUsing Phys Mem ( %d )\n"
                   "ullTotalPageFile ( %d )\nullAvailPageFile ( %d )\n"
                   "ullTotalVirtual ( %d )\nullAvailVirtual ( %d )\nUsing Virtual Mem ( %d )\n",
                   facts.physical, facts.physical - facts.freePhysical, facts.pageFile, facts.freePageFile,
                   facts.addresses, facts.addresses - facts.usedAddresses, facts.usedAddresses);
}

std::string ProcessMemoryText(const MemoryFacts& facts) {
    // A running process occupies some memory, so 0 can only mean that the figure wasn't available.
    if (facts.workingSet == 0) return " = PROCESS_MEMORY_COUNTERS_EX = ..... Fail\n";
    return Sprintf(" = PROCESS_MEMORY_COUNTERS_EX = \nPeakWorkingSetSize ( %d )\nWorkingSetSize ( %d )\n",
                   facts.peakWorkingSet, facts.workingSet);
}

void LogSystem(CXLogImplement& log) {
    const auto facts = ReadMemoryFacts();
    // Raw mode is on for these three blocks only and must be switched off again, or later lines of
    // the log would be written raw too.
    log.SetRawMode(true);
    for (const auto& text : {SystemInfoText(), MemoryStatusText(facts), ProcessMemoryText(facts)})
        log.WriteLevel(0, text);
    log.SetRawMode(false);
}

// Readers search for these headings, so they are all written, even when this system has nothing to say.
std::string PcReport(const Machine& machine) {
    std::vector<std::string> addresses;
    for (const auto& [a, b, c, d] : machine.addresses)
        addresses.push_back(Sprintf("%d.%d.%d.%d", a, b, c, d));
    const auto memory = ReadMemoryFacts();
    // Null when the variable isn't set; the heading then gets an empty text.
    const char* language = std::getenv("LANG");
    // With an error code read_symlink doesn't throw. On failure the path is empty and the rest of
    // the report is still made.
    std::error_code error;
    // Shifting by 20 turns bytes into whole megabytes and drops the remainder: 17179869184 becomes
    // 16384.
    return Sprintf("[실행파일]\n%s\n[MyIP]\n%s\n[MyMac]\n%s\n\n[덤프시간]\n%s\n",
                   std::filesystem::read_symlink(Program, error).string(), Lines(addresses),
                   Lines(HardwareAddresses()), GetLocalTimeStamp(machine.clock)) +
           Sprintf("\n[SysInfo]\nCPU \t\t: %s\nMEMORY \t\t: %dMB RAM\nDIRECT X  \t: \nOS \t\t: %s\n"
                   "NATION \t\t: %s\nPAGE \t\t: %dMB used, %dMB available\n\n",
                   ProcessorName(), memory.physical >> 20, SystemName(), language ? language : "",
                   (memory.pageFile - memory.freePageFile) >> 20, memory.freePageFile >> 20) +
           SystemInfoText() + "\n" + MemoryStatusText(memory) + "\n" + ProcessMemoryText(memory) +
           "\n[ProcessNames]\n" + Lines(RunningPrograms()) + "\n[DLLNames]\n" + Lines(LoadedModules()) + "\n";
}

std::string ClientMemoryText(const MemoryFacts& facts, std::uint64_t baseline) {
    // Divides as a floating-point number to keep the fraction, unlike the shift in PcReport:
    // 1572864 bytes are shown as 1.50.
    const auto megabytes = [](std::uint64_t bytes) { return static_cast<double>(bytes) / 1048576; };
    return Sprintf(
        "전체 물리 메모리\t: %.2f MB\n사용중인 물리 메모리\t: %.2f MB\n전체 가상 메모리\t: %.2f MB\n"
        "게임 전 가상 메모리\t: %.2f MB\n사용중인 가상 메모리\t: %.2f MB\n",
        megabytes(facts.physical), megabytes(facts.physical - facts.freePhysical), megabytes(facts.addresses),
        megabytes(baseline), megabytes(facts.usedAddresses));
}
