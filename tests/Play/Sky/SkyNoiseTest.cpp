#include "TestScreen/SkyNoise.h"

#include <fstream>

namespace {

TEST(SkyNoiseTest, WhatOnceDidHarmNoLongerDoes) {
    SkyNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"Sky/Noise"}) {
        SCOPED_TRACE(entry.path());
        std::ifstream file{entry.path(), std::ios::binary};
        const std::string bytes{std::istreambuf_iterator<char>{file}, {}};
        noise.Hear(std::as_bytes(std::span{bytes}));
    }
    EXPECT_LE(noise.world.effects.playing(), Effects::Most);
}

} // namespace
