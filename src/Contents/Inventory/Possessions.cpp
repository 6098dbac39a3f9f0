/*
 * Registers the inventory with its side windows and receives how long the temporary bags last. The
 * bag packets only change world.bags, and the inventory reads its tabs and hover texts from there.
 */
#include "Inventory/Possessions.h"

#include "Inventory/AccessoryRing.h"
#include "Inventory/Bag.h"
#include "Inventory/Inventory.h"
#include "Inventory/InventorySortUI.h"
#include "Play/Items/ItemDetail.h"

Possessions::Possessions(const GameTools& game) : m_game{game}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {212, 29, &Possessions::RecvCharInfoTimedBag},
        {212, 30, &Possessions::RecvCharInfoNewTimedBag},
    });
    // Connects the item moves with the detail window: reading an item toggles its details.
    game.moves.Read = [&game](ItemSpot spot, int where) {
        game.itemDetail.Toggle(game.world.items[spot], where);
    };
    UIRenderManager& windows = game.ui.windows;
    m_windows = {windows.Provide<Inventory>(game), windows.Provide<AccessoryRing>(game),
                 windows.Provide<InventorySortUI>(game)};
    // The bags share one class, so each is registered with its own id and a function that passes
    // its number.
    for (int bag = 0; bag < 3; ++bag)
        m_windows.push_back(windows.Provide(
            WindowId::Bag1 + bag, [&game, bag] { return std::make_shared<Bag>(game.ui, game, bag); }));
}

void Possessions::RecvCharInfoTimedBag(PacketReader in) {
    // Braces keep the order of reading, so the first value belongs to bag 0.
    const std::array days{in.i32(), in.i32(), in.i32()};
    m_game.world.log.Print(
        "RECV::P_CHAR_INFO_TIMED_BAG 가방1 만료날짜 %d 가방2 만료날짜 %d 가방3 만료날짜 %d", days[0], days[1],
        days[2]);
    for (int bag = 0; const auto day : days) m_game.world.bags.LastsUntil(bag++, day);
}

void Possessions::RecvCharInfoNewTimedBag(PacketReader in) {
    const auto days = in.u32();
    const int bag = in.u8();
    m_game.world.log.Print("RECV::P_CHAR_INFO_NEW_TIMED_BAG 남은 날짜 %d 가방번호 %d", days, bag);
    // This packet gives the remaining days, not an end date as the other one does. A bag number of
    // 3 or more is logged and otherwise ignored.
    if (bag < 3) m_game.world.bags.LastsFor(bag, days);
}
