#pragma once
// What is out of play for as long as somebody holds it back. Several may hold the same; the last one lets go.
//
//     m_held = ui.held.Window(WindowId::WellPaper);         // seen, but none of its buttons can be pressed
//     m_held = ui.held.Buttons({1301, "111.Total.Open"});   // neither seen nor pressed
//     m_held = ui.held.Edits({EditControlTable::Chat});     // nothing can be typed but the chat line
//     m_held.reset();

#include "Interface/Button.h"
#include "Places/PlaceList.h"

#include <list>

struct Ui;

class HoldBack {
public:
    explicit HoldBack(Ui& ui) : m_ui{ui} {}
    HoldBack(const HoldBack&) = delete;

    [[nodiscard]] Hook Buttons(std::vector<ButtonId> buttons, ButtonLock how = ButtonLock::Gone);
    [[nodiscard]] Hook Window(int id, ButtonLock how = ButtonLock::Inert);
    [[nodiscard]] Hook Edits(std::vector<int> but = {});
    [[nodiscard]] Hook World(); // all clicks are the owner's
    // For what takes the place of the head-up display: the buttons of the main bar, what can be typed beside
    // the chat line, and the world.
    [[nodiscard]] Hook Hud();
    // All of it, and no window hears of the mouse or a key. The system box stays; some may still be seen.
    [[nodiscard]] Hook Everything(std::vector<ButtonId> seen = {});

    bool HoldsEdit(int slot) const;
    bool HoldsWorld() const;
    bool HoldsWindows() const;

    void Update(); // once a frame: buttons that came meanwhile are held, too

private:
    struct Part {
        std::vector<ButtonId> buttons = {};
        std::optional<int> window = {};
        ButtonLock how = ButtonLock::Gone;
        std::optional<std::vector<int>> allEditsBut = {};
        bool world = false;
        bool everything = false;
    };
    Hook Hold(Part part);
    void Changed();
    void LockButtons();

    Ui& m_ui;
    std::list<Part> m_parts;
};
