#pragma once
// The four keys by which the inventory can be sorted, beside its lower edge.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class InventorySortUI final : public window {
public:
    static constexpr int Id = WindowId::InventorySortUI;

    InventorySortUI(Ui& ui, const GameTools& game);

private:
    void Choose(int category);
    void OnOpen(int) override { m_firstClick = true; }

    const GameTools& m_game;
    bool m_firstClick = true; // since it has been opened
};
