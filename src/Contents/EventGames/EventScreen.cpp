/*
 * Clears the screen for an event game and holds the HUD until the window closes. m_held tells a
 * real opening from a mere change of mode, which must not close the windows again.
 */
#include "EventGames/EventScreen.h"

#include "Talk/Talk.h"

EventScreen::EventScreen(const GameTools& game, Talk& talk, const WindowData& data)
    : window{game.ui, data}, m_game{game}, m_talk{talk}, m_onScreen{game.ui.ask.gameOnScreen.Add(
                                                             [this] { return IsOpen() ? id() : 0; })} {}

void EventScreen::OnOpen(int) {
    if (m_held) return; // only the game's state has changed
    m_talk.close_npc_dialog();
    m_ui.windows.close_all_windows();
    m_ui.windows.close_window_kind(Panel::Any);
    m_held = m_ui.held.Hud({.windows = {id()}, .edits = {EditControlTable::Chat}});
}

void EventScreen::OnClose() { m_held.reset(); }
