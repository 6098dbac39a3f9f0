#include "Play/Invitations.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct InvitationsTest : testing::Test {
    TestGame game;
    TestScreen& screen = game.screen;
    Ui& ui = game.ui;
    ServerDouble& server = game.server;
    Invitations& invitations = game.invitations;
    std::vector<std::string> told;

    InvitationsTest() {
        game.Start();
        game.world.hero().identity.serial = 0x01020304;
        invitations.SetQuestDialogState = [this](int mode, int step) {
            told.push_back(Sprintf("state %d %d", mode, step));
        };
        invitations.SubmitChatLine = [this](auto& line) { told.push_back(line); };
        screen.log.lines.clear();
    }

    void Answer(int dialog, const char* button) {
        auto& b = ui.windows.GetWindow(dialog)->Button(button);
        ASSERT_TRUE(b.shown);
        screen.Click(b.at + Point{5, 5});
    }
    void Type(std::string_view text) {
        for (char c : text) screen.Type({c});
    }
};

TEST_F(InvitationsTest, AnswersGoToTheServer) {
    struct {
        int dialog;
        std::function<void()> ask;
        PacketWriter yes;
        std::optional<PacketWriter> no = {};
    } const cases[] = {
        {WindowId::BuddyAgree, [&] { invitations.AskBuddy(7, "Li"); }, PacketWriter{192, 7}.u32(7).u8(1),
         PacketWriter{192, 7}.u32(7).u8(0)},
        {WindowId::MatchAgree, [&] { invitations.AskMatch(9, "Li"); }, PacketWriter{209, 22}.u32(9).u8(1),
         PacketWriter{209, 22}.u32(9).u8(0)},
        {WindowId::Miscellaneous, [&] { invitations.AskAtNpc(Invitations::AtNpc::Teleport, 300); },
         PacketWriter{97, 1}.u32(300)},
        {WindowId::Miscellaneous, [&] { invitations.AskAtNpc(Invitations::AtNpc::Guild, 300); },
         PacketWriter{75, 120}.u8(44)},
        {WindowId::Miscellaneous, [&] { invitations.AskAtNpc(Invitations::AtNpc::JoinUnion, 0); },
         PacketWriter{76, 11}.u32(0x01020304).upTo(30)},
        {WindowId::Miscellaneous, [&] { invitations.AskAtNpc(Invitations::AtNpc::LeaveUnion, 0); },
         PacketWriter{76, 13}.u32(0x01020304)},
        {WindowId::GeneralConfirmWindow, [&] { invitations.AskAboutUnionHouse(3, 2); },
         PacketWriter{45, 115}.u16(3).u16(2)},
    };
    for (auto& [dialog, ask, yes, no] : cases)
        for (auto* button : {"Yes", "No", "Exit"}) {
            screen.Frame(5000);
            ask();
            screen.Frame(1000);
            Answer(dialog, button);
            EXPECT_FALSE(ui.windows.IsPopupActive());
            if (button == std::string{"Yes"})
                EXPECT_THAT(server.Heard(), ElementsAre(yes));
            else if (no)
                EXPECT_THAT(server.Heard(), ElementsAre(*no));
            else
                EXPECT_THAT(server.Heard(), IsEmpty());
        }
    EXPECT_THAT(screen.log.lines, testing::Contains("The match of beasts isn't built yet"));
}

// Who asks while somebody else is waiting for an answer, and what both hear.
TEST_F(InvitationsTest, OthersAlwaysGetAnAnswer) {
    using enum InvitationFrom;
    const auto receive = [&](InvitationFrom who, const char* name) {
        invitations.Receive(
            who, {name}, [&, name](bool yes) { told.push_back(name + std::string{yes ? ": yes" : ": no"}); });
    };
    const struct {
        InvitationFrom first, second;
        std::vector<std::string> atOnce, afterYes;
    } cases[] = {
        {Partner, Party, {"second: no"}, {"first: yes"}},
        {Party, Partner, {"second: no"}, {"first: yes"}},
        {Partner, Partner, {"second: no"}, {"first: yes"}},
        {Partner, Opponent, {"first: no"}, {"second: yes"}},
        {Party, Opponent, {"first: no"}, {"second: yes"}},
        {Buddy, Opponent, {"second: no"}, {"first: yes"}},
        {Opponent, Buddy, {"second: no"}, {"first: yes"}},
        {Buddy, Traveller, {"first: no"}, {"second: yes"}},
        {Traveller, Party, {"second: no"}, {"first: yes"}},
    };
    for (const auto& [first, second, atOnce, afterYes] : cases) {
        screen.Frame(5000);
        receive(first, "first");
        receive(second, "second");
        screen.Frame(1000);
        EXPECT_EQ(std::exchange(told, {}), atOnce);
        for (const int box : {WindowId::ItemTradeAgree, WindowId::PartyAgree, WindowId::MatchAgree,
                              WindowId::BuddyAgree, WindowId::BudyWarpAgree})
            if (ui.windows.IsShown(box)) Answer(box, "Yes");
        EXPECT_EQ(std::exchange(told, {}), afterYes);
    }

    receive(Party, "left alone");
    game.places.reset.Run(ResetStretch::PlayersWork);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("left alone: no"));
    game.options.Refuse(RequestKind::Groups, true);
    receive(Party, "bore");
    invitations.isSelling = [] { return true; };
    receive(Partner, "customer");
    EXPECT_THAT(told, ElementsAre("bore: no", "customer: no"));
    EXPECT_FALSE(ui.windows.IsPopupActive());
}

