// Questions to the player, answered with mouse and keyboard.

#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "Interface/TextLines.h"
#include "TestScreen/TestScreen.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The message box and the other dialogs are opened here by their usual calls and answered with
// clicks and keys sent through the screen. The callbacks of a question write their names into
// given, which Given hands over and empties, so each check sees only the answers since the last
// one.
struct DialogTest : testing::Test {
    TestScreen screen{{{471, {"OK", "Cancel"}}}};
    Ui& ui = screen.ui;
    UIRenderManager& windows = ui.windows;
    std::vector<std::string> given;
    // Dialogs that features provide.
    std::vector<Hook> boxes{ProvideDialog(ui, {WindowId::BuddyAgree}),
                            ProvideDialog(ui, {WindowId::MatchAgree}),
                            ProvideDialog(ui, {WindowId::SiegeSupportAgree, MessageFrame, {.middle = 115}})};

    // The members are initialised before this body runs, so the dialogs in boxes are already
    // provided when the windows are created.
    DialogTest() {
        windows.CreateWindows();
        AddDialogs(ui);
    }

    Question Asking(std::vector<std::string> lines = {"Well?"}) {
        auto give = [this](const char* answer) { return [this, answer] { given.push_back(answer); }; };
        return {.lines = std::move(lines), .yes = give("yes"), .no = give("no"), .close = give("close")};
    }
    std::vector<std::string> Given() { return std::exchange(given, {}); }

    void Press(window& in, const std::string& button) {
        auto& b = in.Button(button);
        EXPECT_TRUE(b.shown) << button;
        // The click goes to the middle of the button by way of the screen, and not to its
        // callback, so it also fails if another window takes it.
        screen.Click(b.at + Point{b.size.width / 2, b.size.height / 2});
    }
    GameMessageBox& box() { return *windows.Find<GameMessageBox>(GameMessageBox::Id); }
};

TEST_F(DialogTest, HasThreeAnswers) {
    for (auto* button : {"Yes", "No", "Exit"}) {
        windows.ShowMessageBox(GameMessageBox::Confirm, Asking());
        EXPECT_TRUE(windows.IsPopupActive());
        Press(box(), button);
        EXPECT_FALSE(windows.IsPopupActive());
    }
    EXPECT_THAT(Given(), ElementsAre("yes", "no", "close"));
}

TEST_F(DialogTest, ForgetsWhatItAskedBefore) {
    auto timed = Asking();
    // The time limit of the first question must not close the notice that replaces it, and its
    // callbacks must not be called by the notice's button.
    timed.closeAfter = 1000;
    windows.ShowMessageBox(GameMessageBox::Confirm, timed);
    windows.ShowMessageBox(GameMessageBox::Notice, {.lines = {"The shop has closed."}});
    screen.Frame(5000);
    EXPECT_TRUE(windows.IsPopupActive());
    Press(box(), "Ok");
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_THAT(Given(), IsEmpty());
}

TEST_F(DialogTest, AnAnswerMayAskAgain) {
    auto first = Asking();
    // The callback opens the same box while its own answer is still being handled. If the box were
    // closed after the callback, the second question would vanish with it.
    first.yes = [&] { windows.ShowMessageBox(GameMessageBox::Confirm, Asking({"Really?"})); };
    windows.ShowMessageBox(GameMessageBox::Confirm, first);
    Press(box(), "Yes");
    EXPECT_TRUE(windows.IsPopupActive());
    Press(box(), "Yes");
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_THAT(Given(), ElementsAre("yes"));
}

TEST_F(DialogTest, ClosesByItself) {
    auto question = Asking();
    question.closeAfter = 3000;
    windows.ShowMessageBox(GameMessageBox::Notice, question);
    // One millisecond before the limit the box is still open; at exactly 3000 it closes and gives
    // the answer close.
    screen.Frame(2999);
    EXPECT_TRUE(windows.IsPopupActive());
    screen.Frame(1);
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_THAT(Given(), ElementsAre("close"));

    CMessageCheck::ShowMessage(ui, question);
    screen.Frame(3000);
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_THAT(Given(), IsEmpty()); // closing this dialog isn't an answer
}

