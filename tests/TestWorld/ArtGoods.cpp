// Medicine, food, materials and tools.

#include "TestWorld/ArtWorkshop.h"

namespace Art {
namespace {

// Builds one item, chosen by its shape. The looks, colours and helpers that are used but not
// declared here, such as m_main, m_trim and tilted, come from Workshop. Each builder adds its
// parts straight to m_solid and works around the origin, with -y as the front.
class Grocer : Workshop {
public:
    using Workshop::Workshop;

    void make(ItemShape shape) {
        // In the order of ItemShape.
        constexpr void (Grocer::*steps[])() = {
            &Grocer::pills,    &Grocer::gourd, &Grocer::powder, &Grocer::charm, &Grocer::bun,
            &Grocer::chicken,  &Grocer::tea,   &Grocer::pelt,   &Grocer::fang,  &Grocer::meat,
            &Grocer::drop,     &Grocer::paw,   &Grocer::leaf,   &Grocer::ore,   &Grocer::gem,
            &Grocer::mushroom, &Grocer::token, &Grocer::heart,  &Grocer::rod,   &Grocer::hoe,
            &Grocer::pouch,    &Grocer::coins, &Grocer::book};
        (this->*steps[static_cast<std::size_t>(shape) - static_cast<std::size_t>(ItemShape::Pills)])();
    }

private:
    void pills() {
        auto dish = m_solid.look({.colour = Rgb(0xF1E8D6), .shine = 0.5f});
        // The profile climbs the outside to radius 18, steps in to 17 and goes down again to
        // radius 9, which makes the dish hollow. The order of the rings matters.
        m_solid.tube(std::array{ring({}, -14, 8), ring({}, -12, 8), ring({}, -4, 18), ring({}, -3, 17),
                                ring({}, -8, 9)},
                     dish, false);
        auto pill = m_solid.look({.colour = m_colour, .shine = 0.7f});
        for (Vec at : {Vec{-7, 3, -2}, Vec{7, 3, -2}, Vec{0, -5, -2}, Vec{0, 1, 5}})
            m_solid.ball(Shift(at), {6.5f, 6.5f, 6.5f}, pill);
    }
    void gourd() {
        // The waist is the ring of radius 6 at height 3, between the bulges of 14 and 8.4.
        m_solid.tube(std::array{ring({}, -20, 7), ring({}, -17, 12), ring({}, -9, 14), ring({}, -1, 10),
                                ring({}, 3, 6), ring({}, 9, 8.4f), ring({}, 14, 6), ring({}, 18, 2.6f),
                                ring({}, 21, 2.4f)},
                     m_main);
        m_solid.tube(std::array{ring({}, 1, 7.2f), ring({}, 4.5f, 7.2f)}, m_red);
        m_solid.limb({0, 0, 21}, {1, 0, 24}, 2.6f, 2.2f, m_second);
    }
    void powder() {
        m_solid.box(TurnZ(0.4f) * Shift({0, 0, -6}), {14, 9, 10}, m_main);
        // The two bands share the centre and turn of the packet but reach 0.4 further on the faces
        // they cross. With equal sizes their surfaces would coincide with those of the packet.
        m_solid.box(TurnZ(0.4f) * Shift({0, 0, -6}), {14.4f, 2, 10.4f}, m_second);
        m_solid.box(TurnZ(0.4f) * Shift({0, 0, -6}), {2, 9.4f, 10.4f}, m_second);
        m_solid.ball(Shift({0, 0, 6}), {4, 4, 2.6f}, m_second);
    }
    void charm() {
        auto paper = m_solid.look({.colour = m_colour, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                                       // The paper is 21 wide and 44 high, so the distance in u is
                                       // halved to give a border of even width: 0.07 * 21 is about
                                       // 1.5, and so is 0.035 * 44.
                                       auto rim =
                                           std::min(std::min(s.u, 1 - s.u) * 0.5f, std::min(s.v, 1 - s.v));
                                       auto x = s.u - 0.5f;
                                       // The ink is a wavy upright line crossed by short bars, one
                                       // for each fifth of the height. The limits on v below keep
                                       // it away from the upper and lower edges.
                                       bool ink = std::abs(x - 0.18f * std::sin(s.v * 17)) < 0.07f ||
                                                  (std::fmod(s.v * 5, 1.f) < 0.2f && std::abs(x) < 0.27f);
                                       return rim < 0.035f || (ink && s.v > 0.1f && s.v < 0.9f) ? t : c;
                                   }});
        auto place = TurnY(0.18f);
        m_solid.sheet(
            4, 8,
            [&](float u, float v) {
                return place({(u - 0.5f) * 21, -2 * std::sin(v * 4), (v - 0.5f) * 44});
            },
            paper);
    }
    void bun() {
        auto dough = m_solid.look({.colour = m_colour, .paint = [c = m_colour](const Spot& s) {
                                       // Eleven whole waves make the folds meet where u returns
                                       // from 1 to 0. Multiplying by v lets them fade out towards
                                       // v = 0.
                                       return c * (0.94f + 0.06f * std::cos(s.u * 2 * Pi * 11) * s.v);
                                   }});
        for (Vec at : {Vec{-10, 5, -5}, Vec{10, 5, -5}, Vec{0, -4, -7}}) {
            m_solid.ball(Shift(at), {10.5f, 10, 8}, dough);
            m_solid.ball(Shift(at + Vec{0, 0, 7}), {3, 3, 2}, dough);
        }
    }
    void chicken() {
        m_solid.ball(Shift({0, 0, -3}), {15, 11, 11}, m_main);
        for (float side : {-1.f, 1.f}) {
            // The meat ends at the very point where the bone begins, so both ends must be moved
            // together.
            m_solid.limb({side * 9, -5, -4}, {side * 15, -9, 6}, 6, 3, m_main);
            m_solid.limb({side * 15, -9, 6}, {side * 17, -9, 12}, 1.4f, 1.8f,
                         m_solid.look({.colour = Rgb(0xF4E9D4)}));
        }
        m_solid.ball(Shift({0, 0, -13}), {20, 14, 2.4f}, m_solid.look({.colour = Rgb(0x6F9A4A)}));
    }
    void tea() {
        auto cup = m_solid.look(
            {.colour = m_colour, .shine = 0.6f, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                 return std::abs(s.v - 0.55f) < 0.09f ? t : c;
             }});
        // Two rings at height 6 form the flat lip, from radius 15 in to 13.6, and the last ring
        // leads down inside to height 2.
        m_solid.tube(std::array{ring({}, -17, 6), ring({}, -14, 7), ring({}, -8, 13), ring({}, 6, 15),
                                ring({}, 6, 13.6f), ring({}, 2, 13)},
                     cup, false);
        // The surface of the tea lies where the inner wall ends. Its radius of 13.4 is a little
        // more than the wall's 13, which closes the gap, yet less than the outside of the cup at
        // that height, about 14.4.
        m_solid.tube(std::array{ring({}, 2, 13.4f), ring({}, 2.1f, 12)},
                     m_solid.look({.colour = Rgb(0x9AA94A), .shine = 0.5f}));
        auto steam = m_solid.look({.colour = {1, 1, 1}, .glow = 0.8f, .cover = 0.45f});
        for (float x : {-5.f, 4.f}) {
            m_solid.limb({x, 0, 9}, {x + 3, 0, 15}, 1.2f, 1.6f, steam);
            m_solid.limb({x + 3, 0, 15}, {x, 0, 22}, 1.6f, 0.6f, steam);
        }
    }
    void pelt() {
        auto fur = m_solid.look({.colour = m_colour, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                                     return Mix(t, c, Smooth(0.05f, 0.3f, std::min(s.u, 1 - s.u))) *
                                            (0.8f + 0.4f * Noise(s.u * 18, s.v * 12, 3));
                                 }});
        m_solid.sheet(
            22, 16,
            [](float u, float v) {
                auto x = u * 2 - 1;
                // Widens the hide at both ends to suggest legs. Half the width is about 19 at v =
                // 0, falls to 12 near v = 0.44, where the cosine crosses zero, and is back at
                // nearly 18 at v = 1.
                auto leg = 7 * std::pow(std::abs(std::cos(v * Pi * 1.1f + 0.05f)), 3.f);
                return Vec{x * (12 + leg), -4 * std::cos(x * 1.5f), (v - 0.5f) * 40 + 2 * std::sin(x * 9)};
            },
            fur);
    }
    void fang() {
        auto place = TurnY(0.3f);
        // The growing shift in x, from 0 to 10, bends the tooth while the radii shrink to a point.
        m_solid.tube(
            std::array{Ring{place * Shift({0, 0, 14}), 7, 6}, Ring{place * Shift({0, 0, 6}), 6.4f, 5.4f},
                       Ring{place * Shift({2, 0, -5}), 4.4f, 3.8f}, Ring{place * Shift({6, 0, -14}), 2, 2},
                       Ring{place * Shift({10, 0, -20}), 0.3f, 0.3f}},
            m_main);
        m_solid.tube(
            std::array{Ring{place * Shift({0, 0, 10}), 7.6f, 6.8f}, Ring{place * Shift({0, 0, 15}), 7.8f, 7}},
            m_second);
    }
    void meat() {
        m_solid.limb({-12, 0, 12}, {14, 0, -14}, 2.6f, 2.6f, m_solid.look({.colour = Rgb(0xF4E9D4)}));
        m_solid.ball(TurnY(0.8f), {11, 10, 15}, m_main);
        // Two balls at each end of the bone make the knuckles; they have to follow if the bone is
        // moved.
        for (Vec at : {Vec{-13, 0, 15}, Vec{-15, 0, 11}, Vec{17, 0, -14}, Vec{14, 0, -17}})
            m_solid.ball(Shift(at), {3.4f, 3.4f, 3.4f}, m_solid.look({.colour = Rgb(0xF4E9D4)}));
        m_solid.ball(TurnY(0.8f) * Shift({0, -8, 0}), {5.5f, 3, 8}, m_second);
    }
    void drop() {
        m_solid.tube(std::array{ring({}, -17, 5), ring({}, -14, 10), ring({}, -6, 12.5f), ring({}, 3, 9),
                                ring({}, 11, 4), ring({}, 19, 1)},
                     m_solid.look({.colour = m_colour, .shine = 0.9f, .glow = 0.12f}));
    }
    void paw() {
        m_solid.limb({0, 4, 18}, {0, 0, -2}, 9, 11, m_main);
        m_solid.ball(Shift({0, -4, -8}), {13, 9, 9}, m_main);
        for (float i : {-1.5f, -0.5f, 0.5f, 1.5f}) {
            // The outer toes sit higher than the inner ones, at -11.75 against -13.25, so the
            // front of the paw is rounded.
            m_solid.ball(Shift({i * 7, -9, -14 + std::abs(i) * 1.5f}), {4, 5, 4}, m_main);
            m_solid.limb({i * 7, -12, -14}, {i * 8, -16, -20}, 1.7f, 0.4f, m_second);
        }
    }
    void leaf() {
        auto green =
            m_solid.look({.colour = m_colour, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                              // The middle rib has the trim colour. Elsewhere the distance from
                              // the rib is added to v, so the veins slant alike on both halves.
                              return std::abs(s.u - 0.5f) < 0.05f
                                         ? t
                                         : c * (0.9f + 0.14f * std::sin((s.v + std::abs(s.u - 0.5f)) * 50));
                          }});
        for (float turn : {-0.75f, 0.f, 0.75f})
            m_solid.sheet(
                6, 12,
                [=](float u, float v) {
                    // The three leaves fan out from nearly one root. Their small steps in y, -1.5,
                    // 0 and 1.5, keep them from lying in the same plane where they overlap.
                    auto place = Shift({0, turn * 2, -16}) * TurnY(turn);
                    // The sine is about 0.1 at the root and 0.03 at the tip, so the leaf narrows
                    // at both ends without closing completely.
                    return place({(u - 0.5f) * 13 * std::sin(v * Pi * 0.96f + 0.1f),
                                  -3 * std::sin(v * 3) + 2 * std::abs(u - 0.5f), v * 36});
                },
                green);
    }
    // Adds an uneven ball: u runs round it, v from bottom to top, and noise pushes each point in
    // or out. The seed moves the place where the noise is read, so another seed gives another
    // form.
    void lump(Vec at, Vec size, int seed, LookId look) {
        m_solid.sheet(
            12, 8,
            [=](float u, float v) {
                auto a = u * 2 * Pi;
                auto b = (v - 0.5f) * Pi;
                // Reading the noise at the cosine and sine of the angle, not at u itself, gives u
                // = 0 and u = 1 the same bump and closes the seam.
                auto bump = 0.78f + 0.44f * Noise(std::cos(a) * 1.7f + static_cast<float>(seed),
                                                  std::sin(a) * 1.7f + v * 3);
                return at + Vec{std::cos(a) * std::cos(b) * size.x, std::sin(a) * std::cos(b) * size.y,
                                std::sin(b) * size.z} *
                                bump;
            },
            look);
    }
    void ore() {
        auto rock = m_solid.look(
            {.colour = Rgb(0x7B746E), .shine = 0.15f, .paint = [c = m_colour](const Spot& s) {
                 auto vein = Noise(s.u * 11 + 3, s.v * 9, 8);
                 return vein > 0.58f ? c : Rgb(0x7B746E) * (0.75f + 0.5f * Noise(s.u * 20, s.v * 14, 2));
             }});
        lump({-6, 2, -5}, {15, 12, 14}, 3, rock);
        lump({11, -5, -10}, {10, 9, 8}, 9, rock);
        // All three nuggets use the same size and seed, so they are one form in three places.
        for (Vec at : {Vec{-9, -9, 1}, Vec{2, -8, -3}, Vec{12, -13, -7}})
            lump(at, {3.6f, 3, 3.6f}, 5, m_solid.look({.colour = m_colour * 1.1f, .shine = 0.9f}));
    }
    void gem() {
        auto crystal = m_solid.look({.colour = m_colour, .shine = 0.9f, .glow = 0.2f});
        auto bright = m_solid.look({.colour = Mix(m_colour, {1, 1, 1}, 0.35f), .shine = 0.9f, .glow = 0.2f});
        for (int i = 0; i < 8; ++i) {
            auto at = [](int n, float r, float z) {
                // The half step puts flat sides, not corners, on the axes, so one of them faces
                // the front. Corner 8 is a whole turn past corner 0, which lets the last side join
                // the first.
                auto a = (static_cast<float>(n) + 0.5f) * Pi / 4;
                return Vec{std::cos(a) * r, std::sin(a) * r, z};
            };
            m_solid.triangle(at(i, 17, 6), at(i + 1, 17, 6), {0, 0, -18}, crystal);
            // Each side of the crown consists of two triangles. The first changes between the two
            // looks from side to side, so that the facets can be told apart.
            m_solid.triangle(at(i, 17, 6), at(i, 9, 14), at(i + 1, 17, 6), i % 2 == 0 ? bright : crystal);
            m_solid.triangle(at(i + 1, 17, 6), at(i, 9, 14), at(i + 1, 9, 14), bright);
            m_solid.triangle(at(i, 9, 14), {0, 0, 14}, at(i + 1, 9, 14), bright);
        }
    }
    void mushroom() {
        auto cap = m_solid.look(
            {.colour = m_colour, .shine = 0.5f, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                 return Mix(t, c, Smooth(0, 0.35f, s.v)) * (0.9f + 0.14f * std::sin(s.v * 40));
             }});
        m_solid.limb({3, 0, -19}, {-2, 0, 0}, 4, 3, m_wood);
        m_solid.limb({3, 0, -10}, {13, 0, -2}, 2.6f, 2, m_wood);
        auto hood = [&](Vec at, float size) {
            auto place = Shift(at) * TurnX(0.35f);
            // Only the radii follow size. Both caps are 7.4 high, so the small one looks steeper
            // than the large one.
            m_solid.tube(std::array{ring(place, 0, size), ring(place, 2, size * 1.02f),
                                    ring(place, 5, size * 0.8f), ring(place, 7, size * 0.35f),
                                    ring(place, 7.4f, 0.5f)},
                         cap);
        };
        hood({-3, 0, 0}, 17);
        hood({14, -2, -3}, 9);
    }
    void token() {
        auto plate = m_solid.look(
            {.colour = m_colour, .shine = 0.35f, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                 auto x = std::abs(s.u - 0.5f);
                 auto z = std::abs(s.v - 0.5f);
                 bool rim = x > 0.42f || z > 0.44f;
                 // Because z is a distance from the middle, the second test draws two bars, at v =
                 // 0.38 and v = 0.62. The third test adds a shorter bar between them.
                 bool sign = (x < 0.05f && z < 0.28f) || (std::abs(z - 0.12f) < 0.035f && x < 0.24f) ||
                             (std::abs(s.v - 0.5f) < 0.03f && x < 0.18f);
                 return rim || sign ? t : c;
             }});
        m_solid.box(Shift({0, 0, -3}) * TurnY(0.12f), {12, 2.5f, 17}, m_main);
        m_solid.sheet(
            1, 1,
            [](float u, float v) {
                // The painted face lies at y = -3, half a unit in front of the box, whose own
                // front is at -2.5, so it is not hidden by it.
                return TurnY(0.12f)({(u - 0.5f) * 24, -3, (v - 0.5f) * 34 - 3});
            },
            plate);
        m_solid.ball(Shift({2, 0, 17}), {4, 2.5f, 4}, m_second);
        m_solid.limb({0, 0, -20}, {-2, 0, -27}, 1, 2, m_red);
    }
    void heart() {
        auto flame = m_solid.look({.colour = m_colour, .shine = 0.7f, .glow = 0.4f});
        // Both halves run from a thick end at the top to the same thin point at the bottom, which
        // gives the heart its outline.
        for (float side : {-1.f, 1.f}) m_solid.limb({side * 7, 0, 6}, {0, 0, -14}, 9.5f, 2, flame);
        m_solid.ball(Shift({0, -2, 0}), {8, 8, 9}, flame);
        auto fire = m_solid.look({.colour = m_trim, .glow = 1, .cover = 0.8f});
        // The middle flame reaches height 23 and the outer ones 19. Adding 2 to each tip makes the
        // fire lean to one side.
        for (float x : {-8.f, 0.f, 8.f})
            m_solid.limb({x, 0, 12}, {x * 1.2f + 2, 0, 23 - std::abs(x) * 0.5f}, 3, 0.3f, fire);
    }
    void rod() {
        auto place = tilted();
        m_solid.limb(place({0, 0, -30}), place({0, 0, 4}), 2.2f, 1.6f, m_main);
        m_solid.limb(place({0, 0, 4}), place({-3, 0, 30}), 1.6f, 0.6f, m_main);
        auto tip = place({-3, 0, 30});
        // Line, float and hook take only the position of the tip and are not placed through the
        // tilt of the rod, so they hang down almost straight.
        m_solid.limb(tip, {tip.x + 1, 0, -10}, 0.45f, 0.45f, m_steel);
        m_solid.ball(Shift({tip.x + 1, 0, -11}), {2.6f, 2.6f, 3.2f}, m_solid.look({.colour = Rgb(0xD8432E)}));
        m_solid.limb({tip.x + 1, 0, -14}, {tip.x - 2, 0, -19}, 0.8f, 0.4f, m_steel);
    }
    void hoe() {
        auto place = tilted();
        m_solid.limb(place({0, 0, -30}), place({0, 0, 22}), 2, 2, m_second);
        // The blade is centred 7 units from the handle but is 9 long to each side, so it reaches
        // past the handle; the ball covers the joint.
        m_solid.box(place * Shift({-7, 0, 21}) * TurnY(-0.35f), {9, 4.5f, 1.6f}, m_main);
        m_solid.ball(place * Shift({0, 0, 21}), {3.4f, 3.4f, 3.4f}, m_main);
    }
    void pouch() {
        m_solid.tube(std::array{ring({}, -18, 9), ring({}, -14, 15), ring({}, -5, 16), ring({}, 4, 10),
                                ring({}, 8, 5), ring({}, 12, 8), ring({}, 16, 10)},
                     m_main, false);
        // The cord has radius 6 and shows where the neck is narrowest, with radius 5 at height 8.
        m_solid.tube(std::array{ring({}, 6, 6), ring({}, 10, 6)}, m_second);
        m_solid.limb({4, -5, 8}, {10, -9, -3}, 1.2f, 1.6f, m_second);
    }
    void coins() {
        auto coin = [&](Vec at, const Place& turn) {
            auto place = Shift(at) * turn;
            m_solid.tube(std::array{ring(place, 0, 9), ring(place, 2.4f, 9)}, m_main);
            // The mark rises to 2.6, just above the coin's top at 2.4. The stacks below rise in
            // steps of 3, which leaves room for it between two coins.
            m_solid.box(place * Shift({0, 0, 2.1f}), {2.2f, 2.2f, 0.5f},
                        m_solid.look({.colour = Rgb(0x3A2010)}));
        };
        // Both stacks take their sideways offsets from this one source in turn, so changing the
        // number of coins in the first also shifts those in the second.
        Chance chance{4};
        for (int i = 0; i < 5; ++i) coin({-7 + chance(-1, 1), 2, -17 + 3 * static_cast<float>(i)}, {});
        for (int i = 0; i < 3; ++i) coin({10 + chance(-1, 1), -1, -17 + 3 * static_cast<float>(i)}, {});
        coin({3, -10, -12}, TurnX(1));
    }
    void book() {
        auto place = TurnZ(-0.35f) * TurnX(0.2f);
        m_solid.box(place, {13, 3.6f, 18},
                    m_solid.look({.colour = Rgb(0xF3E9D2), .paint = [](const Spot& s) {
                                      return Rgb(0xF3E9D2) * (std::fmod(s.u * 8, 1.f) < 0.3f ? 0.85f : 1.f);
                                  }}));
        auto cover = m_solid.look({.colour = m_colour, .paint = [c = m_colour, t = m_trim](const Spot& s) {
                                       // The strip below u = 0.1 is the spine, darker and with
                                       // trim bands. It returns early, so the label and its
                                       // writing are tested only on the rest of the cover.
                                       if (s.u < 0.1f) return std::fmod(s.v * 5, 1.f) < 0.15f ? t : c * 0.75f;
                                       bool label = s.u > 0.55f && s.u < 0.86f && s.v > 0.35f && s.v < 0.92f;
                                       bool ink = label && std::fmod(s.v * 7, 1.f) < 0.55f &&
                                                  std::abs(s.u - 0.7f) < 0.07f;
                                       return ink ? Rgb(0x2B1B14) : label ? Rgb(0xF3E9D2) : c;
                                   }});
        m_solid.sheet(
            1, 1,
            [&](float u, float v) {
                // Pages and covers share one placement. This sheet lies 0.8 in front of the pages,
                // and its 27 by 37 matches the back cover, whose half sizes are 13.5 and 18.5;
                // both stand out half a unit beyond the pages.
                return place({(u - 0.5f) * 27, -4.4f, (v - 0.5f) * 37});
            },
            cover);
        m_solid.box(place * Shift({0, 4.2f, 0}), {13.5f, 0.7f, 18.5f}, m_main);
    }
};

} // namespace

// The Grocer lives only for this statement. The paints above hold copies of the colours they need,
// so they do not refer back to it.
void BuildGoods(Solid& solid, const Item& item) { Grocer{solid, item}.make(item.shape); }

} // namespace Art
