#pragma once
// Names for the sounds that the world plays. Features name their own. Attacks, voices and magic have theirs in the
// tables of World/CharacterSounds.cpp and World/Effects/EffectTable.cpp.

namespace SoundNumber {

inline constexpr int FirstCry = 108; // a man's; a woman's is the next one
inline constexpr int SkillBegins = 185;
inline constexpr int Settles = 189; // on the ground, after a rush or to rest
inline constexpr int Charging = 258;
inline constexpr int Risen = 259;        // when somebody has grown, not only in level
inline constexpr int FirstThunder = 288; // of two
inline constexpr int MarkOfHero = 294, MarkOfOther = 295;
inline constexpr int GateFalls = 307;
inline constexpr int Cheer = 308, Sigh = 309;
inline constexpr int Eats = 310, Drinks = 311;
inline constexpr int Cloth = 312, Pouch = 313, Blade = 314, Box = 315, Coins = 316; // of items in one's hands

} // namespace SoundNumber
