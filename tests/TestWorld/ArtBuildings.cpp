// What people have built.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtNature.h"

#include <array>

namespace Art {
namespace {

constexpr Vec RedWood = Rgb(0x9C3A28);
constexpr Vec Plaster = Rgb(0xEADFC6);
constexpr Vec Stone = Rgb(0xA49B8E);
constexpr Vec Slate = Rgb(0x56606B);

class Carpenter {
public:
    explicit Carpenter(Solid& solid)
        : m_solid{solid}, m_red{wood(RedWood)}, m_wood{wood(Rgb(0x7A5236))}, m_dark{wood(Rgb(0x4A3024))},
          m_gold{solid.look({.colour = Gold, .shine = 0.5f})}, m_stone{stone(Stone)} {}

    LookId wood(Vec colour) {
        return m_solid.look({.colour = colour, .paint = [colour](const Spot& s) {
                                 return colour *
                                        (0.84f + 0.3f * Clouds(s.at.x / 3 + s.at.y / 3, s.at.z / 22, 2, 7));
                             }});
    }
    LookId stone(Vec colour) {
        return m_solid.look({.colour = colour, .paint = [colour](const Spot& s) {
                                 auto rough = Clouds((s.at.x + s.at.y) / 7, (s.at.z + s.at.y) / 7, 3, 3);
                                 return colour * (0.78f + 0.4f * rough);
                             }});
    }
    // Tiles run down the slope: u along the eaves, v up to the ridge.
    LookId tiles(Vec colour, float columns, float rows) {
        return m_solid.look({.colour = colour, .paint = [=](const Spot& s) {
                                 auto x = s.u * columns;
                                 auto y = s.v * rows;
                                 auto arch = std::abs(std::fmod(x, 1.f) * 2 - 1);
                                 auto lip = std::fmod(y, 1.f);
                                 auto worn =
                                     0.85f + 0.3f * Noise(std::floor(x) * 1.7f, std::floor(y) * 1.3f, 4);
                                 return colour * ((1.16f - 0.5f * arch * arch) * (0.8f + 0.24f * lip) * worn);
                             }});
    }

