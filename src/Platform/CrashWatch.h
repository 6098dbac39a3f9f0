#pragma once
// Stands by for the moment when the program falls over. Its thread is there from the beginning: it stops all
// others, writes a dump, takes the window away, and then lets somebody tell the rest. Whatever happens
// meanwhile, the program has ended after 20 seconds.
//
//     CrashWatch watch{dumpFile, [&](const Crash& crash) { reports.Tell(crash); }};

#include "Platform/Minidump.h"

#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>

struct Crash : Fault {
    // As the makers' tools number them. Anything else has its signal's number.
    static constexpr std::uint32_t ForbiddenAddress = 0xC0000005, FullStack = 0xC00000FD,
                                   UncaughtException = 0xE06D7363;

    std::uint32_t code = 0;
    std::string thrown; // the exception's type
    std::string said;   // and its text
    int lastError = 0;  // errno of the thread that fell
    int dumpError = 0;  // why there is no dump
};

class CrashWatch {
public:
    // The dump's folder is made when it is needed. The function runs on the watch's thread while all others
    // stand still, perhaps with locks in their hands: see Attempt.
    CrashWatch(const std::filesystem::path& dump, std::function<void(const Crash&)> tell);
    ~CrashWatch();
    CrashWatch(const CrashWatch&) = delete;

    // Of the running program, which goes on. 0, or why it wasn't possible.
    int WriteDump(const std::filesystem::path& file, DumpContent content);

    // Does it on a thread of its own. False when that has fallen over or takes longer: it is left behind.
    static bool Attempt(std::function<void()> work, std::chrono::milliseconds patience);

private:
    struct Watch;
    std::unique_ptr<Watch> m_watch;
};

// A thread that has this can tell even that its own stack is full. The watch gives one to its maker's thread.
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
