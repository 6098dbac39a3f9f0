/*
 * Puts one button on a small window, which asks for the waiting order when clicked, and polls that
 * order by a timer.
 */
#pragma once
// A sign that blinks over all windows while an order waits for the player's confirmation.

#include "CashShop/ShopLook.h"

class CashItemFinalBuyIcon final : public window {
public:
    static constexpr int Id = WindowId::CashItemFinalBuyIcon;

    CashItemFinalBuyIcon(Ui& ui, CashShopData& shop)
        : window{ui, {.id = Id, .at = {750, 21}, .size = {35, 35}}} {
        constexpr Milliseconds blink = 330, often = 50;
        Buttons({{727,
                  {0, 0},
                  {"gamein", 19, {79, 81, 81, 79}, {35, 35}},
                  [&shop] { shop.AskOrder(); },
                  {.lit = [&ui, &shop] {
                      // Whole division gives the phase: 700 ms / 330 is 2, even, so lit; 400 ms
                      // gives 1, so unlit.
                      return shop.openOrder.exists() && ui.clock.GetElapsedMs() / blink % 2 == 0;
                  }}}});
        HoverTexts({{{0, 0, 35, 35}, ShopLook::Word(shop, ShopLook::ConfirmHint)}});
        Every(often, [&shop] { shop.openOrder.Update(); });
    }
};
