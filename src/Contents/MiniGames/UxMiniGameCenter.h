#pragma once
// The hall's main window: the list of games, the player's coins and points, and the buttons that all games
// share. While it is open, the world and the main bar are disabled.

#include "MiniGames/HallWindow.h"

class UxMiniGameCenter final : public HallWindow {
public:
    static constexpr int Id = WindowId::MiniGameCenter;

    UxMiniGameCenter(Ui& ui, MiniGames& hall);

private:
    void OnOpen(int mode) override;
    void OnClose() override;

    std::vector<Hook> m_held;
};
