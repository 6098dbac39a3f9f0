#pragma once
// The screens before the game, of which one is shown, and the boxes that can stand in front of it. What the
// player does goes to whatever is in front.
//
//     screens.ChangeLoginScene(Screen::Servers);
//     screens.ChangeLoginScene(Screen::Message);   // in front of the servers

#include "Places/ClientState.h"
#include "Scenes/CInterface.h"

class LoginScreens {
public:
    struct Parts {
        std::map<Screen, std::unique_ptr<CGameScene>> scenes;
        std::map<Screen, std::unique_ptr<CInterface>> boxes;
    };
    explicit LoginScreens(Parts parts) : m_parts{std::move(parts)} {}

    void ChangeLoginScene(Screen screen, int page = 1); // the page of a box

    Screen current() const { return m_current; } // the scene, whatever stands in front of it
    CGameScene* scene() const;
    CInterface* box() const { return m_box; }
    ButtonSet* buttons() const; // those that can be pressed

    void DrawLoginScreen(const Canvas& canvas);

    // True when a button reacted.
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
