#pragma once
// The board of prizes between its lamps, and beside it the list of what can be won.

#include "MiniGames/CNeonSign.h"
#include "MiniGames/HallWindow.h"
#include "MiniGames/PrizeBoard.h"

class MiniGameBonus final : public HallWindow {
public:
    static constexpr int Id = WindowId::MiniGameBonus;

    MiniGameBonus(Ui& ui, MiniGames& hall, PrizeBoard& game);

    void SetNeon(bool outer, int pattern); // for developers; the next state has its own again

private:
    void DrawContent(const Canvas& canvas) override;
    void DrawCell(const Canvas& canvas, Point middle, int cell) const;
    void DrawPanel(const Canvas& canvas) const;
    void DrawAmount(const Canvas& canvas) const;
    void FollowState();
    void AddTexts();
    bool ShowsResult() const;

    PrizeBoard& m_game;
    CNeonSign m_inner, m_outer;
    std::optional<PrizeBoard::State> m_lit; // the lamps blink for this state
};
