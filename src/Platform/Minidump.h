#pragma once
// Writes a dump that debuggers can open. It shows where each thread was when the program crashed.
//
//     lldb -c GameDump.dmp -o "thread backtrace all"
//
// The writer runs in a crashed program, so it allocates no memory and takes no locks.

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
    std::uintptr_t address = 0; // the address that the program wasn't allowed to access
    bool writes = false;
};

enum class DumpContent {
    // Enough to see the calls. Any word on a stack that isn't an address of that stack or of a module is
    // written as 0, since it could be part of a password or a chat line.
    Calls,
    // All memory, with the player's private data. Such a dump must stay on this machine.
    Everything
};

// The thread with the fault comes first. Pass no fault when the program hasn't crashed.
bool WriteMinidump(int file, std::span<const StoppedThread> threads, const Fault* fault, DumpContent content);
