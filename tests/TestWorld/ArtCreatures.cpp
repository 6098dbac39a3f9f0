// Creatures with special ways to move.

#include "TestWorld/ArtBeasts.h"

#include <array>
#include <vector>

namespace Art {

// Draws the body as one tube through rings along a curve and then places the head at the curve's
// end, so every movement of the curve carries the head along.
void BuildSnake(Solid& solid, const Moment& now) {
    auto dead = now.action == Die ? Smooth(0.15f, 0.8f, now.time) : 0;
    // Time runs the wave through one full turn as it goes from 0 to 1, so a run can repeat without
    // a jump. In all other actions the wave stands still.
    auto wave = now.time * 2 * Pi * (now.action == Run ? 1.f : 0);
    auto scales = solid.look({.colour = Rgb(0x5FA24A), .shine = 0.35f, .paint = [dead](const Spot& s) {
                                  // u goes round the body, so values above 0.5 are folded back:
                                  // 0.95 counts as 0.05 from the seam. Death widens the pale strip
                                  // from 0.14 to 0.44 on either side, almost the whole way round.
                                  auto below = std::abs(s.u > 0.5f ? s.u - 1 : s.u) < 0.14f + dead * 0.3f;
                                  bool band = std::fmod(s.v * 17, 1.f) < 0.28f;
                                  return below  ? Rgb(0xE6DFA0)
                                         : band ? Rgb(0x2F6B34)
                                                : Rgb(0x6DB552) * (0.9f + 0.15f * std::sin(s.v * 170));
                              }});
    // The curve of the body, from the tail to the raised neck.
    auto spine = [&](float t) {
        auto raised = Smooth(0.68f, 1, t) * (1 - dead);
        // The wave dies out where the neck rises, and the last factor holds the tail's tip still;
        // the full swing of 13 is reached from t = 0.2 on.
        auto bend = std::sin(t * 9.5f - wave) * 13 * (1 - raised) * std::min(1.f, t * 5);
        auto reach = now.bite * 16 * Smooth(0.75f, 1, t);
        // At rest the neck ends at y = -36 + 58 - 9 = 13 and z = 4 + 25 = 29. In death `raised` is
        // 0 and the whole body lies at z = 4.
        return Vec{bend, -36 + t * 58 + now.forward * t + reach - 9 * raised,
                   4 + 25 * raised - 6 * now.bite * raised};
    };
    std::vector<Ring> rings;
    constexpr int count = 26;
    for (int i = 0; i <= count; ++i) {
        auto t = static_cast<float>(i) / count;
        // The direction comes from two nearby points of the curve. At the ends these lie slightly
        // outside 0 to 1, which the curve accepts.
        auto along = Normal(spine(t + 0.01f) - spine(t - 0.01f));
        // Crossing with the upward axis keeps the rings from twisting along the body. It needs a
        // direction that isn't vertical, or the product would be zero.
        auto side = Normal(Cross(along, {0, 0, 1}));
        // Grows from 0.6 at the tail to 5.2 at about t = 0.31 and narrows to 4 behind the head.
        auto thick = 0.6f + 4.6f * std::min(1.f, t * 3.2f) - 1.2f * Smooth(0.8f, 1, t);
        rings.push_back({{side, Cross(along, side), along, spine(t)}, thick, thick});
    }
    solid.tube(rings, scales);
    auto neck = spine(1);
    auto head = Shift(neck + Vec{0, 4, 1}) * TurnX(0.1f - 0.4f * dead);
    auto skin = solid.look({.colour = Rgb(0x6DB552), .shine = 0.35f});
    solid.ball(head * Shift({0, 2, 1.4f}), {6, 8.5f, 3.6f}, skin);
    solid.ball(head * Shift({0, 2, -1.4f - 2.5f * now.bite}), {5, 7.5f, 2},
               solid.look({.colour = Rgb(0xE6DFA0)}));
    auto tongue = solid.look({.colour = Rgb(0xD8352B), .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(head * Shift({side * 4, 5, 3.2f}), {1.7f, 1.7f, 1.7f},
                   solid.look({.colour = Rgb(0xF2C23A), .glow = 0.7f}));
        solid.ball(head * Shift({side * 4.6f, 6, 3.4f}), {0.6f, 1, 1.2f},
                   solid.look({.colour = DarkEye, .line = 0}));
        // Both halves start at one point and spread to the sides, which makes the fork.
        solid.limb(head({0, 10, -0.5f}), head({side * 1.6f, 17, -1}), 0.7f, 0.4f, tongue);
    }
}

// One squashed or stretched body matrix carries everything, so eyes and mouth follow the jelly
// without movements of their own.
void BuildSlime(Solid& solid, const Moment& now) {
    auto hop = now.action == Run      ? std::max(0.f, std::sin(now.time * 2 * Pi))
               : now.action == Attack ? now.bite
                                      : 0;
    // In a run the sine lifts the slime in the first half of the cycle and flattens it in the
    // second, so the two never overlap.
    auto flat = now.action == Run   ? 0.25f * std::max(0.f, -std::sin(now.time * 2 * Pi))
                : now.action == Die ? 0.82f * Smooth(0.1f, 0.9f, now.time)
                : now.action == Hit ? 0.3f * std::sin(now.time * Pi)
                                    : 0.07f * std::sin(now.time * 2 * Pi);
    // In a run at time 0.25 the body is 1.2 tall and 0.9 wide; at 0.75 it is 0.75 tall and 1.125
    // wide. Changing both in opposite ways keeps its bulk believable.
    auto tall = 1 - flat + 0.2f * hop;
    auto wide = 1 + flat * 0.5f - 0.1f * hop;
    // The scale applies first, around the body's own base, so squashing doesn't move the base and
    // the hop isn't scaled.
    auto body = Shift({0, now.forward, hop * 12}) * Scale({wide, wide, tall});
    auto jelly = solid.look(
        {.colour = Rgb(0x57B89A), .shine = 0.85f, .glow = 0.18f, .paint = [](const Spot& s) {
             auto up = Smooth(0.1f, 0.9f, s.v);
             return Mix(Rgb(0x2E8C7C), Rgb(0x8FE0B4), up) * (0.94f + 0.12f * Noise(s.u * 12, s.v * 8, 2));
         }});
    auto ring = [&](float z, float radius) { return Ring{body * Shift({0, 0, z}), radius, radius}; };
    // The rings go from bottom to top; the first has radius 0 and closes the base.
    solid.tube(std::array{ring(0, 21), ring(2, 24), ring(9, 24.5f), ring(18, 21), ring(26, 15),
                          ring(31, 8.5f), ring(35, 3.2f), ring(38, 1)},
               jelly);
    auto dark = solid.look({.colour = Rgb(0x12302E), .glow = 0.5f, .line = 0});
    auto white = solid.look({.colour = {1, 1, 1}, .glow = 0.8f, .line = 0});
    for (float side : {-1.f, 1.f}) {
        auto eye = body * Shift({side * 7.5f, 20.5f, 15}) * TurnX(0.3f);
        // The eyes narrow to slits when it is hit or dies.
        solid.ball(eye, {2.6f, 1.6f, now.action == Hit || now.action == Die ? 0.8f : 3.6f}, dark);
        solid.ball(eye * Shift({-0.8f, 1.4f, 1.4f}), {0.8f, 0.5f, 0.9f}, white);
    }
    solid.ball(body * Shift({0, 22.5f, 9}), {3, 1.2f, 0.8f + 2 * now.bite}, dark);
}

void BuildToad(Solid& solid, const Moment& now) {
    auto hop = now.action == Run ? std::max(0.f, std::sin(now.time * 2 * Pi)) : now.bite * 0.7f;
    // The turns apply before the shift, so the toad tips around its own origin. The extra height
    // from `roll` lifts it as it turns over.
    auto body =
        Shift({0, now.forward, hop * 13 + now.roll * 10}) * TurnY(now.roll * 1.9f) * TurnX(hop * 0.3f);
    auto skin =
        solid.look({.colour = Rgb(0x8A7A3C), .shine = 0.3f, .paint = [](const Spot& s) {
                        auto wart = Noise(s.u * 16, s.v * 12, 5);
                        return wart > 0.68f ? Rgb(0xB9653A) : Mix(Rgb(0x6C6A34), Rgb(0xA3934C), wart * 1.3f);
                    }});
    auto pale = solid.look({.colour = Rgb(0xE3D9A6)});
    solid.ball(body * Shift({0, -3, 15}) * TurnX(0.25f), {20, 21, 14}, skin);
    solid.ball(body * Shift({0, 6, 11}), {17, 15 + 2 * now.breath, 10 + 1.5f * now.breath}, pale);
    solid.ball(body * Shift({0, 13, 19}), {14, 10, 8.5f}, skin);
    solid.ball(body * Shift({0, 15, 14.5f - 3 * now.bite}), {12.5f, 9.5f, 5}, pale);
    auto eye = solid.look({.colour = Rgb(0xF0C23A), .shine = 0.6f, .glow = 0.4f});
    auto dark = solid.look({.colour = DarkEye, .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(body * Shift({side * 8.5f, 13, 26}), {4.4f, 4.4f, 4.4f}, eye);
        solid.ball(body * Shift({side * 9, 16.6f, 26.6f}), {2.6f, 1.3f, 1.1f}, dark);
        // The hind legs trail back during a hop: at full hop the feet move from y = 5 to -16.6.
        // Both limbs of a leg use the same knee point and so stay joined.
        auto stretch = hop * 12;
        solid.limb(body({side * 16, -9, 10}), body({side * 23, -3 - stretch, 5}), 7, 5, skin);
        solid.limb(body({side * 23, -3 - stretch, 5}), body({side * 24, 5 - stretch * 1.8f, 2}), 4, 3, skin);
        solid.limb(body({side * 13, 11, 10}), body({side * 17, 16, 2}), 4, 3, skin);
        for (float toe : {-3.f, 0.f, 3.f})
            solid.limb(body({side * 17, 16, 1.8f}), body({side * 17 + toe, 22, 1.2f}), 1.6f, 1, pale);
    }
    // The tongue appears only once the bite is past 0.3, and at full bite it reaches 26 forward.
    if (now.action == Attack && now.bite > 0.3f)
        solid.limb(body({0, 22, 16}), body({0, 22 + 26 * now.bite, 18}), 2, 3,
                   solid.look({.colour = Rgb(0xD0525A)}));
}

void BuildSpider(Solid& solid, const Moment& now) {
    auto curl = now.action == Die ? Smooth(0.2f, 0.9f, now.time) : 0;
    // In death the body sinks by 5 and turns by 0.9 of a half circle, almost onto its back.
    auto body =
        Shift({0, now.forward, 15 + now.rise - 5 * curl}) * TurnX(now.pitch) * TurnY(curl * Pi * 0.9f);
    auto hairy = solid.look({.colour = Rgb(0x4A3444), .paint = [](const Spot& s) {
                                 return Rgb(0x54394A) * (0.75f + 0.5f * Noise(s.u * 30, s.v * 18, 4));
                             }});
    auto back = solid.look({.colour = Rgb(0x5A2A3A), .shine = 0.4f, .paint = [](const Spot& s) {
                                auto x = std::abs(s.u > 0.5f ? s.u - 1 : s.u);
                                bool mark = std::abs(x - 0.5f) < 0.12f * std::abs(std::sin(s.v * 9)) + 0.02f;
                                return mark ? Rgb(0xE8A23A)
                                            : Rgb(0x6A2A38) * (0.8f + 0.4f * Noise(s.u * 20, s.v * 12, 7));
                            }});
    solid.ball(body * Shift({0, -20, 5}) * TurnX(-Pi / 2), {15, 12.5f, 18}, back);
    solid.ball(body * Shift({0, 3, 0}), {9.5f, 11, 7.5f}, hairy);
    auto eye = solid.look({.colour = Rgb(0xE8453A), .glow = 0.8f, .line = 0});
    for (float side : {-1.f, 1.f}) {
        for (float row : {0.f, 1.f})
            solid.ball(body * Shift({side * (2 + row * 2.6f), 12 - row * 1.6f, 3.5f + row * 1.5f}),
                       {1.5f, 1.1f, 1.5f}, eye);
        solid.limb(body({side * 3, 12, -2}), body({side * 2 * (1 - now.bite), 17 + 2 * now.bite, -6}), 2,
                   0.6f, solid.look({.colour = DarkEye}));
        for (int leg = 0; leg < 4; ++leg) {
            // Neighbouring legs and opposite legs are half a cycle apart, so right legs 0 and 2
            // step together with left legs 1 and 3.
            auto phase = now.time * 2 * Pi + (leg % 2 == (side > 0 ? 0 : 1) ? 0 : Pi);
            // Spreads the legs from 0.95 at the front to -0.91 at the back, in radians.
            auto angle = 0.95f - 0.62f * static_cast<float>(leg) + now.stride * 0.22f * std::sin(phase);
            // The cosine is positive while the sine above grows, so a foot is in the air as its
            // leg swings forward and down as it pushes back.
            auto lift = now.stride * 5 * std::max(0.f, std::cos(phase));
            auto raise = now.action == Attack && leg == 0 ? 16 * now.bite : 0;
            auto out = Vec{side * std::cos(angle), std::sin(angle), 0};
            auto reach = 1 - 0.55f * curl;
            auto knee = body(out * (19 * reach) + Vec{0, 3, 13 + lift + raise});
            auto foot = body(out * (35 * reach) + Vec{0, 3, curl > 0 ? 16 * curl : 0});
            // A living spider's feet get their height from the ground, not from the body, so they
            // stay down while the body rises or pitches. In death they keep the body's matrix and
            // turn over with it.
            if (curl == 0) foot.z = lift + raise + 1;
            solid.limb(body(out * 7 + Vec{0, 3, 0}), knee, 2.7f, 2.2f, hairy);
            solid.limb(knee, foot, 2.1f, 0.9f, hairy);
        }
    }
}

void BuildGhost(Solid& solid, const Moment& now) {
    // In death the ghost fades to a quarter of its cover while it floats up by 22.
    auto fade = now.action == Die ? 1 - 0.75f * now.time : 1;
    auto sway = std::sin(now.time * 2 * Pi);
    auto body = Shift({0, now.forward, 12 + 2.5f * sway + (now.action == Die ? 22 * now.time : 0)}) *
                TurnX(-0.12f * now.stride + now.pitch);
    auto cover = 0.8f * fade;
    auto veil =
        solid.look({.colour = Rgb(0xBFD8E6), .glow = 0.7f, .cover = cover, .paint = [](const Spot& s) {
                        return Mix(Rgb(0x7FB4E8), Rgb(0xF4FBFF), Smooth(0, 0.75f, s.v)) *
                               (0.92f + 0.1f * std::sin(s.u * 2 * Pi * 7));
                    }});
    std::vector<Ring> rings;
    for (int i = 0; i <= 8; ++i) {
        auto t = static_cast<float>(i) / 8;
        // Strongest at the hem and zero at the shoulders, so the lower veil trails behind and
        // sways while the top stays under the head.
        auto drift = (1 - t) * (1 - t);
        rings.push_back({body * Shift({3 * std::sin(t * 5 + now.time * 2 * Pi) * drift,
                                       -16 * drift * (0.6f + now.stride), t * 58}),
                         Mix(2, 12.5f, std::sin(t * 2.5f)) + 1, Mix(2, 10, std::sin(t * 2.5f)) + 1});
    }
    solid.tube(rings, veil);
    solid.ball(body * Shift({0, 1, 66}), {9, 9, 10}, veil);
    auto hair = solid.look({.colour = Rgb(0x232433), .cover = 0.95f * fade});
    solid.ball(body * Shift({0, -1.6f, 68}), {10, 9.6f, 10}, hair);
    for (float side : {-1.f, 0.f, 1.f})
        solid.limb(body({side * 6, -5, 66}), body({side * 9 + 3 * sway, -12, 30}), 4, 1.5f, hair);
    auto glow = solid.look({.colour = Rgb(0x8CF0FF), .glow = 1, .line = 0});
    // Upper and lower arm share this factor, so the elbow moves from 20.4 to 28.9 in a bite and
    // the joint stays closed.
    auto reach = 1.2f + 0.5f * now.bite;
    for (float side : {-1.f, 1.f}) {
        solid.ball(body * Shift({side * 3.4f, 9.4f, 65}), {1.4f, 0.8f, 2}, glow);
        solid.limb(body({side * 11, 0, 52}), body({side * 12, 17 * reach, 47 + 7 * now.bite}), 4, 4.5f, veil);
        solid.limb(body({side * 12, 17 * reach, 47 + 7 * now.bite}), body({side * 13, 18 * reach, 33}), 5.5f,
                   2, veil);
    }
    for (int i = 0; i < 3; ++i) { // lights that circle around it
        // Steps of 2.1 are about a third of a circle. The lights go round once per cycle and bob
        // twice, so the motion repeats without a jump.
        auto a = now.time * 2 * Pi + static_cast<float>(i) * 2.1f;
        solid.ball(body * Shift({std::cos(a) * 23, std::sin(a) * 23, 34 + 7 * std::sin(a * 2)}),
                   {2.4f, 2.4f, 3.2f}, glow);
    }
}

} // namespace Art
