#pragma once
// How it all began, in pictures: for whoever comes into the world for the first time. Then he is asked whether the
// guide shall lead him.

#include "Interface/Window.h"
#include "Play/GameTools.h"
#include "Quests/QuestPictures.h"

class Prologue final : public window {
public:
    static constexpr int Id = WindowId::Prologue;

    // Afterwards the sky is again as the server says.
    Prologue(Ui& ui, const GameTools& game, const int& weather, const std::function<void()>& onEnd);

    void Skip();

private:
    enum Stage { Shows, Darkens, Asks };

    void Turn(int picture);
    void Fade();
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;

    const GameTools& m_game;
    const int& m_weather;
    const std::function<void()> m_onEnd; // not when the player leaves the world meanwhile
    QuestPictures m_files;
    ImgRecord m_picture;
    int m_number = 0;
    int m_darkness = 0;
    Stage m_stage = Shows;
    Hook m_held;
};
