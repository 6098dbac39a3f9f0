/*
 * Leads a hero through battles by feeding packets of group 174 to a whole test game, then checks
 * which windows are open, what the client sends and whom the hero may strike. Tell moves a battle
 * from one phase to the next, while Press and the frame calls let simulated time pass. Heard
 * returns what was sent and empties its record, so a call whose result is unused discards the
 * traffic of earlier steps. The battle depends on the items, party and shopping objects, which
 * therefore live beside it in the fixture.
 */
#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "BattleOfTheWarrior/BattleWindows.h"
#include "BattleOfTheWarrior/CBOTW_UIEnter.h"
#include "BattleOfTheWarrior/CBOTW_UILoading.h"
#include "BattleOfTheWarrior/CBOTW_UIPlay.h"
#include "BattleOfTheWarrior/CBOTW_UIRank.h"
#include "BattleOfTheWarrior/CShortCutUI.h"
#include "CashShop/CashShop.h"
#include "Interface/Dialogs/CTextListBox.h"
#include "Interface/Dialogs/CTimerBox.h"
#include "TestScreen/HeroWorld.h"
#include "World/DrawObjects.h"
#include "World/Landscape.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// These values are sent as a byte by Tell, so their numbers matter: Begins is 0, TruceEnds 2,
// Result 3, Waits 4 and Truce 5. A new entry in the middle would shift those after it.
enum News { Begins, TruceEnds = 2, Result, Waits, Truce };

// Members are constructed from top to bottom and destroyed in reverse, so battle has to stay below
// the objects it is built from.
struct BattleTest : testing::Test {
    HeroWorld game{0, {16, 47}};
    FightItems items{game.tools};
    Party party{game.tools};
    Shopping shopping{game.tools};
    BattleOfTheWarrior battle{game.tools, items, party, shopping};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    // The number comes first and the kind of news after the padding. For Result the number isn't a
    // time but the points: Tell(Result, 70) leads to result().points being 70.
    void Tell(News news, int seconds = 30) {
        Says(PacketWriter{174, 4}.u32(static_cast<unsigned>(seconds)).upTo(13).u8(news));
    }
    void Press(int window, const char* button, int number = 0) {
        // Each press lets 1.5 seconds go by before the click, which counts towards any time limit
        // a test is measuring.
        for (int frame = 0; frame < 3; ++frame) game.screen.Frame(500);
        game.screen.Click(window, button, number);
    }
    // Asks one of two rules. With Ctrl held, an accepted offer at Forbidden means that the blow is
    // ruled out, hence the negation; without Ctrl, an accepted offer at Arena means that it is
    // allowed. The Ctrl state stays set after the call.
    bool MayStrike(bool insists = false) {
        game.input.key_ctrl = insists;
        auto& rules = game.places.attackRules;
        return insists ? !rules.Offer(AttackRulePlace::Forbidden) : rules.Offer(AttackRulePlace::Arena);
    }
    void Companion(int id) {
        Says(PacketWriter{43, 57}.u32(static_cast<unsigned>(id)).name("twelve bytes").u32(3).u32(1));
    }
    // Puts an item for the shortcut bar into the bag.
    void Give(int slot, std::uint32_t serial) {
        equip_data thing;
        // The id differs from the serial on purpose, so a test notices when the two are mixed up:
        // using an item sends its id, while a cooldown names its serial.
        thing.id = static_cast<std::int32_t>(serial) + 1;
        thing.serial = serial;
        thing.special = true;
        game.Give(slot, thing);
    }
    // Slots lie below each other, 42 pixels apart: slot 2 is 20 + 84 = 104 pixels below the
    // window's top. The origin is read on each call because the bar can move. The window must
    // exist.
    Point SlotAt(int slot) {
        const auto bar = windows.GetWindow(CShortCutUI::Id);
        return bar->area().origin() + Point{20, 20 + 42 * slot};
    }
    void PutOnBar(int item, int slot) {
        const auto target = windows.ButtonAt(SlotAt(slot));
        // A failed ASSERT leaves only this helper; the calling test goes on.
        ASSERT_TRUE(target && target->onDrop);
        const auto& thing = At(game.world.items[ItemContainer::Inventory], item);
        // Calls the drop handler directly instead of dragging with the mouse. The source is the
        // container's number plus one, as in the smoke test's bottle.
        target->onDrop(Carried{1 + static_cast<int>(ItemContainer::Inventory), item, thing.id});
    }
};

