#include "TestScreen/TalkNoise.h"

#include <gtest/gtest.h>

#include <fstream>

namespace {

TEST(TalkNoiseTest, WhatOnceDidHarmNoLongerDoes) {
    TalkNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"TalkNoise"}) {
        std::ifstream file{entry.path(), std::ios::binary};
        const std::string bytes{std::istreambuf_iterator<char>{file}, {}};
        EXPECT_EQ(noise.Hear(std::as_bytes(std::span{bytes})), "") << entry.path();
    }
}

TEST(TalkNoiseTest, AnythingMayCome) {
    TalkNoise noise;
    Random random{7};
    for (int round = 0; round < 100; ++round) {
        std::vector<std::byte> bytes;
        const auto put = [&](int value) { bytes.push_back(static_cast<std::byte>(value)); };
        for (int packet = 0; packet < 40; ++packet) {
            constexpr int Length = 30;
            put(random.Below(32));
            put(Length);
            for (int i = 0; i < Length; ++i) put(random.Below(3) == 0 ? random.Below(256) : random.Below(30));
        }
        ASSERT_EQ(noise.Hear(bytes), "") << round;
    }
}

} // namespace
