/*
 * Checks crash reports from the crash to their arrival on an FTP server. The test program starts
 * itself again to run one of the disabled CrashingClient tests, which crashes and sends its report
 * to a ReportServer, a child process that stores what it receives in a folder. The parent waits
 * for the client to end and then reads the files that were received and those left behind. The
 * other tests call SendFiles, Reports and Client directly, without a crash.
 */
#include "OnlineGame.h"
#include "Play/Chat/Chat.h"

#include <gmock/gmock.h>

#include <arpa/inet.h>
#include <fcntl.h>
#include <future>
#include <sys/socket.h>
#include <sys/wait.h>

namespace fs = std::filesystem;
using namespace std::chrono_literals;
using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// Secrets that must not be in any report. A short text is stored within the settings object, which is on the
// stack.
constexpr std::string_view Secrets[] = {"Ftp-Secret-77", "launcher-ticket-4711", "meet-me-at-the-well",
                                        "nobody-knows-that"};

[[gnu::noinline]] void WriteToNull() {
    // Both the pointer and its target are volatile, so the compiler can't see that the address is
    // null and must keep the write.
    volatile int* volatile nothing = nullptr;
    *nothing = 1;
}

// Clients that crash. Each runs in its own process, which a test below starts.
struct CrashingClient : testing::Test {
    static Settings ReportServer() {
        // The parent test passes the server's address in this variable. Without it the host stays
        // empty.
        const char* host = std::getenv("REPORTS");
        Settings settings;
        settings.ReportHost = host ? host : "";
        settings.ReportAccount = "reporter";
        settings.ReportPassword = Secrets[0];
        return settings;
    }
    OnlineGame game{ReportServer(), true};
};

std::string TextOf(const fs::path& file) {
    const auto bytes = ReadWholeFile(file).value_or(Bytes{});
    // The size is passed along because a dump contains zero bytes, which would otherwise end the
    // text early.
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}

// The newest text in a file whose name has this ending.
std::string Received(const fs::path& folder, std::string_view ending) {
    // The ending is compared with the whole path, so ".dat" doesn't match a file that ends with
    // ".dat.Log". Without a match the text is empty, which makes the content checks fail.
    for (const auto& file : fs::recursive_directory_iterator{folder})
        if (file.is_regular_file() && file.path().string().ends_with(ending)) return TextOf(file.path());
    return {};
}

// Owns the server process and the parent's ends of two pipes. The host stays empty if the server
// couldn't be started or named no port, so callers check it before use.
class ReportServer {
public:
    ReportServer(const fs::path& folder, const std::string& how) {
        std::array<int, 2> in, out;
        // O_CLOEXEC keeps these pipe ends out of other programs that the test starts. If a second
        // server inherited the write end of the first one's input, that input would stay open
        // after the destructor closed it. The copies made by dup2 don't carry the flag and survive
        // execl.
        if (pipe2(in.data(), O_CLOEXEC) != 0 || pipe2(out.data(), O_CLOEXEC) != 0) return;
        m_process = fork();
        if (m_process == 0) {
            dup2(in[0], STDIN_FILENO);
            dup2(out[1], STDOUT_FILENO);
            // With an empty how, the first nullptr already ends the argument list, so the server
            // gets the folder only.
            execl("report-server", "report-server", folder.c_str(), how.empty() ? nullptr : how.c_str(),
                  nullptr);
            // Reached only if execl fails. _exit leaves without running the exit handlers or
            // flushing the buffers copied from the parent.
            _exit(127);
        }
        // The parent must close its copy of the output's write end: otherwise the read below would
        // wait forever for a server that failed to start, instead of seeing the end of the pipe.
        close(in[0]), close(out[1]);
        m_in = in[1], m_out = out[0];
        std::string port;
        // The server prints its port as the first line. Reading byte by byte stops right after the
        // line break and blocks until the server has written it.
        for (char digit = 0; read(m_out, &digit, 1) == 1 && digit != '\n';) port += digit;
        if (!port.empty()) host = "127.0.0.1:" + port;
    }
    ~ReportServer() {
        // The closed input tells the server to end. Closing has to come before waitpid, which
        // would otherwise wait for a server that still waits for input.
        close(m_in), close(m_out);
        waitpid(m_process, nullptr, 0);
    }
    std::string host;

private:
    pid_t m_process = -1;
    int m_in = -1, m_out = -1;
};

} // namespace