TEST_F(DialogTest, LongLinesStayInTheFrame) {
    // Codes don't count towards the width: "one two " with its space is eight characters. The
    // second line begins with the codes met so far, so that it goes on in the same colour.
    EXPECT_THAT(BreakMarked("$5one two$6 three", 8), ElementsAre("$5one two$6 ", "$5$6three"));
    EXPECT_THAT(BreakMarked("", 8), ElementsAre(""));
    EXPECT_THAT(FitLines({"one two three", "four"}, 8, 5), ElementsAre("one two ", "three", "four"));
    // Breaking everything would give four lines where three are allowed. So the rest of the first
    // line stays whole, although "three four" is wider than eight.
    EXPECT_THAT(FitLines({"one two three four", "$5five"}, 8, 3),
                ElementsAre("one two ", "three four", "$5five"))
        << "with more lines nothing would be drawn";

    const auto overflows = [this](int kind) {
        // One word of sixty letters has no space to break at, and is far too wide for the frame.
        windows.ShowMessageBox(kind, {.lines = {std::string(60, 'W')}});
        screen.Frame();
        const auto beside = [this] {
            const auto area = box().area();
            std::uint32_t seen = 0;
            for (int y = area.top; y < area.bottom; ++y)
                seen |= screen.picture.row<std::uint32_t>(y)[area.right + 20];
            return seen;
        };
        return beside() != 0;
    };
    for (int kind : {GameMessageBox::Quest, GameMessageBox::Notice}) EXPECT_FALSE(overflows(kind)) << kind;
}

// The area that the message box takes from the world depends on its kind.
TEST_F(DialogTest, HoldsClicksBackFromTheWorld) {
    struct {
        int kind;
        bool everywhere;
        bool isOpen;
    } const cases[] = {{GameMessageBox::Quest, false, true},
                       {GameMessageBox::Notice, true, false},
                       {GameMessageBox::Gamble, true, false},
                       {GameMessageBox::Unseen, false, true},
                       {GameMessageBox::Confirm, true, false}};
    for (auto& [kind, everywhere, isOpen] : cases) {
        windows.ShowMessageBox(kind, Asking());
        // The first point lies far from the box and the second inside it. Kinds that block the
        // whole screen hit both, the others only their own area. IsOpen is true just for those
        // that leave the rest of the world free, although each box is shown.
        EXPECT_EQ(ui.hit_window_rects({10, 10}), everywhere);
        EXPECT_TRUE(ui.hit_window_rects({400, 400}));
        EXPECT_EQ(box().IsOpen(), isOpen);
        windows.ShowWindow(0, GameMessageBox::Id);
        EXPECT_FALSE(ui.hit_window_rects({400, 400}));
    }
    // A notice that stays open keeps clicks from the world, too.
    windows.ShowMessageBox(GameMessageBox::Notice, {});
    // As long as this object exists, clicks are held back from the world, even after the notice
    // has been told to close.
    auto work = ui.held.World();
    windows.ShowWindow(0, GameMessageBox::Id);
    EXPECT_TRUE(ui.hit_window_rects({400, 400}));
}

TEST_F(DialogTest, OpensAtItsPlace) {
    auto place = [&](Question question) {
        windows.ShowMessageBox(GameMessageBox::Notice, std::move(question));
        return box().area().origin();
    };
    EXPECT_EQ(place({.x = 10, .y = 20}), (Point{10, 20}));
    windows.ShowWindow(0, GameMessageBox::Id);
    // A coordinate that the question leaves out takes its default, as the box was closed before.
    EXPECT_EQ(place({.x = 10}), (Point{10, 320}));
    windows.ShowWindow(0, GameMessageBox::Id);
    EXPECT_EQ(place({}), (Point{285, 320}));
    screen.Drag({300, 325}, {310, 225});
    screen.Frame();
    // The drag goes 10 to the right and 100 up: from (285, 320) to (295, 220).
    EXPECT_EQ(box().area().origin(), (Point{295, 220}));
    // The notice is still open here, so the missing x keeps the place it was dragged to, and only
    // y changes.
    EXPECT_EQ(place({.y = 100}), (Point{295, 100}));
    Press(box(), "Ok");
    windows.ShowMessageBox(GameMessageBox::Confirm, {});
    screen.Drag({300, 325}, {310, 225}); // only notices can be dragged
    EXPECT_EQ(box().area().origin(), (Point{285, 320}));
}

