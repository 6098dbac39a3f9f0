/*
 * Plays a siege through a whole game: packets from the server go in, and the tests look at
 * windows, characters, drawn pixels and the packets that the client sends back. Siege keeps the
 * state of the war, and much of it counts only between 75/113, which begins the war, and 75/119,
 * which ends it. Fight then puts the hero's guild on one side of castle 1. Reading what the server
 * heard also empties it, so each check sees only what came since the last one.
 */
#include "Siege/Siege.h"
#include "CashShop/CashShop.h"
#include "Interface/Dialogs/CHPBar.h"
#include "Play/Chat/Chat.h"
#include "Play/PlayController.h"
#include "Siege/CannonShotUI.h"
#include "Siege/CastleWindows.h"
#include "Siege/WarfarePointUI.h"
#include "TestScreen/HeroWorld.h"
#include "World/Landscape.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;

namespace {

constexpr int Field = 777, Own = 7, Other = 11;
// The hero starts three cells below the gate, so a y smaller than 126 means that he has passed it.
constexpr Cell Gate{131, 126}, BeforeGate{131, 129};

// The order of the members matters: the siege refers to the minimap, the talk and the items, and
// these use the tools of the game, so each must be made before the one that needs it.
struct SiegeTest : testing::Test {
    HeroWorld game{Field, BeforeGate};
    Minimap minimap{game.tools};
    Talk talk{game.tools};
    FightItems fightItems{game.tools};
    Siege siege{game.tools, minimap, talk, fightItems};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        game.hero().identity.guild = Own;
    }
    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    void BeginWar() { Says(PacketWriter{75, 113}.u16(1).u16(600)); }
    // The order of the guilds chooses the hero's side: (Own, Other) makes him a defender, (Other,
    // Own) an attacker.
    void Fight(int defender, int attacker) {
        Says(PacketWriter{75, 220}.u32(1).u32(defender).u32(attacker).upTo(94));
    }
    // The gate is sent as a list of one, between 13/1 and 13/3. State 2 shuts it and state 1 opens
    // it.
    void ShowGate(int state) {
        Says({13, 1});
        Says(PacketWriter{13, 2}.u32(2003).u32(Field).u32(Gate.x).u32(Gate.y).u8(state));
        Says({13, 3});
    }
    // The number becomes the low part of the character's id: 1 gives 0x90000001, and 11 ends in
    // 0x0B. Building the same number again replaces what stood there.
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
    // Clicks a character, and returns what the client sends.
    std::vector<PacketWriter> ClickAt(std::uint32_t id) {
        // The character needs a few steps to appear before its place on the screen can be read. It
        // must exist, as the result of the search isn't checked.
        game.Play(5);
        game.server.Heard();
        game.input.mouse = game.world.characters.find_char_index(id)->screen() + Point{0, -20};
        // The mouse rests on the character before the click, and afterwards the hero has time to
        // walk there.
        game.Play(2);
        game.input.world_target = game.input.mouse;
        game.Play(200);
        return game.server.Heard();
    }
    void Press(int window, const char* button) { game.screen.Click(window, button); }
};

// The window opens with the first castle ticked, as Cancel alone sends 1, 0, 0. Select3 adds the
// third, which gives 1, 0, 1. The second opening no longer knows that tick.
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
    Says(PacketWriter{75, 183}.u8(100).upTo(88)); // the server refuses
    EXPECT_FALSE(windows.IsShown(BangpaSiege::Id));
}

TEST_F(SiegeTest, TheLowerListNamesTheCastlesThatAreOpen) {
    Says(PacketWriter{75, 183}.upTo(8).u8(1).u8(1).upTo(
        88)); // the second and the third, both without an owner
    game.screen.Frame();
    const auto at = windows.GetWindow(BangpaSiege::Id)->area().origin();
    // Looks for pure white along one line of pixels through the text of a row: 208 below the
    // window's top for row 0, 231 for row 1 and 254 for row 2. The first castle isn't open and
    // leaves no gap, so the second stands in row 0.
    const auto names = [&](int row) {
        const auto line = game.screen.picture.row<std::uint32_t>(at.y + 202 + 23 * row + 6);
        return std::ranges::count(line, Bgr(0xFFFFFF).argb()) > 0;
    };
    EXPECT_TRUE(names(0) && names(1));
    EXPECT_FALSE(names(2));
}

