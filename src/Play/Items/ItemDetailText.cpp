/*
 * Turns the server's two kinds of item answer into a title, a category and lines of text. A normal
 * item comes as an ItemView and 32 values, matched to property numbers by a bit mask; an accessory
 * comes as pairs of number and value. Both builds begin with Clear and ask HowShown how to word a
 * property. Sections, socket lines and trade flags are appended to the finished lines, so they
 * have to come after a build, which would erase them.
 */
#include "Play/Items/ItemDetailText.h"

#include "Graphic/TextCodes.h"
#include "Interface/TextLines.h"
#include "Support/At.h"
#include "Support/Format.h"
#include "Support/Lines.h"
#include "World/Items/ItemKinds.h"
#include "World/Items/LifeTools.h"

#include <algorithm>

namespace {

// Groups of texts. Each property has the text with its own number.
constexpr int Grades = 289, PropertyTexts = 312, KindTexts = 313, TicketTexts = 393, SocketTexts = 574;
constexpr TextId Bound{498, 16}, BoundToAccount{498, 17}, TradeAndStore{621, 0}, SellAndPost{621, 1};

// Properties with handling of their own. Numbers above LastOfItem get no line from a normal item's
// mask, because the texts from 28 on serve for what AddTail writes from the ItemView.
enum { KindOf = 0, Grade = 1, Remark = 24, LastOfItem = 27, SpecialKind = 49 };
// What the server says of an item besides its numbered properties. The types of forces and elements begin with 1.
constexpr int Stones = 28, Polish = 29, BeforeForces = 29, BeforeElements = 32, Marked = 38,
              CostumePolish = 52, CostumeStones = 62;

// How a property is shown.
enum class Shows {
    Apart, // in its own way, or not at all
    Value,
    Coloured, // the colour depends on the sign
    Changed,  // the change of the previous value
    Left,     // the rest of the previous value; coloured when it is low
    Fixed,    // a text without a value
    Tenths,
    Hundredths
};

// The index is the property number, so the position of an entry matters: 2, 4 and 22 are values
// whose change follows as 3, 5 and 23, and 20 is followed by its rest, 21. A number of 68 or more
// counts as Apart.
Shows HowShown(int property) {
    using enum Shows;
    constexpr auto a = Apart, v = Value, c = Coloured, d = Changed, l = Left, f = Fixed, t = Tenths,
                   h = Hundredths;
    constexpr std::array kinds = {a, a, v, d, v, d, v, c, v, v, c, v, v, c, c, c, c, c, c, c, v, l, v,
                                  d, a, v, v, c, a, v, v, v, v, v, v, v, v, v, c, c, v, v, f, c, c, c,
                                  h, h, v, a, v, v, v, t, v, v, v, v, v, v, v, v, v, h, v, v, v, v};
    static_assert(kinds.size() == 68);
    return property < static_cast<int>(kinds.size()) ? At(kinds, property) : a;
}

char ColourOf(std::int64_t value) { return value < 0 ? 'B' : value > 0 ? '1' : '0'; }
std::string ColouredNumber(int left) {
    return Sprintf(left <= 4 ? "$5%d" : left <= 9 ? "$8%d" : "$6%d", left);
}

int CategoryOf(int kind) {
    constexpr int accessory = 6;
    return kind == accessory ? ItemCategory::Accessory : CategoryOfKind(kind, ItemCategory::Goods);
}

bool IsTool(std::uint32_t serial) { return FindLifeTool(serial) != nullptr; }

struct Serials {
    std::uint32_t first, last;
    constexpr bool Has(std::uint32_t serial) const { return first <= serial && serial <= last; }
};
constexpr Serials Costumes{80000, 81999};
constexpr Serials Unimproved{12000, 15000}; // among clothes: no stone improves them

// The name of the item's kind, among the texts of kinds; nothing when the item's table has it.
std::optional<int> OwnKindText(std::uint32_t serial, const ItemRecord& record) {
    // The first match wins: a tool, or a record of kind 1 and subkind 12, is named as such even if
    // its serial lies in one of the two later ranges.
    if (Serials{61001, 62000}.Has(serial)) return 20;
    if (IsTool(serial)) return 17;
    if (record[ItemRecord::Kind] == 1 && record[ItemRecord::SubKind] == 12) return 19;
    if (Serials{60001, 61000}.Has(serial)) return 21;
    if (Serials{65001, 66000}.Has(serial)) return 22;
    return {};
}

} // namespace

