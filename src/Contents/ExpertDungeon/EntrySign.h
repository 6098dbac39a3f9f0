#pragma once
// A sign at the screen's right edge: the player waits for the expert dungeon, or can enter it with a click. It is above
// all windows.

#include "Interface/ButtonSet.h"
#include "Play/GameTools.h"

class EntrySign {
public:
    enum class Shows { Nothing, Waiting, Entry };

    EntrySign(const GameTools& game, std::function<Shows()> shows, std::function<void()> enter);

private:
    void Draw(const RenderTarget& screen);

    const GameTools& m_game;
    std::function<Shows()> m_shows;
    std::function<void()> m_enter;
    std::optional<ButtonSet> m_buttons; // nothing until the sign is shown for the first time
    PlaceHooks<EntrySign> m_places;
};
