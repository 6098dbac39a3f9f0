/*
 * Opens the exit menu on a test screen, answers it with clicks and lets its time run out frame by
 * frame. What comes of it is read from the state shared with the screen, from the packets that the
 * server heard and from the recorded end of the game.
 */
#include "Play/ExitMenu.h"
#include "Interface/Dialogs/AgreeDialog.h"
#include "Interface/Dialogs/GameMessageBox.h"
#include "TestScreen/TestScreen.h"
#include "TestWorld/ServerDouble.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

struct ExitMenuTest : testing::Test {
    TestScreen screen;
    ServerDouble server;
    Places& places = screen.places;
    ClientState& state = screen.state;
    RecordedExit end;
    // Stays last, as it is built from the members above.
    ExitMenu menu{{places, state, screen.ui, screen.fonts, server.net, end.exit}};

    void Frame(Milliseconds passed = 20) {
        screen.Frame(passed);
        places.draw.Run(DrawPlace::DisconnectBox, RenderTarget{screen.picture});
    }
    button_type& Button(int index) { return *screen.ui.table.at(index); }
    // Aims at the middle of the button where it stands now, so the tests needn't know the layout.
    void Click(int index) {
        const auto& button = Button(index);
        screen.Click(button.at + Point{button.size.width / 2, button.size.height / 2});
    }
};

TEST_F(ExitMenuTest, TakesTheInterfaceOutOfPlayAndPutsItBack) {
    auto& ui = screen.ui;
    // Each of the four begins differently: 266 and 532 are shown, 267 is hidden and 533 is
    // disabled. A menu that simply showed and enabled everything when it closes would fail below.
    for (int button : {266, 267, 532, 533}) ui.table.set_button(button, {});
    ui.table.show_button(266, true);
    ui.table.show_button(532, true);
    ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    ui.table.enable_button(533, false);

    menu.toggle_exit_menu(ExitMenu::Restart);
    EXPECT_EQ(state.exitMenu, 1);
    // The menu hides 266, but 532 stays in sight and only stops working.
    EXPECT_FALSE(Button(266).seen());
    EXPECT_TRUE(Button(532).seen());
    EXPECT_FALSE(Button(532).live());
    // While the menu is open even a point in the corner counts as hit.
    EXPECT_TRUE(ui.hit_window_rects({10, 10}));
    EXPECT_EQ(ui.edits.focused(), nullptr);
    for (int button : {92, 93, 94}) EXPECT_TRUE(Button(button).shown) << button;
    Frame();

    Click(94);
    EXPECT_EQ(state.exitMenu, 0);
    EXPECT_TRUE(Button(266).live());
    EXPECT_FALSE(Button(267).seen());
    EXPECT_TRUE(Button(532).live());
    EXPECT_EQ(Button(533).state, ButtonState::Disabled); // it was disabled before
    EXPECT_FALSE(Button(94).shown);
    EXPECT_FALSE(ui.hit_window_rects({10, 10}));
    EXPECT_NE(ui.edits.focused(), nullptr);
    EXPECT_FALSE(end.closed);
}

TEST_F(ExitMenuTest, LeavesToAQuestionWhatIsItsOwn) {
    auto& ui = screen.ui;
    AddDialogs(ui);
    // The question and the menu both cover the screen. Closing the menu may lift only its own
    // cover, so the point is free only once the question is hidden too.
    ui.windows.ShowMessageBox(GameMessageBox::Confirm, {.lines = {"Well?"}});
    menu.toggle_exit_menu(ExitMenu::Restart);
    Click(94);
    EXPECT_TRUE(ui.hit_window_rects({10, 10}));
    ui.windows.ShowWindow(0, GameMessageBox::Id);
    EXPECT_FALSE(ui.hit_window_rects({10, 10}));
}

TEST_F(ExitMenuTest, GivesTheKeyboardBackToWhoHadIt) {
    constexpr int letter = 17;
    auto& edits = screen.ui.edits;
    // Two boxes are active and the second has the keyboard, so handing it to the chat box by habit
    // would be noticed.
    for (int box : {EditControlTable::Chat, letter}) edits.set_edit_state(box, EditState::Active);
    edits.focus_edit(letter);
    menu.toggle_exit_menu(ExitMenu::Restart);
    menu.toggle_exit_menu(ExitMenu::Closed);
    EXPECT_EQ(edits.focused(), &edits[letter]);
}

TEST_F(ExitMenuTest, CanBeAnsweredWhateverTheKeyboardHeld) {
    auto& windows = screen.ui.windows;
    // Covers the whole screen and hides itself on Escape, so it would be gone if the key got
    // through to it.
    struct Below : window {
        explicit Below(Ui& ui)
            : window{ui, {.id = 1000, .name = "Below", .size = {800, 600}, .titleBar = {.height = 600}}} {
            Buttons({{"Exit", {0, 0}, Area(9, 9), [this] { Hide(); }, {.key = Key::Escape}}});
        }
    };
    windows.AddWindow(std::make_shared<Below>(screen.ui));
    windows.ShowWindow(1, 1000);
    // Escape goes down before the menu opens in the first round and after it in the second. In
    // both the click must close the menu and leave the window below open.
    for (bool before : {true, false}) {
        if (before) windows.DispatchKey(Key::Escape, true);
        menu.toggle_exit_menu(ExitMenu::Restart);
        if (!before) windows.DispatchKey(Key::Escape, true);
        Click(94);
        EXPECT_EQ(state.exitMenu, 0);
        EXPECT_TRUE(windows.GetWindow(1000)->IsOpenFlag());
    }
}

