#include "Support/LogFile.h"

#include "Platform/FileSystem.h"
#include "Support/TemporaryFile.h"

#include <gmock/gmock.h>
#include <thread>

using testing::ElementsAre;
using testing::EndsWith;

namespace {

class LogTest : public testing::Test {
protected:
    std::string FileText() const {
        auto bytes = ReadWholeFile(m_log.GetLogFileName()).value_or(Bytes{});
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    std::vector<std::string> Memory() {
        std::vector<std::string> lines;
        while (auto line = m_log.PopLine()) lines.push_back(*line);
        return lines;
    }

    LockRegistry m_locks;
    ManualClock m_clock{((13 * 60 + 4) * 60 + 5) * 1000 + 67};
    TemporaryFolder m_folder;
    CXLogImplement m_log{m_locks, m_clock, m_folder.path(), LogTo::File};
};

TEST_F(LogTest, KeepsTheNewestLinesInMemoryWhileItIsOff) {
    m_log.SetLogFile("Off.txt");
    for (int i = 0; i < 600; ++i) EXPECT_FALSE(m_log.Print("%d", i));
    auto lines = Memory();
    ASSERT_EQ(lines.size(), 501u);
    EXPECT_EQ(lines.front(), "[2024.01.01_13:04:05:067] : 99");
    EXPECT_FALSE(std::filesystem::exists(m_log.GetLogFileName()));
    EXPECT_EQ(m_log.GetLastLine(), "");

    m_log.SetMaxLines(0);
    for (int i = 0; i < 600; ++i) m_log.Write("x");
    EXPECT_EQ(Memory().size(), 600u);
}

TEST_F(LogTest, StartsItsFileAnewWithWhatMemoryHolds) {
    auto old = m_folder.path() / "log" / "Test.txt";
    WriteWholeFile(old, std::as_bytes(std::span{"old"}));
    m_log.ShowLogWindow(true);
    m_log.SetLogFile("Test.txt ");
    EXPECT_TRUE(m_log.Write("100%d \xD6\xD0"));
    EXPECT_TRUE(std::filesystem::equivalent(m_log.GetLogFileName(), old));
    constexpr auto Time = "[2024.01.01_13:04:05:067] : ";
    EXPECT_EQ(FileText(), Sprintf("%s%s>>Log info Started...\n%s100%%d 中\n", Time, Time, Time));
    EXPECT_THAT(m_log.GetLastLine(), EndsWith("100%d 中"));
}

TEST_F(LogTest, DropsWhatIsAboveItsLevelAndWhatItHasSaidOnce) {
    m_log.SetRawMode(true);
    Memory();
    EXPECT_TRUE(m_log.PrintLevel(2, "detail"));
    m_log.WriteOnce(7, "first");
    m_log.WriteOnce(7, "second");
    m_log.WriteOnceLevel(2, 8, "dropped");
    EXPECT_EQ(m_log.SetLevel(2), 1);
    m_log.WriteOnce(8, "too late");
    m_log.PrintLevel(2, "detail %d", 2);
    EXPECT_THAT(Memory(), ElementsAre("first", "detail 2"));
}

TEST_F(LogTest, TakesLinesFromManyThreads) {
    m_log.ShowLogWindow(true);
    m_log.SetRawMode(true);
    m_log.SetLogFile("Threads.txt");
    Memory();
    {
        std::vector<std::jthread> threads;
        for (int t = 0; t < 4; ++t)
            threads.emplace_back([&] {
                for (int i = 0; i < 100; ++i) m_log.Write("12345678");
            });
    }
    EXPECT_EQ(Memory().size(), 400u);
    EXPECT_THAT(FileText(), EndsWith("12345678"));
}

TEST(LockReportTest, TellsWhichLocksAreHeld) {
    LockRegistry registry;
    CLockLog first{registry, "XLog::m_lockFile"};
    {
        CLockDataLog<int> second{registry, "KtNetworkMngr::m_mapNet"};
        second.with([&](int&) {
            EXPECT_THAT(registry.LockReport(), testing::HasSubstr("KtNetworkMngr::m_mapNet : On\n"));
            EXPECT_THAT(registry.LockReport(), testing::HasSubstr("XLog::m_lockFile : Off\n"));
        });
        EXPECT_THAT(registry.LockReport(), testing::HasSubstr("KtNetworkMngr::m_mapNet : Off\n"));
    }
    EXPECT_EQ(registry.LockReport(), "\n[ CLockLog ]\nXLog::m_lockFile : Off\n");
}

} // namespace
