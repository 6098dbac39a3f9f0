#include "Play/Items/ItemDetailText.h"

#include "Graphic/TextCodes.h"
#include "Interface/TextLines.h"
#include "Play/Chat/MessageList.h"
#include "Support/Format.h"
#include "Support/Lines.h"

#include <algorithm>
#include <array>

namespace {

constexpr TextId MadeFor{393, 0}, Bound{498, 16}, BoundToAccount{498, 17}, TradeAndStore{621, 0},
    SellAndPost{621, 1};

} // namespace

ItemView::ItemView(PacketReader in)
    : serial{in.u32()}, id{in.i32()}, name{in.text(25)}, help{in.u8()},
      properties{in.u32()}, stones{in.u16()}, polish{in.i16()}, forceType{in.i16()}, force{in.i16()},
      elementType{in.u8()}, element{in.u8()}, marked{in.u32() != 0}, bound{in.u16()}, boundToo{in.u16()} {}

namespace {

enum Property { KindOf = 0, TitleEnd = 1, Remark = 24, SpecialKind = 49 };

enum class Shows {
    Apart, // with a gap before it, or not shown at all
    Value,
    Coloured, // the colour depends on the sign
    Changed,  // the change of the previous value
    Left,     // the rest of the previous value; coloured when it is low
    Fixed,
    Tenths,
    Hundredths
};

Shows HowShown(int property) {
    using enum Shows;
    constexpr auto A = Apart, V = Value, C = Coloured, D = Changed, L = Left, F = Fixed, T = Tenths,
                   H = Hundredths;
    constexpr std::array Kinds = {A, A, V, D, V, D, V, C, V, V, C, V, V, C, C, C, C, C, C, C, V, L, V,
                                  D, A, V, V, C, A, V, V, V, V, V, V, V, V, V, C, C, V, V, F, C, C, C,
                                  H, H, V, A, V, V, V, T, V, V, V, V, V, V, V, V, V, H, V, V, V, V};
    static_assert(Kinds.size() == 68);
    return property < static_cast<int>(Kinds.size()) ? Kinds[static_cast<std::size_t>(property)] : A;
}

char ColourOf(std::int64_t value) { return value < 0 ? 'B' : value > 0 ? '1' : '0'; }
std::string ColouredNumber(int left) {
    return Sprintf(left <= 4 ? "$5%d" : left <= 9 ? "$8%d" : "$6%d", left);
}

int CategoryOf(int kind) {
    switch (kind) {
    case 1:
        return 2;
    case 2:
        return 1;
    case 3:
        return 0;
    case 6:
    case 7:
        return kind;
    default:
        return 3;
    }
}

constexpr int PropertyTexts = 312, KindTexts = 313;

} // namespace

void ItemDetailText::Clear() {
    serial = 0;
    id = 0;
    category = 0;
    remarkable = false;
    title.clear();
    lines.clear();
    m_tradeFlags.reset();
}

