// Buildings and other things made by people.

#include "TestWorld/ArtCarpenter.h"
#include "TestWorld/ArtNature.h"

#include <array>

namespace Art {
namespace {

// The two inner posts are 32 higher than the outer ones and carry the main roof. The front is
// towards negative y, which is why the lanterns and the plaque have a negative y.
void Gate(Carpenter& c) {
    auto red = c.red;
    for (float x : {-88.f, -42.f, 42.f, 88.f}) {
        auto high = std::abs(x) < 50;
        c.slab(x - 7, x + 7, -9, 9, 0, 12, c.blocks);
        c.post(x, 0, 12, high ? 132 : 100, 4.6f, red);
    }
    c.slab(-48, 48, -3, 3, 104, 111, red);
    c.slab(-48, 48, -3, 3, 124, 131, red);
    for (float side : {-1.f, 1.f}) {
        // The lower x has to come first. For side -1 the products are -40 and -92, so min and max
        // swap them and the slab runs from -92 to -40.
        c.slab(std::min(side * 40, side * 92), std::max(side * 40, side * 92), -3, 3, 78, 84, red);
        c.slab(std::min(side * 40, side * 92), std::max(side * 40, side * 92), -3, 3, 94, 100, red);
        c.roof({side * 66, 0, 101}, 34, 17, 19, Rgb(0x3F7A68), 0.62f);
        c.lantern({side * 66, -4, 78}, 5.5f);
    }
    c.roof({0, 0, 133}, 62, 21, 27, Rgb(0x3F7A68), 0.62f);
    // The inscription is made once, together with the look, and then read for each spot.
    auto plaque = c.solid.look(
        {.colour = Gold, .glow = 0.5f, .paint = [name = Inscription(U"青溪村")](const Spot& s) {
             constexpr auto board = Rgb(0x1E2F45);
             if (s.u < 0.05f || s.u > 0.95f || s.v < 0.13f || s.v > 0.87f) return Gold; // the rim
             // Maps the inner field to 0 to 1 and turns v round, because v grows upwards on this
             // sheet while writing runs down: v 0.83 gives 0 and v 0.17 gives 1. Between this
             // field and the rim the values leave that range slightly, such as -0.04 at u 0.06.
             return Mix(board, Rgb(0xFFD77A), name((s.u - 0.09f) / 0.82f, (0.83f - s.v) / 0.66f));
         }});
    c.solid.sheet(
        1, 1,
        [](float u, float v) {
            // At y -4.5 the plaque is clear of the beams, whose front is at -3.
            return Vec{(u - 0.5f) * 50, -4.5f, 108 + v * 18};
        },
        plaque);
    for (float x : {-22.f, 22.f}) c.lantern({x, -4, 104}, 6);
}

void Wall(Carpenter& c) {
    c.slab(-60, 60, -6, 6, 0, 6, c.blocks);
    // The four walls go round in one direction, each with the outside on its right. Keep the order
    // of the end points when moving one.
    c.wall({-60, -4, 6}, {60, -4, 6}, 34, Plaster, 0);
    c.wall({60, 4, 6}, {-60, 4, 6}, 34, Plaster, 0);
    c.wall({60, -4, 6}, {60, 4, 6}, 34, Plaster, 0);
    c.wall({-60, 4, 6}, {-60, -4, 6}, 34, Plaster, 0);
    auto tiles = c.tiles(Slate, 20, 2);
    for (float side : {-1.f, 1.f})
        c.solid.sheet(
            12, 3,
            [=](float u, float v) {
                // Here v runs from the eaves to the ridge. At v 0.5 the roof has risen by 3.4
                // instead of the 4.5 of a straight slope, so it curves inwards. At v 1 both sides
                // meet at height 48, where the ridge limb covers the seam.
                return Vec{(u - 0.5f) * 120, side * 10 * (1 - v), 39 + 9 * v * (0.5f + 0.5f * v)};
            },
            tiles);
    c.solid.limb({-59, 0, 48}, {59, 0, 48}, 2.2f, 2.2f, c.solid.look({.colour = Slate * 0.85f}));
}

void Well(Carpenter& c) {
    auto bricks = c.solid.look(
        {.colour = Stone, .paint = [](const Spot& s) {
             auto row = std::floor(s.v * 6);
             // Every other row is shifted by half a brick. Because a whole number of bricks goes
             // round, the joints still meet where u jumps from 1 to 0.
             auto x = s.u * 14 + (std::fmod(row, 2.f) > 0.5f ? 0.5f : 0);
             bool joint = std::fmod(x, 1.f) < 0.1f || std::fmod(s.v * 6, 1.f) < 0.16f;
             // The noise is read at whole brick and row numbers, which gives a brick one even
             // shade.
             return Stone * (joint ? 0.55f : 0.85f + 0.3f * Noise(std::floor(x) * 3.1f, row * 2.3f));
         }});
    // The rings trace the stone in order: up the outside, inwards across the rim at 20 and down
    // the inside to 9, where the water lies. Neighbouring rings are joined, so their order makes
    // the shape.
    const Ring outside[] = {{Shift({0, 0, 0}), 21, 21},
                            {Shift({0, 0, 19}), 20, 20},
                            {Shift({0, 0, 20}), 19, 19},
                            {Shift({0, 0, 20}), 15, 15},
                            {Shift({0, 0, 9}), 15, 15}};
    c.solid.tube(outside, bricks, false);
    c.solid.tube(std::array{Ring{Shift({0, 0, 9}), 15, 15}, Ring{Shift({0, 0, 9.2f}), 14, 14}},
                 c.solid.look({.colour = Rgb(0x2E5A6E), .shine = 0.6f, .glow = 0.2f}));
    for (float x : {-19.f, 19.f}) c.post(x, 0, 0, 62, 2.3f, c.planks);
    c.solid.limb({-19, 0, 48}, {19, 0, 48}, 2.4f, 2.4f, c.beams);
    // The rope starts inside the beam, which is at 48 with a radius of 2.4, and ends at 30, the
    // height of the bucket's upper ring.
    c.solid.limb({0, 0, 46}, {0, 0, 30}, 0.5f, 0.5f, c.planks);
    c.solid.tube(std::array{Ring{Shift({0, 0, 21}), 4, 4}, Ring{Shift({0, 0, 30}), 5, 5}}, c.planks);
    c.roof({0, 0, 61}, 30, 19, 15, Rgb(0x7A4A34), 0.6f, false);
}

void StoneLantern(Carpenter& c) {
    auto s = c.blocks;
    c.solid.tube(std::array{Ring{Shift({0, 0, 0}), 11, 11}, Ring{Shift({0, 0, 5}), 10, 10},
                            Ring{Shift({0, 0, 7}), 5, 5}, Ring{Shift({0, 0, 28}), 4.4f, 4.4f},
                            Ring{Shift({0, 0, 32}), 9, 9}, Ring{Shift({0, 0, 35}), 9, 9}},
                 s);
    c.solid.tube(std::array{Ring{Shift({0, 0, 35}), 6, 6}, Ring{Shift({0, 0, 45}), 6, 6}},
                 c.solid.look({.colour = Rgb(0xFFCB6B), .glow = 0.9f, .paint = [](const Spot& p) {
                                   // A bar takes 0.3 of each quarter. Adding half of that, 0.15,
                                   // centres the bars on u 0, 0.25, 0.5 and 0.75.
                                   return std::fmod(p.u * 4 + 0.15f, 1.f) < 0.3f ? Stone * 0.8f
                                                                                 : Rgb(0xFFD27A);
                               }}));
    // The cap starts at 44, 1 below the top of the light, so that no gap shows between them.
    c.solid.tube(std::array{Ring{Shift({0, 0, 44}), 14, 14}, Ring{Shift({0, 0, 47}), 11, 11},
                            Ring{Shift({0, 0, 53}), 3, 3}, Ring{Shift({0, 0, 58}), 2.6f, 2.6f},
                            Ring{Shift({0, 0, 61}), 0.5f, 0.5f}},
                 s);
}

void Bridge(Carpenter& c) {
    // The height is 0 at both ends and 26 in the middle. Deck, sides, posts and rails take their
    // height from here and so stay together when the arch changes.
    auto arch = [](float u) { return 26 * std::sin(u * Pi); };
    auto planks = c.solid.look({.colour = Rgb(0x9A6A42), .paint = [](const Spot& s) {
                                    // The 26 planks match the 26 steps of the sheet below, so a
                                    // plank is one straight piece and the arch bends at the
                                    // joints. Change both numbers together.
                                    auto plank = std::floor(s.u * 26);
                                    return Rgb(0x9A6A42) * (std::fmod(s.u * 26, 1.f) < 0.14f
                                                                ? 0.5f
                                                                : 0.85f + 0.3f * Noise(plank * 1.9f, 0));
                                }});
    c.solid.sheet(
        26, 2,
        [=](float u, float v) {
            return Vec{(u - 0.5f) * 190, (v - 0.5f) * 52, arch(u) + 3};
        },
        planks);
    for (float y : {-26.f, 26.f}) {
        c.solid.sheet(
            26, 1,
            [=](float u, float v) {
                // Starts at the height of the deck, so the side closes with its edge, and hangs
                // down by 7.
                return Vec{(u - 0.5f) * 190, y, arch(u) + 3 - 7 * v};
            },
            c.beams);
        for (int i = 0; i < 9; ++i) {
            auto u = static_cast<float>(i) / 8;
            auto x = (u - 0.5f) * 188;
            c.post(x, y, arch(u), arch(u) + 24, 2.2f, c.red);
            c.solid.ball(Shift({x, y, arch(u) + 26}), {2.6f, 2.6f, 3}, c.gilt);
            // Each post is joined to the next, and the last has none. The next post is 188 / 8 =
            // 23.5 further in x and 1 / 8 = 0.125 further in u, so another number of posts needs
            // new values here.
            if (i < 8)
                for (float z : {11.f, 20.f})
                    c.solid.limb({x, y, arch(u) + z}, {x + 23.5f, y, arch(u + 0.125f) + z}, 1.4f, 1.4f,
                                 c.red);
        }
    }
}

// The bridge is flat, so that characters walk on its planks. The railing in front is a separate object,
// behind which they walk.
constexpr float BridgeLength = 268, BridgeWidth = 124;

// Footbridge uses this for the back at y 59, BuildBuilding for the front at y -59.
void Railing(Carpenter& c, float y) {
    constexpr int posts = 8;
    // Nine posts stand around eight gaps: x runs from -130 to 130 in steps of 32.5.
    for (int i = 0; i <= posts; ++i) {
        const auto x = (static_cast<float>(i) / posts - 0.5f) * (BridgeLength - 8);
        // True for the first and the last post, which are taller and thicker.
        const bool end = i % posts == 0;
        c.post(x, y, -8, end ? 32 : 25, end ? 3.4f : 2.3f, c.red);
        c.solid.ball(Shift({x, y, end ? 35.f : 27.f}), end ? Vec{4, 4, 4.6f} : Vec{2.6f, 2.6f, 3}, c.gilt);
    }
    // One limb is enough for the whole length because the deck is flat. It ends at the centres of
    // the outer posts.
    for (float z : {11.f, 20.f})
        c.solid.limb({4 - BridgeLength / 2, y, z}, {BridgeLength / 2 - 4, y, z}, 1.5f, 1.5f, c.red);
}

void Footbridge(Carpenter& c) {
    auto planks =
        c.solid.look({.colour = Rgb(0x9A6A42), .paint = [](const Spot& s) {
                          const auto plank = std::floor(s.u * 34);
                          const auto joint = std::fmod(s.u * 34, 1.f) < 0.12f;
                          return Rgb(0x9A6A42) * (joint ? 0.5f
                                                        : 0.84f + 0.22f * Noise(plank * 1.9f, 0) +
                                                              0.1f * Clouds(s.v * 20, plank * 7, 2));
                      }});
    // Makes the function for a sheet at a given y. The inner function must copy y, because it is
    // used after this call has returned.
    const auto side = [](float y) {
        return [y](float u, float v) { return Vec{(u - 0.5f) * BridgeLength, y, 2 - 9 * v}; };
    };
    c.solid.sheet(
        34, 2,
        [](float u, float v) {
            return Vec{(u - 0.5f) * BridgeLength, (v - 0.5f) * BridgeWidth, 2};
        },
        planks);
    // Only the side towards the viewer is built, at y -62.
    c.solid.sheet(26, 1, side(-BridgeWidth / 2), c.beams);
    Railing(c, BridgeWidth / 2 - 3);
}

void Stall(Carpenter& c) {
    for (float x : {-34.f, 34.f})
        for (float y : {-16.f, 16.f}) c.post(x, y, 0, y < 0 ? 52 : 62, 1.8f, c.planks);
    c.slab(-34, 34, -16, 14, 20, 24, c.planks);
    c.slab(-33, 33, -15, 13, 0, 20, c.beams);
    auto awning = c.solid.look({.colour = Paper, .paint = [](const Spot& s) {
                                    return std::fmod(s.u * 6, 1.f) < 0.5f ? Rgb(0xC2442E) : Rgb(0xF3E2BE);
                                }});
    c.solid.sheet(
        12, 5,
        [](float u, float v) {
            // The cloth rises from 47 at the front edge to 64 at the back. The sine makes it sag
            // by 3 halfway and is 0 at both edges, so these stay in place.
            return Vec{(u - 0.5f) * 80, -27 + 46 * v, 47 + 17 * v - 3 * std::sin(v * Pi)};
        },
        awning);
    // With a fixed seed the fruit lies the same way each time the stall is built.
    Chance chance{3};
    const Vec colours[] = {Rgb(0xE08A2C), Rgb(0xB8322A), Rgb(0x9DB84A), Rgb(0xF0C85A)};
    for (int box = 0; box < 4; ++box) {
        // The centres are -24, -8, 8 and 24, so boxes 14 wide leave gaps of 2.
        auto x = -24 + 16 * static_cast<float>(box);
        c.slab(x - 7, x + 7, -13, -1, 24, 28, c.planks);
        auto fruit = c.solid.look({.colour = colours[box], .shine = 0.25f});
        for (int i = 0; i < 12; ++i)
            c.solid.ball(Shift({x + chance(-5, 5), -7 + chance(-4.5f, 4.5f), 28 + chance(0, 2.5f)}),
                         {2.3f, 2.3f, 2.3f}, fruit);
    }
    c.lantern({-30, -20, 48}, 4.4f);
    c.lantern({30, -20, 48}, 4.4f);
}

void Fence(Carpenter& c) {
    for (int i = 0; i < 5; ++i) c.post(-48 + 24 * static_cast<float>(i), 0, 0, 25, 2.2f, c.planks);
    // The rails run in front of the middle of the posts and rise by 1 to the right, so they are
    // not quite level.
    for (float z : {10.f, 19.f}) c.solid.limb({-52, -1.5f, z}, {52, -1.5f, z + 1}, 1.6f, 1.6f, c.planks);
}

void Crates(Carpenter& c) {
    auto crate =
        c.solid.look({.colour = Rgb(0xA9784A), .paint = [](const Spot& s) {
                          // The distance to the nearest edge, so one comparison covers the rim on
                          // all four sides.
                          auto rim = std::min(std::min(s.u, 1 - s.u), std::min(s.v, 1 - s.v));
                          bool brace = std::abs(s.u - s.v) < 0.09f;
                          auto board = std::fmod(s.v * 4, 1.f) < 0.1f;
                          // Rim and brace are tested first, so the joints between the boards do
                          // not cut through them.
                          return Rgb(0xA9784A) * (rim < 0.13f || brace ? 0.78f : board ? 0.55f : 1.05f);
                      }});
    c.solid.box(Shift({-12, 4, 11}) * TurnZ(0.2f), {11, 11, 11}, crate);
    c.solid.box(Shift({13, 6, 10}) * TurnZ(-0.3f), {10, 10, 10}, crate);
    c.solid.box(Shift({-2, 6, 30}) * TurnZ(0.5f), {9, 9, 9}, crate);
    auto barrel = c.solid.look(
        {.colour = Rgb(0x8A5836), .paint = [](const Spot& s) {
             bool hoop = std::abs(s.v - 0.3f) < 0.05f || std::abs(s.v - 0.7f) < 0.05f;
             return hoop ? Rgb(0x5B5550) : Rgb(0x8A5836) * (std::fmod(s.u * 12, 1.f) < 0.14f ? 0.6f : 1.f);
         }});
    c.solid.tube(std::array{Ring{Shift({8, -14, 0}), 8, 8}, Ring{Shift({8, -14, 6}), 9.6f, 9.6f},
                            Ring{Shift({8, -14, 14}), 9.6f, 9.6f}, Ring{Shift({8, -14, 20}), 8, 8}},
                 barrel);
}

void Rocks(Carpenter& c) {
    auto rock = c.solid.look({.colour = Stone, .paint = [](const Spot& s) {
                                  // The pattern depends on the place in space and not on u and v,
                                  // so the lumps share one look without repeating each other.
                                  auto rough = Clouds(s.at.x / 9 + s.at.z / 5, s.at.y / 9 + s.at.z / 7, 4, 2);
                                  // Moss grows where the stone faces up. With rough at 0.5, a flat
                                  // top gives 0.9 and gets the full amount, while an upright side
                                  // gives 0.3 and gets none.
                                  auto moss = Smooth(0.45f, 0.8f, s.normal.z * 0.6f + rough * 0.6f);
                                  return Mix(Stone * (0.55f + 0.7f * rough), Rgb(0x6F8A4A), moss * 0.7f);
                              }});
    Chance chance{8};
    auto lump = [&](Vec at, Vec size) {
        // Drawn once for each lump, outside the sheet's function, since the points of one lump
        // must share a seed. The lumps draw in turn, so changing their order changes their shapes.
        auto seed = static_cast<float>(chance.below(100));
        c.solid.sheet(
            18, 10,
            [=](float u, float v) {
                auto a = u * 2 * Pi;
                // At v 1 the angle is a quarter turn, the top of the lump. At v 0 it is about -12
                // degrees, so the lower edge lies a little below the ground.
                auto b = (v - 0.12f) * Pi / 1.76f;
                // Using the cosine and sine of a makes the bumps agree where a full turn closes.
                auto bump = 0.8f + 0.4f * Noise(std::cos(a) * 1.6f + seed, std::sin(a) * 1.6f + v * 3);
                return at + Vec{std::cos(a) * std::cos(b) * size.x * bump,
                                std::sin(a) * std::cos(b) * size.y * bump, std::sin(b) * size.z * bump};
            },
            rock);
    };
    lump({-8, 4, 0}, {20, 17, 30});
    lump({15, -3, 0}, {15, 13, 17});
    lump({-20, -10, 0}, {9, 8, 8});
}

void Signpost(Carpenter& c) {
    c.post(0, 0, 0, 58, 2.4f, c.planks);
    auto board = [&](std::u32string_view place, bool turned) {
        return c.solid.look({.colour = Rgb(0xCDA26A), .paint = [=, name = Inscription(place)](const Spot& s) {
                                 // The turned board's sheet runs from right to left, so u must be
                                 // reversed for the writing to read from left to right: its left
                                 // end, x -32, has u 1 and becomes 0.
                                 auto along = turned ? 1 - s.u : s.u;
                                 auto wood = Rgb(0xCDA26A) * (0.88f + 0.2f * Clouds(s.u * 3, s.v * 9, 2));
                                 return Mix(wood, Rgb(0x3A1D10), name((along - 0.04f) / 0.92f, 1 - s.v));
                             }});
    };
    c.solid.sheet(
        1, 1,
        [](float u, float v) {
            return Vec{-6 + u * 38, -3, 40 + v * 12};
        },
        board(U"黑风林", false));
    c.solid.sheet(
        1, 1,
        [](float u, float v) {
            return Vec{6 - u * 38, -3.4f, 25 + v * 12};
        },
        board(U"青溪村", true));
}

// A straw figure for training.
void Dummy(Carpenter& c) {
    auto straw = c.solid.look({.colour = Rgb(0xD2AE62), .paint = [](const Spot& s) {
                                   // Ties a rope around the middle of each quarter of the height.
                                   bool rope = std::abs(std::fmod(s.v * 4, 1.f) - 0.5f) < 0.08f;
                                   return rope ? Rgb(0x7A4A2C)
                                               : Rgb(0xD2AE62) * (0.75f + 0.4f * Noise(s.u * 40, s.v * 5, 3));
                               }});
    c.post(0, 0, 0, 64, 3, c.planks);
    c.solid.limb({0, 0, 20}, {0, 0, 44}, 11, 12, straw);
    c.solid.ball(Shift({0, 0, 62}), {8.5f, 8.5f, 9}, straw);
    c.solid.limb({-25, 0, 43}, {25, 0, 43}, 4.5f, 4.5f, straw);
    // A flat red mark on the front. It reaches y -13 and so stands out from the body, whose radius
    // is at most 12.
    c.solid.ball(Shift({0, -11, 33}), {5, 2, 5}, c.red);
}

// A long flag that hangs from a beam and moves a little in the wind.
void Banner(Carpenter& c) {
    const auto cloth = c.solid.look({.colour = Rgb(0xB5322A), .paint = [](const Spot& s) {
                                         const bool rim =
                                             s.u < 0.1f || s.u > 0.9f || s.v < 0.04f || s.v > 0.94f;
                                         // Counting v twice makes up for the cloth being much
                                         // longer than wide. The sign reaches 6.7 to each side and
                                         // 8.2 up and down, around a centre at v 0.3.
                                         const bool sign = std::hypot(s.u - 0.5f, 2 * s.v - 0.6f) < 0.24f;
                                         return rim || sign ? Gold : Rgb(0xB5322A);
                                     }});
    c.post(0, 0, 0, 122, 2.8f, c.beams);
    c.solid.limb({-4, -1, 114}, {36, -1, 114}, 1.6f, 1.6f, c.beams);
    c.solid.ball(Shift({0, 0, 125}), {4, 4, 5}, c.gilt);
    c.solid.sheet(
        6, 10,
        [](float u, float v) {
            // The waves are multiplied by v, so the upper edge stays straight along the beam and
            // the cloth swings more towards its lower end.
            return Vec{5 + 28 * u + 3 * v * std::sin(5 * v), -1 - 4 * v * std::sin(4 * u + 5 * v),
                       113 - 68 * v};
        },
        cloth);
}

} // namespace

// Each call has its own Carpenter on the given solid. House, Cottage and Hall are one design with
// different sizes and colours. A building without a case adds nothing in this switch.
void BuildBuilding(Solid& solid, Building building) {
    Carpenter c{solid};
    switch (building) {
    case Building::House:
        return c.house(62, 38, 52, Plaster, Slate, 5);
    case Building::Cottage:
        return c.house(44, 32, 42, Rgb(0xD8B88A), Rgb(0x8A6038), 3);
    case Building::Hall:
        return c.house(88, 46, 62, Rgb(0xB5543A), Rgb(0x3F7A68), 7);
    case Building::Gate:
        return Gate(c);
    case Building::Wall:
        return Wall(c);
    case Building::Well:
        return Well(c);
    case Building::Lantern:
        return StoneLantern(c);
    case Building::Bridge:
        return Bridge(c);
    case Building::Footbridge:
        return Footbridge(c);
    case Building::Railing:
        // The mirror image of the back railing in Footbridge. Both must keep the same distance of
        // 3 from the edge.
        return Railing(c, 3 - BridgeWidth / 2);
    case Building::Stall:
        return Stall(c);
    case Building::Fence:
        return Fence(c);
    case Building::Crates:
        return Crates(c);
    case Building::Rocks:
        return Rocks(c);
    case Building::Dummy:
        return Dummy(c);
    case Building::Signpost:
        return Signpost(c);
    case Building::Banner:
        return Banner(c);
    }
}

} // namespace Art
