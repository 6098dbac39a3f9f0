#pragma once
// The cart of the shop for points. A file keeps it until the next game.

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

    std::vector<CartLine>& lines(); // the first call reads the file
    bool Add(ShopKey key);          // false when the cart is full
    void Remove(const std::vector<ShopKey>& keys);

private:
    void Save() const;

    const DataFolder& m_folder;
    std::optional<std::vector<CartLine>> m_lines;
};
