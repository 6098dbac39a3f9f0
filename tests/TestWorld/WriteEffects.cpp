// The ten files of effects. Each effect of the game has one here, made from a few kinds of light in different
// colours.

#include "Support/At.h"
#include "TestWorld/ArtEffects.h"
#include "TestWorld/WriteImages.h"
#include "TestWorld/WritePictures.h"

#include <algorithm>
#include <array>

namespace {

using Art::Flash;

// The tables below name only the fields that differ from these defaults. Such names must keep the
// order of the declaration, so moving a field here can break those lists.
struct Effect {
    Flash flash = Flash::Burst;
    int colour = 0;
    int frames = 0; // 0: the effect isn't drawn
    Size size{32, 32};
    int interval = 100;
    // If set, it replaces the light completely: flash, colour and size are then ignored, and the
    // size of the frame is that of the returned picture.
    Art::Picture (*draw)(float time) = nullptr; // for what isn't light
};
using Effects = std::vector<Effect>;

Art::Vec ColourOf(int number) {
    constexpr Art::Vec colours[] = {Art::Rgb(0xFF8A2A), Art::Rgb(0x58B8FF), Art::Rgb(0xFFD24A),
                                    Art::Rgb(0x7CF08A), Art::Rgb(0xD58CFF), Art::Rgb(0xFF5A4A),
                                    Art::Rgb(0x6CF0E4)};
    // Starts again after the seventh colour, so number 9 has the same colour as number 2.
    return At(colours, number % std::size(colours));
}

std::vector<Art::Picture> Frames(const Effect& effect) {
    std::vector<Art::Picture> frames;
    for (int i = 0; i < effect.frames; ++i) {
        // Takes the middle of each frame's share of the time, so neither 0 nor 1 is ever drawn.
        // Six frames run from 0.5 / 6, about 0.08, to 5.5 / 6, about 0.92. With no frames the loop
        // doesn't run, and nothing is divided by zero.
        const float time = (static_cast<float>(i) + 0.5f) / static_cast<float>(effect.frames);
        frames.push_back(effect.draw
                             ? effect.draw(time)
                             : Art::DrawFlash(effect.flash, ColourOf(effect.colour), time, effect.size));
    }
    return frames;
}

// Only stores pixels with opacity.
void AppendPixels(ByteWriter& out, const Art::Picture& frame) {
    // Moves the opacity from the highest byte to the lowest: 0x80FF8A2A becomes 0xFF8A2A80.
    for (auto argb : frame.pixels) out.u32(argb << 8 | argb >> 24);
}

// The older format.
ByteWriter Old(const Effects& effects) {
    ByteWriter out;
    // The number of effects has 16 bits here, but 32 in the newer format.
    out.zeros(18).u16(effects.size());
    for (const auto& effect : effects) {
        out.u8(0).u8(static_cast<std::uint64_t>(effect.frames));
        for (const auto& frame : Frames(effect)) {
            out.u8(0).u16(frame.size.width).u16(frame.size.height).zeros(4).u8(2);
            // This length counts bytes, four for each pixel, while the newer format counts pixels.
            // A frame of 70 by 128 has 8960 pixels, so 35840 is written.
            out.u32(frame.pixels.size() * 4);
            AppendPixels(out, frame);
        }
    }
    return out;
}

ByteWriter New(const Effects& effects) {
    ByteWriter out;
    out.u8(0xFA).zeros(32).u32(effects.size());
    for (const auto& effect : effects) {
        // The interval and the number of frames have one byte each, so neither may be above 255.
        // An effect without frames still gets these three bytes, which keeps the numbers of those
        // after it.
        out.u8(static_cast<std::uint64_t>(effect.interval))
            .u8(static_cast<std::uint64_t>(effect.frames))
            .u8(0);
        for (const auto& frame : Frames(effect)) {
            out.u8(2).u16(frame.size.width).u16(frame.size.height).u32(frame.pixels.size());
            AppendPixels(out, frame);
        }
    }
    return out;
}

// Makes copies that differ only in colour, which is the index of the copy. A colour set by the
// caller is overwritten. The parameter is a copy, so changing it doesn't affect the caller.
Effects Like(Effect effect, int count) {
    Effects effects;
    for (int i = 0; i < count; ++i) {
        effect.colour = i;
        effects.push_back(effect);
    }
    return effects;
}

// Effects of most skills and of quests.
ByteWriter Skills() {
    constexpr int flying[] = {8,  10, 12, 14, 16,  18,  20,  22,  24,  26,  30,  40,  74,  76,
                              78, 80, 83, 99, 101, 103, 105, 109, 111, 113, 140, 175, 178, 181};
    constexpr int onGround[] = {54, 55, 56, 60, 70, 71, 82, 98, 165, 166, 167, 171, 172, 173};
    constexpr int shownOften[] = {47, 48, 49, 50, 51, 61, 62,  63,  64,  65,  66,  67,
                                  68, 69, 72, 73, 92, 93, 127, 142, 143, 144, 145, 146};
    // Starts with 194 small effects of six frames. The loop then changes some by their index, so
    // the lists above must stay below 194.
    auto effects = Like({.frames = 6}, 194);
    for (int i = 0; i < 194; ++i) {
        auto& effect = At(effects, i);
        const auto is = [i](const auto& list) { return std::ranges::find(list, i) != std::end(list); };
        // The default kind, which the lists for flying and ground effects replace below. It must
        // therefore be set first.
        effect.flash = At(std::array{Flash::Burst, Flash::Pillar, Flash::Stars}, i % 3);
        // The commas put both assignments under the condition. With a semicolon between them, the
        // second would apply to every effect. No number is in two of the lists, so the order of
        // these three conditions doesn't matter.
        if (is(shownOften)) effect.size = {72, 72}, effect.frames = 12;
        if (is(flying)) effect.flash = Flash::Comet, effect.size = {64, 32};
        if (is(onGround)) effect.flash = Flash::Circle, effect.size = {96, 48};
    }
    constexpr std::size_t sign = 123 - 50; // over whoever the player should look for
    // This is index 73, which is also in the list of effects shown often, so the arrow has 12
    // frames.
    effects[sign].draw = Art::DrawArrowOver;
    return New(effects);
}

} // namespace

