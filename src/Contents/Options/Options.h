#pragma once
// The windows behind the gear on the main bar: its menu and the settings.

#include "Play/GameTools.h"

class Options {
public:
    explicit Options(const GameTools& game);

private:
    std::vector<Hook> m_hooks;
};
