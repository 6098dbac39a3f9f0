#pragma once
// The cards that the hero wears: one of two sets, its bonuses, and the effect of the complete set.

#include "Cards/CardWindow.h"

class UxCardEquipmentUI final : public CardWindow {
public:
    static constexpr int Id = WindowId::UxCardEquipmentUI;

    UxCardEquipmentUI(Ui& ui, const GameTools& game, Cards& cards);

private:
    void AddPlaces();
    void OnClose() override { m_ui.windows.ShowWindow(0, WindowId::UxCardSetEffectUI); }
};

class UxCardSetEffectUI final : public CardWindow {
public:
    static constexpr int Id = WindowId::UxCardSetEffectUI;

    UxCardSetEffectUI(Ui& ui, const GameTools& game, Cards& cards);
};
