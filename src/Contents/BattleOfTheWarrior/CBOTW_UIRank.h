#pragma once
// The board of the Battle of the Warrior: its rules, and who is the best.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"

class CBOTW_UIRank final : public ArenaBoard {
public:
    static constexpr int Id = WindowId::CBOTW_UIRank;

    CBOTW_UIRank(Ui& ui, BattleOfTheWarrior& battle);
};