// What he types or clicks just now isn't meant for it.
TEST_F(InvitationsTest, AQuestionIsReadBeforeItIsAnswered) {
    invitations.AskBuddy(7, "Li");
    Answer(WindowId::BuddyAgree, "Yes");
    for (const Key key : {Key::Enter, Key::Escape}) screen.Press(key);
    screen.Frame(1000);
    screen.Press(Key::Enter); // the end of a line
    EXPECT_THAT(server.Heard(), IsEmpty());
    EXPECT_TRUE(invitations.IsPending(InvitationFrom::Buddy));
    screen.Press(Key::Escape);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{192, 7}.u32(7).u8(0)));
}

TEST_F(InvitationsTest, WhoInsistsIsNotHeard) {
    const auto asks = [this](const char* name, InvitationFrom who = InvitationFrom::Partner) {
        return invitations.Receive(who, {name}, [this](bool yes) { told.push_back(yes ? "yes" : "no"); });
    };
    EXPECT_TRUE(asks("Li"));
    invitations.cancel_pending_requests();
    for (int i = 0; i < 100; ++i) {
        EXPECT_FALSE(asks("Li"));
        screen.Frame(500);
    }
    EXPECT_THAT(std::exchange(told, {}), testing::AllOf(testing::SizeIs(101), testing::Each("no")));
    EXPECT_TRUE(asks("Mei"));
    invitations.cancel_pending_requests();
    screen.Frame(4000);
    EXPECT_TRUE(asks("Li"));
    invitations.cancel_pending_requests(); // Li has taken a step
    screen.Frame(1500);
    EXPECT_TRUE(asks("Li"));

    // What he has asked for himself he may ask for as often as he likes.
    for (int i = 0; i < 2; ++i) {
        invitations.cancel_pending_requests();
        EXPECT_TRUE(asks("Leave?", InvitationFrom::Himself));
    }
}

TEST_F(InvitationsTest, TheDeadAreNotDisturbed) {
    const auto asks = [this](const char* name) {
        return invitations.Receive(InvitationFrom::Party, {name},
                                   [this](bool yes) { told.push_back(yes ? "yes" : "no"); });
    };
    EXPECT_TRUE(asks("Li"));
    constexpr int resurrection = 5;
    game.places.exitMenu.Run(ExitMenuPlace::Menu, resurrection);
    EXPECT_THAT(told, ElementsAre("no"));
    auto held = ui.held.Everything();
    EXPECT_FALSE(asks("Mei"));
    EXPECT_THAT(told, ElementsAre("no", "no"));
    held.reset();
    EXPECT_TRUE(asks("Mei"));
}

// Who wants no duels doesn't lose another question to one.
TEST_F(InvitationsTest, WhatIsRefusedTakesNothingAway) {
    invitations.Receive(InvitationFrom::Partner, {"Li"},
                        [this](bool yes) { told.push_back(yes ? "yes" : "no"); });
    game.options.Refuse(RequestKind::Matches, true);
    invitations.AskMatch(9, "Mei");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{209, 22}.u32(9).u8(0)));
    EXPECT_TRUE(invitations.IsPending(InvitationFrom::Partner));
    EXPECT_THAT(told, IsEmpty());
}

TEST_F(InvitationsTest, ANameIsAskedForUntilItIsGood) {
    invitations.AskForName();
    Type("Li$");
    Answer(WindowId::GeneralMessageBox, "Yes");
    EXPECT_THAT(server.Heard(), IsEmpty());
    EXPECT_EQ(ui.edits[58].text(), "");
    Type("TwelveLetters");
    Answer(WindowId::GeneralMessageBox, "Yes");
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{226, 3}.text("TwelveLetter", 13)));
    invitations.AskForName();
    Answer(WindowId::GeneralMessageBox, "Yes");
    EXPECT_THAT(server.Heard(), IsEmpty());
    EXPECT_FALSE(ui.windows.IsPopupActive());
}

TEST_F(InvitationsTest, TheTutorialAsksTwice) {
    auto answer = [&](std::vector<const char*> buttons) {
        invitations.OfferTutorial();
        for (auto* button : buttons) Answer(WindowId::TutorialStart, button);
        EXPECT_FALSE(ui.windows.IsPopupActive());
        return std::exchange(told, {});
    };
    EXPECT_THAT(answer({"Yes", "Yes"}), ElementsAre("state 1 99", "state 1 10", "/charmark on"));
    EXPECT_THAT(answer({"Yes", "No"}), ElementsAre("state 1 99", "state 1 10"));
    EXPECT_THAT(answer({"No", "Yes"}), ElementsAre("state 1 99", "state 1 9", "/charmark on"));
    EXPECT_THAT(answer({"No", "No"}), ElementsAre("state 1 99", "state 1 9"));
}

TEST_F(InvitationsTest, QuestItemsAreHandedOverOnce) {
    invitations.GetItemsForQuest = [] { return Invitations::ItemsForQuest{3, 1001}; };
    auto answer = [&](const char* button) {
        invitations.AskForQuestItems("Three herbs\nplease", 77, 0xFFFF);
        screen.Frame(600);
        Answer(GameMessageBox::Id, button);
        return server.Heard();
    };
    const auto items = PacketWriter{85, 6}.u32(77).u16(0xFFFF).u32(3).u32(1001).upTo(130);
    EXPECT_THAT(answer("Yes"), ElementsAre(items));
    EXPECT_THAT(answer("Yes"), IsEmpty()); // a second one at once would give twice as many
    EXPECT_THAT(answer("Yes"), ElementsAre(items));
    EXPECT_THAT(answer("No"), ElementsAre(PacketWriter{85, 6}.u32(77).u16(0).u8(' ').upTo(130)));
}

} // namespace
