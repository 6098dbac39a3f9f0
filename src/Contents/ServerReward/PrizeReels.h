#pragma once
// Three reels with symbols. They turn for a given time, slow down, and stop one by one at what the server has
// chosen.

#include "Support/Clock.h"

#include "Support/At.h"

#include <array>

class PrizeReels {
public:
    static constexpr int Count = 3;
    static constexpr int Faces = 10; // pictures that pass by while a reel turns

    PrizeReels(const FrameClock& clock, Random& random) : m_clock{clock}, m_random{random} {}

    void Turn(int reel, int lastPicture, Milliseconds lasts);
    void Update(); // once a frame
    bool IsTurning() const;
    int picture(int reel) const { return At(m_reels, reel).shown; }

private:
    struct Reel {
        int shown = Faces - 1;
        int last = Faces - 1;
        bool turns = false;
        Milliseconds next = 0; // when the next picture comes
        Milliseconds ends = 0;
    };

    const FrameClock& m_clock;
    Random& m_random;
    std::array<Reel, Count> m_reels;
};