// The player has logged in, and has sent and received whispers.
TEST_F(CrashingClient, DISABLED_InTheGame) {
    auto& client = *game.client;
    client.state.autoLogin = AutoLogin{"first", "first", std::string{Secrets[1]}};
    game.LogIn("first");
    game.EnterWorld();
    for (int frame = 0; frame < 200; ++frame) game.Frame(false);
    // The whisper is addressed to the hero's own name, so the same client is both sender and
    // receiver of the secret.
    client.game.chat.SubmitChatLine("'" + client.world.hero().identity.plain_name + " " +
                                    std::string{Secrets[2]});
    client.game.chat.SubmitChatLine("]" + std::string{Secrets[3]});
    for (int frame = 0; frame < 200; ++frame) game.Frame(frame % 20 == 0);
    WriteToNull();
}

// One of the report's texts crashes as well.
TEST_F(CrashingClient, DISABLED_WhileItLoads) {
    // The crash happens while the report is being put together, so the reporter has to survive a
    // second fault. The return after it only gives the lambda its type.
    game.reports->Know({.packetRate = [] {
        WriteToNull();
        return std::string{};
    }});
    const auto hook = game.client->places.loading.Add(LoadingPlace::Login, WriteToNull);
    game.LogIn("first");
}

TEST(ReportsTest, DevelopersReceiveTheReportOfACrash) {
    const TestMachine machine; // the clients use this machine's game folder
    struct Case {
        const char* client;
        const char* how; // how the report is sent
        const char* packets;
        // Members are destroyed in reverse order: the future of std::async first waits for its
        // client, then the server is stopped, and the folder goes last. This also holds when the
        // test is skipped while the first client still runs.
        TemporaryFolder place = {};
        std::optional<ReportServer> server = {};
        std::future<int> status = {};
    };
    // The packet text of the second client crashes while it is made, so "..." is expected in its
    // place.
    std::array<Case, 2> cases{{{"InTheGame", "", "[ Send ]"}, {"WhileItLoads", "tls", "..."}}};
    for (auto& crash : cases) {
        const auto place = crash.place.path().string();
        fs::create_directories(place + "/left");
        crash.server.emplace(place + "/received", crash.how);
        if (crash.server->host.empty()) GTEST_SKIP() << "This machine has no FTP server: see tools/packages";
        // The shard variables override values inherited from a sharded test run, under which the
        // child might leave out the one test it is started for.
        const auto command =
            "GTEST_TOTAL_SHARDS=1 GTEST_SHARD_INDEX=0 TEST_WORLD=" + Quoted(machine.folder.path()) +
            " TMPDIR=" + Quoted(place + "/left") + " REPORTS=" + crash.server->host + " " +
            Quoted(fs::read_symlink("/proc/self/exe")) +
            " --gtest_also_run_disabled_tests --gtest_filter=CrashingClient.DISABLED_" + crash.client + " >" +
            Quoted(place + "/said") + " 2>&1";
        // Both clients run at the same time. The command is captured by value because the local
        // string ends with this pass of the loop.
        crash.status = std::async(std::launch::async, [command] { return std::system(command.c_str()); });
    }
    for (auto& [client, how, packets, place, server, status] : cases) {
        // A shell reports death by SIGSEGV as 128 + 11 = 139. get() waits for the client, so the
        // files below are read after it has ended.
        EXPECT_EQ(WEXITSTATUS(status.get()), 128 + SIGSEGV) << TextOf(place.path() / "said");
        const auto left = place.path() / "left", received = place.path() / "received";
        EXPECT_THAT(Received(received, ".dat.Log"),
                    AllOf(HasSubstr("GetLastError"), HasSubstr("====NetLog====")));
        EXPECT_THAT(Received(received, ".Net.Log"), HasSubstr("ProcessID"));
        EXPECT_THAT(Received(received, ".PacketRate.txt"),
                    AllOf(StartsWith("[ \xC6\xD0\xC5\xB6 \xBA\xF3\xB5\xB5 ]\n"), HasSubstr(packets)));
        EXPECT_THAT(Received(received, ".SysInfo.txt"), HasSubstr("[DLLNames]"));
        EXPECT_THAT(Received(received, ".emsg.txt"), HasSubstr("[ Access violation. write ]"));
        const auto dump = Received(received, ".dmp");
        EXPECT_TRUE(dump.starts_with("MDMP"));
        // Compared within EXPECT_TRUE so that a failure doesn't print two binary dumps.
        EXPECT_TRUE(dump == Received(left, ".dmp")) << "it also stays with the player";
        EXPECT_NE(Received(left, ".dat"), "");
        // Both sides must agree: the file is missing or empty for InTheGame, and has content for
        // WhileItLoads.
        EXPECT_EQ(Received(received, ".LoadingThread.txt").empty(), std::string_view{client} == "InTheGame");

        // This covers the received files, those left behind and the client's own output. Dumps are
        // searched as raw bytes, so a secret in the captured memory fails the test too.
        for (const auto& file : fs::recursive_directory_iterator{place.path()}) {
            if (!file.is_regular_file() || file.is_symlink()) continue;
            if (file.path().string().find("ChatLog") != std::string::npos)
                continue; // the log of the player's own chat
            const auto text = TextOf(file);
            for (const auto secret : Secrets)
                EXPECT_EQ(text.find(secret), text.npos) << file.path() << secret;
        }
    }
}

