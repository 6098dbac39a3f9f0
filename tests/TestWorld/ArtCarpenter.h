/*
 * Adds building parts to a Solid that it holds by reference, so the solid must outlive it. Each
 * part picks or registers looks and then adds boxes, tubes, sheets, limbs or balls that use them.
 * Paints work either from the position in space, as for wood and stone, or from the u and v of a
 * sheet, as for tiles, walls and doors. The house puts the other parts together, with z pointing
 * up and its front towards negative y.
 */
#pragma once
// Parts for buildings: wood, stone, tiles, walls with windows, and roofs with raised corners.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtSolid.h"

#include <array>

namespace Art {

inline constexpr Vec RedWood = Rgb(0x9C3A28);
inline constexpr Vec Plaster = Rgb(0xEADFC6);
inline constexpr Vec Stone = Rgb(0xA49B8E);
inline constexpr Vec Slate = Rgb(0x56606B);

struct Carpenter {
    // Must stay the first member: the looks below are initialised in order of declaration and
    // already call into it.
    Solid& solid;
    LookId red = wood(RedWood);
    LookId planks = wood(Rgb(0x7A5236));
    LookId beams = wood(Rgb(0x4A3024));
    LookId gilt = solid.look({.colour = Gold, .shine = 0.5f});
    LookId blocks = stone(Stone);

    LookId wood(Vec colour) {
        return solid.look({.colour = colour, .paint = [colour](const Spot& s) {
                               // The pattern changes about seven times faster across than along z,
                               // which gives upright grain whichever way a part lies.
                               return colour *
                                      (0.84f + 0.3f * Clouds(s.at.x / 3 + s.at.y / 3, s.at.z / 22, 2, 7));
                           }});
    }
    LookId stone(Vec colour) {
        return solid.look({.colour = colour, .paint = [colour](const Spot& s) {
                               auto rough = Clouds((s.at.x + s.at.y) / 7, (s.at.z + s.at.y) / 7, 3, 3);
                               return colour * (0.78f + 0.4f * rough);
                           }});
    }
    // Tiles on a roof: u runs along the eaves, v up to the ridge.
    LookId tiles(Vec colour, float columns, float rows) {
        return solid.look({.colour = colour, .paint = [=](const Spot& s) {
                               auto x = s.u * columns;
                               auto y = s.v * rows;
                               // Runs from 0 in the middle of a tile column to 1 at its seams, so
                               // the brightness falls from 1.16 to 0.66 there and the column looks
                               // round.
                               auto arch = std::abs(std::fmod(x, 1.f) * 2 - 1);
                               auto lip = std::fmod(y, 1.f);
                               auto worn =
                                   0.85f + 0.3f * Noise(std::floor(x) * 1.7f, std::floor(y) * 1.3f, 4);
                               return colour * ((1.16f - 0.5f * arch * arch) * (0.8f + 0.24f * lip) * worn);
                           }});
    }

    // Turns bounds into the centre and half sizes that a box takes: z from 0 to 7 becomes centre
    // 3.5 and half size 3.5. The lower bound of each pair comes first, or the half size would be
    // negative.
    void slab(float x0, float x1, float y0, float y1, float z0, float z1, LookId look) {
        solid.box(Shift({(x0 + x1) / 2, (y0 + y1) / 2, (z0 + z1) / 2}),
                  {(x1 - x0) / 2, (y1 - y0) / 2, (z1 - z0) / 2}, look);
    }
    void post(float x, float y, float z0, float z1, float radius, LookId look) {
        const Ring rings[] = {{Shift({x, y, z0}), radius, radius}, {Shift({x, y, z1}), radius, radius}};
        solid.tube(rings, look);
    }

