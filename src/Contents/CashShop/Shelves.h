#pragma once
// The goods of the shop for points. Each is stored once, with the lists on which the server has put it.

#include "Data/DataFolder.h"

#include <array>
#include <compare>
#include <map>
#include <vector>

// The numbers of the shop's pages are the game's own.
namespace ShopPage {
enum : int { Closed, Waits, Main, FirstCategory, LastCategory = 6, Limited, Cart, History, Results };
}

// Identifies an item of the shop in packets and in the cart's file.
struct ShopKey {
    std::uint32_t board = 0, serial = 0;
    friend auto operator<=>(const ShopKey&, const ShopKey&) = default;
};

// The lists in which the server sends the goods and earlier purchases.
namespace ShopList {
enum : int { Main, Side, FirstCategory, LastCategory = 5, Limited, History = 8 };

// In packets about goods the lists have other numbers. An unknown number means the last category.
constexpr int OfPart(int part) {
    constexpr int main = 1, side = 4, firstCategory = 5, lastCategory = 8;
    if (part == main) return Main;
    if (part == side) return Side;
    return part >= firstCategory && part <= lastCategory ? FirstCategory + part - firstCategory
                                                         : LastCategory;
}
} // namespace ShopList

struct ShopItem {
    ShopKey key;
    std::string name = {};
    std::uint64_t price = 0;
    unsigned lists = 0; // a bit for each list that contains it
    int kind = 0;       // the list by which an order refers to it
    int open = 1;       // 0: not on sale, 2: visible, but not on sale yet
    int left = -1, most = -1;
    std::string period = {};
    int arrived = 0;

    bool IsOn(int list) const { return (lists >> list & 1) != 0; }
    bool limited() const { return IsOn(ShopList::Limited); }
    bool HasSome() const { return open != 0 && left != 0; }
    bool IsForSale() const { return HasSome() && open != 2; }
};

enum class ShopOrder { Newest, Dearest, Cheapest, ByName };

class Shelves {
public:
    void Load(const DataFolder& folder);

    // Replaces an older entry of the same item. An ordinary entry has no limits, so those of a limited one stay.
    void Add(const ShopItem& item);
    const ShopItem* Find(ShopKey key) const;
    bool empty() const { return m_items.empty(); }
    void Clear() { m_items.clear(); }

    using View = std::vector<const ShopItem*>;
    View On(int list) const; // in the order in which they arrived
    View Search(std::string_view text) const;
    static void Sort(View& view, ShopOrder order);

    using Texts = std::array<std::string, 4>;
    const Texts& Describe(std::uint32_t serial) const;

private:
    std::map<ShopKey, ShopItem> m_items;
    std::map<std::uint32_t, Texts> m_texts;
};