std::vector<PictureFile> DrawnEffects() {
    // The returned function runs after this call has ended, so it must hold its own copies of the
    // effect and the count. Captured references would dangle.
    const auto old = [](Effect effect, int count) { return [=] { return Old(Like(effect, count)); }; };
    const auto likeIt = [](Effect effect, int count) { return [=] { return New(Like(effect, count)); }; };
    return {
        {"data\\ext\\effect.dat", old({.flash = Flash::Pillar, .frames = 8, .size = {70, 128}}, 8)},
        {"data\\ext\\martial_01.dat", old({.flash = Flash::Pillar, .frames = 10, .size = {48, 80}}, 10)},
        {"data\\ext\\martial_02.dat", likeIt({.flash = Flash::Stars, .frames = 13, .size = {48, 64}}, 9)},
        {"data\\ext\\martial_03.dat", likeIt({.flash = Flash::Burst, .frames = 12, .size = {96, 96}}, 3)},
        {"data\\ext\\martial_04.dat", Skills},
        {"data\\ext\\martial_05.dat", likeIt({.flash = Flash::Burst, .frames = 14, .size = {48, 48}}, 17)},
        {"data\\ext\\martial_06.dat", likeIt({.flash = Flash::Burst, .frames = 8, .size = {48, 48}}, 49)},
        {"data\\ext\\martial_07.dat", likeIt({.flash = Flash::Aura, .frames = 8, .size = {64, 64}}, 10)},
        {"data\\ext\\BackEffect.dat", likeIt({.flash = Flash::Aura, .frames = 8, .size = {78, 78}}, 3)},
        {"data\\ext\\emoticon.dat", likeIt({.flash = Flash::Stars, .frames = 12, .size = {52, 36}}, 5)},
    };
}
