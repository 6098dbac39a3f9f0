#pragma once
// What the hero wears ready to hand: food, drink, and one thing more. F5 to F7 use it, and so does a right
// click.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class QuickItems {
public:
    explicit QuickItems(const GameTools& game);

private:
    bool OnKey(const KeyEvent& key);
    bool Use(const equip_data& item); // false for what is only worn
    bool MayUse(const equip_data& goods) const;

    const GameTools& m_game;
    PlaceHooks<QuickItems> m_places;
};
