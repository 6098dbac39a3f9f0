/*
 * Starts copies of this test program that crash in different ways, and checks what they leave
 * behind. The parent test passes the dump's path in DUMP and picks one disabled Child test by
 * filter. In the child, CrashWatch writes the dump and its callback puts a short report beside it.
 * The parent then compares exit status, report and dump, looks for the crashing function's
 * address, and asks lldb for the calls if it is installed.
 */
#include "Platform/CrashWatch.h"

#include "Platform/FileSystem.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <cstring>
#include <dlfcn.h>
#include <fstream>
#include <sys/wait.h>

namespace fs = std::filesystem;
using testing::HasSubstr;

// Each of these crashes in its own process, which a test below starts.

namespace {

// Plain C names can be found in the debugger's output, and without inlining each function keeps a
// call of its own.
#define CALLED extern "C" [[gnu::noinline, gnu::used]] void

constexpr auto Secret = "hunter2-and-a-longer-secret";

#ifdef __SANITIZE_ADDRESS__ // the sanitizer's own memory would take too long
constexpr auto RunningContent = DumpContent::Calls;
#else
constexpr auto RunningContent = DumpContent::Everything;
#endif

// The pointer itself is volatile too, so the compiler can't conclude that it is null and drop the
// write.
CALLED WritesToNull() {
    volatile int* volatile nothing = nullptr;
    *nothing = 1;
}
// Each call copies the zero from its caller's room, so the recursion never ends by itself. The
// write after the call keeps it from becoming a loop that needs no stack.
CALLED OverflowsStack(volatile char* above) {
    volatile char room[512];
    room[0] = above[0];
    if (room[0] == 0) OverflowsStack(room);
    above[0] = room[0];
}
CALLED ThrowsUncaught() { throw std::out_of_range{"no such row"}; }

// Writes the watch's report to a file beside the dump.
class Child : public testing::Test {
protected:
    const fs::path dump{std::getenv("DUMP") ? std::getenv("DUMP") : ""};
    std::ofstream told{dump.string() + ".txt"};
    // Runs in the crashed process. With again set, a second crash inside Attempt must come back as
    // false, and the report must still be written afterwards. Both attempts have a time limit, so
    // a hanging one can't block the parent for ever.
    std::unique_ptr<CrashWatch> watch = std::make_unique<CrashWatch>(dump, [this](const Crash& crash) {
        EXPECT_TRUE(!again || !watch->Attempt(WritesToNull, std::chrono::seconds{5}));
        watch->Attempt(
            [&] {
                // Flushed at once, because a process that dies from a signal runs no destructors.
                // A write to null begins with "c0000005 0 1": code, address, and 1 for writing.
                told << std::hex << crash.code << ' ' << crash.address << ' ' << crash.writes << ' '
                     << crash.thrown << ' ' << crash.said << std::flush;
            },
            std::chrono::seconds{5});
    });
    bool again = false;

    // The password on the stack must not get into the dump.
    template <typename Function>
    [[gnu::noinline]] void CrashWithPassword(Function crash) {
        char password[64];
        std::strcpy(password, Secret);
        asm volatile("" : : "r"(password) : "memory"); // keeps the password on the stack
        crash();
        // A second use after the call, so the buffer has to stay alive while crash runs.
        asm volatile("" : : "r"(password) : "memory");
    }
    void BeginOverflow() {
        char first = 0;
        OverflowsStack(&first);
    }
};

} // namespace

TEST_F(Child, DISABLED_Null) { CrashWithPassword(WritesToNull); }
TEST_F(Child, DISABLED_Stack) {
    CrashWithPassword([this] { BeginOverflow(); });
}
TEST_F(Child, DISABLED_Exception) {
    // GoogleTest catches what a test body throws on its own thread. In another thread nobody does,
    // so std::terminate aborts the process.
    std::thread{[this] { CrashWithPassword(ThrowsUncaught); }}.join();
}
TEST_F(Child, DISABLED_Thread) {
    std::thread{[this] {
        // Must live in the thread that overflows: Linux keeps the alternate signal stack per
        // thread, and a handler can't run on a full stack.
        const SpareStack spare;
        CrashWithPassword([this] { BeginOverflow(); });
    }}.join();
}
TEST_F(Child, DISABLED_Again) {
    again = true;
    CrashWithPassword(WritesToNull);
}
TEST_F(Child, DISABLED_GoesOn) {
    // Dumps the living process. It must carry on and exit with 0 afterwards.
    EXPECT_EQ(watch->WriteDump(dump, RunningContent), 0);
    told << "goes on" << std::flush;
}