TEST_F(BattleTest, TheRoadFromTheChoiceToTheWayOut) {
    Says(PacketWriter{174, 14}.u8(4));
    Says(PacketWriter{174, 2}.u8(4).u8(0).u8(0).u8(1).u16(2).u16(3).u32(5).u32(1000));
    ASSERT_TRUE(windows.IsShown(CBOTW_UIEnter::Id));
    // Choosing only selects; the window stays open and nothing is final until OK is pressed.
    Press(CBOTW_UIEnter::Id, "SElect%d", 2);
    EXPECT_TRUE(windows.IsShown(CBOTW_UIEnter::Id));
    Press(CBOTW_UIEnter::Id, "OK");
    EXPECT_FALSE(windows.IsShown(CBOTW_UIEnter::Id));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{174, 1}.u8(5), PacketWriter{174, 3}.u8(5)));

    // Waiting shows the countdown, but the battle doesn't run yet.
    Tell(Waits);
    EXPECT_FALSE(battle.runs());
    EXPECT_TRUE(windows.IsShown(CTimerBox::Id));
    Tell(Truce);
    EXPECT_EQ(game.world.ask.contest(), Contest::BattleOfTheWarrior);
    EXPECT_FALSE(MayStrike(true)) << "not even while holding Ctrl";
    // Begins doesn't lift a truce that was announced before it; only TruceEnds does.
    Tell(Begins);
    EXPECT_FALSE(MayStrike(true)) << "the truce goes on";
    Tell(TruceEnds);
    EXPECT_TRUE(MayStrike(true));
    Says(PacketWriter{174, 7}.u32(3).u32(1).u32(250));
    EXPECT_THAT(battle.figures(), ElementsAre(3, 1, 250));
    Press(CBOTW_UIPlay::Id, "Up");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 54}));

    Tell(Result, 70);
    EXPECT_EQ(battle.result().points, 70);
    EXPECT_TRUE(windows.IsShown(CTimerBox::Id)) << "until the hero has left";
    // Nothing is sent within 4.9 seconds of the result. By 11.1 seconds exactly one request has
    // gone out, so it isn't repeated while the server is silent.
    game.screen.Frame(4900);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.screen.Frame(200);
    game.screen.Frame(6000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{174, 5}));
    Says({174, 6});
    for (const int id : {CBOTW_UIPlay::Id, CShortCutUI::Id, CBOTW_UIParty::Id, CTimerBox::Id})
        EXPECT_FALSE(windows.IsShown(id)) << id;
}

TEST_F(BattleTest, ABattleBeginsAndEndsWhereverThePlayerIs) {
    CashShopData shop{game.tools};
    windows.CreateWindows();
    // Opens the shop again before each phase, so that every piece of news meets a player who is
    // busy elsewhere.
    const auto shops = [&] {
        Says(PacketWriter{7, 2}.u8(1));
        return windows.IsShown(CashShop::Id);
    };
    ASSERT_TRUE(shops());
    Tell(Waits);
    EXPECT_TRUE(windows.IsShown(CashShop::Id)) << "there is time until it begins";
    // The battle starts here although Begins never came: a client that missed it still gets all
    // the battle's windows.
    Tell(TruceEnds);
    EXPECT_FALSE(windows.IsShown(CashShop::Id));
    for (const int id : {CBOTW_UIPlay::Id, CShortCutUI::Id, CTimerBox::Id})
        EXPECT_TRUE(windows.IsShown(id)) << id;
    ASSERT_TRUE(shops());
    Tell(Result);
    EXPECT_TRUE(windows.IsShown(CBOTW_UIEnd::Id)) << "only this window leads out";
    ASSERT_TRUE(shops());
    Says(PacketWriter{174, 16}.u32(1).u32(300));
    EXPECT_TRUE(windows.IsShown(CTextListBox::Id)) << "beside the result";
    Says({174, 6});
    EXPECT_FALSE(battle.runs());
    // The result window isn't in this list because it stays open after the exit, as
    // TheResultStaysWhenEverybodyIsLedOut checks.
    for (const int id : {CBOTW_UIPlay::Id, CShortCutUI::Id, CTimerBox::Id, CTextListBox::Id})
        EXPECT_FALSE(windows.IsShown(id)) << id;
}

