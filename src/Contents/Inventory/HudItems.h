#pragma once
// What the player sees of his equipment without opening a window: at the top right, what is nearly worn out;
// further down, how often he can still use what he has ready to hand.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class HudItems {
public:
    explicit HudItems(const GameTools& game);

private:
    void DrawWornOut(const RenderTarget& screen);

    const GameTools& m_game;
    std::optional<Milliseconds> m_warns; // since when
    Hook m_quickItem;
    PlaceHooks<HudItems> m_places;
};
