/*
 * Tests the reels by themselves and then the whole machine, played with clicks against a scripted
 * server. SetUp has the server open the machine, and Press and Wait play the player's part.
 * Heard() gives the packets sent since it was last asked, so a call whose result is dropped clears
 * the way for the next check. A game runs from the request {72, 2} over the server's result {72,
 * 3} to {72, 4} once the reels stand still. Leaving sends {72, 6}, and the server's {72, 7} closes
 * the window.
 */
#include "SlotMachine/SlotMachine.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The symbols that stand on the lines on which a player can win.
std::vector<int> WinnersOn(const SlotReels& reels) {
    // The field is three by three, numbered 0 to 8: three lines run along, three down and two from
    // corner to corner.
    constexpr std::array<std::array<std::size_t, 3>, 8> lines = {
        {{0, 1, 2}, {3, 4, 5}, {6, 7, 8}, {0, 3, 6}, {1, 4, 7}, {2, 5, 8}, {0, 4, 8}, {2, 4, 6}}};
    // A symbol is listed once per line it wins on, so ElementsAre(winner) also fails when two
    // lines win.
    std::vector<int> winners;
    for (const auto& [a, b, c] : lines)
        if (const int symbol = reels.all()[a].symbol;
            symbol == reels.all()[b].symbol && symbol == reels.all()[c].symbol)
            winners.push_back(symbol);
    return winners;
}

TEST(SlotReelsTest, StopWhereTheServerSaid) {
    // The fixed seed makes the 200 games run alike each time, so a failure can be repeated.
    Random chance{7};
    for (int game = 0; game < 200; ++game) {
        const int winner = game % (SlotReels::Symbols + 1);
        SlotReels reels;
        reels.Spin(winner, chance);
        int time = 0;
        // A copy from before the step, to compare the symbol of a reel that has just stopped with
        // the one it showed while turning.
        auto before = reels.all();
        while (!reels.Turn(17)) {
            // Adding within the check counts the steps: 705 of them make 11985 and pass, and the
            // next makes 12002 and fails instead of looping for ever.
            ASSERT_LT(time += 17, 12'000) << "the reels never stop";
            for (std::size_t i = 0; i < before.size(); ++i)
                if (before[i].turns && !reels.all()[i].turns) {
                    EXPECT_EQ(reels.all()[i].symbol, before[i].symbol) << "it jumped when its reel stopped";
                }
            before = reels.all();
        }
        if (winner == SlotReels::Nothing)
            EXPECT_THAT(WinnersOn(reels), IsEmpty());
        else
            EXPECT_THAT(WinnersOn(reels), ElementsAre(winner));
    }
}

struct SlotMachineTest : testing::Test {
    // The place of a text in its list matters: refusal 3 from the server shows "Too poor", which
    // stands at index 3 of list 379.
    TestGame game{{{378, {"Coins: %s, %d", "Gems: %s, %d"}},
                   {379, {"", "", "", "Too poor", "", "", "", "", "No room"}},
                   {440, {"The prize is lost.", "Leave?"}}}};
    // Must stay below game, because members are built in the order of their declaration and this
    // one takes game.tools.
    Gamble machine{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override {
        game.Start();
        game.server.Says(PacketWriter{72, 1}.u8(1));
    }
    bool isOpen() const { return windows.IsShown(SlotMachine::Id); }
    void Press(int button) {
        // The first frame comes before the table is read, so the click goes where the button
        // stands now, 3 pixels inside its corner.
        game.Frame();
        const button_type& pressed = *game.ui.table.at(button);
        game.screen.Frame();
        game.screen.Click(pressed.at + Point{3, 3});
    }
    void Wait(Milliseconds time) {
        // Time passes in steps of 20, so a wait is rounded up to the next multiple of 20.
        for (Milliseconds passed = 0; passed < time; passed += 20) game.Frame(20);
    }
};
constexpr int PlayButton = 478, LeaveButton = 479, CrossButton = 480;

TEST_F(SlotMachineTest, WaitsForTheEndOfAnotherGame) {
    // SetUp has already opened the machine, so it is closed before the other game begins.
    game.server.Says({72, 7});
    const Hook plays = game.ui.ask.gameOnScreen.Add([] { return int{WindowId::DiceGame}; });
    game.server.Says(PacketWriter{72, 1}.u8(1));
    EXPECT_FALSE(isOpen());
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 6}));
}