TEST(ReportsTest, ReachServersWithOldAndNewEncryption) {
    for (const char* how : {"tls", "tls1.3"}) {
        const TemporaryFolder place;
        const auto received = place.path() / "received";
        const ReportServer server{received, how};
        if (server.host.empty()) GTEST_SKIP() << "This machine has no FTP server: see tools/packages";
        Settings settings;
        settings.ReportHost = server.host;
        settings.ReportAccount = "reporter";
        settings.ReportPassword = Secrets[0];
        const std::array files{ReportFile{"a.txt", "first"}, ReportFile{"b.txt", "second"}};
        EXPECT_TRUE(SendFiles(settings, files, 10s, [] { return false; })) << how;
        EXPECT_EQ(Received(received, "a.txt") + Received(received, "b.txt"), "firstsecond") << how;
    }
}

TEST(ReportsTest, NamesContainServerAndAccount) {
    const TestMachine machine;
    Settings settings;
    Logs logs{machine.machine};
    Reports reports{machine.machine, settings, logs};
    const auto name = [&] { return reports.BuildReportName("Crash", 0xC0000005); };
    EXPECT_THAT(name(), HasSubstr("_L000_S00_"));
    reports.Know({.facts = [] {
        return ReportFacts{.server = "10.0.3.17", .serverIndex = 2, .character = 1234, .account = 77};
    }});
    // The facts fill the fields that were zero before: the last number of the server's address,
    // 17, becomes L017, server index 2 becomes S02, character 1234 becomes C0001234 and account 77
    // becomes A0000000077. The error code appears in lower-case hex after the E.
    EXPECT_EQ(name(), "Crash_QX_V0.9999(10990)_L017_S02_N20240101-000001_C0001234_Ec0000005_A0000000077");
}

TEST(ReportsTest, ALostConnectionWritesTheGameLog) {
    TestMachine machine;
    const Settings settings;
    Logs logs{machine.machine};
    Basics basics{machine.machine, settings, logs.main};
    Reports reports{machine.machine, settings, logs};
    Client client{machine.machine, settings, logs, basics, reports};
    client.exitMenu.toggle_exit_menu(ExitMenu::Disconnected);
    EXPECT_THAT(machine.Text("GameLog.dat"), AllOf(HasSubstr("GetLastError"), HasSubstr("[ DataBox ]"),
                                                   HasSubstr("[ DrawSortObject.i ] = [ 0 ]")));
}

TEST(ReportsTest, NothingIsSentWithoutAHostInTheSettings) {
    const TestMachine machine;
    for (const char* host : {"", "127.0.0.1:1"}) {
        Settings settings;
        settings.ReportHost = host;
        Logs logs{machine.machine};
        Basics basics{machine.machine, settings, logs.main};
        Reports reports{machine.machine, settings, logs};
        Client client{machine.machine, settings, logs, basics, reports};
        // Both packets go to the same client, so the 1 must replace the refusal that the 2 left.
        // Sent is expected although the test starts no server at that host, so it doesn't prove
        // arrival.
        for (const int kind : {2, 1}) {
            client.net.game().DispatchPacket(PacketWriter{1, 1}.u32(static_cast<std::uint64_t>(kind)));
            const bool sends = reports.Send("SendLog") == Reports::Answer::Sent;
            EXPECT_EQ(sends, kind == 1 && !settings.ReportHost.empty()) << host << kind;
        }
    }
}

TEST(ReportsTest, GivesUpOnAServerThatNeverAnswers) {
    const int dead = socket(AF_INET, SOCK_STREAM, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    // The port is still 0, so the system picks a free one, which getsockname reads back in network
    // byte order.
    ASSERT_EQ(bind(dead, reinterpret_cast<sockaddr*>(&address), size), 0);
    ASSERT_EQ(listen(dead, 1), 0); // accepts connections, but never answers
    getsockname(dead, reinterpret_cast<sockaddr*>(&address), &size);
    Settings settings;
    settings.ReportHost = "127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    const std::array files{ReportFile{"a", "text"}, ReportFile{"b", "text"}};
    const auto began = std::chrono::steady_clock::now();
    EXPECT_FALSE(SendFiles(settings, files, 1s, [] { return false; }));
    // Even if each of the two files used up its own limit of 1 s, the total of 2 s would stay
    // below this bound.
    EXPECT_LT(std::chrono::steady_clock::now() - began, 3s);
    close(dead);
}
