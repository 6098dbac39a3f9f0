/*
 * Moves the reels in fixed steps of time. Turn starts one at a random symbol, StopAt gives it a
 * target, and Update, called once a frame, scrolls it there.
 */
#include "TreasureChest/Reels.h"

#include <algorithm>

void Reels::SetReady(int reel) { At(reel) = {.isReady = true, .symbol = 0}; }
void Reels::Fix(int reel, int symbol) { At(reel) = {.symbol = symbol}; }

void Reels::Turn(int reel) {
    // `::At` is the free function; the member At would hide it.
    At(reel) = {.turns = true, .symbol = m_random.Below(::At(Symbols, reel))};
    m_last = m_clock.GetElapsedMs();
}

// Each reel turns a little longer than the previous one.
void Reels::StopAt(int reel, int symbol) {
    constexpr int headStart = 15;
    At(reel).turns = true;
    At(reel).target = symbol;
    // Leads of 30, 15 and 0 make the left reel stop first. Adding the symbol cancels the random
    // start: the first reel is at symbol 0 when `passed` reaches 60, so target 3 stops it at 63.
    At(reel).passed = At(reel).symbol + (Count - 1 - reel) * headStart;
}

bool Reels::IsTurning() const { return std::ranges::any_of(m_reels, &Reel::turns); }

void Reels::Update(int height) {
    constexpr Milliseconds step = 16, longest = 200;
    const Milliseconds now = m_clock.GetElapsedMs();
    // After a long gap at most 200 ms are caught up, which is 12 steps.
    m_last = std::max(m_last, now - std::min(now, longest));
    for (; m_last + step <= now; m_last += step)
        for (int reel = 0; reel < Count; ++reel) Scroll(reel, height);
}

void Reels::Scroll(int number, int height) {
    constexpr int round = 60;
    Reel& reel = At(number);
    if (!reel.turns) return;
    // Full speed is 60 rows a step, falling to 1 near the end. A step passes one symbol at most,
    // so `height` must be at least 60.
    reel.offset += std::clamp(::At(Symbols, number) + round - reel.passed, 1, round);
    if (reel.offset < height) return;
    reel.offset -= height;
    reel.symbol = Next(number, reel.symbol);
    if (!reel.target) return;
    ++reel.passed;
    if (reel.passed < round || reel.symbol != *reel.target) return;
    reel.turns = false;
    reel.offset = 0;
}
