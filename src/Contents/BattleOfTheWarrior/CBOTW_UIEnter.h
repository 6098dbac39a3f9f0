#pragma once
// The choice between two battles, with the conditions of each.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"

class CBOTW_UIEnter final : public window {
public:
    static constexpr int Id = WindowId::CBOTW_UIEnter;

    CBOTW_UIEnter(Ui& ui, BattleOfTheWarrior& battle);

private:
    void OnOpen(int) override;
    void DrawContent(const Canvas& canvas) override;

    BattleOfTheWarrior& m_battle;
};