TEST_F(BattleTest, WhatComesAfterTheEndIsTooLate) {
    Tell(Truce);
    Says({174, 6});
    EXPECT_TRUE(MayStrike(true)) << "the truce has ended with it";
    // Figures and companions that were still on their way must not bring the finished battle back
    // to life.
    Says(PacketWriter{174, 7}.u32(1).u32(1).u32(1));
    Companion(7);
    const auto listsTheBest = [this] {
        Says(PacketWriter{174, 16}.u32(1).u32(300));
        return windows.IsShown(CTextListBox::Id);
    };
    EXPECT_FALSE(listsTheBest()) << "nothing would close the list";
    EXPECT_FALSE(battle.runs());
    EXPECT_FALSE(windows.IsShown(CBOTW_UIParty::Id));
    Tell(Begins);
    EXPECT_TRUE(battle.runs());
    EXPECT_TRUE(listsTheBest());
}

TEST_F(BattleTest, TheResultStaysWhenEverybodyIsLedOut) {
    Tell(Begins);
    Says(PacketWriter{174, 7}.u32(3).u32(1).u32(250));
    Tell(Result, 70);
    Says({174, 6});
    EXPECT_TRUE(windows.IsShown(CBOTW_UIEnd::Id));
    EXPECT_THAT(battle.result().figures, ElementsAre(3, 1, 250));

    // After Enter, figures alone open the play window. Without it, figures that follow an exit
    // don't make a battle run.
    battle.Enter();
    Says(PacketWriter{174, 7}.u32(0).u32(0).u32(300));
    EXPECT_THAT(battle.figures(), ElementsAre(0, 0, 300)) << "the next battle's can come before it begins";
    EXPECT_TRUE(windows.IsShown(CBOTW_UIPlay::Id));
}

// Players are only enemies in the battle's own zone, and a hero who is taken out of it has left the battle.
TEST_F(BattleTest, EnemiesAreInTheArena) {
    Tell(Begins);
    EXPECT_FALSE(MayStrike());
    const auto isDrawn = [this] {
        // A new list is built on each call, and the hero is looked up by address.
        DrawObjectBuffer list;
        build_draw_list(list, game.world);
        return list.Find(&game.hero()) != nullptr;
    };
    EXPECT_TRUE(isDrawn());
    // Zone 99 is the arena: only there does MayStrike() hold without Ctrl. The loading picture
    // hides the characters but doesn't forbid blows.
    game.landscape.ChangeZone(99);
    EXPECT_TRUE(windows.IsShown(CBOTW_UILoading::Id));
    EXPECT_FALSE(isDrawn()) << "nobody stands beside the picture";
    EXPECT_TRUE(MayStrike());
    // 80 frames of 40 ms make 3.2 seconds, by which time the picture has gone.
    for (int frame = 0; frame < 80; ++frame) game.screen.Frame(40);
    EXPECT_FALSE(windows.IsShown(CBOTW_UILoading::Id));
    EXPECT_TRUE(isDrawn());
    // Leaving the zone ends the battle by itself, without the server's packet 174, 6.
    game.landscape.ChangeZone(0);
    EXPECT_FALSE(battle.runs());
    EXPECT_FALSE(MayStrike());
}

TEST_F(BattleTest, TwoInvitationsGetOneAnswer) {
    Tell(Begins);
    Says({43, 55});
    ASSERT_TRUE(windows.IsShown(WindowId::PartyAgree));
    // The second invitation closes the question, and a single refusal, 43, 53, answers both.
    // Accepting sends 43, 52.
    Says({43, 55});
    EXPECT_FALSE(windows.IsShown(WindowId::PartyAgree));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 53}));
    Says({43, 55});
    EXPECT_TRUE(windows.IsShown(WindowId::PartyAgree)) << "it may be another companion";
    game.Pass(5000);
    game.screen.Answer(WindowId::PartyAgree, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 52}));
}

