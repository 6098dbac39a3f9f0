/*
 * Checks the log in memory and on disk: its limits, encodings, levels, recovery after disk trouble
 * and use by several threads. The clock stands still, so every line carries the same time unless
 * raw mode leaves it out. Memory takes the lines out as it reads them, and many tests call it once
 * at the start to get rid of the opening line. The last test covers the report of held locks.
 */
#include "Support/LogFile.h"

#include "Platform/FileSystem.h"
#include "Support/GameText.h"
#include "Support/TemporaryFile.h"

#include <gmock/gmock.h>
#include <thread>

using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;

namespace {

class LogTest : public testing::Test {
protected:
    std::string FileText() const {
        // A file that doesn't exist reads as an empty text.
        auto bytes = ReadWholeFile(m_log.GetLogFileName()).value_or(Bytes{});
        return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
    }
    std::vector<std::string> Memory() {
        std::vector<std::string> lines;
        while (auto line = m_log.PopLine()) lines.push_back(*line);
        return lines;
    }

    // This is 13:04:05:067 in milliseconds after midnight.
    ManualClock m_clock{((13 * 60 + 4) * 60 + 5) * 1000 + 67};
    TemporaryFolder m_folder;
    // The log uses the clock and the folder, so it is declared after them and destroyed before
    // them.
    CXLogImplement m_log{m_clock, m_folder.path(), LogTo::File};
};

TEST_F(LogTest, KeepsTheNewestLinesInMemoryWhileItIsOff) {
    m_log.SetLogFile("Off.txt");
    for (int i = 0; i < 600; ++i) EXPECT_FALSE(m_log.Print("%d", i));
    auto lines = Memory();
    // Of 600 lines the last 501 remain, so the oldest is number 99.
    ASSERT_EQ(lines.size(), 501u);
    EXPECT_EQ(lines.front(), "[2024.01.01_13:04:05:067] : 99");
    EXPECT_FALSE(std::filesystem::exists(m_log.GetLogFileName()));
    EXPECT_EQ(m_log.GetLastLine(), "");

    // Zero means no limit.
    m_log.SetMaxLines(0);
    for (int i = 0; i < 600; ++i) m_log.Write("x");
    EXPECT_EQ(Memory().size(), 600u);
}

TEST_F(LogTest, StartsItsFileAnewWithWhatMemoryHolds) {
    auto old = m_folder.path() / "log" / "Test.txt";
    WriteWholeFile(old, std::as_bytes(std::span{"old"}));
    m_log.ShowLogWindow(true);
    // The space at the end is cut off, and the old file of that name is written anew, beginning
    // with the lines from memory.
    m_log.SetLogFile("Test.txt ");
    // Write takes a finished text, not a pattern, so the percent sign stays.
    EXPECT_TRUE(m_log.Write("100%d 中"));
    EXPECT_TRUE(std::filesystem::equivalent(m_log.GetLogFileName(), old));
    constexpr auto time = "[2024.01.01_13:04:05:067] : ";
    EXPECT_EQ(FileText(), Sprintf("%s>>Log info Started...\n%s100%%d 中\n", time, time));
    EXPECT_THAT(m_log.GetLastLine(), EndsWith("100%d 中"));
}

TEST_F(LogTest, ConvertsTheGamesTextsAndGuessesNothing) {
    m_log.SetRawMode(true);
    Memory();
    // These two names are valid UTF-8 as well, with Latin and Arabic letters.
    m_log.Print("이름 %s, %s", GameText{"\xC3\xF7"}, GameText{"\xDA\xA4"});
    m_log.WriteOnce(1, "%s", GameText{"\xD6\xD0"});
    // Bytes without GameText are taken as UTF-8. These two are invalid there, and each becomes a
    // replacement character.
    m_log.Write("이름 \xD6\xD0");
    EXPECT_THAT(Memory(), ElementsAre("이름 " + ToUtf8("\xC3\xF7") + ", " + ToUtf8("\xDA\xA4"), "中",
                                      "이름 \uFFFD\uFFFD"));
}

TEST_F(LogTest, GoesOnAfterAFullDiskAndACleanedFolder) {
    m_log.ShowLogWindow(true);
    m_log.SetRawMode(true);
    Memory();
    m_log.SetLogFile("Test.txt");
    const auto file = m_log.GetLogFileName();
    const auto folder = file.parent_path();

    std::filesystem::create_directories(folder);
    // Every write to this device fails as if the disk were full.
    std::filesystem::create_symlink("/dev/full", file);
    m_log.Write("no room");
    std::filesystem::create_symlink(folder / "room", folder / "new");
    WriteWholeFile(folder / "room", {});
    // The rename puts another target under the same name. A log that kept the device open would
    // never reach the new file.
    std::filesystem::rename(folder / "new", file);
    m_log.Write("room again");
    EXPECT_THAT(FileText(), EndsWith("room again"));

    std::filesystem::remove_all(folder);
    // The log has to create the folder again before it can write.
    m_log.Write("cleaned");
    EXPECT_EQ(FileText(), "cleaned");
}

TEST_F(LogTest, AFileThatGrowsTooLongBeginsAnew) {
    m_log.ShowLogWindow(true);
    m_log.SetLogFile("Long.txt");
    // The file is brought to 64 MB without writing that much. The next line is lost with the old
    // content, and the one after it begins the new file.
    std::filesystem::resize_file(m_log.GetLogFileName(), 64 << 20);
    m_log.Write("too much");
    m_log.Write("new");
    ASSERT_LT(std::filesystem::file_size(m_log.GetLogFileName()), 100u);
    EXPECT_EQ(FileText(), "[2024.01.01_13:04:05:067] : new\n");
}

TEST_F(LogTest, DropsWhatIsAboveItsLevelAndWhatItHasSaidOnce) {
    m_log.SetRawMode(true);
    Memory();
    EXPECT_TRUE(m_log.PrintLevel(2, "detail"));
    m_log.WriteOnce(7, "first");
    m_log.WriteOnce(7, "second");
    // The line is dropped for its level but still uses up number 8, so the later WriteOnce with 8
    // says nothing.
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
        // The threads are joined at the end of this block, so all 4 * 100 lines are there before
        // they are counted.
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
    const CLockLog first{"first"};
    {
        CLockDataLog<int> second{"second"};
        // The lock is held only while this function runs.
        second.with([&](int&) {
            EXPECT_THAT(LockReport(), HasSubstr("\nsecond : On\n"));
            EXPECT_THAT(LockReport(), HasSubstr("\nfirst : Off\n"));
        });
        EXPECT_THAT(LockReport(), HasSubstr("\nsecond : Off\n"));
    }
    // A lock leaves the report when it is destroyed. The comparison is exact, so no other lock may
    // exist at this point.
    EXPECT_EQ(LockReport(), "\n[ CLockLog ]\nfirst : Off\n");
}

} // namespace
