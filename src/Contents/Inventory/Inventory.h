#pragma once
// What the hero wears and carries: the right side of the screen. Its bags, accessories and sort keys are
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
    std::string Money() const;

    void OnOpen(int mode) override;
    void OnClose() override;
    void DrawOver(const Canvas& canvas) override;

    const GameTools& m_game;
    ScrollModel m_lines;
    bool m_showsPoints = false; // instead of the money
    bool m_unsorted = true;
    std::array<ImgRecord, 3> m_quickKeys; // beside the slots that they empty
    Hook m_enters;
};
