/*
 * Creates the automatic food and the window of the main bar, and shows the window or opens the
 * chat line when the matching place is reached. m_autoFood is declared before m_window because the
 * window is given it.
 */
#include "Play/MainBar/MainBar.h"

#include "Play/MainBar/WellPaper.h"

MainBar::MainBar(const GameTools& game)
    : m_ui{game.ui}, m_autoFood{game},
      m_window{game.ui.windows.Provide<WellPaper>(game.world, game.chat, m_autoFood)}, m_places{game.places,
                                                                                                *this} {
    m_places.Attach({
        {EnterPlace::ChatLine, &MainBar::OpenChatLine},
        {EnterPlace::MainBar, &MainBar::Show},
    });
}

void MainBar::OpenChatLine() {
    m_ui.edits.set_edit_state(EditControlTable::Chat, EditState::Active);
    m_ui.edits.focus_edit(EditControlTable::Chat);
}

void MainBar::Show() { m_ui.windows.ShowWindow(1, WellPaper::Id); }