    // A hipped roof with raised corners. `width` and `depth` are half of the eaves' lengths; `centre` is at
    // the roof's base.
    void roof(Vec centre, float width, float depth, float height, Vec colour, float ridge = 0.58f,
              bool ornaments = true) {
        auto lift = height * 0.34f;
        auto top = width * ridge;
        // One point of the roof. `side` runs from -1 to 1 along the eaves, v from 0 at the eaves
        // to 1 at the ridge; `front` chooses the long or the short faces and `sign` one of the
        // two. At side 1 or -1 both kinds of face give the same points, so the slopes meet without
        // gaps.
        auto at = [=](float side, float v, bool front, float sign) {
            // The slope steepens towards the ridge. The fifth power keeps the lift near the
            // corners: halfway along the eaves, at side 0.5, only 1/32 of it is left, and it fades
            // out as v nears 1.
            auto curve = height * (0.35f * v + 0.65f * v * v) +
                         lift * std::pow(std::abs(side), 5.f) * (1 - v) * (1 - v);
            auto along = Mix(width, top, v);
            // Shrinks to zero at the ridge, where a front face ends in a line and a side face in a
            // single point.
            auto across = depth * (1 - v);
            auto flare = 1 + 0.05f * std::pow(std::abs(side), 5.f) * (1 - v);
            return centre + (front ? Vec{side * along * flare, sign * across * flare, curve}
                                   : Vec{sign * along * flare, side * across * flare, curve});
        };
        // The length is half of the eaves, hence the doubling. Rounding leaves no cut tile at a
        // corner: 55 gives exactly 20 columns.
        auto columns = [](float length) { return std::round(length * 2 / 5.5f); };
        auto rows = std::round(std::hypot(height, depth) / 6);
        auto front = tiles(colour, columns(width), rows);
        auto side = tiles(colour, columns(depth), rows);
        for (float sign : {-1.f, 1.f}) {
            solid.sheet(
                24, 10, [&](float u, float v) { return at(u * 2 - 1, v, true, sign); }, front);
            solid.sheet(
                16, 10, [&](float u, float v) { return at(u * 2 - 1, v, false, sign); }, side);
            // The light edge of the lowest tiles, and the boards below them.
            auto edge = solid.look({.colour = colour * 1.35f});
            solid.sheet(
                24, 1,
                [&](float u, float v) {
                    // v is held at 0 in the call and used for the drop instead, so the strip
                    // follows the curved eaves and hangs 3 down from them.
                    return at(u * 2 - 1, 0, true, sign) - Vec{0, 0, 3 * v};
                },
                edge);
            solid.sheet(
                16, 1,
                [&](float u, float v) {
                    return at(u * 2 - 1, 0, false, sign) - Vec{0, 0, 3 * v};
                },
                edge);
            for (float other : {-1.f, 1.f})
                for (int i = 0; i < 6; ++i) {
                    auto v = static_cast<float>(i) / 6;
                    // Six short limbs follow the curved corner line, since one straight limb would
                    // cut through the bend. They lie 1 above the tiles, and the last one ends at
                    // the ridge.
                    solid.limb(at(other, v, true, sign) + Vec{0, 0, 1},
                               at(other, v + 1.f / 6, true, sign) + Vec{0, 0, 1}, 2, 2, edge);
                }
        }
        auto crest = solid.look({.colour = colour * 0.85f});
        Vec peak = centre + Vec{0, 0, height + 2};
        solid.limb(peak - Vec{top, 0, 0}, peak + Vec{top, 0, 0}, 3, 3, crest);
        if (ornaments)
            for (float sign : {-1.f, 1.f}) {
                solid.limb(peak + Vec{sign * top, 0, 0}, peak + Vec{sign * (top + 5), 0, 8}, 3.2f, 1.4f,
                           crest);
                solid.ball(Shift(peak + Vec{sign * (top + 4.5f), 0, 9}), {1.8f, 1.8f, 1.8f}, gilt);
            }
        // Closes the roof from below. It is smaller than the eaves, so it stays back from their
        // raised edge.
        slab(centre.x - width * 0.86f, centre.x + width * 0.86f, centre.y - depth * 0.8f,
             centre.y + depth * 0.8f, centre.z - 1, centre.z + 1, beams);
    }

    // A wall between two points, with posts, a base and windows.
    void wall(Vec from, Vec to, float height, Vec colour, int windows) {
        auto length = Length(to - from);
        auto look = solid.look({.colour = colour, .paint = [=](const Spot& s) {
                                    // Scaling u and v to real lengths keeps bars and borders
                                    // equally thick on walls of any size.
                                    auto x = s.u * length;
                                    auto z = s.v * height;
                                    auto stain = 0.9f + 0.14f * Clouds(x / 12, z / 12, 3, 6);
                                    if (z < 5) return Stone * stain;
                                    if (z > height - 4) return Rgb(0x5A3A28);
                                    // Also keeps the division below from meeting zero.
                                    if (windows > 0) {
                                        auto cell = length / static_cast<float>(windows);
                                        // Each window sits in the middle of its own cell. A wall
                                        // of length 100 with 4 windows has cells of 25, and at x =
                                        // 12.5 `inCell` is 0; the half width is then 7.5.
                                        auto inCell = std::fmod(x, cell) - cell / 2;
                                        auto half = std::min(cell * 0.3f, 12.f);
                                        auto dz = z - height * 0.56f;
                                        if (std::abs(inCell) < half && std::abs(dz) < height * 0.22f) {
                                            bool frame = std::abs(inCell) > half - 1.8f ||
                                                         std::abs(dz) > height * 0.22f - 1.8f;
                                            // The offset of 0.8 puts a bar across the centre line,
                                            // and the absolute value mirrors the others around it.
                                            bool lattice = std::fmod(std::abs(inCell) + 0.8f, 4.5f) < 1.3f ||
                                                           std::fmod(std::abs(dz) + 0.8f, 4.5f) < 1.3f;
                                            return frame || lattice ? Rgb(0x6E2C1E) : Rgb(0xF6DFA4);
                                        }
                                    }
                                    return colour * (stain * Mix(0.82f, 1, Unit((z - 5) / 12)));
                                }});
        solid.sheet(
            4, 1,
            [&](float u, float v) {
                return Mix(from, to, u) + Vec{0, 0, height * v};
            },
            look);
    }

