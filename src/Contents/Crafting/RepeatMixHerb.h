#pragma once
// Asks how often the same herbs are to be boiled.

#include "Interface/Window.h"
#include "World/World.h"

class Crafting;

class RepeatMixHerb final : public window {
public:
    static constexpr int Id = WindowId::RepeatMixHerb;

    RepeatMixHerb(Ui& ui, const World& world, Crafting& crafting);

private:
    std::string CostText() const;
    void DrawOver(const Canvas& canvas) override;

    const World& m_world;
    Crafting& m_crafting;
};
