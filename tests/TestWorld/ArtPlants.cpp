// Trees and smaller plants.

#include "TestWorld/ArtNature.h"

#include <array>

namespace Art {
namespace {

// Leaves in a few shades; the light does the rest.
class Foliage {
public:
    // Adds one look per colour. The list must not be empty, because put() picks a look by a random
    // index.
    Foliage(Solid& solid, std::initializer_list<std::uint32_t> colours) : m_solid{solid} {
        for (auto colour : colours) m_looks.push_back(solid.look({.colour = Rgb(colour), .line = 0.25f}));
    }

    // A cluster of leaves. Each leaf is lit like the surface of the cluster.
    void cushion(Vec centre, Vec radii, int count, float size, Chance& chance) {
        for (int i = 0; i < count; ++i) {
            // Uniform heights spread the leaves evenly over a sphere, and stopping at -0.55 leaves
            // the underside bare. `flat` completes the unit vector: an `up` of 0.6 gives 0.8.
            auto up = chance(-0.55f, 1);
            auto around = chance(0, 2 * Pi);
            auto flat = std::sqrt(1 - up * up);
            Vec out{std::cos(around) * flat, std::sin(around) * flat, up};
            // The factor from 0.72 to 1.04 spreads the leaves in depth, so the cluster isn't a
            // smooth shell. Dividing by the radii gives the normal of an ellipsoid, which on a
            // flat pad is steeper than `out`.
            put(centre + out * radii * chance(0.72f, 1.04f),
                Normal(out * Vec{1 / radii.x, 1 / radii.y, 1 / radii.z}), size * chance(0.7f, 1.3f), chance);
        }
    }

