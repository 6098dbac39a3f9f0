#pragma once
// What is out of play for as long as somebody holds it back. Several may hold the same; the last one lets go.
//
//     m_held = ui.held.Window(WindowId::WellPaper);         // seen, but none of its buttons can be pressed
//     m_held = ui.held.Buttons({1301, "111.Total.Open"});   // neither seen nor pressed
//     m_held = ui.held.Edits({EditControlTable::Chat});     // nothing can be typed but the chat line
//     m_held = ui.held.Everything({.windows = {WindowId::BaseCamp}}); // only this window lives on
//     m_held.reset();

#include "Interface/Button.h"
#include "Places/PlaceList.h"

#include <list>

struct Ui;
class window;

// What lives on while everything else is held back.
struct LivesOn {
    std::vector<int> windows = {};   // with their buttons, the keys, and what is typed into their boxes
    bool questions = false;          // whatever may ask the player something, also for other players
    std::vector<int> edits = {};     // boxes wherever they are, like the chat line
    std::vector<ButtonId> seen = {}; // buttons that can be seen, but not pressed
};

class HoldBack {
public:
    explicit HoldBack(Ui& ui) : m_ui{ui} {}
    HoldBack(const HoldBack&) = delete;

    [[nodiscard]] Hook Buttons(std::vector<ButtonId> buttons, ButtonLock how = ButtonLock::Gone);
    [[nodiscard]] Hook Window(int id, ButtonLock how = ButtonLock::Inert);
    [[nodiscard]] Hook Edits(std::vector<int> but = {});
    [[nodiscard]] Hook World(); // all clicks are the owner's
    // For a game's screen, which takes the place of the head-up display: the buttons of the main bar, what can
    // be typed, and the world.
    [[nodiscard]] Hook Hud(LivesOn but);
    [[nodiscard]] Hook Hud(); // but the chat line
    // All of it, and no other window hears of the mouse or a key. The system box stays.
    [[nodiscard]] Hook Everything(LivesOn but = {});

    bool HoldsEdit(int slot) const;
    bool HoldsWorld() const;
    bool Holds(const window& shown) const; // as a whole

    void Update(); // once a frame: buttons that came meanwhile are held, too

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
};
