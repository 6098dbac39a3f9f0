#pragma once
// A board with two pages about the battle tower.

#include "Interface/Window.h"

class WorldBattleTower final : public window {
public:
    static constexpr int Id = WindowId::WorldBattleTower;

    explicit WorldBattleTower(Ui& ui);

private:
    void OnOpen(int) override;
    void Turn(int to);

    int m_number = 2; // of the page
};