// Members are initialised in the order in which the struct declares them, and each reads the next
// bytes of the packet. Moving a member in the struct therefore changes how the answer is read.
ItemView::ItemView(PacketReader in)
    : serial{in.u32()}, id{in.i32()}, name{in.text(25)}, help{in.u8()},
      properties{in.u32()}, stones{in.u16()}, polish{in.i16()}, forceType{in.i16()}, force{in.i16()},
      elementType{in.u8()}, element{in.u8()}, marked{in.u32() != 0}, bound{in.u16()}, boundToo{in.u16()} {}

void ItemDetailText::Clear() {
    serial = 0;
    id = 0;
    category = 0;
    remarkable = false;
    title.clear();
    lines.clear();
    // This is an index into the lines and has to go with them; otherwise the next
    // AddItemDetailTradeFlags would erase lines of another item.
    m_tradeFlags.reset();
}

void ItemDetailText::SetTitle(const std::string& name) {
    const std::string shortened{CutText(name, 24)};
    // A name with colour codes of its own keeps them. Only codes that survive the cut count.
    title = strip_color_codes(shortened) == shortened ? "$6" + shortened + "$0" : shortened;
}

void ItemDetailText::AppendItemDetailLines(std::string_view text) {
    constexpr int columns = 32;
    for (std::string& line : SplitLines(text))
        if (Columns(strip_color_codes(line)) <= columns)
            lines.push_back(std::move(line));
        else
            std::ranges::move(BreakMarked(line, columns), std::back_inserter(lines));
}

void ItemDetailText::AddItemDetailSection(std::string_view text) {
    if (!remarkable) lines.emplace_back();
    AppendItemDetailLines(text);
}

void ItemDetailText::AddKindLine() {
    const auto own = OwnKindText(serial, m_data.items.CopyItemRecord(serial));
    lines.push_back(Text(PropertyTexts, KindOf,
                         own ? Text(KindTexts, *own) : m_data.items.GetItemKindText(serial, m_texts)));
}

void ItemDetailText::AddRemark(int value) {
    if (!remarkable) remarkable = value == 1;
    // The remark becomes the heading and pushes the kind line down. It shifts every index, so it
    // has to come before m_tradeFlags is set, as it does during a build.
    if (remarkable) lines.insert(lines.begin(), Text(PropertyTexts, Remark));
}

// Walks the mask from property 0, the highest bit, and takes the next value for each set bit. With
// bits for 0, 2 and 3 and values 7, 40 and 5, property 3 gets 5 and has 40 before it; the line for
// 40 then gives way to one with both numbers.
void ItemDetailText::BuildItemDetailFromData(const ItemView& view, PacketReader in) {
    constexpr std::uint32_t lotteryTicket = 45563, toolProperties = 0x80000400;
    constexpr std::size_t toolWear = 4; // a tool's second property always has this value
    Clear();
    serial = view.serial;
    id = view.id;
    category = ItemCategory::Goods;
    SetTitle(view.name);

    Values values{};
    for (auto& value : values) value = in.i32();
    // The mask for tools stands for properties 0 and 21. Property 21 then takes values[4], and the
    // number before it is values[3].
    const std::uint32_t present = IsTool(serial) ? toolProperties : view.properties;
    std::size_t next = 0; // there are only values for properties that exist
    bool hasLine = false;
    for (int number = 0; number < 32; ++number) {
        if (!(present & 0x80000000u >> number)) continue;
        const std::size_t at = IsTool(serial) && next > 0 ? toolWear : next;
        const std::int32_t before = at > 0 ? values[at - 1] : view.bound | view.boundToo << 16;
        ++next;
        AddProperty({number, values[at]}, before, hasLine);
        // The ticket's lines replace what is there, and the early return leaves out the other
        // properties and the tail.
        if (number == KindOf && serial == lotteryTicket) return AddLotteryTicket(values);
        hasLine = HowShown(number) == Shows::Value;
    }
    AddTail(view);
}

