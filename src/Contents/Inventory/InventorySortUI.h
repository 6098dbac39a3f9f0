#pragma once
// The buttons that sort the inventory.

#include "Play/GameTools.h"
#include "Play/Items/ItemSortPanel.h"

class InventorySortUI final : public ItemSortPanel {
public:
    static constexpr int Id = WindowId::InventorySortUI;

    InventorySortUI(Ui& ui, const GameTools& game);

private:
    bool m_firstClick = true; // no button was clicked since the hero has entered the world
    Hook m_enters;
};
