/*
 * Marks cells of a small zone as exits and checks where FindPortals puts the portals. The marks
 * count only if info.exits lists them, and data.zones decides which get a portal.
 */
#include "SmallZone.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct PortalManagerTest : SmallZone {
    // Two neighbouring exits with different marks, and another one further away.
    void SetUp() override {
        info.exits[0] = 200;
        info.exits[1] = 201;
        // Right and bottom are exclusive: columns 2 to 5 and rows 4 to 5 have their middle at
        // (3.5, 4.5).
        Mark({2, 4, 6, 6}, 200);
        Mark({6, 4, 8, 5}, 201);
        Mark({14, 10, 16, 13}, 200);
    }
    std::vector<PointF> Places() { return FindPortals(Load(), data.zones); }
};

TEST_F(PortalManagerTest, EachGroupOfExitsHasOneForEachMark) {
    EXPECT_THAT(Places(),
                ElementsAre(PointF{3.5f + 7, 4.5f + 5}, PointF{6.5f + 7, 4 + 5}, PointF{14.5f + 7, 11 + 5}));
}

TEST_F(PortalManagerTest, TheZonesTableChoosesAndPlacesThem) {
    data.zones.portals[0][200] = {};
    data.zones.portalOption = 2;
    EXPECT_THAT(Places(), ElementsAre(PointF{6.5f + 7, 4 + 5}));

    data.zones.portalOption = 1;
    EXPECT_THAT(Places(), ElementsAre(PointF{3.5f + 7, 4.5f + 5}, PointF{14.5f + 7, 11 + 5}));
    // Both groups with mark 200 now share one portal, at (14, 13).
    data.zones.portals[0][200] = {.onePerAttribute = true, .fixedPosition = Point{3, 8}, .zOrderUp = false};
    EXPECT_THAT(Places(), ElementsAre(PointF{2 * 3 + 8, 8 + 5}));
    data.zones.portals.clear();
    EXPECT_THAT(Places(), IsEmpty());
}

TEST_F(PortalManagerTest, NoExitsNoPortals) {
    info.exits = {};
    EXPECT_THAT(Places(), IsEmpty());
}

} // namespace
