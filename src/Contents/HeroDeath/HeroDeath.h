#pragma once
// How the hero dies: he lies there for a moment and fades. Then his player is asked where he shall rise; or
// nobody is asked, and he rises where he is.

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
    bool m_unanswered = false; // one answer for each death
    Hook m_death, m_step;
};
