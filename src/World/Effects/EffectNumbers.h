#pragma once
// Names for the effects that the code starts itself, or treats in a way of their own. Skills and items have the
// numbers of theirs in the data files.

#include <algorithm>
#include <array>

namespace EffectNumber {

inline constexpr int Burst = 50, FromTheHit = 55, Sparks = 56, HeavyBlow = 92, Stars = 93, BombSticks = 95,
                     BombExplodes = 96, Mark = 99, RingOfFire = 107, Shell = 109, Sign = 123, Swarm = 126,
                     Blessing = 177, Shot = 190, Wave = 235, SmallFirework = 256, Firework = 257,
                     ColouredFirework = 258, Shield = 327, GrowingLight = 7002;

// These two are only visible for one round after the server has said so.
inline constexpr std::array Toggled{338, 2013};
constexpr bool IsToggled(int effect) { return std::ranges::find(Toggled, effect) != Toggled.end(); }

constexpr bool NeedsQuads(int effect) { return effect == 310 || effect == 311; }

// Shown as long as a character is in a state.
struct OfState {
    int state, effect;
};
inline constexpr std::array EffectsOfStates{OfState{0, 144}, OfState{1, 145},  OfState{2, 146},
                                            OfState{3, 147}, OfState{7, 7008}, OfState{8, 7009}};

// Shown with the pictures of another effect.
struct Borrowed {
    int effect, picture;
};
inline constexpr std::array BorrowedPictures{Borrowed{240, Shot}, Borrowed{242, Shot}, Borrowed{2015, 2014},
                                             Borrowed{ColouredFirework, Firework}};

} // namespace EffectNumber
