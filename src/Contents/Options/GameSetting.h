#pragma once
// How loud the game is, and what the player wants to hear and see of others.

#include "Play/GameTools.h"

class GameSetting final : public window {
public:
    static constexpr int Id = WindowId::GameSetting;

    GameSetting(Ui& ui, const GameTools& game);

private:
    // Its buttons: quieter, louder, and the thumb of the slider.
    struct Volume {
        int quieter, louder, thumb;
        int GameOption::*value; // hundredths of a decibel
    };
    static const Volume Volumes[];

    void AddVolume(const Volume& volume);
    void AddSwitches();
    int StepsOf(const Volume& volume) const;
    void SetSteps(const Volume& volume, int steps);
    void Toggle(int option);
    void DrawContent(const Canvas& canvas) override;
    void OnClose() override;

    const GameTools& m_game;
};