// The number of the draw, and the four numbers that the player has chosen.
void ItemDetailText::AddLotteryTicket(const Values& values) {
    constexpr int ticket = 18; // its name, among the texts of kinds
    // Two decimal digits for each number: 5172339 gives 5, 17, 23 and 39.
    const int chosen = values[2];
    lines = {Text(TicketTexts, 0, Text(KindTexts, ticket)), Text(TicketTexts, 1, values[1]),
             Text(TicketTexts, 2, chosen / 1'000'000 % 100, chosen / 10'000 % 100, chosen / 100 % 100,
                  chosen % 100)};
}

void ItemDetailText::AddProperty(Property property, std::int32_t before, bool hasLine) {
    const auto [number, value] = property;
    if (number == KindOf) {
        category = CategoryOf(value);
        if (category == ItemCategory::Clothes && IsStone(serial)) category = ItemCategory::Stone;
        return AddKindLine();
    }
    if (number == Grade) title += Text(Grades, value);
    if (number == Remark) AddRemark(value);
    if (number > LastOfItem) return;

    const auto add = [&, text = number](const auto&... shown) {
        lines.push_back(Text(PropertyTexts, text, shown...));
    };
    const Shows how = HowShown(number);
    // The new line repeats the previous value, so that value's own line goes. A negative rest adds
    // nothing instead, and then neither is shown.
    if (hasLine && (how == Shows::Changed || how == Shows::Left)) lines.pop_back();
    if (how == Shows::Value) add(value);
    if (how == Shows::Coloured) add(ColourOf(value), value);
    if (how == Shows::Changed) add(before, ColourOf(value), value);
    if (how == Shows::Left && value >= 0) add(ColouredNumber(before), value);
}

// Needs the category that property 0 has set; without it the item stays Goods and gets no stones
// line. An item that can be improved shows its stones even when there are 0, but polish only above
// 0.
void ItemDetailText::AddTail(const ItemView& view) {
    const bool costume = Costumes.Has(serial);
    const bool improves = category == ItemCategory::Weapon
                              ? !IsTool(serial)
                              : category == ItemCategory::Clothes && !Unimproved.Has(serial);
    const auto add = [this](int index, int value) { lines.push_back(Text(PropertyTexts, index, value)); };
    if (improves) add(costume ? CostumeStones : Stones, view.stones);
    if (view.polish > 0) add(costume ? CostumePolish : Polish, view.polish);
    if (view.force != 0) add(BeforeForces + view.forceType, view.force);
    // Type 3 uses text 35. A type of 6 would reach 38, the text for marked items.
    if (view.elementType >= 1 && view.elementType <= 5) add(BeforeElements + view.elementType, view.element);
    if (view.marked) lines.push_back(Text(PropertyTexts, Marked));
    if (view.bound != 0) lines.push_back(Text(Bound));
    if (view.boundToo != 0) lines.push_back(Text(BoundToAccount));
}

// The kind and the wear have passes of their own, so that they are written before the other
// properties whatever the order of the pairs. Entries after the hundredth are dropped.
void ItemDetailText::BuildAccessoryDetail(PacketReader in) {
    constexpr std::size_t most = 100;
    Clear();
    serial = in.u32();
    id = in.i32();
    std::vector<Property> all;
    for (auto entry : in.entries(in.u8(), 5))
        if (all.size() < most) all.push_back({entry.u8(), entry.i32()});

    SetTitle(m_data.items.GetItemNameNarrow(serial));
    AddAccessoryKind(all);
    AddAccessoryWear(all);
    for (std::size_t i = 0; i < all.size(); ++i) AddAccessoryProperty(all, i);
}

void ItemDetailText::AddAccessoryKind(const std::vector<Property>& all) {
    constexpr int firstSpecial = 9, lastSpecial = 10, textsBehind = 14;
    // Searched for in advance, because it may come later in the list than the ordinary kind, whose
    // line it suppresses. Values 9 and 10 give kind texts 23 and 24.
    const bool special = std::ranges::count(all, int{SpecialKind}, &Property::number) > 0;
    for (const auto& [number, value] : all) {
        if (number == KindOf) {
            category = CategoryOf(value);
            if (!special) AddKindLine();
        }
        if (number == Grade) title += Text(Grades, value);
        if (number == SpecialKind && value >= firstSpecial && value <= lastSpecial)
            lines.push_back(Text(PropertyTexts, KindOf, Text(KindTexts, value + textsBehind)));
    }
}

