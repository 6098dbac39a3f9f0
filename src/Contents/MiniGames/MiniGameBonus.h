#pragma once
// The window with the board of prizes, its lamps, and the list of possible prizes.

#include "MiniGames/CNeonSign.h"
#include "MiniGames/HallWindow.h"
#include "MiniGames/PrizeBoard.h"

class MiniGameBonus final : public HallWindow {
public:
    static constexpr int Id = WindowId::MiniGameBonus;

    MiniGameBonus(Ui& ui, MiniGames& hall, PrizeBoard& game);

    void SetNeon(bool outer, int pattern); // for developers; the next state sets another pattern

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
    std::optional<PrizeBoard::State> m_lit; // the state for which the lamps are blinking
};