namespace {

// What a debugger prints for each dump; empty when there is no debugger.
std::vector<std::string> AskDebugger(const std::vector<fs::path>& dumps) {
    const std::string find = "command -v lldb || command -v lldb-19";
    if (std::system((find + " >/dev/null").c_str()) != 0) return {};
    std::string command = "$(" + find + ") --no-lldbinit --batch";
    // One debugger session loads all dumps in turn and prints up to twelve calls for each.
    for (const auto& dump : dumps) command += " -o 'target create -c " + dump.string() + "' -o 'bt 12'";
    const auto close = [](FILE* file) { pclose(file); };
    const std::unique_ptr<FILE, decltype(close)> out{popen((command + " 2>&1").c_str(), "r"), close};
    std::string said;
    for (std::array<char, 4096> part; const auto got = std::fread(part.data(), 1, part.size(), out.get());)
        said.append(part.data(), got);
    std::vector<std::string> calls;
    constexpr std::string_view next = "(lldb) target create";
    // The debugger repeats each command before its output, so the text is cut at these echoes, one
    // piece per dump. For the last piece end is npos; substr stops at the end of the text, and the
    // loop ends.
    for (auto at = said.find(next); at != said.npos;) {
        const auto end = said.find(next, at + 1);
        calls.push_back(said.substr(at, end - at));
        at = end;
    }
    return calls;
}

// Whether a word in the dump is an address within this function.
bool Names(const std::string& dump, void (*function)()) {
    // Copies the bytes because the position may not be aligned. A position too near the end gives
    // 0 instead of reading outside the dump.
    const auto number = [&]<typename Number>(std::size_t at, Number) {
        Number value{};
        if (at + sizeof value <= dump.size()) std::memcpy(&value, dump.data() + at, sizeof value);
        return value;
    };
    std::uint64_t program = 0; // the child's address of the program, which is the first module
    // A minidump's header has the number of streams at 8 and the directory's position at 12.
    // Directory entries take 12 bytes: type, size, position. Type 4 is the module list, whose
    // first module starts after a count of 4 bytes, with its base address in front.
    const auto streams = number(8, 0u), directory = number(12, 0u);
    for (auto i = 0u; i < streams; ++i)
        if (const auto at = directory + 12 * i; number(at, 0u) == 4)
            program = number(number(at + 8, 0u) + 4, std::uint64_t{});
    Dl_info own{};
    dladdr(reinterpret_cast<void*>(function), &own);
    // Child and parent run the same program at different bases, but a function's distance from the
    // base is equal. If it is 0x1230 here, it starts at program + 0x1230 in the child.
    const auto begin = program + reinterpret_cast<std::uintptr_t>(function) -
                       reinterpret_cast<std::uintptr_t>(own.dli_fbase);
    constexpr std::uint64_t longest = 0x400;
    // The subtraction is unsigned, so a word below begin wraps to a huge number and one comparison
    // checks both limits.
    for (std::size_t at = 0; at < dump.size(); at += 4)
        if (number(at, std::uint64_t{}) - begin < longest) return true;
    return false;
}

// A file that can't be read becomes an empty text, so the expectations report it.
std::string TextOf(const fs::path& file) {
    const auto bytes = ReadWholeFile(file).value_or(Bytes{});
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

} // namespace

TEST(CrashWatchTest, DescribesEachKindOfCrash) {
    // Only the address is used; calling through this type would be undefined.
    const auto overflowsStack = reinterpret_cast<void (*)()>(OverflowsStack);
    struct Case {
        const char* child;
        int signal;
        void (*function)();
        const char* name;
        const char* told;
    };
    const Case cases[] = {
        {"Null", SIGSEGV, WritesToNull, "WritesToNull", "c0000005 0 1"},
        {"Stack", SIGSEGV, overflowsStack, "OverflowsStack", "c00000fd"},
        {"Exception", SIGABRT, ThrowsUncaught, "ThrowsUncaught",
         "e06d7363 0 0 std::out_of_range no such row"},
        {"Thread", SIGSEGV, overflowsStack, "OverflowsStack", "c00000fd"},
        {"Again", SIGSEGV, WritesToNull, "WritesToNull", "c0000005 0 1"},
        {"GoesOn", 0, nullptr, "", "goes on"},
    };
    const auto folder = fs::path{testing::TempDir()} / ("crashes" + std::to_string(getpid()));
    fs::create_directory(folder);
    fs::copy_file("/proc/self/exe", folder / "游戏"); // debuggers find it by the name in the dump
    const auto before = fs::current_path();
    fs::current_path(folder); // from here the shell needs no path that it could misread
    std::vector<fs::path> dumps;
    for (const auto& [child, signal, function, name, told] : cases) {
        const auto dump = dumps.emplace_back(fs::path{child} / "Dump" / "game.dmp");
        fs::create_directories(dump.parent_path());
        const auto command = "DUMP=" + dump.string() +
                             " ./游戏 --gtest_also_run_disabled_tests --gtest_filter=Child.DISABLED_" +
                             child + " >/dev/null 2>" + dump.string() + ".err";
        const int status = std::system(command.c_str());
        // The shell reports death by signal n as 128 + n, so SIGSEGV, which is 11, gives 139.
        EXPECT_EQ(WEXITSTATUS(status), signal ? 128 + signal : 0) << child << TextOf(dump.string() + ".err");
        EXPECT_THAT(TextOf(dump.string() + ".txt"), HasSubstr(told)) << child;
        const auto bytes = TextOf(dump);
        EXPECT_TRUE(bytes.starts_with("MDMP")) << child;
        // A full dump also holds the constant Secret itself, so there the text must be found,
        // which shows that the search works. Eight characters are enough to notice a password that
        // is only partly wiped.
        const bool hides = signal != 0 || RunningContent == DumpContent::Calls;
        EXPECT_EQ(bytes.find(std::string_view{Secret}.substr(0, 8)) == bytes.npos, hides) << child;
        EXPECT_TRUE(!function || Names(bytes, function)) << child;
    }
    const auto calls = AskDebugger(dumps);
    // Without a debugger there are no pieces and nothing is compared. The pieces come in the order
    // of the cases, and the empty name of the last one matches anything.
    for (std::size_t i = 0; i < calls.size(); ++i) EXPECT_THAT(calls[i], HasSubstr(cases[i].name));
    fs::current_path(before);
    fs::remove_all(folder);
}
