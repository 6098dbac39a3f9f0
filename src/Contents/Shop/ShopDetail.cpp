#include "Shop/ShopDetail.h"

#include "Support/Format.h"
#include "World/Items/ItemKinds.h"

namespace {

constexpr TextId PointsLabel{324, 1};

using namespace ItemCategory;

// Texts that stand before the values.
constexpr int LabelTexts = 281, GradeTexts = 289;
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
    const bool plain = item.type == 92 || item.type == 93;
    if (item.category == Supplies) return {Life, Mana, Duration, Endurance, Extra};
    if (item.category == Stone) return {Strength, Level, Dodging, Dodging, Strength};
    if (item.category == Weapon || (item.category == Charm && !plain))
        return {Attack, Level, Accuracy, Speed, Attack};
    return {Defence, Level, Dodging, Speed, Defence};
}

bool IsIn(std::uint32_t number, std::uint32_t first, std::uint32_t last) {
    return first <= number && number <= last;
}

std::string Heading(const MarketSlot& slot, const TextDeal& texts) {
    constexpr std::uint16_t none = 0xFFFF;
    const int grade = slot.item.aux1 < 6 ? slot.item.aux1 : 0;
    std::string heading = "$6" + slot.item.name;
    if (slot.item.category != Stone) heading += texts.GetGameText(GradeTexts, grade);
    if (slot.durability == none || slot.maxDurability == none || slot.maxDurability == 0) return heading;
    const char state = slot.durability < 5 ? '5' : slot.durability < 10 ? '8' : '6';
    return heading + Sprintf("$0 ($%c%d$0/%d)", state, slot.durability, slot.maxDurability);
}

} // namespace

std::vector<ShopDetailLine> DescribeGoods(const MarketSlot& slot, bool forPoints, const TextDeal& texts) {
    const equip_data& item = slot.item;
    const auto label = [&texts](int index) { return texts.GetGameText(LabelTexts, index); };
    const Labels labels = LabelsOf(item);
    std::vector<ShopDetailLine> lines{{21, Heading(slot, texts)}};

    const int lower = slot.primaryValue == 0 ? 4 : 0;
    const bool hasSecond = item.param4 != 0 && !IsIn(static_cast<std::uint32_t>(item.id), 12000, 14999);
    const std::string second = Sprintf("$0%s%d ", label(labels.second), item.param4);
    if (slot.primaryValue != 0) {
        const std::string primary = Sprintf("%s%d ", label(labels.primary), slot.primaryValue);
        int y = slot.valueA != 0 || item.category == Weapon ? 64 : 54;
        if (slot.bonus != 0) y = item.category == Supplies ? 54 : 70;
        lines.push_back({y, hasSecond ? primary + second : primary});
        if (slot.bonus != 0 && item.category == Supplies && !hasSecond)
            lines.push_back(
                {70, Sprintf(slot.bonus > 0 ? "%s+%d " : "$5%s%d $0", label(labels.bonus), slot.bonus)});
    } else if (hasSecond) {
        lines.push_back({lower + 64, second});
    }

    lines.push_back(
        {lower + 36, Sprintf("%s%I64u $0%s%d", forPoints ? texts.GetGameText(PointsLabel) : label(Price),
                             slot.price, label(Weight), item.weight)});

    const int values = lower + 50;
    if (item.category == Stone) {
        lines.push_back({values, Sprintf("%s%d", label(labels.a), item.aux1)});
    } else if (slot.valueB != 0) {
        const std::uint32_t serial = item.serial;
        const Label b = IsIn(serial, 10001, 10099)                                 ? Dodging
                        : IsIn(serial, 10200, 11299) || IsIn(serial, 11400, 11499) ? Power
                                                                                   : labels.b;
        std::string a = Sprintf("%s%d", label(labels.a), slot.valueA);
        if (item.category != Supplies && slot.difference != 0)
            a += Sprintf("$0($%c%+d$0)", slot.difference < 0 ? 'B' : '1', slot.difference);
        lines.push_back({values, Sprintf("%s $0%s%d", a, label(b), slot.valueB)});
    } else if (slot.valueA != 0) {
        const Label a = IsIn(item.serial, 44101, 44300) ? Uses : labels.a;
        lines.push_back({values, Sprintf("%s%d", label(a), slot.valueA)});
    }
    return lines;
}