TEST_F(SiegeTest, AWindowAboutCastlesTakesThePlaceOfTheLast) {
    const struct {
        int window;
        PacketWriter opens;
    } cases[] = {{BangpaSiege::Id, PacketWriter{75, 183}.upTo(88)},
                 {BangpaCastleDev::Id, PacketWriter{75, 191}.upTo(51)},
                 {BangpaSiegeView::Id, PacketWriter{75, 199}.upTo(10)}};
    int last = BangpaSiegeListView::Id;
    windows.ShowWindow(1, last);
    // Each opening must close the window before it. The exchange hands out the earlier window for
    // the check and keeps the new one for the next round.
    for (const auto& [window, opens] : cases) {
        Says(opens);
        EXPECT_TRUE(windows.IsShown(window));
        EXPECT_FALSE(windows.IsShown(std::exchange(last, window)));
    }
    windows.ShowWindow(1, BangpaSiegeListView::Id);
    EXPECT_FALSE(windows.IsShown(last));
}

TEST_F(SiegeTest, EachGuildIsListedOnce) {
    // Both guilds come twice, first with 5 present and then with 7. The second message updates the
    // entry instead of adding another.
    for (const int present : {5, 7})
        for (const char* guild : {"Bears", "Wolves"})
            Says(PacketWriter{75, 199}.u16(1).u8(0).u8(1).name(guild).u16(present).u16(50).u32(3));
    ASSERT_EQ(siege.guilds().size(), 2u);
    EXPECT_EQ(siege.guilds()[0].present, 7);
}

// The time of a battle may arrive before the war does. It is kept but reads as 0 until the war
// begins, and then shows nearly the whole 300 seconds. When the war ends it reads 0 again.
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
    // Returns the state after the key. The first press is refused because the board is still
    // empty; once 75/234 has put something on it, the key switches to and fro.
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

TEST_F(SiegeTest, TheScoreboardOpensBeneathTheShop) {
    CashShopData shop{game.tools};
    // The shop comes only after SetUp, so the windows are created once it is there.
    windows.CreateWindows();
    Says(PacketWriter{7, 2}.u8(1));
    BeginWar();
    EXPECT_TRUE(windows.IsShown(CashShop::Id));
    EXPECT_TRUE(windows.IsShown(WarfarePointUI::Id));
    const auto clocks = [this] {
        game.screen.picture.clear();
        game.places.draw.Run(DrawPlace::SiegeOverlay, RenderTarget{game.screen.picture});
        const auto row = game.screen.picture.row<std::uint32_t>(97);
        return std::ranges::any_of(row, [](std::uint32_t pixel) { return (pixel & 0xFFFFFF) != 0; });
    };
    // The scoreboard counts as shown, but its clocks must not be painted while the shop is open.
    EXPECT_FALSE(clocks());
    windows.ShowWindow(0, CashShop::Id);
    EXPECT_TRUE(clocks());
}

TEST_F(SiegeTest, AFightersMarkRisesWhenHeRushes) {
    BeginWar();
    Fight(Own, Other);
    char_type& hero = game.hero();
    // Finds the topmost line with the mark's red. Without a mark the search stops at 600, so if
    // neither action drew one the difference would be 0 and the test would fail.
    const auto heightOfMark = [&](int action) {
        hero.animation.action = action;
        auto& picture = game.screen.picture;
        picture.clear();
        game.places.character.Run(CharacterStretch::OverAll, RenderTarget{picture}, {nullptr, {}, &hero});
        int y = 0;
        const auto isRed = [](std::uint32_t pixel) { return (pixel & 0xFFFFFF) == 0xB80000; };
        while (y < 600 && std::ranges::none_of(picture.row<std::uint32_t>(y), isRed)) ++y;
        return y;
    };
    // Lines are counted downwards, so the rushing hero's mark has the smaller number.
    EXPECT_EQ(heightOfMark(Action::Standing) - heightOfMark(Action::Rushing), 24);
}

