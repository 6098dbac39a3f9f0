#pragma once
// The hero's death: the hero lies on the ground for a moment and fades. Then the player chooses where to
// revive, or the hero revives on the spot without a question.

#include "Play/GameTools.h"
#include "Play/HeroSteps.h"

class HeroDeath {
public:
    explicit HeroDeath(const GameTools& game);

private:
    void Fall();
    void play_check_death(HeroFrame& frame);
    void ShowMenu(int kind) { m_game.places.exitMenu.Run(ExitMenuPlace::Menu, kind); }

    const GameTools& m_game;
    bool m_unanswered = false; // the player can answer once for each death
    std::vector<Hook> m_hooks;
};
