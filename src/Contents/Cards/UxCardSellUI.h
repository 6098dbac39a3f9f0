#pragma once
// Where cards are sold. Those that the player marks stay in the bag until the server has taken them.

#include "Cards/CardWindow.h"

class UxCardSellUI final : public CardPageWindow {
public:
    static constexpr int Id = WindowId::UxCardSellUI;

    UxCardSellUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddCells();
    void AddCounts();
    void CountRows();
    int Count(CardGrade grade) const; // of those that are marked
    void OnOpen(int mode) override;
    void OnClose() override { m_cards.UnmarkAll(); }
    void DrawContent(const Canvas&) override { CountRows(); }
    void DrawOver(const Canvas& canvas) override;

    ScrollModel m_rows{.visible = 3};
};
