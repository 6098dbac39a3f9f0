#pragma once
// The menu itself: settings, quests, and leaving the game.

#include "Play/GameTools.h"

class SystemOption final : public window {
public:
    static constexpr int Id = WindowId::SystemOption;

    SystemOption(Ui& ui, const GameTools& game);

private:
    void ShowSettings();
    void ShowQuests();
    void AskForTheEnd();
    void OnClose() override { m_ui.windows.ShowWindow(0, WindowId::GameSetting); }

    const GameTools& m_game;
};
