#pragma once
// The goods of each merchant who sells for things other than gold, and their prices.

#include "Data/DataFolder.h"
#include "Data/Tables/ItemNameTable.h"

#include <array>
#include <map>
#include <optional>

struct StoreMoney {
    enum Kind { None = 0, Thing = 2 }; // other values are kinds of money with their own pictures
    int kind = None;
    std::uint32_t thing = 0; // the item that pays
    std::string name = {};
    std::int64_t owned = 0; // how much the hero has, from the server
};

struct StoreGoods {
    struct Price {
        std::size_t money; // index into the tab's kinds of money
        std::int64_t amount;
    };
    int tab = 0;
    std::uint32_t item = 0;
    std::string name = {};
    int most = 0;                   // limit for one order
    std::optional<int> left = {};   // how many the hero can still buy; nothing: no limit
    std::vector<Price> prices = {}; // all of them have to be paid
    int chosen = 0;
};

struct StoreTab {
    std::string name = {};
    std::array<StoreMoney, 6> moneys = {};
    bool counted = false; // the server has sent how much the hero has
};

struct StoreShop {
    std::array<StoreTab, 6> tabs;
    std::vector<StoreGoods> goods;
};

struct StoreTables {
    std::map<std::uint32_t, StoreShop> shops; // by the merchant's type; empty when a table is missing
    std::map<std::uint32_t, std::string> descriptions; // of items

    void Load(const DataFolder& folder, const ItemNameTable& items);
};
