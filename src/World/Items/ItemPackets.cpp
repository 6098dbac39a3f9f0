/*
 * Applies the server's item packets to the hero's containers. An arriving item is parsed, checked
 * and given a type; then it refreshes an awaited item, or goes to the viewed items, the worn
 * items, a bag or the inventory, depending on its place and the row of Kinds. The packets about
 * spent and used items take amounts away again. Counted items may have parts with the same id in
 * several containers, whereas other items are removed from elsewhere when they are worn or stored.
 */
#include "World/Items/ItemPackets.h"

#include "Network/ErrorReports.h"
#include "Support/GameText.h"
#include "World/Items/WornItems.h"

#include <algorithm>

// How the sub commands of P_CHAR_ITEM_DATA are handled.
struct ItemPackets::Kind {
    // What happens when the inventory already has an item with this id.
    enum Known { Replaced, Recounted, Untouched };

    int parser; // number in the log
    // Replaced fills the record anew. Recounted changes only the amount if the item is stackable,
    // and otherwise fills it too. Untouched leaves a record in the inventory alone, but one in a
    // bag is still filled.
    Known known;
    bool worn;   // otherwise a worn item goes into the inventory
    bool viewed; // the same for a viewed item
    // Ends the log format and takes its last argument, which is the element for parsers 2 and 3
    // and the amount for the others. The format must fit that choice.
    const char* logs;
};

// clang-format off
const ItemPackets::Kind ItemPackets::Kinds[] = { // indexed by sub command
    {3, Kind::Replaced,  true,  true,  " element %d"},
    {3, Kind::Replaced,  true,  true,  " element %d"},
    {2, Kind::Untouched, true,  true,  " element %d"},
    {1, Kind::Replaced,  true,  false, " amount %d"},
    {4, Kind::Recounted, true,  false, " amount %d"},
    {5, Kind::Replaced,  false, false, " "},
    {6, Kind::Replaced,  true,  true,  " amount %d"},
    {7, Kind::Untouched, true,  false, " amount %d"},
};
// clang-format on

ItemPackets::ItemPackets(World& world, CFenNetMngr& net, ItemRequests& requests)
    : m_world{world}, m_net{net}, m_requests{requests}, m_packets{net.game(), *this} {
    // The sub commands of packet 70 index Kinds without a further check, so a new one needs a row
    // there first.
    m_packets.Attach({
        {70, {0, 1, 2, 3, 4, 5, 6, 7}, &ItemPackets::RecvCharItemData},
        {130, {8, 10, 12, 14, 20}, &ItemPackets::RecvCharItemSpent},
        {130, 32, &ItemPackets::RecvCharItemUsed},
        {130, 33, &ItemPackets::RecvCharItemEquiped},
        {130, 41, &ItemPackets::RecvCharItemJewel},
        {130, 100, &ItemPackets::RecvCharItemDisappear},
    });
    // An item that is used up opens no window.
    m_packets.ReadAlong(
        {{130, {8, 10, 12, 14, 20, 32}, [](ItemPackets& items) { items.m_world.choice.Arrives(); }}});
}

void ItemPackets::RecvCharItemData(PacketReader in) {
    const ItemData data{in};
    // A weight above 20000 or a place above 100 changes no item; the server gets an answer
    // instead, in which kind 0 is reported as 1.
    if (!data.valid()) return SendPacketSerial(m_net, 70, std::max(data.kind, 1));
    const Kind& kind = Kinds[data.kind];
    const bool clothes = kind.parser == 2 || kind.parser == 3;
    m_world.log.Print(
        std::string{"RECV::P_CHAR_ITEM_DATA_SUB_%d serial %d, id %d, type %d, subtype %d, name %s"} +
            kind.logs,
        kind.parser, data.serial, data.id, data.place, data.subtype, GameText{data.name},
        clothes ? static_cast<std::uint32_t>(data.element) : data.amount);

    const auto type = TypeOfItem(data.kind, data.subtype);
    const ItemTypeRow& row = TypeOf(type.value_or(ItemType::None));
    if (!type) return Drop(data);
    // An awaited item is refreshed where it lies now, and the place in the packet is ignored. This
    // must come before the checks of the place, or the item would be moved. If it is no longer
    // found, nothing is stored.
    if (!row.counted && m_requests.TakeAwaited(data.id)) {
        if (const auto spot = m_world.items.find_item_by_id(data.id)) Fill(*spot, data, row);
        return;
    }
    // A kind that can't be viewed or worn falls through to the inventory: kind 5 with place 1 is
    // stored there, not worn.
    if (data.place == ItemData::Viewed && kind.viewed)
        return row.viewed ? Fill({ItemContainer::Viewed, *row.viewed}, data, row) : Drop(data);
    if (data.place == ItemData::Worn && kind.worn) return row.worn ? Wear(*row.worn, data, row) : Drop(data);
    // Place 12 is the second bag, since BagOf counts from 0.
    const bool bag = data.place >= ItemData::FirstBag && data.place <= ItemData::LastBag;
    Store(bag ? BagOf(data.place - ItemData::FirstBag) : ItemContainer::Inventory, data, row);
}

