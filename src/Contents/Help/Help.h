#pragma once
// The help with the F1 key: the screen darkens behind a picture that explains its parts. A button there opens
// the help book.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class Help {
public:
    explicit Help(const GameTools& game);

    std::string version; // of the client
    bool isOpen() const { return m_game.ui.windows.IsShown(WindowId::HelpMode); }
    bool isBookOpen() const { return m_game.ui.windows.IsShown(WindowId::HelpBook); }
    void Close();
    Event<void()> OnOpen; // other features make room

private:
    bool PressKey(const KeyEvent& key);
    bool LeaveByKey(const KeyEvent& key);

    const GameTools& m_game;
    std::vector<Hook> m_hooks;
    PlaceHooks<Help> m_places;
};
