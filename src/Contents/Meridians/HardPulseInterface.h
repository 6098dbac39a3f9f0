#pragma once
// The window with all points of the hero's meridians, and the price and effect of the next step.

#include "Interface/Window.h"
#include "World/World.h"

class Meridians;

class HardPulseInterface final : public window {
public:
    static constexpr int Id = WindowId::HardPulseInterface;

    HardPulseInterface(Ui& ui, const World& world, Meridians& meridians);

private:
    void AddPoints();
    void AddStep();
    void AddItems(const World& world);
    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawContent(const Canvas&) override;

    Meridians& m_meridians;
    ScrollModel m_rows{.visible = 9};
};
