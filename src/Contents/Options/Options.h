#pragma once
// What the gear of the main bar opens: the way to the settings, to the quests and out of the game.

#include "Play/GameTools.h"

class Options {
public:
    explicit Options(const GameTools& game);

private:
    std::vector<Hook> m_hooks;
};
