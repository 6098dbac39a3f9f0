#pragma once
// The journal's window: three lists of quests, and the hero's history.

#include "Interface/Window.h"
#include "Quests/Journal.h"

class QuestInfoMainUI final : public window {
public:
    static constexpr int Id = WindowId::QuestInfoMainUI;

    QuestInfoMainUI(Ui& ui, const GameTools& game, Journal& journal);

    void ShowNews(); // updates the open page

private:
    void Turn(int tab);
    void OnOpen(int) override;
    void OnClose() override;

    const GameTools& m_game;
    Journal& m_journal;
    Hook m_menu; // disables the menu while the journal is open
};
