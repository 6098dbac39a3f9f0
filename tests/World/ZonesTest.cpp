/*
 * Walks through the zones of the test world and draws them. The first test floods each zone from
 * the arrival of a portal and compares the areas it reached with those that exist, then checks the
 * portals in and out. The second places people in a zone, draws views around the hero and joins
 * them into one image.
 */
#include "TestWorld/Zones.h"
#include "Support/At.h"
#include "TestWorld/FilledWorld.h"
#include "TestWorld/Png.h"

#include <gmock/gmock.h>

namespace {

// The cells that a character can reach on foot.
std::vector<bool> Reach(const Zone& zone, Cell from) {
    const auto [columns, rows] = zone.size();
    std::vector<bool> reached(static_cast<std::size_t>(columns) * rows);
    std::vector<Cell> open{from};
    while (!open.empty()) {
        const Cell cell = open.back();
        open.pop_back();
        // The walkable test must come first: outside the zone it fails, which keeps the index
        // within the list. A cell may be pushed several times; the second visit ends here.
        if (!IsWalkable(zone.AreaOf(cell)) || At(reached, cell.y * columns + cell.x)) continue;
        At(reached, cell.y * columns + cell.x) = true;
        for (Cell way : {Cell{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) open.push_back(cell + way);
    }
    return reached;
}

TEST(ZonesTest, OneCanWalkFromTheArrivalToEveryAreaAndOut) {
    for (const TestZone& tried : TestZones()) {
        const int number = tried.number;
        const auto ways = TestWays();
        // The flood starts from the first portal that leads here; the arrivals of the other
        // portals are checked against it further down.
        const auto entrance = std::ranges::find(ways, number, &TestWay::to);
        if (entrance == ways.end()) continue; // no portal leads to this zone: the server takes players there
        FilledWorld village{number};
        const Zone& zone = *village.world.zones.current();
        const auto [columns, rows] = zone.size();
        const Point start = entrance->arrival;
        const auto reached = Reach(zone, {start.x, start.y});
        std::set<int> areas, all;
        for (int y = 0; y < rows; ++y)
            for (int x = 0; x < columns; ++x) {
                const auto mark = zone.AreaOf({x, y});
                // The right mark of a cell, at 2 * x + 1, must agree with the left one that AreaOf
                // reads.
                EXPECT_EQ(mark, zone.MarkAt({2 * x + 1, y})) << x << ", " << y;
                if (!IsWalkable(mark)) continue;
                all.insert(mark);
                if (At(reached, y * columns + x)) areas.insert(mark);
                EXPECT_TRUE(village.world.zones.AreaOf({x, y})) << "no name for " << int{mark};
            }
        // One reached cell is enough for an area to count, so a walled-off corner passes if its
        // area can be entered elsewhere.
        EXPECT_EQ(areas, all) << number;
        for (const auto& way : ways) {
            if (way.from == number) {
                EXPECT_TRUE(areas.contains(way.mark));
            }
            if (way.to != number) continue;
            const Cell arrival{way.arrival.x, way.arrival.y};
            EXPECT_TRUE(At(reached, arrival.y * columns + arrival.x));
            for (const auto& back : ways)
                if (back.from == number) {
                    // Someone who arrives mustn't stand on the mark of a portal that leads out, or
                    // the journey would go straight on.
                    EXPECT_NE(zone.AreaOf(arrival), back.mark);
                }
        }
    }
}

// Draws all zones onto one picture, for people to look at. It is saved beside the test
// programs.
TEST(ZonesTest, LookLikeThis) {
    constexpr int columns = 3;
    const struct {
        int zone;
        Cell hero;
    } views[] = {{0, {15, 36}},  {0, {15, 22}},  {0, {15, 65}},  {0, {29, 42}},  {1, {8, 62}},
                 {1, {17, 25}},  {1, {43, 30}},  {2, {12, 42}},  {3, {15, 36}},  {0, {14, 88}},
                 {0, {14, 106}}, {0, {12, 122}}, {0, {21, 132}}, {0, {52, 274}}, {0, {13, 74}}};
    const Size view = GameView.size();
    // Three columns by five rows hold exactly the fifteen views; a sixteenth needs another row.
    PixelBuffer all{{view.width * columns, view.height * 5}, PixelDepth::Rgb888};
    Point corner;
    std::optional<FilledWorld> zone;
    for (const auto& [number, at] : views) {
        // Neighbouring views of one zone share a world and its people. The list returns to zone 0
        // after zone 3, which builds that zone anew.
        if (!zone || zone->world.zones.number() != number) {
            zone.emplace(number);
            char_type& hero = zone->world.characters.Enter(zone->world.hero(), 1);
            Wear(hero, {.sprite = zone->sprites.get_hero_image(1)});
            // These are 150 tries, not 150 people: a draw that hits a cell nobody can walk on is
            // dropped.
            for (std::uint32_t i = 0; i < 150; ++i) {
                const Cell cell{zone->random.Below(zone->world.zones.current()->size().width),
                                zone->random.Below(zone->world.zones.current()->size().height)};
                const int who = number == 0 ? 9 + zone->random.Below(10) : 201 + zone->random.Below(4);
                if (IsWalkable(zone->world.zones.current()->AreaOf(cell)))
                    zone->Enter(i | NpcBit, cell, zone->sprites.get_npc_image(who), zone->random.Below(8));
            }
        }
        // The hero is moved for each view, as the world may be left over from the last one.
        zone->world.hero().motion.StandOn(at);
        zone->world.hero().animation.dir = 4;
        // Subtracting the hero's place on the screen from his cell's origin gives the view's
        // corner, so he appears at that place in each view.
        zone->Look(CellOrigin(at) - HeroOnScreen);
        for (int y = 0; y < view.height; ++y)
            std::ranges::copy(zone->picture.row<std::uint32_t>(y),
                              all.row<std::uint32_t>(corner.y + y).begin() + corner.x);
        corner.x += view.width;
        // After the third view x equals the full width, and the next view starts a new row at the
        // left.
        if (corner.x == all.size().width) corner = {0, corner.y + view.height};
    }
    // The program's own path comes from /proc, so this works on Linux and doesn't depend on the
    // working directory.
    WritePng(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "zones.png", all);
}

} // namespace