TEST_F(SlotMachineTest, APlayerWins) {
    EXPECT_TRUE(game.ui.held.HoldsWorld() && game.ui.held.HoldsEdit(EditControlTable::Chat));
    EXPECT_TRUE(game.ui.ask.gambles());
    Press(PlayButton);
    Press(PlayButton); // the server hasn't answered yet
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 2}));
    // The prize is announced before the result, but prize() stays empty until the reels have
    // stopped.
    game.server.Says(PacketWriter{72, 8}.chars("Jade", 4).u8(0).u8(3));
    game.server.Says(PacketWriter{72, 3}.u8(1));
    Wait(500);
    EXPECT_TRUE(machine.reels().turns());
    EXPECT_FALSE(machine.prize());
    game.server.Says(PacketWriter{72, 3}.u8(1)); // said twice: the reels don't begin anew
    Wait(11'000);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 4}));
    ASSERT_TRUE(machine.prize());
    EXPECT_EQ(machine.prize()->name, "Jade");
    EXPECT_EQ(machine.prize()->amount, 3);
    EXPECT_THAT(WinnersOn(machine.reels()), ElementsAre(1));

    Press(LeaveButton);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 6}));
    EXPECT_TRUE(isOpen()) << "the server decides";
    game.server.Says({72, 7});
    EXPECT_FALSE(isOpen() || game.ui.held.HoldsWorld() || game.ui.ask.gambles());
}

TEST_F(SlotMachineTest, ASecondPressStopsTheReelsSooner) {
    const auto play = [this](bool hurry) {
        Press(PlayButton);
        game.server.Says(PacketWriter{72, 3}.u8(SlotReels::Nothing));
        Wait(200);
        if (hurry) Press(PlayButton);
        Milliseconds time = 0;
        for (; machine.reels().turns(); time += 20) game.Frame(20);
        return time;
    };
    Milliseconds slow = 0, fast = 0;
    // Slow and hurried games alternate. Over ten pairs the second press must save more than 10000
    // ms, which is over 1000 ms a game on average.
    for (int i = 0; i < 10; ++i) slow += play(false), fast += play(true);
    EXPECT_LT(fast + 10'000, slow);
}

TEST_F(SlotMachineTest, NobodyPlaysWithAFullBag) {
    const int slots = game.world.items.CountFree(ItemContainer::Inventory);
    // Filling the slots from 0 up works because the bag starts empty, so the number of free slots
    // is the number of all slots.
    for (int slot = 0; slot < slots; ++slot) game.Give(slot, {.id = slot + 1});
    Press(PlayButton);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    EXPECT_EQ(game.TakeNotice(), "No room");
}

TEST_F(SlotMachineTest, LeavingBeforeTheEndIsConfirmed) {
    Press(PlayButton);
    game.server.Says(PacketWriter{72, 3}.u8(4));
    game.server.Heard();
    Press(LeaveButton); // the lamp lights up, and then the reels turn
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.screen.Answer(GameMessageBox::Id, false);
    Wait(500);
    Press(LeaveButton);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
    game.screen.Answer(GameMessageBox::Id, true);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 6}));
}

// Whoever has paid waits for the result, but not for ever.
TEST_F(SlotMachineTest, ASilentServerKeepsNobody) {
    const std::function<void()> ways[] = {[this] { game.screen.Press(Key::Escape); },
                                          [this] { Press(CrossButton); }, [this] { Press(LeaveButton); }};
    // The machine is opened anew because the round before has closed it. That later rounds hear
    // just {72, 2} also shows that giving up after the long wait sends the server nothing.
    for (const auto& leave : ways) {
        game.server.Says(PacketWriter{72, 1}.u8(1));
        Press(PlayButton);
        // The player is held at 9000 ms and let go after another 1100, so the limit lies between
        // the two.
        Wait(9'000);
        leave();
        EXPECT_TRUE(isOpen());
        EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 2}));
        Wait(1'100);
        leave();
        EXPECT_FALSE(isOpen() || game.ui.held.HoldsWorld());
    }
}

TEST_F(SlotMachineTest, ADoubleClickPaysOnce) {
    game.screen.Frame();
    const Point at = game.ui.table.at(PlayButton)->at + Point{3, 3};
    game.screen.DoubleClick(at);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 2}));

    // Another one was meant to stop the reels sooner, and before its second half they have stopped.
    game.server.Says(PacketWriter{72, 3}.u8(SlotReels::Nothing));
    constexpr int nearlyStill = 4100; // the reels stop at the age of 4150
    const auto turnsOn = [](const SlotReels::Reel& reel) { return reel.turns && reel.age < nearlyStill; };
    // Runs until no reel is both turning and younger than 4100. The click then falls while the
    // last ones turn, and the wait of 100 carries them past 4150.
    for (Wait(100); std::ranges::any_of(machine.reels().all(), turnsOn);) game.Frame(10);
    game.screen.Click(at);
    Wait(100);
    ASSERT_FALSE(machine.reels().turns());
    game.server.Heard();
    game.screen.Frame();
    // The second half of the double click is sent by hand, since the reels have to stop between
    // the halves. It must not pay for a new game.
    game.screen.Handle(MouseButtonEvent{MouseButton::Left, true, true, at, {}});
    game.screen.Release(at);
    EXPECT_THAT(game.server.Heard(), IsEmpty());
}

TEST_F(SlotMachineTest, ARefusedPlayerCanTryAgain) {
    Press(PlayButton);
    game.server.Says(PacketWriter{72, 9}.u8(3));
    EXPECT_EQ(game.TakeNotice(), "Too poor");
    game.server.Heard();
    Press(PlayButton);
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{72, 2}));
}

} // namespace
