#include "Play/MainBar/MainBar.h"

#include "Play/MainBar/WellPaper.h"

MainBar::MainBar(const GameTools& game)
    : m_ui{game.ui}, m_potions{game},
      m_window{game.ui.windows.Provide<WellPaper>(game.world, game.chat, m_potions)}, m_places{game.places,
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

void MainBar::Show() {
    constexpr int onIt[] = {16, 17, 18, 454, 602, 767, 846, 847, 1152};
    for (int button : onIt) m_ui.table.show_button(button, true);
    m_ui.windows.ShowWindow(1, WellPaper::Id);
}
