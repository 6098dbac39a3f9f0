/*
 * Puts questions such as trade offers and party invitations to the player and checks whether they
 * are shown, refused, withdrawn or answered. Asks sends one and returns whether it was put to the
 * player. Its callback writes the outcome into told as a name with yes or no, so that one vector
 * shows how many answers were given and in which order. Tests let time pass with screen.Frame,
 * because a box ignores input at first and a name that was told no has to wait.
 * cancel_pending_requests closes what is open between two steps, and counts as a no.
 */
#include "Play/Invitations.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestGame.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// game is declared first, so it outlives the hooks and invitations below, which are registered
// with it and given up in reverse order.
struct InvitationsTest : testing::Test {
    TestGame game;
    TestScreen& screen = game.screen;
    Ui& ui = game.ui;
    ServerDouble& server = game.server;
    Invitations& invitations = game.invitations;
    std::vector<std::string> told;

    std::vector<Hook> boxes = Bring({WindowId::ItemTradeAgree, WindowId::PartyAgree, WindowId::BuddyAgree,
                                     WindowId::BudyWarpAgree, WindowId::MatchAgree});
    // Without whileSelling a question is refused while the hero sells. The customer in
    // OthersAlwaysGetAnAnswer depends on this.
    Invitation partner = invitations.Add({.box = WindowId::ItemTradeAgree});
    Invitation party = invitations.Add({.box = WindowId::PartyAgree, .option = RequestKind::Groups});
    Invitation buddy =
        invitations.Add({.box = WindowId::BuddyAgree, .whileSelling = true, .closes = Closes::Nothing});
    // When this question is shown, an open one in any of the boxes under withdraws is answered no
    // and makes way for it.
    Invitation traveller =
        invitations.Add({.box = WindowId::BudyWarpAgree,
                         .withdraws = {WindowId::ItemTradeAgree, WindowId::PartyAgree, WindowId::BuddyAgree},
                         .whileSelling = true});

    InvitationsTest() {
        game.Start();
        game.world.hero().identity.serial = 0x01020304;
        screen.log.lines.clear();
    }

    // Runs while the members are still being initialised, so it may use only what is declared
    // above boxes, here ui.
    std::vector<Hook> Bring(std::initializer_list<int> ids) {
        std::vector<Hook> hooks;
        for (const int id : ids) hooks.push_back(ProvideDialog(ui, {id}));
        return hooks;
    }
    // The callback copies the name, because the answer may come many frames later, when the
    // caller's string is gone. For a refused question it has already run when Receive returns, so
    // told holds the no at once.
    bool Asks(const Invitation& invitation, const std::string& name) {
        return invitations.Receive(
            invitation, {name}, [this, name](bool yes) { told.push_back(name + (yes ? ": yes" : ": no")); });
    }
    // Clicks through the screen, five pixels inside the button, so the click is ignored like a
    // player's when the box has only just appeared. A failed ASSERT_TRUE leaves this function
    // only; the test that called it goes on.
    void Answer(int dialog, const char* button) {
        auto& b = ui.windows.GetWindow(dialog)->Button(button);
        ASSERT_TRUE(b.shown);
        screen.Click(b.at + Point{5, 5});
    }
};

