#pragma once
// What the gear of the main bar opens: the way to the settings, to the quests and out of the game.

#include "Play/GameTools.h"

class Options {
public:
    explicit Options(const GameTools& game);

    std::function<void()> Save = [] {}; // for the next start

private:
    std::vector<Hook> m_hooks;
};
