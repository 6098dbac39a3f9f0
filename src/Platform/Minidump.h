#pragma once
// A picture of the running program in the file format that debuggers open: who is where in which call.
//
//     lldb -c GameDump.dmp -o "thread backtrace all"
//
// It is written while the program falls: without allocations, without locks.

#include <cstdint>
#include <span>
#include <sys/types.h>
#include <ucontext.h>

struct StoppedThread {
    pid_t id = 0;
    const ucontext_t* registers = nullptr;
};

struct Fault {
    int signal = 0;
    std::uintptr_t address = 0; // that was forbidden
    bool writes = false;
};

enum class DumpContent {
    // Enough for the calls. What lies on a stack and is no address there or in a module is written as 0: it
    // may be a password or what a player has said.
    Calls,
    // All memory, with everything that the player keeps to himself. It stays on this machine.
    Everything
};

// The thread that has the fault comes first; without a fault there is none such.
bool WriteMinidump(int file, std::span<const StoppedThread> threads, const Fault* fault, DumpContent content);
