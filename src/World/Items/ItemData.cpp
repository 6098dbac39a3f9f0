#include "World/Items/ItemData.h"

#include "World/Items/ItemTypes.h"

ItemData::ItemData(PacketReader in)
    : kind{in.sub()}, serial{in.u32()}, id{in.i32()}, place{in.u8()}, weight{in.u16()}, param1{in.u16()},
      amount{in.u32()}, param2{in.u16()}, param3{in.u16()}, subtype{in.u8()}, name{CutText(in.text(25), 24)},
      flags{in.u8()}, element{in.u8()}, endurance{std::min<std::uint8_t>(in.u8(), 4)}, param4{in.i16()},
      param5{in.i16()}, param6{in.i16()}, param7{in.i16()} {}

void SetEquipDataFromItemRecord(equip_data& record, const ItemData& data, std::uint32_t type,
                                const ItemImageTable& images) {
    constexpr std::uint32_t FirstSpecial = 12001, LastSpecial = 12005;
    const ItemTypeRow& row = TypeOf(type);
    const bool food = type == ItemType::ManaFood || type == ItemType::HitFood;
    const bool special = data.serial >= FirstSpecial && data.serial <= LastSpecial;
    record.category = special ? 10 : row.category;
    record.amount = row.counted ? data.count() : 1;
    record.param1 = row.counted ? std::uint16_t{0} : data.param1;
    record.name = data.name;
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
    record.special = (kind == 3 && (subtype == 5 || subtype == 6)) || (kind == 4 && subtype == 19);
    if (!record.special) return;
    record.type = ItemType::Special;
    record.category = TypeOf(ItemType::Special).category;
}
