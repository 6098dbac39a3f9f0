#pragma once
// A game screen to play on: the toolkit with the test world's pictures, a clock that stands until it is
// moved, and the player's hands.
//
//     TestScreen screen{{{470, {"", "Members", "Merits"}}}};     // texts 0 to 2 of group 470
//     screen.ui.windows.AddWindow(std::make_shared<MyWindow>(screen.ui));
//     screen.ui.windows.ShowWindow(1, 3);
//     screen.Click({216, 417});
//     screen.Frame();

#include "Interface/Ui.h"
#include "TestScreen/TestDisplay.h"
#include "TestWorld/TestFolder.h"

struct TestScreen {
    using Texts = std::vector<std::pair<int, std::vector<std::string>>>;
    // What is typed and copied goes through a real display when there is one.
    explicit TestScreen(const Texts& said = {}, Display* real = nullptr);

    void Move(Point to);
    bool Press(Point at); // true when the interface took it
    bool Release(Point at);
    bool Click(Point at);
    void Drag(Point from, Point to);
    bool Wheel(Point at, int steps);

    void Type(const std::string& utf8);
    bool Press(Key key, Modifiers modifiers = {}); // and lets it go

    void Frame(Milliseconds passed = 20);
    void Save(const std::string& name) const; // to look at: /tmp/NAME.png

    RecordedLog log;
    ManualClock time;
    FrameClock clock{time};
    TextDeal texts;
    CFontMng fonts;
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    std::vector<int> sounds;
    TestDisplay display;
    Ui ui;
};
