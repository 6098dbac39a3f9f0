// Measures what happens to each text in each frame: it is found by its number and decoded.

#include "Data/TextDeal.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/TestFolder.h"

#include <benchmark/benchmark.h>
#include <cstdio>
#include <iconv.h>

namespace {

// Most of these benchmarks come in pairs that reach a similar result by two ways: our decoding and
// the system's converter, a lookup by number and a walk through the groups, Sprintf and snprintf.
// The lookups share MessageTable, which writes a table file into a test folder and loads it before
// timing starts.
const std::string Line = FromUtf8("欢迎来到这个世界, level 25 的勇士 / 환영합니다");

void DecodeWithTable(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(StringToWString(Line));
}
BENCHMARK(DecodeWithTable);

void DecodeWithSystemConverter(benchmark::State& state) {
    auto converter = iconv_open("UTF-32LE", "GB18030");
    for (auto _ : state) {
        // A character takes at least one byte, so one place per byte is enough.
        std::u32string out(Line.size(), U'\0');
        // The converter wants a writable pointer and moves it forward, so text and pointers are
        // set up anew each time.
        std::string text = Line;
        auto *from = text.data(), *to = reinterpret_cast<char*>(out.data());
        std::size_t fromLeft = text.size(), toLeft = out.size() * 4;
        iconv(converter, &from, &fromLeft, &to, &toLeft);
        // toLeft counts unused bytes, four per character: of 10 places with 12 bytes left, 7
        // characters remain.
        out.resize(out.size() - toLeft / 4);
        benchmark::DoNotOptimize(out);
    }
    iconv_close(converter);
}
BENCHMARK(DecodeWithSystemConverter);

void BuildDecodingTable(benchmark::State& state) {
    // Measures roughly how long it takes to build the table for the first text, which asks the system's converter
    // about each code.
    auto converter = iconv_open("UTF-32LE", "GB18030");
    for (auto _ : state) {
        for (int i = 0; i < 63360; ++i) {
            char code[] = "\xD6\xD0", answer[4];
            char *from = code, *to = answer;
            // The length of 2 leaves out the closing zero of the literal, and 4 bytes hold the one
            // character that comes out.
            std::size_t fromLeft = 2, toLeft = 4;
            iconv(converter, &from, &fromLeft, &to, &toLeft);
            benchmark::DoNotOptimize(answer);
        }
    }
    iconv_close(converter);
}
BENCHMARK(BuildDecodingTable)->Unit(benchmark::kMillisecond);

// Has as many groups of texts as the game.
struct MessageTable {
    static constexpr int Groups = 250;

    MessageTable() {
        ByteWriter out;
        // The count covers all records: 250 groups of 11 make 2750.
        out.zeros(33).u32(Groups * 11);
        // A record holds its group but not its index, so the order within a group matters. The
        // first record carries 10, as many as follow it.
        for (int group = 1; group <= Groups; ++group)
            for (int index = 0; index <= 10; ++index) out.i32(group).i32(index ? 0 : 10).shortText("text");
        folder.Write("t.dat", out);
        table.LoadFile(folder.folder, "t.dat");
    }

    TestFolder folder;
    TextDeal table;
};

void FindText(benchmark::State& state) {
    MessageTable messages;
    int group = 0;
    for (auto _ : state) {
        // Goes through 1 to 250 and starts again, so that no single group is favoured.
        group = group % MessageTable::Groups + 1;
        benchmark::DoNotOptimize(messages.table.GetGameText(group, 3));
    }
}
BENCHMARK(FindText);

void FindTextByWalkingTheGroups(benchmark::State& state) {
    MessageTable messages;
    int wanted = 0;
    for (auto _ : state) {
        wanted = wanted % MessageTable::Groups + 1;
        // As each group is wanted equally often, this takes 125.5 comparisons on average. It finds
        // the group only, not a text in it.
        for (auto& group : messages.table.groups())
            if (group.number == wanted) {
                benchmark::DoNotOptimize(group);
                break;
            }
    }
}
BENCHMARK(FindTextByWalkingTheGroups);

void FormatText(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Sprintf("%s has %d of %d", "Wolf", 12, 345));
}
BENCHMARK(FormatText);

void FormatTextWithPrintf(benchmark::State& state) {
    for (auto _ : state) {
        char buffer[1024];
        std::snprintf(buffer, sizeof buffer, "%s has %d of %d", "Wolf", 12, 345);
        // Makes a string as well, so that its cost is included.
        benchmark::DoNotOptimize(std::string{buffer});
    }
}
BENCHMARK(FormatTextWithPrintf);

} // namespace
