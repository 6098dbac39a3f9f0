#pragma once
// Items on the ground: the hero picks them up, and drops what the player lets go of over the world. A pulsing
// picture shows where that will fall.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Play/Items/ItemMoves.h"

class FieldItems {
public:
    explicit FieldItems(const GameTools& game);

private:
    void PickUp(char_type& thing);
    bool Drop(const Carried& what, Point at);
    std::optional<ItemTransfer> Falling() const;
    void draw_placement_preview(const RenderTarget& view) const;

    const GameTools& m_game;
    PlaceHooks<FieldItems> m_places;
};
