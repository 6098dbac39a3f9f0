#pragma once
// Everything that windows and controls need, in one object that is passed to each of them.
//
//     Ui ui{{.texts = texts, .images = images, .fonts = fonts, .clock = clock, .log = log, .ask = world.ask}};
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
#include "Interface/Presses.h"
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
    Questions& ask; // shared with the world
    // Plays a sound effect from its start, at the same volume everywhere.
    std::function<void(int effect)> playSound = [](int) {};
    // For typing and the clipboard; null until the game's window is open.
    std::function<Display*()> display = [] { return nullptr; };
    // Whether a packet is being handled. A question that opens then surprises the player.
    std::function<bool()> hearsServer = [] { return false; };
};

struct Ui : UiServices { // doesn't move in memory, as others keep references to it
    explicit Ui(UiServices services);
    Ui(const Ui&) = delete;

    std::function<void()> collapse_main_hud = [] {}; // for windows that need its room when it is unfolded
    Pointer pointer;
    Presses presses;
    WindowRectTable rects;
    StaticButtonTable table;
    CButtonSystem buttons;
    ButtonRouting routing;
    EditControlTable edits;
    Hand hand;
    HoldBack held;
    UIRenderManager windows;

    ImgRecord light;     // pulses over buttons
    std::string tooltip; // the hover text of this frame

    // A picture of a set; empty when the set isn't loaded.
    ImgRecord Picture(const PictureId& picture) const;
    ButtonImages Pictures(const ButtonLook& look) const;

    // Whether the pointer is over the interface. The result is also stored in the pointer's `onField`.
    bool hit_window_rects(Point at);
    // Whether a window covers a part of the area. Messages that are shown there then give way.
    bool IsCovered(Rect area) const;
};
