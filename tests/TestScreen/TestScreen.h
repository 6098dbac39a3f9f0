#pragma once
// A game screen to play on: the toolkit with the test world's pictures, a clock that stands until it is
// moved, and the player's hands.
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
    // What is typed and copied goes through a real display when there is one; a world brings its own time
    // and its answers.
    explicit TestScreen(const Texts& said = {}, Display* real = nullptr, EmptyWorld* world = nullptr);

    // The player's hands. Whatever he does takes the same road as in the client.
    void Handle(const InputEvent& event) { HandleInput(event, ui, router); }
    void Move(Point to);
    bool Press(Point at); // false when it goes to the world
    void Release(Point at);
    bool Click(Point at);
    void DoubleClick(Point at); // after a first one
    void RightClick(Point at);
    void Drag(Point from, Point to);
    void Wheel(Point at, int steps);

    void Type(const std::string& utf8);
    void Press(Key key, Modifiers modifiers = {}); // and lets it go
    void Answer(int dialog, bool yes);             // once he has read it

    void Frame(Milliseconds passed = 20);
    void Save(const std::string& name) const; // to look at: /tmp/NAME.png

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
    std::vector<Hook> hooks = HangInInterface(places, ui, fonts);
};
