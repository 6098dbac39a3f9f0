#pragma once
// One of the three bags that last for a time, beside the inventory.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Bag final : public window {
public:
    Bag(Ui& ui, const GameTools& game, int number); // from 0

private:
    void OnOpen(int mode) override;
};
