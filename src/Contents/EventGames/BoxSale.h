#pragma once
// The sale of boxes with a surprise: first an introduction, then the boxes, and the player says how many of
// each to buy. The goods and the basket are those of the shop.

#include "Network/CRecvRegistHandler.h"
#include "Play/EventScreen.h"

class Shopping;
struct MarketSlot;

class BoxSale final : public EventScreen {
public:
    static constexpr int Id = WindowId::BoxSale;
    enum Mode { Introduction = 1, Choice };

    BoxSale(const GameTools& game, Shopping& shopping);

private:
    void AddIntroduction();
    void AddBoxes();
    void OnOpen(int mode) override;
    void ShowGoods();
    void Choose(int box, std::uint64_t units);
    void Change(int box, int by);
    const MarketSlot& Box(int number) const;

    Shopping& m_shopping;
    ScrollModel m_boxes; // there is room for all, so it is never scrolled
    int m_selected = 0;
    bool m_asked = false;
    CRecvRegistHandler<BoxSale> m_packets;
    Hook m_service;
};
