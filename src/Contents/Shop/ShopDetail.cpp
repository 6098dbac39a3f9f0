/*
 * Turns a market slot into lines of text, each with its height in the window. The slot is only
 * read, and each call builds a new list. For goods, the item's category and type pick a set of
 * labels, and which values are zero decides how many lines there are and how far apart they stand.
 * Balls have a fixed layout of four lines that shows the points to be spent and those that remain.
 */
#include "Shop/ShopDetail.h"

#include "Graphic/TextCodes.h"
#include "Support/Format.h"
#include "World/Items/ItemKinds.h"

#include <algorithm>

namespace {

constexpr TextId PointsLabel{324, 1};

using namespace ItemCategory;

// Texts that stand before the values.
constexpr int LabelTexts = 281, GradeTexts = 289;
// The values are indices in the text group LabelTexts, so the gaps matter: Duration is 9, Strength
// 13, Speed 16 and Endurance 18. A name added in the middle would give the ones after it the wrong
// words.
enum Label {
    Price,
    Weight,
    Attack,
    Level,
    Accuracy,
    Defence,
    Dodging,
    Life,
    Mana,
    Duration,
    Strength = 13,
    Power,
    Uses,
    Speed,
    Endurance = 18,
    Extra
};

struct Labels {
    Label primary, a, b, second, bonus;
};

Labels LabelsOf(const equip_data& item) {
    // These two types matter only for charms: they get the defence labels at the end, while other
    // charms share the labels of weapons.
    const bool plain = item.type == 92 || item.type == 93;
    if (item.category == Supplies) return {Life, Mana, Duration, Endurance, Extra};
    if (item.category == Stone) return {Strength, Level, Dodging, Dodging, Strength};
    if (item.category == Weapon || (item.category == Charm && !plain))
        return {Attack, Level, Accuracy, Speed, Attack};
    return {Defence, Level, Dodging, Speed, Defence};
}

struct Range {
    std::uint32_t first, last;
    constexpr bool Has(std::uint32_t number) const { return first <= number && number <= last; }
};
constexpr Range HidesSecond{12'000, 14'999};
// Both ends of a range belong to it. Serials 11,300 to 11,399 lie between the two power ranges and
// keep the usual label.
constexpr Range ForDodging{10'001, 10'099}, ForPower[] = {{10'200, 11'299}, {11'400, 11'499}};
constexpr Range WithUses{44'101, 44'300};

// The word in front of the item's second property.
Label LabelOfB(const equip_data& item, Label usual) {
    if (ForDodging.Has(item.serial)) return Dodging;
    const bool power = std::ranges::any_of(ForPower, [&](const Range& of) { return of.Has(item.serial); });
    return power ? Power : usual;
}

std::string Heading(const MarketSlot& slot, const TextDeal& texts) {
    constexpr std::uint16_t none = 0xFFFF;
    // A grade of 6 or more uses text 0 of the group.
    const int grade = slot.item.aux1 < 6 ? slot.item.aux1 : 0;
    std::string heading = "$6" + slot.item.name;
    if (slot.item.category != Stone) heading += texts.GetGameText(GradeTexts, grade);
    // Without a usable pair of durabilities the heading ends here, so a maximum of 0 is never
    // shown.
    if (slot.durability == none || slot.maxDurability == none || slot.maxDurability == 0) return heading;
    // The character completes a text code: a durability of 7 out of 20 gives ($87$0/20), where $8
    // is the code and 7 the value.
    const char state = slot.durability < 5 ? '5' : slot.durability < 10 ? '8' : '6';
    return heading + Sprintf("$0 ($%c%d$0/%d)", state, slot.durability, slot.maxDurability);
}

// The line with two values, such as the level; empty when the item has neither.
std::string ValuesText(const MarketSlot& slot, const Labels& labels, const TextDeal& texts) {
    const equip_data& item = slot.item;
    const auto show = [&texts](Label label, int value) {
        return Sprintf("%s%d", texts.GetGameText(LabelTexts, label), value);
    };
    if (item.category == Stone) return show(labels.a, item.aux1);
    // Without a second value, the difference is left out as well, and only here can the first
    // value be labelled as uses.
    if (slot.valueB == 0)
        return slot.valueA == 0 ? "" : show(WithUses.Has(item.serial) ? Uses : labels.a, slot.valueA);
    std::string values = show(labels.a, slot.valueA);
    // The format writes the sign itself: 60 with a difference of -3 ends in 60$0($B-3$0).
    if (item.category != Supplies && slot.difference != 0)
        values += Sprintf("$0($%c%+d$0)", slot.difference < 0 ? 'B' : '1', slot.difference);
    return values + " $0" + show(LabelOfB(item, labels.b), slot.valueB);
}

} // namespace

std::vector<ShopDetailLine> DescribeGoods(const MarketSlot& slot, bool forPoints, const TextDeal& texts) {
    const equip_data& item = slot.item;
    const auto label = [&texts](int index) { return texts.GetGameText(LabelTexts, index); };
    const Labels labels = LabelsOf(item);
    const std::string values = ValuesText(slot, labels, texts);
    const bool hasPrimary = slot.primaryValue != 0, isFood = item.category == Supplies;
    const bool hasSecond = item.param4 != 0 && !HidesSecond.Has(static_cast<std::uint32_t>(item.id));

    // With fewer lines, they are further apart.
    const int last = slot.bonus != 0 && !isFood ? 70 : values.empty() && item.category != Weapon ? 54 : 64;
    // Food with a primary value but no line of values stands at 21, 40 and 54; with that line it
    // stands at 21, 36, 50 and 64.
    const int lower = !hasPrimary || last == 54 ? 4 : 0;
    std::vector<ShopDetailLine> lines{
        {21, Heading(slot, texts)},
        {36 + lower, Sprintf("%s%I64u $0%s%d", forPoints ? texts.GetGameText(PointsLabel) : label(Price),
                             slot.price, label(Weight), item.weight)}};
    if (!values.empty()) lines.push_back({50 + lower, values});
    // Empty when there is nothing to show, so it can be appended to the primary value without
    // another test.
    const std::string second = hasSecond ? Sprintf("$0%s%d ", label(labels.second), item.param4) : "";
    if (hasPrimary)
        lines.push_back({last, Sprintf("%s%d ", label(labels.primary), slot.primaryValue) + second});
    else if (hasSecond)
        lines.push_back({64 + lower, second});
    // A negative bonus brings its own minus sign, so only the positive format adds one.
    if (hasPrimary && !hasSecond && isFood && slot.bonus != 0)
        lines.push_back(
            {last + 16, Sprintf(slot.bonus > 0 ? "%s+%d " : "$5%s%d $0", label(labels.bonus), slot.bonus)});
    return lines;
}

std::vector<ShopDetailLine> DescribeBall(const MarketSlot& slot, std::uint64_t points,
                                         const TextDeal& texts) {
    // With 500 points, 3 units at 60 show 180 spent and 320 left. If 120 are to be spent and there
    // are only 100, the minimum below makes the rest 0 instead of letting the unsigned subtraction
    // wrap around.
    const auto spent = slot.pointPrice * static_cast<unsigned>(slot.unitsChosen);
    const auto& name = slot.item.name;
    return {{21, "$6" + name},
            {38, texts.GetGameText(LabelTexts, Price) + "$0" + format_comma_u64(slot.price)},
            {52, Sprintf("$6%s:%s $0", name, format_comma_u64(slot.pointPrice))},
            {66, Sprintf(spent == 0 ? "(%s / %s)" : "(- %s / %s)", format_comma_u64(spent),
                         format_comma_u64(points - std::min(points, spent)))}};
}
