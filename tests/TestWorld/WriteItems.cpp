#include "Support/Format.h"
#include "TestWorld/Subject.h"
#include "TestWorld/WriteImages.h"

#include <array>
#include <map>
#include <stdexcept>

namespace {

using Art::ItemShape;

// The position in this table is the number of the icon and of the large picture.
// clang-format off
constexpr ItemLook Items[] = {
    {10051, {ItemShape::Cap,      0x5F7FA8, 0x35486A}}, // cloth cap
    {10052, {ItemShape::Helmet,   0xA9AFBB, 0xC9A05A}}, // iron helmet
    {10101, {ItemShape::Robe,     0x7F93A8, 0xE6DCC4}}, // cloth robe
    {10102, {ItemShape::Armour,   0x8A5736, 0xC9A05A}}, // leather armour
    {10103, {ItemShape::Armour,   0x98A1AE, 0xC9A05A}}, // chain armour
    {10201, {ItemShape::Belt,     0x8A4A34, 0x4F9B7E}}, // cloth belt
    {10301, {ItemShape::Necklace, 0x8A4A2A, 0x5A2A1A}}, // wooden beads
    {10302, {ItemShape::Pendant,  0x7CC7A0, 0xB83A2C}}, // jade pendant
    {10401, {ItemShape::Gloves,   0xA9794C, 0x5F7FA8}}, // cloth gloves
    {10501, {ItemShape::Boots,    0x5F6F88, 0xE6DCC4}}, // cloth shoes
    {10502, {ItemShape::Boots,    0x6A4230, 0xC9A05A}}, // leather boots
    {10601, {ItemShape::Cape,     0x35548A, 0xE3B660}}, // blue cape
    {10701, {ItemShape::Ring,     0xC9793F, 0xD0352B}}, // copper ring
    {10702, {ItemShape::Ring,     0x6FB892, 0xE8F6EC}}, // jade ring
    {14001, {ItemShape::Robe,     0xD0607A, 0xF6DCC4}}, // flowery dress
    {14002, {ItemShape::Robe,     0x8A2F26, 0xE3B660}}, // brocade coat
    {14101, {ItemShape::Cap,      0xB98A5A, 0x6A4228}}, // wooden mask
    {14301, {ItemShape::Cape,     0xEDE8DC, 0xD0352B}}, // paper kite
    {20001, {ItemShape::Sword,    0xB98A5A, 0x6A4228}}, // wooden sword
    {20002, {ItemShape::Sword,    0xB9BEC9, 0x5A3320}}, // iron sword
    {20003, {ItemShape::Sword,    0x8FC3B4, 0x24504A}}, // green edge
    {20004, {ItemShape::Sword,    0xA8DDF6, 0x2A4A7A}}, // cold frost
    {20051, {ItemShape::Sabre,    0xA6A19A, 0x5A3320}}, // short sabre
    {20052, {ItemShape::Sabre,    0xC3C9D4, 0x3A2A24}}, // iron sabre
    {20053, {ItemShape::Sabre,    0xD8B27A, 0x2B1B1B}}, // ghost head sabre
    {20101, {ItemShape::Spear,    0xA9BE72, 0xA9BE72}}, // bamboo spear
    {20102, {ItemShape::Spear,    0xC3C9D4, 0x7A4A2C}}, // iron spear
    {20103, {ItemShape::Spear,    0xF2B7C2, 0x5A2A3A}}, // plum blossom spear
    {20151, {ItemShape::Fists,    0xA9794C, 0x6A4230}}, // leather wraps
    {20152, {ItemShape::Fists,    0x8E949F, 0x5A3320}}, // iron fists
    {20153, {ItemShape::Fists,    0xE0933C, 0x33211B}}, // tiger claws
    {24001, {ItemShape::Rod,      0xB98A4A, 0xB98A4A}}, // fishing rod
    {25001, {ItemShape::Hoe,      0x9AA0AA, 0x8A5A34}}, // hoe
    {27001, {ItemShape::Hoe,      0xC9A05A, 0x5A7A3A}}, // herb hoe
    {30001, {ItemShape::Pills,    0xD0352B, 0}},        // small pills of life
    {30002, {ItemShape::Pills,    0xE0632B, 0}},        // middle pills of life
    {30003, {ItemShape::Pills,    0xF0B03A, 0}},        // great pills of life
    {30004, {ItemShape::Pills,    0x3F7FC4, 0}},        // pills of a clear heart
    {30005, {ItemShape::Powder,   0xBFD8F0, 0x3F6FB0}}, // powder of calm
    {30006, {ItemShape::Gourd,    0x7FA85A, 0x3F6A34}}, // antidote
    {30017, {ItemShape::Charm,    0xF2CF5A, 0xB8281E}}, // charm of return
    {31001, {ItemShape::Bun,      0xFBF3E2, 0}},        // steamed buns
    {31002, {ItemShape::Chicken,  0xC97A34, 0}},        // roast chicken
    {31003, {ItemShape::Tea,      0xEDE8DC, 0x3F6F9A}}, // tea
    {40001, {ItemShape::Pelt,     0x7A7F88, 0xCFCBC2}}, // wolf pelt
    {40002, {ItemShape::Fang,     0xF6EEDA, 0x8A5736}}, // wolf fang
    {40003, {ItemShape::Meat,     0xC2564A, 0xE08A7A}}, // boar meat
    {40004, {ItemShape::Drop,     0x3F8A5A, 0}},        // snake gall
    {40005, {ItemShape::Paw,      0x5A3A2A, 0xF0E6D0}}, // bear paw
    {40006, {ItemShape::Leaf,     0x5F9A48, 0xCFE0A0}}, // bamboo leaves
    {40007, {ItemShape::Ore,      0xB9C3D4, 0}},        // iron ore
    {40008, {ItemShape::Ore,      0xD9793F, 0}},        // copper ore
    {40009, {ItemShape::Gem,      0x5FC09A, 0}},        // jade
    {40010, {ItemShape::Mushroom, 0xA8402A, 0xE8C070}}, // lingzhi
    {40011, {ItemShape::Token,    0x5A3A24, 0xD9B05A}}, // bandits' token
    {40012, {ItemShape::Heart,    0xE0432A, 0xFFC04A}}, // heart of the ape king
    {42001, {ItemShape::Gourd,    0x3F8A5A, 0xE3B660}}, // drink of a hundred herbs
    {42101, {ItemShape::Charm,    0xD0352B, 0xF2CF5A}}, // firecracker
    {42201, {ItemShape::Pelt,     0xEDE8DC, 0x7A7F88}}, // carrier pigeon
    {43001, {ItemShape::Rod,      0x8A5736, 0x8A5736}}, // wood
    {43003, {ItemShape::Belt,     0xC04A6A, 0xF2CF5A}}, // silk
    {43010, {ItemShape::Coins,    0x8E949F, 0}},        // millstone, too heavy to carry
    {44001, {ItemShape::Book,     0xC9A97A, 0x5A3320}}, // torn map
    {44002, {ItemShape::Fang,     0xA9BE72, 0x5A7A3A}}, // bamboo whistle
    {45001, {ItemShape::Pouch,    0xE0632B, 0xF2CF5A}}, // lantern
    {60001, {ItemShape::Pendant,  0x7CC7A0, 0xE8F6EC}}, // button of peace, also used for other lucky charms
    {60002, {ItemShape::Ring,     0xC9CFDA, 0xD0352B}}, // lock of a long life
};
// clang-format on

// An id between two known ones gets the look of a similar item.
struct Range {
    int first, last, like;
};
constexpr Range Ranges[] = {
    {20005, 20050, 20004}, {20054, 20100, 20053}, {20104, 20150, 20103}, {20154, 20200, 20153},
    {21001, 21050, 20004}, {21051, 21100, 20053}, {21101, 21150, 20103}, {21151, 21200, 20153},
    {30018, 30099, 30017}, {31004, 39999, 31001}, {40013, 42000, 40009}, {60003, 60006, 60001},
    {60007, 60010, 60002}, {14201, 14201, 10102}, {43002, 43002, 40008}, {43004, 43004, 10601},
    {42301, 42301, 30017}, {42302, 42302, 40011}, {45186, 45186, 42101}, {46124, 46124, 43010},
    {46147, 46151, 40011}, {26001, 26999, 27001}, {28001, 28999, 25001}, {42306, 42306, 44001},
    {42304, 42304, 40009}, {42305, 42305, 40002}, {42971, 42971, 40002}, {42972, 42972, 40010},
    {42973, 42973, 42101}, {42974, 42974, 10601}, {42981, 42981, 42101}, {42982, 42982, 40010},
};

// for unknown items
constexpr std::size_t UnknownIcon = 101, UnknownPicture = 67;

// The looks of all items by number, including the one for unknown items.
const std::vector<ItemLook>& Looks() {
    static const auto looks = [] {
        constexpr ItemLook unknown{0, {ItemShape::Pouch, 0xA9784A, 0xD8432E}};
        constexpr std::size_t inFile = 200;
        auto all = WithSubjects(Items, &Subject::items);
        for (const std::size_t number : {UnknownPicture, UnknownIcon}) {
            if (all.size() < number) all.resize(number, unknown);
            all.insert(all.begin() + static_cast<std::ptrdiff_t>(number), unknown);
        }
        if (all.size() > inFile) throw std::logic_error{"The file of items' pictures is full"};
        return all;
    }();
    return looks;
}

ByteWriter ItemIndex() {
    std::map<int, std::size_t> numbers; // sorted, because the client searches the list by id
    for (std::size_t number = 0; number < Looks().size(); ++number)
        if (const int id = Looks()[number].id) numbers[id] = number;
    ByteWriter out;
    out.zeros(33).u32(1).u32(1).u32(std::size(Ranges)).u32(numbers.size());
    out.u32(Looks().size()).shortText("item_picture.dat");
    out.u32(Looks().size()).shortText("item_icon.dat");
    for (auto range : Ranges) out.i32(range.first).i32(range.last).i32(range.like);
    for (const auto& [id, number] : numbers) out.i32(id).u32(number).u32(number);
    return out;
}

ByteWriter Icons() {
    std::vector<Image> images;
    for (const ItemLook& look : Looks()) images.push_back({Art::DrawItem(look.item), Stored::Argb});
    return ImageList(images);
}

ByteWriter Portraits() {
    std::vector<Image> images;
    for (const ItemLook& look : Looks()) images.push_back({Art::DrawItemPortrait(look.item), Stored::Block});
    return ImageList(images);
}

// On the ground, items only have one icon for each kind. The number is the type, or the type and a 1 for worn
// items.
ByteWriter GroundIcons() {
    constexpr ItemLook kinds[] = {
        {1, {ItemShape::Helmet, 0xA9AFBB, 0xC9A05A}}, {2, {ItemShape::Necklace, 0x8A4A2A, 0x5A2A1A}},
        {3, {ItemShape::Robe, 0x7F93A8, 0xE6DCC4}},   {4, {ItemShape::Cape, 0x35548A, 0xE3B660}},
        {6, {ItemShape::Belt, 0x8A4A34, 0x4F9B7E}},   {7, {ItemShape::Gloves, 0xA9794C, 0x5F7FA8}},
        {8, {ItemShape::Boots, 0x6A4230, 0xC9A05A}},  {10, {ItemShape::Pills, 0xD0352B, 0}},
        {11, {ItemShape::Book, 0x35548A, 0xE3B660}},  {12, {ItemShape::Bun, 0xFBF3E2, 0}},
        {13, {ItemShape::Charm, 0xF2CF5A, 0xB8281E}}, {15, {ItemShape::Sword, 0xC9CFDA, 0x5A3320}},
        {25, {ItemShape::Sabre, 0xC3C9D4, 0x3A2A24}}, {35, {ItemShape::Spear, 0xC3C9D4, 0x7A4A2C}},
        {45, {ItemShape::Fists, 0x8E949F, 0x5A3320}}, {99, {ItemShape::Pouch, 0xA9784A, 0xD8432E}},
    };
    std::vector<Image> images;
    for (const auto& kind : kinds) images.push_back({Art::DrawItem(kind.item, 30), Stored::Argb, kind.id});
    return TypeIcons(images);
}

ByteWriter Drops() {
    constexpr Art::Item drops[] = {{ItemShape::Pouch, 0xA9784A, 0xD8432E},
                                   {ItemShape::Coins, 0xE3B660, 0},
                                   {ItemShape::Gem, 0x5FC09A, 0},
                                   {ItemShape::Mushroom, 0xA8402A, 0xE8C070},
                                   {ItemShape::Token, 0x5A3A24, 0xD9B05A}};
    std::vector<Image> images;
    for (const auto& drop : drops) images.push_back({Art::DrawItem(drop, 30)});
    return ImageList(images);
}

} // namespace

Art::Item LookOf(std::uint32_t item) {
    for (const ItemLook& look : Looks())
        if (look.id == static_cast<int>(item)) return look.item;
    throw std::logic_error{Sprintf("Item %u has no picture", item)};
}

std::vector<PictureFile> ItemFiles() {
    std::string edition; // changes with the subjects' items, which are all drawn into these files
    for (const auto& [id, item] : Looks())
        edition += Sprintf("%d %d %x %x,", id, item.shape, item.colour, item.trim);
    edition = std::to_string(std::hash<std::string>{}(edition));
    return {{"data\\ext\\item_data.dat", ItemIndex, {}, edition},
            {"data\\ext\\item_icon.dat", Icons, {}, edition},
            {"data\\ext\\item_picture.dat", Portraits, {}, edition},
            {"data\\ext\\item_bottom.dat", GroundIcons},
            {"data\\ext\\ItemDrop.dat", Drops}};
}
