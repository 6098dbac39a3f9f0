#include "Gallery.h"

#include "Interface/Ui.h"

namespace {

struct Heroes final : window {
    ScrollModel scroll{.visible = 10, .count = 36};
    ScrollModel sideways{.visible = 1, .count = 9};
    int chosen = 0;

    explicit Heroes(Ui& of)
        : window{of,
                 {.id = 1002,
                  .name = "List",
                  .background = {"CommonUIBack", 0, 5},
                  .at = {340, 120},
                  .titleBar = {.height = 20, .rightMargin = 20, .eased = true, .slideFrom = -40}}} {
        Buttons({
            {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
            {"Row%d",
             {15, 55},
             Area(370, 20),
             [this](int n) { chosen = scroll.first + n; },
             {.count = 10, .step = {0, 20}}},
        });
        Scroll(scroll, {{"Up", "Down", "Thumb"}, {390, 55}, {390, 245}});
        Scroll(sideways, {{"Left", "Right", "SideThumb"}, {20, 290}, {200, 290}});
        Texts({
            {"$6A list that scrolls", TopMiddle(0, 8), Align::Centre},
            {[this] {
                 return "Chosen: " + std::to_string(chosen + 1) +
                        ", sideways: " + std::to_string(sideways.first);
             },
             {220, 290}},
        });
        List({scroll,
              {20, 58},
              20,
              {
                  {[](int i) { return std::to_string(i + 1); }, {20, 0}, Align::Right},
                  {[](int i) { return "Hero " + std::string(1, static_cast<char>('A' + i % 26)); }, {40, 0}},
                  {[](int i) { return std::to_string(100 - i); }, {350, 0}, Align::Right, "$5"},
              }});
    }
    void DrawContent(const Canvas& canvas) override {
        if (int row = chosen - scroll.first; row >= 0 && row < scroll.visible)
            canvas.Fill(Rect::at({15, 55 + 20 * row}, {370, 20}), Argb(0x60804000));
        if (area().contains(ui().pointer.at)) ui().tooltip = "Click a row, or turn the wheel";
    }
};

} // namespace

std::shared_ptr<window> ListWindow(Ui& ui) { return std::make_shared<Heroes>(ui); }
