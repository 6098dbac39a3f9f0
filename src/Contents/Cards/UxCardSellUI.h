#pragma once
// The window for selling cards. Marked cards stay in the bag until the server has accepted them.

#include "Cards/CardWindow.h"

class UxCardSellUI final : public CardPageWindow {
public:
    static constexpr int Id = WindowId::UxCardSellUI;
    static constexpr Rect Goods{10, 146, 210, 323}; // where the cards lie in the window

    UxCardSellUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddCells();
    void AddCounts();
    void CountRows();
    int Count(CardGrade grade) const; // number of marked cards
    void OnOpen(int mode) override;
    void OnClose() override { m_cards.UnmarkAll(); }
    void DrawContent(const Canvas&) override { CountRows(); }
    void DrawOver(const Canvas& canvas) override;

    ScrollModel m_rows{.visible = 3};
};
