#pragma once
// What each merchant sells for other things than gold, and what he takes for it.

#include "Data/DataFolder.h"
#include "Data/Tables/ItemNameTable.h"

#include <array>
#include <map>
#include <optional>

struct StoreMoney {
    enum Kind { None = 0, Thing = 2 }; // the others are moneys with a picture of their own
    int kind = None;
    std::uint32_t thing = 0; // that pays
    std::string name = {};
    std::int64_t owned = 0; // as the server tells
};

struct StoreGoods {
    struct Price {
        std::size_t money; // of the tab's
        std::int64_t amount;
    };
    int tab = 0;
    std::uint32_t item = 0;
    std::string name = {};
    int most = 0;                   // at once
    std::optional<int> left = {};   // how many he may still buy; nothing: any number
    std::vector<Price> prices = {}; // he pays each of them
    int chosen = 0;
};

struct StoreTab {
    std::string name = {};
    std::array<StoreMoney, 6> moneys = {};
    bool counted = false; // the server has told how much of them he owns
};

struct StoreShop {
    std::array<StoreTab, 6> tabs;
    std::vector<StoreGoods> goods;
};

struct StoreTables {
    std::map<std::uint32_t, StoreShop> shops; // by the type of their keepers; none when a table is missing
    std::map<std::uint32_t, std::string> descriptions; // of items

    void Load(const DataFolder& folder, const ItemNameTable& items);
};
