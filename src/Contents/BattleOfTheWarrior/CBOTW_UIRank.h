#pragma once
// The board of the Battle of the Warrior, with its rules and rankings.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"

class CBOTW_UIRank final : public ArenaBoard {
public:
    static constexpr int Id = WindowId::CBOTW_UIRank;

    CBOTW_UIRank(Ui& ui, BattleOfTheWarrior& battle);
};
