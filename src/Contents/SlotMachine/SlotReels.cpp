#include "SlotMachine/SlotReels.h"

#include "Support/At.h"

#include <algorithm>

namespace {

constexpr int StepTime = 16; // in milliseconds

// A reel slows down, turns a little too far and swings back.
struct Pace {
    int ends;  // age of the reel
    int speed; // pixels in each step
};
constexpr int Fast = 2000, Slow = 3200;
constexpr Pace Paces[] = {{Fast, 18}, {2250, 12}, {2500, 9}, {2750, 6}, {3000, 4},
                          {3250, 2},  {3550, 1},  {3850, 0}, {4150, -1}};
constexpr int Searching = 5; // the pace that lasts until the reel's symbol has just appeared
constexpr int Appeared = 8;  // the largest offset with which that is so

struct Line {
    std::size_t first, step;
};
constexpr Line Lines[] = {{0, 1}, {3, 1}, {6, 1}, {0, 3}, {1, 3}, {2, 3}, {0, 4}, {2, 2}};

} // namespace

void SlotReels::Spin(int winner, Random& chance) {
    constexpr int open = -1, latest = 2000;
    std::array<int, Symbols> used{};
    for (Reel& reel : m_reels)
        reel = {.symbol = chance.Below(Symbols), .target = open, .age = -chance.Below(latest), .turns = true};
    const auto [first, step] = Lines[chance.Below(static_cast<int>(std::size(Lines)))];
    if (winner >= 0 && winner < Symbols) {
        for (std::size_t i = 0; i < 3; ++i) m_reels[first + i * step].target = winner;
        At(used, winner) = 3;
    }
    for (Reel& reel : m_reels) {
        if (reel.target != open) continue;
        do reel.target = chance.Below(Symbols);
        while (At(used, reel.target) > 1);
        ++At(used, reel.target);
    }
}

void SlotReels::Hurry() {
    for (Reel& reel : m_reels) reel.age = std::max(reel.age, Fast);
}

bool SlotReels::turns() const { return std::ranges::any_of(m_reels, &Reel::turns); }

bool SlotReels::Turn(Milliseconds passed) {
    if (!turns()) return false;
    constexpr Milliseconds most = 20'000; // after this time any reel has stopped
    m_left = std::min(m_left + passed, most);
    for (; m_left >= StepTime; m_left -= StepTime)
        for (Reel& reel : m_reels)
            if (reel.turns) Step(reel);
    return !turns();
}

void SlotReels::Step(Reel& reel) {
    reel.age += StepTime;
    const auto pace = std::ranges::find_if(Paces, [&](const Pace& of) { return reel.age < of.ends; });
    if (pace == std::end(Paces)) {
        reel = {.symbol = reel.target, .target = reel.target};
        return;
    }
    const bool appears = reel.symbol == reel.target && reel.offset <= Appeared;
    if (pace == Paces + Searching && !appears) reel.age = Slow;
    reel.offset = std::max(reel.offset + pace->speed, 0);
    if (reel.offset < Height) return;
    reel.offset -= Height;
    reel.symbol = reel.next();
}
