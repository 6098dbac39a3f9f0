/*
 * Plays the mini games through a test client: the tests hand in packets as the server's, click or
 * call the player's actions, let time pass, and compare the requests sent with the state of the
 * hall and its game. Requests pile up until Heard() hands them over, so it is often called just to
 * drop those of the preparation. A round runs from the request to start, through the server's
 * answers, to the request for the prize. The fixtures near the end replace the dialogue written
 * out by hand with a scripted server, which then fails at a chosen request.
 */
#include "MiniGames/Archery.h"
#include "MiniGames/Boxes.h"
#include "MiniGames/Hands.h"
#include "MiniGames/PrizeBoard.h"
#include "MiniGames/UxBuyMCStore.h"
#include "MiniGames/UxMiniGameCenter.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/MainBar/MainBar.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Each number is one above the value of MiniGames::Kind, which is why the loops over kinds cast
// the kind and add 1.
enum Number { Bow = 1, Box, Hand, Prize }; // the server's numbers of the games
// A request names its game in one byte. The answer comes under the next sub number: 7 is answered
// by 8, 19 by 20, 23 by 24.
PacketWriter Ask(int sub, int game) { return PacketWriter{181, sub}.u8(game); }
// An answer puts its verdict before the number of the game, so the two bytes must not be swapped.
// Further values are appended by the caller.
PacketWriter Yes(int sub, int game) { return PacketWriter{181, sub}.u8(1).u8(game); }
PacketWriter No(int sub, int game) { return PacketWriter{181, sub}.u8(0).u8(game); }
// The coins are the balance after the stake has been paid, not the stake itself.
PacketWriter Started(int game, int coins, int bonus = 0) { return Yes(8, game).u64(coins).u8(bonus); }

// The bar and the hall are built from the game's tools, so the game has to be declared before
// them; it is then also destroyed after them.
struct MiniGamesTest : testing::Test {
    TestGame game;
    MainBar bar{game.tools};
    MiniGames hall{game.tools};
    UIRenderManager& windows = game.ui.windows;

    // Lets time pass without drawing any window.
    void Wait(Milliseconds time) {
        // Time advances in whole frames and is rounded up: Wait(1600) runs 80 frames, Wait(1) runs
        // one, and Wait(0) none. The hall is updated by hand after each frame.
        constexpr Milliseconds frame = 20;
        for (Milliseconds passed = 0; passed < time; passed += frame) {
            game.Frame(frame);
            hall.Update();
        }
    }
    // Opens a game without the window of the hall, sets the balance to 1000 coins and drops the
    // requests that the choice has caused. The cast to a reference throws if the hall has opened
    // another game.
    template <typename Game>
    Game& Choose(MiniGames::Kind kind) {
        hall.Choose(kind);
        game.server.Says(PacketWriter{181, 37}.u32(1000));
        game.server.Heard();
        return dynamic_cast<Game&>(*hall.game());
    }
    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    auto Heard() { return game.server.Heard(); }

    // The prices of the coins follow the balance: 2 and 3 for the first currency, 0 and 5 for the
    // second. A failed assertion leaves just this helper, and the calling test goes on.
    void OpenHall(int coins = 1000) {
        game.Start();
        Says(PacketWriter{181, 2}.u8(1).u64(77).u64(coins).u16(2).u16(3).u16(0).u16(5).u32(0));
        ASSERT_TRUE(windows.IsShown(UxMiniGameCenter::Id));
        Heard();
    }
    // The frame comes first so that the button is where the current layout puts it. The click
    // lands 5 pixels inside its upper left corner.
    void Press(int button) {
        game.screen.Frame();
        game.screen.Click(game.ui.table.at(button)->at + Point{5, 5});
    }
};

