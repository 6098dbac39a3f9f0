#pragma once
// The window of a trade: the partner's items above, the hero's below.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class Trade;

class ItemTrade final : public window {
public:
    static constexpr int Id = WindowId::ItemTrade;

    ItemTrade(Ui& ui, const GameTools& game, Trade& trade);

private:
    void OnOpen(int mode) override;
    void OnClose() override;

    Trade& m_trade;
    Hook m_bar;
};
