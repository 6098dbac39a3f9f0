#include "TestScreen/SkillNoise.h"

#include <gtest/gtest.h>

TEST(SkillNoiseTest, AnythingMayCome) {
    SkillNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"SkillNoise"})
        EXPECT_EQ(noise.Hear(*ReadWholeFile(entry.path())), "") << entry.path();
    // Numbers that mean somebody or something are more likely than others.
    constexpr int Known[] = {0, 0, 0, 0, 1, 2, 3, 7, 58, 100, 109, 200, 255};
    Random random{7};
    for (int round = 0; round < 20; ++round) {
        std::vector<std::byte> bytes;
        for (int i = 0; i < 3000; ++i)
            bytes.push_back(static_cast<std::byte>(
                random.Below(4) ? Known[random.Below(static_cast<int>(std::size(Known)))]
                                : random.Below(256)));
        EXPECT_EQ(noise.Hear(bytes), "");
    }
}
