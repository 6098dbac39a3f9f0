/*
 * Shows three pages of text behind a row of tabs. A tab passes its number to SetPage, and the
 * captions compare their own number with page() to mark the current one. Each Leaf is built by a
 * maker function that the window hands to Pages.
 */
#include "Gallery.h"

#include "Interface/Ui.h"

namespace {

struct Leaf final : CUIPage {
    // Numbers count from 0, so the pages have 4, 6 and 8 lines and are titled 1, 2 and 3.
    Leaf(window& owner, int number) : CUIPage{owner} {
        Texts({{[number](int line) { return Sprintf("Page %d, line %d", number + 1, line); },
                {10, 20},
                Align::Left,
                "",
                {.count = 4 + 2 * number, .step = {0, 18}, .first = 1}}});
    }
};

struct Book final : window {
    explicit Book(Ui& ui)
        : window{ui,
                 {.id = 1003,
                  .name = "Pages",
                  .background = {"CommonUIBack", 0, 3},
                  .at = {10, 255},
                  .titleBar = {.height = 12, .rightMargin = 20}}} {
        Buttons({
            {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
            {"Tab%d",
             {15, 22},
             {"CommonUIBtn", 1, {0, 1, 2, 3}},
             [this](int n) { SetPage(n); },
             {.count = 3, .step = {74, 0}, .kind = ButtonKind::Radio, .group = 2}},
        });
        // Count and step repeat those of the tabs, which keeps each caption on its button.
        Texts({{[this](int n) { return (n == page() ? "$6Page " : "Page ") + std::to_string(n + 1); },
                {50, 28},
                Align::Centre,
                "",
                {.count = 3, .step = {74, 0}}}});
        std::vector<PageMaker> makers;
        // Each maker copies its n, because the loop variable no longer exists when a maker runs
        // later.
        for (int n : {0, 1, 2}) makers.push_back([this, n] { return std::make_unique<Leaf>(*this, n); });
        Pages({15, 46}, makers);
    }
};

} // namespace

std::shared_ptr<window> PagesWindow(Ui& ui) { return std::make_shared<Book>(ui); }