    void slab(float x0, float x1, float y0, float y1, float z0, float z1, LookId look) {
        m_solid.box(Shift({(x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2}),
                    {(x1 - x0) / 2, (y1 - y0) / 2, (z1 - z0) / 2}, look);
    }
    void post(float x, float y, float z0, float z1, float radius, LookId look) {
        const Ring rings[] = {{Shift({x, y, z0}), radius, radius}, {Shift({x, y, z1}), radius, radius}};
        m_solid.tube(rings, look);
    }

    // A hipped roof whose corners turn up. The eaves' half lengths, its foot and its height.
    void roof(Vec centre, float width, float depth, float height, Vec colour, float ridge = 0.58f,
              bool ornaments = true) {
        auto lift = height * 0.34f;
        auto top = width * ridge;
        auto at = [=](float side, float v, bool front, float sign) {
            auto curve = height * (0.35f * v + 0.65f * v * v) +
                         lift * std::pow(std::abs(side), 5.f) * (1 - v) * (1 - v);
            auto along = Mix(width, top, v);
            auto across = depth * (1 - v);
            auto flare = 1 + 0.05f * std::pow(std::abs(side), 5.f) * (1 - v);
            return centre + (front ? Vec{side * along * flare, sign * across * flare, curve}
                                   : Vec{sign * along * flare, side * across * flare, curve});
        };
        auto columns = [](float length) { return std::round(length * 2 / 5.5f); };
        auto rows = std::round(std::hypot(height, depth) / 6);
        auto front = tiles(colour, columns(width), rows);
        auto side = tiles(colour, columns(depth), rows);
        for (float sign : {-1.f, 1.f}) {
            m_solid.sheet(
                24, 10, [&](float u, float v) { return at(u * 2 - 1, v, true, sign); }, front);
            m_solid.sheet(
                16, 10, [&](float u, float v) { return at(u * 2 - 1, v, false, sign); }, side);
            // The light edge of the last tiles, and the boards below them.
            auto edge = m_solid.look({.colour = colour * 1.35f});
            m_solid.sheet(
                24, 1,
                [&](float u, float v) {
                    return at(u * 2 - 1, 0, true, sign) - Vec{0, 0, 3 * v};
                },
                edge);
            m_solid.sheet(
                16, 1,
                [&](float u, float v) {
                    return at(u * 2 - 1, 0, false, sign) - Vec{0, 0, 3 * v};
                },
                edge);
            for (float other : {-1.f, 1.f})
                for (int i = 0; i < 6; ++i) {
                    auto v = static_cast<float>(i) / 6;
                    m_solid.limb(at(other, v, true, sign) + Vec{0, 0, 1},
                                 at(other, v + 1.f / 6, true, sign) + Vec{0, 0, 1}, 2, 2, edge);
                }
        }
        auto crest = m_solid.look({.colour = colour * 0.85f});
        Vec peak = centre + Vec{0, 0, height + 2};
        m_solid.limb(peak - Vec{top, 0, 0}, peak + Vec{top, 0, 0}, 3, 3, crest);
        if (ornaments)
            for (float sign : {-1.f, 1.f}) {
                m_solid.limb(peak + Vec{sign * top, 0, 0}, peak + Vec{sign * (top + 5), 0, 8}, 3.2f, 1.4f,
                             crest);
                m_solid.ball(Shift(peak + Vec{sign * (top + 4.5f), 0, 9}), {1.8f, 1.8f, 1.8f}, m_gold);
            }
        slab(centre.x - width * 0.86f, centre.x + width * 0.86f, centre.y - depth * 0.8f,
             centre.y + depth * 0.8f, centre.z - 1, centre.z + 1, m_dark);
    }

    // A wall between two points, with posts, a plinth and the lattice of its windows.
    void wall(Vec from, Vec to, float height, Vec colour, int windows) {
        auto length = Length(to - from);
        auto look = m_solid.look(
            {.colour = colour, .paint = [=](const Spot& s) {
                 auto x = s.u * length;
                 auto z = s.v * height;
                 auto stain = 0.9f + 0.14f * Clouds(x / 12, z / 12, 3, 6);
                 if (z < 5) return Stone * stain;
                 if (z > height - 4) return Rgb(0x5A3A28);
                 if (windows > 0) {
                     auto cell = length / static_cast<float>(windows);
                     auto inCell = std::fmod(x, cell) - cell / 2;
                     auto half = std::min(cell * 0.3f, 12.f);
                     auto dz = z - height * 0.56f;
                     if (std::abs(inCell) < half && std::abs(dz) < height * 0.22f) {
                         bool frame = std::abs(inCell) > half - 1.8f || std::abs(dz) > height * 0.22f - 1.8f;
                         bool lattice = std::fmod(std::abs(inCell) + 0.8f, 4.5f) < 1.3f ||
                                        std::fmod(std::abs(dz) + 0.8f, 4.5f) < 1.3f;
                         return frame || lattice ? Rgb(0x6E2C1E) : Rgb(0xF6DFA4);
                     }
                 }
                 return colour * (stain * Mix(0.82f, 1, Unit((z - 5) / 12)));
             }});
        m_solid.sheet(
            4, 1,
            [&](float u, float v) {
                return Mix(from, to, u) + Vec{0, 0, height * v};
            },
            look);
    }

    void door(float x, float y, float z, float width, float height) {
        auto look = m_solid.look({.colour = RedWood, .paint = [](const Spot& s) {
                                      bool frame = s.u < 0.08f || s.u > 0.92f || s.v > 0.94f ||
                                                   std::abs(s.u - 0.5f) < 0.025f;
                                      auto panel = std::abs(std::abs(s.u - 0.5f) - 0.24f) < 0.15f &&
                                                   std::fmod(s.v * 3, 1.f) > 0.2f;
                                      return frame ? Rgb(0x4A1B12) : panel ? Rgb(0xB24B31) : Rgb(0x8A3322);
                                  }});
        m_solid.sheet(
            1, 1,
            [&](float u, float v) {
                return Vec{x + (u - 0.5f) * width, y, z + v * height};
            },
            look);
        for (float side : {-1.f, 1.f})
            m_solid.ball(Shift({x + side * 2.5f, y - 0.8f, z + height * 0.45f}), {1.2f, 1, 1.2f}, m_gold);
    }

    void lantern(Vec top, float size) {
        auto glow = m_solid.look({.colour = Rgb(0xE8452C), .glow = 0.75f, .paint = [](const Spot& s) {
                                      auto rib = 0.88f + 0.12f * std::cos(s.u * 2 * Pi * 8);
                                      auto warm = 1 - std::abs(s.v * 2 - 1);
                                      return Mix(Rgb(0xC22A1C), Rgb(0xFFA04A), warm * 0.75f) * rib;
                                  }});
        m_solid.limb(top, top - Vec{0, 0, size}, 0.5f, 0.5f, m_dark);
        m_solid.ball(Shift(top - Vec{0, 0, size * 2}), {size, size, size * 0.95f}, glow);
        m_solid.ball(Shift(top - Vec{0, 0, size}), {size * 0.5f, size * 0.5f, size * 0.22f}, m_gold);
        m_solid.ball(Shift(top - Vec{0, 0, size * 2.95f}), {size * 0.5f, size * 0.5f, size * 0.22f}, m_gold);
        m_solid.limb(top - Vec{0, 0, size * 3}, top - Vec{0, 0, size * 4.2f}, 0.7f, 0.9f, m_gold);
    }

    void house(float width, float depth, float height, Vec walls, Vec roofColour, int windows) {
        slab(-width - 8, width + 8, -depth - 8, depth + 8, 0, 7, m_stone);
        slab(-14, 14, -depth - 15, -depth - 7, 0, 3.5f, m_stone);
        auto z = 7.f;
        wall({-width, -depth, z}, {width, -depth, z}, height, walls, windows);
        wall({-width, depth, z}, {-width, -depth, z}, height, walls, 2);
        wall({width, -depth, z}, {width, depth, z}, height, walls, 2);
        wall({width, depth, z}, {-width, depth, z}, height, walls, 0);
        for (float x : {-1.f, -0.36f, 0.36f, 1.f})
            for (float y : {-1.f, 1.f}) post(x * width, y * depth, z, z + height, 2.6f, m_red);
        door(0, -depth - 1, z, width * 0.42f, height * 0.74f);
        for (float x : {-1.f, 1.f}) lantern({x * width * 0.36f, -depth - 9, z + height - 1}, 4.6f);
        roof({0, 0, z + height}, width + 17, depth + 17, height * 0.86f, roofColour);
    }

    Solid& solid() { return m_solid; }

private:
    Solid& m_solid;

public:
    LookId m_red;
    LookId m_wood;
    LookId m_dark;
    LookId m_gold;
    LookId m_stone;
};

void Gate(Carpenter& c) {
    auto red = c.m_red;
    for (float x : {-88.f, -42.f, 42.f, 88.f}) {
        auto high = std::abs(x) < 50;
        c.slab(x - 7, x + 7, -9, 9, 0, 12, c.m_stone);
        c.post(x, 0, 12, high ? 132 : 100, 4.6f, red);
    }
    c.slab(-48, 48, -3, 3, 104, 111, red);
    c.slab(-48, 48, -3, 3, 124, 131, red);
    for (float side : {-1.f, 1.f}) {
        c.slab(std::min(side * 40, side * 92), std::max(side * 40, side * 92), -3, 3, 78, 84, red);
        c.slab(std::min(side * 40, side * 92), std::max(side * 40, side * 92), -3, 3, 94, 100, red);
        c.roof({side * 66, 0, 101}, 34, 17, 19, Rgb(0x3F7A68), 0.62f);
        c.lantern({side * 66, -4, 78}, 5.5f);
    }
    c.roof({0, 0, 133}, 62, 21, 27, Rgb(0x3F7A68), 0.62f);
    auto plaque = c.solid().look({.colour = Rgb(0x24384F), .paint = [](const Spot& s) {
                                      bool rim = s.u < 0.05f || s.u > 0.95f || s.v < 0.12f || s.v > 0.88f;
                                      // Strokes that look like writing from afar.
                                      auto x = std::fmod(s.u * 4 - 0.2f, 1.f);
                                      bool ink = s.u > 0.07f && s.u < 0.93f && x > 0.18f && x < 0.82f &&
                                                 (std::abs(std::fmod(s.v * 4.2f, 1.f) - 0.5f) < 0.14f ||
                                                  std::abs(x - 0.5f) < 0.07f) &&
                                                 s.v > 0.2f && s.v < 0.8f;
                                      return rim || ink ? Rgb(0xF0C463) : Rgb(0x24384F);
                                  }});
    c.solid().sheet(
        1, 1,
        [](float u, float v) {
            return Vec{(u - 0.5f) * 50, -4.5f, 108 + v * 18};
        },
        plaque);
    for (float x : {-22.f, 22.f}) c.lantern({x, -4, 104}, 6);
}

void Wall(Carpenter& c) {
    c.slab(-60, 60, -6, 6, 0, 6, c.m_stone);
    c.wall({-60, -4, 6}, {60, -4, 6}, 34, Plaster, 0);
    c.wall({60, 4, 6}, {-60, 4, 6}, 34, Plaster, 0);
    c.wall({60, -4, 6}, {60, 4, 6}, 34, Plaster, 0);
    c.wall({-60, 4, 6}, {-60, -4, 6}, 34, Plaster, 0);
    auto tiles = c.tiles(Slate, 20, 2);
    for (float side : {-1.f, 1.f})
        c.solid().sheet(
            12, 3,
            [=](float u, float v) {
                return Vec{(u - 0.5f) * 120, side * 10 * (1 - v), 39 + 9 * v * (0.5f + 0.5f * v)};
            },
            tiles);
    c.solid().limb({-59, 0, 48}, {59, 0, 48}, 2.2f, 2.2f, c.solid().look({.colour = Slate * 0.85f}));
}

void Well(Carpenter& c) {
    auto bricks = c.solid().look(
        {.colour = Stone, .paint = [](const Spot& s) {
             auto row = std::floor(s.v * 6);
             auto x = s.u * 14 + (std::fmod(row, 2.f) > 0.5f ? 0.5f : 0);
             bool joint = std::fmod(x, 1.f) < 0.1f || std::fmod(s.v * 6, 1.f) < 0.16f;
             return Stone * (joint ? 0.55f : 0.85f + 0.3f * Noise(std::floor(x) * 3.1f, row * 2.3f));
         }});
    const Ring outside[] = {{Shift({0, 0, 0}), 21, 21},
                            {Shift({0, 0, 19}), 20, 20},
                            {Shift({0, 0, 20}), 19, 19},
                            {Shift({0, 0, 20}), 15, 15},
                            {Shift({0, 0, 9}), 15, 15}};
    c.solid().tube(outside, bricks, false);
    c.solid().tube(std::array{Ring{Shift({0, 0, 9}), 15, 15}, Ring{Shift({0, 0, 9.2f}), 14, 14}},
                   c.solid().look({.colour = Rgb(0x2E5A6E), .shine = 0.6f, .glow = 0.2f}));
    for (float x : {-19.f, 19.f}) c.post(x, 0, 0, 62, 2.3f, c.m_wood);
    c.solid().limb({-19, 0, 48}, {19, 0, 48}, 2.4f, 2.4f, c.m_dark);
    c.solid().limb({0, 0, 46}, {0, 0, 30}, 0.5f, 0.5f, c.m_wood);
    c.solid().tube(std::array{Ring{Shift({0, 0, 21}), 4, 4}, Ring{Shift({0, 0, 30}), 5, 5}}, c.m_wood);
    c.roof({0, 0, 61}, 30, 19, 15, Rgb(0x7A4A34), 0.6f, false);
}

void StoneLantern(Carpenter& c) {
    auto s = c.m_stone;
    c.solid().tube(std::array{Ring{Shift({0, 0, 0}), 11, 11}, Ring{Shift({0, 0, 5}), 10, 10},
                              Ring{Shift({0, 0, 7}), 5, 5}, Ring{Shift({0, 0, 28}), 4.4f, 4.4f},
                              Ring{Shift({0, 0, 32}), 9, 9}, Ring{Shift({0, 0, 35}), 9, 9}},
                   s);
    c.solid().tube(std::array{Ring{Shift({0, 0, 35}), 6, 6}, Ring{Shift({0, 0, 45}), 6, 6}},
                   c.solid().look({.colour = Rgb(0xFFCB6B), .glow = 0.9f, .paint = [](const Spot& p) {
                                       return std::fmod(p.u * 4 + 0.15f, 1.f) < 0.3f ? Stone * 0.8f
                                                                                     : Rgb(0xFFD27A);
                                   }}));
    c.solid().tube(std::array{Ring{Shift({0, 0, 44}), 14, 14}, Ring{Shift({0, 0, 47}), 11, 11},
                              Ring{Shift({0, 0, 53}), 3, 3}, Ring{Shift({0, 0, 58}), 2.6f, 2.6f},
                              Ring{Shift({0, 0, 61}), 0.5f, 0.5f}},
                   s);
}

void Bridge(Carpenter& c) {
    auto arch = [](float u) { return 26 * std::sin(u * Pi); };
    auto planks = c.solid().look({.colour = Rgb(0x9A6A42), .paint = [](const Spot& s) {
                                      auto plank = std::floor(s.u * 26);
                                      return Rgb(0x9A6A42) * (std::fmod(s.u * 26, 1.f) < 0.14f
                                                                  ? 0.5f
                                                                  : 0.85f + 0.3f * Noise(plank * 1.9f, 0));
                                  }});
    c.solid().sheet(
        26, 2,
        [=](float u, float v) {
            return Vec{(u - 0.5f) * 190, (v - 0.5f) * 52, arch(u) + 3};
        },
        planks);
    for (float y : {-26.f, 26.f}) {
        c.solid().sheet(
            26, 1,
            [=](float u, float v) {
                return Vec{(u - 0.5f) * 190, y, arch(u) + 3 - 7 * v};
            },
            c.m_dark);
        for (int i = 0; i < 9; ++i) {
            auto u = static_cast<float>(i) / 8;
            auto x = (u - 0.5f) * 188;
            c.post(x, y, arch(u), arch(u) + 24, 2.2f, c.m_red);
            c.solid().ball(Shift({x, y, arch(u) + 26}), {2.6f, 2.6f, 3}, c.m_gold);
            if (i < 8)
                for (float z : {11.f, 20.f})
                    c.solid().limb({x, y, arch(u) + z}, {x + 23.5f, y, arch(u + 0.125f) + z}, 1.4f, 1.4f,
                                   c.m_red);
        }
    }
}

void Stall(Carpenter& c) {
    for (float x : {-34.f, 34.f})
        for (float y : {-16.f, 16.f}) c.post(x, y, 0, y < 0 ? 52 : 62, 1.8f, c.m_wood);
    c.slab(-34, 34, -16, 14, 20, 24, c.m_wood);
    c.slab(-33, 33, -15, 13, 0, 20, c.m_dark);
    auto awning = c.solid().look({.colour = Paper, .paint = [](const Spot& s) {
                                      return std::fmod(s.u * 6, 1.f) < 0.5f ? Rgb(0xC2442E) : Rgb(0xF3E2BE);
                                  }});
    c.solid().sheet(
        12, 5,
        [](float u, float v) {
            return Vec{(u - 0.5f) * 80, -27 + 46 * v, 47 + 17 * v - 3 * std::sin(v * Pi)};
        },
        awning);
    Chance chance{3};
    const Vec colours[] = {Rgb(0xE08A2C), Rgb(0xB8322A), Rgb(0x9DB84A), Rgb(0xF0C85A)};
    for (int box = 0; box < 4; ++box) {
        auto x = -24 + 16 * static_cast<float>(box);
        c.slab(x - 7, x + 7, -13, -1, 24, 28, c.m_wood);
        auto fruit = c.solid().look({.colour = colours[box], .shine = 0.25f});
        for (int i = 0; i < 12; ++i)
            c.solid().ball(Shift({x + chance(-5, 5), -7 + chance(-4.5f, 4.5f), 28 + chance(0, 2.5f)}),
                           {2.3f, 2.3f, 2.3f}, fruit);
    }
    c.lantern({-30, -20, 48}, 4.4f);
    c.lantern({30, -20, 48}, 4.4f);
}

void Fence(Carpenter& c) {
    for (int i = 0; i < 5; ++i) c.post(-48 + 24 * static_cast<float>(i), 0, 0, 25, 2.2f, c.m_wood);
    for (float z : {10.f, 19.f}) c.solid().limb({-52, -1.5f, z}, {52, -1.5f, z + 1}, 1.6f, 1.6f, c.m_wood);
}

void Crates(Carpenter& c) {
    auto crate =
        c.solid().look({.colour = Rgb(0xA9784A), .paint = [](const Spot& s) {
                            auto rim = std::min(std::min(s.u, 1 - s.u), std::min(s.v, 1 - s.v));
                            bool brace = std::abs(s.u - s.v) < 0.09f;
                            auto board = std::fmod(s.v * 4, 1.f) < 0.1f;
                            return Rgb(0xA9784A) * (rim < 0.13f || brace ? 0.78f : board ? 0.55f : 1.05f);
                        }});
    c.solid().box(Shift({-12, 4, 11}) * TurnZ(0.2f), {11, 11, 11}, crate);
    c.solid().box(Shift({13, 6, 10}) * TurnZ(-0.3f), {10, 10, 10}, crate);
    c.solid().box(Shift({-2, 6, 30}) * TurnZ(0.5f), {9, 9, 9}, crate);
    auto barrel = c.solid().look(
        {.colour = Rgb(0x8A5836), .paint = [](const Spot& s) {
             bool hoop = std::abs(s.v - 0.3f) < 0.05f || std::abs(s.v - 0.7f) < 0.05f;
             return hoop ? Rgb(0x5B5550) : Rgb(0x8A5836) * (std::fmod(s.u * 12, 1.f) < 0.14f ? 0.6f : 1.f);
         }});
    c.solid().tube(std::array{Ring{Shift({8, -14, 0}), 8, 8}, Ring{Shift({8, -14, 6}), 9.6f, 9.6f},
                              Ring{Shift({8, -14, 14}), 9.6f, 9.6f}, Ring{Shift({8, -14, 20}), 8, 8}},
                   barrel);
}

void Rocks(Carpenter& c) {
    auto rock = c.solid().look({.colour = Stone, .paint = [](const Spot& s) {
                                    auto rough =
                                        Clouds(s.at.x / 9 + s.at.z / 5, s.at.y / 9 + s.at.z / 7, 4, 2);
                                    auto moss = Smooth(0.45f, 0.8f, s.normal.z * 0.6f + rough * 0.6f);
                                    return Mix(Stone * (0.55f + 0.7f * rough), Rgb(0x6F8A4A), moss * 0.7f);
                                }});
    Chance chance{8};
    auto lump = [&](Vec at, Vec size) {
        auto seed = static_cast<float>(chance.below(100));
        c.solid().sheet(
            18, 10,
            [=](float u, float v) {
                auto a = u * 2 * Pi;
                auto b = (v - 0.12f) * Pi / 1.76f;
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
    c.post(0, 0, 0, 58, 2.4f, c.m_wood);
    auto board = c.solid().look(
        {.colour = Rgb(0xB98A55), .paint = [](const Spot& s) {
             bool ink = s.u > 0.2f && s.u < 0.78f && std::abs(std::fmod(s.u * 5, 1.f) - 0.5f) < 0.3f &&
                        std::abs(s.v - 0.5f) < 0.22f && std::fmod(s.v * 9 + s.u * 3, 1.f) < 0.5f;
             return ink ? Rgb(0x4A2A18) : Rgb(0xC79A62) * (0.88f + 0.2f * Clouds(s.u * 3, s.v * 9, 2));
         }});
    c.solid().sheet(
        1, 1,
        [](float u, float v) {
            return Vec{-6 + u * 38, -3, 40 + v * 12};
        },
        board);
    c.solid().sheet(
        1, 1,
        [](float u, float v) {
            return Vec{6 - u * 34, -3.4f, 25 + v * 11};
        },
        board);
}

// Straw to train on.
void Dummy(Carpenter& c) {
    auto straw = c.solid().look(
        {.colour = Rgb(0xD2AE62), .paint = [](const Spot& s) {
             bool rope = std::abs(std::fmod(s.v * 4, 1.f) - 0.5f) < 0.08f;
             return rope ? Rgb(0x7A4A2C) : Rgb(0xD2AE62) * (0.75f + 0.4f * Noise(s.u * 40, s.v * 5, 3));
         }});
    c.post(0, 0, 0, 64, 3, c.m_wood);
    c.solid().limb({0, 0, 20}, {0, 0, 44}, 11, 12, straw);
    c.solid().ball(Shift({0, 0, 62}), {8.5f, 8.5f, 9}, straw);
    c.solid().limb({-25, 0, 43}, {25, 0, 43}, 4.5f, 4.5f, straw);
    c.solid().ball(Shift({0, -11, 33}), {5, 2, 5}, c.m_red);
}

} // namespace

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
    }
}

} // namespace Art