TEST_F(DialogTest, TheNewerBoxStandsInTheMiddle) {
    auto place = [&](const MessageLook& look, Question question = {}) {
        CMessageCheck::ShowMessage(ui, std::move(question), look);
        screen.Frame();
        return windows.GetWindow(CMessageCheck::Id)->area();
    };
    // The box is centred on (400, 240). Half of 229 and of 134, rounded down, are 114 and 67.
    EXPECT_EQ(place({}), Rect::at({400 - 114, 240 - 67}, {229, 134}));
    EXPECT_EQ(place({.picture = 3}), Rect::at({400 - 160, 240 - 100}, {320, 200}));
    windows.AddWindow(std::make_shared<window>(
        ui, WindowData{.id = 3, .name = "Bag", .at = {100, 200}, .size = {300, 200}}));
    // With an owner the middle is that of the owner's window: 100 + 300 / 2 and 200 + 200 / 2.
    EXPECT_EQ(place({.owner = 3}).origin(), (Point{100 + 150 - 114, 200 + 100 - 67}));
    // A given x counts from the owner's left edge, so 10 becomes 110, while y is still centred.
    EXPECT_EQ(place({.owner = 3}, {.x = 10}).origin(), (Point{110, 200 + 100 - 67}));

    auto both = Asking({"$5Buy it?", "It costs 300 gold."});
    CMessageCheck::ShowMessage(ui, both, {.buttons = MessageLook::OkAndCancel});
    screen.Frame();
    auto box = windows.GetWindow(CMessageCheck::Id);
    EXPECT_EQ(box->Button("Cancel").at.x - box->Button("Ok").at.x, 102 + 10);
    Press(*box, "Cancel");
    CMessageCheck::ShowMessage(ui, both);
    // The same window is used again with the plain look, so the Cancel button of the question
    // before has to disappear.
    EXPECT_FALSE(box->Button("Cancel").shown);
    Press(*box, "Ok");
    EXPECT_THAT(Given(), ElementsAre("no", "yes"));
}

TEST_F(DialogTest, KeysAnswerAsWellButATypedLineIsSentFirst) {
    auto& chat = ui.edits[EditControlTable::Chat];
    ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    chat.onEnter = [&](EditBox& box) {
        // An empty line is not recorded. The later Enter may therefore reach the chat as well
        // without adding to the answers.
        if (!box.empty()) given.push_back(box.text());
        box.SetText("");
    };
    const std::function<void()> ask[] = {
        [&] { windows.ShowMessageBox(GameMessageBox::Confirm, Asking()); },
        [&] { windows.ShowMessageBox(GameMessageBox::Notice, Asking()); },
        [&] { CMessageCheck::ShowMessage(ui, Asking(), {.buttons = MessageLook::OkAndCancel}); },
        [&] { windows.Find<Dialog>(WindowId::BuddyAgree)->Ask(Asking()); },
    };
    for (auto& question : ask) {
        screen.Type("hello");
        question();
        // This Enter belongs to the line that was typed before the dialog opened. It sends the
        // line and must leave the question open; only a fresh press after the release answers it.
        screen.Handle(KeyEvent{Key::Enter, true, false, {}});
        // The key was already held when the dialog opened.
        screen.Handle(KeyEvent{Key::Enter, true, true, {}});
        screen.Handle(KeyEvent{Key::Enter, false, false, {}});
        EXPECT_THAT(Given(), ElementsAre("hello"));
        screen.Press(Key::Enter);
        EXPECT_THAT(Given(), ElementsAre("yes"));
        question();
        screen.Press(Key::Escape);
        // Escape means no in some of these dialogs and close in others, but it has to give exactly
        // one answer.
        EXPECT_THAT(Given(), ElementsAre(testing::AnyOf("no", "close")));
        EXPECT_FALSE(windows.IsPopupActive());
    }
}

TEST_F(DialogTest, EachAgreeDialogAnswersForItself) {
    auto ask = [&](int id) { windows.Find<Dialog>(id)->Ask(Asking({"Somebody", "wants", "something"})); };
    for (int id : {WindowId::Miscellaneous, WindowId::BuddyAgree, WindowId::ArrestReport,
                   WindowId::MatchAgree, WindowId::TutorialStart, WindowId::GeneralMessageBox,
                   WindowId::GeneralConfirmWindow, WindowId::SiegeSupportAgree}) {
        ask(id);
        screen.Frame();
        Press(*windows.GetWindow(id), "Yes");
        EXPECT_FALSE(windows.IsPopupActive()) << id;
    }
    EXPECT_EQ(Given(), std::vector<std::string>(8, "yes"));

    // Two open dialogs can have the same position, but not the same buttons.
    ask(WindowId::MatchAgree);
    ask(WindowId::BuddyAgree);
    Press(*windows.GetWindow(WindowId::BuddyAgree), "No");
    EXPECT_TRUE(windows.IsPopupActive());
    // The newer dialog has been answered by its own button. Escape now reaches the one below,
    // whose answer is also no.
    for (bool pressed : {true, false}) screen.Handle(KeyEvent{Key::Escape, pressed, false, {}});
    EXPECT_FALSE(windows.IsPopupActive());
    EXPECT_THAT(Given(), ElementsAre("no", "no"));
}

} // namespace
