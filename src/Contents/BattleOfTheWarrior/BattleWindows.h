#pragma once
// Two small windows of a battle: the hero's companions, and the result.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"

class CBOTW_UIParty final : public window {
public:
    static constexpr int Id = WindowId::CBOTW_UIParty;

    CBOTW_UIParty(Ui& ui, BattleOfTheWarrior& battle);

private:
    std::string AbilityText() const;

    const BattleOfTheWarrior& m_battle;
};

// Closing it leaves the battle.
class CBOTW_UIEnd final : public window {
public:
    static constexpr int Id = WindowId::CBOTW_UIEnd;

    CBOTW_UIEnd(Ui& ui, BattleOfTheWarrior& battle);
};
