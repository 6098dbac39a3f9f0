#pragma once
// Three items that the hero wears ready for use: food, drink and one other. The keys F5 to F7 or a right
// click use them.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class QuickItems {
public:
    explicit QuickItems(const GameTools& game);

private:
    bool OnKey(const KeyEvent& key);
    bool Use(const equip_data& item); // false for an item that can only be worn
    // False when the hero can't use the goods now. If another player is just asking for a trade, the key only refuses that
    // and all other questions.
    bool MakeReady(const equip_data& goods) const;

    const GameTools& m_game;
    PlaceHooks<QuickItems> m_places;
};
