// Plants, trees and rocks on which heroes work. They look the same from all sides and don't move.

#include "TestWorld/ArtNature.h"

namespace Art {

namespace {

// Builds plants, a rock, a trunk, a fungus and a decorated tree as pictures for figures that stand
// still. DrawGrowth calls Draw, which takes reeds and flowers ready-made from DrawPlant and
// otherwise lets one of the Build functions fill an empty Solid before drawing it. The single
// picture then serves for both motions of the figure.
void BuildRock(Solid& solid) {
    const auto stone = solid.look(
        {.colour = {}, .paint = [](const Spot& s) {
             // The sine is this close to zero on about a tenth of its course, which leaves thin
             // slanting veins.
             const bool vein = std::abs(std::sin(s.at.x / 5 + s.at.z / 3)) < 0.16f;
             return vein ? Rgb(0xE0A24A) : Rgb(0x8E949F) * (0.8f + 0.3f * Clouds(s.at.x / 6, s.at.z / 6, 3));
         }});
    solid.ball(Shift({0, 0, 9}), {20, 13, 15}, stone);
    solid.ball(Shift({-13, -6, 5}), {10, 9, 9}, stone);
    solid.ball(Shift({12, -5, 4}), {11, 8, 8}, stone);
}

void BuildTrunk(Solid& solid) {
    const auto bark =
        solid.look({.colour = {}, .paint = [](const Spot& s) {
                        return Rgb(0x7A5434) * (0.75f + 0.35f * Clouds(s.at.x / 2, s.at.z / 14, 5));
                    }});
    solid.limb({-24, 0, 8}, {22, -4, 9}, 8, 7, bark);
    solid.limb({4, -2, 12}, {14, 4, 30}, 3, 1.5f, bark);
    // The pale cut end is slightly narrower than the trunk, 7.5 against 8, so a ring of bark stays
    // visible around it.
    solid.ball(Shift({-25, 0, 8}), {2, 7.5f, 7.5f}, solid.look({.colour = Rgb(0xD9B27A)}));
}

void BuildFungus(Solid& solid) {
    const auto stem = solid.look({.colour = Rgb(0xE8D0A0)}),
               cap = solid.look({.colour = Rgb(0xA8402A), .shine = 0.5f});
    for (const auto& [x, y, height] : {Vec{-9, 0, 14}, {7, -3, 20}, {1, 6, 11}}) {
        solid.limb({x, y, 0}, {x, y, height}, 2.5f, 2, stem);
        solid.ball(Shift({x, y, height}), {8, 8, 3.5f}, cap);
    }
}

// An old pine with a red rope and golden charms.
void BuildHolyTree(Solid& solid) {
    BuildPlant(solid, Plant::Pine);
    const auto rope = solid.look({.colour = Rgb(0xC8281E)}),
               charm = solid.look({.colour = Rgb(0xFFD24A), .shine = 0.6f, .glow = 0.5f});
    constexpr int knots = 12;
    // Knot 12 falls on knot 0 after a full turn, which closes the rope. The height swings three
    // times between 44.5 and 47.5.
    const auto knot = [](int number) {
        const float turn = 2 * Pi * static_cast<float>(number) / knots;
        return Vec{-1 + 9 * std::cos(turn), 9 * std::sin(turn), 46 + 1.5f * std::sin(3 * turn)};
    };
    for (int i = 0; i < knots; ++i) {
        solid.limb(knot(i), knot(i + 1), 2.4f, 2.4f, rope);
        // Every second knot carries a charm, six in all. Knot 0 at (8, 0, 46) puts its charm at
        // (8.4, 0, 40.3), a little outside the rope and below it.
        if (i % 2 == 0) solid.box(Shift(knot(i) * 1.05f + Vec{0, 0, -8}), {2.4f, 1, 5}, charm);
    }
}

Picture Draw(Dweller thing) {
    if (thing == Dweller::Herb) return DrawPlant(Plant::Reeds);
    if (thing == Dweller::Flower) return DrawPlant(Plant::Flowers);
    Solid solid;
    // The comma fills the solid first and then returns its drawing. The line below treats any
    // remaining kind as a fungus.
    if (thing == Dweller::HolyTree) return BuildHolyTree(solid), solid.draw({.scale = 1.3f});
    (thing == Dweller::Rock ? BuildRock : thing == Dweller::Trunk ? BuildTrunk : BuildFungus)(solid);
    return solid.draw();
}

} // namespace

Figure DrawGrowth(Dweller thing) {
    const Motion still{.directions = 1, .sequence = {0}, .pictures = {Draw(thing)}};
    const Rect body = thing == Dweller::HolyTree ? Rect{-40, -190, 40, 6} : Rect{-24, -34, 24, 6};
    return {body, {still, still}}; // a dweller needs a motion for standing and one for walking
}

} // namespace Art
