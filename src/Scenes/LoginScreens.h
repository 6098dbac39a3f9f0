#pragma once
// The screens before the game, of which one is visible, and the boxes in front of them. Input goes to
// whatever is in front.
//
//     screens.ChangeLoginScene(Screen::Servers);
//     screens.ChangeLoginScene(Screen::Message);   // shown in front of the servers

#include "Places/ClientState.h"
#include "Scenes/CInterface.h"

class LoginScreens {
public:
    struct Parts {
        std::map<Screen, std::unique_ptr<CGameScene>> scenes;
        std::map<Screen, std::unique_ptr<CInterface>> boxes;
    };
    explicit LoginScreens(Parts parts) : m_parts{std::move(parts)} {}

    void ChangeLoginScene(Screen screen, int page = 1); // `page` is for boxes

    Screen current() const { return m_current; } // the scene, even when a box is in front of it
    CGameScene* scene() const;
    CInterface* box() const { return m_box; }
    ButtonSet* buttons() const; // the buttons that can be clicked now

    void DrawLoginScreen(const Canvas& canvas);

    // True when a button reacts.
    bool MouseMove(Point to);
    bool MouseDown(Point at);
    bool MouseUp(Point at);
    void PressEnterButton(bool pressed);
    void PressEscapeButton(bool pressed);

private:
    Parts m_parts;
    Screen m_current = Screen::None;
    CInterface* m_box = nullptr;
};
