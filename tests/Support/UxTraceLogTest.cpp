/*
 * Writes steps and events to a trace log in a temporary folder and reads the file back as UTF-16.
 * An event is written once for each id, while steps are kept back until they are dumped.
 */
#include "Support/UxTraceLog.h"

#include "Support/Format.h"
#include "Support/TemporaryFile.h"
#include "Support/TextCode.h"

#include <gmock/gmock.h>

#include <fstream>

TEST(UxTraceLogTest, TellsEachEventOnceAndTheLastSteps) {
    const TemporaryFolder place;
    const ManualClock clock;
    UxTraceLog trace{clock, place.path(), "10990"};
    // Of these 35 steps the dump begins with the sixth, so the last 30 are kept.
    for (int step = 1; step <= 35; ++step) trace.TraceStep("a.cpp", step, "F", "");
    EXPECT_FALSE(std::filesystem::exists(trace.FileName()));
    // 99999 is still logged as Logic and 100000 as Render; the repeated id adds no line.
    for (const int id : {99999, 100000, 99999}) trace.TraceOnce(id, "a.cpp", 1, "한글");
    trace.DumpTraceSteps();

    std::ifstream file{trace.FileName(), std::ios::binary};
    std::u16string text(std::filesystem::file_size(trace.FileName()) / 2, 0);
    file.read(reinterpret_cast<char*>(text.data()), static_cast<std::streamsize>(text.size() * 2));
    EXPECT_THAT(
        Utf16ToUtf8(text.substr(1)),
        testing::StartsWith("TraceLog File Create - Revision : 10990\nLogic [99999] [a.cpp 1] : 한글\n"
                            "Render [100000] [a.cpp 1] : 한글\n==="));
    EXPECT_THAT(Utf16ToUtf8(text), testing::HasSubstr("===\na.cpp\t줄 6 - F : <>\n"));
}
