/*
 * Plays the treasure chest from the choice of locks to the stopped reels. Open brings the keys,
 * Turn chooses locks and starts, Answer tells where the reels stop, and Wait lets them get there.
 * Keys are taken when the answer comes, not at the start, so refusals, silence and late answers
 * each need a case.
 */
#include "Play/Chat/Chat.h"
#include "TestScreen/TestGame.h"
#include "TreasureChest/UxTreasureChestUI.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct TreasureChestTest : testing::Test {
    TestGame game{{{448, {"", "", "", "", "", "", "%d times", "first", "second", "no keys", "", " won"}}}};
    TreasureChest chest{game.tools};
    UIRenderManager& windows = game.ui.windows;

    void SetUp() override { game.Start(); }

    // Mode 1 opens a chest that is already upgraded. It expects its answers as packet 4, the plain
    // one as packet 2.
    void Open(int keys, int mode = 0) { game.server.Says(PacketWriter{85, 164}.u8(mode).u32(keys)); }
    void Turn(std::initializer_list<int> slots) {
        for (const int slot : slots) chest.Choose(slot);
        chest.Go();
    }
    void Answer(int sub, int result, int first, int second, int third) {
        game.server.Says(
            PacketWriter{173, sub}.u8(result).u8(first).u8(second).u8(third).u32(30017).text("Chest", 8));
    }
    // Moves the game and the chest on together in steps of 20 ms.
    void Wait(Milliseconds time) {
        for (Milliseconds passed = 0; passed < time; passed += 20) {
            game.Frame(20);
            chest.Update(110);
        }
    }
    std::array<int, 3> Shown() const {
        return {chest.reels()[0].symbol, chest.reels()[1].symbol, chest.reels()[2].symbol};
    }
};

TEST_F(TreasureChestTest, LocksAreChosenFromTheLeft) {
    Open(2);
    ASSERT_TRUE(windows.IsShown(UxTreasureChestUI::Id));
    chest.Choose(1);
    EXPECT_EQ(game.TakeNotice(), "first");
    chest.Choose(0);
    chest.Choose(0); // a choice can't be undone
    chest.Choose(2);
    EXPECT_EQ(game.TakeNotice(), "second");
    chest.Choose(1);
    chest.Choose(2);
    EXPECT_EQ(game.TakeNotice(), "no keys");
    chest.Go();
    chest.Go();
    // Locks are sent as bits, the left one highest: 4 + 2 = 6 for the first two, 7 for all three.
    // The second Go adds nothing.
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{173, 1}.u8(6)));
}

TEST_F(TreasureChestTest, TheReelsStopWhereTheServerWants) {
    Open(4);
    Turn({0, 1, 2});
    Wait(5000);
    EXPECT_TRUE(chest.reels().IsTurning()) << "until the answer comes";
    Answer(2, 1, 3, 4, 5);
    EXPECT_EQ(chest.keys(), 1);
    Wait(20'000);
    EXPECT_FALSE(chest.runs());
    // The numbers of the answer aren't those of the symbols: 3, 4, 5 stop at 3, 1, 0.
    EXPECT_THAT(Shown(), ElementsAre(3, 1, 0));
    EXPECT_EQ(game.chat.lines[game.chat.lines.end() - 1].text, "[ $1Chest $0] 10 times");
    EXPECT_EQ(game.TakeNotice(), "") << "only a jackpot is told over the world";
    EXPECT_TRUE(chest.isUpgraded());
    game.server.Heard();
    Turn({0});
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{173, 3}.u8(4)));
}

