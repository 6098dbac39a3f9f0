#pragma once
// The window for archery: the archer, the distant target, the crosshair, and the questions between two
// shots.

#include "MiniGames/Archery.h"
#include "MiniGames/HallWindow.h"
#include "Support/Easing.h"

class CBowUI final : public HallWindow {
public:
    static constexpr int Id = WindowId::CBowUI;

    CBowUI(Ui& ui, MiniGames& hall, Archery& game);

private:
    void OnOpen(int mode) override;
    void OnClose() override { m_hand.clear(); }
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    void DrawOnPage(const Canvas& page) override;
    void AddButtons();
    void AddTexts();
    void DrawArcher(const Canvas& canvas) const;
    void DrawArrow(const Canvas& canvas) const;
    void DrawResult(const Canvas& canvas) const;
    void FollowQuestion();
    void DrawQuestion(const Canvas& canvas) const;

    Archery& m_game;
    std::vector<Hook> m_hand; // receive the mouse on the whole screen
    CMovingLerpToggle<float> m_panel{1, 0},
        m_light{1, 0};         // how visible the question is; which answer is lit up
    Archery::Question m_asked; // the last question, until it has faded
};
