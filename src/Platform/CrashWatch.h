#pragma once
// Handles a crash of the program. Its thread is there from the start. On a crash it stops all other threads,
// writes a dump, closes the window, and then calls a function that reports the crash. Whatever happens
// meanwhile, the program ends within 20 seconds.
//
//     CrashWatch watch{dumpFile, [&](const Crash& crash) { reports.Tell(crash); }};

#include "Platform/Minidump.h"

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

struct Crash : Fault {
    // The codes that the developers' tools know. Any other crash has the number of its signal.
    static constexpr std::uint32_t ForbiddenAddress = 0xC0000005, FullStack = 0xC00000FD,
                                   UncaughtException = 0xE06D7363;

    std::uint32_t code = 0;
    std::string thrown; // type of the exception
    std::string said;   // text of the exception
    int lastError = 0;  // errno of the thread that crashed
    int dumpError = 0;  // why the dump couldn't be written
};

class CrashWatch {
public:
    // The dump's folder is created when it is needed. `tell` runs on the watch's thread while all other
    // threads stand still, some perhaps holding locks: use Attempt for whatever could wait for one.
    CrashWatch(const std::filesystem::path& dump, std::function<void(const Crash&)> tell);
    ~CrashWatch();
    CrashWatch(const CrashWatch&) = delete;

    // Writes a dump of the running program, which goes on. Returns 0, or the error.
    int WriteDump(const std::filesystem::path& file, DumpContent content);

    // Does the work on its own thread. False when it crashes or takes too long; it is then abandoned.
    static bool Attempt(std::function<void()> work, std::chrono::milliseconds patience);

private:
    struct Watch;
    std::unique_ptr<Watch> m_watch;
};

// A second stack, on which a thread can report that its own is full. The watch's creator gets one.
class SpareStack {
public:
    SpareStack();
    ~SpareStack();
    SpareStack(const SpareStack&) = delete;

private:
    static constexpr std::size_t Size = 0x10000;
    const std::unique_ptr<char[]> m_memory{new char[Size]};
    stack_t m_before;
};
