#pragma once
// Coins that sparkle all over the slot machine after the greatest win. Each one shines up at some place, and after a
// pause at another one.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <array>

class Coins {
public:
    static constexpr int Count = 5, Kinds = 3, Frames = 8;

    struct Coin {
        bool shines = false;
        int kind = 0, frame = 0;
        int interval = 0; // between two frames
        int left = 0;     // until the next frame, or until it shines again; in milliseconds
        Point at = {};    // on the screen
        int size = 0, alpha = 0;
    };

    void Hide(Random& chance);
    void Shine(Milliseconds passed, Random& chance);
    const std::array<Coin, Count>& all() const { return m_coins; }

private:
    static Coin Hidden(Random& chance);
    static Coin Appearing(Random& chance);

    std::array<Coin, Count> m_coins{};
};
