#pragma once
// The screen of the beasts' war. Its modes are the pages of BeastWar.

#include "BeastWar/ArenaView.h"
#include "BeastWar/BeastWar.h"
#include "Play/EventScreen.h"

class BeastWarScreen final : public EventScreen {
public:
    static constexpr int Id = WindowId::BeastWar;

    BeastWarScreen(const GameTools& game, BeastWar& war);

private:
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;

    void AddBoards();
    void AddLeaving();
    void AddExplanations();
    void AddBets();
    void AddPlanButtons();
    void AddPlan();
    void AddTournament();
    void AddArena();

    const BeastWar::Entrant& Entrant(int number) const;
    std::string NameOf(int beast) const;
    std::string TimeLeft(int part) const;
    std::string ResultLine(int line) const;
    void TickDown();

    BeastWar& m_war;
    ArenaView m_arena;
    int m_hint = 0;                // which of two hints explains a duel
    std::optional<int> m_lastTick; // the second of the countdown that the player has heard
};
