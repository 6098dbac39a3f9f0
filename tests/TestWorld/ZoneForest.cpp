// A forest with clearings. From the portal, one path leads past the lake to the boars, another one to the
// wolves, and a third one past a shrine and on.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/Zones.h"

using enum Thing;

namespace {

constexpr Size Map{120, 120};

constexpr PointF Portal{12, 60}, Fork{42, 62}, Lake{62, 72}, Boars{88, 92}, Wolves{86, 30}, Shrine{34, 28};

// Negative inside, like every region. The radius swings by 14 percent in three waves around the
// centre, so a radius of 8 runs from 6.88 to 9.12. Adding at.x turns the waves, which gives
// clearings at different places different outlines.
auto Clearing(PointF at, float radius) {
    return [=](float x, float y) {
        const auto turn = std::atan2(y - at.y, x - at.x);
        return std::hypot(x - at.x, y - at.y) - radius * (1 + 0.14f * std::sin(turn * 3 + at.x));
    };
}

// A slightly curved path.
auto Path(PointF from, PointF to) {
    // Bends the path by shifting the point that is tested, by at most 1.6 cells on each axis, and
    // not the line itself.
    return [=](float x, float y) {
        const auto bend = 1.6f * std::sin((x + y) / 7);
        return Art::Stroke(from.x, from.y, to.x, to.y, 3)(x + bend, y - bend);
    };
}

template <typename... Regions>
Region Outside(Regions... regions) {
    // The smallest value is negative as soon as one region contains the point, and the sign is
    // then turned around. With 5 and -2 the result is 2, so the point is not outside.
    return [=](float x, float y) { return -std::min({regions(x, y)...}); };
}

} // namespace

ZonePlan PlanForest() {
    ZonePlan plan{Map, Area::Forest};
    plan.Mark({72, 76, 106, 108}, Area::BoarSlope);
    plan.Mark({68, 14, 106, 46}, Area::WolfValley);
    plan.Exit({10, 59, 14, 61}, Area::ToVillage);
    plan.Exit({32, 19, 36, 21}, Area::ToValley);

    using enum Art::Terrain;
    // The way to the boars goes through (52, 82) because a straight line from the fork would run
    // into the lake.
    for (auto [from, to] : {std::pair{Portal, Fork},
                            {Fork, Wolves},
                            {Fork, PointF{52, 82}},
                            {PointF{52, 82}, Boars},
                            {PointF{30, 60}, Shrine}})
        plan.Paint(Earth, Path(from, to));
    plan.Paint(Earth, Clearing(Portal, 3.2f));
    plan.Paint(Earth, Clearing({90, 94}, 3));
    // Painted after the paths, since the last terrain painted at a point counts.
    plan.Paint(Water, Clearing(Lake, 8));
    plan.Paint(Paving, Art::Block(29, 17, 39, 31, 1));

    plan.Put(Gate, {34, 30});
    for (float x : {28.f, 40.f}) plan.Put(Lantern, {x, 32});
    plan.Put(Signpost, {44, 59.5f});
    for (float turn : {0.8f, 1.9f, 3.f, 4.1f, 5.3f}) // with a gap in the east
        plan.Put(Rocks, {Portal.x + 4.6f * std::cos(turn), Portal.y + 4.6f * std::sin(turn)});

    plan.KeepFree(Clearing(Portal + PointF{6, 5}, 9)); // no trees in front of a hero who arrives here
    plan.KeepFree(Clearing(Fork + PointF{0, 3}, 5));
    plan.KeepFree(Clearing(Shrine + PointF{0, 7}, 6));

    const auto lake = Clearing(Lake, 8), shore = Clearing(Lake, 10);
    // The larger of the two values is negative only within the shore and outside the lake, which
    // leaves a ring. Both outlines have the same centre and so the same waves, and the ring stays
    // about two cells wide.
    plan.Scatter({Reeds}, 2.2f, [=](float x, float y) { return std::max(shore(x, y), -lake(x, y)); });
    plan.Scatter({Willow}, 5, [=](float x, float y) { return std::max(shore(x, y) - 2, -shore(x, y)); });

    const auto open = Outside(Clearing(Portal, 7), Clearing(Lake, 13), Clearing(Boars, 13),
                              Clearing(Wolves, 13), Clearing(Shrine, 7), Clearing(Fork, 5));
    plan.Scatter({Bamboo}, 4, Clearing({24, 92}, 10));
    // Pine fills two of the four places in the list, which doubles its share. Each call only gets
    // the room that earlier ones left, so the order of these calls sets who comes first.
    plan.Scatter({Pine, Pine, Oak, Maple}, 4.4f, open);
    plan.Scatter({Rocks, Oak, Bush, Flowers}, 6, Art::Everywhere());
    plan.Scatter({Bush, Flowers, Flowers}, 5, Art::Everywhere());
    return plan;
}