void ItemPackets::Drop(const ItemData& data) {
    m_world.log.Print("Item %d of type %d has no place in %d", data.serial, data.subtype, data.place);
}

void ItemPackets::Fill(ItemSpot spot, const ItemData& data, const ItemTypeRow& type) {
    m_world.items.Edit(spot, [&](equip_data& record) {
        // Clearing drops what was attached to another item. With the same id, values that the
        // packet doesn't set survive.
        if (record.id != data.id) record.Clear();
        SetEquipDataFromItemRecord(record, data, type.type, m_world.data.itemImages);
        if (spot.container == ItemContainer::Inventory) MarkSpecialItemType(data.kind, data.subtype, record);
    });
}

void ItemPackets::Wear(ItemSpot spot, const ItemData& data, const ItemTypeRow& type) {
    constexpr std::uint32_t forMembers = 107;
    // Counted items are left out because another part of the stack may rightly lie elsewhere under
    // the same id.
    if (!type.counted) m_world.items.RemoveElsewhere(data.id, spot);
    const bool forbidden = type.type == forMembers && !m_world.ask.isMember();
    if (const equip_data& before = m_world.items[spot]; before.id != data.id) {
        if (forbidden)
            TakeOff(m_world, m_requests, spot);
        else if (!IsStackableItemType(before.type) || before.serial != data.serial)
            m_world.items.GiveBack(m_world.items.Take(spot)); // if it is gone, the server will say so
    }
    Fill(spot, data, type);
    // Only the weapon subtypes 1 to 14 may stay worn. The new item is filled in first, so that
    // TakeOff finds it in the spot.
    const bool wrong = type.type == ItemType::Weapon && (data.subtype == 0 || data.subtype > 14);
    if (forbidden || wrong) TakeOff(m_world, m_requests, spot);
}

void ItemPackets::Store(ItemContainer place, const ItemData& data, const ItemTypeRow& type) {
    Items& items = m_world.items;
    // Looked up before the removal, so that the item's present spot can be spared. Without one,
    // the default spot with slot -1 is passed, which names no real slot.
    const auto known = items.Find(place, data.id);
    if (!type.counted) items.RemoveElsewhere(data.id, known.value_or(ItemSpot{}));
    if (known) {
        const auto becomes = Kinds[data.kind].known;
        if (becomes == Kind::Recounted && IsStackableItemType(items[*known].type))
            items.Edit(*known, [&](equip_data& record) { record.amount = data.count(); });
        else if (becomes != Kind::Untouched || place != ItemContainer::Inventory)
            Fill(*known, data, type);
        return;
    }
    equip_data item;
    SetEquipDataFromItemRecord(item, data, type.type, m_world.data.itemImages);
    if (place == ItemContainer::Inventory) MarkSpecialItemType(data.kind, data.subtype, item);
    // From here on the container had no room. An item for a bag is given back with that bag named.
    // For the inventory, only a Recounted kind first tries to join the worn stack.
    if (items.Add(place, item)) return;
    // The player may just have put another item there, which the server will refuse.
    if (place != ItemContainer::Inventory) return items.GiveBack(item, place);
    if (Kinds[data.kind].known != Kind::Recounted || !JoinWorn(item)) items.GiveBack(item);
}