// Shows how worn the accessory is, before its other properties.
void ItemDetailText::AddAccessoryWear(const std::vector<Property>& all) {
    for (std::size_t i = 0; i < all.size(); ++i) {
        if (HowShown(all[i].number) != Shows::Left) continue;
        // The rest is shown only together with the value right before it in the list: 20 with
        // value 3, then 21 with value 12, give "$53" and 12.
        if (i == 0 || HowShown(all[i - 1].number) != Shows::Value) return;
        if (all[i].value >= 0)
            lines.push_back(
                Text(PropertyTexts, all[i].number, ColouredNumber(all[i - 1].value), all[i].value));
    }
}

void ItemDetailText::AddAccessoryProperty(const std::vector<Property>& all, std::size_t which) {
    const auto [number, value] = all[which];
    if (number == Remark) return AddRemark(value);
    const auto shown = [&](std::size_t i) { return i < all.size() ? HowShown(all[i].number) : Shows::Apart; };
    const auto add = [&, text = number](const auto&... values) {
        AppendItemDetailLines(Text(PropertyTexts, text, values...));
    };
    const Shows how = shown(which), next = shown(which + 1);
    // Such a value is held back here, or it would appear twice. Left itself adds nothing below,
    // since AddAccessoryWear has already written it.
    const bool isInNext = next == Shows::Changed || next == Shows::Left; // whose line has this value, too
    if (how == Shows::Value && !isInNext) add(value);
    if (how == Shows::Coloured) add(ColourOf(value), value);
    if (how == Shows::Changed && which > 0 && shown(which - 1) == Shows::Value)
        add(all[which - 1].value, ColourOf(value), value);
    if (how == Shows::Fixed) add();
    if (how == Shows::Tenths) add(value / 10);
    if (how == Shows::Hundredths) add(value / 100);
}

// Can be called again after more text: the old gap and its two lines are erased and added anew at
// the end. With 5 lines the gap gets index 5; if one line of text follows, the next call moves
// that text to 5 and the gap to 6. Nothing may be inserted or removed before the gap in between.
void ItemDetailText::AddItemDetailTradeFlags() {
    if (lines.empty()) return;
    if (m_tradeFlags) {
        const auto first = lines.begin() + static_cast<std::ptrdiff_t>(*m_tradeFlags);
        lines.erase(first, first + 3);
    }
    const auto& items = m_data.items;
    const auto sign = [](bool may) { return may ? "O" : "X"; };
    if (lines.empty() || !lines.back().empty()) lines.emplace_back();
    m_tradeFlags = lines.size() - 1;
    lines.push_back(
        Text(TradeAndStore, sign(items.IsItemFlag17First(serial)), sign(items.IsItemFlag19Second(serial))));
    lines.push_back(
        Text(SellAndPost, sign(items.IsItemFlag17Second(serial)), sign(items.IsItemFlag19First(serial))));
}

void ItemDetailText::SetItemDetailSockets(PacketReader in) {
    constexpr int most = 3;
    constexpr std::uint32_t firstInPercent = 18, lastInPercent = 19;
    const int count = std::min<int>(in.u8(), most);
    sockets.clear();
    for (int i = 0; i < count; ++i) sockets.push_back(in.u32());
    for (const auto option : sockets) {
        if (option == 0) continue;
        const auto& jewel = m_data.jewels.GetArmorJewelOption(option);
        // These two kinds are passed in hundredths as a floating-point number, 250 as 2.5, and the
        // others as a whole number, so the format in the text has to match.
        const bool percent = jewel.kind >= firstInPercent && jewel.kind <= lastInPercent;
        if (jewel.kind == 0) continue;
        lines.push_back(percent ? Text(SocketTexts, jewel.kind - 4, jewel.value / 100.0)
                                : Text(SocketTexts, jewel.kind - 1, jewel.value));
    }
}
