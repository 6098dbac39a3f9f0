#pragma once
// The window with what the hero wears and carries. Bags, accessories and the sort buttons are separate
// windows beside it, which close with it.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Inventory final : public window {
public:
    static constexpr int Id = WindowId::Inventory;
    static constexpr int Columns = 5;

    Inventory(Ui& ui, const GameTools& game);

private:
    void AddWornSlots();
    void AddButtons();
    void AddTexts();
    std::string BagText(int bag) const;

    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;

    const GameTools& m_game;
    ScrollModel m_lines;
    bool m_showsPoints = false; // points are shown instead of money
    bool m_unsorted = true;
    std::array<ImgRecord, 3> m_quickKeys; // shown beside the slots that these keys use
    std::vector<Hook> m_hooks;
};
