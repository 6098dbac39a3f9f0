/*
 * Draws light effects point by point. DrawFlash chooses one brightness function, calls it in
 * coordinates that run from -1 to 1 across the canvas, and turns the result into both colour and
 * cover. Those functions keep no state, so their light depends only on the point and the time.
 * DrawArrowOver instead fills one shape at three sizes, and OnBlack reworks a finished picture so
 * that its transparency becomes darkness.
 */
#include "TestWorld/ArtEffects.h"

#include "TestWorld/ArtCanvas.h"

namespace Art {

namespace {

// The brightness of a point; x and y run from -1 to 1.
float Burst(float x, float y, float t) {
    const float r = std::hypot(x, y), a = std::atan2(y, x);
    // The radius grows from 0.15 at t = 0 to 0.9 at t = 1, while the half-width 1 / (5 + 6t)
    // shrinks from 0.2 to about 0.09.
    const float ring = Unit(1 - std::abs(r - 0.15f - 0.75f * t) * (5 + 6 * t));
    const float rays = std::pow(std::abs(std::cos(a * 5 + r * 2)), 14.f) * Unit(1.15f * t + 0.25f - r);
    const float core = std::pow(Unit(1 - r * (1.3f + 3 * t)), 1.5f);
    return (ring * 0.9f + rays + 1.6f * core) * Unit(2.2f - 2 * t) * Unit((1 - r) * 5);
}

float Pillar(float x, float y, float t) {
    const float width = 0.5f + 0.12f * std::sin(6 * y + 2 * Pi * t);
    const float beam = std::pow(Unit(1 - std::abs(x) / width), 1.8f);
    const float up = Smooth(1.05f, 0.5f, y) * Smooth(-1, 0.2f, y + 0.3f * (1 - t));
    float strands = 0;
    for (float turn : {0.f, 2 * Pi / 3, 4 * Pi / 3})
        strands += Unit(1 - std::abs(x - 0.48f * std::sin(5 * y + 2 * Pi * t + turn)) * 12);
    return (0.55f * beam + 0.8f * strands) * up * std::sin(Pi * Unit(0.08f + 0.9f * t));
}

float Stars(float x, float y, float t) {
    float light = 0;
    for (int i = 0; i < 11; ++i) {
        const float turn = static_cast<float>(i) * 2.4f + 2.2f * t;
        // Stars 9 and 10 reuse the first two distances, but at other angles.
        const float far = 0.2f + 0.07f * static_cast<float>(i % 9) + 0.12f * t;
        const float dx = std::abs(x - far * std::cos(turn)),
                    dy = std::abs(y - far * std::sin(turn) + 0.3f * t);
        const float twinkle = 0.5f + 0.5f * std::sin(static_cast<float>(i) * 1.7f + 9 * t);
        light += twinkle * (Unit(1 - dx * 6) * Unit(1 - dy * 30) + Unit(1 - dy * 6) * Unit(1 - dx * 30) +
                            Unit(1 - std::hypot(dx, dy) * 12));
    }
    return light * std::sin(Pi * Unit(0.1f + 0.85f * t));
}

float Comet(float x, float y, float t) {
    const float head = std::pow(Unit(1 - std::hypot(x - 0.55f, y) * 2.3f), 0.8f);
    const float wave = y + 0.12f * std::sin(9 * x + 2 * Pi * t);
    const float tail =
        Unit(1 - std::abs(wave) * (2.2f - 1.6f * x)) * Smooth(-1, 0.6f, x) * Unit((0.75f - x) * 6);
    return 1.5f * head + 0.8f * tail;
}

float Circle(float x, float y, float t) {
    // The signs repeat every Pi / 3, which is also the whole turn, so t = 1 looks like t = 0 and
    // the effect can loop.
    const float r = std::hypot(x, y), a = std::atan2(y, x) + t * Pi / 3;
    const float rings = Unit(1 - std::abs(r - 0.86f) * 16) + Unit(1 - std::abs(r - 0.62f) * 20);
    const float signs = std::pow(std::abs(std::cos(a * 3)), 20.f) * Unit(1 - std::abs(r - 0.74f) * 9);
    return rings + signs + 0.35f * Unit(1 - r);
}

float Aura(float x, float y, float t) {
    const float a = std::atan2(y, x), r = std::hypot(x * 1.25f, y);
    // Whole multiples of the angle make the tongues meet where atan2 jumps from Pi to -Pi.
    const float tongues = 0.1f * std::sin(5 * a + 2 * Pi * t) + 0.07f * std::sin(9 * a - 4 * Pi * t);
    return 0.9f * std::pow(Unit(1 - std::abs(r - 0.62f - tongues) * 3.2f), 1.6f) + 0.2f * Unit(0.9f - r);
}

} // namespace

Picture DrawFlash(Flash flash, Vec colour, float time, Size size) {
    // The value of Flash is the index, so this table must keep the order of the enum.
    constexpr float (*Lights[])(float, float, float) = {Burst, Pillar, Stars, Comet, Circle, Aura};
    const auto light = Lights[static_cast<int>(flash)];
    Canvas canvas{size};
    canvas.fill(Everywhere(), [&](float x, float y) {
        const float shine = light(2 * x / Width(size) - 1, 2 * y / Height(size) - 1, time);
        return Ink{Mix(colour, {1, 1, 1}, Unit(shine * shine * 0.7f)), Unit(shine * 1.2f)};
    });
    return canvas.picture();
}

Picture DrawArrowOver(float time) {
    Canvas canvas{{156, 196}};
    const float middle = 78, tip = 48 - 5 * std::cos(2 * Pi * time);
    const auto arrow = [=](float grown) {
        return Grown(Both(Outline({{middle, tip, 0}, {middle - 15, tip - 17, 0}, {middle + 15, tip - 17, 0}}),
                          Block(middle - 6, tip - 33, middle + 6, tip - 16, 1)),
                     grown);
    };
    // From back to front: the widest arrow has to come first, or it would cover the smaller ones.
    canvas.fill(arrow(4), Ink{Rgb(0xFFB83A), 0.5f}, 9);
    canvas.fill(arrow(1.6f), Ink{Rgb(0x2A120C), 0.92f});
    canvas.fill(arrow(0), Gilding(tip - 36, tip + 24));
    return canvas.picture();
}

Picture OnBlack(Picture light) {
    for (auto& pixel : light.pixels) {
        const auto alpha = pixel >> 24;
        // Scales a channel by alpha, rounding down: 200 at alpha 128 becomes 25600 / 255 = 100.
        const auto channel = [&](int shift) { return (pixel >> shift & 255) * alpha / 255 << shift; };
        pixel = 0xFF000000 | channel(16) | channel(8) | channel(0);
    }
    return light;
}

} // namespace Art
