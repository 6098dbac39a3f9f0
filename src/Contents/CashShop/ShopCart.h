#pragma once
// What the player means to buy for points one day. It outlives the game: a file keeps it.

#include "CashShop/Shelves.h"

struct CartLine {
    ShopKey key;
    int amount = 1;
    bool ticked = true;
};

class ShopCart {
public:
    static constexpr std::size_t Most = 16;

    explicit ShopCart(const DataFolder& folder) : m_folder{folder} {}

    std::vector<CartLine>& lines(); // read when somebody first asks
    bool Add(ShopKey key);          // false when it is full
    void Remove(const std::vector<ShopKey>& keys);

private:
    void Save() const;

    const DataFolder& m_folder;
    std::optional<std::vector<CartLine>> m_lines;
};
