/*
 * Declares a window that holds an item's details as pairs of label and text, with a scroll model
 * that shows 13 at a time; the shop data is borrowed and must outlive the window.
 */
#pragma once
// All details of one item of the shop.

#include "CashShop/CashShopData.h"
#include "Interface/Window.h"
#include "Play/Items/ItemPortraits.h"
#include "Support/At.h"

class CashItemDetailView final : public window {
public:
    static constexpr int Id = WindowId::CashItemDetailView;

    CashItemDetailView(Ui& ui, const World& world, CashShopData& shop);

private:
    struct Line {
        std::string label, text;
    };
    void OnOpen(int mode) override;
    const Line& LineAt(int number) const { return At(m_lines, number); }

    CashShopData& m_shop;
    ItemPortraits m_portraits;
    std::vector<Line> m_lines;
    ScrollModel m_scroll{.visible = 13};
};
