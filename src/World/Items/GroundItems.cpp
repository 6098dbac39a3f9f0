/*
 * Puts an object on the map for each accepted report of an item on the ground, and picks its
 * picture. The sub command of packet 87 selects a row of Kinds, which turns the subtype into an
 * item type and says whether the amount counts and what a falling item sounds like. The picture is
 * the serial's own drop image, one from the siege and goods rules, or an icon shared by many
 * items.
 */
#include "World/Items/GroundItems.h"

#include "Sound/SoundNumbers.h"
#include "World/MapObjects.h"

#include <algorithm>

GroundItems::GroundItems(World& world, CFenNetMngr& net) : m_world{world}, m_packets{net.game(), *this} {
    m_packets.Attach({{87, {1, 2, 3, 4, 5, 6, 8}, &GroundItems::RecvFieldItemData}});
}

namespace {

using namespace SoundNumber;

using Type = std::optional<std::uint32_t>;

struct Kind {
    int sub;
    // An empty result means that the subtype has no item type; the report is then ignored.
    Type (*type)(int subtype);
    bool counted; // the parts of a stack share an id, so several objects can have the same one
    int sound;
};
constexpr Kind Kinds[] = {
    {1, TypeOfClothes, false, Cloth},
    {2, [](int) -> Type { return ItemType::Weapon; }, false, Blade},
    {3, [](int subtype) -> Type { return subtype; }, true, Pouch},
    {4, [](int subtype) -> Type { return subtype; }, true, Box},
    {5, [](int subtype) -> Type { return subtype; }, true, Box},
    {6, [](int subtype) -> Type { return subtype + 99; }, false, Cloth},
    {8, [](int) -> Type { return ItemType::SiegeItem; }, false, Cloth},
};

bool IsMoney(std::uint32_t serial) { return serial >= 10001 && serial <= 10050; }

} // namespace

void GroundItems::RecvFieldItemData(PacketReader in) {
    // The search can't fail, because the constructor attaches only sub commands that have a row in
    // Kinds. A new one needs an entry in both places.
    const Kind& kind = *std::ranges::find(Kinds, in.sub(), &Kind::sub);
    equip_data item;
    item.serial = in.u32();
    item.id = in.i32();
    item.weight = in.u16();
    const Cell at{in.u16(), in.u16()};
    const auto amount = in.u32();
    const bool falls = in.u8() == 1;
    const int subtype = in.skip(3).u8();
    item.name = in.text(24);
    const Type type = kind.type(subtype);
    if (!type) return;
    item.type = *type;
    // An amount of 0 becomes 1, and 0xFFFFFFFF becomes 0x7FFFFFFF, so that the signed amount stays
    // positive.
    item.amount = kind.counted ? static_cast<std::int32_t>(std::clamp(amount, 1u, 0x7FFFFFFFu)) : 1;

    // Ground items are looked up among the characters, so every lookup by the server's id must add
    // this bit too, as RecvCharItemDisappear does.
    const auto id = static_cast<std::uint32_t>(item.id) | GroundItemBit;
    if (id == NoCharacter) throw KtMsgDispatch::E_Error::BadField;
    // A repeated report of a single item changes nothing. Stacks skip this test since their parts
    // may share the id.
    if (!kind.counted && m_world.characters.find_char_index(id)) return;
    char_type* thing = create_field_item_object(
        m_world, id, get_item_icon(m_world.data, item.serial, *type, subtype), item.name, at);
    if (!thing) return;
    thing->item = std::move(item);
    if (m_world.view.get_disappear_fade(at, m_world.now())) thing->fade.In();
    if (!falls) return;
    const Cell way = at - m_world.hero().motion.at;
    // The sound's position follows the distance from the hero, 30 per cell in x and 15 in y. The
    // hero's own cell gives 400, 240; an item 2 cells further in x and 1 in y gives 460, 255.
    m_world.sound.QueueSound(kind.sub == 1 && IsMoney(thing->item.serial) ? Coins : kind.sound,
                             {400 + 30 * way.x, 15 * (way.y + 16)});
}

namespace {

// Finds the number of an icon that stands for many items.
int find_type_icon(std::uint32_t serial, std::uint32_t type) {
    struct Row {
        std::uint32_t first, last;
        int code;
    };
    const auto find = [serial](std::span<const Row> rows, int other) {
        const auto row = std::ranges::find_if(
            rows, [serial](const Row& range) { return range.first <= serial && serial <= range.last; });
        return row == rows.end() ? other : row->code;
    };
    constexpr Row weapons[] = {
        {20001, 20050, 15}, {21001, 21050, 15}, {22001, 24000, 15}, {21201, 21300, 15}, {20051, 20100, 25},
        {21051, 21100, 25}, {21301, 21400, 25}, {20101, 20150, 35}, {21101, 21150, 35}, {21401, 21500, 35},
        {20151, 20200, 45}, {21151, 21200, 45}, {21501, 21600, 45},
    };
    constexpr Row foods[] = {
        {30017, 30031, 13}, {30049, 30053, 13}, {30072, 30073, 13}, {30900, 30908, 11}, {31000, 39999, 12}};
    constexpr int any = 99;
    if (type == ItemType::Weapon) return find(weapons, any);
    if (IsFood(type)) return find(foods, 10);
    return type <= 7 ? static_cast<int>(type) + 1 : any;
}

// Siege items go by subtype: 8 gives 4, and anything above falls through to 0.
int get_drop_icon_index(std::uint32_t type, std::uint32_t serial, int subtype) {
    constexpr int siege[] = {0, 3, 1, 0, 0, 2, 2, 2, 4};
    if (type == ItemType::SiegeItem && subtype < std::ssize(siege)) return siege[subtype];
    return type == ItemType::None && subtype == 18 && serial >= 47101 && serial <= 47103 ? 2 : 0;
}

} // namespace

ImgRecord get_item_icon(const GameData& data, std::uint32_t serial, std::uint32_t type, int subtype) {
    const auto& pictures = data.itemPictures;
    const auto own = data.profile.dropImages.find(serial);
    if (own != data.profile.dropImages.end()) return pictures.drops.Getdata(static_cast<int>(own->second));
    if (type == ItemType::SiegeItem || (type == ItemType::None && subtype == 18))
        return pictures.drops.Getdata(get_drop_icon_index(type, serial, subtype));
    const int code = find_type_icon(serial, type);
    // The code is a picture's number, not its index, hence the search. Without a match the first
    // picture is used.
    for (int i = 0; i < pictures.types.count(); ++i)
        if (pictures.types.Getdata(i).number == code) return pictures.types.Getdata(i);
    return pictures.types.Getdata(0);
}
