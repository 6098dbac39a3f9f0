/*
 * Builds the shops from five data tables, joined by the merchant's type and the tab's number. The
 * kinds of money are read first because the price rows take their names from them; goods, tab
 * names and item descriptions follow. A shop comes into being with the first row that mentions it,
 * and if one table can't be read, no shop is left at all.
 */
#include "ItemStore/StoreTables.h"

#include "Data/Tables/ReadTable.h"
#include "Support/At.h"

void StoreTables::Load(const DataFolder& folder, const ItemNameTable& items) {
    // Tab numbers in the tables run from 1 to 6, the indexes from 0 to 5; other numbers give null
    // and the row is skipped. The merchant's entry is created even then.
    const auto findTab = [this](std::uint32_t shop, int number) -> StoreTab* {
        auto& tabs = shops[shop].tabs;
        return number < 1 || number > std::ssize(tabs) ? nullptr : &At(tabs, number - 1);
    };
    shops.clear();
    descriptions.clear();
    std::map<int, std::string> moneys;
    const bool hasMoneys =
        ReadTable(folder, "secret_money", [&](int kind, const std::string&, const std::string& name) {
            moneys.try_emplace(kind, name);
        });
    const bool hasPrices = ReadTable(
        folder, "secret_shop_money",
        [&](std::uint32_t shop, int number, const std::array<std::uint32_t, 12>& pays) {
            StoreTab* tab = findTab(shop, number);
            // A kind other than 0 marks the tab as filled. A row with six zero kinds leaves it
            // open for a later one.
            if (!tab || std::ranges::any_of(tab->moneys, &StoreMoney::kind)) return; // the first row counts
            for (std::size_t i = 0; i < tab->moneys.size(); ++i) {
                // The twelve numbers are six pairs of kind and item: pays[4] and pays[5] belong to
                // moneys[2].
                const int kind = static_cast<int>(pays[2 * i]);
                const std::uint32_t thing = pays[2 * i + 1];
                const auto known = moneys.find(kind);
                // A kind that secret_money doesn't list gets an empty name, even when it is Thing.
                tab->moneys[i] = {.kind = kind,
                                  .thing = thing,
                                  .name = known == moneys.end()       ? ""
                                          : kind == StoreMoney::Thing ? items.GetItemNameNarrow(thing)
                                                                      : known->second};
            }
        });
    const bool hasGoods = ReadTable(folder, "secret_shop_item",
                                    [&](std::uint32_t shop, int number, std::uint32_t item, bool limited,
                                        int left, int most, const std::array<std::int32_t, 6>& prices) {
                                        if (!findTab(shop, number)) return;
                                        StoreGoods goods{.tab = number - 1,
                                                         .item = item,
                                                         .name = items.GetItemNameNarrow(item),
                                                         .most = std::max(most, 0)};
                                        // Without the flag `left` stays empty, which means no
                                        // limit; a limited item with 0 left is sold out.
                                        if (limited) goods.left = std::max(left, 0);
                                        // The index is stored with the amount because zeros are
                                        // dropped: 0, 50, 0, 0, 3, 0 becomes {1, 50} and {4, 3}.
                                        for (std::size_t i = 0; i < prices.size(); ++i)
                                            if (prices[i] != 0) goods.prices.push_back({i, prices[i]});
                                        shops[shop].goods.push_back(std::move(goods));
                                    });
    const bool hasNames =
        ReadTable(folder, "secret_shop_name", [&](std::uint32_t shop, int number, const std::string& name) {
            if (StoreTab* tab = findTab(shop, number + 1)) tab->name = name; // here they count from 0
        });
    const bool hasTexts = ReadTable(folder, "secret_item_info",
                                    [&](std::uint32_t item, const std::string&, const std::string& text) {
                                        descriptions.try_emplace(item, text);
                                    });
    // Each table has its own flag, so all five are read before this test. The descriptions stay
    // even when the shops go.
    if (!hasMoneys || !hasPrices || !hasGoods || !hasNames || !hasTexts) shops.clear();
}
