#pragma once
// Whether the hero shall try the next step; and why it didn't succeed.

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
    void OnOpen(int why) override; // from 1: each has a picture with its words
};
