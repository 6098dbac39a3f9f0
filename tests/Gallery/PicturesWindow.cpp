/*
 * Tries the ways of drawing a picture: faded, stretched, partly filled, animated or chosen by a
 * callback. The pictures read `ticks`, `health` and `cross` through callbacks, so the timer and
 * the Change button alter them without touching the controls. The prices are shared in the same
 * way by the number fields, which write them, and the texts, which format them.
 */
#include "Gallery.h"

#include "Interface/Ui.h"
#include "Support/At.h"

namespace {

// Animated pictures, prices that can be clicked, and a clock that runs while the window is open.
struct Pictures final : window {
    std::array<std::uint64_t, 3> prices{1234567, 99, 40};
    float health = 0.4f;
    int ticks = 0;
    bool cross = false;

    explicit Pictures(Ui& ui)
        : window{ui,
                 {.id = 1007,
                  .name = "Pictures",
                  .background = {"CommonUIBack", 0, 5},
                  .at = {60, 60},
                  .titleBar = {.height = 20, .rightMargin = 20}}} {
        constexpr PictureId button{"btn_game", 9, 29};
        // The qualifier reaches the inherited method, whose plain name is hidden by this struct.
        // The second picture's alpha rises by 20 a tick and wraps round: tick 12 gives 240, and
        // tick 13 gives 4.
        window::Pictures({
            {button, {20, 40}},
            {button, {140, 40}, {.alpha = [this] { return ticks * 20 % 256; }}},
            {button, {260, 40}, {.fit = {50, 40}}},
            {button, {20, 90}, {.filled = [this] { return health; }}},
            {button, {140, 90}, {.risen = [this] { return health; }}},
            {Animation{{"btn_game", 9, 29}, 4, 300}, {260, 90}},
            {[this] {
                 return PictureId{"btn_game", 4, cross ? 26 : 27};
             },
             {20, 130}},
        });
        Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
                 {"Change",
                  {50, 130},
                  {"CommonUIBtn", 10, {0, 1, 2, 3}},
                  [this] { Change(); },
                  {.onRight = [this] { health = 0; }, .onTwice = [this] { health = 1; }}}});
        // Count and step are those of the price texts below, so that each field belongs to the
        // price beside it.
        Numbers({{.slot = 70,
                  .area = Rect::at({150, 190}, {145, 13}),
                  .value = [this](int n) { return At(prices, n); },
                  .onTake = [this](int n, std::uint64_t price) { At(prices, n) = price; },
                  .least = [] { return 10; },
                  .most = [] { return 5000000; },
                  .options = {.count = 3, .step = {0, 20}}}});
        Texts({{"$6Pictures and numbers", TopMiddle(0, 8), Align::Centre},
               {"Change", {93, 136}, Align::Centre},
               {[this] { return Sprintf("Tick %d\nof a clock\nin three lines", ticks); }, {220, 130}},
               {"Click a price:\n10 to 5 millions", {20, 190}},
               {[this](int n) { return Money(At(prices, n)); },
                {390, 190},
                Align::Right,
                "",
                {.count = 3, .step = {0, 20}}}});
        Every(200, [this] { ++ticks; });
    }
    void Change() {
        cross = !cross;
        // Health climbs from 0.4 over 0.6 and 0.8 to 1 and then drops to 0. Comparing with 0.9
        // instead of 1 allows for the rounding of repeated float additions, which may miss 1 by a
        // little.
        health = health > 0.9f ? 0 : health + 0.2f;
    }
};

} // namespace

std::shared_ptr<window> PicturesWindow(Ui& ui) { return std::make_shared<Pictures>(ui); }
