#pragma once
// The figures of a battle, on panels at the edges of the screen. A panel slides out under the pointer, and
// stays out after a moment.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "Support/Easing.h"

class CBOTW_UIPlay final : public window {
public:
    static constexpr int Id = WindowId::CBOTW_UIPlay;

    CBOTW_UIPlay(Ui& ui, BattleOfTheWarrior& battle);

private:
    void OnOpen(int) override;
    void OnClose() override;
    void DrawContent(const Canvas& canvas) override;
    void DrawOver(const Canvas& canvas) override;
    Point PlaceOf(std::size_t panel) const;

    const BattleOfTheWarrior& m_battle;
    std::vector<CMovingLerpToggleTrigger> m_panels; // the kind of battle, and its three figures
    Hook m_held;                                    // disables other windows during the battle
};
