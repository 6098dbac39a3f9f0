/*
 * Tests archery, the beetle race and the dice on two levels. First BeetleRun, WheelShot and
 * DiceThrow are stepped without a window and must end where the given result puts them. Then
 * EventGamesTest plays the windows against a test server with packets 200/n, whose first byte is
 * the kind of game: 1 invites, 2 joins, 4 bets or shoots and 5 brings the result. An open game
 * holds the world, so many tests end by checking that the interface is free again.
 */
#include "EventGames/EventGames.h"
#include "EventGames/ArcheryGame.h"
#include "EventGames/BeetleRace.h"
#include "EventGames/DiceGame.h"
#include "Play/Invitations.h"
#include "Play/NpcServices.h"
#include "Shop/Shopping.h"
#include "Support/At.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

#include <cmath>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The order is part of the protocol, since the value itself is sent: Bow is 0, Beetles 1 and Dice
// 2.
enum Kind { Bow, Beetles, Dice };
PacketWriter Say(int sub, Kind kind) { return PacketWriter{200, sub}.u8(kind); }
// The result has four bytes whatever the game; std::array fills up a shorter list with zeros, so
// {2} for the bow is sent as 2, 0, 0, 0.
PacketWriter Decided(Kind kind, std::array<int, 4> result) {
    PacketWriter packet = Say(5, kind);
    for (const int byte : result) packet.u8(static_cast<std::uint64_t>(byte));
    return packet;
}

// The models, without a screen.

TEST(BeetleRunTest, EachBeetleArrivesWhereTheServerSaid) {
    for (std::uint32_t seed = 0; seed < 100; ++seed) {
        Random random{seed};
        BeetleRun run{random};
        // Holes are counted from 0 to 4, and two beetles may get the same one.
        const BeetleRun::Goals goals{random.Below(5), random.Below(5), random.Below(5)};
        run.Begin(goals);
        // At 60 steps a second this is one minute. A race has to last more than 900 steps, 15
        // seconds, and the upper limit also ends the loop if a beetle never arrives.
        constexpr int minute = 3600;
        int steps = 0;
        while (run.phase() != BeetleRun::Phase::Over && steps < minute) run.Step(), ++steps;
        EXPECT_GT(steps, minute / 4) << "seed " << seed;
        ASSERT_LT(steps, minute) << "seed " << seed;
        for (std::size_t beetle = 0; beetle < goals.size(); ++beetle) {
            const Point hole = At(BeetleRun::Places(), goals.at(beetle));
            EXPECT_NEAR(run.beetle(beetle).at.x, static_cast<float>(hole.x), 5);
            EXPECT_NEAR(run.beetle(beetle).at.y, static_cast<float>(hole.y), 5);
        }
    }
}

TEST(WheelShotTest, TheArrowHitsTheRingThatTheServerSaid) {
    // Distances from the middle of the wheel, which is the origin of the arrow's coordinates. A
    // higher score lies further in, and both 0 and 255 are misses that end outside the outer ring
    // at 102.
    struct {
        int score;
        float from, to;
    } const cases[] = {{1, 67, 102}, {2, 31, 67}, {3, 0, 31}, {0, 102, 200}, {255, 102, 200}};
    for (std::uint32_t seed = 0; seed < 20; ++seed)
        for (const auto& [score, from, to] : cases) {
            Random random{seed};
            WheelShot shot{random};
            shot.Begin();
            // Steps until the phase is reached, at most 3600 times, and tells whether it was.
            const auto play = [&shot](WheelShot::Phase until) {
                for (int steps = 0; shot.phase() != until && steps < 3600; ++steps) shot.Step();
                return shot.phase() == until;
            };
            ASSERT_TRUE(play(WheelShot::Phase::Ready));
            while (shot.gauge() < 100) shot.Step();
            EXPECT_TRUE(shot.Shoot());
            // No result has come yet, so the shot is waiting here. A gauge that went on moving
            // would have left 100 within these steps.
            for (int step = 0; step < 30; ++step) shot.Step();
            EXPECT_EQ(shot.gauge(), 100) << "it has stopped";
            shot.Hit(score);
            ASSERT_TRUE(play(WheelShot::Phase::Over));
            const float reach = std::hypot(shot.arrow().at.x, shot.arrow().at.y);
            EXPECT_TRUE(from <= reach && reach <= to) << "score " << score << " at " << reach;
            // An arrow that misses fades away completely, and one that hits stays fully visible.
            EXPECT_EQ(shot.arrow().alpha, shot.IsHit() ? 255 : 0);
        }
}

