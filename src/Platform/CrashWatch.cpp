/*
 * Turns a fatal signal or an uncaught exception into a dump and a report. The faulting thread only
 * notes the facts, wakes a thread that was started in advance, and waits. That thread halts the
 * others by signal, writes the dump from their registers, passes the crash to the callback and
 * ends the process. The running program can order a dump from the same thread and goes on
 * afterwards. The handlers find the shared state through one global pointer, which has to be set
 * before they are installed.
 */
#include "Platform/CrashWatch.h"

#include <array>
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdlib>
#include <cstring>
#include <cxxabi.h>
#include <dirent.h>
#include <fcntl.h>
#include <semaphore.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <thread>
#include <unistd.h>

using Time = std::chrono::steady_clock;

namespace {

constexpr std::array Faults{SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
constexpr std::size_t MostThreads = 256;
constexpr std::chrono::seconds LongestReport{20};
constexpr std::chrono::milliseconds LongestStop{500};

int StopSignal() { return SIGRTMIN + 1; }
// Skips destructors and exit handlers, which could wait for a halted thread. SIGSEGV, 11, gives
// status 139.
[[noreturn]] void End(int signal) { _exit(128 + signal); }

void Nap() {
    constexpr timespec millisecond{0, 1000000};
    nanosleep(&millisecond, nullptr);
}
// A signal can interrupt the wait; only a return of 0 means that the semaphore was posted.
void Await(sem_t& call) {
    while (sem_wait(&call) != 0) {
    }
}

template <std::size_t Size>
void Copy(const char* text, std::array<char, Size>& to) {
    std::strncpy(to.data(), text, Size - 1);
}

} // namespace

struct CrashWatch::Watch {
    Watch(const std::filesystem::path& dump, std::function<void(const Crash&)> itsTell)
        : dumpFile{dump}, folder{dump.parent_path()},
          folderAbove{dump.parent_path().parent_path()}, tell{std::move(itsTell)} {}

    void Run();
    [[noreturn]] void ReportCrash();
    std::span<const StoppedThread> StopOthers(bool crashed);
    int WriteTo(const char* file, DumpContent content, const Crash* reported);

    static void OnFault(int signal, siginfo_t* info, void* registers);
    static void OnStop(int signal, siginfo_t* info, void* registers);
    [[noreturn]] static void OnTerminate();

    const std::string dumpFile, folder, folderAbove;
    const std::function<void(const Crash&)> tell;

    // The threads that were asked to stop; the crashed one comes first.
    struct Asked {
        std::atomic<pid_t> id = 0;
        std::atomic<const ucontext_t*> registers = nullptr;
    };
    std::array<Asked, MostThreads> asked;
    std::array<StoppedThread, MostThreads> threads;
    std::atomic<bool> stopped = false;

    std::atomic<bool> crashing = false;
    std::atomic<bool> described = false; // all facts about the crash are there
    std::atomic<int> crashesAgain = 0;   // crashes of the reporting threads
    StoppedThread crashedThread;
    Crash crash;
    std::array<char, 256> thrown = {}, said = {};

    // A dump that the running program has ordered from the watch's thread.
    std::string orderedFile;
    DumpContent orderedContent = DumpContent::Calls;
    int answer = 0;
    std::atomic<bool> ends = false;
    sem_t wanted, done;

