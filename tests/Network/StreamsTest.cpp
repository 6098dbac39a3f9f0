// Replays streams that the fuzzer has found.

#include "TestWorld/ServerNoise.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <string>

// The folder is looked up from the working directory. An empty one would pass without testing
// anything, hence the count at the end.
TEST(Streams, DoNoHarm) {
    int count = 0;
    for (const auto& entry : std::filesystem::directory_iterator{"Streams"}) {
        std::ifstream file{entry.path(), std::ios::binary};
        std::string stream{std::istreambuf_iterator<char>{file}, {}};
        EXPECT_TRUE(HearNoise(std::as_bytes(std::span{stream}))) << entry.path();
        ++count;
    }
    EXPECT_GT(count, 0);
}