    // Draws a leaf as two triangles that share the line along its middle, twice `size` long and
    // 0.9 of it wide. The tilt is random and follows `normal` only in part, but both halves are
    // given `normal` itself.
    void put(Vec at, Vec normal, float size, Chance& chance) {
        auto random = [&] { return Vec{chance(-1, 1), chance(-1, 1), chance(-1, 1)}; };
        auto along = Normal(random()) * size;
        auto across = Normal(Cross(along, normal + random() * 0.5f)) * (size * 0.45f);
        auto look = m_looks[static_cast<std::size_t>(chance.below(static_cast<int>(m_looks.size())))];
        m_solid.leaf(at - along, at + across, at + along, normal, look);
        m_solid.leaf(at - along, at - across, at + along, normal, look);
    }

private:
    Solid& m_solid;
    std::vector<LookId> m_looks;
};

// The pattern depends on the height in the solid, so it runs on where one piece of a trunk meets
// the next.
LookId Bark(Solid& solid, Vec colour) {
    return solid.look({.colour = colour, .paint = [colour](const Spot& s) {
                           return colour * (0.75f + 0.5f * Clouds(s.u * 14, s.at.z / 9, 2, 5));
                       }});
}

// A trunk through these points.
void Trunk(Solid& solid, std::span<const Vec> points, float thick, float thin, LookId bark) {
    for (std::size_t i = 1; i < points.size(); ++i) {
        auto at = [&](std::size_t n) {
            // The thickness depends on the index of a point, not on its distance. Five points from
            // 7.5 to 2.5 get 7.5, 6.25, 5, 3.75 and 2.5, and neighbouring pieces meet with equal
            // radii.
            return Mix(thick, thin, static_cast<float>(n) / static_cast<float>(points.size() - 1));
        };
        solid.limb(points[i - 1], points[i], at(i - 1), at(i), bark);
    }
}

void Roots(Solid& solid, float radius, LookId bark, Chance& chance) {
    for (int i = 0; i < 5; ++i) {
        // 1.26 is about a fifth of a full turn, so the five roots go round once, each moved by up
        // to 0.6.
        auto a = static_cast<float>(i) * 1.26f + chance(0, 0.6f);
        solid.limb({0, 0, radius}, {std::cos(a) * radius * 2.1f, std::sin(a) * radius * 2.1f, 0},
                   radius * 0.7f, radius * 0.25f, bark);
    }
}

void Pine(Solid& solid, Chance& chance) {
    auto bark = Bark(solid, Rgb(0x7A4A33));
    const Vec trunk[] = {{0, 0, 0}, {5, -2, 32}, {-6, 2, 66}, {6, 0, 98}, {2, 0, 128}};
    Trunk(solid, trunk, 7.5f, 2.5f, bark);
    Roots(solid, 7, bark, chance);
    Foliage needles{solid, {0x2F5B3C, 0x3B6E44, 0x4A8150, 0x2A5238, 0x5C9257}};
    const std::array<Vec, 7> pads{
        {{-34, 4, 74}, {34, -6, 88}, {-8, 22, 96}, {-28, -8, 108}, {26, 8, 118}, {0, -14, 124}, {4, 0, 142}}};
    for (auto pad : pads) {
        // Higher pads have branches that start higher: a pad at 74 starts from trunk[2], one at
        // 104 would start halfway to trunk[4], and from 134 on the start is trunk[4].
        solid.limb(Mix(trunk[2], trunk[4], Unit((pad.z - 74) / 60)), pad - Vec{0, 0, 5}, 2.6f, 1.2f, bark);
        auto wide = chance(24, 31) * (pad.z > 130 ? 0.75f : 1);
        needles.cushion(pad, {wide, wide * 0.85f, 10}, 620, 4, chance);
    }
}

void Broadleaf(Solid& solid, Chance& chance, std::initializer_list<std::uint32_t> colours, Vec barkColour) {
    auto bark = Bark(solid, barkColour);
    const Vec trunk[] = {{0, 0, 0}, {-2, 0, 30}, {3, 0, 58}, {0, 0, 86}};
    Trunk(solid, trunk, 8, 4, bark);
    Roots(solid, 7.5f, bark, chance);
    Foliage leaves{solid, colours};
    const std::array<Vec, 9> crowns{{{-30, 0, 78},
                                     {30, -2, 80},
                                     {0, 26, 84},
                                     {-2, -24, 82},
                                     {-22, 12, 104},
                                     {24, 8, 106},
                                     {-14, -14, 108},
                                     {14, -14, 110},
                                     {0, 0, 126}}};
    for (auto crown : crowns) {
        // The branch stops at 0.8 of the way from the trunk's top to the crown's centre, so its
        // end lies within the leaves.
        solid.limb(trunk[2], Mix(trunk[3], crown, 0.8f), 3.5f, 1.3f, bark);
        auto size = chance(21, 27);
        leaves.cushion(crown, {size, size, size * 0.8f}, 700, 4.4f, chance);
    }
}

void Blossom(Solid& solid, Chance& chance) {
    auto bark = Bark(solid, Rgb(0x5A3B34));
    const Vec trunk[] = {{0, 0, 0}, {-7, 0, 24}, {4, 2, 46}, {-3, 0, 66}};
    Trunk(solid, trunk, 6.5f, 3.5f, bark);
    Roots(solid, 6, bark, chance);
    Foliage petals{solid, {0xF7C3CF, 0xF2A6BA, 0xFBDDE2, 0xE98FA8, 0xFFEDEE}};
    const std::array<Vec, 8> crowns{{{-34, 2, 62},
                                     {33, -4, 66},
                                     {-14, 20, 76},
                                     {14, -18, 74},
                                     {-24, -10, 88},
                                     {24, 10, 92},
                                     {2, 0, 102},
                                     {46, 8, 82}}};
    for (auto crown : crowns) {
        // A branch has two pieces that meet halfway between the trunk's top and the crown, both
        // with a radius of 2 at the joint.
        solid.limb(trunk[2], Mix(trunk[3], crown, 0.5f), 3, 2, bark);
        solid.limb(Mix(trunk[3], crown, 0.5f), crown + Vec{0, 0, 6}, 2, 0.8f, bark);
        auto size = chance(14, 21);
        petals.cushion(crown, {size, size, size * 0.66f}, 420, 3.3f, chance);
    }
    for (int i = 0; i < 90; ++i) // fallen leaves
        petals.put({chance(-55, 55), chance(-50, 45), 0.5f}, {0, 0, 1}, 2, chance);
}

void Willow(Solid& solid, Chance& chance) {
    auto bark = Bark(solid, Rgb(0x6B5238));
    const Vec trunk[] = {{0, 0, 0}, {6, 0, 34}, {-2, 0, 70}, {2, 0, 100}};
    Trunk(solid, trunk, 8, 4, bark);
    Roots(solid, 7.5f, bark, chance);
    Foliage leaves{solid, {0x6F9A45, 0x86AE52, 0x9DC062, 0x5D8A40, 0xB4CF77}};
    leaves.cushion({0, 0, 118}, {34, 32, 17}, 900, 3.8f, chance);
    for (int i = 0; i < 110; ++i) {
        auto a = chance(0, 2 * Pi);
        auto reach = chance(20, 46);
        Vec top{std::cos(a) * reach * 0.8f, std::sin(a) * reach * 0.75f, chance(108, 128)};
        // The lowest start is 108 and the longest strand 92, so the strands end at least 16 above
        // the ground.
        auto length = chance(45, 92);
        // Dividing by the length keeps the leaves 3.4 apart in height on any strand: a length of
        // 68 gives steps of 0.05, about 20 leaves.
        for (float t = 0; t < 1; t += 3.4f / length) {
            auto out = Vec{std::cos(a), std::sin(a), 0};
            // The square root carries the strand outwards quickly and then lets it fall almost
            // straight: half of the 13 is reached at t = 0.25.
            leaves.put(top + out * (13 * std::sqrt(t)) + Vec{2 * std::sin(t * 6 + a), 0, -length * t},
                       Normal(out + Vec{0, 0, 0.5f}), 3.1f * (1.1f - 0.5f * t), chance);
        }
    }
}

void Bamboo(Solid& solid, Chance& chance) {
    Foliage leaves{solid, {0x5F9A48, 0x78B056, 0x8FC167, 0x4C8641}};
    auto cane =
        solid.look({.colour = Rgb(0x8DB457), .paint = [](const Spot& s) {
                        // A knot every 13 units of height, counted from the ground, so all canes
                        // have theirs at the same heights.
                        auto knot = std::fmod(s.at.z, 13.f);
                        return knot < 1.3f ? Rgb(0xD6DDA0) : Mix(Rgb(0x6E9A45), Rgb(0xA2C56A), knot / 13);
                    }});
    for (int i = 0; i < 13; ++i) {
        Vec foot{chance(-26, 26), chance(-22, 22), 0};
        Vec top = foot + Vec{chance(-16, 16), chance(-10, 10), chance(95, 150)};
        // Moves the middle against the sideways lean by a quarter of it, so the cane rises steeply
        // and bends over further up. With a lean of 16 the middle is at 8.8 - 4 = 4.8.
        auto middle = Mix(foot, top, 0.55f) + Vec{(foot.x - top.x) * 0.25f, 0, 0};
        solid.limb(foot, middle, 2, 1.8f, cane);
        solid.limb(middle, top, 1.8f, 0.7f, cane);
        for (int n = 0; n < 75; ++n) {
            auto t = chance(0.35f, 1.05f);
            // The cane is bent, so `t` is rescaled for the piece it falls on: 0.775 lies halfway
            // up the upper one.
            auto at = t < 0.55f ? Mix(foot, middle, t / 0.55f) : Mix(middle, top, (t - 0.55f) / 0.45f);
            Vec out{chance(-1, 1), chance(-1, 1), chance(-0.5f, 0.4f)};
            leaves.put(at + out * 13, Normal(out + Vec{0, 0, 0.9f}), 4.6f, chance);
        }
    }
}

void Bush(Solid& solid, Chance& chance) {
    Foliage leaves{solid, {0x4E8246, 0x62974F, 0x79AB5B, 0x3E6F3E}};
    for (Vec at : {Vec{-13, 0, 9}, Vec{12, 3, 10}, Vec{0, -6, 11}, Vec{2, 7, 15}})
        leaves.cushion(at, {14, 13, 11}, 330, 3.4f, chance);
    Foliage berries{solid, {0xE2574A, 0xF08A6A}};
    for (int i = 0; i < 26; ++i) {
        auto a = chance(0, 2 * Pi);
        berries.put({std::cos(a) * 20, std::sin(a) * 14 - 4, chance(6, 22)}, {0, -0.5f, 0.8f}, 1.6f, chance);
    }
}

void Flowers(Solid& solid, Chance& chance) {
    Foliage leaves{solid, {0x5C8F48, 0x74A554, 0x4B7C40}};
    Foliage petals{solid, {0xF6D35B, 0xFFF3D6, 0xF08A7A, 0xE9B7E0}};
    for (int i = 0; i < 26; ++i) {
        Vec foot{chance(-22, 22), chance(-18, 18), 0};
        auto height = chance(5, 13);
        for (int n = 0; n < 5; ++n)
            leaves.put(foot + Vec{chance(-2.5f, 2.5f), chance(-2, 2), chance(0, height)}, {0, -0.4f, 0.9f}, 3,
                       chance);
        // Petals sit 1 above the limit for the leaves. Each picks its own colour, so one flower
        // can have several.
        for (int n = 0; n < 4; ++n)
            petals.put(foot + Vec{chance(-1.3f, 1.3f), chance(-1.3f, 1.3f), height + 1}, {0, -0.3f, 1}, 2,
                       chance);
    }
}

void Reeds(Solid& solid, Chance& chance) {
    Foliage leaves{solid, {0x7C9A4C, 0x95AE5C, 0xB0BF72}};
    auto head = solid.look({.colour = Rgb(0x7A4B2A)});
    for (int i = 0; i < 34; ++i) {
        Vec foot{chance(-22, 22), chance(-12, 12), 0};
        Vec top = foot + Vec{chance(-9, 9), chance(-5, 5), chance(22, 40)};
        for (float t = 0; t < 1; t += 0.12f) leaves.put(Mix(foot, top, t), {0, -0.6f, 0.7f}, 2.6f, chance);
        // Every third stem, 12 of the 34, gets a head that overlaps its top part and ends 4 above
        // it.
        if (i % 3 == 0) solid.limb(Mix(foot, top, 0.85f), top + Vec{0, 0, 4}, 1.5f, 1.3f, head);
    }
}

} // namespace

// The seed comes from the enum value, so reordering Plant changes how its entries look. One Chance
// serves the whole plant: an extra draw early on changes everything random after it.
void BuildPlant(Solid& solid, Plant plant) {
    Chance chance{static_cast<std::uint32_t>(plant) + 40};
    switch (plant) {
    case Plant::Pine:
        return Pine(solid, chance);
    case Plant::Oak:
        return Broadleaf(solid, chance, {0x4F8141, 0x62964A, 0x78AA57, 0x3F6E3A, 0x8CB863}, Rgb(0x6A4A33));
    case Plant::Maple:
        return Broadleaf(solid, chance, {0xC99A2E, 0xDDB03C, 0xB5842A, 0xEBC654, 0xA8922E}, Rgb(0x5B4036));
    case Plant::Blossom:
        return Blossom(solid, chance);
    case Plant::Willow:
        return Willow(solid, chance);
    case Plant::Bamboo:
        return Bamboo(solid, chance);
    case Plant::Bush:
        return Bush(solid, chance);
    case Plant::Flowers:
        return Flowers(solid, chance);
    case Plant::Reeds:
        return Reeds(solid, chance);
    }
}

} // namespace Art
