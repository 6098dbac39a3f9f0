// A castle's field, and the camp behind it. Three bridges with gates cross a moat. The castle with its four
// totems is north of it, behind a wall with banners, and attackers come from the south.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Zones.h"

#include <algorithm>
#include <cmath>

using enum Thing;

namespace {

// The middle of a character's cell, which is two map cells wide.
constexpr PointF On(int x, int y) { return {static_cast<float>(2 * x + 1), static_cast<float>(y) + 0.5f}; }

void Road(ZonePlan& plan, std::initializer_list<PointF> points, float half, Art::Terrain terrain) {
    const PointF* from = points.begin();
    for (const PointF* to = from + 1; to != points.end(); from = to++)
        plan.Paint(terrain, Art::Stroke(from->x, from->y, to->x, to->y, half));
}

} // namespace

ZonePlan PlanCastle() {
    constexpr Size size{300, 200};
    ZonePlan plan{size, Area::Castle};
    constexpr PointF totems[] = {On(60, 93), On(45, 76), On(65, 125), On(87, 102)};
    constexpr PointF court = On(80, 115);
    plan.Paint(Art::Terrain::Paving, Art::Disc(court.x, court.y, 9));
    for (const PointF totem : totems) {
        Road(plan, {court, totem}, 3, Art::Terrain::Earth);
        plan.Paint(Art::Terrain::Paving, Art::Disc(totem.x, totem.y, 5));
        plan.KeepFree(Art::Disc(totem.x, totem.y + 3, 9));
    }
    constexpr PointF moat[] = {{300, 103}, On(131, 125), On(108, 149), On(85, 170), {100, 200}};
    for (std::size_t i = 1; i < std::size(moat); ++i)
        plan.Paint(Art::Terrain::Water, Art::Stroke(moat[i - 1].x, moat[i - 1].y, moat[i].x, moat[i].y, 5));

    // Each bridge has the same width.
    const struct {
        PointF inside, before, behind;
    } gates[] = {{On(131, 119), On(131, 122), On(131, 131)},
                 {On(108, 142), On(108, 144), On(108, 154)},
                 {On(85, 163), On(85, 166), On(85, 176)}};
    for (const auto& [inside, before, behind] : gates) {
        Road(plan, {court, inside, before}, 3, Art::Terrain::Earth);
        plan.Paint(Art::Terrain::Paving, Art::Block(before.x - 1, before.y, behind.x + 1, behind.y));
        plan.Paint(Art::Terrain::Earth, Art::Disc(behind.x, behind.y + 2, 4));
        plan.KeepFree(Art::Disc(before.x, before.y, 8));
        plan.KeepFree(Art::Disc(behind.x, behind.y, 9));
        for (const float side : {-4.f, 4.f}) plan.Put(Lantern, {before.x + side, before.y - 2});
        for (const float side : {-9.f, 9.f}) plan.Put(Banner, {before.x + side, before.y - 3 - side / 2});
    }
    // The wall leaves room for the gates. Its parts overlap, as it climbs along the inner bank.
    for (float x = 102; x < 298; x += 1.25f) {
        if (std::ranges::any_of(gates, [x](const auto& gate) { return std::abs(gate.before.x - x) < 11; }))
            continue;
        const PointF* left = std::ranges::find_if(moat, [x](PointF at) { return at.x <= x; });
        const PointF* right = left - 1;
        const float climbs = (right->y - left->y) / (right->x - left->x);
        plan.Put(Wall, {x, left->y + (x - left->x) * climbs - 9});
    }
    Road(plan, {gates[0].behind, gates[1].behind, gates[2].behind}, 3, Art::Terrain::Earth);
    plan.KeepFree(Art::Disc(court.x, court.y, 12));
    plan.Put(Hall, {court.x, court.y - 8});
    plan.Scatter({Pine, Maple}, 16, Art::Everywhere());
    plan.Scatter({Rocks, Bush}, 14, Art::Everywhere());
    return plan;
}

ZonePlan PlanCamp() {
    constexpr Size size{60, 60};
    ZonePlan plan{size, Area::Camp};
    plan.Paint(Art::Terrain::Earth, Art::Disc(30, 30, 18));
    plan.Paint(Art::Terrain::Paving, Art::Disc(30, 30, 6));
    for (const PointF at : {PointF{20, 22}, PointF{40, 22}, PointF{20, 40}, PointF{40, 40}})
        plan.Put(Stall, at);
    for (const PointF at : {PointF{26, 26}, PointF{34, 26}, PointF{26, 35}, PointF{34, 35}})
        plan.Put(Lantern, at);
    plan.KeepFree(Art::Disc(30, 30, 20));
    plan.Scatter({Pine, Rocks}, 5, Art::Everywhere());
    return plan;
}
