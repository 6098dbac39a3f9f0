#pragma once
// The dice: the player bets on a small or a large sum. The server begins a round for everybody.

#include "EventGames/DiceThrow.h"
#include "EventGames/FairGame.h"

class DiceGame final : public FairGame {
public:
    static constexpr int Id = WindowId::DiceGame;

    DiceGame(const GameTools& game);

    const DiceThrow& dice() const { return m_throw; }

private:
    enum Side { Small = 1, Large };
    void AddBoards();
    void AddButtons();
    void Bet(Side side);
    std::uint32_t Stake(Side side) const { return value(side == Small ? 0 : 1); } // the stakes of all players

    void OnOpen(int mode) override;
    void Decide(const Result& result) override;
    void Step() override;
    bool MayClose() const override;
    void DrawContent(const Canvas& screen) override;
    void DrawOver(const Canvas& screen) override;

    int m_side = 0; // the side on which the player has bet; 0: none
    DiceThrow m_throw;
};
