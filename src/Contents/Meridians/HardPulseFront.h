#pragma once
// Asks whether the hero tries the next step; another dialog says why a step has failed.

#include "Interface/Window.h"

class Meridians;

class HardPulseFront final : public window {
public:
    static constexpr int Id = WindowId::HardPulseFront;

    HardPulseFront(Ui& ui, Meridians& meridians);
};

class HardPulseFrontError final : public window {
public:
    static constexpr int Id = WindowId::HardPulseFrontError;

    explicit HardPulseFrontError(Ui& ui);

private:
    void OnOpen(int why) override; // `why` counts from 1; each reason has a picture with text
};
