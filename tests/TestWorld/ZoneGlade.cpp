// A glade for life skills: plants in three beds, rocks, trees, a pond and a field.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Zones.h"

using enum Thing;

ZonePlan PlanGlade() {
    constexpr PointF entrance{12, 46}, pond{44, 42};
    ZonePlan plan{{60, 60}, Area::Glade};
    // The beds get marks but no objects. They lie within the free block below, so nothing is
    // scattered on them either.
    plan.Mark({18, 14, 26, 20}, Area::Leaves);
    plan.Mark({28, 14, 36, 20}, Area::Mushrooms);
    plan.Mark({38, 14, 46, 20}, Area::Flowers);
    plan.Exit({10, 45, 14, 47}, Area::GladeToVillage);

    using enum Art::Terrain;
    plan.Paint(Earth, Art::Stroke(entrance.x, entrance.y, 32, 26, 3));
    plan.Paint(Earth, Art::Disc(entrance.x, entrance.y, 3.2f));
    plan.Paint(Earth, Art::Block(14, 30, 24, 38, 1)); // a field
    plan.Paint(Water, Art::Disc(pond.x, pond.y, 6));

    plan.KeepFree(Art::Disc(entrance.x + 4, entrance.y, 9));
    plan.KeepFree(Art::Block(8, 8, 50, 34));
    // Both blocks stop short of the reeds, which begin at 42 - 8 = 34 from above and at 44 - 8 =
    // 36 from the left.
    plan.KeepFree(Art::Block(8, 34, 34, 54));
    // The disc covers the pond too, but water is refused as a place, so the reeds stand around it.
    plan.Scatter({Reeds}, 2.4f, Art::Disc(pond.x, pond.y, 8));
    plan.Scatter({Pine, Oak, Maple, Bamboo}, 5, Art::Everywhere());
    plan.Scatter({Bush, Flowers}, 5, Art::Everywhere());
    return plan;
}
