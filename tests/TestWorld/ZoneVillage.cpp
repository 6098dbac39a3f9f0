// A village with a market in front of its hall, a wall with a gate in the south, and a river in the east.
// Behind the bridge is the portal to the forest. South of the gate are a square, a lane and the fairground,
// and far down the river is the area for the prologue. Corners.h lists who stands where.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Zones.h"

using enum Thing;

namespace {

constexpr Size Map{80, 80}, Whole{120, 290}; // the old village, and the whole zone

float River(float y) { return 60 + 2.5f * std::sin(y / 9); }

auto Water(float half) {
    return [=](float x, float y) { return std::abs(x - River(y)) - half - 0.5f * std::sin(y / 2.3f); };
}

// The border of the map, where nobody can walk.
auto Border(float width) {
    return [=](float x, float y) {
        const auto edge = std::min(std::min(x, Map.width - x), std::min(y, Map.height - y));
        return edge - width - 1.5f * std::sin((x + y) / 3);
    };
}

void Roads(ZonePlan& plan) {
    using enum Art::Terrain;
    plan.Paint(Water, ::Water(3.2f));
    plan.Paint(Earth, Art::Stroke(30, 50, 30, 82, 3.4f)); // through the gate
    plan.Paint(Earth, Art::Stroke(30, 55, 15, 53, 2.6f)); // to the western houses
    plan.Paint(Earth, Art::Stroke(15, 53, 11, 41, 2.6f));
    plan.Paint(Earth, Art::Stroke(11, 41, 24, 41, 2.6f));
    plan.Paint(Earth, Art::Stroke(30, 58, 47, 56, 2.6f)); // to the eastern ones
    plan.Paint(Earth, Art::Stroke(40, 42, 53, 42, 3));    // to the bridge
    plan.Paint(Earth, Art::Stroke(62, 42, 71, 42, 3));
    plan.Paint(Earth, Art::Disc(72, 42, 3.2f));
    plan.Paint(Paving, Art::Block(20.5f, 32.5f, 41.5f, 49.5f, 3));
    plan.Paint(Paving, Art::Block(27, 29, 33, 36));
    plan.Paint(Earth, Art::Block(2.5f, 56.5f, 15.5f, 64.5f, 2)); // the duelling ground
    plan.Paint(Earth, Art::Stroke(15, 60, 30, 60, 2.2f));        // the path to it
}

void Houses(ZonePlan& plan) {
    plan.Put(Hall, {30, 27.5f});
    for (float x : {22.6f, 37.4f}) plan.Put(Lantern, {x, 31.4f});
    plan.Put(House, {12, 36.5f});
    plan.Put(Cottage, {9, 49.5f});
    plan.Put(Cottage, {19.5f, 59.5f});
    plan.Put(House, {47, 36});
    plan.Put(Cottage, {39.5f, 54});
    plan.Put(House, {50.2f, 52.5f});
    plan.Put(Cottage, {47, 24});
    plan.Put(Cottage, {12, 24});

    plan.Put(Gate, {30, 66});
    for (float x = 22.3f; x > 0; x -= 5) plan.Put(Wall, {x, 66});
    for (float x = 37.7f; x < 54; x += 5) plan.Put(Wall, {x, 66});
}

void Market(ZonePlan& plan) {
    plan.Put(Well, {30, 42});
    plan.Put(Stall, {23.5f, 37});
    plan.Put(Stall, {23.5f, 44.5f});
    plan.Put(Stall, {37.5f, 37});
    plan.Put(Crates, {21.3f, 38.6f});
    plan.Put(Crates, {39.6f, 38});
    plan.Put(Signpost, {38, 46.5f});
    for (float x : {21.6f, 40.4f})
        for (float y : {33.7f, 48.3f}) plan.Put(Lantern, {x, y});
    for (float y : {53.f, 60.f, 70.f, 76.f})
        for (float x : {27.2f, 32.8f}) plan.Put(Lantern, {x, y});
    for (float x : {19.f, 43.f}) plan.Put(Blossom, {x, 31});
}

void RiverSide(ZonePlan& plan) {
    constexpr float bridgeRow = 42;
    const PointF bridge{River(bridgeRow), bridgeRow};
    plan.Put(Footbridge, bridge);
    plan.Put(Railing, bridge);
    plan.Put(Lantern, {bridge.x - 6.6f, 39.6f});
    plan.Put(Lantern, {bridge.x + 6.6f, 39.6f});
    plan.KeepFree(Art::Block(50, 38, 68, 47));
    const auto bank = [](float from, float to) {
        return [=](float x, float y) { return std::max(::Water(to)(x, y), -::Water(from)(x, y)); };
    };
    plan.Scatter({Reeds}, 2.3f, bank(3.3f, 4.8f));
    plan.Scatter({Willow}, 6, bank(4.5f, 8));
    for (float turn : {0.f, 1.2f, 2.3f, 4.f, 5.1f}) // with a gap in the west
        plan.Put(Rocks, {72 + 4.6f * std::cos(turn), 42 + 4.6f * std::sin(turn)});
    for (PointF at : {PointF{67, 36}, {75, 34}, {68, 49}, {75.5f, 50}}) plan.Put(Blossom, at);
}

void Meadows(ZonePlan& plan) {
    plan.KeepFree(Art::Disc(72, 45, 7));
    plan.KeepFree(Art::Block(19, 30, 43, 54));
    plan.KeepFree(Art::Block(35, 69, 55, 79));
    plan.KeepFree(Art::Block(2, 56, 16, 66));
    for (const PointF door :
         {PointF{12, 41}, {47, 41}, {12, 53}, {39, 58}, {50, 58}, {20, 63}, {12, 28}, {48, 28}})
        plan.KeepFree(Art::Block(door.x - 8, door.y - 3, door.x + 8, door.y + 4)); // for the people there
    for (float x = 38; x < 52; x += 4.3f) {                                        // tea plants
        for (float y : {69.3f, 77.f}) plan.Put(Fence, {x, y});
        for (float y : {70.8f, 72.6f, 74.4f}) plan.Put(Bush, {x + 0.2f * y - 14, y});
    }
    plan.Scatter({Bamboo}, 3.4f, Art::Disc(10, 73, 6));
    plan.Scatter({Pine, Oak, Maple}, 3.4f, Border(3.5f));
    plan.Scatter({Maple, Blossom}, 7, Art::Block(17, 8, 43, 20));
    plan.Scatter({Oak, Maple, Blossom}, 9, Art::Everywhere());
    plan.Scatter({Bush, Flowers, Flowers}, 5, Art::Everywhere());
}

void SouthOfTheGate(ZonePlan& plan) {
    using enum Art::Terrain;
    const PointF way[] = {{30, 69}, {23, 76}, {23, 140}};
    plan.Clear(Art::Block(13, 68, 27, 80)); // no trees around the portal to the glade
    plan.Paint(Earth, Art::Stroke(30, 71, 18, 71, 2.2f));
    plan.Paint(Earth, Art::Disc(18, 71, 3.2f));
    for (int part : {0, 1}) {
        const PointF from = way[part], to = way[part + 1];
        // Trees in front would hide the building.
        plan.Clear(Art::Stroke(from.x, from.y + 2, to.x, to.y + 2, 4.5f));
        plan.Paint(Earth, Art::Stroke(from.x, from.y, to.x, to.y, 2.2f));
    }
    plan.Paint(Paving, Art::Block(4, 82, 53, 95, 2));  // the square
    plan.Paint(Earth, Art::Block(4, 103, 53, 111, 2)); // the lane
    plan.Paint(Earth, Art::Block(3, 116, 54, 143, 3)); // the fairground
    plan.Paint(Paving, Art::Disc(23, 130, 5));

    for (const float x : {6.5f, 16.f, 30.f, 39.5f, 49.f}) plan.Put(Cottage, {x, 102}); // the training centres
    plan.Put(Gate, {23, 115});
    for (const float x : {9.f, 15.f, 31.f, 37.f, 43.f, 49.f}) plan.Put(Stall, {x, 116.5f});
    for (const float y : {82.f, 95.5f, 111.5f, 143.5f})
        for (const float x : {3.5f, 20.f, 26.f, 53.f}) plan.Put(Lantern, {x, y});
    plan.KeepFree(Art::Block(2, 80, 55, 146));
}

void Prologue(ZonePlan& plan) {
    constexpr PointF middle{105, 274.5f};
    plan.Paint(Art::Terrain::Earth, Art::Disc(middle.x, middle.y, 7));
    plan.KeepFree(Art::Disc(middle.x, middle.y + 3, 10));
    for (const float side : {-6.f, 6.f}) {
        plan.Put(Lantern, {middle.x + side, middle.y - 4});
        plan.Put(Blossom, {middle.x + 1.4f * side, middle.y - 6});
    }
    plan.Scatter({Blossom, Willow}, 5, Art::Disc(middle.x, middle.y, 14));
}

} // namespace

ZonePlan PlanVillage() {
    ZonePlan plan{Map, Area::Village};
    plan.Mark({52, 0, Whole.width, Whole.height}, Area::Riverside);
    plan.Mark({20, 33, 42, 49}, Area::Market);
    plan.Mark({2, 56, 16, 65}, Area::Duels);
    plan.Exit({70, 41, 74, 43}, Area::ToForest);
    plan.Exit({16, 70, 20, 72}, Area::ToGlade);
    Roads(plan);
    Houses(plan);
    Market(plan);
    RiverSide(plan);
    Meadows(plan);

    plan.Grow(Whole);
    plan.KeepFree(Art::Block(0, 0, 80, 80));
    SouthOfTheGate(plan);
    Prologue(plan);
    plan.Scatter({Pine, Oak, Maple, Bamboo}, 7, Art::Everywhere());
    plan.Scatter({Bush, Flowers, Rocks}, 7, Art::Everywhere());
    return plan;
}
