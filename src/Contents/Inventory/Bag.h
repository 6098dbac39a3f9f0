#pragma once
// One of the three temporary bags, in a window beside the inventory.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Bag final : public window {
public:
    Bag(Ui& ui, const GameTools& game, int number); // `number` counts from 0

private:
    void OnOpen(int mode) override;
};