TEST_F(SiegeTest, ClicksGoThroughTheScoreboard) {
    BeginWar();
    game.screen.Frame();
    const Rect board = windows.GetWindow(WarfarePointUI::Id)->area();
    // Click returns false because the board didn't take the click. Its buttons still work, as the
    // next press shows.
    EXPECT_FALSE(game.screen.Click(board.origin() + Point{60, 60}));
    Press(WarfarePointUI::Id, "ToggleL");
    EXPECT_EQ(windows.GetWindow(WarfarePointUI::Id)->mode(), 2);
}

// A totem that opened the gauge closes it at 0. If the gauge was already open for somebody else,
// neither the totem's 0 nor the end of the war may close it.
TEST_F(SiegeTest, ATotemLeavesTheGaugeToABoss) {
    const auto totem = [this](int left) { Says(PacketWriter{75, 225}.u16(left)); };
    BeginWar();
    totem(60);
    EXPECT_TRUE(windows.IsShown(CHPBar::Id));
    totem(0);
    EXPECT_FALSE(windows.IsShown(CHPBar::Id));

    CHPBar::ShowRatio(game.ui, 1);
    totem(60);
    totem(0);
    Says({75, 119}); // the war ends
    EXPECT_TRUE(windows.IsShown(CHPBar::Id));
}

TEST_F(SiegeTest, AChallengeHasNoTimeInAWar) {
    Says(PacketWriter{75, 100}.text("Azure", 128));
    EXPECT_TRUE(windows.IsShown(WindowId::GuildFrontWin));
    BeginWar();
    EXPECT_FALSE(windows.IsShown(WindowId::GuildFrontWin));
    Says(PacketWriter{75, 100}.text("Azure", 128));
    // The war turns down the challenge that was still open, and the one that comes during the war
    // is turned down too, so 75/102 is sent twice.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 102}, PacketWriter{75, 102}));
}

// The hero stands in front of a bridge.
TEST_F(SiegeTest, NobodyWalksThroughAShutGate) {
    // Points to a cell three beyond the gate and tells how far the hero came. The second walk
    // starts where the first one ended.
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
    // The attack is asked for with the gate's number, 1, but the packet to the server carries
    // 35'801 instead.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 189}.u32(35'801).u8(0)));
    // The same packet that built the gate, now with 4 in its fifth byte, takes it away again.
    Says(PacketWriter{75, 140}.u8(1).u8(8).u16(0).u8(4).upTo(27)); // the gate was destroyed
    EXPECT_FALSE(game.world.characters.find_char_index(0x90000001));
}

// Defenders attack a castle's weapons, and all others use them.
TEST_F(SiegeTest, WeaponsAreForTheOtherSide) {
    constexpr Cell weapon{146, 140};
    // Returns the character's picture, or -1 if there is none with that id.
    const auto picture = [this](std::uint32_t id) {
        const char_type* object = game.world.characters.find_char_index(id);
        return object ? static_cast<int>(object->identity.pos) : -1;
    };
    Fight(Other, Own);
    // For an attacker the weapon gets an id without the top bit and picture 26 in place of 9.
    Build(11, 9, weapon);
    EXPECT_EQ(picture(0x1000000B), 26);
    Fight(Own, Other);
    // Sent again after the change of sides, the weapon must move to the id with the top bit and
    // keep picture 9. The usable one has to go, or both would stand on the same cell.
    Build(11, 9, weapon);
    EXPECT_EQ(picture(0x1000000B), -1);
    EXPECT_EQ(picture(0x9000000B), 9);
}

