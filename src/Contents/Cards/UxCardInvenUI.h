/*
 * Declares a bag page that scrolls by whole rows and remembers which card its menu belongs to.
 */
#pragma once
// The bag with the hero's cards.

#include "Cards/CardWindow.h"

class UxCardInvenUI final : public CardPageWindow {
public:
    static constexpr int Id = WindowId::UxCardInvenUI;

    UxCardInvenUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddMenu();
    void OnOpen(int mode) override;
    bool OnMouse(const MousePress& press) override {
        return press.button == MouseButton::Left &&
               CardPageWindow::OnMouse(press); // a right click opens the menu
    }

    static constexpr Point Corner{10, 146}, Step{40, 61};
    static constexpr int Columns = 5, Rows = 4;
    // The rows are counted for the largest bag and rounded up, so that locked places can be
    // scrolled to as well.
    ScrollModel m_rows{.visible = Rows, .count = (CardBook::MostCards + Columns - 1) / Columns};
    std::int32_t m_menuOf = 0;
};