TEST(DiceThrowTest, ThePieceMovesToTheFieldThatHasWon) {
    // The sum of the faces decides the field: below seven, seven, or above. For piece 0 the sums
    // 6, 7 and 8 end at x = 242, 176 and 110, so the fields are 66 apart. Piece 1 has the same
    // distances from its own start.
    struct {
        DiceThrow::Pair faces;
        std::size_t piece;
        Point end;
    } const cases[] = {{{1, 5}, 0, {242, 262}}, {{3, 4}, 0, {176, 196}}, {{6, 2}, 0, {110, 130}},
                       {{1, 1}, 1, {252, 257}}, {{6, 1}, 1, {186, 191}}, {{6, 6}, 1, {120, 125}}};
    for (const auto& [faces, piece, end] : cases) {
        Random random{1};
        DiceThrow dice{random};
        dice.Begin(faces, piece);
        for (int step = 0; step < 300 && dice.phase() != DiceThrow::Phase::Over; ++step) dice.Step();
        EXPECT_EQ(dice.shown(), faces);
        EXPECT_EQ(dice.pieces().at(piece), end);
    }
}

// The games with their windows and the server.

struct EventGamesTest : testing::Test {
    // The score picks the line of text 302, so a result of 2 is announced as "2".
    TestGame game{{{294, {"No room", "Choose three"}}, {302, {"", "1", "2", "3", "Missed"}}}};
    Shopping shopping{game.tools};
    EventGames fair{game.tools, shopping};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }
    void Says(const PacketWriter& packet) { game.server.Says(packet); }
    // Read() gives the player time to see the invitation; without it the next click on the window
    // wouldn't count.
    void Invites(Kind kind, int fee) {
        Says(Say(1, kind).u32(fee));
        game.screen.Read();
    }
    auto Heard() { return game.server.Heard(); }
    // Plays frames of 100 milliseconds, so that animations and waiting times advance as in a game:
    // Wait(3'300) makes 33 frames.
    void Wait(Milliseconds time) {
        for (constexpr Milliseconds frame = 100; time > 0; time -= frame) game.screen.Frame(frame);
    }
    int ModeOf(int window) { return windows.GetWindow(window)->mode(); }
    void Click(int window, const char* button) {
        game.screen.Frame();
        game.screen.Click(windows.GetWindow(window)->Button(button).at + Point{1, 1});
    }
    void Escape() { game.screen.Press(Key::Escape); }
    // Both have to be true: the world takes input again, and no game is registered as being on the
    // screen.
    bool IsInterfaceBack() const { return !game.ui.held.HoldsWorld() && game.ui.ask.gameOnScreen() == 0; }
};

