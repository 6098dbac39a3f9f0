#pragma once
// Three reels with symbols. They turn until the server has said where they stop, and slow down in the last
// round.

#include "Support/Clock.h"

#include "Support/At.h"

#include <array>
#include <optional>

class Reels {
public:
    static constexpr int Count = 3;
    static constexpr std::array<int, Count> Symbols = {5, 11, 12};

    Reels(const FrameClock& clock, Random& random) : m_clock{clock}, m_random{random} {}

    struct Reel {
        bool turns = false;
        bool isReady = false;           // used in the next turn; shows no symbol yet
        int symbol = -1;                // -1: the reel isn't used
        int offset = 0;                 // how many rows of the next symbol are visible
        int passed = 0;                 // symbols since the target was set
        std::optional<int> target = {}; // the symbol at which the reel stops
    };
    const Reel& operator[](int reel) const { return ::At(m_reels, reel); }
    static int Next(int reel, int symbol) { return (symbol + 1) % ::At(Symbols, reel); }

    void SetReady(int reel);
    void Fix(int reel, int symbol); // shows a symbol that doesn't turn
    void Turn(int reel);
    void StopAt(int reel, int symbol); // also begins to turn a reel that stands still
    void Clear() { m_reels = {}; }
    bool IsTurning() const;
    void Update(int height); // `height` is the height of a symbol in rows

private:
    Reel& At(int reel) { return ::At(m_reels, reel); }
    void Scroll(int number, int height);

    const FrameClock& m_clock;
    Random& m_random;
    std::array<Reel, Count> m_reels;
    Milliseconds m_last = 0;
};
