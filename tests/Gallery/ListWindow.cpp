/*
 * Shows a scrolling list with row pictures, disabled rows and a chosen row, beside a second,
 * sideways scroll bar. The model `scroll` is shared by the list, its bar and the Short button, so
 * a change of its count reaches all three. A click on a row stores its index in `chosen`, which
 * the row marking and the text at the bottom read back.
 */
#include "Gallery.h"

#include "Interface/Ui.h"

namespace {

struct Heroes final : window {
    ScrollModel scroll{.visible = 10, .count = 36};
    ScrollModel sideways{.visible = 1, .count = 9};
    int chosen = 0;

    explicit Heroes(Ui& ui)
        : window{ui,
                 {.id = 1002,
                  .name = "List",
                  .background = {"CommonUIBack", 0, 5},
                  .at = {340, 120},
                  .titleBar = {.height = 20, .rightMargin = 20, .eased = true, .slideFrom = -40}}} {
        // Short switches between 36 and 7 entries. Seven is fewer than the ten visible rows, so
        // this also tries a list that needs no scrolling. `chosen` stays as it was, even if its
        // row is gone.
        Buttons({
            {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
            {"Short",
             {300, 30},
             {"CommonUIBtn", 10, {0, 1, 2, 3}},
             [this] { scroll.SetCount(scroll.count > 10 ? 7 : 36); },
             {.checked = [this] { return scroll.count < 10; }}},
        });
        // The bar is there only while the list has somewhere to scroll to.
        Scroll(scroll, {{"Up", "Down", "Thumb"}, {390, 55}, {390, 245}, {}, {.when = [this] {
                            return scroll.last() > 0;
                        }}});
        Scroll(sideways, {{"Left", "Right", "SideThumb"}, {20, 290}, {200, 290}});
        Texts({
            {"$6A list that scrolls", TopMiddle(0, 8), Align::Centre},
            {"Short", {343, 36}, Align::Centre},
            {[this] {
                 // Rows count from 0 inside and from 1 on the screen, as in the first column.
                 return "Chosen: " + std::to_string(chosen + 1) +
                        ", sideways: " + std::to_string(sideways.first);
             },
             {220, 290}},
        });
        // The callbacks receive the row's index in the whole list. Index 27 is shown as 28 and
        // "Hero B", since 27 % 26 is 1. Index 3 and each fifth one after it are disabled.
        List({.scroll = scroll,
              .at = {15, 55},
              .step = 20,
              .columns =
                  {
                      {[](int i) { return std::to_string(i + 1); }, {25, 3}, Align::Right},
                      {[](int i) { return "Hero " + std::string(1, static_cast<char>('A' + i % 26)); },
                       {45, 3}},
                      {[] {
                           return PictureId{"btn_game", 4, 26};
                       },
                       {200, 2},
                       Align::Left,
                       "",
                       {.when = [](int i) { return i % 4 == 0; }}},
                      {[](int i) { return std::to_string(100 - i); }, {355, 3}, Align::Right, "$5"},
                  },
              .row = {370, 20},
              .chosen = [this](int i) { return i == chosen; },
              .onClick = [this](int i) { chosen = i; },
              .options = {.enabled = [](int i) { return i % 5 != 3; }}});
    }
    void DrawContent(const Canvas&) override {
        if (area().contains(ui().pointer.at)) ui().tooltip = "Click a row, or turn the wheel";
    }
};

} // namespace

std::shared_ptr<window> ListWindow(Ui& ui) { return std::make_shared<Heroes>(ui); }