TEST_F(EventGamesTest, ARaceFromTheInvitationToThePrize) {
    game.services.Serve(NpcService::EventGame, {.argument = Beetles});
    EXPECT_THAT(Heard(), ElementsAre(Say(1, Beetles)));
    Invites(Beetles, 100);
    EXPECT_EQ(game.ui.ask.gameOnScreen(), BeetleRace::Id);
    EXPECT_TRUE(game.ui.held.HoldsWorld());
    Click(BeetleRace::Id, "Join");
    Click(BeetleRace::Id, "Join"); // the answer is still on its way
    EXPECT_THAT(Heard(), ElementsAre(Say(2, Beetles)));
    Says(Say(2, Beetles).u8(0));

    // Two holes are too few for a bet, so the player gets a notice and the server hears nothing.
    for (const char* hole : {"Hole1", "Hole2"}) Click(BeetleRace::Id, hole);
    Click(BeetleRace::Id, "Bet");
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(game.TakeNotice(), "Choose three");
    for (const char* hole : {"Hole3", "Hole5"}) Click(BeetleRace::Id, hole);
    Click(BeetleRace::Id, "Bet");
    // Holes are sent counted from 0. Hole1, Hole2 and Hole3 fill the three places with 0, 1, 2;
    // then Hole5 goes into the first place, which gives 4, 1, 2 behind the 2 that stands for the
    // bet.
    EXPECT_THAT(Heard(), ElementsAre(Say(4, Beetles).u8(2).u8(4).u8(1).u8(2)))
        << "the fourth replaces the first";
    Says(Say(4, Beetles).u8(4).u32(1200));
    EXPECT_EQ(ModeOf(BeetleRace::Id), FairGame::Waiting);

    Says(Decided(Beetles, {4, 0, 7, 0}));
    EXPECT_EQ(ModeOf(BeetleRace::Id), FairGame::Waiting) << "there is no such hole";
    Heard();
    Says(Decided(Beetles, {4, 0, 2, 0}));
    // The prize is known while the beetles are still running. It must neither end the race nor let
    // Escape close the window.
    Says(Say(6, Beetles).u32(250));
    Escape();
    EXPECT_EQ(ModeOf(BeetleRace::Id), FairGame::Playing) << "nobody can stop the beetles";
    Wait(60'000);
    EXPECT_EQ(ModeOf(BeetleRace::Id), FairGame::Over);
    Click(BeetleRace::Id, "Done");
    EXPECT_TRUE(IsInterfaceBack());
    EXPECT_THAT(Heard(), IsEmpty());
}

// A round invites everybody who is near, also those who walk with one click after the other.
TEST_F(EventGamesTest, AClickIntoTheWorldJoinsNothing) {
    for (const auto& [kind, window] :
         {std::pair{Bow, ArcheryGame::Id}, {Beetles, BeetleRace::Id}, {Dice, DiceGame::Id}}) {
        Says(Say(1, kind).u32(100));
        Click(window, "Join");
        EXPECT_THAT(Heard(), IsEmpty());
        game.screen.Read();
        Click(window, "Join");
        EXPECT_THAT(Heard(), ElementsAre(Say(2, kind)));
        // The answer 255 closes the game. Without it the next invitation would find a game on the
        // screen, and only one can be there.
        Says(Say(2, kind).u8(255));
    }
}

TEST_F(EventGamesTest, OneArrowForEverybodyWithRoomInTheBag) {
    const auto invite = [this] { Invites(Bow, 50); };
    invite();
    // Fills the bag to the last place, because joining needs room for a prize.
    for (int slot = 0; game.world.items.CountFree(ItemContainer::Inventory) > 0; ++slot)
        game.Give(slot, {.id = 100 + slot});
    Click(ArcheryGame::Id, "Join");
    EXPECT_EQ(game.TakeNotice(), "No room");
    EXPECT_THAT(Heard(), IsEmpty());
    game.world.items.Clear();
    // The refusal has left the invitation open, so the same button works once there is room.
    Click(ArcheryGame::Id, "Join");
    EXPECT_THAT(Heard(), ElementsAre(Say(2, Bow)));

    Says(Say(2, Bow).u8(0));
    const auto& shot = windows.Find<ArcheryGame>(ArcheryGame::Id)->shot();
    const auto shoot = [this] { game.screen.Click({300, 300}); };
    shoot(); // too early
    Wait(10'000);
    ASSERT_EQ(shot.phase(), WheelShot::Phase::Ready);
    EXPECT_THAT(Heard(), IsEmpty());
    // Read before the click, because this is the value that the shot has to report: the last byte
    // is 1 only above 96.
    const bool isStrong = shot.gauge() > 96;
    shoot();
    // There is one arrow, so this second click must not add a packet.
    shoot();
    EXPECT_THAT(Heard(), ElementsAre(Say(4, Bow).u8(1).u8(isStrong)));
    invite();
    EXPECT_EQ(ModeOf(ArcheryGame::Id), FairGame::Playing) << "an invitation doesn't interrupt a round";
    Says(Decided(Bow, {2}));
    Wait(5'000);
    EXPECT_EQ(ModeOf(ArcheryGame::Id), FairGame::Over);
    EXPECT_EQ(game.TakeNotice(), "2");
    Escape();
    EXPECT_TRUE(IsInterfaceBack());
}

TEST_F(EventGamesTest, TheDiceHaveToRestBeforeThePlayerCanGo) {
    Invites(Dice, 200);
    Click(DiceGame::Id, "Join");
    Says(Say(2, Dice).u8(0));
    Heard();
    Click(DiceGame::Id, "Large");
    EXPECT_THAT(Heard(), ElementsAre(Say(4, Dice).u8(2).u8(2)));
    Says(Say(4, Dice).u8(4).u32(400).u32(300).u32(700));
    Says(Decided(Dice, {1, 2, 3, 0}));
    // The mode is already Over here, but Escape does nothing until another 500 milliseconds have
    // passed and the piece lies on its field. That field is the one for a sum below seven in
    // DiceThrowTest.
    Wait(3'300);
    EXPECT_EQ(ModeOf(DiceGame::Id), FairGame::Over);
    Escape();
    EXPECT_FALSE(IsInterfaceBack());
    Wait(500);
    EXPECT_EQ(windows.Find<DiceGame>(DiceGame::Id)->dice().pieces()[1], (Point{252, 257}));
    Click(DiceGame::Id, "Done");
    EXPECT_TRUE(IsInterfaceBack());
}

TEST_F(EventGamesTest, APlayerCanWithdrawTheBet) {
    for (const auto& [kind, window] : {std::pair{Beetles, BeetleRace::Id}, {Dice, DiceGame::Id}}) {
        Invites(kind, 100);
        Says(Say(2, kind).u8(0));
        Says(Say(4, kind).u8(4).u32(1));
        Click(window, "Withdraw");
        // The request to withdraw has gone out already; Escape must not send it again or close the
        // window before the answer.
        Escape(); // the answer is still on its way
        EXPECT_THAT(Heard(), ElementsAre(Say(4, kind).u8(3)));
        Says(Say(2, kind).u8(255));
        EXPECT_TRUE(IsInterfaceBack());
    }
}

TEST_F(EventGamesTest, WhoeverTakesABetBackCanBetAgain) {
    for (const auto& [kind, window] : {std::pair{Beetles, BeetleRace::Id}, {Dice, DiceGame::Id}}) {
        const auto bet = [this, stall = kind] {
            // Beetles need three holes and a separate button, while one click on a field is a
            // whole bet with the dice.
            for (const char* hole : {"Hole1", "Hole2", "Hole3", "Bet"})
                if (stall == Beetles) Click(BeetleRace::Id, hole);
            if (stall == Dice) Click(DiceGame::Id, "Small");
            EXPECT_EQ(Heard().size(), 1u) << stall;
            Says(Say(4, stall).u8(4).u32(1));
        };
        Invites(kind, 100);
        Says(Say(2, kind).u8(0));
        bet();
        Click(window, "Withdraw");
        Heard();
        // The same request can be answered in two ways: 0 leads back to betting, and 255, as at
        // the end of the loop, closes the game.
        Says(Say(2, kind).u8(0));
        ASSERT_EQ(ModeOf(window), FairGame::Betting) << kind;
        if (kind == Beetles) {
            // The old choice is forgotten with the bet, so the player has to pick three holes
            // again.
            Click(window, "Bet");
            EXPECT_EQ(game.TakeNotice(), "Choose three");
        }
        bet();
        EXPECT_EQ(ModeOf(window), FairGame::Waiting);
        Says(Say(2, kind).u8(255));
    }
}

TEST_F(EventGamesTest, TheNextRoundInvitesWhoeverLooksAtTheLastBoard) {
    for (const auto& [kind, window] : {std::pair{Beetles, BeetleRace::Id}, {Dice, DiceGame::Id}}) {
        const std::vector<PacketWriter> steps = {Say(2, kind).u8(0), Say(4, kind).u8(4).u32(1),
                                                 Decided(kind, {1, 2, 3, 0})};
        // Each round stops one step later: right after the invitation, after joining, after
        // betting and after the result. From each of them the new invitation wins, unlike in
        // archery, where a round goes on.
        for (std::size_t seen = 0; seen <= steps.size(); ++seen) {
            Invites(kind, 100);
            for (std::size_t step = 0; step < seen; ++step) Says(steps[step]);
            Invites(kind, 300);
            EXPECT_EQ(ModeOf(window), FairGame::Invited) << kind << " after " << seen;
            Heard();
            Click(window, "Join");
            EXPECT_THAT(Heard(), ElementsAre(Say(2, kind)));
        }
        Says(Say(2, kind).u8(255));
    }
}

TEST_F(EventGamesTest, EscapeLeavesWhenTheServerFallsSilent) {
    const auto begin = [this](Kind kind) {
        Invites(kind, 100);
        Says(Say(2, kind).u8(0));
    };
    begin(Beetles);
    Says(Say(4, Beetles).u8(4).u32(1));
    Escape();
    // A request without an answer holds the player for ten seconds: after nine Escape still does
    // nothing, after one more it leaves.
    Wait(9'000);
    Escape();
    EXPECT_FALSE(IsInterfaceBack());
    Wait(1'000);
    Escape();
    EXPECT_TRUE(IsInterfaceBack()) << "it doesn't answer that the player withdraws";

    begin(Dice);
    Says(Say(4, Dice).u8(5).u32(20));
    Says(Say(4, Dice).u8(4).u32(1));
    // The player hasn't asked for anything here, so the first Escape after this long wait is
    // enough.
    Wait(30'000);
    Escape();
    EXPECT_TRUE(IsInterfaceBack()) << "the round never begins";

    begin(Bow);
    // Brings the gauge to the point where a click shoots; the ten seconds of waiting count from
    // the shot.
    Wait(10'000);
    game.screen.Click({300, 300});
    Escape();
    EXPECT_FALSE(IsInterfaceBack());
    Wait(10'000);
    Escape();
    EXPECT_TRUE(IsInterfaceBack()) << "nobody says what the arrow has hit";
}

// Until the server has answered, whoever leaves would lose what he has paid.
TEST_F(EventGamesTest, NobodyLeavesBetweenAPaymentAndItsAnswer) {
    struct Payment {
        Kind kind;
        int window;
        const char *button, *cross;
    };
    // Each row is one click that pays and the button that would close the window afterwards. Join
    // pays from the invitation; Bet and Small need a player who has already joined.
    constexpr Payment payments[] = {
        {Bow, ArcheryGame::Id, "Join", "Leave"},      {Bow, ArcheryGame::Id, "Join", "Decline"},
        {Beetles, BeetleRace::Id, "Join", "Decline"}, {Beetles, BeetleRace::Id, "Bet", "Leave"},
        {Dice, DiceGame::Id, "Join", "Decline"},      {Dice, DiceGame::Id, "Small", "Leave"}};
    for (const auto& [kind, window, button, cross] : payments)
        for (const bool byKey : {true, false}) {
            // Leaves by Escape in one round and by the window's own button in the other, since
            // both ways have to obey the same waiting time.
            const auto leave = [&, id = window, name = cross] { byKey ? Escape() : Click(id, name); };
            Invites(kind, 100);
            // Comparing with a string_view compares the letters; two plain const char pointers
            // would compare addresses.
            if (button != std::string_view{"Join"}) Says(Say(2, kind).u8(0));
            for (const char* hole : {"Hole1", "Hole2", "Hole3"})
                if (button == std::string_view{"Bet"}) Click(window, hole);
            Click(window, button);
            EXPECT_EQ(Heard().size(), 1u) << button;
            Wait(9'000);
            leave();
            EXPECT_FALSE(IsInterfaceBack()) << kind << ' ' << button << ' ' << byKey;
            Wait(1'000);
            leave();
            EXPECT_TRUE(IsInterfaceBack()) << kind << ' ' << button << ' ' << byKey;
            // Giving up after ten seconds is the player's own decision and sends nothing.
            EXPECT_THAT(Heard(), IsEmpty());
        }
}

TEST_F(EventGamesTest, NobodyInvitesAPlayerWhoPlays) {
    Invites(Bow, 50);
    const auto invitation = game.invitations.Add({.box = WindowId::GeneralMessageBox});
    // While the game is open, Receive() turns the other invitation down by returning false; the
    // same invitation is accepted once Escape has closed it.
    EXPECT_FALSE(game.invitations.Receive(invitation, {"Li Wei"}, [](bool) {}));
    Escape();
    EXPECT_TRUE(game.invitations.Receive(invitation, {"Mei"}, [](bool) {}));
}

TEST_F(EventGamesTest, NewsOfARoundThatThePlayerHasLeftOpensNothing) {
    // No invitation comes first, so none of these packets belongs to a game that the player is in.
    // Each kind has to ignore the whole round, from the join to the last board.
    for (const Kind kind : {Bow, Beetles, Dice}) {
        Says(Say(2, kind).u8(0));
        Says(Say(4, kind).u8(4).u32(1));
        Says(Decided(kind, {1, 1, 1, 0}));
        Says(Say(7, kind).u16(2).u32(1).u32(2));
        EXPECT_TRUE(IsInterfaceBack());
    }
    Invites(Beetles, 100);
    Invites(Dice, 100);
    EXPECT_EQ(game.ui.ask.gameOnScreen(), BeetleRace::Id) << "one game at a time";
    // Resetting the game has to close an open invitation too, or it would go on holding the world.
    reset_game_state(game.places.reset);
    EXPECT_TRUE(IsInterfaceBack());
}

} // namespace
