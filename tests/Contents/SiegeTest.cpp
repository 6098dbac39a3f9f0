#include "Siege/Siege.h"
#include "Siege/CannonShotUI.h"
#include "Siege/CastleWindows.h"
#include "Siege/WarfarePointUI.h"
#include "TestScreen/HeroWorld.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr int Field = 777, Own = 7, Other = 11;
constexpr Cell Gate{131, 126}, BeforeGate{131, 129};

struct SiegeTest : testing::Test {
    HeroWorld game{Field, BeforeGate};
    Minimap minimap{game.tools};
    Talk talk{game.tools};
    Siege siege{game.tools, minimap, talk};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        game.hero().identity.guild = Own;
    }
    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    void BeginWar() { Says(PacketWriter{75, 113}.u16(1).u16(600)); }
    void Fight(int defender, int attacker) {
        Says(PacketWriter{75, 220}.u32(1).u32(defender).u32(attacker).upTo(94));
    }
    void ShowGate(int state) {
        Says({13, 1});
        Says(PacketWriter{13, 2}.u32(2003).u32(Field).u32(Gate.x).u32(Gate.y).u8(state));
        Says({13, 3});
    }
    void Build(int number, int picture, Cell at) {
        Says(PacketWriter{75, 140}
                 .u8(number)
                 .u8(picture)
                 .u16(0)
                 .u8(0)
                 .u8(0)
                 .u16(Other)
                 .name("Gate")
                 .u8(1)
                 .u16(at.x)
                 .u16(at.y));
    }
    void Press(int window, const char* button) {
        game.screen.Frame();
        game.screen.Click(windows.GetWindow(window)->Button(button).area().origin() + Point{5, 5});
    }
};

TEST_F(SiegeTest, AGuildAppliesForTheCastlesThatItTicks) {
    Says(PacketWriter{75, 183}.u8(2).upTo(88));
    ASSERT_TRUE(windows.IsShown(BangpaSiege::Id));
    Press(BangpaSiege::Id, "Select3");
    Press(BangpaSiege::Id, "Ok");
    EXPECT_FALSE(windows.IsShown(BangpaSiege::Id));
    Says(PacketWriter{75, 183}.u8(0).upTo(88));
    Press(BangpaSiege::Id, "Cancel");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 184}.u8(1).u8(0).u8(1),
                                                 PacketWriter{75, 185}.u8(1).u8(0).u8(0)));
    Says(PacketWriter{75, 183}.u8(100).upTo(88)); // he may not
    EXPECT_FALSE(windows.IsShown(BangpaSiege::Id));
}

TEST_F(SiegeTest, ClocksRunOnlyWhileThereIsWar) {
    Says(PacketWriter{75, 228}.u32(1).u8(1).u16(300));
    const auto left = [this] { return siege.war().Left(siege.war().castles[0].battle.ends); };
    EXPECT_EQ(left(), 0);
    BeginWar();
    EXPECT_TRUE(windows.IsShown(WarfarePointUI::Id));
    EXPECT_GT(left(), 290);
    Says({75, 119});
    EXPECT_EQ(left(), 0);
    EXPECT_FALSE(windows.IsShown(WarfarePointUI::Id));
}

TEST_F(SiegeTest, TheScoreboardGrowsWhileThereIsSomethingOnIt) {
    const auto press = [this] {
        game.input.key_ctrl = true;
        game.screen.Press(Key::Backquote);
        return siege.war().allRows;
    };
    BeginWar();
    Fight(Own, Other);
    EXPECT_FALSE(press());
    Says(PacketWriter{75, 234}.u32(1).name("Azure").upTo(70).u32(180).upTo(98));
    EXPECT_TRUE(press());
    EXPECT_FALSE(press());
}

TEST_F(SiegeTest, AChallengeHasNoTimeInAWar) {
    Says(PacketWriter{75, 100}.text("Azure", 128));
    EXPECT_TRUE(windows.IsShown(WindowId::GuildFrontWin));
    BeginWar();
    EXPECT_FALSE(windows.IsShown(WindowId::GuildFrontWin));
    Says(PacketWriter{75, 100}.text("Azure", 128));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 102}, PacketWriter{75, 102}));
}

// He stands before one of its bridges.
TEST_F(SiegeTest, NobodyWalksThroughAShutGate) {
    const auto walk = [this] {
        game.Click({131, 123});
        game.Play(300);
        return game.hero().motion.at.y;
    };
    ShowGate(2);
    EXPECT_GT(walk(), Gate.y);
    ShowGate(1);
    EXPECT_LT(walk(), Gate.y);
}

