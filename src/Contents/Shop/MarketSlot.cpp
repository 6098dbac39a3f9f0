/*
 * Turns the item packets of the different shops into MarketSlot lines. Each reader must follow the
 * field order of its packet, since every read moves the position on. Helpers cover the parts that
 * several packets have in common.
 */
#include "Shop/MarketSlot.h"

#include "World/Items/ItemKinds.h"

namespace {

using namespace ItemCategory;

void ReadKind(PacketReader& in, equip_data& item) {
    const int kind = in.u8(), subtype = in.u8();
    item.category = CategoryOfKind(kind, kind == Accessory || kind == Charm ? kind : Supplies);
    // Charms of subtype 1 to 4 get type 91 to 94.
    if (kind == Charm && subtype >= 1 && subtype <= 4) item.type = 90u + static_cast<std::uint32_t>(subtype);
}

void ReadValues(PacketReader& in, MarketSlot& slot) {
    slot.valueA = in.i32();
    slot.valueB = in.i32();
    slot.primaryValue = in.i32();
    slot.bonus = in.i32();
    // For clothes these two change places: 1, 2, 3, 4 in the packet becomes valueA 1, valueB 3,
    // primaryValue 2 and bonus 4.
    if (slot.item.category == Clothes) std::swap(slot.valueB, slot.primaryValue);
}

} // namespace

MarketSlot ReadShopSub2(PacketReader in) {
    MarketSlot slot;
    slot.item.serial = in.u32();
    // The copy keeps the position of the kind, because ReadKind moves `in` past it and returns
    // neither number.
    PacketReader kind = in;
    ReadKind(in, slot.item);
    slot.price = in.u32();
    slot.item.weight = in.u16();
    ReadValues(in, slot);
    slot.item.name = in.text(24);
    const int type = kind.u8(), subtype = kind.u8();
    // Comes after ReadValues, so that the zeros replace what the packet held.
    if (type == 4 && (subtype == 5 || subtype == 6)) {
        slot.item.category = Special;
        slot.valueA = slot.valueB = slot.primaryValue = slot.bonus = 0;
    }
    return slot;
}

MarketSlot ReadShopSub22(PacketReader in) {
    MarketSlot slot;
    equip_data& item = slot.item;
    item.serial = in.u32();
    item.id = in.i32();
    const int type = PacketReader{in}.u8();
    ReadKind(in, item);
    if (type == 5) item.category = Goods;
    slot.price = in.u64();
    item.amount = in.i32();
    item.weight = in.u16();
    slot.valueA = in.i32();
    slot.valueB = in.i32();
    // Only 16 bits wide here, so ReadValues can't be used.
    slot.primaryValue = in.i16();
    slot.bonus = in.i32();
    if (item.category == Clothes) std::swap(slot.valueB, slot.primaryValue);
    item.name = in.text(25);
    item.endurance = std::min<std::uint8_t>(in.u8(), 4);
    slot.difference = in.i16();
    slot.durability = in.u16();
    slot.maxDurability = in.u16();
    item.aux1 = in.u8();
    for (auto* value : {&item.param4, &item.param5, &item.param6, &item.param7}) *value = in.i16();

    // Outside of supplies and goods the amount is 1, whatever the packet says. A negative amount
    // becomes 0.
    if (item.category != Supplies && item.category != Goods) item.amount = 1;
    item.amount = std::max(item.amount, 0);
    // Comes last, so that the amount above still follows the category from the packet.
    if (IsStone(item.serial)) item.category = Stone;
    return slot;
}

MarketSlot ReadShopExchangeItem(PacketReader in) {
    MarketSlot slot;
    slot.item.serial = in.u32();
    ReadKind(in, slot.item);
    slot.currencyId = in.u32();
    slot.price = in.u32();
    slot.item.weight = in.u16();
    ReadValues(in, slot);
    slot.item.name = in.text(24);
    slot.currencyName = in.skip(1).text(24);
    return slot;
}

// The packet begins with the line's number. The rest is the same as in other shops.
MarketSlot ReadGuildMarketItem(PacketReader in) {
    const auto id = in.i32();
    MarketSlot slot = ReadShopSub2(in);
    slot.item.id = id;
    return slot;
}
