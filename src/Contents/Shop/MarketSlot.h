#pragma once
// One line in a shop: an item, its price, and how many of it the player has chosen.

#include "Network/PacketReader.h"
#include "World/Items/equip_data.h"

struct MarketSlot {
    equip_data item; // `amount` is how many the shop or the hero has
    std::uint64_t price = 0;
    std::uint64_t pointPrice = 0; // additional price in the line's own points
    std::int32_t valueA = 0, valueB = 0;
    std::int32_t primaryValue = 0, bonus = 0;
    std::int16_t difference = 0;
    std::uint16_t durability = 0, maxDurability = 0;
    std::uint32_t currencyId = 0; // the item that pays for the line, if each line has another one
    std::string currencyName = {};
    int unitsChosen = 0;
};

// Reads an item that the server sells or buys.
MarketSlot ReadShopSub2(PacketReader in);
MarketSlot ReadShopSub22(PacketReader in);
MarketSlot ReadShopExchangeItem(PacketReader in);
MarketSlot ReadGuildMarketItem(PacketReader in);
