#pragma once
// The battle tower's keeper shows a board about it.

#include "Play/GameTools.h"

class BattleTower {
public:
    explicit BattleTower(const GameTools& game);

private:
    bool Close();

    const GameTools& m_game;
    std::vector<Hook> m_hooks;
    PlaceHooks<BattleTower> m_places;
};
