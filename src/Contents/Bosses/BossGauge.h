#pragma once
// Shows the gauge of a boss, from when the hero meets it until the hero leaves the zone.

#include "Play/GameTools.h"

class BossGauge {
public:
    explicit BossGauge(const GameTools& game);

private:
    std::vector<Hook> m_hooks;
};
