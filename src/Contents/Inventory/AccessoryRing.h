#pragma once
// The hero's jewels, in a window beside the inventory.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class AccessoryRing final : public window {
public:
    static constexpr int Id = WindowId::AccessoryRing;

    AccessoryRing(Ui& ui, const GameTools& game);

private:
    void DrawContent(const Canvas& canvas) override;

    const World& m_world;
};
