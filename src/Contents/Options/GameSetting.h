#pragma once
// Settings for the volume, and for what is heard and shown of other players.

#include "Play/GameTools.h"
#include "Support/Deadline.h"

class GameSetting final : public window {
public:
    static constexpr int Id = WindowId::GameSetting;
    // Numbers of the buttons that change the screen mode. What they do comes from outside.
    enum ModeButton { WholeScreen = 285, InWindow };

    GameSetting(Ui& ui, const GameTools& game);

private:
    // Numbers of the buttons: quieter, louder, and the slider's thumb.
    struct Volume {
        int quieter, louder, thumb;
        int GameOption::*value;    // in hundredths of a decibel
        std::optional<int> y = {}; // by default the buttons' pictures know their places
    };
    static const Volume Volumes[];

    void AddVolume(const Volume& volume);
    void AddSwitches();
    int StepsOf(const Volume& volume) const;
    void SetSteps(const Volume& volume, int steps);
    bool TakeClick(int number);
    void Toggle(int option);
    void DrawContent(const Canvas& canvas) override;
    void OnClose() override;

    const GameTools& m_game;
    int m_clicked = -1; // the switch that was clicked last
    Deadline m_settled; // from then on the same switch can be clicked again
};
