#pragma once
// The window about another player: portrait, a few lines of text, and equipment.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class OthersEquipment;

class OthersEquipView final : public window {
public:
    static constexpr int Id = WindowId::OthersEquipView;

    OthersEquipView(Ui& ui, const GameTools& game, OthersEquipment& equipment);

private:
    void AddSlots(const GameTools& game);
    void AddTexts();
    void OnOpen(int) override;
    void OnClose() override;

    OthersEquipment& m_equipment;
};
