#pragma once
// Three reels of symbols that turn until the server has said where they stop. They slow down on their last round.

#include "Support/Clock.h"

#include <array>
#include <optional>

class Reels {
public:
    static constexpr int Count = 3;
    static constexpr std::array<int, Count> Symbols = {5, 11, 12};

    Reels(const FrameClock& clock, Random& random) : m_clock{clock}, m_random{random} {}

    struct Reel {
        bool turns = false;
        bool isReady = false;           // chosen for the next turn: it shows no symbol yet
        int symbol = -1;                // -1: it isn't in use
        int offset = 0;                 // rows of the next symbol that can be seen
        int passed = 0;                 // symbols since it was told where to stop
        std::optional<int> target = {}; // where it stops
    };
    const Reel& operator[](int reel) const { return m_reels.at(static_cast<std::size_t>(reel)); }
    static int Next(int reel, int symbol) {
        return (symbol + 1) % Symbols.at(static_cast<std::size_t>(reel));
    }

    void SetReady(int reel);
    void Fix(int reel, int symbol); // it stands there from the start
    void Turn(int reel);
    void StopAt(int reel, int symbol);
    void StopAll() {
        for (Reel& reel : m_reels) reel.turns = false;
    }
    void Clear() { m_reels = {}; }
    bool IsTurning() const;
    void Update(int height); // of a symbol, in rows

private:
    Reel& At(int reel) { return m_reels.at(static_cast<std::size_t>(reel)); }
    void Scroll(int number, int height);

    const FrameClock& m_clock;
    Random& m_random;
    std::array<Reel, Count> m_reels;
    Milliseconds m_last = 0;
};
