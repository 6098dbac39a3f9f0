#pragma once
// How each effect looks, sounds and ends: a row for each number or range of numbers.
//
//     if (const auto* row = FindEffectRow(58)) effect.width = row->width.Of(level, box);

#include <cstdint>
#include <string_view>

enum class EffectKind : std::uint8_t {
    Attached, // plays once, over whom it belongs to
    Flying,   // to him; its hit starts the next
    Under,    // goes round until somebody ends it
    Over,
    OnScreen, // stays where it began, over everything
};

// A size or a place that grows with the level of the skill, or with the one who is hit.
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
        Missable = 1,    // when it misses, three weak pictures are all that is seen
        Flat = 2,        // is heard from nowhere
        Restarts = 4,    // its sound begins anew
        OwnersSound = 8, // whose skill it is is heard
        HisVoice = 16,   // whom it belongs to shouts
        Waits = 32,      // a step before its first picture
        Staged = 64,     // goes round while a state holds him
        HisCry = 128,    // whom it belongs to cries out
    };

    int first, last; // numbers
    EffectKind kind;
    int glow; // the light under it; NoGlow for none
    struct {
        Measure x, y;
    } at; // of its middle, from whom it belongs to
    struct {
        Measure width, height;
    } size;
    int frames; // 0: all of its pictures
    int interval;
    Measure alpha;
    std::string_view curve; // its opacity from picture to picture; see CurveAt
    int sound = 0;
    unsigned flags = 0;
};
inline constexpr int NoGlow = -2;

const EffectRow* FindEffectRow(int effect);

// Tenths, x for all of it; the last one stays. An effect without a curve is seen as it is.
namespace Curve {
inline constexpr std::string_view Edge = "edge", Fade = "x532", Miss = "532";
}
float CurveAt(std::string_view curve, int frame, int frames);
