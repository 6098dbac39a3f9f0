#pragma once
// The chest with its three reels, the locks below them, and how many keys the player has.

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