// While the player is choosing a battle, other invitations are refused.
TEST_F(BattleTest, OtherInvitationsAreRefusedWhileChoosing) {
    const auto invite = [this] {
        Says(PacketWriter{43, 33}.text("Li Wei", 13));
        return windows.IsShown(WindowId::PartyAgree);
    };
    Says(PacketWriter{174, 15}.u8(0).text("Come!", 6));
    EXPECT_FALSE(invite());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{43, 22}));
    // Hiding the window ends the choice, so the next invitation is shown again instead of being
    // refused.
    windows.ShowWindow(0, CBOTW_UIEnter::Id);
    game.Pass(5000);
    EXPECT_TRUE(invite());
}

TEST_F(BattleTest, TheBarUsesThingsOutOfTheBag) {
    constexpr std::uint32_t stone = 36'001, pill = 36'004;
    Give(0, stone);
    Give(1, pill);
    Tell(Truce);
    game.screen.Frame();
    // A slot only refers to the item: the stone stays in the bag, and the bar can be filled during
    // the truce although it can't be used until the truce ends.
    PutOnBar(0, 0);
    PutOnBar(1, 2);
    EXPECT_EQ(game.world.items.CountSerial(ItemContainer::Inventory, stone), 1);
    game.screen.Click(SlotAt(2));
    EXPECT_THAT(game.server.Heard(), IsEmpty()) << "the bar is locked";
    Tell(TruceEnds);
    game.screen.Click(SlotAt(2));
    EXPECT_THAT(game.server.Heard(), testing::SizeIs(1));

    // Takes the stone in hand with a click or with Ctrl and 1, and tells whether the hero now
    // carries it. Ctrl is released before the check, so it plays no part in the frames that
    // follow.
    const auto throwStone = [this](bool byKey) {
        game.input.key_ctrl = byKey;
        if (byKey)
            game.screen.Press(Key::Digit1);
        else
            game.screen.Click(SlotAt(0));
        game.input.key_ctrl = false;
        return items.Carries(stone + 1);
    };
    EXPECT_TRUE(throwStone(false));
    game.Frame(3100);
    EXPECT_FALSE(items.Carries(stone + 1)) << "after a click the player has three seconds";
    EXPECT_TRUE(throwStone(true));
    game.Frame(3100);
    // Taken by key, the stone is still in hand after 3.1 seconds, when a click's choice has
    // already lapsed.
    EXPECT_TRUE(items.Carries(stone + 1));
    Says(HeroWorld::Player(7, game.hero().motion.at + Cell{1, 0}));
    const char_type* enemy = game.world.characters.find_char_index(7);
    ASSERT_TRUE(enemy);
    EXPECT_EQ(enemy->identity.label, "") << "players have no names in a battle";
    game.Play(2);
    // The pointed character is set directly, so the click can land anywhere on the world. What is
    // sent names the item's id first and then the target.
    game.world.view.pointed = enemy;
    game.server.Heard();
    game.screen.Click({200, 200});
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{130, 70}.u32(stone + 1).u32(7)));

    Says(PacketWriter{86, 5}.u32(stone).u32(9));
    EXPECT_FALSE(throwStone(false));
    // Neither a right press on the slot nor dropping the stone there again cuts the cooldown
    // short.
    EXPECT_TRUE(
        game.places.rightPress.Offer(RightPressPlace::Shortcuts, {MouseInput::Kind::Press, SlotAt(0)}));
    PutOnBar(0, 0);
    EXPECT_FALSE(throwStone(false)) << "the cooldown belongs to the item";
}

// The player fills it out of the bag, so it moves to the other side.
TEST_F(BattleTest, TheBarLiesBesideTheBagAndOverTheBattlesOwnWindows) {
    const auto add = [this](int id, Position at, Size size) {
        windows.AddWindow(std::make_shared<window>(game.ui, WindowData{.id = id, .at = at, .size = size}));
        windows.ShowWindow(1, id);
    };
    Tell(Begins);
    // The bag covers x from 560 to 800, which makes the bar go to its other side.
    add(WindowId::Inventory, {560, 100}, {240, 350});
    Companion(7);
    Says(PacketWriter{174, 16}.u32(5));
    game.screen.Frame();
    for (int frame = 0; frame < 3; ++frame) game.screen.Frame(1000);
    // ButtonAt would find no drop target where another window covers a slot, so this proves that
    // all five can be reached while the party and ranking packets have been handled.
    for (int slot = 0; slot < 5; ++slot) {
        const auto target = windows.ButtonAt(SlotAt(slot));
        EXPECT_TRUE(target && target->onDrop) << slot;
    }
    add(WindowId::HelpBook, {0, 0}, {400, 400});
    game.screen.Frame();
    const auto hidden = windows.ButtonAt(SlotAt(0));
    EXPECT_FALSE(hidden && hidden->onDrop) << "nothing lies over what the player reads";
}

