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
#include "TestWorld/TestFolder.h"

struct TestScreen {
    using Texts = std::vector<std::pair<int, std::vector<std::string>>>;
    explicit TestScreen(const Texts& said = {});

    void Move(Point to);
    bool Press(Point at); // true when the interface took it
    bool Release(Point at);
    bool Click(Point at);
    void Drag(Point from, Point to);
    bool Wheel(Point at, int steps);

    void Frame(Milliseconds passed = 20);
    void Save(const std::string& name) const; // to look at: /tmp/NAME.png

    RecordedLog log;
    ManualClock time;
    FrameClock clock{time};
    TextDeal texts;
    CFontMng fonts;
    PixelBuffer picture{{800, 600}, PixelDepth::Rgb888};
    std::vector<int> sounds;
    Ui ui;
};