TEST_F(MiniGamesTest, AButtonLeadsIntoTheHall) {
    game.Start();
    enter_world(game.places.enter);
    Heard();
    Press(1152);
    Press(1152); // the answer is still on its way
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{181, 1}));
    // The limit lies right here: a balance of 1,000,000,000 is turned away and the hall stays
    // shut, while one coin less opens it below.
    Says(PacketWriter{181, 2}.u8(1).u64(7).u64(1'000'000'000).upTo(35));
    EXPECT_FALSE(windows.IsShown(UxMiniGameCenter::Id)) << "nobody can have so many coins";
    OpenHall(999'999'999);
    EXPECT_EQ(hall.coins(), 999'999'999);
    EXPECT_TRUE(game.places.exitMenu.Offer(ExitMenuStretch::Refusing, 1));
}

TEST_F(MiniGamesTest, ASecondWordOfTheServerOnlyChangesTheValues) {
    OpenHall();
    hall.Choose(MiniGames::Kind::Boxes);
    // The stake leaves the balance with the request, before the server has answered: 1000 - 150 =
    // 850. The answer then sets the balance to 850 instead of subtracting again.
    hall.AskStart(150);
    EXPECT_EQ(hall.coins(), 850);
    Says(Started(Box, 850));
    EXPECT_EQ(hall.coins(), 850) << "the stake is paid once";
    // The packet that opens the hall may come again during a round. It replaces the balance but
    // must leave the running game alone.
    Says(PacketWriter{181, 2}.u8(1).u64(7).u64(9).upTo(35));
    EXPECT_TRUE(hall.game() && hall.runs());
    EXPECT_EQ(hall.coins(), 9);
    // As an unsigned number, -5 is far above the limit for coins, so the packet is refused and the
    // 9 coins stay.
    Says(PacketWriter{181, 2}.u8(1).u64(7).u64(static_cast<std::uint64_t>(-5)).upTo(35));
    EXPECT_EQ(hall.coins(), 9);
}

TEST_F(MiniGamesTest, CoinsAreBoughtInHundreds) {
    game.world.own.ki_strike = 2'000'000;
    game.world.own.fighting_spirit = 1'000;
    game.world.own.gold = 1'700;
    OpenHall();
    Press(1153);
    // The field counts hundreds. Nine of them are more than the gold can pay for, so the order is
    // cut down to five.
    game.screen.Type("9");
    Press(1166);
    Press(1168); // the gold is enough for 566 coins
    game.screen.Answer(WindowId::GameMessageBox, true);
    // At 3 gold a coin, 1700 gold would do for 566 coins, which is rounded down to 500. These cost
    // 500 * 2 = 1000 of the currency and 500 * 3 = 1500 gold.
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{181, 3}.u8(1).u64(500).u64(1000).u64(1500)));
    Says(PacketWriter{181, 4}.u8(1).u8(1).upTo(16).u32(1500));
    EXPECT_EQ(hall.coins(), 1500);
    Press(1165);
    EXPECT_EQ(game.ui.edits[101].number(), 0) << "less than nothing is nothing";
    Press(1163); // the currency has no price of its own, so the price in gold counts
    // At a price of 5, the 1000 fighting_spirit does for 200 coins, so the third press adds
    // nothing to the two hundreds.
    for (int time = 0; time < 3; ++time) Press(1166);
    EXPECT_EQ(game.ui.edits[101].number(), 2);
}

