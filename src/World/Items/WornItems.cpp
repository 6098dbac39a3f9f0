/*
 * Takes items off on the client's own account: each leaves its slot, is reported to the server and
 * goes back to the inventory.
 */
#include "World/Items/WornItems.h"

#include "World/Items/ItemRules.h"

void TakeOff(World& world, ItemRequests& requests, ItemSpot spot) {
    const equip_data item = world.items.Take(spot);
    if (item.empty()) return;
    requests.SendCharItemByType(item, Wears::Off);
    world.items.GiveBack(item);
}

void ReturnBlockedEquipment(World& world, ItemRequests& requests) {
    const int slots = static_cast<int>(world.items[ItemContainer::Worn].size());
    std::optional<TextId> why;
    for (ItemSpot spot{ItemContainer::Worn, 0}; spot.slot < slots; ++spot.slot) {
        const equip_data& item = world.items[spot];
        // Room is checked again for each slot, because items taken off earlier in the loop use it
        // up.
        if (item.empty() || !world.items.Fits(ItemContainer::Inventory, item)) continue;
        if (const auto blocked = IsItemUseBlockedInZone(world, item)) {
            why = blocked;
            TakeOff(world, requests, spot);
        }
    }
    // One message for the whole round, with the reason of the last item.
    if (why) world.Tell(*why);
}
