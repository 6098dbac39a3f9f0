/*
 * Reads an item from a packet, finds its type from kind and subtype, and copies it into the record
 * that the containers hold. A caller first parses ItemData, then asks TypeOfItem, and fills a
 * record only when there is a type. Marking special goods comes last, as it overrides the type and
 * category just filled in.
 */
#include "World/Items/ItemData.h"

#include "World/Items/ItemKinds.h"
#include "World/Items/ItemTypes.h"

// Members are initialized in the order of their declaration, not of this list, and each one reads
// the next bytes. Moving a field in the struct would therefore change how the packet is read. An
// endurance above 4 becomes 4.
ItemData::ItemData(PacketReader in)
    : kind{in.sub()}, serial{in.u32()}, id{in.i32()}, place{in.u8()}, weight{in.u16()}, param1{in.u16()},
      amount{in.u32()}, param2{in.u16()}, param3{in.u16()}, subtype{in.u8()}, name{CutText(in.text(25), 24)},
      flags{in.u8()}, element{in.u8()}, endurance{std::min<std::uint8_t>(in.u8(), 4)}, param4{in.i16()},
      param5{in.i16()}, param6{in.i16()}, param7{in.i16()} {}

// Here the kind is a byte in the data, not the sub command, and the name comes before the subtype.
// Place, flags and element keep their defaults, so place is 0.
ItemData ItemData::Stored(PacketReader in) {
    ItemData data;
    data.kind = in.u8();
    data.serial = in.u32();
    data.id = in.i32();
    data.weight = in.u16();
    data.param1 = in.u16();
    data.amount = in.u32();
    data.param2 = in.u16();
    data.param3 = in.u16();
    data.name = CutText(in.text(25), 24);
    data.subtype = in.u8();
    data.endurance = std::min<std::uint8_t>(in.u8(), 4);
    data.param4 = in.i16();
    data.param5 = in.i16();
    data.param6 = in.i16();
    data.param7 = in.i16();
    return data;
}

namespace {

using Type = std::optional<std::uint32_t>;

// Listed subtypes have their own type, such as 21 with type 14. For the rest only odd or even
// counts: 25 gives None, 20 gives QuickItem.
Type Goods(int subtype) {
    constexpr std::pair<int, std::uint32_t> types[] = {{21, 14}, {22, 15}, {23, 16}, {24, 23}, {26, 24}};
    const auto* row = std::ranges::find(types, subtype, &std::pair<int, std::uint32_t>::first);
    if (row != std::end(types)) return row->second;
    return subtype % 2 == 1 ? ItemType::None : ItemType::QuickItem;
}

// Subtype 1 becomes type 100. The sum is checked because not every subtype leads to an accessory
// type.
Type Accessory(int subtype) {
    const auto type = static_cast<std::uint32_t>(subtype) + 99;
    return IsAccessoryType(type) ? Type{type} : std::nullopt;
}

} // namespace

std::optional<std::uint32_t> TypeOfItem(int kind, int subtype) {
    switch (kind) {
    case 0:
    case 1:
        return TypeOfClothes(subtype);
    case 2:
        return ItemType::Weapon;
    case 3:
        return subtype == 1 ? ItemType::HitFood : ItemType::ManaFood;
    case 4:
        return Goods(subtype);
    case 5:
        return subtype % 2 == 1 ? 17 : 18;
    case 6:
        return Accessory(subtype);
    case 7:
        return ItemType::Tool;
    case 9: // this kind only exists in storages
        return subtype >= 1 && subtype <= 4 ? Type{90 + static_cast<std::uint32_t>(subtype)} : std::nullopt;
    default:
        return std::nullopt;
    }
}

void SetEquipDataFromItemRecord(equip_data& record, const ItemData& data, std::uint32_t type,
                                const ItemImageTable& images) {
    const ItemTypeRow& row = TypeOf(type);
    const bool food = IsFood(type);
    // Stones arrive as clothes, so the serial must decide before the category of the type's row
    // applies.
    record.category = IsStone(data.serial) ? ItemCategory::Stone : row.category;
    record.amount = row.counted ? data.count() : 1;
    record.param1 = row.counted ? std::uint16_t{0} : data.param1;
    record.name = data.name;
    // For food and the types 17 and 18 the record keeps the param4 it already had.
    if (!food && type != 17 && type != 18) record.param4 = data.param4;
    record.type = type;
    record.serial = data.serial;
    record.id = data.id;
    record.weight = data.weight;
    record.param2 = data.param2;
    record.param3 = data.param3;
    record.flags = data.flags;
    record.endurance = data.endurance;
    record.param5 = data.param5;
    record.param6 = data.param6;
    record.param7 = data.param7;
    record.icon_index = images.IconOf(data.serial);
}

void MarkSpecialItemType(int kind, int subtype, equip_data& record) {
    // Written in either case, so that a record used again for ordinary goods loses the mark.
    record.special = (kind == 3 && (subtype == 5 || subtype == 6)) || (kind == 4 && subtype == 19);
    if (!record.special) return;
    record.type = ItemType::Special;
    record.category = TypeOf(ItemType::Special).category;
}