TEST_F(MiniGamesTest, CoinsThatAreOnTheirWayArentBoughtAgain) {
    constexpr int buy = 1168;
    game.world.own.ki_strike = 2'000'000;
    game.world.own.gold = 100'000;
    OpenHall();
    Press(1153);
    game.screen.Type("5");
    Press(buy);
    game.screen.Answer(WindowId::GameMessageBox, true);
    EXPECT_EQ(Heard().size(), 1u);
    // For ten seconds after an order another press does nothing, since a second order could pay
    // twice. Nine seconds are still within that time, and one more second ends it.
    Wait(9'000);
    Press(buy);
    EXPECT_FALSE(windows.IsPopupActive());
    Wait(1'000);
    Press(buy);
    EXPECT_TRUE(windows.IsPopupActive()) << "the server seems to be silent";
}

// Until the server has answered, whoever leaves would lose what he has paid.
TEST_F(MiniGamesTest, NobodyLeavesWhileAStartIsOnItsWay) {
    // Three ways out: the key and two buttons. Each is tried twice per game, once while the start
    // is awaited and once after the wait has run out.
    const std::function<void()> ways[] = {[this] { game.screen.Press(Key::Escape); }, [this] { Press(1158); },
                                          [this] { Press(1160); }};
    const auto invitation = game.tools.invitations.Add({.box = WindowId::GeneralMessageBox});
    OpenHall();
    using enum MiniGames::Kind;
    for (const auto kind : {Bow, Boxes, Hands, Bonus})
        for (const auto& leave : ways) {
            hall.Choose(kind);
            // The board of prizes refuses to start before its 14 cells are known. The loop sends
            // them for each kind to keep the steps alike.
            for (int cell = 1; cell <= 14; ++cell) Says(PacketWriter{181, 35}.u8(1).u8(cell));
            Heard();
            Press(1154);
            const auto asked = Heard();
            // Just the last request is compared, because the bow sends its choice of bow (5) ahead
            // of the start (7).
            EXPECT_EQ(asked.back(), Ask(7, static_cast<int>(kind) + 1));
            // Leaving shows itself as another game or as a question on the screen. The lambda
            // dereferences the game, so both uses first make sure that there is one.
            const auto hasLeft = [&] { return hall.game()->kind != kind || windows.IsPopupActive(); };
            Wait(9'000);
            game.screen.Frame();
            leave();
            ASSERT_TRUE(hall.game());
            EXPECT_FALSE(hasLeft());
            // An invitation would draw the player away just as leaving would, so it is refused for
            // the same time.
            EXPECT_FALSE(game.tools.invitations.Receive(invitation, {"Come!"}, [](bool) {}));
            // Together with the 9 seconds before, this makes 10.1 seconds, just past the ten for
            // which the hall waits.
            Wait(1'100);
            game.screen.Frame();
            leave();
            EXPECT_TRUE(!hall.game() || hasLeft());
            // Takes the question away, or the next round of the loop would begin with an open
            // popup and hasLeft() would be true at once.
            windows.ShowWindow(0, WindowId::GameMessageBox);
        }
}

TEST_F(MiniGamesTest, TheBonusWaitsForAStartThatIsOnItsWay) {
    OpenHall();
    hall.Choose(MiniGames::Kind::Hands);
    // Fills the gauge, without which the call of OpenBonus() below would prove nothing about the
    // waiting start.
    Says(Yes(33, Hand).u8(MiniGames::WholeBonus));
    hall.Start();
    hall.OpenBonus();
    // The answer is meant for the hands. That the hall runs afterwards shows that the board didn't
    // take their place in between.
    Says(Started(Hand, 800));
    EXPECT_TRUE(hall.runs());
}

// The layers close from the top down: help, store, game, and then the hall itself, which asks
// first.
TEST_F(MiniGamesTest, BackClosesOneThingAtATime) {
    OpenHall();
    hall.Choose(MiniGames::Kind::Hands);
    Press(1153);
    Press(1159);
    ASSERT_TRUE(hall.IsHelpShown());
    const auto escape = [this] { game.screen.Press(Key::Escape); };
    escape();
    EXPECT_FALSE(hall.IsHelpShown());
    EXPECT_TRUE(hall.IsStoreOpen());
    escape();
    EXPECT_FALSE(hall.IsStoreOpen());
    Heard();
    escape();
    EXPECT_EQ(hall.game(), nullptr);
    // For the hands the farewell is expected without the number of the game, while the tests with
    // the bow expect Ask(25, Bow).
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{181, 25}));
    escape();
    EXPECT_TRUE(windows.IsShown(UxMiniGameCenter::Id));
    game.screen.Read();
    escape(); // closes the question
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_TRUE(windows.IsShown(UxMiniGameCenter::Id));
    escape();
    game.screen.Answer(WindowId::GameMessageBox, true);
    EXPECT_FALSE(windows.IsShown(UxMiniGameCenter::Id));
}

TEST_F(MiniGamesTest, TheHallAsksAtOneHeight) {
    OpenHall();
    for (const bool plays : {false, true}) {
        if (plays) hall.Choose(MiniGames::Kind::Hands);
        hall.AskLeave();
        const auto box = windows.GetWindow(WindowId::GameMessageBox);
        EXPECT_EQ(box->area().top, 230);
        // The question has to go before the second pass, so that AskLeave() puts up a new one
        // whose height can be measured.
        box->Hide();
    }
}

TEST_F(MiniGamesTest, NobodyInterruptsAGameThatWasPaidFor) {
    const auto row = game.tools.invitations.Add({.box = WindowId::GameMessageBox});
    OpenHall();
    hall.Choose(MiniGames::Kind::Bow);
    // Choosing a game costs nothing yet, so an invitation still gets through. From the server's
    // confirmed start on, it is refused.
    EXPECT_TRUE(game.tools.invitations.Receive(row, {"Come!"}, [](bool) {}));
    Says(Started(Bow, 900));
    EXPECT_FALSE(game.tools.invitations.Receive(row, {"Come now!"}, [](bool) {}));
    EXPECT_EQ(game.ui.ask.gameOnScreen(), UxMiniGameCenter::Id);
}

TEST_F(MiniGamesTest, AGameEndsWithTheHall) {
    OpenHall();
    hall.Choose(MiniGames::Kind::Bow);
    Says(Started(Bow, 900));
    Heard();
    // The windows are closed from outside, without Back(). The hall must still drop its game and
    // tell the server, or the round would live on unseen.
    windows.close_all_windows();
    EXPECT_EQ(hall.game(), nullptr);
    EXPECT_FALSE(windows.IsShown(WindowId::CBowUI));
    EXPECT_THAT(Heard(), ElementsAre(Ask(25, Bow)));
}

// Archery.

TEST(ArcheryTest, EachBowHasItsOwnWorth) {
    // Each row gives the bow, the distance from the centre and the two parts of the hit. The first
    // part is halved at 2, 4 and 8 for the bows 0, 1 and 2: 18 to 9, 30 to 15, 42 to 21. The
    // second falls from 60 to 30 and then to 0, later for the better bows. The row with 400 shows
    // that a distant arrow doesn't go below zero.
    struct {
        int bow, far;
        Archery::Hit hit;
    } constexpr cases[] = {{0, 0, {18, 60}}, {0, 2, {9, 60}}, {0, 4, {0, 60}},  {0, 8, {0, 60}},
                           {0, 11, {0, 30}}, {0, 14, {0, 0}}, {1, 0, {30, 60}}, {1, 4, {15, 60}},
                           {1, 14, {0, 30}}, {1, 20, {0, 0}}, {2, 0, {42, 60}}, {2, 8, {21, 60}},
                           {2, 17, {0, 30}}, {2, 26, {0, 0}}, {2, 400, {0, 0}}};
    for (const auto& [bow, far, hit] : cases) {
        // The same distance sideways and upwards must be worth the same, so the direction plays no
        // part.
        EXPECT_EQ(Archery::HitOf(bow, {far, 0}), hit) << bow << ' ' << far;
        EXPECT_EQ(Archery::HitOf(bow, {0, -far}), hit) << bow << ' ' << far;
    }
}

TEST(ArcheryTest, TheMarkIsAsFarOutAsTheScoreSays) {
    // The offset {3, 4} is 5 long and gives just the direction. A score of 25 puts the mark 50
    // away: 3/5 and 4/5 of 50 are 30 and 40.
    EXPECT_EQ(Archery::MarkOf({3, 4}, 25), (Point{30, 40}));
    EXPECT_EQ(Archery::MarkOf({0, -2}, 25), (Point{0, -51})) << "straight above";
    EXPECT_EQ(Archery::MarkOf({9, 9}, 60), (Point{0, 0})) << "better than the best";
}

TEST_F(MiniGamesTest, PricesOfBowsAreAskedForOnce) {
    hall.Choose(MiniGames::Kind::Bow);
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{181, 11}, Ask(13, Bow), Ask(32, Bow)));
    hall.Choose(MiniGames::Kind::Bow);
    // The second choice first takes leave of the old game (25) and then asks for the gauge again
    // (32). The answers to 11 and 13 aren't asked for twice.
    EXPECT_THAT(Heard(), ElementsAre(Ask(25, Bow), Ask(32, Bow)));
    // After the reset these two are due again: the farewell and the three requests of the first
    // choice make four.
    game.places.reset.Run(ResetPlace::MiniGames);
    hall.Choose(MiniGames::Kind::Bow);
    EXPECT_EQ(Heard().size(), 4);
}