TEST_F(ExitMenuTest, ReturnsToTheCharactersAfterTenSeconds) {
    menu.toggle_exit_menu(ExitMenu::Restart);
    Frame();
    Click(92);
    Click(92); // the second click is ignored
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{199, 1}));
    // Each frame is a little longer than a second and so counts as one. After nine the game still
    // goes on, and the tenth ends it.
    for (int second = 0; second < 9; ++second) Frame(1001);
    EXPECT_EQ(state.app, AppState::InGame);
    EXPECT_THAT(server.Heard(), ElementsAre());
    Frame(1001);
    EXPECT_EQ(state.app, AppState::RestartQuestion);
    EXPECT_EQ(state.exitMenu, 0);
    EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{199, 0}, PacketWriter{199, 2}));
}

TEST_F(ExitMenuTest, ClosesTheOptionsBeforeItAsks) {
    auto& windows = screen.ui.windows;
    // The options stay closed after the answer, unlike the buttons, which the menu puts back.
    windows.AddWindow(std::make_shared<window>(screen.ui, WindowData{.id = WindowId::GameSetting}));
    windows.ShowWindow(1, WindowId::GameSetting);
    menu.toggle_exit_menu(ExitMenu::Restart);
    Click(94);
    EXPECT_FALSE(windows.IsShown(WindowId::GameSetting));
}

TEST_F(ExitMenuTest, ASilentServerCountsAsLost) {
    menu.toggle_exit_menu(ExitMenu::Restart);
    Frame();
    Click(92);
    // These ten seconds are the countdown, and the silence is measured after it. It isn't yet too
    // long after 15 seconds but is after 35, so the limit lies between them.
    for (int second = 0; second < 10; ++second) Frame(1001);
    ASSERT_EQ(state.app, AppState::RestartQuestion);
    for (int second = 0; second < 15; ++second) Frame(1001);
    EXPECT_EQ(state.exitMenu, ExitMenu::Closed);
    for (int second = 0; second < 20; ++second) Frame(1001);
    ASSERT_EQ(state.exitMenu, ExitMenu::Disconnected);
    Click(91);
    EXPECT_TRUE(end.closed);
}

TEST_F(ExitMenuTest, OnTheWayIntoTheWorldSilenceCountsAsLostToo) {
    // Stays on one screen for the given seconds, in frames of one second, and tells which menu is
    // open afterwards.
    const auto wait = [this](Screen shown, int seconds) {
        state.ScreenState = shown;
        for (int second = 0; second < seconds; ++second) Frame(1000);
        return state.exitMenu;
    };
    state.app = AppState::FrontEnd;
    wait(Screen::Heroes, 100);
    // Silence counts only while the world is being entered, and 20 seconds are still allowed. The
    // count starts anew after another screen or when WorldEntryProgress changes, so three
    // stretches of 20 pass. The last two aren't parted by anything, and their 40 seconds are too
    // long.
    EXPECT_EQ(wait(Screen::EnteringWorld, 20), ExitMenu::Closed);
    EXPECT_EQ(wait(Screen::SecondPassword, 100), ExitMenu::Closed) << "the player may take his time";
    EXPECT_EQ(wait(Screen::EnteringWorld, 20), ExitMenu::Closed);
    ++state.WorldEntryProgress; // a packet has come
    EXPECT_EQ(wait(Screen::EnteringWorld, 20), ExitMenu::Closed);
    EXPECT_EQ(wait(Screen::EnteringWorld, 20), ExitMenu::Disconnected);
    Click(91);
    EXPECT_TRUE(end.closed);
}

TEST_F(ExitMenuTest, ALostConnectionEndsTheGame) {
    server.net.DisconnectionCode = 0x2A;
    menu.toggle_exit_menu(ExitMenu::Disconnected);
    // Opening this menu has already ended both connections, before the player clicks anything.
    EXPECT_FALSE(server.net.login().IsConnected());
    EXPECT_FALSE(server.net.current().IsConnected());
    Frame();
    Click(91);
    EXPECT_TRUE(end.closed);
}

TEST_F(ExitMenuTest, AnswersForADeadHero) {
    // Button 89 sends 1 and button 90 sends 0. Either one closes the menu, so it is opened again
    // for each, and neither ends the game.
    for (auto [button, answer] : {std::pair{89, 1}, {90, 0}}) {
        menu.toggle_exit_menu(ExitMenu::Resurrection);
        Frame();
        Click(button);
        EXPECT_THAT(server.Heard(), ElementsAre(PacketWriter{248, 0}.u8(static_cast<std::uint64_t>(answer))));
        EXPECT_EQ(state.exitMenu, 0);
    }
    EXPECT_FALSE(end.closed);
}

} // namespace
