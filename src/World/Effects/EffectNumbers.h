#pragma once
// Names for the effects that the code starts itself, or treats in a way of their own. Skills and items have the
// numbers of theirs in the data files.

#include <array>

namespace EffectNumber {

inline constexpr int Burst = 50, FromTheHit = 55, Sparks = 56, HeavyBlow = 92, Stars = 93, BombSticks = 95,
                     BombExplodes = 96, Mark = 99, RingOfFire = 107, Shell = 109, Sign = 123, Swarm = 126,
                     Shot = 190, Wave = 235, SmallFirework = 256, Firework = 257, ColouredFirework = 258,
                     GrowingLight = 7002;

// These two are only visible for one round after the server has said so.
constexpr bool IsToggled(int effect) { return effect == 338 || effect == 2013; }

// Shown with the pictures of another effect.
struct Borrowed {
    int effect, picture;
};
inline constexpr std::array BorrowedPictures{Borrowed{240, Shot}, Borrowed{242, Shot}, Borrowed{2015, 2014},
                                             Borrowed{ColouredFirework, Firework}};

} // namespace EffectNumber