TEST_F(MiniGamesTest, AnArrowGoesWhereTheCrosshairWas) {
    auto& bow = Choose<Archery>(MiniGames::Kind::Bow);
    // The argument is a step, not an index: from bow 0 it leads to bow 1, and the same call
    // further down leads on to bow 2.
    bow.ChooseBow(1);
    hall.Start();
    EXPECT_EQ(hall.coins(), 800);
    hall.Start();
    // The second Start() sends nothing because the first is unanswered. The bow is told to the
    // server counted from 1, so bow 1 goes out as 2.
    EXPECT_THAT(Heard(), ElementsAre(Ask(5, 2), Ask(7, Bow)));
    bow.ChooseBow(1);
    EXPECT_EQ(bow.bow(), 1) << "this one has been paid for";
    Wait(10'100);
    bow.ChooseBow(1);
    EXPECT_EQ(bow.bow(), 2) << "the server seems to be silent";
    hall.ShowHelp(true);
    // The late answer still counts. It closes the help and brings back bow 1, which was paid for,
    // although bow 2 has been chosen meanwhile.
    Says(Started(Bow, 800, 20));
    EXPECT_FALSE(hall.IsHelpShown());
    EXPECT_EQ(bow.bow(), 1);
    EXPECT_EQ(bow.phase(), Archery::Phase::Drawing);
    Wait(1600);
    ASSERT_EQ(bow.phase(), Archery::Phase::Aiming);
    EXPECT_TRUE(bow.Release({600, 200})) << "beside the field nothing happens";
    ASSERT_EQ(bow.phase(), Archery::Phase::Aiming);

    bow.PointAt({});
    // With the pointer at the origin the crosshair shows the sway alone. Holding the bow off by
    // just that much brings the aim onto the target. No time may pass before Release(), or the
    // sway would be another.
    const Point sway = bow.crosshair(), held = bow.target() - sway;
    bow.Release(held);
    EXPECT_EQ(bow.aim(), held + sway);
    Wait(1000);
    const auto [inner, outer] = Archery::HitOf(1, bow.aim() - bow.target());
    // The client reckons the hit itself and reports it (17) before asking for the result (19).
    EXPECT_THAT(Heard(), ElementsAre(PacketWriter{181, 17}
                                         .u32(static_cast<std::uint64_t>(inner))
                                         .u32(static_cast<std::uint64_t>(outer)),
                                     Ask(19, Bow)));
    Says(Yes(20, Bow).u8(0));
    Says(PacketWriter{181, 18}.u8(1).u8(60));
    EXPECT_EQ(bow.score(), 60);
    bow.Press();
    // The second press must not ask for the prize again while the first request is open.
    bow.Press();
    EXPECT_THAT(Heard(), ElementsAre(Ask(23, Bow)));
    Says(Yes(24, Bow).u32(30001).text("Pills", 8));
    ASSERT_TRUE(bow.question());
    EXPECT_TRUE(hall.runs());
    bow.Answer(true);
    EXPECT_THAT(Heard(), ElementsAre(Ask(5, 2), Ask(7, Bow)));
    // Playing again costs the stake of 200 once more: 800 - 200 = 600. The refusal gives it back.
    EXPECT_EQ(hall.coins(), 600);
    Says(No(8, Bow));
    EXPECT_EQ(hall.coins(), 800) << "the stake is returned";
}

TEST_F(MiniGamesTest, TheServerSaysBeforeTheShotThatItIsCritical) {
    auto& bow = Choose<Archery>(MiniGames::Kind::Bow);
    const auto shoot = [&] {
        Wait(1600);
        EXPECT_FALSE(bow.SinceCritical());
        bow.PointAt({});
        // The same trick as in the test before: the pointer is moved by the sway so that the arrow
        // goes to the target.
        bow.Release(bow.target() - bow.crosshair());
        ASSERT_EQ(bow.phase(), Archery::Phase::Flying);
    };
    const auto critical = PacketWriter{181, 9}.u8(1).u8(1);
    // The word may come before or after the confirmed start. Either way it shows itself no sooner
    // than the shot.
    for (const bool early : {true, false}) {
        hall.Start();
        if (early) Says(critical);
        Says(Started(Bow, 800));
        if (!early) Says(critical);
        shoot();
        EXPECT_EQ(bow.SinceCritical(), 0) << early;
        Wait(1000);
        Says(PacketWriter{181, 18}.u8(1).u8(60));
        bow.Press();
        // The answer about the prize ends the round; without it the next Start() would be refused.
        Says(Yes(24, Bow).u32(0));
    }
    hall.Start();
    Says(Started(Bow, 800));
    shoot();
    EXPECT_FALSE(bow.SinceCritical()) << "the word was for one arrow";
}

TEST_F(MiniGamesTest, TooFewCoinsLeadToTheStore) {
    OpenHall(50);
    hall.Choose(MiniGames::Kind::Bow);
    Heard();
    hall.Start();
    EXPECT_THAT(Heard(), IsEmpty());
    // Instead of a request the game has put a question, and a yes to it opens the store.
    dynamic_cast<Archery&>(*hall.game()).Answer(true);
    EXPECT_TRUE(hall.IsStoreOpen());
}

// Boxes.

TEST_F(MiniGamesTest, ABoxIsPickedAfterTheShuffle) {
    auto& boxes = Choose<Boxes>(MiniGames::Kind::Boxes);
    hall.Start();
    EXPECT_THAT(Heard(), ElementsAre(Ask(7, Box)));
    // One thing is announced twice and must be kept once, so two remain of three packets.
    for (const std::uint32_t thing : {30002, 30001, 30002})
        Says(PacketWriter{181, 16}.u8(1).u32(thing).text("Pills", 8));
    Says(Started(Box, 850));
    EXPECT_EQ(boxes.things().size(), 2);
    EXPECT_TRUE(boxes.IsOpen(4)) << "the boxes show their contents";
    // This pick comes while the contents are still on show and is ignored. After the shuffle the
    // first pick counts, and box 5 comes too late.
    boxes.Pick(4);
    Wait(1700);
    EXPECT_FALSE(boxes.IsOpen(4));
    boxes.Pick(4);
    boxes.Pick(5);
    EXPECT_THAT(Heard(), ElementsAre(Ask(19, Box)));
    Says(Yes(20, Box));
    // The confirmed pick leads straight to the request for the prize. The round lasts until that
    // is answered, however long the boxes have been open.
    EXPECT_THAT(Heard(), ElementsAre(Ask(23, Box)));
    Wait(5000);
    EXPECT_TRUE(hall.runs()) << "the answer isn't there";
    Says(Yes(24, Box).u32(30001));
    Wait(20);
    ASSERT_TRUE(boxes.found());
    EXPECT_EQ(boxes.found()->item, 30001);
    EXPECT_FALSE(hall.runs());
}

// Hands.

TEST_F(MiniGamesTest, SevenWinsInARow) {
    auto& hands = Choose<Hands>(MiniGames::Kind::Hands);
    // Each stage has its own prize, 30001 to 30007, so the item at the end tells how far the
    // player has come.
    for (int stage = 1; stage <= 7; ++stage)
        Says(Yes(14, Hand).u8(stage).u32(30000 + stage).text("Pills", 20));
    Says(PacketWriter{181, 30}.u32(200));
    hall.Start();
    for (int seat = 1; seat < 7; ++seat)
        EXPECT_NE(hands.opponent(seat).shape, hands.opponent(seat - 1).shape);
    EXPECT_THAT(Heard(), ElementsAre(Ask(7, Hand)));
    Says(Started(Hand, 800));
    for (int win = 1; win <= 7; ++win) {
        // Even rounds are stopped by the player, odd ones run out after about six seconds. Both
        // must send one request.
        if (win % 2 == 0) hands.Stop();
        Wait(win % 2 == 0 ? 0 : 6100);
        EXPECT_THAT(Heard(), ElementsAre(Ask(19, Hand)))
            << "once, whether the player or the time stops the hand";
        const int theirs = hands.opponent(hands.seat()).shape;
        Says(Yes(20, Hand).u8(1));
        // The server says just who has won, and the client picks a shape that fits: the winning
        // one follows the opponent's, and after 2 comes 0.
        EXPECT_EQ(hands.shape(), (theirs + 1) % 3);
        EXPECT_EQ(hands.wins(), win);
        if (win == 7) break;
        Wait(5000); // the player can take time to decide
        hands.GoOn();
        // The byte after the game tells the decision: 0 goes on to the next opponent, 1 gives up
        // and takes the prize.
        EXPECT_THAT(Heard(), ElementsAre(Ask(21, Hand).u8(0)));
        Says(Yes(22, Hand).u64(800).u8(win * 10));
        Wait(20);
        // Seats count from 0, so after the first win the player meets seat 1. After the seventh
        // there is nobody left.
        EXPECT_EQ(hands.seat(), win);
    }
    hands.GiveUp(); // needs no confirmation
    EXPECT_THAT(Heard(), ElementsAre(Ask(21, Hand).u8(1)));
    Says(Yes(22, Hand).u64(800).u8(60));
    EXPECT_THAT(Heard(), ElementsAre(Ask(23, Hand)));
    Says(Yes(33, Hand).u8(100)); // only changes the gauge
    EXPECT_TRUE(hall.runs());
    Says(Yes(24, Hand).u32(30007).text("Pills", 20));
    EXPECT_FALSE(hall.runs());
    hall.OpenBonus();
    EXPECT_EQ(hall.game()->kind, MiniGames::Kind::Bonus);
}

TEST_F(MiniGamesTest, ADrawIsPlayedAgainAndALossEndsTheRun) {
    auto& hands = Choose<Hands>(MiniGames::Kind::Hands);
    hall.Start();
    Says(Started(Hand, 800));
    hands.Stop();
    Wait(3000);
    EXPECT_EQ(hands.phase(), Hands::Phase::Rolling) << "until the server has decided";
    // The results are 0 for a loss, 1 for a win and 2 for a draw. After a draw the hand rolls
    // again without a new stake.
    Says(Yes(20, Hand).u8(2));
    Wait(3100);
    EXPECT_EQ(hands.phase(), Hands::Phase::Rolling);
    hands.Stop();
    Says(Yes(20, Hand).u8(0));
    Heard();
    Wait(3100);
    // After a loss the client ends the run by itself, with the same request that giving up sends.
    EXPECT_THAT(Heard(), ElementsAre(Ask(21, Hand).u8(1)));
    Says(Yes(22, Hand).u64(800).u8(0));
    EXPECT_FALSE(hall.MayStart());
    Says(Yes(24, Hand).u32(0));
    EXPECT_TRUE(hall.MayStart());
}

TEST_F(MiniGamesTest, WhoeverHasPaidForTheNextOpponentMeetsHim) {
    OpenHall();
    auto& hands = Choose<Hands>(MiniGames::Kind::Hands);
    hall.Start();
    Says(Started(Hand, 800));
    hands.Stop();
    Says(Yes(20, Hand).u8(1));
    hands.GoOn();
    hands.GiveUp(); // too late
    game.screen.Answer(WindowId::GameMessageBox, true);
    Heard();
    // The balance falls from 800 to 600, so the next opponent has been paid for. Had the late
    // GiveUp() counted, a request for the prize would follow here.
    Says(Yes(22, Hand).u64(600).u8(10));
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(hands.phase(), Hands::Phase::NextRound);
}

TEST_F(MiniGamesTest, WhoeverCantPayForTheNextOpponentKeepsThePrize) {
    OpenHall();
    auto& hands = Choose<Hands>(MiniGames::Kind::Hands);
    hall.Start();
    Says(Started(Hand, 10));
    hands.Stop();
    Says(Yes(20, Hand).u8(1));
    const auto goOn = [&](bool takesPrize) {
        hands.GoOn();
        // The verdict 2 is neither yes nor no: the coins don't suffice. The player is then asked
        // whether he takes the prize; a no leaves the run as it was.
        Says(PacketWriter{181, 22}.u8(2).u8(Hand));
        Heard();
        game.screen.Answer(WindowId::GameMessageBox, takesPrize);
    };
    goOn(false);
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_TRUE(hall.runs() && hands.MayGiveUp());
    goOn(true);
    EXPECT_THAT(Heard(), ElementsAre(Ask(23, Hand)));
}

TEST_F(MiniGamesTest, HandsCanBeTriedWithoutAServer) {
    auto& hands = Choose<Hands>(MiniGames::Kind::Hands);
    const auto type = [this](std::string_view line) { game.chat.commands.Dispatch(line, true); };
    type("/RPSState 5");
    EXPECT_EQ(hands.phase(), Hands::Phase::Ready) << "the trial isn't on";
    for (const auto* line : {"/RPStest 1", "/SetRPSResult 1", "/SetRPSMC 500"}) type(line);
    hall.Start();
    // The trial uses the same stake of 200: 500 becomes 300, then 100, which no longer pays for a
    // third opponent.
    EXPECT_EQ(hall.coins(), 300);
    hands.Stop();
    hands.GoOn();
    EXPECT_EQ(hall.coins(), 100);
    Wait(20);
    hands.Stop();
    EXPECT_EQ(hands.wins(), 2);
    hands.GoOn(); // the player has too few coins to go on
    EXPECT_FALSE(hall.runs());
    EXPECT_THAT(Heard(), IsEmpty());
}

// The board of prizes.

TEST_F(MiniGamesTest, TheLightStopsWhereTheServerWants) {
    auto& board = Choose<PrizeBoard>(MiniGames::Kind::Bonus);
    Wait(3000);
    EXPECT_THAT(Heard(), ElementsAre(Ask(34, Prize).u8(1)));
    hall.Start();
    EXPECT_THAT(Heard(), IsEmpty()) << "the prizes aren't there yet";
    for (int cell = 1; cell <= 14; ++cell)
        Says(PacketWriter{181, 35}.u8(1).u8(cell).text("Pills", 20).text("5%", 4));
    hall.Start();
    Says(Started(Prize, 800));
    // The board needs no move of the player, so the request for the result follows the confirmed
    // start at once.
    EXPECT_THAT(Heard(), ElementsAre(Ask(7, Prize), Ask(19, Prize)));
    Says(PacketWriter{181, 36}.u8(9).u64(1234));
    ASSERT_TRUE(board.target());
    // The server counts the kinds from 1 and the board from 0, so 9 becomes 8.
    EXPECT_EQ(board.cell(*board.target()).kind, 8);
    Milliseconds time = 0;
    // The light's run is measured in steps of 100 ms; its length may vary, but only between 10 and
    // 40 seconds.
    for (; board.state() == PrizeBoard::State::Running; time += 100) Wait(100);
    EXPECT_GT(time, 10'000);
    EXPECT_LT(time, 40'000);
    EXPECT_EQ(board.light(), board.target());
    Wait(7000);
    // The sum 1234 has four digits, and seven seconds suffice to show them all.
    EXPECT_EQ(board.shownDigits(), 4);
    Wait(4000);
    EXPECT_THAT(Heard(), ElementsAre(Ask(23, Prize)));
    Says(Yes(24, Prize));
    EXPECT_EQ(board.state(), PrizeBoard::State::Rewarded);
    hall.Back();
    EXPECT_EQ(hall.game()->kind, MiniGames::Kind::Bow) << "the game from which the board was opened";
}

// Any game, played to its end.

struct WholeGameTest : MiniGamesTest {
    // Plays a server that agrees to everything and lets the hands win. An empty result means that
    // the request needs no answer, and the callers skip it.
    static std::vector<PacketWriter> AnswersTo(const PacketWriter& request, int kind) {
        switch (request.key().sub) {
        case 7:
            return {Started(kind, 500, 100)};
        case 19:
            if (kind == Bow) return {Yes(20, kind).u8(0), PacketWriter{181, 18}.u8(1).u8(30)};
            if (kind == Prize) return {Yes(20, kind), PacketWriter{181, 36}.u8(3).u64(7)};
            return {Yes(20, kind).u8(1)};
        case 21:
            return {Yes(22, kind).u64(400).u8(10)};
        case 23:
            return {Yes(24, kind).u32(30001).text("Pills", 8)};
        default:
            return {};
        }
    }
    // Does whatever is possible in the current phase.
    void Act() {
        // Called at each step, whatever the phase. This relies on the hall ignoring a start that
        // isn't possible just now.
        hall.Start();
        if (auto* bow = dynamic_cast<Archery*>(hall.game())) {
            if (!bow->Press()) bow->Release({450, 150});
            // A no keeps the bow from paying for another round within the same call.
            if (bow->question()) bow->Answer(false);
        } else if (auto* boxes = dynamic_cast<Boxes*>(hall.game())) {
            boxes->Pick(3);
        } else if (auto* hands = dynamic_cast<Hands*>(hall.game())) {
            hands->Stop();
            hands->MayGoOn() ? hands->GoOn() : hands->GiveUp();
        }
    }
    void Prepare(MiniGames::Kind kind) {
        hall.Choose(kind);
        Says(PacketWriter{181, 37}.u32(1000));
        for (int cell = 1; cell <= 14; ++cell) Says(PacketWriter{181, 35}.u8(1).u8(cell));
        Heard();
    }
};

TEST_F(WholeGameTest, OnASlowLineItGoesOnToThePrizeThatWasPaidFor) {
    using enum MiniGames::Kind;
    for (const auto kind : {Bow, Boxes, Hands, Bonus}) {
        Prepare(kind);
        int starts = 0;
        bool rewarded = false;
        for (int step = 0; step < 600 && !rewarded; ++step) {
            Act();
            for (const PacketWriter& request : Heard()) {
                const auto answers = AnswersTo(request, static_cast<int>(kind) + 1);
                if (answers.empty()) continue;
                starts += request.key().sub == 7;
                rewarded = request.key().sub == 23;
                // Eleven seconds are longer than the hall waits, so the player may leave by now.
                // The late answers must nevertheless carry the round on.
                Wait(11'000);
                EXPECT_TRUE(hall.MayLeave());
                for (const PacketWriter& answer : answers) Says(answer);
            }
            Wait(100);
        }
        EXPECT_TRUE(rewarded);
        // Start() is tried at each step, yet the stake may be paid just once before the prize.
        EXPECT_EQ(starts, 1) << static_cast<int>(kind);
    }
}

// In every phase of every game the server may refuse, stop answering, or repeat packets. The player must
// always be able to leave.

enum class Mood { Refuses, IsSilent, RepeatsItself };

struct ServerMoodTest : WholeGameTest, testing::WithParamInterface<std::tuple<MiniGames::Kind, Mood>> {};

TEST_P(ServerMoodTest, ThePlayerCanAlwaysLeave) {
    const auto [kind, mood] = GetParam();
    const int number = static_cast<int>(kind) + 1;
    // The number of requests that are answered properly before the disturbance: with 0 the start
    // itself fails. A round of the bow has three such requests (7, 19, 23), so from 3 on the
    // failure falls into a later round.
    for (int good = 0; good < 6; ++good) {
        Prepare(kind);
        int answered = 0;
        for (int step = 0; step < 600 && answered <= good; ++step) {
            Act();
            for (const PacketWriter& request : Heard()) {
                const auto answers = AnswersTo(request, number);
                if (answers.empty()) continue;
                const bool fails = answered++ == good;
                if (fails && mood == Mood::Refuses) Says(No(request.key().sub + 1, number));
                // Leaves the loop over the requests; the loop over the steps then ends too,
                // because answered has passed good.
                if (fails && mood != Mood::RepeatsItself) break;
                for (int time = 0; time < (fails ? 3 : 1); ++time)
                    for (const PacketWriter& answer : answers) Says(answer);
            }
            Wait(100);
        }
        // Without this check a game that stops early would pass although the disturbance never
        // took place.
        EXPECT_GT(answered, good) << "the game never got so far";
        Wait(10'100);
        // When the server repeats packets, the game still goes on.
        for (int time = 0; time < 60 && !hall.MayLeave(); ++time) {
            Act();
            for (const PacketWriter& request : Heard())
                if (mood == Mood::RepeatsItself)
                    for (const PacketWriter& answer : AnswersTo(request, number)) Says(answer);
            // Checked before time passes and Act() runs again, since that could begin a new round.
            if (hall.MayLeave()) break;
            Wait(1000);
        }
        EXPECT_TRUE(hall.MayLeave()) << good;
        hall.Back();
        // When the hall has no game left, Kind{} stands in, which is the bow, so that outcome
        // passes as well.
        EXPECT_NE(hall.game() ? hall.game()->kind : MiniGames::Kind{}, MiniGames::Kind::Bonus);
    }
}

// Four games and three moods make twelve runs of the test.
INSTANTIATE_TEST_SUITE_P(All, ServerMoodTest,
                         testing::Combine(testing::Values(MiniGames::Kind::Bow, MiniGames::Kind::Boxes,
                                                          MiniGames::Kind::Hands, MiniGames::Kind::Bonus),
                                          testing::Values(Mood::Refuses, Mood::IsSilent,
                                                          Mood::RepeatsItself)));

} // namespace
