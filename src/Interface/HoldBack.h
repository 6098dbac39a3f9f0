#pragma once
// Disables parts of the interface while a returned hook is kept. Several hooks can hold the same part.
//
//     m_held = ui.held.Window(WindowId::WellPaper);         // visible, but its buttons don't work
//     m_held = ui.held.Buttons({BarButtonId::Cards});       // neither visible nor clickable
//     m_held = ui.held.Edits({EditControlTable::Chat});     // only the chat line accepts typing
//     m_held = ui.held.Everything({.windows = {WindowId::BaseCamp}}); // only this window still works
//     m_held.reset();

#include "Interface/Button.h"
#include "Interface/Tables/BarButtonId.h"
#include "Places/PlaceList.h"

#include <list>

struct Ui;
class window;

// What still works while everything else is disabled.
struct LivesOn {
    std::vector<int> windows = {};   // with their buttons, keys and boxes for typing
    bool questions = false;          // all dialogs that can ask the player something, also for other players
    std::vector<int> edits = {};     // boxes for typing outside of these windows, like the chat line
    std::vector<ButtonId> seen = {}; // buttons that are visible, but can't be clicked
};

class HoldBack {
public:
    explicit HoldBack(Ui& ui) : m_ui{ui} {}
    HoldBack(const HoldBack&) = delete;

    [[nodiscard]] Hook Buttons(std::vector<ButtonId> buttons, ButtonLock how = ButtonLock::Gone);
    [[nodiscard]] Hook Window(int id, ButtonLock how = ButtonLock::Inert);
    [[nodiscard]] Hook Edits(std::vector<int> but = {});
    [[nodiscard]] Hook World(); // all clicks on the world go to the owner
    // For a game that replaces the head-up display: disables the buttons of the main bar, all boxes for
    // typing, and the world.
    [[nodiscard]] Hook Hud(LivesOn but);
    [[nodiscard]] Hook Hud(); // except the chat line
    // Disables everything, and no other window gets mouse or keys. The exit menu still works.
    [[nodiscard]] Hook Everything(LivesOn but = {});

    bool HoldsEdit(int slot) const;
    bool HoldsWorld() const;
    bool Holds(const window& shown) const; // whether the whole window is disabled

    // Call it when a window gets a new button. If that part of the interface is disabled, the next frame disables
    // the button, too.
    void Renew() { m_newButtons = true; }
    void Update(); // once a frame

private:
    struct Part {
        std::vector<ButtonId> buttons = {};
        std::optional<int> window = {};
        ButtonLock how = ButtonLock::Gone;
        LivesOn but = {};
        bool edits = false;
        bool world = false;
        bool windows = false;
    };
    Hook Hold(Part part);
    void Changed();
    void LockButtons();

    Ui& m_ui;
    std::list<Part> m_parts;
    bool m_newButtons = false;
};
