#pragma once
// Whoever meets a boss sees his gauge until the hero leaves the zone.

#include "Play/GameTools.h"

class BossGauge {
public:
    explicit BossGauge(const GameTools& game);

private:
    std::vector<Hook> m_hooks;
};
