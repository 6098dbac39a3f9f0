/*
 * Draws the panel of the selected card as one picture; closing the window, by its cross or Escape,
 * clears the selection.
 */
#pragma once
// One card with all details.

#include "Cards/CardWindow.h"

class UxCardUnitUI final : public CardWindow {
public:
    static constexpr int Id = WindowId::UxCardUnitUI;

    UxCardUnitUI(Ui& ui, const GameTools& game, Cards& cards)
        : CardWindow{ui, game, cards, Id, 6, {344, 142}} {
        Buttons({{848, {117, 0}, CardLook::Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    }

private:
    void OnClose() override { m_cards.Select(0); }
    void DrawContent(const Canvas& canvas) override {
        // Nothing is drawn while no card is selected.
        if (const Card* card = m_cards.selected()) canvas.Picture({}, CardLook::PanelOf(m_game, *card).icon);
    }
};
