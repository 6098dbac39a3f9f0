#pragma once
// The chest's window: three reels with locks below them, and the number of keys.

#include "Interface/Window.h"
#include "TreasureChest/TreasureChest.h"

class UxTreasureChestUI final : public window {
public:
    static constexpr int Id = WindowId::TreasureChest;

    UxTreasureChestUI(Ui& ui, TreasureChest& chest);

private:
    void OnClose() override { m_chest.Forget(); }
    void DrawContent(const Canvas& canvas) override;
    void DrawReel(const Canvas& canvas, int reel) const;
    void DrawLights(const Canvas& canvas) const;
    ImgRecord Symbol(int reel, int symbol) const;

    TreasureChest& m_chest;
    Size m_symbol;
};
