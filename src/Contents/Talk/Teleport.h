#pragma once
// The list of places to which the hero can travel, with prices.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Teleport final : public window {
public:
    static constexpr int Id = WindowId::Teleport;

    Teleport(Ui& ui, const GameTools& game);

private:
    void Go();
    void OnOpen(int) override;

    const GameTools& m_game;
    ScrollModel m_places{.visible = 15};
    std::optional<int> m_chosen;
};