// Only attackers of the castle can strike totems.
TEST_F(SiegeTest, DefendersTalkToTotems) {
    constexpr std::uint32_t totem = 4801;
    constexpr int kind = 1995, picture = 755;
    // Gives the totem's picture a menu, so that there is something to talk about.
    game.data.profile.questMenus.push_back({picture, 0, 0, "Help"});
    BeginWar();
    for (const Cell at : {Cell{133, 131}, Cell{131, 127}, Cell{128, 130}}) {
        // The client adds 0x80000000 to the id of such a character, while packets carry the bare
        // 4801. The clicks therefore use the long id and the expected packets the short one.
        Says(HeroWorld::Npc(totem, kind, true, at));
        Fight(Own, Other);
        EXPECT_THAT(ClickAt(totem | 0x80000000), Contains(PacketWriter{85, 2}.u32(totem))) << at.x;
        Fight(Other, Own);
        EXPECT_THAT(ClickAt(totem | 0x80000000), Not(Contains(PacketWriter{85, 2}.u32(totem)))) << at.x;
    }
}

// After that the player sees the enemy's health.
TEST_F(SiegeTest, AnEnemyIsStruckWithAClick) {
    constexpr std::uint32_t other = 200;
    constexpr int blow = 1;
    Says(HeroWorld::Player(other, {133, 131}));
    game.world.characters.find_char_index(other)->identity.guild = Other;
    BeginWar();
    // War alone makes nobody an enemy: until the fight names both guilds, a click doesn't bring up
    // the other's health.
    ClickAt(other);
    EXPECT_NE(game.world.gauge.id, other);
    Fight(Own, Other);
    EXPECT_THAT(ClickAt(other), Contains(PacketWriter{22, 0}.u32(other).u8(3).u8(blow)));
    EXPECT_EQ(game.world.gauge.id, other);
}

TEST_F(SiegeTest, TheCannonShootsWhereThePlayerPoints) {
    constexpr int tiles = 3, side = 128;
    const int key = game.world.zones.current()->info().type;
    ByteWriter maps;
    maps.zeros(33).u32(1).u32(0).u32(0).i32(key).i32(0).i32(tiles).i32(tiles).i32(side).i32(side).u32(0);
    // The table's only entry has the type of the hero's zone as its key, and it has to be in the
    // folder before the interface is loaded.
    game.files.Write("data\\ext\\minimap_info.dat", maps);
    game.places.loading.Run(LoadingPlace::GameInterface);

    // The choice at the weapon only asks the server, with 75/186. The aiming window opens after
    // the server's 75/187 and the player's consent.
    game.services.Serve(NpcService::SiegeObject, {.npc = 4801, .picture = 755, .choice = 1});
    Says(PacketWriter{75, 187}.u8(1).u32(0));
    game.screen.Read();
    game.screen.Press(Key::Enter);
    ASSERT_TRUE(windows.IsShown(CannonShotUI::Id));
    const auto heard = game.server.Heard();
    EXPECT_THAT(heard, ElementsAre(PacketWriter{75, 186}.u32(4801)));

    // Without a target, Enter sends nothing and leaves the window open, so the player can still
    // aim.
    game.screen.Press(Key::Enter); // no target was chosen yet
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ(game.chat.lines[game.chat.lines.end() - 1].kind, LineKind::System) << "the player is told so";
    ASSERT_TRUE(windows.IsShown(CannonShotUI::Id));
    game.screen.Click(windows.GetWindow(CannonShotUI::Id)->area().origin() + Point{5 + 132, 24 + 200});
    game.screen.Press(Key::Enter);
    EXPECT_FALSE(windows.IsShown(CannonShotUI::Id));
    // The shot names the same weapon, 4801, that was asked for at the beginning, along with the
    // cell under the click.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{75, 188}.u32(4801).u16(49).u16(102)));
}

