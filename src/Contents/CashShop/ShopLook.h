#pragma once
// Pictures, texts and helpers that the shop's windows share.

#include "CashShop/CashShopData.h"
#include "Graphic/TextCodes.h"
#include "Interface/Window.h"

namespace ShopLook {

constexpr PictureId Board(int number) { return {"gamein", 19, number}; }

// Buttons without a caption: AddLabelled writes one on them.
inline constexpr ButtonLook Wide{"CommonUIBtn", 10, {0, 1, 2, 3}}, Small{"CommonUIBtn", 0, {0, 1, 2, 3}};
inline constexpr ButtonLook Box{"CommonUIBtn", 8, {0, 0, 2, 0}};
inline constexpr ButtonLook Less{"CommonUIBtn", 12, {0, 1, 2, 3}}, More{"CommonUIBtn", 11, {0, 1, 2, 3}};

// Captions of buttons. The texts from the game's library end with 76; these follow them.
namespace Label {
enum : int {
    Refresh = 77,
    Search,
    WebPage,
    Help,
    Main,
    Cart,
    History,
    Results,
    Buy,
    Remove,
    Confirm,
    Cancel,
    IntoCart,
    ToCart
};
}

inline std::string Points(std::uint64_t amount) { return Money(amount) + " P"; }
inline std::string Cost(std::uint64_t total) { return "$A- " + Money(total) + "$0"; }
inline std::uint64_t Rest(std::uint64_t points, std::uint64_t total) {
    return points - std::min(points, total);
}

// A text of the shop, for a row of a window.
inline auto Word(const CashShopData& shop, int number) {
    return [&shop, number] { return shop.Word(number); };
}
// Adds a button with a caption.
inline void AddLabelled(Controls& to, const CashShopData& shop, ButtonRow row, int label, Size size) {
    const Point middle = row.at.offset + Point{size.width / 2, size.height / 2 - 7};
    RowOptions when{.modes = row.options.modes, .when = row.options.when};
    row.look.size = size;
    to.Buttons({std::move(row)});
    to.Texts({{Word(shop, label), middle, Align::Centre, "", when}});
}

} // namespace ShopLook
