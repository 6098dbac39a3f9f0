/*
 * Shows text boxes of several kinds, with a label beside each. The handlers receive the box they
 * are called for, so two shared lambdas serve them all and write its slot number or text to
 * `said`. The line at the bottom reads `said` back.
 */
#include "Gallery.h"

#include "Interface/Ui.h"
#include "Support/TextCode.h"

namespace {

struct Typing final : window {
    std::string said = "Click a box and type; Tab goes on";

    explicit Typing(Ui& ui)
        : window{ui,
                 {.id = 1004,
                  .name = "Typing",
                  .background = {"CommonUIBack", 0, 5},
                  .at = {350, 130},
                  .titleBar = {.height = 20, .rightMargin = 20}}} {
        Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }}});
        auto show = [this](EditBox& box) { said = "Box " + std::to_string(box.slot()) + ": " + box.text(); };
        auto enter = [this](EditBox& box) { said = "$6Entered: " + box.text(); };
        // The first handler is for entering and the second for showing what is typed; empty braces
        // leave one out. Box 1, the password, has no second handler, so typing there does not
        // change the line below until the text is entered.
        Edits({
            {67, Rect::at({120, 40}, {145, 13}), enter, show},
            {68, Rect::at({120, 65}, {145, 13}), enter, show},
            {69, Rect::at({120, 90}, {220, 60}), {}, show},
            {70, Rect::at({120, 165}, {145, 13}), {}, show},
            {1, Rect::at({120, 190}, {120, 14}), enter},
            {92, Rect::at({120, 215}, {130, 20}), {}, show},
            {91, Rect::at({120, 245}, {140, 20}), enter, show},
        });
        Texts({
            {"$6Boxes to type into", TopMiddle(0, 8), Align::Centre},
            {"12 bytes", {20, 40}},
            {"24 bytes", {20, 65}},
            {"Several lines", {20, 90}},
            {"An amount", {20, 165}},
            {"A password", {20, 190}},
            {"Ten thousands", {20, 215}},
            {"A long line", {20, 245}},
            {[this] { return said; }, {20, 275}, Align::Left, "$5"},
        });
    }
    // Opening the window puts the focus into the first box, so typing works without a click.
    void OnOpen(int) override { ui().edits.focus_edit(67); }
};

} // namespace

std::shared_ptr<window> TypingWindow(Ui& ui) { return std::make_shared<Typing>(ui); }
