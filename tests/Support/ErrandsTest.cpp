/*
 * Sends work to another thread and checks that the function it returns runs only in the thread
 * that calls TakeHome. The tests poll TakeHome until the results are there.
 */
#include "Support/Errands.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <stdexcept>

namespace {

TEST(Errands, RunOnAnotherThreadAndReturnInOrder) {
    Errands errands{[] {}};
    const auto here = std::this_thread::get_id();
    std::vector<int> home;
    for (int i = 0; i < 20; ++i)
        errands.Send([&, i] {
            EXPECT_NE(std::this_thread::get_id(), here);
            // The number is copied, as this function outlives the errand that made it. The list
            // needs no lock, because only the calling thread touches it.
            return [&, i] {
                EXPECT_EQ(std::this_thread::get_id(), here);
                home.push_back(i);
            };
        });
    EXPECT_TRUE(home.empty()) << "before anybody took them";
    while (home.size() < 20) {
        errands.TakeHome();
        std::this_thread::sleep_for(std::chrono::milliseconds{1});
    }
    EXPECT_TRUE(std::ranges::is_sorted(home));
}

TEST(Errands, TheEndDoesntWaitForThoseThatHaventBegun) {
    std::atomic<int> begun = 0;
    {
        // One after another, these errands would take 10 seconds; leaving the block must drop the
        // waiting ones.
        Errands errands{[] {}};
        for (int i = 0; i < 1000; ++i)
            errands.Send([&] {
                ++begun;
                std::this_thread::sleep_for(std::chrono::milliseconds{10});
                return [] {};
            });
    }
    EXPECT_LT(begun, 1000);
}

TEST(Errands, OneThatThrowsHasNoResult) {
    std::atomic<int> broken = 0;
    Errands errands{[&] { ++broken; }};
    errands.Send([]() -> std::function<void()> { throw std::runtime_error{"no memory"}; });
    bool home = false;
    // This errand comes home after the broken one, so the count is final by then.
    errands.Send([&] { return [&] { home = true; }; });
    while (!home) {
        errands.TakeHome();
        std::this_thread::sleep_for(std::chrono::milliseconds{1});
    }
    EXPECT_EQ(broken, 1);
}

} // namespace
