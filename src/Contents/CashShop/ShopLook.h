#pragma once
// Pictures, texts and helpers that the shop's windows share.

#include "CashShop/CashShopData.h"
#include "Graphic/TextCodes.h"
#include "Interface/OwnText.h"
#include "Interface/Window.h"

namespace ShopLook {

constexpr PictureId Board(int number) { return {"gamein", 19, number}; }

// Buttons without a caption: AddLabelled writes one on them.
inline constexpr ButtonLook Tab{"CommonUIBtn", 10, {0, 1, 2, 3}, {88, 29}};
inline constexpr ButtonLook Wide{"btn_game", 4, {29, 30, 31, 32}, {102, 22}};
inline constexpr ButtonLook Small{"btn_game", 3, {0, 1, 2, 0}, {50, 22}};
inline constexpr ButtonLook Box{"CommonUIBtn", 8, {0, 0, 2, 0}};
inline constexpr ButtonLook Less{"btn_game", 3, {9, 9, 10, 9}}, More{"btn_game", 3, {11, 11, 12, 11}};

inline auto BuyWord() { return OwnText("购买"); }

inline std::string Points(std::uint64_t amount) { return Money(amount) + " P"; }
inline std::string Cost(std::uint64_t total) { return "$A- " + Money(total) + "$0"; }
inline std::uint64_t Rest(std::uint64_t points, std::uint64_t total) {
    return points - std::min(points, total);
}

// The texts of the shop's library.
enum ShopWord {
    PointsWord = 1,
    OwnedWord = 3,
    TotalWord = 5,
    AmountWord,
    RestWord,
    GuideTitle = 10,
    FirstGuide, // the paragraphs of the guide
    LastGuide = 17,
    PriceLabel,
    KindLabel,
    EffectLabel,
    TermLabel,
    DescriptionLabel,
    SaleLabel,
    LeftLabel,
    SoldOutWord,
    Pieces,   // "%d pieces"
    ListName, // the names of the lists, in the order of ShopList
    HeroWord = 29,
    GoodsWord,
    FirstStatus = 34, // what has become of an earlier purchase
    SpecialsTitle = 48,
    BestSellersTitle = 50,
    SortWord,
    FirstOrder, // the ways of sorting
    StatusTitle = 55,
    AmountTitle,
    DateTitle,
    OrderKindTitle,
    OrderPriceTitle,
    OrderSumTitle,
    RowTitle,
    ItemTitle,
    PriceTitle,
    ConfirmHint,
    OrderItemTitle
};

// A text of the shop, for a row of a window.
inline auto Word(const CashShopData& shop, int number) {
    return [&shop, number] { return shop.Word(number); };
}
// Adds a button with a caption, which is grey while the button is disabled. The game's library has no captions, as
// the old buttons were painted with them.
inline void AddLabelled(Controls& to, ButtonRow row, TextSource caption) {
    const Point middle = row.at.offset + Point{row.look.size.width / 2, row.look.size.height / 2 - 7};
    const RowOptions options = row.options;
    to.Buttons({std::move(row)});
    for (const bool enabled : {true, false}) {
        RowOptions with = options;
        with.when = [options, enabled](int copy) {
            return (!options.when || options.when(copy)) &&
                   (!options.enabled || options.enabled(copy)) == enabled;
        };
        to.Texts({{caption, middle, Align::Centre, enabled ? "" : "$2", with}});
    }
}

} // namespace ShopLook
