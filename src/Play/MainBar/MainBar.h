#pragma once
// The lower edge of the game's screen: the main bar and the box for chat lines.

#include "Play/MainBar/AutoFood.h"

class MainBar {
public:
    explicit MainBar(const GameTools& game);

private:
    void Show();
    void OpenChatLine();

    Ui& m_ui;
    AutoFood m_autoFood;
    Hook m_window;
    PlaceHooks<MainBar> m_places;
};
