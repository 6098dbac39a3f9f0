#pragma once
// The game's screen for tests: the toolkit with the test world's pictures, a clock that only the test moves,
// and functions for the player's input.
//
//     TestScreen screen{{{470, {"", "Members", "Merits"}}}};     // texts 0 to 2 of group 470
//     screen.ui.windows.AddWindow(std::make_shared<MyWindow>(screen.ui));
//     screen.ui.windows.ShowWindow(1, 3);
//     screen.Click({216, 417});
//     screen.Frame();

#include "Play/Input/InterfaceHooks.h"
#include "TestScreen/TestDisplay.h"
#include "TestWorld/EmptyWorld.h"

struct TestScreen {
    using Texts = std::vector<std::pair<int, std::vector<std::string>>>;
    // With a real display, typing and the clipboard go through it. With a world, its time and its answers are
    // used.
    explicit TestScreen(const Texts& said = {}, Display* real = nullptr, EmptyWorld* world = nullptr);

    // The player's input. It takes the same way as in the client.
    void Handle(const InputEvent& event) { HandleInput(event, ui, router); }
    void Move(Point to);
    bool Press(Point at); // false when the press goes to the world
    void Release(Point at);
    bool Click(Point at);
    // Clicks on the middle of a window's button, in the next frame. The button has to be visible.
    void Click(int window, const ButtonId& button, int number = 0);
    void DoubleClick(Point at); // the second click, after a normal one
    void RightClick(Point at);
    void Drag(Point from, Point to);
    void Wheel(Point at, int steps);

    void Type(const std::string& utf8);
    void Press(Key key, Modifiers modifiers = {}); // also releases the key
    void Answer(int dialog, bool yes);             // after it was read

    void Frame(Milliseconds passed = 20);
    void Read() { Frame(Presses::Reaction); } // a question that has just opened doesn't take every press
    void Save(const std::string& name) const; // writes /tmp/NAME.png, for people to look at

    RecordedLog log;
    TestTime ownTime;
    Questions ownAnswers;
    ManualClock& time;
    FrameClock& clock;
    TextDeal texts;
    CFontMng fonts;
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    std::vector<int> sounds;
    TestDisplay display;
    Ui ui;
    Places places;
    ClientState state{.app = AppState::InGame, .ScreenState = Screen::InGame, .WorldReady = true};
    InputState input;
    std::function<HeroView()> hero = [] { return HeroView{}; };
    InputRouter router{places,
                       state,
                       input,
                       {.clock = clock,
                        .hero = [this] { return hero(); },
                        .overWindow = [this](Point at) { return ui.hit_window_rects(at); }}};
    Hook interface = HangInInterface(places, ui, fonts);
};