TEST_F(TreasureChestTest, AFixedThirdReelMakesTheNextTurnFree) {
    Open(4, 1);
    Turn({0, 1, 2});
    // A third number of 3 fixes that reel. Three of the four keys are spent, and the turns that
    // follow leave the last one alone.
    Answer(4, 0, 0, 0, 3);
    Wait(20'000);
    EXPECT_EQ(chest.keys(), 1);
    const int kept = chest.reels()[2].symbol;
    const auto goAgain = [&](int third) {
        chest.Go();
        EXPECT_EQ(chest.reels()[2].symbol, kept);
        EXPECT_FALSE(chest.reels()[2].turns);
        Answer(4, 0, 1, 1, third);
        EXPECT_EQ(chest.reels()[2].turns, third != 3);
        EXPECT_EQ(chest.keys(), 1);
        Wait(20'000);
        EXPECT_FALSE(chest.runs());
    };
    goAgain(3);
    EXPECT_EQ(chest.reels()[2].symbol, kept);
    EXPECT_EQ(game.TakeNotice(), "");
    // With 11 the fixed reel turns again and the free turns end, so Go needs a new choice of
    // locks.
    goAgain(11);
    EXPECT_EQ(chest.reels()[2].symbol, 0);
    EXPECT_THAT(game.TakeNotice(), testing::EndsWith(" won"));
    EXPECT_FALSE(chest.MayGo());
}

TEST_F(TreasureChestTest, ARefusedFreeTurnCanBeTriedAgain) {
    Open(3);
    Turn({0, 1, 2});
    Answer(2, 0, 0, 0, 3);
    Wait(20'000);
    game.server.Heard();
    chest.Go();
    Answer(2, 255, 0, 0, 0);
    // No key is left, so this second 7 proves that the refusal hasn't used up the free turn.
    chest.Go();
    EXPECT_THAT(game.server.Heard(), ElementsAre(PacketWriter{173, 1}.u8(7), PacketWriter{173, 1}.u8(7)));
}

TEST_F(TreasureChestTest, AJackpotIsToldOverTheWorld) {
    Open(3, 1);
    Turn({0, 1, 2});
    Answer(4, 0, 0, 0, 11);
    Wait(20'000);
    EXPECT_THAT(game.TakeNotice(), testing::EndsWith(" won"));
}

// The server refuses, doesn't answer, or sends symbols that the reels don't have.
TEST_F(TreasureChestTest, ThePlayerCanAlwaysLeave) {
    // The faults are a refusal, a number too high for each reel in turn, and silence for just over
    // 10 seconds. Each has to stop the reels and let the player out.
    for (int fault = 0; fault < 5; ++fault) {
        Open(3);
        Turn({0, 1, 2});
        EXPECT_FALSE(chest.MayClose());
        if (fault == 0) Answer(2, 255, 0, 0, 0);
        if (fault == 1) Answer(2, 0, 5, 0, 0);
        if (fault == 2) Answer(2, 0, 0, 5, 0);
        if (fault == 3) Answer(2, 1, 0, 0, 6);
        Wait(fault == 4 ? 10'100 : 20);
        EXPECT_FALSE(chest.runs()) << fault;
        EXPECT_TRUE(chest.MayClose()) << fault;
        windows.ShowWindow(0, UxTreasureChestUI::Id);
        Answer(2, 0, 0, 0, 0); // too late: the player has left
        EXPECT_FALSE(chest.reels().IsTurning()) << fault;
    }
    EXPECT_THAT(game.chat.lines.end(), game.chat.lines.first()) << "without a word";
}

// The keys are paid, and the chest may be a better one by now.
TEST_F(TreasureChestTest, ALateAnswerStillCounts) {
    Open(4);
    Turn({0, 1, 2});
    Wait(10'100);
    EXPECT_TRUE(chest.MayClose());
    // Unlike in the test before, the window is still open. The answer takes three keys and starts
    // the reels again, so closing is blocked once more.
    Answer(2, 1, 3, 4, 5);
    EXPECT_EQ(chest.keys(), 1);
    EXPECT_FALSE(chest.MayClose());
    Wait(20'000);
    EXPECT_THAT(Shown(), ElementsAre(3, 1, 0));
    EXPECT_TRUE(chest.isUpgraded());
}

TEST_F(TreasureChestTest, SymbolsOfUnusedReelsDontMatter) {
    Open(3);
    Turn({0});
    // Only the first lock was opened. The 255s would be faults on reels in use, but here they must
    // not spoil the turn; unused reels keep -1.
    Answer(2, 0, 2, 255, 255);
    Wait(20'000);
    EXPECT_FALSE(chest.runs());
    EXPECT_THAT(Shown(), ElementsAre(2, -1, -1));
    EXPECT_EQ(chest.keys(), 2);
}

TEST_F(TreasureChestTest, NothingElseCanBeDoneMeanwhile) {
    // A closed chest must let the press through to others; an open one takes presses, keys and the
    // exit menu.
    EXPECT_FALSE(game.places.rightPress.Offer(RightPressPlace::TreasureChest, {}));
    Open(3);
    EXPECT_TRUE(game.places.rightPress.Offer(RightPressPlace::TreasureChest, {}));
    EXPECT_TRUE(game.places.keys.Offer(KeyPlace::TreasureChest, {}));
    EXPECT_TRUE(game.places.exitMenu.Offer(ExitMenuPlace::TreasureChest, 1));
}

} // namespace
