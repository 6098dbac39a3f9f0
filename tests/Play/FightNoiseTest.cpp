#include "TestScreen/FightNoise.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

TEST(FightNoiseTest, WhatOnceDidHarmNoLongerDoes) {
    FightNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"FightNoise"}) {
        std::ifstream file{entry.path(), std::ios::binary};
        const std::string bytes{std::istreambuf_iterator<char>{file}, {}};
        EXPECT_EQ(noise.Hear(std::as_bytes(std::span{bytes})), "") << entry.path();
    }
}

// Small numbers, so that packets meet those who are there.
TEST(FightNoiseTest, AnythingMayCome) {
    FightNoise noise;
    Random random{7};
    for (int round = 0; round < 100; ++round) {
        std::vector<std::byte> bytes;
        const auto put = [&](int value) { bytes.push_back(static_cast<std::byte>(value)); };
        for (int packet = 0; packet < 30; ++packet) {
            const int length = random.Below(60);
            put(random.Below(64));
            put(length);
            for (int i = 0; i < length; ++i)
                put(random.Below(3) ? 0 : random.Below(random.Below(8) ? 10 : 256));
        }
        ASSERT_EQ(noise.Hear(bytes), "");
    }
}

} // namespace
