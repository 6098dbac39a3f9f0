#include "TestScreen/ItemNoise.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

TEST(ItemNoiseTest, WhatOnceDidHarmNoLongerDoes) {
    ItemNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"ItemNoise"}) {
        std::ifstream file{entry.path(), std::ios::binary};
        const std::string bytes{std::istreambuf_iterator<char>{file}, {}};
        EXPECT_EQ(noise.Hear(std::as_bytes(std::span{bytes})), "") << entry.path();
    }
}

// Few numbers, so that packets and moves meet at the same items.
TEST(ItemNoiseTest, AnythingMayCome) {
    ItemNoise noise;
    Random random{7};
    for (int round = 0; round < 300; ++round) {
        std::vector<std::byte> bytes;
        const auto put = [&](int value) { bytes.push_back(static_cast<std::byte>(value)); };
        for (int packet = 0; packet < 60; ++packet) {
            constexpr int Length = 58;
            put(random.Below(80));
            put(Length);
            for (int i = 0; i < Length; ++i) {
                const bool low = i % 4 == 0 || i == 8 || i == 13 || i == 21;
                put(low ? random.Below(20) : random.Below(30) == 0 ? random.Below(256) : 0);
            }
        }
        ASSERT_EQ(noise.Hear(bytes), "") << round;
        if (round % 20 == 0) noise.screen.Frame(); // it can be drawn
    }
}

} // namespace