void ItemDetailText::SetTitle(const std::string& name) {
    const std::string shortened{CutText(name, 24)};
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

// Some types of items have their own names for kinds.
void ItemDetailText::AddKindLine(int kind) {
    const ItemRecord record = m_data.items.CopyItemRecord(serial);
    const auto in = [this](std::uint32_t first, std::uint32_t last) {
        return first <= serial && serial <= last;
    };
    std::string name;
    if (kind >= 0) {
        if (kind != 9 && kind != 10) return;
        name = Text(KindTexts, kind + 14);
    } else if (in(61001, 62000)) {
        name = Text(KindTexts, 20);
    } else if (IsTool()) {
        name = Text(KindTexts, 17);
    } else if (record[ItemRecord::Kind] == 1 && record[ItemRecord::SubKind] == 12) {
        name = Text(KindTexts, 19);
    } else if (in(60001, 61000)) {
        name = Text(KindTexts, 21);
    } else if (in(65001, 66000)) {
        name = Text(KindTexts, 22);
    } else {
        name = m_data.items.GetItemKindText(serial, m_texts);
    }
    lines.push_back(Text(PropertyTexts, 0, name));
}

void ItemDetailText::AddRemark(int value) {
    if (!remarkable) remarkable = value == 1;
    if (remarkable) lines.insert(lines.begin(), Text(PropertyTexts, Remark));
}

void ItemDetailText::BuildItemDetailFromData(const ItemView& view, PacketReader in) {
    constexpr std::uint32_t Certificate = 45563, ToolProperties = 0x80000400;
    Clear();
    serial = view.serial;
    id = view.id;
    category = 3;
    SetTitle(view.name);

    std::array<std::int32_t, 32> values{};
    for (auto& value : values) value = in.i32();
    const auto at = [&values](std::size_t i) { return i < values.size() ? values[i] : 0; };
    const std::uint32_t present = IsTool() ? ToolProperties : view.properties;
    std::size_t k = 0;
    bool valueBefore = false; // this line may be replaced by a more detailed one
    for (int n = 0; n < 32; ++n) {
        if (!(present & 0x80000000u >> n)) continue;
        const int value = at(k), before = k > 0 ? at(k - 1) : view.bound | view.boundToo << 16;
        if (n == KindOf) {
            const bool special = serial >= 12001 && serial <= 12005;
            category = value == 1 && special ? 10 : CategoryOf(value);
            if (serial == Certificate) {
                const int date = at(k + 2);
                lines.push_back(Text(MadeFor, Text(KindTexts, 18)));
                lines.push_back(Text(393, static_cast<int>(k) + 1, at(k + 1)));
                lines.push_back(Text(393, static_cast<int>(k) + 2, date / 1'000'000 % 100,
                                     date / 10'000 % 100, date / 100 % 100, date % 100));
                return;
            }
            AddKindLine(-1);
        } else if (n == TitleEnd) {
            title += Text(289, value);
        } else if (n == Remark) {
            AddRemark(value);
        } else if (n < 28) {
            switch (HowShown(n)) {
            case Shows::Value:
                lines.push_back(Text(PropertyTexts, n, value));
                break;
            case Shows::Coloured:
                lines.push_back(Text(PropertyTexts, n, ColourOf(value), value));
                break;
            case Shows::Changed:
                if (valueBefore) lines.pop_back();
                lines.push_back(Text(PropertyTexts, n, before, ColourOf(value), value));
                break;
            case Shows::Left:
                if (valueBefore && !IsTool()) lines.pop_back();
                if (const std::size_t last = IsTool() ? 4 : k; at(last) >= 0)
                    lines.push_back(
                        Text(PropertyTexts, n, ColouredNumber(IsTool() ? at(3) : before), at(last)));
                break;
            default:
                break;
            }
        }
        valueBefore = HowShown(n) == Shows::Value;
        ++k;
    }
    AddTail(view);
}

void ItemDetailText::AddTail(const ItemView& view) {
    const bool costume = serial >= 80000 && serial <= 81999;
    const bool robe = category == 2 && (serial < 12000 || serial > 15000);
    const auto add = [this](int index, int value) { lines.push_back(Text(PropertyTexts, index, value)); };
    if ((category == 1 && !IsTool()) || robe) add(costume ? 62 : 28, view.stones);
    if (view.polish > 0) add(costume ? 52 : 29, view.polish);
    if (view.force != 0) add(view.forceType + 29, view.force);
    if (view.elementType >= 1 && view.elementType <= 5) add(view.elementType + 32, view.element);
    if (view.marked) lines.push_back(Text(PropertyTexts, 38));
    if (view.bound != 0) lines.push_back(Text(Bound));
    if (view.boundToo != 0) lines.push_back(Text(BoundToAccount));
}

void ItemDetailText::BuildAccessoryDetail(PacketReader in) {
    struct Entry {
        int property;
        std::int32_t value;
    };
    constexpr std::size_t Most = 100;
    Clear();
    serial = in.u32();
    id = in.i32();
    std::vector<Entry> entries;
    for (auto entry : in.entries(in.u8(), 5))
        if (entries.size() < Most) entries.push_back({entry.u8(), entry.i32()});

    SetTitle(m_data.items.GetItemNameNarrow(serial));
    const bool special = std::ranges::count(entries, int{SpecialKind}, &Entry::property) > 0;
    for (const auto& [property, value] : entries) {
        if (property == KindOf) {
            category = CategoryOf(value);
            if (!special) AddKindLine(-1);
        }
        if (property == TitleEnd) title += Text(289, value);
        if (property == SpecialKind) AddKindLine(value);
    }

    const auto shown = [&](std::size_t i) {
        return i < entries.size() ? HowShown(entries[i].property) : Shows::Apart;
    };
    for (std::size_t i = 0; i < entries.size(); ++i) {
        if (shown(i) != Shows::Left) continue;
        if (i == 0 || shown(i - 1) != Shows::Value) break;
        if (entries[i].value >= 0)
            lines.push_back(Text(PropertyTexts, entries[i].property, ColouredNumber(entries[i - 1].value),
                                 entries[i].value));
    }
    for (std::size_t i = 0; i < entries.size(); ++i) {
        const auto [n, value] = entries[i];
        if (n == Remark) {
            AddRemark(value);
            continue;
        }
        const bool hasCompanion = shown(i + 1) == Shows::Changed || shown(i + 1) == Shows::Left;
        const auto add = [&](const auto&... values) {
            AppendItemDetailLines(Text(PropertyTexts, n, values...));
        };
        switch (shown(i)) {
        case Shows::Value:
            if (!hasCompanion) add(value);
            break;
        case Shows::Coloured:
            add(ColourOf(value), value);
            break;
        case Shows::Changed:
            if (i > 0 && shown(i - 1) == Shows::Value) add(entries[i - 1].value, ColourOf(value), value);
            break;
        case Shows::Fixed:
            add();
            break;
        case Shows::Tenths:
            add(value / 10);
            break;
        case Shows::Hundredths:
            add(value / 100);
            break;
        default:
            break;
        }
    }
}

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
    const int count = std::min<int>(in.u8(), 3);
    sockets.clear();
    for (int i = 0; i < count; ++i) sockets.push_back(in.u32());
    for (const auto option : sockets) {
        if (option == 0) continue;
        const auto& jewel = m_data.jewels.GetArmorJewelOption(option);
        const bool percent = jewel.kind == 18 || jewel.kind == 19;
        if (jewel.kind == 0) continue;
        lines.push_back(percent ? Text(574, jewel.kind - 4, jewel.value / 100.0)
                                : Text(574, jewel.kind - 1, jewel.value));
    }
}
