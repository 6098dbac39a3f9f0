/*
 * Each coin counts down its own time and switches between a hidden pause and a run of frames at a
 * random place.
 */
#include "SlotMachine/Coins.h"

#include <algorithm>

Coins::Coin Coins::Hidden(Random& chance) { return {.left = 400 + chance.Below(500)}; }

Coins::Coin Coins::Appearing(Random& chance) {
    Coin coin{.shines = true, .kind = chance.Below(Kinds), .interval = 100 + chance.Below(100)};
    coin.left = coin.interval;
    coin.at.x = 70 + chance.Below(450);
    coin.at.y = 30 + chance.Below(300);
    coin.size = 150 + chance.Below(100);
    coin.alpha = 100 + chance.Below(100);
    return coin;
}

void Coins::Hide(Random& chance) {
    for (Coin& coin : m_coins) coin = Hidden(chance);
}

void Coins::Shine(Milliseconds passed, Random& chance) {
    constexpr Milliseconds most = 1000; // after a longer time everything has changed anyway
    for (Coin& coin : m_coins) {
        // A coin goes at most one step further per call, however long the gap was.
        coin.left -= static_cast<int>(std::min(passed, most));
        if (coin.left > 0) continue;
        if (!coin.shines) {
            coin = Appearing(chance);
        } else if (++coin.frame == Frames) {
            coin = Hidden(chance);
        } else {
            // The sparkle slows down: a coin that starts with 100 ms shows its frames for 100,
            // 105, 110 and finally 135 ms.
            coin.interval += 5;
            coin.left = coin.interval;
        }
    }
}
