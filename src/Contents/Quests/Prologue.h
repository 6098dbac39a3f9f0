#pragma once
// The prologue, a story in pictures for players who enter the world for the first time. At the end it asks
// whether the guide should help.

#include "Interface/Window.h"
#include "Play/GameTools.h"
#include "Quests/QuestPictures.h"

class Newcomer;

class Prologue final : public window {
public:
    static constexpr int Id = WindowId::Prologue;

    // When it ends, the server's weather returns. `weather` is the server's last order.
    Prologue(Ui& ui, const GameTools& game, const int& weather, Newcomer& newcomer);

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
    Newcomer& m_newcomer;
    QuestPictures m_files;
    ImgRecord m_picture;
    int m_number = 0;
    int m_darkness = 0;
    Stage m_stage = Shows;
    Hook m_held;
};
