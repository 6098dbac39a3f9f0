/*
 * Builds a window of push, toggle and radio buttons, sliders, a combo box, a hover text and a
 * menu. Apart from Exit, which hides the window, the handlers report by writing to the string
 * `said`, and a text callback reads it back for display. The handlers capture `this`, so they
 * depend on the window staying where it was built.
 */
#include "Gallery.h"

#include "Interface/Ui.h"

namespace {

struct Buttons final : window {
    int clicks = 0;
    std::string said = "Nothing yet";

    explicit Buttons(Ui& ui)
        : window{ui,
                 {.id = 1001,
                  .name = "Buttons",
                  .background = {"CommonUIBack", 0, 4},
                  .at = {10, 10},
                  .titleBar = {.height = 20, .rightMargin = 20}}} {
        // Push and Disabled share this handler and therefore one count: a press on each ends with
        // "Pushed 2 times".
        auto push = [this] { said = "Pushed " + std::to_string(++clicks) + " times"; };
        // The qualifier is needed because the plain name means this struct here and hides the
        // inherited method. Disabled may ask for Toggle, which stands later in the table, because
        // the lookup waits until the callback runs.
        window::Buttons({
            {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }},
            {"Push", {20, 40}, LargeButton, push, {.hoverText = "Also with Enter", .key = Key::Enter}},
            {"Disabled",
             {140, 40},
             LargeButton,
             push,
             {.enabled = [this] { return Button("Toggle").checked; }}},
            {"Toggle",
             {260, 40},
             LargeButton,
             [this](button_type& b) { said = b.checked ? "Switched on" : "Switched off"; },
             {.kind = ButtonKind::Toggle}},
            {"Radio%d",
             {20, 90},
             {"CommonUIBtn", 0, {0, 1, 2, 3}},
             [this](int n) { said = "Choice " + std::to_string(n); },
             {.count = 4, .step = {70, 0}, .first = 1, .kind = ButtonKind::Radio, .group = 1}},
        });
        // Captions are separate from the buttons, so moving a button means moving its text too.
        // The radio captions repeat the count, step and first number of their buttons to stay in
        // line.
        Texts({
            {"$6Buttons", TopMiddle(0, 8), Align::Centre},
            {"Push", {71, 45}, Align::Centre},
            {"By toggle", {191, 45}, Align::Centre},
            {"Toggle", {311, 45}, Align::Centre},
            {[](int n) { return "Choice " + std::to_string(n); },
             {48, 95},
             Align::Centre,
             "",
             {.count = 4, .step = {70, 0}, .first = 1}},
            {[this] { return said; }, {20, 230}, Align::Left, "$5"},
        });
        Slider("Across", {20, 140}, {.across = Track{0, 200}});
        Slider("Down", {340, 90}, {.down = Track{0, 110}});
        Combos({{"Combo", {20, 170}, {150, 20}, {"Sabre", "Sword", "Spear", "Fists"}, [this](int n) {
                     said = "Weapon " + std::to_string(n);
                 }}});
        HoverTexts({{Rect::at({20, 225}, {200, 18}), "$6What you did last\nis said here"}});
        // The condition holds only for points more than 120 below the window's upper edge.
        Menu({{1200, "Greet", [this] { said = "Hello!"; }},
              {1201, "Forget", [this] { said = "Nothing yet"; }},
              {1202, "Turn away", [this] { said = "..."; }}},
             [this](Point at) { return at.y > area().top + 120; });
        // Button looks the control up by name, so this has to follow the table that adds Push.
        auto& flashing = Button("Push");
        flashing.flash.on = true;
        m_ui.light = flashing.images.hover;
    }

    // The name is captured by value, since the reference may be to a temporary string that is gone
    // when the slider moves.
    void Slider(const std::string& name, Point at, button_type slider) {
        slider.kind = ButtonKind::Slider;
        slider.images = ui().Pictures(Thumb);
        slider.onMove = [this, name](button_type& b) {
            said = name + " " + std::to_string(b.GetScrollValue());
        };
        AddButton(name, at, std::move(slider));
    }
};

} // namespace

std::shared_ptr<window> ButtonsWindow(Ui& ui) { return std::make_shared<Buttons>(ui); }
