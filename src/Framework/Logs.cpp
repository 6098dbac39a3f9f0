/*
 * Sets up the client's logs in two steps: the constructor gives them the clock, the folder and
 * their targets, and the Open methods later choose file names, windows and line limits. Dated
 * names take the day from the machine's clock, which is kept by reference and must outlive the
 * logs.
 */
#include "Framework/Logs.h"

#include <unistd.h>

namespace {

constexpr int LinesInMemory = 1000;

XLog& Open(CXLogImplement& log, std::string_view file) {
    // A visible window marks a log that is already open, so a later call returns it unchanged and
    // ignores the file name.
    if (log.IsLogWindowVisible()) return log;
    log.ShowLogWindow(true);
    log.SetMaxLines(LinesInMemory);
    log.SetLogFile(file);
    return log;
}

} // namespace

Logs::Logs(const Machine& machine)
    : main{machine.clock, machine.gameFolder, LogTo::File | LogTo::Window}, network{machine.clock,
                                                                                    machine.gameFolder,
                                                                                    LogTo::File},
      patch{machine.clock, machine.gameFolder, LogTo::File}, areas{machine.clock, machine.gameFolder,
                                                                   LogTo::File | LogTo::Window},
      siege{machine.clock, machine.gameFolder, LogTo::File | LogTo::Window},
      points{machine.clock, machine.gameFolder, LogTo::File}, m_clock{machine.clock} {}

void Logs::OpenMainLog() {
    const auto day = m_clock.GetLocalTime();
    // The process ID keeps two clients that run on the same day in separate files.
    main.SetLogFile(Sprintf("TestLog%d_%4d_%02d_%02d.txt", getpid(), day.year, day.month, day.day));
    main.SetMaxLines(LinesInMemory);
}

void Logs::OpenNetworkLog() {
    const auto day = m_clock.GetLocalTime();
    network.ShowLogWindow(true);
    network.SetLogFile(Sprintf("NetLog_%4d_%02d_%02d_%d.txt", day.year, day.month, day.day, getpid()));
    IntroduceProcess(network);
}

void Logs::OpenPatchLog() {
    // The patch office can ask for this log twice in one start, for loose files and for unpacked
    // ones; the check keeps the start line from being written again.
    if (patch.IsLogWindowVisible()) return;
    const auto day = m_clock.GetLocalTime();
    patch.SetLogFile(Sprintf("PatchLog_%4d_%02d_%02d.txt", day.year, day.month, day.day));
    patch.SetMaxLines(LinesInMemory);
    patch.ShowLogWindow(true);
    patch.Write(">>Patch Log info Started...");
}

XLog& Logs::OpenAreaLog() { return Open(areas, "MaskBGMErrorLog.txt"); }
XLog& Logs::OpenSiegeLog() { return Open(siege, Sprintf("SiegeWarfareLog_%d.txt", getpid())); }
XLog& Logs::OpenPointsLog() { return Open(points, "WarfarePointUI_Log.txt"); }

void IntroduceProcess(XLog& log) { log.Print("==================ProcessID %d================", getpid()); }