// The three questions differ in what they close: buddy has Closes::Nothing, party the default and
// offer Closes::Windows. Only offer hides the window behind and stops the sale, only buddy lets a
// talk go on, and the character menu goes for all three.
TEST_F(InvitationsTest, AQuestionMakesRoomForItself) {
    constexpr int behind = 1000;
    int talks = 0, sales = 0, menus = 0;
    // Each counter starts a round at 1 and counts down, so 0 means exactly one call, and a second
    // call would show as -1. The menu returns true on the first call of a round only, like a menu
    // that was open and is now closed.
    const Hook hooks[] = {
        invitations.OnReceived.Add([&] { --talks; }), invitations.stopSelling.Add([&] { --sales; }),
        game.places.transients.Add(TransientPlace::CharacterMenu, [&] { return --menus == 0; })};
    ui.windows.AddWindow(std::make_shared<window>(ui, WindowData{.id = behind, .name = "Behind"}));
    const auto offer = invitations.Add({.box = WindowId::MatchAgree, .closes = Closes::Windows});
    for (const auto& asks : {buddy, party, offer}) {
        talks = sales = menus = 1;
        ui.windows.ShowWindow(1, behind);
        EXPECT_TRUE(Asks(asks, "Li"));
        EXPECT_EQ(talks, asks == buddy ? 1 : 0);
        EXPECT_EQ(sales, asks == offer ? 0 : 1);
        EXPECT_EQ(menus, 0) << "it would lie over the question";
        EXPECT_EQ(ui.windows.IsShown(behind), asks != offer);
        EXPECT_TRUE(ui.windows.IsShown(asks->box));
        // The next question could otherwise be refused because this one is still open.
        invitations.cancel_pending_requests();
    }
}

// A second invitation arrives while the first is still open. Both players get an answer.
TEST_F(InvitationsTest, OthersAlwaysGetAnAnswer) {
    // BuddyAgree is not among the boxes to withdraw, so an open buddy question stays and the
    // opponent is the one who hears no.
    const auto opponent = invitations.Add(
        {.box = WindowId::MatchAgree, .withdraws = {WindowId::ItemTradeAgree, WindowId::PartyAgree}});
    // atOnce is what told holds a second after both questions, afterYes what a click on Yes in the
    // remaining box adds. With partner and opponent, the opponent withdraws the trade box, so
    // "first: no" comes at once and the click gives "second: yes".
    const struct {
        const Invitation &first, &second;
        std::vector<std::string> atOnce, afterYes;
    } cases[] = {
        {partner, party, {"second: no"}, {"first: yes"}},
        {party, partner, {"second: no"}, {"first: yes"}},
        {partner, partner, {"second: no"}, {"first: yes"}},
        {partner, opponent, {"first: no"}, {"second: yes"}},
        {party, opponent, {"first: no"}, {"second: yes"}},
        {buddy, opponent, {"second: no"}, {"first: yes"}},
        {opponent, buddy, {"second: no"}, {"first: yes"}},
        {buddy, traveller, {"first: no"}, {"second: yes"}},
        {traveller, party, {"second: no"}, {"first: yes"}},
    };
    for (const auto& [first, second, atOnce, afterYes] : cases) {
        // The same two names ask in each case. The pause lets the waiting time after their last no
        // run out.
        screen.Frame(5000);
        Asks(first, "first");
        Asks(second, "second");
        // A box must have been open for a while before a click on it counts.
        screen.Frame(1000);
        EXPECT_EQ(std::exchange(told, {}), atOnce);
        // With partner twice, both entries name the same box. The first click closes it, so the
        // second turn finds it hidden and doesn't click again.
        for (const int box : {first->box, second->box})
            if (ui.windows.IsShown(box)) Answer(box, "Yes");
        EXPECT_EQ(std::exchange(told, {}), afterYes);
    }

    Asks(party, "left alone");
    // This part of the reset closes the open question, and the one who asked still hears no.
    game.places.reset.Run(ResetStretch::PlayersWork);
    EXPECT_THAT(std::exchange(told, {}), ElementsAre("left alone: no"));
    game.options.Refuse(RequestKind::Groups, true);
    Asks(party, "bore");
    // The hero counts as selling for as long as this hook is held, here until the end of the test.
    const auto selling = invitations.isSelling.Add([] { return true; });
    Asks(partner, "customer");
    EXPECT_THAT(told, ElementsAre("bore: no", "customer: no"));
    EXPECT_FALSE(ui.windows.IsPopupActive());
}