// The hero stays at the weapon until the shot is over, but not for ever if the server doesn't answer.
TEST_F(SiegeTest, AWeaponHoldsTheHeroForAWhile) {
    // With 0 it looks at once; otherwise the time passes first. Each call moves the clock on, so
    // the times of several calls add up.
    const auto isHeld = [this](Milliseconds after) {
        game.Pass(after);
        game.Frame();
        return game.ui.held.HoldsWorld();
    };
    constexpr Milliseconds minute = 60'000;
    Says({75, 224}); // too late: the war has ended
    EXPECT_FALSE(isHeld(minute));
    BeginWar();
    // The earlier 75/224 was a minute old when the war began and no longer counts. The one below
    // has only just come, so the next war still takes it up.
    EXPECT_FALSE(isHeld(0));
    Says({75, 119});
    Says({75, 224}); // too early: the server speaks about the war only now
    BeginWar();
    EXPECT_TRUE(isHeld(0));
    siege.weapon.Shoot({5, 5});
    // After a shot without an answer the hero is still held at 5 seconds, but free at 5 + 6 = 11.
    EXPECT_TRUE(isHeld(5'000));
    EXPECT_FALSE(isHeld(6'000));
    siege.weapon.Shoot({5, 5});
    // Once the server has answered, that limit is gone: the hero is held even after a minute,
    // until 75/223 lets him go.
    Says({75, 224});
    EXPECT_TRUE(isHeld(minute));
    Says({75, 223});
    EXPECT_FALSE(isHeld(0));
    // The end of the war and a change of zone must each free the hero and close the aiming window.
    for (const bool warEnds : {true, false}) {
        BeginWar();
        Says(PacketWriter{75, 187}.u8(1).u32(0));
        game.screen.Read();
        game.screen.Press(Key::Enter);
        Says({75, 224});
        EXPECT_TRUE(isHeld(0));
        EXPECT_TRUE(windows.IsShown(CannonShotUI::Id));
        if (warEnds)
            Says({75, 119});
        else
            game.landscape.ChangeZone(0);
        EXPECT_FALSE(isHeld(0));
        EXPECT_FALSE(windows.IsShown(CannonShotUI::Id));
    }
}

TEST_F(SiegeTest, ADeadHeroIsNoLongerAskedToHelpAtTheCannon) {
    BeginWar();
    Says(PacketWriter{75, 187}.u8(1).u32(0));
    ASSERT_TRUE(windows.IsShown(WindowId::SiegeSupportAgree));
    Says(PacketWriter{246, 0}.u32(1));
    // The question must vanish without counting as a yes, so the aiming window stays closed as
    // well.
    EXPECT_FALSE(windows.IsShown(WindowId::SiegeSupportAgree));
    EXPECT_FALSE(windows.IsShown(CannonShotUI::Id));
}

// The server names the owner for the first time while the hero is already aiming.
TEST_F(SiegeTest, OnlyThoseWhoLoseTheCastleLeaveItsWeapon) {
    const auto board = [this](int owner) {
        Says(PacketWriter{75, 229}.u32(1).u32(0).u32(owner).name("Azure").u16(60));
        return windows.IsShown(CannonShotUI::Id);
    };
    BeginWar();
    Fight(Own, Other);
    windows.ShowWindow(1, CannonShotUI::Id);
    // The first owner to be named takes the castle from nobody, so the window stays. When Other
    // follows Own, the hero's guild has lost the castle and the window closes.
    EXPECT_TRUE(board(Own));
    EXPECT_FALSE(board(Other));
}

TEST_F(SiegeTest, TheLogTellsWhatTheServerSaid) {
    RecordedLog log;
    siege.WriteTo([&]() -> XLog& { return log; }, [&]() -> XLog& { return log; });
    // The log counts castles from 0 here, so castle 2 appears as (1).
    Says(PacketWriter{75, 228}.u32(2).u8(3).u16(300));
    Says(PacketWriter{75, 195}.u16(2).u8(1).u8(1).u32(Own).name("Azure").u32(Other).name("Jade"));
    EXPECT_THAT(log.lines, ElementsAre(EndsWith("(1) battleStatus:3 remainSecond:300"),
                                       StartsWith("[ BangpaSiegeStatus HEADER - bangpa_count:2 add_flag:1 "),
                                       HasSubstr("data(0) 2 castle 1 1 - guild_id:7 guild_name:Azure"),
                                       HasSubstr("data(1) 2 castle 1 1 - guild_id:11 guild_name:Jade")));
    log.lines.clear();
    Fight(Own, Other);
    Says(PacketWriter{75, 226}.u32(9));
    Says(PacketWriter{75, 227}.u32(9));
    // A count of 6 is more than the 5 that are allowed. The log gets a complaint and the header,
    // but no line with data.
    Says(PacketWriter{75, 195}.u16(6).u8(1).u8(1));
    EXPECT_THAT(log.lines, ElementsAre(EndsWith("Initialize 방파성:1 ]"), HasSubstr("dwCastleID:1"),
                                       EndsWith("error 방파성:9 ]"), HasSubstr("bangpa_count : 6 <= 5"),
                                       StartsWith("[ BangpaSiegeStatus HEADER - bangpa_count:6")));
    log.lines.clear();
    BeginWar();
    Says(PacketWriter{75, 196}.u32(1).u32(23).upTo(30).u32(180).upTo(58));
    // The scores name an unknown id. Two frames are drawn to show that the log mentions it once
    // and not with each frame.
    game.screen.Frame();
    game.screen.Frame();
    EXPECT_THAT(log.lines, Contains("Not Find ID 23").Times(1));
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
    ASSERT_TRUE(game.world.items.Add(ItemContainer::Inventory, item));
    game.Play(2);
    const Cell at = game.hero().motion.cur;
    // The item is let go over the cell next to the hero, and the packet names the cell two to his
    // right.
    const Point beside = game.Find(at + Cell{1, 0});
    const auto drop = [&] {
        return game.places.drops.Offer(
            DropPlace::SiegeItems, Carried{1 + static_cast<int>(ItemContainer::Inventory), 0, 900}, beside);
    };
    game.server.Heard();
    EXPECT_TRUE(drop());
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{130, 21}.u32(900).u16(at.x + 2).u16(at.y).u32(1)));
    // Sending the request doesn't use up the item. The amount falls from 5 to 4 only when the
    // server confirms with 86/1.
    EXPECT_EQ(game.world.items.CountSerial(ItemContainer::Inventory, trap), 5);
    Says(PacketWriter{86, 1}.u32(HeroWorld::HeroId).u32(trap).upTo(18).u8(1).u8(0).u16(5).u16(5));
    EXPECT_EQ(game.world.items.CountSerial(ItemContainer::Inventory, trap), 4);
    game.screen.Click({765, 150}); // takes the item from the panel
    game.screen.Click(beside);
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(PacketWriter{130, 21}.u32(900).u16(at.x + 2).u16(at.y).u32(1)));
    Says(PacketWriter{86, 3}.u32(9).u8(1));
    // The drop still counts as taken although no packet leaves.
    EXPECT_TRUE(drop()); // siege items can't be dropped like others
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

// Clicks on the panel don't reach the world. When the hero leaves the castle, they do again.
TEST_F(SiegeTest, ThePanelOfItemsHasItsPlaceAfterEachArrival) {
    constexpr Point item{765, 150};
    // Clearing the rects takes away the panel's place, so a second arrival must claim it anew.
    // With a single round that would go unnoticed.
    for (int arrival = 0; arrival < 2; ++arrival) {
        BeginWar();
        Fight(Own, Other);
        game.Play(2);
        EXPECT_TRUE(game.ui.hit_window_rects(item));
        game.ui.rects.CloseAll();
        game.places.reset.Run(ResetPlace::Siege);
        EXPECT_FALSE(game.ui.hit_window_rects(item));
    }
}

// The flag is above the roof of the village's hall.
TEST(CastleFlagTest, TheOwnersFlagFliesOnBuildings) {
    constexpr int pieces = 4, pieceSize = 72;
    HeroWorld village{0, {9, 23}};
    Minimap minimap{village.tools};
    Talk talk{village.tools};
    FightItems fightItems{village.tools};
    // Nothing calls the siege by name, but it has to exist before the start so that it can answer
    // the packets and draw the flag.
    const Siege siege{village.tools, minimap, talk, fightItems};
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
    // The owner is already known here, so what differs later comes from the mark. The mark arrives
    // in four pieces of 72 bytes, under subs 88 to 91.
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
