#pragma once
// One kind of goods in a shop, and how many of them the player has chosen.

#include "Network/PacketReader.h"
#include "World/Items/equip_data.h"

struct MarketSlot {
    equip_data item; // its amount: how many there are, or how many the hero has
    std::uint64_t price = 0;
    std::uint64_t pointPrice = 0; // besides, of the points that this line costs
    std::int32_t valueA = 0, valueB = 0;
    std::int32_t primaryValue = 0, bonus = 0;
    std::int16_t difference = 0;
    std::uint16_t durability = 0, maxDurability = 0;
    std::uint32_t currencyId = 0; // the item that pays for it, where each has its own
    std::string currencyName = {};
    int unitsChosen = 0;
};

// What the server offers or would buy.
MarketSlot ReadShopSub2(PacketReader in);
MarketSlot ReadShopSub22(PacketReader in);
MarketSlot ReadShopExchangeItem(PacketReader in);
MarketSlot ReadGuildMarketItem(PacketReader in);
