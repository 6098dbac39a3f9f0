#pragma once
// The cards that the hero wears: one of two sets, what it adds to him, and what it does when it is complete.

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
