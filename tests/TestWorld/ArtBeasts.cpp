#include "TestWorld/ArtBeasts.h"

#include <array>
#include <vector>

namespace Art {
namespace {

constexpr Vec DarkEye = Rgb(0x1D1210);

// A ring across something that lies along the forward axis.
Ring Across(const Place& body, float y, float z, float width, float height) {
    return {body * Shift({0, y, z}) * TurnX(-Pi / 2), width, height};
}

// What all beasts do with their whole body.
struct Stance {
    float forward = 0;
    float rise = 0;
    float pitch = 0; // lifts the front
    float roll = 0;  // onto the side
    float stride = 0;
    float bite = 0;
};

Stance StanceFor(Action action, float time) {
    auto wave = std::sin(time * Pi);
    switch (action) {
    case Run:
        return {.rise = 2 * std::abs(std::sin(time * 2 * Pi)),
                .pitch = 0.05f * std::sin(time * 4 * Pi),
                .stride = 1};
    case Attack: {
        auto crouch = Smooth(0, 0.25f, time) * (1 - Smooth(0.25f, 0.45f, time));
        auto leap = Smooth(0.25f, 0.5f, time) * (1 - Smooth(0.65f, 1, time));
        return {.forward = 17 * leap - 6 * crouch,
                .rise = 6 * leap - 3 * crouch,
                .pitch = 0.35f * leap - 0.1f * crouch,
                .bite = leap};
    }
    case Hit:
        return {.forward = -6 * wave, .pitch = 0.22f * wave, .bite = 0.6f * wave};
    case Die: {
        auto fall = Smooth(0.1f, 0.75f, time);
        return {.forward = -5 * fall, .roll = 1.45f * fall, .bite = 0.5f * fall};
    }
    default:
        return {.bite = 0};
    }
}

struct Build {
    float length = 30; // half of the body
    float height = 27; // of the shoulders
    float thick = 10;  // half width of the chest
    float head = 8;
    float snout = 9;
    float neck = 9; // how far the head stands above the shoulders
    Vec coat;
    Vec belly;
    float tail = 22;
    float tailThick = 4;
    bool stripes = false;
    bool tusks = false;
    bool mane = false;
    float ears = 6;
    float ruff = 0; // the fur of neck and cheeks
    bool roundEars = false;
    Vec eye = Rgb(0xF2B53A);
};

void FourLegs(Solid& solid, const Build& b, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto breath = action == Stand ? 0.5f - 0.5f * std::cos(time * 2 * Pi) : 0;
    auto ground =
        Shift({0, stance.forward, stance.rise + stance.roll * b.thick * 0.55f}) * TurnY(stance.roll);
    auto body = ground * Shift({0, -b.length * 0.7f, b.height}) * TurnX(stance.pitch) *
                Shift({0, b.length * 0.7f, -b.height});

    auto fur = solid.look(
        {.colour = b.coat, .paint = [b](const Spot& s) {
             auto tuft = 0.86f + 0.26f * Noise(s.u * 26, s.v * 13, 3);
             auto below =
                 Smooth(0.12f, 0.21f, std::abs(s.u > 0.5f ? s.u - 1 : s.u)); // front of a ring is down
             auto colour = Mix(b.belly, b.coat, below);
             if (b.stripes && std::sin(s.v * 46 + 2 * std::sin(s.u * 2 * Pi * 2)) > 0.45f && below > 0.5f)
                 colour = Rgb(0x33211B);
             return colour * tuft;
         }});
    auto plain = solid.look({.colour = b.coat});
    auto pale = solid.look({.colour = b.belly});
    auto dark = solid.look({.colour = DarkEye, .shine = 0.4f});

    auto z = b.height;
    const Ring trunk[] = {Across(body, -b.length, z, b.thick * 0.6f, b.thick * 0.7f),
                          Across(body, -b.length * 0.75f, z, b.thick * 0.92f, b.thick * 0.98f),
                          Across(body, -b.length * 0.2f, z - 0.5f, b.thick * 0.82f, b.thick * 0.9f + breath),
                          Across(body, b.length * 0.4f, z, b.thick + breath * 0.5f, b.thick * 1.14f),
                          Across(body, b.length * 0.8f, z + 2, b.thick * 0.85f, b.thick),
                          Across(body, b.length, z + 4, b.thick * 0.5f, b.thick * 0.6f)};
    solid.tube(trunk, fur);

    for (float side : {-1.f, 1.f})
        for (bool front : {false, true}) {
            auto phase = time * 2 * Pi + (front == (side > 0) ? 0 : Pi); // a trot: opposite legs together
            auto swing = stance.stride * 0.62f * std::sin(phase);
            auto lift = stance.stride * 0.9f * std::max(0.f, std::cos(phase));
            if (action == Attack && front) swing += 1.1f * stance.bite;
            if (action == Die) swing += (front ? 0.35f : -0.35f) * stance.roll;
            auto hip = body *
                       Shift({side * b.thick * 0.62f, front ? b.length * 0.62f : -b.length * 0.78f,
                              z - b.thick * 0.3f}) *
                       TurnX(swing);
            auto upper = (z - b.thick * 0.3f) * 0.52f;
            auto lower = (z - b.thick * 0.3f) * 0.48f;
            auto knee = hip * Shift({0, front ? 0 : 2.5f, -upper}) * TurnX(front ? -lift : -0.2f - lift);
            auto paw = knee * Shift({0, 0, -lower + 1.5f});
            solid.limb(hip.origin, knee.origin, b.thick * 0.46f, b.thick * 0.3f, plain);
            solid.limb(knee.origin, paw.origin, b.thick * 0.29f, b.thick * 0.22f, plain);
            solid.limb(paw({0, 0, 0.4f}), paw({0, 3, 0}), b.thick * 0.27f, b.thick * 0.23f, pale);
        }

    auto nod = action == Stand ? 0.05f * breath : 0.08f * std::sin(time * 4 * Pi) * stance.stride;
    auto head =
        body * Shift({0, b.length + b.head * 0.9f, z + b.neck}) * TurnX(nod - 0.12f + 0.25f * stance.bite);
    solid.limb(body({0, b.length * 0.72f, z + 2}), head({0, -b.head * 0.3f, -1}), b.thick * 0.78f,
               b.head * 0.85f, plain);
    solid.ball(head, {b.head * 0.95f, b.head, b.head * 0.9f}, plain);
    if (b.ruff > 0) {
        solid.ball(body * Shift({0, b.length * 0.86f, z + b.neck * 0.45f}) * TurnX(0.5f),
                   {b.thick * 0.95f, b.ruff * 1.1f, b.thick * 1.12f}, fur);
        for (float side : {-1.f, 1.f})
            solid.limb(head({side * b.head * 0.5f, b.head * 0.1f, -b.head * 0.2f}),
                       head({side * b.head * 1.15f, -b.head * 0.25f, -b.head * 0.55f}), b.head * 0.55f,
                       b.head * 0.12f, pale);
    }
    auto nose = head * Shift({0, b.head * 0.5f, -b.head * 0.2f});
    solid.limb(nose.origin, nose({0, b.snout, -1}), b.head * 0.55f, b.head * 0.38f, pale);
    solid.limb(nose({0, -1, -b.head * 0.3f}), nose({0, b.snout * 0.85f, -b.head * 0.4f - 5 * stance.bite}),
               b.head * 0.42f, b.head * 0.26f, pale);
    if (stance.bite > 0.2f)
        solid.ball(nose * Shift({0, b.snout * 0.5f, -b.head * 0.4f}), {b.head * 0.3f, b.snout * 0.5f, 1.6f},
                   solid.look({.colour = Rgb(0xB23A3A)}));
    solid.ball(nose * Shift({0, b.snout + b.head * 0.3f, 0}), {b.head * 0.24f, b.head * 0.2f, b.head * 0.2f},
               dark);
    auto eye = solid.look({.colour = b.eye, .glow = 0.7f, .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(head * Shift({side * b.head * 0.52f, b.head * 0.74f, b.head * 0.26f}), {1.7f, 1.1f, 1.6f},
                   eye);
        solid.ball(head * Shift({side * b.head * 0.52f, b.head * 0.74f + 0.9f, b.head * 0.26f}),
                   {0.7f, 0.5f, 1.2f}, dark);
        Vec ear{side * b.head * 0.62f, -b.head * 0.2f, b.head * 0.72f};
        if (b.roundEars)
            solid.ball(head * Shift(ear), {b.ears * 0.5f, b.ears * 0.3f, b.ears * 0.55f}, plain);
        else
            solid.limb(head(ear), head(ear + Vec{side * 1.4f, -1, b.ears}), b.head * 0.3f, 0.4f, plain);
        if (b.tusks)
            solid.limb(nose({side * b.head * 0.42f, b.snout * 0.7f, -b.head * 0.3f}),
                       nose({side * b.head * 0.62f, b.snout * 0.85f, b.head * 0.42f}), 1.3f, 0.4f,
                       solid.look({.colour = Rgb(0xF5EBD2)}));
    }
    if (b.mane)
        for (int i = 0; i < 9; ++i) {
            auto t = static_cast<float>(i) / 8;
            auto root = Mix(Vec{0, b.length * 1.05f, z + b.neck + b.head * 0.6f},
                            Vec{0, -b.length * 0.5f, z + b.thick * 0.85f}, t);
            solid.limb(body(root), body(root + Vec{0, -4, 4.5f}), 2.4f, 0.5f,
                       solid.look({.colour = b.coat * 0.55f}));
        }
    auto wag = std::sin(time * 2 * Pi) * (action == Stand ? 0.3f : 0.15f);
    auto root = body * Shift({0, -b.length, z + b.thick * 0.3f}) * TurnZ(wag);
    solid.limb(root({0, 2, 0}), root({0, -b.tail * 0.5f, b.tail * 0.12f}), b.tailThick * 0.7f, b.tailThick,
               plain);
    solid.limb(root({0, -b.tail * 0.5f, b.tail * 0.12f}),
               root({0, -b.tail, b.tail * (b.stripes ? 0.5f : -0.1f)}), b.tailThick, b.tailThick * 0.4f,
               b.stripes ? solid.look({.colour = Rgb(0x4A2C20)}) : plain);
}

void Coils(Solid& solid, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto dead = action == Die ? Smooth(0.15f, 0.8f, time) : 0;
    auto wave = time * 2 * Pi * (action == Run ? 1.f : 0);
    auto scales = solid.look({.colour = Rgb(0x5FA24A), .shine = 0.35f, .paint = [dead](const Spot& s) {
                                  auto below = std::abs(s.u > 0.5f ? s.u - 1 : s.u) < 0.14f + dead * 0.3f;
                                  bool band = std::fmod(s.v * 17, 1.f) < 0.28f;
                                  return below  ? Rgb(0xE6DFA0)
                                         : band ? Rgb(0x2F6B34)
                                                : Rgb(0x6DB552) * (0.9f + 0.15f * std::sin(s.v * 170));
                              }});
    // From the tail over its bends to the raised neck.
    auto spine = [&](float t) {
        auto raised = Smooth(0.68f, 1, t) * (1 - dead);
        auto bend = std::sin(t * 9.5f - wave) * 13 * (1 - raised) * std::min(1.f, t * 5);
        auto reach = stance.bite * 16 * Smooth(0.75f, 1, t);
        return Vec{bend, -36 + t * 58 + stance.forward * t + reach - 9 * raised,
                   4 + 25 * raised - 6 * stance.bite * raised};
    };
    std::vector<Ring> rings;
    constexpr int count = 26;
    for (int i = 0; i <= count; ++i) {
        auto t = static_cast<float>(i) / count;
        auto along = Normal(spine(t + 0.01f) - spine(t - 0.01f));
        auto side = Normal(Cross(along, {0, 0, 1}));
        auto thick = 0.6f + 4.6f * std::min(1.f, t * 3.2f) - 1.2f * Smooth(0.8f, 1, t);
        rings.push_back({{side, Cross(along, side), along, spine(t)}, thick, thick});
    }
    solid.tube(rings, scales);
    auto neck = spine(1);
    auto head = Shift(neck + Vec{0, 4, 1}) * TurnX(0.1f - 0.4f * dead);
    auto skin = solid.look({.colour = Rgb(0x6DB552), .shine = 0.35f});
    solid.ball(head * Shift({0, 2, 1.4f}), {6, 8.5f, 3.6f}, skin);
    solid.ball(head * Shift({0, 2, -1.4f - 2.5f * stance.bite}), {5, 7.5f, 2},
               solid.look({.colour = Rgb(0xE6DFA0)}));
    auto tongue = solid.look({.colour = Rgb(0xD8352B), .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(head * Shift({side * 4, 5, 3.2f}), {1.7f, 1.7f, 1.7f},
                   solid.look({.colour = Rgb(0xF2C23A), .glow = 0.7f}));
        solid.ball(head * Shift({side * 4.6f, 6, 3.4f}), {0.6f, 1, 1.2f},
                   solid.look({.colour = DarkEye, .line = 0}));
        solid.limb(head({0, 10, -0.5f}), head({side * 1.6f, 17, -1}), 0.7f, 0.4f, tongue);
    }
}

// Apes lean on their knuckles.
void Ape(Solid& solid, Action action, float time, Vec coat, float size, bool burns) {
    auto stance = StanceFor(action, time);
    auto breath = action == Stand ? 0.5f - 0.5f * std::cos(time * 2 * Pi) : 0;
    auto raise = action == Attack ? Smooth(0, 0.35f, time) * (1 - Smooth(0.45f, 0.6f, time)) : 0;
    auto root = Scale(size) * Shift({0, stance.forward * 0.6f, stance.rise + stance.roll * 9}) *
                TurnX(stance.roll * 1.05f);
    auto fur = solid.look({.colour = coat, .paint = [coat](const Spot& s) {
                               return coat * (0.72f + 0.5f * Noise(s.u * 22, s.v * 16, 6));
                           }});
    auto skin = solid.look({.colour = Rgb(0xC79A7A)});
    auto hip = root * Shift({0, -9, 21});
    auto chest = hip * TurnX(-0.65f + 0.7f * raise + 0.3f * stance.roll) * Shift({0, 0, 21 + breath});
    solid.limb(hip.origin, chest.origin, 12 * size, 15 * size, fur);
    solid.ball(chest * Shift({0, 3, 3}), {17, 12.5f, 12}, fur);
    solid.ball(chest * Shift({0, 10, -1}), {10, 5.5f, 8}, skin);
    for (float side : {-1.f, 1.f}) {
        auto phase = time * 2 * Pi + (side > 0 ? 0 : Pi);
        auto step = stance.stride * std::sin(phase);
        auto knee = root({side * 11, 1 + 6 * step, 13});
        auto foot = root({side * 12, -4 + 10 * step, 2 + 5 * stance.stride * std::max(0.f, std::cos(phase))});
        solid.limb(hip({side * 7, 0, 0}), knee, 8.5f * size, 6.5f * size, fur);
        solid.limb(knee, foot, 6 * size, 4 * size, fur);
        solid.limb(foot, foot + root.direction({0, 6, -0.5f}), 3.6f * size, 3 * size, skin);
        auto shoulder = chest({side * 16, 2, 6});
        auto fist =
            Mix(root({side * 19, 22 - 9 * step, 3 + 5 * stance.stride * std::max(0.f, -std::cos(phase))}),
                chest({side * 15, 12, 42}), raise);
        if (action == Die) fist = Mix(fist, chest({side * 34, 2, 10}), stance.roll / 1.45f);
        auto elbow = Mix(shoulder, fist, 0.5f) + chest.direction({side * 7, -5, 0});
        solid.limb(shoulder, elbow, 8 * size, 6.2f * size, fur);
        solid.limb(elbow, fist, 6.4f * size, 5.4f * size, fur);
        solid.ball(Shift(fist) * Scale(size), {5.4f, 5.4f, 4.6f}, skin);
    }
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
    solid.ball(head * Shift({0, 12.2f, -5.4f}), {3.4f, 1, 0.6f + 1.8f * std::max(raise, stance.bite)},
               solid.look({.colour = Rgb(0x5A2420), .line = 0}));
    if (!burns) return;
    Chance chance{9};
    for (int i = 0; i < 26; ++i) { // fire licks along its back
        auto fire =
            solid.look({.colour = Mix(Rgb(0xFF6A1E), Rgb(0xFFD75A), chance()), .glow = 1, .cover = 0.8f});
        Vec from{chance(-14, 14), chance(-11, -3), chance(-14, 14)};
        auto flicker = 0.7f + 0.3f * std::sin(time * 2 * Pi + static_cast<float>(i) * 2.4f);
        auto foot = chest(from);
        solid.limb(foot,
                   foot + Vec{2 * std::sin(time * 2 * Pi + from.x), 0, (9 + 8 * chance()) * flicker * size},
                   3.3f * size, 0.3f, fire);
    }
}

void Jelly(Solid& solid, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto hop = action == Run ? std::max(0.f, std::sin(time * 2 * Pi)) : action == Attack ? stance.bite : 0;
    auto flat = action == Run   ? 0.25f * std::max(0.f, -std::sin(time * 2 * Pi))
                : action == Die ? 0.82f * Smooth(0.1f, 0.9f, time)
                : action == Hit ? 0.3f * std::sin(time * Pi)
                                : 0.07f * std::sin(time * 2 * Pi);
    auto tall = 1 - flat + 0.2f * hop;
    auto wide = 1 + flat * 0.5f - 0.1f * hop;
    auto body = Shift({0, stance.forward, hop * 12}) * Scale({wide, wide, tall});
    auto jelly = solid.look(
        {.colour = Rgb(0x57B89A), .shine = 0.85f, .glow = 0.18f, .paint = [](const Spot& s) {
             auto up = Smooth(0.1f, 0.9f, s.v);
             return Mix(Rgb(0x2E8C7C), Rgb(0x8FE0B4), up) * (0.94f + 0.12f * Noise(s.u * 12, s.v * 8, 2));
         }});
    auto ring = [&](float z, float radius) { return Ring{body * Shift({0, 0, z}), radius, radius}; };
    solid.tube(std::array{ring(0, 21), ring(2, 24), ring(9, 24.5f), ring(18, 21), ring(26, 15),
                          ring(31, 8.5f), ring(35, 3.2f), ring(38, 1)},
               jelly);
    auto dark = solid.look({.colour = Rgb(0x12302E), .glow = 0.5f, .line = 0});
    auto white = solid.look({.colour = {1, 1, 1}, .glow = 0.8f, .line = 0});
    for (float side : {-1.f, 1.f}) {
        auto eye = body * Shift({side * 7.5f, 20.5f, 15}) * TurnX(0.3f);
        solid.ball(eye, {2.6f, 1.6f, action == Hit || action == Die ? 0.8f : 3.6f}, dark);
        solid.ball(eye * Shift({-0.8f, 1.4f, 1.4f}), {0.8f, 0.5f, 0.9f}, white);
    }
    solid.ball(body * Shift({0, 22.5f, 9}), {3, 1.2f, 0.8f + 2 * stance.bite}, dark);
}

void Hopper(Solid& solid, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto hop = action == Run ? std::max(0.f, std::sin(time * 2 * Pi)) : stance.bite * 0.7f;
    auto body = Shift({0, stance.forward, hop * 13 + stance.roll * 10}) * TurnY(stance.roll * 1.9f) *
                TurnX(hop * 0.3f);
    auto puff = action == Stand ? 0.5f - 0.5f * std::cos(time * 2 * Pi) : 0;
    auto skin =
        solid.look({.colour = Rgb(0x8A7A3C), .shine = 0.3f, .paint = [](const Spot& s) {
                        auto wart = Noise(s.u * 16, s.v * 12, 5);
                        return wart > 0.68f ? Rgb(0xB9653A) : Mix(Rgb(0x6C6A34), Rgb(0xA3934C), wart * 1.3f);
                    }});
    auto pale = solid.look({.colour = Rgb(0xE3D9A6)});
    solid.ball(body * Shift({0, -3, 15}) * TurnX(0.25f), {20, 21, 14}, skin);
    solid.ball(body * Shift({0, 6, 11}), {17, 15 + 2 * puff, 10 + 1.5f * puff}, pale);
    solid.ball(body * Shift({0, 13, 19}), {14, 10, 8.5f}, skin);
    solid.ball(body * Shift({0, 15, 14.5f - 3 * stance.bite}), {12.5f, 9.5f, 5}, pale);
    auto eye = solid.look({.colour = Rgb(0xF0C23A), .shine = 0.6f, .glow = 0.4f});
    auto dark = solid.look({.colour = DarkEye, .line = 0});
    for (float side : {-1.f, 1.f}) {
        solid.ball(body * Shift({side * 8.5f, 13, 26}), {4.4f, 4.4f, 4.4f}, eye);
        solid.ball(body * Shift({side * 9, 16.6f, 26.6f}), {2.6f, 1.3f, 1.1f}, dark);
        auto stretch = hop * 12;
        solid.limb(body({side * 16, -9, 10}), body({side * 23, -3 - stretch, 5}), 7, 5, skin);
        solid.limb(body({side * 23, -3 - stretch, 5}), body({side * 24, 5 - stretch * 1.8f, 2}), 4, 3, skin);
        solid.limb(body({side * 13, 11, 10}), body({side * 17, 16, 2}), 4, 3, skin);
        for (float toe : {-3.f, 0.f, 3.f})
            solid.limb(body({side * 17, 16, 1.8f}), body({side * 17 + toe, 22, 1.2f}), 1.6f, 1, pale);
    }
    if (action == Attack && stance.bite > 0.3f)
        solid.limb(body({0, 22, 16}), body({0, 22 + 26 * stance.bite, 18}), 2, 3,
                   solid.look({.colour = Rgb(0xD0525A)}));
}

void EightLegs(Solid& solid, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto curl = action == Die ? Smooth(0.2f, 0.9f, time) : 0;
    auto body = Shift({0, stance.forward, 15 + stance.rise - 5 * curl}) * TurnX(stance.pitch) *
                TurnY(curl * Pi * 0.9f);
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
        solid.limb(body({side * 3, 12, -2}), body({side * 2 * (1 - stance.bite), 17 + 2 * stance.bite, -6}),
                   2, 0.6f, solid.look({.colour = DarkEye}));
        for (int leg = 0; leg < 4; ++leg) {
            auto phase = time * 2 * Pi + (leg % 2 == (side > 0 ? 0 : 1) ? 0 : Pi);
            auto angle = 0.95f - 0.62f * static_cast<float>(leg) + stance.stride * 0.22f * std::sin(phase);
            auto lift = stance.stride * 5 * std::max(0.f, std::cos(phase));
            auto raise = action == Attack && leg == 0 ? 16 * stance.bite : 0;
            auto out = Vec{side * std::cos(angle), std::sin(angle), 0};
            auto reach = 1 - 0.55f * curl;
            auto knee = body(out * (19 * reach) + Vec{0, 3, 13 + lift + raise});
            auto foot = body(out * (35 * reach) + Vec{0, 3, curl > 0 ? 16 * curl : 0});
            if (curl == 0) foot.z = lift + raise + 1;
            solid.limb(body(out * 7 + Vec{0, 3, 0}), knee, 2.7f, 2.2f, hairy);
            solid.limb(knee, foot, 2.1f, 0.9f, hairy);
        }
    }
}

void Spirit(Solid& solid, Action action, float time) {
    auto stance = StanceFor(action, time);
    auto fade = action == Die ? 1 - 0.75f * time : 1;
    auto sway = std::sin(time * 2 * Pi);
    auto body = Shift({0, stance.forward, 12 + 2.5f * sway + (action == Die ? 22 * time : 0)}) *
                TurnX(-0.12f * stance.stride + stance.pitch);
    auto cover = 0.8f * fade;
    auto veil =
        solid.look({.colour = Rgb(0xBFD8E6), .glow = 0.7f, .cover = cover, .paint = [](const Spot& s) {
                        return Mix(Rgb(0x7FB4E8), Rgb(0xF4FBFF), Smooth(0, 0.75f, s.v)) *
                               (0.92f + 0.1f * std::sin(s.u * 2 * Pi * 7));
                    }});
    std::vector<Ring> rings;
    for (int i = 0; i <= 8; ++i) {
        auto t = static_cast<float>(i) / 8;
        auto drift = (1 - t) * (1 - t);
        rings.push_back({body * Shift({3 * std::sin(t * 5 + time * 2 * Pi) * drift,
                                       -16 * drift * (0.6f + stance.stride), t * 58}),
                         Mix(2, 12.5f, std::sin(t * 2.5f)) + 1, Mix(2, 10, std::sin(t * 2.5f)) + 1});
    }
    solid.tube(rings, veil);
    solid.ball(body * Shift({0, 1, 66}), {9, 9, 10}, veil);
    auto hair = solid.look({.colour = Rgb(0x232433), .cover = 0.95f * fade});
    solid.ball(body * Shift({0, -1.6f, 68}), {10, 9.6f, 10}, hair);
    for (float side : {-1.f, 0.f, 1.f})
        solid.limb(body({side * 6, -5, 66}), body({side * 9 + 3 * sway, -12, 30}), 4, 1.5f, hair);
    auto glow = solid.look({.colour = Rgb(0x8CF0FF), .glow = 1, .line = 0});
    auto reach = 1.2f + 0.5f * stance.bite;
    for (float side : {-1.f, 1.f}) {
        solid.ball(body * Shift({side * 3.4f, 9.4f, 65}), {1.4f, 0.8f, 2}, glow);
        solid.limb(body({side * 11, 0, 52}), body({side * 12, 17 * reach, 47 + 7 * stance.bite}), 4, 4.5f,
                   veil);
        solid.limb(body({side * 12, 17 * reach, 47 + 7 * stance.bite}), body({side * 13, 18 * reach, 33}),
                   5.5f, 2, veil);
    }
    for (int i = 0; i < 3; ++i) { // lights that circle it
        auto a = time * 2 * Pi + static_cast<float>(i) * 2.1f;
        solid.ball(body * Shift({std::cos(a) * 23, std::sin(a) * 23, 34 + 7 * std::sin(a * 2)}),
                   {2.4f, 2.4f, 3.2f}, glow);
    }
}

} // namespace

void BuildBeast(Solid& solid, Dweller beast, Action action, float time) {
    switch (beast) {
    case Dweller::Boar:
        return FourLegs(solid,
                        {.length = 25,
                         .height = 21,
                         .thick = 13,
                         .head = 9,
                         .snout = 9,
                         .neck = 0,
                         .coat = Rgb(0x6E4A36),
                         .belly = Rgb(0x9A7456),
                         .tail = 9,
                         .tailThick = 1.5f,
                         .tusks = true,
                         .mane = true,
                         .ears = 5,
                         .eye = Rgb(0xD8432E)},
                        action, time);
    case Dweller::Tiger:
        return FourLegs(solid,
                        {.length = 27,
                         .height = 31,
                         .thick = 13,
                         .head = 12,
                         .snout = 6,
                         .neck = 9,
                         .coat = Rgb(0xD98A36),
                         .belly = Rgb(0xF5E9D0),
                         .tail = 34,
                         .tailThick = 3,
                         .stripes = true,
                         .ears = 8,
                         .ruff = 9,
                         .roundEars = true},
                        action, time);
    case Dweller::Bear:
        return FourLegs(solid,
                        {.length = 27,
                         .height = 27,
                         .thick = 17,
                         .head = 12.5f,
                         .snout = 8,
                         .neck = 5,
                         .coat = Rgb(0x3F322E),
                         .belly = Rgb(0x6B5446),
                         .tail = 5,
                         .tailThick = 3.5f,
                         .ears = 8,
                         .roundEars = true,
                         .eye = Rgb(0xC98A3A)},
                        action, time);
    case Dweller::Snake:
        return Coils(solid, action, time);
    case Dweller::Ape:
        return Ape(solid, action, time, Rgb(0x7C7A78), 0.95f, false);
    case Dweller::YoungApe:
        return Ape(solid, action, time, Rgb(0xB0683A), 0.66f, false);
    case Dweller::FireApe:
        return Ape(solid, action, time, Rgb(0xA33320), 1.55f, true);
    case Dweller::Slime:
        return Jelly(solid, action, time);
    case Dweller::Toad:
        return Hopper(solid, action, time);
    case Dweller::Spider:
        return EightLegs(solid, action, time);
    case Dweller::Ghost:
        return Spirit(solid, action, time);
    default:
        return FourLegs(solid,
                        {.length = 23,
                         .height = 31,
                         .thick = 10.5f,
                         .head = 9.5f,
                         .snout = 10,
                         .neck = 11,
                         .coat = Rgb(0x6B7280),
                         .belly = Rgb(0xDAD5C8),
                         .tail = 25,
                         .tailThick = 5.5f,
                         .ears = 8,
                         .ruff = 8},
                        action, time);
    }
}

namespace {

Motion DrawMotion(Dweller beast, Action action) {
    constexpr int counts[] = {4, 8, 6, 2, 6};
    Motion motion{.frames = counts[action], .sequence = {}, .pictures = {}};
    std::vector<Solid> solids;
    for (int i = 0; i < motion.frames; ++i) {
        motion.sequence.push_back(static_cast<std::uint8_t>(i));
        bool loops = action == Stand || action == Run;
        auto time = static_cast<float>(i) / static_cast<float>(loops ? motion.frames : motion.frames - 1);
        BuildBeast(solids.emplace_back(), beast, action, action == Hit ? 0.3f + 0.5f * time : time);
    }
    for (int direction = 0; direction < motion.directions; ++direction)
        for (const auto& solid : solids)
            motion.pictures.push_back(solid.draw({.turn = static_cast<float>(direction) * Pi / 4}));
    return motion;
}

} // namespace

Figure DrawBeast(Dweller beast) {
    Figure figure{{-26, -52, 26, 8}, {}};
    for (auto action : {Stand, Run, Attack, Hit, Die}) figure.motions.push_back(DrawMotion(beast, action));
    return figure;
}

Figure DrawAttacks(Dweller beast) { return {{-26, -52, 26, 8}, {DrawMotion(beast, Attack)}}; }

} // namespace Art
