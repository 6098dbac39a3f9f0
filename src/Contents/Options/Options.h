#pragma once
// The menu behind the gear on the main bar: settings, quests, and leaving the game.

#include "Play/GameTools.h"

class Options {
public:
    explicit Options(const GameTools& game);

private:
    std::vector<Hook> m_hooks;
};