// When the inventory is full, the stack that the hero wears ready for use takes the item.
bool ItemPackets::JoinWorn(const equip_data& item) {
    const auto worn = m_world.items.FindSerial(ItemContainer::Worn, item.serial);
    if (!worn || !m_world.items.Join(*worn, item)) return false;
    equip_data joined = m_world.items[*worn];
    // The new id is set on a copy, which serves only for the request to wear the stack.
    joined.id = item.id;
    m_requests.SendCharItemByType(joined, Wears::On);
    return true;
}

// Some or all of a stack was used. Its parts share an id: one can be worn while another is in a bag.
void ItemPackets::RecvCharItemSpent(PacketReader in) {
    const auto id = in.skip(4).i32();
    // Capped so that the conversion can't turn negative: 0xFFFFFFFF becomes 0x7FFFFFFF.
    const auto amount = static_cast<int>(std::min(in.u32(), 0x7FFFFFFFu));
    Items& items = m_world.items;
    const ItemContainer worn = in.sub() == 20 ? ItemContainer::Accessories : ItemContainer::Worn;
    bool found = false;
    // Reports whether the container has the id and remembers any success in found, which decides
    // on the wider search below.
    const auto spend = [&](ItemContainer place, int spent) {
        const auto spot = items.Find(place, id);
        if (spot) items.Take(*spot, spent);
        found |= spot.has_value();
        return spot.has_value();
    };
    // For a worn stack, amount 0 means all of it. The inventory is searched only when nothing is
    // worn under this id.
    if (!spend(worn, amount == 0 ? Items::All : amount)) spend(ItemContainer::Inventory, amount);
    // The bags are searched even after a hit above, but only the first one with the id is charged.
    for (const ItemContainer bag : {ItemContainer::Bag1, ItemContainer::Bag2, ItemContainer::Bag3})
        if (spend(bag, amount)) break;
    if (!found) SpendAnywhere(id, amount);
    items.OnSpent(id);
}

// Unlike RecvCharItemSpent, this charges a single spot, with the inventory preferred, and doesn't
// call OnSpent.
void ItemPackets::RecvCharItemUsed(PacketReader in) {
    const auto id = in.skip(4).i32();
    const auto amount = static_cast<int>(std::min(in.u32(), 0x7FFFFFFFu));
    Items& items = m_world.items;
    if (const auto spot = items.Find(ItemContainer::Inventory, id))
        items.Take(*spot, amount);
    else
        SpendAnywhere(id, amount);
}

// The item may lie in the container of a window.
void ItemPackets::SpendAnywhere(std::int32_t id, int amount) {
    if (const auto spot = m_world.items.find_item_by_id(id)) m_world.items.Take(*spot, amount);
}

void ItemPackets::RecvCharItemEquiped(PacketReader in) {
    const auto serial = in.u32();
    m_world.items.Release();
    // These four serials have sounds in the same order: 13003 plays 280 and 13006 plays 283.
    if (serial >= 13003 && serial <= 13006) m_world.sound.PlaySound(static_cast<int>(serial) - 12723);
}

// The fields are read in the order of the packet: slot, values, id, extra. Moving a read would
// shift all that follow.
void ItemPackets::RecvCharItemJewel(PacketReader in) {
    Jewel jewel;
    jewel.slot = in.u8();
    for (auto& value : jewel.values) value = in.u16();
    jewel.id = in.i32();
    jewel.extra = in.u32();
    const auto& v = jewel.values;
    m_world.log.Print("RECV:: P_CHAR_ITEM_JEWEL 슬롯 %d 시리얼 %d %d %d %d %d %d %d", jewel.slot, jewel.id,
                      v[0], v[1], v[2], v[3], v[4], v[5]);
    m_world.jewels.Add(jewel);
}

void ItemPackets::RecvCharItemDisappear(PacketReader in) {
    // The bit matches the one added when the item was put on the ground. An unknown id is ignored,
    // and a known item starts to fade out.
    if (auto* item = m_world.characters.find_char_index(in.skip(4).u32() | GroundItemBit)) item->fade.Out();
}