    std::array<struct sigaction, Faults.size()> before;
    struct sigaction beforeStop;
    std::terminate_handler beforeTerminate = nullptr;
    SpareStack spare;
    std::atomic<pid_t> self = 0;
    std::thread thread;
};

namespace {
// A signal handler gets no context, so it finds the watch here.
std::atomic<void*> watching;
} // namespace

// From the fault to the finished dump nothing may allocate memory or wait for a lock.

void CrashWatch::Watch::OnFault(int signal, siginfo_t* info, void* registers) {
    const int lastError = errno;
    auto& watch = *static_cast<Watch*>(watching.load());
    if (watch.crashing.exchange(true)) { // a crash within the report isn't reported
        // The watch's thread has to finish the report, so its crash ends the process at once. Any
        // other thread is counted, which lets Attempt give up early, and is then parked.
        if (gettid() == watch.self) End(signal);
        ++watch.crashesAgain;
        while (true) pause();
    }
    const auto& context = *static_cast<const ucontext_t*>(registers);
    // The registers lie on this handler's stack and stay valid because the handler never returns.
    watch.crashedThread = {gettid(), &context};
    auto& crash = watch.crash;
    crash.lastError = lastError;
    crash.signal = signal;
    crash.code = static_cast<std::uint32_t>(signal);
    if (signal == SIGSEGV || signal == SIGBUS) {
        crash.code = Crash::ForbiddenAddress;
        crash.address = reinterpret_cast<std::uintptr_t>(info->si_addr);
#ifdef __x86_64__
        constexpr greg_t write = 2;
        crash.writes = (context.uc_mcontext.gregs[REG_ERR] & write) != 0;
        // A stack ends at memory that can't be written.
        constexpr std::uintptr_t close = 0x100000;
        const auto sp = static_cast<std::uintptr_t>(context.uc_mcontext.gregs[REG_RSP]);
        // Adding avoids wrapping below zero. Address 0 with a stack pointer of 0x7ffc00000000
        // gives 0x100000, which isn't above it, so a null pointer stays a forbidden address.
        if (crash.address + close > sp && crash.address < sp + close) crash.code = Crash::FullStack;
#endif
    } else if (signal == SIGABRT && watch.thrown[0]) {
        crash.code = Crash::UncaughtException;
    }
    // Set before the wake-up, since Run tells a crash from an ordered dump by it.
    watch.described = true;
    sem_post(&watch.wanted);
    for (const auto end = Time::now() + LongestReport; Time::now() < end;) Nap();
    End(signal);
}

// Hands over the registers and holds the thread, so that its stack doesn't change while the dump
// is written.
void CrashWatch::Watch::OnStop(int, siginfo_t*, void* registers) {
    const int lastError = errno;
    auto& watch = *static_cast<Watch*>(watching.load());
    for (auto& one : watch.asked)
        if (one.id == gettid()) one.registers = static_cast<const ucontext_t*>(registers);
    while (watch.stopped) Nap();
    errno = lastError;
}

// Notes the exception's type and text before abort raises SIGABRT and leads to OnFault. Without a
// current exception the type is null and both texts stay empty.
void CrashWatch::Watch::OnTerminate() {
    auto& watch = *static_cast<Watch*>(watching.load());
    if (const auto* type = abi::__cxa_current_exception_type(); type && !watch.crashing) {
        const std::unique_ptr<char, decltype(&std::free)> name{
            abi::__cxa_demangle(type->name(), nullptr, nullptr, nullptr), &std::free};
        Copy(name ? name.get() : type->name(), watch.thrown);
        try {
            throw;
        } catch (const std::exception& error) {
            Copy(error.what(), watch.said);
        } catch (...) { // the exception has no text
        }
    }
    std::abort();
}

// Threads that block every signal can't be stopped and are missing in the dump.
std::span<const StoppedThread> CrashWatch::Watch::StopOthers(bool crashed) {
    std::size_t count = 0;
    // Registers from an earlier dump would otherwise count as new answers.
    for (auto& one : asked) one.id = 0, one.registers = nullptr;
    // The crashed thread is already held in OnFault, so its registers are entered without a
    // signal.
    if (crashed) {
        asked[count].id = crashedThread.id;
        asked[count++].registers = crashedThread.registers;
    }
    // Has to precede the signals: a thread that found it false would leave OnStop at once.
    stopped = true;
    const int tasks = open("/proc/self/task", O_RDONLY | O_DIRECTORY | O_CLOEXEC);
    alignas(dirent64) std::array<char, 4096> entries;
    // Reads the folder into a local buffer, because opendir would allocate memory.
    for (ssize_t size; (size = getdents64(tasks, entries.data(), entries.size())) > 0;) {
        for (ssize_t at = 0; at < size;) {
            const auto* entry = reinterpret_cast<const dirent64*>(entries.data() + at);
            at += entry->d_reclen;
            const auto id = static_cast<pid_t>(std::strtol(entry->d_name, nullptr, 10));
            if (id == 0 || id == self || id == asked[0].id || count == MostThreads) continue;
            // OnStop looks for its own id, so the id is stored before the signal goes out. If
            // sending fails, the slot is used again.
            asked[count].id = id;
            if (tgkill(getpid(), id, StopSignal()) == 0) ++count;
        }
    }
    close(tasks);

    std::size_t answered = 0;
    for (const auto end = Time::now() + LongestStop; answered < count && Time::now() < end;) {
        // Each round counts afresh and closes gaps: if the first and third of three have answered,
        // they fill threads[0] and threads[1]. After 500 ms the dump does without the rest.
        answered = 0;
        for (std::size_t i = 0; i < count; ++i)
            if (const auto* registers = asked[i].registers.load())
                threads[answered++] = {asked[i].id, registers};
        if (answered < count) Nap();
    }
    return std::span{threads}.first(answered);
}

int CrashWatch::Watch::WriteTo(const char* file, DumpContent content, const Crash* reported) {
    const auto all = StopOthers(reported != nullptr);
    // Errors are ignored, because a folder that already exists gives one too; opening the file
    // shows whether it worked.
    mkdir(folderAbove.c_str(), 0755);
    mkdir(folder.c_str(), 0755);
    const int out = open(file, O_RDWR | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (out < 0) return errno;
    const bool whole = WriteMinidump(out, all, reported, content);
    const int error = whole ? 0 : errno;
    close(out);
    return error;
}

void CrashWatch::Watch::ReportCrash() {
    crash.dumpError = WriteTo(dumpFile.c_str(), DumpContent::Calls, &crash);
    // End all connections: the window closes, and the server hears at once that the player has left.
    constexpr int mostFiles = 1024;
    // Starts at 3, after the standard streams. On a file that is no socket the call merely fails.
    for (int file = STDERR_FILENO + 1; file < mostFiles; ++file) shutdown(file, SHUT_RDWR);
    crash.thrown = thrown.data();
    crash.said = said.data();
    // Halted threads may hold locks that they will never release, so the callback must not wait
    // for one without a limit.
    tell(crash);
    End(crash.signal);
}

void CrashWatch::Watch::Run() {
    self = gettid();
    while (true) {
        Await(wanted);
        if (described) ReportCrash();
        if (ends) return;
        answer = WriteTo(orderedFile.c_str(), orderedContent, nullptr);
        // Lets the halted threads go on, the caller of WriteDump among them.
        stopped = false;
        sem_post(&done);
    }
}

CrashWatch::CrashWatch(const std::filesystem::path& dump, std::function<void(const Crash&)> tell)
    : m_watch{std::make_unique<Watch>(dump, std::move(tell))} {
    auto& watch = *m_watch;
    watching = &watch;
    sem_init(&watch.wanted, 0, 0);
    sem_init(&watch.done, 0, 0);
    watch.thread = std::thread{[&watch] { watch.Run(); }};

    struct sigaction action = {};
    // SA_ONSTACK moves the handler to the thread's spare stack, if it has one; a full stack has no
    // room for it.
    action.sa_flags = SA_SIGINFO | SA_ONSTACK | SA_RESTART;
    action.sa_sigaction = &Watch::OnStop;
    sigaction(StopSignal(), &action, &watch.beforeStop);
    action.sa_sigaction = &Watch::OnFault;
    for (std::size_t i = 0; i < Faults.size(); ++i) sigaction(Faults[i], &action, &watch.before[i]);
    watch.beforeTerminate = std::set_terminate(&Watch::OnTerminate);
}

// The crash handlers go first, since they need the thread. The stop handler goes last, because a
// dump that is still being written needs it.
CrashWatch::~CrashWatch() {
    auto& watch = *m_watch;
    std::set_terminate(watch.beforeTerminate);
    for (std::size_t i = 0; i < Faults.size(); ++i) sigaction(Faults[i], &watch.before[i], nullptr);
    watch.ends = true;
    sem_post(&watch.wanted);
    watch.thread.join();
    sigaction(StopSignal(), &watch.beforeStop, nullptr);
    sem_destroy(&watch.wanted);
    sem_destroy(&watch.done);
}

// Blocks until the dump is written. The order and the answer have one place each, so only one
// thread may call this at a time, and never the watch's own.
int CrashWatch::WriteDump(const std::filesystem::path& file, DumpContent content) {
    m_watch->orderedFile = file;
    m_watch->orderedContent = content;
    sem_post(&m_watch->wanted);
    Await(m_watch->done);
    return m_watch->answer;
}

// Meant for the callback during a report: there a crash of the work raises crashesAgain and ends
// the wait. False also when time runs out or no thread can be started. The detached thread may run
// on after that, so the work must own what it uses.
bool CrashWatch::Attempt(std::function<void()> work, std::chrono::milliseconds patience) {
    const auto ended = std::make_shared<std::atomic<bool>>(false);
    const auto& watch = *static_cast<Watch*>(watching.load());
    const int crashes = watch.crashesAgain;
    try {
        std::thread{[work = std::move(work), ended] {
            const SpareStack spare;
            work();
            *ended = true;
        }}.detach();
    } catch (const std::system_error&) {
        return false;
    }
    for (const auto end = Time::now() + patience;
         !*ended && watch.crashesAgain == crashes && Time::now() < end;)
        Nap();
    return *ended;
}

// An alternate signal stack belongs to the calling thread, so the object has to be destroyed on
// the thread that made it.
SpareStack::SpareStack() {
    stack_t stack = {};
    stack.ss_sp = m_memory.get();
    stack.ss_size = Size;
    sigaltstack(&stack, &m_before);
}

SpareStack::~SpareStack() { sigaltstack(&m_before, nullptr); }