TEST_F(BattleTest, SmokeIsOnlyLaidDownInABattle) {
    constexpr std::uint32_t smoke = 36'002;
    Give(0, smoke);
    game.Play(2);
    const Cell at = game.hero().motion.cur;
    const Carried bottle{1 + static_cast<int>(ItemContainer::Inventory), 0, smoke + 1};
    const auto drop = [&] {
        // The offer is accepted outside a battle too. That keeps the bottle from being dropped as
        // an ordinary item, although nothing is sent.
        EXPECT_TRUE(game.places.drops.Offer(DropPlace::SiegeItems, bottle, game.Find(at + Cell{1, 0})))
            << "it can't be dropped like other things";
        return game.server.Heard();
    };
    game.server.Heard();
    EXPECT_THAT(drop(), IsEmpty());
    Tell(Begins);
    game.server.Heard();
    // The smoke goes two cells from the hero although the drop points at the neighbouring cell:
    // for a hero at x 16, the drop is at 17 and 18 is sent.
    EXPECT_THAT(drop(), ElementsAre(PacketWriter{130, 21}.u32(smoke + 1).u16(at.x + 2).u16(at.y).u32(1)));
}

TEST_F(BattleTest, TheNextHeroDoesntWaitForTheItemsOfThisOne) {
    constexpr std::uint32_t pill = 36'004;
    Give(0, pill);
    // The first round puts the pill on a long cooldown, which swallows the click. The second uses
    // the same pill without one, so it only sends something if the reset has cleared the cooldown.
    for (const bool waits : {true, false}) {
        Tell(Begins);
        game.screen.Frame();
        PutOnBar(0, 0);
        if (waits) Says(PacketWriter{86, 5}.u32(pill).u32(900));
        game.server.Heard();
        game.screen.Click(SlotAt(0));
        EXPECT_EQ(game.server.Heard().empty(), waits);
        game.places.reset.Run(ResetPlace::Arenas);
    }
}

TEST_F(BattleTest, TheHerosOwnRowComesAfterThoseThatWereAnnounced) {
    Says(PacketWriter{174, 10}.u32(77));
    ASSERT_TRUE(windows.IsShown(CBOTW_UIRank::Id));
    Press(CBOTW_UIRank::Id, "Page::%d", 1);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{174, 11}));
    Says(PacketWriter{174, 12}.u32(2).text("First", 100).text("Second", 7));
    // Two rows were announced, so rows 0 and 1 fill the list. Rows 2 and 3 are both taken as the
    // hero's own, the later replacing the earlier: 102 gives way to 103.
    for (int row = 0; row < 4; ++row)
        Says(PacketWriter{174, 13}.name("Mei").u32(1).u32(2).u32(100u + static_cast<unsigned>(row)));
    EXPECT_EQ(battle.headline(1), "Second");
    ASSERT_EQ(battle.ranking().others.size(), 2u);
    EXPECT_EQ(battle.ranking().others[1].rank, 2);
    ASSERT_TRUE(battle.ranking().own);
    EXPECT_EQ(battle.ranking().own->score, 103) << "the newest";
}

TEST_F(BattleTest, PointsCanBeSpent) {
    Says(PacketWriter{141, 0}.u64(5).u32(900));
    EXPECT_EQ(shopping.purses(Purse::Arena), 900u);
    // The second number is optional. When it is absent the old points must stay, not fall to zero.
    Says(PacketWriter{141, 0}.u64(6));
    EXPECT_EQ(shopping.purses(Purse::Arena), 900u) << "gold alone leaves them as they are";
}

} // namespace
