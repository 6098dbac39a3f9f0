#include "ServerReward/PrizeReels.h"

#include <algorithm>

void PrizeReels::Turn(int reel, int lastPicture, Milliseconds lasts) {
    const Milliseconds now = m_clock.GetElapsedMs();
    At(m_reels, reel) = {
        .shown = m_random.Below(Faces), .last = lastPicture, .turns = true, .next = now, .ends = now + lasts};
}

bool PrizeReels::IsTurning() const { return std::ranges::any_of(m_reels, &Reel::turns); }

// A reel only stops when its next picture is due, so that the three stop one after the other.
void PrizeReels::Update() {
    constexpr Milliseconds slowness = 256'000, longest = 750;
    const Milliseconds now = m_clock.GetElapsedMs();
    for (Reel& reel : m_reels) {
        if (!reel.turns || now < reel.next) continue;
        reel.turns = now < reel.ends;
        reel.shown = reel.turns ? m_random.Below(Faces) : reel.last;
        if (!reel.turns) continue;
        // Each pause is between half as long and one and a half times as long as usual, in hundredths.
        const Milliseconds part = 50 + static_cast<Milliseconds>(m_random.Below(100));
        reel.next = now + std::min(longest, slowness / (reel.ends - now) * part / 100);
    }
}
