#include "TestScreen/ChatNoise.h"

#include <gtest/gtest.h>

TEST(ChatNoiseTest, AnythingMayCome) {
    ChatNoise noise;
    for (const auto& entry : std::filesystem::directory_iterator{"ChatNoise"})
        noise.Hear(*ReadWholeFile(entry.path()));
    Random random{7};
    for (int round = 0; round < 30; ++round) {
        std::vector<std::byte> bytes;
        for (int i = 0; i < 3000; ++i)
            bytes.push_back(static_cast<std::byte>(random.Below(3) ? random.Below(40) : random.Below(256)));
        noise.Hear(bytes);
    }
}