TEST_F(InvitationsTest, AFeatureTakesItsRulesAlong) {
    // The rule is asked with the id of the box, so it can keep party questions away while a trade
    // still comes through.
    auto busy = invitations.isBusyFor.Add([](int box) { return box == WindowId::PartyAgree; });
    EXPECT_FALSE(Asks(party, "Li"));
    EXPECT_TRUE(Asks(partner, "Mei"));
    invitations.cancel_pending_requests();
    busy.reset();
    screen.Frame(5000);
    EXPECT_TRUE(Asks(party, "Li"));
    told.clear();
    // Giving up the handle while its question is open drops the callback, too. Hiding the box
    // afterwards, which would otherwise be a no, tells nobody.
    party.reset();
    ui.windows.ShowWindow(0, WindowId::PartyAgree);
    EXPECT_THAT(told, IsEmpty());
}

// Some questions are shown even to a busy player, and close by themselves.
TEST_F(InvitationsTest, ALateAnswerIsANo) {
    // whileBusy lets this box open beside the trade. It closes after 10000 ms: at 9000 nothing has
    // been answered, at 9000 + 2000 = 11000 it has. The trade has no closeAfter and stays.
    const auto offer =
        invitations.Add({.box = WindowId::BuddyAgree, .whileBusy = true, .closeAfter = 10'000});
    EXPECT_TRUE(Asks(partner, "Li"));
    EXPECT_TRUE(Asks(offer, "Mei"));
    screen.Frame(9000);
    EXPECT_THAT(told, IsEmpty());
    screen.Frame(2000);
    EXPECT_THAT(told, ElementsAre("Mei: no"));
    EXPECT_TRUE(ui.windows.IsShown(WindowId::ItemTradeAgree));
}

// Keys and clicks right after it appears don't answer the question.
TEST_F(InvitationsTest, AQuestionIsReadBeforeItIsAnswered) {
    Asks(buddy, "Li");
    Answer(WindowId::BuddyAgree, "Yes");
    for (const Key key : {Key::Enter, Key::Escape}) screen.Press(key);
    // From now on the box takes answers. Enter still gives none, while Escape closes the box as a
    // no.
    screen.Frame(1000);
    screen.Press(Key::Enter); // the player ends a chat line
    EXPECT_THAT(told, IsEmpty());
    EXPECT_TRUE(ui.windows.IsShown(WindowId::BuddyAgree));
    screen.Press(Key::Escape);
    EXPECT_THAT(told, ElementsAre("Li: no"));
}

TEST_F(InvitationsTest, WhoInsistsWaitsLongerAfterEachNo) {
    // silent is how long a name is turned away after its question has closed. It starts at 1000 ms
    // and doubles with each click on No, but only up to 30000, so 16000 is followed by 30000 and
    // not 32000. A question that closes without a click leaves it as it was.
    const struct {
        bool answers; // or the player takes a step, which closes the question
        Milliseconds silent;
    } cases[] = {{false, 1000}, {false, 1000}, {true, 2000},   {true, 4000},  {false, 4000},
                 {true, 8000},  {true, 16000}, {true, 30'000}, {true, 30'000}};
    for (const auto& [answers, silent] : cases) {
        EXPECT_TRUE(Asks(partner, "Li")) << "though Li has never stopped asking";
        screen.Frame(1000);
        if (answers)
            Answer(WindowId::ItemTradeAgree, "No");
        else
            invitations.cancel_pending_requests();
        EXPECT_FALSE(Asks(partner, "Li"));
        // Li tries again 100 ms too early and is refused. The 200 ms at the end of the round carry
        // the time past the limit, so the next round also shows that trying too early doesn't
        // prolong the wait.
        screen.Frame(silent - 100);
        EXPECT_FALSE(Asks(partner, "Li"));
        // One no comes from the question that was closed, two from the attempts that were turned
        // away.
        EXPECT_THAT(std::exchange(told, {}), testing::AllOf(testing::SizeIs(3), testing::Each("Li: no")));
        // The wait belongs to a name and not to the box. The time in the name makes it a new one
        // in each round.
        EXPECT_TRUE(Asks(partner, "Mei" + std::to_string(screen.time.Now())));
        invitations.cancel_pending_requests();
        told.clear();
        screen.Frame(200);
    }
    // After ten quiet minutes the wait is back at 1000 ms, so 1500 ms are enough between two
    // questions.
    screen.Frame(600'000);
    for (int i = 0; i < 2; ++i) {
        EXPECT_TRUE(Asks(partner, "Li")) << "this is forgotten";
        invitations.cancel_pending_requests();
        screen.Frame(1500);
    }

    // An invitation that the player has caused can be repeated.
    const auto own = invitations.Add({.box = WindowId::GuildFrontWin, .mayInsist = true});
    for (int i = 0; i < 2; ++i) {
        invitations.cancel_pending_requests();
        EXPECT_TRUE(Asks(own, "Leave?"));
    }
}

// The rest of a letter would be said aloud. A box in which nobody writes keeps no question away.
TEST_F(InvitationsTest, AnOfferDoesNotCloseALetterThatIsBeingWritten) {
    constexpr int letter = 17;
    const auto offer = invitations.Add({.box = WindowId::MatchAgree, .closes = Closes::Windows});
    // A minute is longer than the longest wait of 30000 ms. Li can therefore ask again each time,
    // and a false can only come from the letter.
    const auto comes = [&] {
        screen.Frame(60'000);
        const bool asked = Asks(offer, "Li");
        invitations.cancel_pending_requests();
        return asked;
    };
    ui.edits.set_edit_state(letter, EditState::Active);
    ui.edits.focus_edit(letter);
    EXPECT_TRUE(comes());
    // Text that is set by the program doesn't count as writing. Only typing, as below, keeps the
    // offer away.
    ui.edits[letter].SetText("the notice of a guild, for instance");
    EXPECT_TRUE(comes());
    screen.Type("Dear Ana");
    EXPECT_FALSE(comes());
    EXPECT_TRUE(Asks(party, "Li")) << "this closes no window";
    invitations.cancel_pending_requests();
    ui.edits.set_edit_state(letter, EditState::Hidden);
    EXPECT_TRUE(comes());
    screen.Type("hello"); // in the chat
    EXPECT_TRUE(comes());
}

TEST_F(InvitationsTest, TheDeadAreNotDisturbed) {
    EXPECT_TRUE(Asks(party, "Li"));
    constexpr int resurrection = 5;
    game.places.exitMenu.Run(ExitMenuPlace::Menu, resurrection);
    EXPECT_THAT(told, ElementsAre("Li: no"));
    // While this handle lives, questions are refused at once. Such a no starts no waiting time:
    // Mei gets through directly after the reset, without a frame between.
    auto held = ui.held.Everything();
    EXPECT_FALSE(Asks(party, "Mei"));
    EXPECT_THAT(told, ElementsAre("Li: no", "Mei: no"));
    held.reset();
    EXPECT_TRUE(Asks(party, "Mei"));
}

// A story can be interrupted, although it disables everything else.
TEST_F(InvitationsTest, QuestionsThatLiveOnAreAnswered) {
    // The handle is kept to the end, so the question arrives and its button is clicked while the
    // rest is disabled.
    const auto story = ui.held.Everything({.questions = true});
    EXPECT_TRUE(Asks(party, "Li"));
    screen.Frame(1000);
    Answer(WindowId::PartyAgree, "Yes");
    EXPECT_THAT(told, ElementsAre("Li: yes"));
}

// A player who refuses duels doesn't lose another question because of one.
TEST_F(InvitationsTest, WhatIsRefusedTakesNothingAway) {
    Asks(partner, "Li");
    const auto opponent = invitations.Add({.box = WindowId::MatchAgree,
                                           .option = RequestKind::Matches,
                                           .withdraws = {WindowId::ItemTradeAgree}});
    // The option has to be checked before any box is withdrawn. Otherwise Li's trade would be
    // closed for a question that is never shown, and told would also hold "Li: no".
    game.options.Refuse(RequestKind::Matches, true);
    EXPECT_FALSE(Asks(opponent, "Mei"));
    EXPECT_TRUE(ui.windows.IsShown(WindowId::ItemTradeAgree));
    EXPECT_THAT(told, ElementsAre("Mei: no"));
}

} // namespace
