#pragma once
// For tests of sounds: the client's output goes to memory, and its volume is measured.

#include "Platform/SoundDevice.h"
#include "Support/Clock.h"
#include "Support/GameOption.h"
#include "TestWorld/SoundsEncode.h"
#include "TestWorld/TestFolder.h"

#include <gmock/gmock.h>

#include <cmath>
#include <thread>

struct SoundTest : testing::Test {
    static constexpr int Rate = 22050;

    // The volume on each side. Tone() at full volume gives 1 in the middle.
    struct Heard {
        double left, right;
        double both() const { return std::hypot(left, right) / std::sqrt(2.0); }
    };

    TestFolder files;
    std::unique_ptr<SoundDevice> device = SoundDevice::OpenLoopback(Rate);
    ManualClock time;
    FrameClock frame{time};
    Random random{1};
    GameOption option;
    GameOptionSwitches switches;

    SoundTest() { EXPECT_TRUE(device); }

    void Pass(Milliseconds ms) {
        time.Advance(ms);
        frame.BeginFrame();
    }

    Heard Listen(int ms) {
        std::vector<float> samples(static_cast<std::size_t>(Rate * ms / 1000) * 2);
        device->Render(samples);
        double left = 0, right = 0;
        // newer versions of OpenAL fade out sounds that were just stopped
        constexpr std::size_t fading = 2 * 100;
        for (std::size_t i = fading; i < samples.size(); i += 2) {
            left += samples[i] * samples[i];
            right += samples[i + 1] * samples[i + 1];
        }
        const double frames = static_cast<double>(samples.size() - fading) / 2;
        return {std::sqrt(left / frames) * 8.192, std::sqrt(right / frames) * 8.192};
    }

    // Waits, because pieces are read on another thread.
    template <typename Done>
    bool Wait(Done&& done) {
        for (int tries = 0; tries < 10000; ++tries) {
            if (done()) return true;
            std::this_thread::sleep_for(std::chrono::milliseconds{1});
        }
        return false;
    }

    static Recording Tone(int ms, int channels = 1) {
        Recording tone{.rate = Rate, .channels = channels, .samples = {}};
        for (int i = 0; i < Rate * ms / 1000; ++i) {
            auto sample = static_cast<std::int16_t>(8000 * std::sin(i * 0.1256637));
            tone.samples.insert(tone.samples.end(), static_cast<std::size_t>(channels), sample);
        }
        return tone;
    }
};
