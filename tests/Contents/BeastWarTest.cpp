/*
 * Takes the player through betting on beasts, watching them and fighting with an own one, using
 * packets of group 209. Begin opens a page as the NPC would, Click and Escape act for the player,
 * and the screen's mode shows how far things have come. Much of it concerns timing: a request
 * blocks repeats until the answer comes or a wait runs out, and answers can arrive after the
 * player has left. The last tests need no game: they give blows and explicit times straight to a
 * Battle.
 */
#include "BeastWar/BeastWar.h"
#include "BeastWar/BeastWarScreen.h"
#include "Play/NpcServices.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr int Main = 209;
// The server names a fight by this number, and the client repeats it in each command about that
// fight. A second value, 78, stands for another fight below.
constexpr std::uint32_t Combat = 77;

// Texts by which the tests recognise what the player is told.
TestScreen::Texts Words() {
    std::vector<std::string> bets(13), fights(12);
    bets[0] = "too late";
    bets[4] = "choose first";
    bets[8] = "%d:%d:%d";
    bets[12] = "too late to cancel";
    fights[3] = "%s wants a match";
    fights[10] = "points are left";
    return {{308, bets}, {320, fights}};
}

struct BeastWarTest : testing::Test {
    TestGame game{Words()};
    BeastWar war{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    // The window must exist, even while closed; its mode is then 0.
    int page() const { return windows.GetWindow(BeastWarScreen::Id)->mode(); }
    void Begin(int choice) { game.services.Serve(NpcService::BeastFight, {.choice = choice}); }
    void Click(const char* button) { game.screen.Click(BeastWarScreen::Id, button); }
    void Escape() {
        game.Render();
        game.screen.Press(Key::Escape);
    }
    // Both must hold: a closed screen that still held the world would leave the player stuck.
    bool HasWholeInterface() const { return !game.ui.held.HoldsWorld() && page() == 0; }

    // The sub is 1 for the tournament and 50 for a duel; the time counts down to the end of
    // betting. Beasts are numbered from 1 but buttons from 0, so Entrant4 is beast 5.
    void TellEntrants(int sub, int seconds) {
        PacketWriter entrants{Main, sub};
        entrants.u32(1).u16(static_cast<std::uint64_t>(seconds));
        for (int beast = 1; beast <= 8; ++beast)
            entrants.u16(static_cast<std::uint64_t>(beast)).u16(5).u16(2);
        game.server.Says(entrants);
    }
    // The order of the fields matters, as tests fill them by position: {2, 100, 60} is beast 2
    // with 60 of 100 health left.
    struct Beast {
        int number, most, health;
    };
    // Sub 8 belongs to the tournament, 56 to a duel and 76 to the player's own fight. The target's
    // health is what remains after the blow, and the seconds run until the next one.
    void Blow(int sub, Beast attacker, Beast target, int seconds = 8, int type = 0) {
        PacketWriter blow{Main, sub};
        const auto add = [&blow](std::initializer_list<int> values) {
            for (const int value : values) blow.u16(static_cast<std::uint64_t>(value));
        };
        add({attacker.number, attacker.most, attacker.health, 1, 10, type});
        add({target.number, target.most, target.health, 0});
        game.server.Says(blow.u32(static_cast<std::uint64_t>(seconds)).u8(0));
    }
    // The player's own beast; `mode` 1: against a person's, 2: against another player's.
    void TellPlan(int mode, int points = 2, int stake = 1000) {
        game.server.Says(PacketWriter{Main, 71}
                             .u16(60)
                             .u16(static_cast<std::uint64_t>(points))
                             .u16(10)
                             .u16(0)
                             .u16(11)
                             .u16(12)
                             .u16(13)
                             .u16(3)
                             .u16(5)
                             .upTo(32)
                             .u8(0)
                             .u32(static_cast<std::uint64_t>(stake))
                             .u8(static_cast<std::uint64_t>(mode)));
    }
    // Without the collar the player has no beast to fight with, and Confirm on the plan then gives
    // the fight up instead of paying.
    void WearCollar() {
        (void)game.world.items.Put({ItemContainer::Worn, 14}, {.serial = 13004, .id = 9, .amount = 1});
    }
    PacketWriter Command(int sub, std::uint32_t value) const { return PacketWriter{Main, sub}.u32(value); }
};

TEST_F(BeastWarTest, ATicketForTheTournament) {
    Begin(2);
    EXPECT_EQ(page(), BeastWar::AboutTournament);
    EXPECT_TRUE(game.ui.held.HoldsWorld());
    Click("TakePart");
    // A zero grants the request, and the client then asks for the entrants by itself.
    game.server.Says(PacketWriter{Main, 4}.u8(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{Main, 4}, PacketWriter{Main, 1}));
    TellEntrants(1, 90);
    EXPECT_EQ(page(), BeastWar::TournamentBets);

    Click("Bet");
    EXPECT_EQ(game.TakeNotice(), "choose first");
    Click("Entrant4");
    game.server.Says(PacketWriter{Main, 2}.u16(80).u32(5'000));
    EXPECT_EQ(war.bets().share, 5'000u);
    Click("Bet");
    // Nine seconds are still inside the wait for an answer, so the second click sends nothing.
    // ASilentServerHoldsNobody finds where that wait ends.
    game.Frame(9'000);
    Click("Bet"); // the first answer is still to come
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(2, 5), Command(3, 5)));
    // A tournament bet closes the screen once it is accepted, while a duel bet leads to a page of
    // its own.
    game.server.Says(PacketWriter{Main, 3}.u8(0));
    EXPECT_TRUE(HasWholeInterface());
}

// The duel: others change the stakes, the bet is taken back, and the next one is watched to the end.
TEST_F(BeastWarTest, ABetOnADuel) {
    Begin(1);
    Click("TakePart");
    game.server.Says(PacketWriter{Main, 51}.u8(0));
    TellEntrants(50, 30);
    ASSERT_EQ(page(), BeastWar::DuelBets);
    Click("Fighter1");
    // New shares for beasts 1 and 2. Fighter1 is beast 2, so the displayed share becomes 900 and
    // not 7.
    game.server.Says(PacketWriter{Main, 58}.u16(25).u16(1).u32(7).u16(2).u32(900));
    EXPECT_EQ(war.bets().share, 900u);
    Click("Bet");
    game.server.Says(PacketWriter{Main, 53}.u8(0));
    EXPECT_EQ(page(), BeastWar::DuelBetPlaced);
    game.server.Heard();

    Escape();
    EXPECT_EQ(page(), BeastWar::DuelBetPlaced) << "only its buttons take the bet back";
    Click("CancelBet");
    // The first click is still unanswered, so only one withdrawal may be sent.
    Click("CancelBet");
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{Main, 54}));
    game.server.Says(PacketWriter{Main, 54}.u8(0));
    EXPECT_EQ(page(), BeastWar::DuelBets);

    Click("Fighter0");
    Click("Bet");
    Click("Fighter1"); // the bet is on its way
    // Fighter0 is beast 1, and that choice is fixed while the bet is under way.
    EXPECT_EQ(war.bets().chosen, 1);
    game.server.Says(PacketWriter{Main, 53}.u8(0));
    // About 7 of the 30 seconds remain, which is too short to take a bet back.
    game.Frame(23'000);
    Click("CloseBets");
    EXPECT_EQ(game.TakeNotice(), "too late to cancel");
    // A blow opens the fight from the bet's page; the player doesn't ask for it.
    Blow(56, {1, 100, 100}, {2, 100, 60});
    EXPECT_EQ(page(), BeastWar::Watching);
    EXPECT_FALSE(war.MayLeave()) << "the player has bet on this duel";
    Blow(56, {2, 100, 60}, {1, 100, 0});
    game.server.Says(PacketWriter{Main, 57}.u16(2).upTo(10).u32(1'800));
    EXPECT_EQ(page(), BeastWar::DuelOver);
    Click("Done");
    EXPECT_TRUE(HasWholeInterface());
}

TEST_F(BeastWarTest, AVisitorMayLeaveTheArena) {
    Begin(3);
    // A refusal with the time left to wait: 3,725 seconds are 1 hour, 2 minutes and 5 seconds.
    game.server.Says(PacketWriter{Main, 6}.u16(1).u16(3'725).u8(1));
    EXPECT_EQ(game.TakeNotice(), "1:2:5");
    EXPECT_EQ(page(), 0);

    Begin(3);
    game.server.Says(PacketWriter{Main, 6}.u16(0).u16(0).u8(0));
    PacketWriter list{Main, 5};
    list.u32(1).u16(0);
    for (int beast = 1; beast <= 8; ++beast)
        list.u16(static_cast<std::uint64_t>(beast)).u16(beast % 2 ? 21 : 25);
    game.server.Says(list);
    EXPECT_EQ(page(), BeastWar::Tournament);
    Blow(8, {3, 100, 100}, {6, 100, 90});
    EXPECT_EQ(page(), BeastWar::Watching);
    game.server.Heard();
    // No bet was placed, so Escape works here, unlike in the duel. The screen stays until the
    // server confirms.
    Escape();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{Main, 7}));
    game.server.Says(PacketWriter{Main, 7}.u8(0));
    EXPECT_TRUE(HasWholeInterface());
    // A late blow must not open the screen again for someone who has left.
    Blow(8, {6, 100, 90}, {3, 100, 70}); // was still on its way
    EXPECT_TRUE(HasWholeInterface());
}

TEST_F(BeastWarTest, TheOwnBeastFights) {
    WearCollar();
    Begin(4);
    Click("TakePart");
    game.Frame(9'000);
    Click("TakePart"); // the server would refuse a second fight, and the screen would close
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{Main, 20}.u8(1).u32(0)));
    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(70, Combat)));
    TellPlan(1);
    ASSERT_EQ(page(), BeastWar::FightPlan);
    // Confirm is refused while points remain, so none are lost by mistake.
    Click("Confirm");
    EXPECT_EQ(game.TakeNotice(), "points are left");
    // Two points are to be spent. Raise3 and Lower3 cancel out and give the point back, so 10, 11,
    // 12, 13 become 11, 11, 13, 13.
    Click("Raise0");
    Click("Raise3");
    Click("Lower3");
    Click("Raise2");
    Click("Stake3");
    EXPECT_EQ(war.preparation().prize(), 90'000u);
    Click("Confirm");
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(Command(72, Combat).u16(11).u16(11).u16(13).u16(13).u8(0).u32(50'000).u8(1)));

    Blow(76, {3, 100, 100}, {5, 100, 60}, 8);
    ASSERT_EQ(page(), BeastWar::Fighting);
    EXPECT_FALSE(war.MayLeave());
    // Ignored right after a blow; five seconds later the same move is accepted, so just one
    // command is sent.
    war.ChooseMove(2); // too early
    game.Frame(5'000);
    Click("LeftMove2");
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(77, Combat).u32(2)));
    game.server.Says(PacketWriter{Main, 78}.text("Li", 40).u32(90'000));
    EXPECT_EQ(page(), BeastWar::FightOver);
    EXPECT_EQ(war.result().name, "Li");
    Click("Done");
    EXPECT_TRUE(HasWholeInterface());
}

TEST_F(BeastWarTest, APlayerWithoutABeastCanOnlyLeave) {
    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    TellPlan(1, 0);
    game.server.Heard();
    Click("Confirm");
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(24, Combat)));
}

// The first blow comes when the other player is ready, too.
TEST_F(BeastWarTest, AStakeIsPaidOnce) {
    WearCollar();
    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    TellPlan(2, 0);
    game.server.Heard();
    Click("Stake1");
    Click("Confirm");
    // Even when the usual wait is long over, a paid stake isn't sent again: the first Confirm
    // settles it for good.
    game.Frame(20'000);
    Click("Confirm");
    EXPECT_THAT(game.server.Heard(),
                ElementsAre(Command(72, Combat).u16(10).u16(11).u16(12).u16(13).u8(0).u32(10'000).u8(1)));
    EXPECT_FALSE(windows.GetWindow(BeastWarScreen::Id)->Button("Stake%d", 2).shown) << "it's too late";
}

// The other player raises the stake while this one confirms.
TEST_F(BeastWarTest, NobodyPaysAStakeThatHasJustRisen) {
    WearCollar();
    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    TellPlan(2, 0);
    game.screen.Read();
    game.server.Heard();
    // The stake jumps from 1,000 to 50,000 just before the click. Confirm does nothing until the
    // player has had the chance to read the new sum, which Read stands for.
    TellPlan(2, 0, 50'000);
    Click("Confirm");
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.screen.Read();
    Click("Confirm");
    EXPECT_EQ(game.server.Heard().size(), 1u);
}

// Another player asks for a match.
TEST_F(BeastWarTest, AMatchIsAnswered) {
    const auto ask = PacketWriter{Main, 21}.u32(Combat).name("Mei").u32(0).u32(0);
    game.server.Says(ask);
    game.screen.Answer(WindowId::MatchAgree, false);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(22, Combat).u8(0)));
    EXPECT_TRUE(HasWholeInterface());

    game.Frame(5'000);
    game.server.Says(ask);
    // Dismissing the question counts as a refusal, so the other player isn't left waiting.
    game.places.transients.Run(TransientPlace::Match);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(22, Combat).u8(0))) << "a click on the world";

    game.Frame(5'000);
    game.server.Says(ask);
    game.screen.Answer(WindowId::MatchAgree, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(22, Combat).u8(1)));
    EXPECT_EQ(page(), BeastWar::Agreed);
    EXPECT_TRUE(game.ui.held.HoldsWorld());
    // A second request is refused without asking, and the first match goes on undisturbed.
    game.server.Says(PacketWriter{Main, 21}.u32(78).name("Li").u32(0).u32(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(22, 78).u8(0))) << "the player is busy";

    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    TellPlan(2, 0);
    ASSERT_EQ(page(), BeastWar::MatchPlan);
    // The one who was asked stands on the right.
    EXPECT_EQ(war.ownSide(), Battle::Right);
    Click("Confirm");
    EXPECT_TRUE(war.isReady());
    game.server.Says({Main, 79});
    EXPECT_TRUE(HasWholeInterface());
}

TEST_F(BeastWarTest, ASilentServerHoldsNobody) {
    const struct {
        const char* when;
        std::function<void()> arrive;
        // How long the server may rightly stay silent, counted from arrive(). The wait for an
        // overdue answer starts only after that.
        int due; // seconds
    } cases[] = {
        {"a match",
         [&] {
             game.server.Says(PacketWriter{Main, 21}.u32(Combat).name("Mei").u32(0).u32(0));
             game.screen.Answer(WindowId::MatchAgree, true);
         },
         0},
        {"the arena",
         [&] {
             game.server.Says(PacketWriter{Main, 6}.u16(0).u16(0).u8(0));
         },
         0},
        {"a fight",
         [&] {
             Begin(4);
             Blow(76, {3, 100, 100}, {5, 100, 60}, 8);
         },
         8},
        {"a bet",
         [&] {
             TellEntrants(50, 20);
             game.server.Says(PacketWriter{Main, 53}.u8(0));
         },
         20},
        {"the answer to a bet",
         [&] {
             TellEntrants(50, 60);
             Click("Fighter1");
             Click("Bet");
         },
         0},
        {"the withdrawal of a bet",
         [&] {
             // With 600 seconds left, the end of betting can't interfere; only the unanswered
             // withdrawal is measured.
             TellEntrants(50, 600);
             game.server.Says(PacketWriter{Main, 53}.u8(0));
             Click("CancelBet");
         },
         0},
        {"a fight after the stake was paid",
         [&] {
             TellPlan(1, 0);
             game.Frame(20'000);
             Click("Confirm");
         },
         0},
    };
    WearCollar();
    // The cases share one game, so each begins where the one before has closed the screen. The
    // first 20 seconds let old waits run out.
    for (const auto& [when, arrive, due] : cases) {
        game.Frame(20'000);
        arrive();
        ASSERT_NE(page(), 0) << when;
        game.server.Heard();
        // Nine seconds past the due time the player is still held, and 10.5 seconds past it Escape
        // works. For the bet, due after 20 seconds, that means held at 29 and free at 30.5.
        game.Frame(1000 * due + 9'000);
        Escape();
        // These two pages also have a button for closing, which must hold just as firmly as
        // Escape.
        if (page() == BeastWar::DuelBets || page() == BeastWar::FightPlan) Click("CloseBets");
        EXPECT_NE(page(), 0) << when;
        EXPECT_THAT(game.server.Heard(), IsEmpty()) << when;
        game.Frame(1'500);
        Escape();
        EXPECT_TRUE(HasWholeInterface()) << when;
    }
}

// The player has closed the screen before the answer came.
TEST_F(BeastWarTest, LateAnswersOpenNothing) {
    Begin(2);
    Click("TakePart");
    Escape();
    game.server.Heard();
    game.server.Says(PacketWriter{Main, 4}.u8(0));
    EXPECT_THAT(game.server.Heard(), IsEmpty());

    Begin(4);
    Click("TakePart");
    Escape();
    game.server.Heard();
    // The server believes that the fight is on, so silence isn't enough here: the client has to
    // call it off with 24.
    game.server.Says(PacketWriter{Main, 23}.u32(Combat).u8(0).u8(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(Command(24, Combat))) << "the fight doesn't begin";
    EXPECT_TRUE(HasWholeInterface());

    Begin(3);
    // The hero has turned to something else, so a place in the arena that is granted now is given
    // back at once.
    game.world.BeginTurn();
    game.server.Heard();
    game.server.Says(PacketWriter{Main, 6}.u16(0).u16(0).u8(0));
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{Main, 7})) << "the hero watches no tournament";
}

TEST_F(BeastWarTest, UnknownBeastsAreRefused) {
    Begin(1);
    PacketWriter entrants{Main, 50};
    // Beast 9 doesn't exist, as the known ones run from 1 to 8. One bad entry spoils the whole
    // packet, and the page stays as it was.
    game.server.Says(entrants.u32(1).u16(30).u16(9).u16(0).u16(0).u16(1).u16(0).u16(0));
    EXPECT_EQ(page(), BeastWar::AboutDuel);
    Blow(56, {40'000, 1, 1}, {2, 1, 1});
    EXPECT_EQ(page(), BeastWar::AboutDuel);
}

// Battles on their own.

BeastBlow BlowOf(int attacker, int target, int health, int most = 100) {
    return {.attacker = {attacker, most, most}, .target = {target, most, health}, .seconds = 8};
}

TEST(BeastBattleTest, EachBlowIsSeen) {
    Battle battle;
    // The blow starts at 10,000 ms and the lambdas add an offset to it. The attacker leaves its
    // place, strikes at 600, the target flinches at 700, and by 2,000 the attacker is back.
    battle.Take(BlowOf(1, 3, 40), 10'000);
    const auto left = [&](Milliseconds at) { return battle.PoseOf(Battle::Left, 10'000 + at); };
    const auto right = [&](Milliseconds at) { return battle.PoseOf(Battle::Right, 10'000 + at); };
    EXPECT_EQ(left(0).at, (Point{240, 320}));
    EXPECT_EQ(left(600).act, Battle::Strike);
    EXPECT_GT(left(600).at.x, 400);
    EXPECT_EQ(right(700).act, Battle::Flinch);
    EXPECT_EQ(left(2'000).at, (Point{240, 320}));
    EXPECT_FLOAT_EQ(battle.HealthOf(Battle::Right, 10'100).left, 1) << "the blow hasn't landed yet";
    // 40 of 100 health left is 0.4 of the bar. It drops only when the blow lands, not when the
    // packet comes.
    EXPECT_FLOAT_EQ(battle.HealthOf(Battle::Right, 12'000).left, 0.4f);

    battle.Take(BlowOf(3, 1, 0), 18'000);
    // Beast 3 keeps the right side it got as the first target, so sides don't change when the
    // roles do.
    EXPECT_EQ(battle.attacker(), Battle::Right);
    EXPECT_EQ(battle.PoseOf(Battle::Left, 20'000).act, Battle::Fall);
    EXPECT_TRUE(battle.IsDefeated(Battle::Left));
}

TEST(BeastBattleTest, TwinsTakeTurns) {
    Battle battle;
    // With equal numbers on both sides a blow doesn't tell who struck, so the battle lets them
    // alternate, starting on the left.
    for (const auto attacker : {Battle::Left, Battle::Right, Battle::Left}) {
        battle.Take(BlowOf(4, 4, 50), 1'000);
        EXPECT_EQ(battle.attacker(), attacker);
    }
}

TEST(BeastBattleTest, ABeastWithoutHealthHasAnEmptyBar) {
    Battle battle;
    // The greatest health is 0 as well, so a plain division would give 0 / 0, which isn't a
    // number; the bar has to be empty instead.
    battle.Take(BlowOf(1, 2, 0, 0), 1'000);
    EXPECT_EQ(battle.HealthOf(Battle::Right, 5'000).left, 0);
}

} // namespace
