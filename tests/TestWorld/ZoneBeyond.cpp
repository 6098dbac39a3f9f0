// Two small zones behind the forest: a valley with constant fog, and above it a snowy pass.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Zones.h"

using enum Thing;

namespace {

constexpr Size Map{60, 60};

// Paints a path through the zone, from portal to portal.
void PaintWay(ZonePlan& plan, Art::Terrain terrain, std::initializer_list<PointF> points) {
    const PointF* from = points.begin();
    for (const PointF* to = from + 1; to != points.end(); from = to++)
        plan.Paint(terrain, Art::Stroke(from->x, from->y, to->x, to->y, 3));
    for (const PointF end : {*points.begin(), *(points.end() - 1)}) {
        plan.Paint(terrain, Art::Disc(end.x, end.y, 3.2f));
        plan.KeepFree(Art::Disc(end.x + 3, end.y + 4, 8)); // no trees in front of a hero who arrives here
    }
}

} // namespace

ZonePlan PlanValley() {
    ZonePlan plan{Map, Area::Valley};
    plan.Exit({10, 45, 14, 47}, Area::ValleyToForest);
    plan.Exit({46, 13, 50, 15}, Area::ToPass);
    PaintWay(plan, Art::Terrain::Earth, {{12, 46}, {26, 42}, {34, 26}, {48, 14}});
    plan.Paint(Art::Terrain::Water, Art::Disc(42, 40, 7));
    plan.Put(Signpost, {18, 40.5f});
    for (const PointF at : {PointF{24, 38}, PointF{37, 28}}) plan.Put(Lantern, at);
    plan.Scatter({Reeds, Willow}, 3, Art::Disc(42, 40, 10));
    plan.Scatter({Bamboo}, 3.6f, Art::Disc(18, 18, 12));
    plan.Scatter({Willow, Pine, Bamboo}, 6, Art::Everywhere());
    plan.Scatter({Bush, Flowers, Rocks}, 5, Art::Everywhere());
    return plan;
}

ZonePlan PlanPass() {
    ZonePlan plan{Map, Area::Pass};
    plan.Exit({12, 47, 16, 49}, Area::PassToValley);
    plan.Paint(Art::Terrain::Snow, Art::Everywhere());
    PaintWay(plan, Art::Terrain::Earth, {{14, 48}, {30, 36}, {42, 20}});
    plan.Paint(Art::Terrain::Paving, Art::Block(38, 14, 48, 21, 1));
    plan.Put(Gate, {43, 17});
    for (const float x : {38.5f, 47.5f}) plan.Put(Lantern, {x, 20});
    plan.Scatter({Pine}, 5, Art::Everywhere());
    plan.Scatter({Rocks}, 7, Art::Everywhere());
    return plan;
}

// A cave with rocks around a free area, and fires in the middle.
ZonePlan PlanCave() {
    constexpr Size size{48, 48};
    ZonePlan plan{size, Area::Cave};
    plan.Paint(Art::Terrain::Earth, Art::Everywhere());
    plan.Paint(Art::Terrain::Paving, Art::Disc(24, 24, 8));
    for (const PointF at : {PointF{18, 18}, PointF{30, 18}, PointF{18, 30}, PointF{30, 30}})
        plan.Put(Lantern, at);
    plan.KeepFree(Art::Disc(24, 24, 13));
    plan.Scatter({Rocks}, 3, Art::Everywhere());
    return plan;
}
