/*
 * Builds an ape in a single pose out of balls and limbs. Root, hip, chest and head are each placed
 * relative to the one before, so a lean or a fall carries on to the parts behind it. Feet and
 * resting fists are placed from root instead, which keeps them on the ground while the chest
 * moves. Balls take their scale from their placement, but limbs get finished points, so their
 * thickness must be multiplied by size.
 */
#include "TestWorld/ArtBeasts.h"

namespace Art {

// Apes lean on their knuckles. `burns` adds flames.
void BuildApe(Solid& solid, const Moment& now, Vec coat, float size, bool burns) {
    // The arms rise until 0.35, stay up until 0.45 and are down again by 0.6.
    auto raise = now.action == Attack ? Smooth(0, 0.35f, now.time) * (1 - Smooth(0.45f, 0.6f, now.time)) : 0;
    auto root =
        Scale(size) * Shift({0, now.forward * 0.6f, now.rise + now.roll * 9}) * TurnX(now.roll * 1.05f);
    auto fur = solid.look({.colour = coat, .paint = [coat](const Spot& s) {
                               return coat * (0.72f + 0.5f * Noise(s.u * 22, s.v * 16, 6));
                           }});
    auto skin = solid.look({.colour = Rgb(0xC79A7A)});
    auto hip = root * Shift({0, -9, 21});
    auto chest = hip * TurnX(-0.65f + 0.7f * raise + 0.3f * now.roll) * Shift({0, 0, 21 + now.breath});
    solid.limb(hip.origin, chest.origin, 12 * size, 15 * size, fur);
    solid.ball(chest * Shift({0, 3, 3}), {17, 12.5f, 12}, fur);
    solid.ball(chest * Shift({0, 10, -1}), {10, 5.5f, 8}, skin);
    for (float side : {-1.f, 1.f}) {
        auto phase = now.time * 2 * Pi + (side > 0 ? 0 : Pi);
        auto step = now.stride * std::sin(phase);
        auto knee = root({side * 11, 1 + 6 * step, 13});
        // The foot is lifted while cos(phase) is positive, which is just when step grows and the
        // foot moves forward. The fist below uses the opposite signs and so swings against it.
        auto foot = root({side * 12, -4 + 10 * step, 2 + 5 * now.stride * std::max(0.f, std::cos(phase))});
        solid.limb(hip({side * 7, 0, 0}), knee, 8.5f * size, 6.5f * size, fur);
        solid.limb(knee, foot, 6 * size, 4 * size, fur);
        solid.limb(foot, foot + root.direction({0, 6, -0.5f}), 3.6f * size, 3 * size, skin);
        auto shoulder = chest({side * 16, 2, 6});
        auto fist =
            Mix(root({side * 19, 22 - 9 * step, 3 + 5 * now.stride * std::max(0.f, -std::cos(phase))}),
                chest({side * 15, 12, 42}), raise);
        // Moment lets roll grow to 1.45, so this quotient runs from 0 to 1. Change both numbers
        // together.
        if (now.action == Die) fist = Mix(fist, chest({side * 34, 2, 10}), now.roll / 1.45f);
        auto elbow = Mix(shoulder, fist, 0.5f) + chest.direction({side * 7, -5, 0});
        solid.limb(shoulder, elbow, 8 * size, 6.2f * size, fur);
        solid.limb(elbow, fist, 6.4f * size, 5.4f * size, fur);
        solid.ball(Shift(fist) * Scale(size), {5.4f, 5.4f, 4.6f}, skin);
    }
    // This undoes most of the chest's lean: at rest, -0.65 + 0.6 leaves only -0.05.
    auto head = chest * Shift({0, 9, 15}) * TurnX(0.6f - 0.5f * raise);
    solid.ball(head, {10, 10, 10.5f}, fur);
    solid.ball(head * Shift({0, 5.5f, -1}), {7.6f, 5.6f, 7}, skin);
    solid.ball(head * Shift({0, 8.4f, -4.4f}), {5.6f, 4.6f, 4}, skin);
    solid.limb(head({-6, 8.4f, 3.4f}), head({6, 8.4f, 3.4f}), 2.1f * size, 2.1f * size, fur);
    auto eye = solid.look({.colour = burns ? Rgb(0xFFD23A) : DarkEye, .glow = 0.9f, .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(head * Shift({side * 3.2f, 10.3f, 0.8f}), {1.4f, 0.9f, 1.4f}, eye);
        solid.ball(head * Shift({side * 9.8f, 0.5f, 0}), {2, 2.6f, 3.4f}, skin);
    }
    solid.ball(head * Shift({0, 12.2f, -5.4f}), {3.4f, 1, 0.6f + 1.8f * std::max(raise, now.bite)},
               solid.look({.colour = Rgb(0x5A2420), .line = 0}));
    if (!burns) return;
    // The fixed seed puts the flames in the same places at every moment, so that only the terms
    // with time move them.
    Chance chance{9};
    for (int i = 0; i < 26; ++i) { // flames along the back
        auto fire =
            solid.look({.colour = Mix(Rgb(0xFF6A1E), Rgb(0xFFD75A), chance()), .glow = 1, .cover = 0.8f});
        Vec from{chance(-14, 14), chance(-11, -3), chance(-14, 14)};
        auto flicker = 0.7f + 0.3f * std::sin(now.time * 2 * Pi + static_cast<float>(i) * 2.4f);
        auto foot = chest(from);
        solid.limb(foot,
                   foot +
                       Vec{2 * std::sin(now.time * 2 * Pi + from.x), 0, (9 + 8 * chance()) * flicker * size},
                   3.3f * size, 0.3f, fire);
    }
}

} // namespace Art
