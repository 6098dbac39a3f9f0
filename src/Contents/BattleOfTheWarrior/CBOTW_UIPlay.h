#pragma once
// The figures of a battle, on panels at the edges of the screen. They come out under the pointer, and after a moment
// they stay there.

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
    std::vector<CMovingLerpToggleTrigger> m_panels; // the kind of battle, then its three figures
    Hook m_held;                                    // what he has no time for
};