TEST_F(SiegeTest, GatesAreStruckByTheirPlaceInTheField) {
    Fight(Other, Own);
    Build(1, 8, Gate);
    const char_type* gate = game.world.characters.find_char_index(0x90000001);
    ASSERT_TRUE(gate);
    game.controller.attack.SendCharAttackNpc(1, AttackUse::Monster);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 189}.u32(35'801).u8(0)));
    Says(PacketWriter{75, 140}.u8(1).u8(8).u16(0).u8(4).upTo(27)); // it is gone
    EXPECT_FALSE(game.world.characters.find_char_index(0x90000001));
}

// Whoever defends the castle strikes its weapons, all others use them.
TEST_F(SiegeTest, WeaponsAreForTheOtherSide) {
    constexpr Cell weapon{146, 140};
    const auto picture = [this](std::uint32_t id) {
        const char_type* object = game.world.characters.find_char_index(id);
        return object ? static_cast<int>(object->identity.pos) : -1;
    };
    Fight(Other, Own);
    Build(11, 9, weapon);
    EXPECT_EQ(picture(0x1000000B), 26);
    Fight(Own, Other);
    Build(11, 9, weapon);
    EXPECT_EQ(picture(0x1000000B), -1);
    EXPECT_EQ(picture(0x9000000B), 9);
}

TEST_F(SiegeTest, TheCannonShootsWhereThePlayerPoints) {
    game.services.Serve(NpcService::SiegeObject, {.npc = 4801, .picture = 755, .choice = 1});
    Says(PacketWriter{75, 187}.u8(1).u32(0));
    game.screen.Press(Key::Enter);
    ASSERT_TRUE(windows.IsShown(CannonShotUI::Id));
    const auto heard = game.server.Heard();
    EXPECT_THAT(heard, ElementsAre(PacketWriter{75, 186}.u32(4801)));

    Press(CannonShotUI::Id, "Ok"); // at nothing yet
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    ASSERT_TRUE(windows.IsShown(CannonShotUI::Id));
    Says({75, 223});
}

TEST_F(SiegeTest, SiegeItemsAreLaidDownOncePerCooldown) {
    constexpr std::uint32_t trap = 42'971;
    BeginWar();
    Fight(Own, Other);
    equip_data item;
    item.id = 900;
    item.serial = trap;
    item.amount = 5;
    item.type = 12;
    ASSERT_TRUE(game.world.items.Add(ItemPlace::Inventory, item));
    game.Play(2);
    const Cell at = game.hero().motion.cur;
    const Point beside = game.Find(at + Cell{1, 0});
    const auto drop = [&] {
        return game.places.drops.Offer(DropPlace::SiegeItems,
                                       Carried{1 + static_cast<int>(ItemPlace::Inventory), 0, 900}, beside);
    };
    game.server.Heard();
    EXPECT_TRUE(drop());
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{130, 21}.u32(900).u16(at.x + 2).u16(at.y).u32(1)));
    EXPECT_EQ(game.world.items.CountSerial(ItemPlace::Inventory, trap), 5);
    Says(PacketWriter{86, 1}.u32(HeroWorld::HeroId).u32(trap).upTo(18).u8(1).u8(0).u16(5).u16(5));
    EXPECT_EQ(game.world.items.CountSerial(ItemPlace::Inventory, trap), 4);
    game.screen.Click({765, 150}); // from the panel
    game.screen.Click(beside);
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{130, 21}.u32(900).u16(at.x + 2).u16(at.y).u32(1)));
    Says(PacketWriter{86, 3}.u32(9).u8(1));
    EXPECT_TRUE(drop()); // it never lies about like other things
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

// Over the roof of the village's hall.
TEST(CastleFlagTest, TheOwnersFlagFliesOnBuildings) {
    constexpr int pieces = 4, pieceSize = 72;
    HeroWorld village{0, {9, 23}};
    Minimap minimap{village.tools};
    Talk talk{village.tools};
    const Siege siege{village.tools, minimap, talk};
    village.Start();
    const auto look = [&village] {
        village.Render();
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < GameView.bottom; ++y) {
            const auto row = village.screen.picture.row<std::uint32_t>(y);
            pixels.insert(pixels.end(), row.begin(), row.end());
        }
        return pixels;
    };
    village.server.Says(PacketWriter{75, 163}.u32(Own).upTo(21));
    const auto before = look();
    for (int piece = 0; piece < pieces; ++piece) {
        PacketWriter mark{75, 88 + piece};
        mark.u16(Own);
        for (int i = 0; i < pieceSize; ++i) mark.u8(0x55);
        village.server.Says(mark);
    }
    EXPECT_NE(look(), before);
}

} // namespace
