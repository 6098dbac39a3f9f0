#pragma once
// How each effect looks, sounds and ends. A row describes one effect or a range of them.
//
//     if (const auto* row = FindEffectRow(58)) effect.width = row->width.Of(level, box);

#include <cstdint>
#include <string_view>

enum class EffectKind : std::uint8_t {
    Attached, // plays once, over its owner
    Flying,   // flies to its owner and then starts the next effect
    Under,    // repeats until it is ended
    Over,
    OnScreen, // stays where it began, over everything
};

// The light that an effect throws: the first four on the ground, the next three around its own picture. Effects
// that repeat throw none, but can have a tint.
enum class EffectGlow : std::uint8_t {
    None,
    Green,
    Blue,
    Red,
    Grey,
    Amber,
    Moss,
    Flame,
    Warm, // a tint that grows redder with the level
    Dark,
};

// A size or position that can depend on the skill's level and on the height of the character who is hit.
struct Measure {
    float fixed = 0, level = 0, box = 0;

    constexpr Measure(float pixels = 0, float perLevel = 0, float ofBox = 0)
        : fixed{pixels}, level{perLevel}, box{ofBox} {}
    constexpr float Of(int itsLevel, int height) const {
        return fixed + level * static_cast<float>(itsLevel) + box * static_cast<float>(height);
    }
};

struct EffectRow {
    enum Flag : unsigned {
        Missable = 1, // when the attack misses, only three weak pictures are shown
        Flat = 2,     // its sound has no position
        Restarts = 4, // its sound starts again even while it is playing
        CastersVoice = 8,
        OwnerShouts = 16,
        OwnerCries = 32,
        Waits = 64, // starts one step later
    };

    int first, last; // numbers of effects
    EffectKind kind;
    EffectGlow glow;
    struct {
        Measure x, y;
    } at; // position of its middle, relative to its owner
    struct {
        Measure width, height;
    } size;
    int frames; // 0: all of its pictures
    int interval;
    Measure alpha;
    std::string_view curve; // opacity of its pictures; see CurveAt
    int sound = 0;
    unsigned flags = 0;
};

const EffectRow* FindEffectRow(int effect);

// Opacity of each picture in tenths, x for full; the last repeats. Without a curve it doesn't change.
namespace Curve {
inline constexpr std::string_view Edge = "edge", Fade = "x532", Miss = "532";
}
float CurveAt(std::string_view curve, int frame, int frames);
