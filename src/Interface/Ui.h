#pragma once
// Everything that windows and controls work with, in one object that each of them is handed.
//
//     Ui ui{{.texts = messages, .images = imageBox, .clock = frameClock, .log = log, .ask = world.ask, .playSound = ...}};
//     ui.windows.ShowWindow(1, WindowId::Inventory);
//     ui.table.show_button(319, true);

#include "Data/ImageBox.h"
#include "Data/TextDeal.h"
#include "Interface/ButtonRouting.h"
#include "Interface/CButtonSystem.h"
#include "Interface/EditControlTable.h"
#include "Interface/Hand.h"
#include "Interface/HoldBack.h"
#include "Interface/Looks.h"
#include "Interface/StaticButtonTable.h"
#include "Interface/UIRenderManager.h"
#include "Interface/WindowRectTable.h"
#include "Places/Questions.h"
#include "Platform/Display.h"
#include "Support/Clock.h"

struct UiServices {
    const TextDeal& texts;
    CImageBox& images;
    const CFontMng& fonts;
    const FrameClock& clock;
    XLog& log;
    Questions& ask; // the world's
    // An effect by its number, from its start and equally loud everywhere.
    std::function<void(int effect)> playSound = [](int) {};
    // For typing and the clipboard; null until it is open.
    std::function<Display*()> display = [] { return nullptr; };
};

struct Ui : UiServices { // stays where it is: everything holds it
    explicit Ui(UiServices services);
    Ui(const Ui&) = delete;

    std::function<void()> collapse_main_hud = [] {}; // for what opens where it would unfold
    Pointer pointer;
    WindowRectTable rects;
    StaticButtonTable table;
    CButtonSystem buttons;
    ButtonRouting routing;
    EditControlTable edits;
    Hand hand;
    HoldBack held;
    UIRenderManager windows;

    ImgRecord light;     // that pulses over buttons
    std::string tooltip; // of this frame, by whoever lies under the pointer

    // A picture of a set; an empty one when the set isn't there.
    ImgRecord Picture(const PictureId& picture) const;
    ButtonImages Pictures(const ButtonLook& look) const;

    // Whether the pointer is over the interface. Also remembers it for whoever asks the pointer.
    bool hit_window_rects(Point at);
    // Whether something lies over a part of the screen. What is only a message there makes way for it.
    bool IsCovered(Rect area) const;
};
