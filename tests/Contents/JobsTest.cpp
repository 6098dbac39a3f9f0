/*
 * Tests the ChangeJobs window in two uses: learning another class from a master and looking
 * through rankings. A click sends a question, and the window or the hero changes when the test
 * plays the server's answer with Says. Clicks name a button by pattern and number, so "Class%d"
 * with 2 is Class2.
 */
#include "Jobs/Jobs.h"
#include "Play/NpcServices.h"
#include "TestScreen/TestGame.h"
#include "WindowOrders/WindowOrders.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Window = WindowId::ChangeJobs;

struct JobsTest : testing::Test {
    TestGame game;
    Jobs jobs{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.world.own.user_id = 5;
        // The hero enters under the same id as own.user_id, 5.
        game.world.characters.Enter(game.world.hero(), 5).identity.plain_name = "Mei";
        game.Start();
    }
    void Open(int mode) {
        game.server.Says(PacketWriter{175, 2}.u16(Window).u16(mode));
        game.screen.Frame();
    }
    void Click(const char* button, int number) {
        game.screen.Click(Window, button, number);
        game.screen.Frame();
    }
    // No test names it, but it has to exist for the server's order in Open to show the window.
    WindowOrders orders{game.tools};
};

TEST_F(JobsTest, TheMasterTeachesAnotherCalling) {
    equip_data sword;
    sword.type = ItemType::Weapon;
    sword.id = 7;
    sword.amount = 1;
    (void)game.world.items.Put({ItemContainer::Worn, 4}, sword);
    game.services.Serve(NpcService::ChangeJob, {});
    game.screen.Frame();
    Click("Class%d", 2);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{202, 0}.u8(2)));
    EXPECT_TRUE(windows.IsShown(Window)) << "the server may refuse";

    // The answer carries the class and the step. Only now does the window close, and the sword
    // moves from Worn 4 to the first inventory slot.
    game.server.Says(PacketWriter{202, 0}.u8(2).u8(3));
    EXPECT_EQ(game.world.hero().identity.cls, 2);
    EXPECT_EQ(game.world.hero().identity.step, 3);
    EXPECT_FALSE(windows.IsShown(Window));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{130, 2}.u32(7)))
        << "the new class can't use the sword";
    EXPECT_EQ(game.world.items[ItemContainer::Inventory][0].id, 7);
}

TEST_F(JobsTest, ARankingShowsWhoIsInItNow) {
    Open(3);
    const auto rank = [this](int row, int value, const char* name) {
        game.server.Says(PacketWriter{204, 0}.u8(1).u8(row).u16(value).name(name));
    };
    Click("Rank%d", 9);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{204, 0}.u8(9)));
    rank(1, 90, "Li");
    // A value below zero must not keep the row out, so two rows are expected.
    rank(2, -3, "Mei");
    game.screen.Frame();
    EXPECT_EQ(game.world.own.ranking.size(), 2u);
    // The old rows have to go with the click, before an answer comes, because an empty ranking
    // might bring no rows to replace them.
    Click("Rank%d", 1);
    EXPECT_THAT(game.world.own.ranking, IsEmpty()) << "nobody may be in the next one";
}

TEST_F(JobsTest, EveryRankingIsMarkedInTheSameWay) {
    // A point on the edge of a ranking's button.
    const auto look = [this](int ranking) {
        game.Render();
        // Three buttons stand in a row, 68 apart, and rows are 24 apart. Ranking 9 is column 2,
        // row 2, so its point is 47 + 136 = 183 and 42 + 48 = 90.
        const Point at = Point{47, 42} + Point{68 * ((ranking - 1) % 3), 24 * ((ranking - 1) / 3)};
        return game.screen.picture.row<std::uint32_t>(at.y)[static_cast<std::size_t>(at.x)];
    };
    Open(3);
    const auto plain = look(1);
    Click("Rank%d", 1);
    const auto marked = look(1);
    EXPECT_NE(marked, plain);
    Click("Rank%d", 9);
    EXPECT_EQ(look(9), marked);
    EXPECT_EQ(look(1), plain);
}

} // namespace
