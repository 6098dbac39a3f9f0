#pragma once
// The hall itself: which games there are, what the player has, and the buttons that all games share. While it is open
// the world and the main bar wait.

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
