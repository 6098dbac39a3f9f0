// The player confirms the basket, and the shop is told what to buy, sell or exchange.

#include "Shop/Shopping.h"
#include "World/Items/ItemKinds.h"

// Stalls, selling and guild markets are settled in one step. For the rest, confirm decides. With
// Reviews, the first press leads to the summary and the second sends the order. With Asks, the
// first press sends the total and the window stays until RecvShopAnswer opens the summary. Other
// kinds send total and lines at once.
int Shopping::ConfirmBasket(int mode) {
    constexpr TextId tooPoor{324, 11};
    if (!m_kind) return 0;
    if (IsOfPlayer(m_kind)) return OnBuyFromPlayer(), mode;
    if (m_sells) return Sell(), 0;
    if (const auto* market = FindGuildMarket(m_kind)) return SendMarketLines(*market), 0;
    const BasketTotal total = Total(m_goods);
    const bool first = mode == m_kind->list;
    if (first && m_kind->confirm == Confirm::Reviews) {
        // An empty basket costs 0, passes the comparison and closes the window. A price of 500
        // with 400 in the purse gives the message, and the list stays.
        if (total.price <= Owned(nullptr)) return total.price == 0 ? 0 : m_kind->summary;
        return m_game.world.Tell(tooPoor), mode;
    }
    if (first && m_kind->confirm == Confirm::Asks) {
        if (total.price == 0) return 0;
        return SendTotal(total), mode;
    }
    // With Asks the total has already gone out from the list.
    if (m_kind->confirm != Confirm::Asks) SendTotal(total);
    SendLines();
    return 0;
}

void Shopping::SendTotal(const BasketTotal& total) {
    const Coin& coin = CoinOf(coinType());
    // A total of 0 means that this coin has no packet for the sum.
    if (coin.total == 0) return;
    m_game.world.log.Print(coin.wholeSum ? "SEND::P_SHOP_SUB_%d 아이템 ID : %d 주화타입 %d 총 가격 : %I64d"
                                         : "SEND::P_SHOP_SUB_%d 아이템 ID : %d, 주화타입 %d 가격 : %I64d",
                           coin.total, keeper().npc, coinType(), total.price);
    PacketWriter packet{140, coin.total};
    packet.u16(keeper().npc);
    // The coin decides the width of the price: 64 bits for wholeSum, otherwise 32.
    m_game.net.game().Send(coin.wholeSum ? packet.u64(total.price) : packet.u32(total.price));
}

void Shopping::SendBuyBlackBloodBall() {
    PacketWriter packet{140, 50};
    // Balls with a count of 0 are sent too, unlike the lines of other shops: one packet holds an
    // index and a count for every ball.
    for (std::size_t i = 0; i < m_goods.size(); ++i) {
        const auto units = static_cast<unsigned>(m_goods[i].unitsChosen);
        m_game.world.log.Print("SEND::T_BUY_BLACK_BLOOD_BALL Index:[%d] Type : %d, uiCnt : %d", i, i, units);
        packet.u8(i).u32(units);
    }
    m_game.net.game().Send(packet);
}

void Shopping::SendLines() {
    if (m_kind->list == BallShop) return SendBuyBlackBloodBall();
    const Coin& coin = CoinOf(coinType());
    for (std::size_t i = 0; i < m_goods.size(); ++i) {
        // std::tie makes both names references into the slot, so the item isn't copied.
        const auto& [item, units] = std::tie(m_goods[i].item, m_goods[i].unitsChosen);
        if (units == 0) continue;
        const int place = item.category == ItemCategory::Clothes  ? 1
                          : item.category == ItemCategory::Weapon ? 2
                                                                  : 3;
        m_game.world.log.Print(
            coin.numbered ? "SEND::P_SHOP_SUB_%d 아이템 ID : %d, 아이템 고유번호 : %d, 타입 : %d, 갯수 : %d "
                            "주화타입 %d listnum %d"
                          : "SEND::P_SHOP_SUB_%d 아이템 ID : %d, 아이템 고유번호 : %d, 위치 : %d, 갯수 : %d "
                            "주화타입 %d",
            coin.line, keeper().npc, item.serial, place, units, coinType(), i);
        PacketWriter packet{140, coin.line};
        packet.u16(keeper().npc).u32(item.serial).u8(static_cast<unsigned>(place));
        packet.u32(static_cast<unsigned>(units));
        // Numbered coins also send the position in m_goods, counted with the lines that were
        // skipped.
        if (coin.numbered) packet.u8(i);
        m_game.net.game().Send(packet);
    }
}

void Shopping::SendMarketLines(const GuildMarket& market) {
    for (const MarketSlot& slot : m_goods) {
        if (slot.unitsChosen == 0) continue;
        PacketWriter packet{76, market.buy};
        packet.u32(static_cast<std::uint32_t>(slot.item.id));
        // Where each line can be chosen once, the packet ends after the id; other markets expect a
        // count.
        if (market.oneOfEach)
            m_game.world.log.Print("SEND::P_CHAR_BANGPA_MAIN_MERIT_BUY_REQ %d", slot.item.id);
        else
            packet.u32(static_cast<unsigned>(slot.unitsChosen));
        m_game.net.game().Send(packet);
    }
}

// Sold items leave the bag at once.
void Shopping::Sell() {
    for (MarketSlot& slot : m_goods) {
        // Takes the count out of the basket while reading it, so a second confirmation can't sell
        // the same units again.
        const int units = std::exchange(slot.unitsChosen, 0);
        if (units == 0) continue;
        m_game.world.log.Print("SEND::P_SHOP_SUB_24 아이템 ID : %d, 아이템 고유번호 : %d, 갯수 : %d",
                               keeper().npc, slot.item.id, units);
        m_game.net.game().Send(PacketWriter{140, 24}
                                   .u16(keeper().npc)
                                   .u32(static_cast<std::uint32_t>(slot.item.id))
                                   .u32(static_cast<unsigned>(units)));
        slot.item.amount -= units;
        Items& items = m_game.world.items;
        // The item may have left the bag since the list was made; then there is nothing to take.
        if (const auto spot = items.Find(ItemContainer::Inventory, slot.item.id)) items.Take(*spot, units);
    }
}
