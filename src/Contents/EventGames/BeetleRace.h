#pragma once
// The beetle race: the player guesses into which of five holes each of three beetles will run.

#include "EventGames/BeetleRun.h"
#include "EventGames/FairGame.h"

class BeetleRace final : public FairGame {
public:
    static constexpr int Id = WindowId::BeetleRace;

    BeetleRace(const GameTools& game);

    const BeetleRun& run() const { return m_run; }

private:
    void AddButtons();
    void AddBoards();
    void Choose(int hole);
    void Bet();

    void OnOpen(int mode) override;
    void Decide(const Result& result) override;
    void Step() override;
    void DrawContent(const Canvas& screen) override;
    void DrawOver(const Canvas& screen) override;

    std::array<std::optional<int>, BeetleRun::Beetles> m_guess;
    std::size_t m_next = 0; // the beetle for which the player chooses a hole
    BeetleRun m_run;
};
