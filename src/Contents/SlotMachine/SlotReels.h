#pragma once
// The slot machine's nine reels, in three rows of three. The server names the winning symbol; the reels stop so that
// it stands on one line, and any other symbol appears twice at most.
//
//     reels.Spin(symbol, chance);
//     if (reels.Turn(passed)) ...; // all reels have just come to rest

#include "Support/Clock.h"

#include <array>

class SlotReels {
public:
    static constexpr int Count = 9, Symbols = 15;
    static constexpr int Nothing = Symbols; // no symbol wins
    static constexpr int Best = 0;          // the symbol of the greatest win
    static constexpr int Height = 37;       // of a symbol, in pixels

    struct Reel {
        int symbol = 0;
        int offset = 0; // how far the symbol has moved down; the next one follows from above
        int target = 0; // the symbol with which the reel stops
        int age = 0;    // milliseconds since it began to turn; below 0: it begins later
        bool turns = false;

        int next() const { return (symbol + 1) % Symbols; }
    };

    void Spin(int winner, Random& chance);
    void Hurry(); // the fastest phase ends at once
    bool Turn(Milliseconds passed);
    void Stop() { *this = {}; }

    bool turns() const;
    const std::array<Reel, Count>& all() const { return m_reels; }

private:
    static void Step(Reel& reel);

    std::array<Reel, Count> m_reels{};
    Milliseconds m_left = 0; // time that wasn't enough for another step
};
