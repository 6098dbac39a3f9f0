#pragma once
// A picture with a gauge and a hint, which is shown for a moment on the way into the arena.

#include "BattleOfTheWarrior/BattleOfTheWarrior.h"
#include "Support/Easing.h"

class CBOTW_UILoading final : public window {
public:
    static constexpr int Id = WindowId::CBOTW_UILoading;

    CBOTW_UILoading(Ui& ui, Random& random);

private:
    void OnOpen(int) override;
    void OnClose() override { m_held.reset(); }
    void DrawContent(const Canvas& canvas) override;

    Random& m_random;
    Milliseconds m_opened = 0;
    CMovingLerpState<float> m_gauge; // moves in steps, like a progress bar
    int m_advice = 0;
    Hook m_held; // blocks the world
};
