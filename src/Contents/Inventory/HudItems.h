#pragma once
// Information about equipment that is visible without a window: items that are nearly worn out at the top
// right, and below them how many quick items are left.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class HudItems {
public:
    explicit HudItems(const GameTools& game);

private:
    void DrawWornOut(const RenderTarget& screen);

    const GameTools& m_game;
    std::optional<Milliseconds> m_warns; // when the warning has begun
    Hook m_quickItem;
    PlaceHooks<HudItems> m_places;
};