    void door(float x, float y, float z, float width, float height) {
        auto look = solid.look({.colour = RedWood, .paint = [](const Spot& s) {
                                    // The last test paints the gap between the two leaves.
                                    bool frame = s.u < 0.08f || s.u > 0.92f || s.v > 0.94f ||
                                                 std::abs(s.u - 0.5f) < 0.025f;
                                    // One panel column per leaf, in three rows; the lowest fifth
                                    // of each row stays plain as a divider.
                                    auto panel = std::abs(std::abs(s.u - 0.5f) - 0.24f) < 0.15f &&
                                                 std::fmod(s.v * 3, 1.f) > 0.2f;
                                    return frame ? Rgb(0x4A1B12) : panel ? Rgb(0xB24B31) : Rgb(0x8A3322);
                                }});
        solid.sheet(
            1, 1,
            [&](float u, float v) {
                return Vec{x + (u - 0.5f) * width, y, z + v * height};
            },
            look);
        for (float side : {-1.f, 1.f})
            solid.ball(Shift({x + side * 2.5f, y - 0.8f, z + height * 0.45f}), {1.2f, 1, 1.2f}, gilt);
    }

    // Everything hangs down from `top` in multiples of `size`: cord to 1, body around 2, caps at
    // its ends and a tassel from 3 to 4.2.
    void lantern(Vec top, float size) {
        auto glow = solid.look({.colour = Rgb(0xE8452C), .glow = 0.75f, .paint = [](const Spot& s) {
                                    // Eight whole waves, so the ribs meet where u wraps from 1 to
                                    // 0.
                                    auto rib = 0.88f + 0.12f * std::cos(s.u * 2 * Pi * 8);
                                    auto warm = 1 - std::abs(s.v * 2 - 1);
                                    return Mix(Rgb(0xC22A1C), Rgb(0xFFA04A), warm * 0.75f) * rib;
                                }});
        solid.limb(top, top - Vec{0, 0, size}, 0.5f, 0.5f, beams);
        solid.ball(Shift(top - Vec{0, 0, size * 2}), {size, size, size * 0.95f}, glow);
        solid.ball(Shift(top - Vec{0, 0, size}), {size * 0.5f, size * 0.5f, size * 0.22f}, gilt);
        solid.ball(Shift(top - Vec{0, 0, size * 2.95f}), {size * 0.5f, size * 0.5f, size * 0.22f}, gilt);
        solid.limb(top - Vec{0, 0, size * 3}, top - Vec{0, 0, size * 4.2f}, 0.7f, 0.9f, gilt);
    }

    // `width` and `depth` are half sizes around the origin. The walls stand on the base slab,
    // whose top is at 7.
    void house(float width, float depth, float height, Vec walls, Vec roofColour, int windows) {
        slab(-width - 8, width + 8, -depth - 8, depth + 8, 0, 7, blocks);
        slab(-14, 14, -depth - 15, -depth - 7, 0, 3.5f, blocks);
        auto z = 7.f;
        // The four walls run counterclockwise seen from above, which keeps the outside on the same
        // hand of each. Swapping the ends of one would turn its sheet round and mirror its u.
        wall({-width, -depth, z}, {width, -depth, z}, height, walls, windows);
        wall({-width, depth, z}, {-width, -depth, z}, height, walls, 2);
        wall({width, -depth, z}, {width, depth, z}, height, walls, 2);
        wall({width, depth, z}, {-width, depth, z}, height, walls, 0);
        for (float x : {-1.f, -0.36f, 0.36f, 1.f})
            for (float y : {-1.f, 1.f}) post(x * width, y * depth, z, z + height, 2.6f, red);
        // One unit in front of the wall, so that the two sheets don't share a plane.
        door(0, -depth - 1, z, width * 0.42f, height * 0.74f);
        for (float x : {-1.f, 1.f}) lantern({x * width * 0.36f, -depth - 9, z + height - 1}, 4.6f);
        // The eaves reach 17 beyond the walls and so cover the lanterns, which hang 9 in front.
        roof({0, 0, z + height}, width + 17, depth + 17, height * 0.86f, roofColour);
    }
};

} // namespace Art
