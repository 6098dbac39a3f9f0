/*
 * Declares one window for all dialogs of the shop; it keeps the scroll positions and portraits
 * itself and reads purchase, order and points from CashShopData.
 */
#pragma once
// The shop's questions and messages, which ShopSays lists.

#include "CashShop/CashShopData.h"
#include "Interface/Window.h"
#include "Play/Items/ItemPortraits.h"

class CashShopFront final : public window {
public:
    static constexpr int Id = WindowId::CashShopFront;

    CashShopFront(Ui& ui, const World& world, CashShopData& shop);

private:
    void AddButtons();
    void AddOneItem();
    void AddSeveralItems();
    void AddOrder();
    void AddTexts();
    void AddTotals(std::vector<int> modes, std::array<int, 3> lines);
    void OnOpen(int says) override;
    void DrawContent(const Canvas& canvas) override;
    ImgRecord Icon(const ShopItem& item) const;
    const CashShopData::Line* LineAt(int row) const;
    const OpenOrder::Line* OrderAt(int row) const;

    const World& m_world;
    CashShopData& m_shop;
    ItemPortraits m_portraits;
    // The visible counts equal the row counts in AddSeveralItems and AddOrder, so change them
    // together.
    ScrollModel m_purchase{.visible = 3}, m_order{.visible = 11};
};
