/*
 * Decides from the hero's zone, occupation, class, sex and rank whether he may use or wear an
 * item. An item's type is first reduced to one bit of Kinds, which the zone table and the test for
 * a busy hero compare with their masks. can_wear_item asks one rule after another and returns the
 * first reason it meets. Nothing here changes the world, so an answer only holds for the moment of
 * the call.
 */
#include "World/Items/ItemRules.h"

#include "World/Items/LifeTools.h"

#include <algorithm>

namespace {

// Each kind is one bit, so that a zone's mask can combine them. Everything is 1 + 2 + 4 + 8 and
// must grow with any new kind.
enum Kinds : unsigned { Nothing = 0, Food = 1, QuickItems = 2, Clothes = 4, Others = 8, Everything = 15 };

// Types 23 and 24 share a worn slot with the quick items, but count as Others here. A mask of
// QuickItems doesn't reach them.
unsigned KindOf(std::uint32_t type) {
    if (IsFood(type)) return Food;
    if (type == ItemType::QuickItem || type == ItemType::Tool) return QuickItems;
    return IsClothing(type) ? Clothes : Others;
}

struct ZoneRule {
    int first, last;
    unsigned locked;  // worn items of these kinds can't be used
    unsigned blocked; // these kinds can't be worn
    unsigned off;     // these kinds can't be put on, and no message is shown
};
// Both ends of a row belong to it. In zone 860 no worn item can be used, but only food and quick
// items are kept from being worn, so clothes can still be put on.
constexpr ZoneRule ZoneRules[] = {
    {387, 387, Nothing, Nothing, Clothes},
    {604, 623, QuickItems, QuickItems, Nothing},
    {635, 637, QuickItems, QuickItems, Nothing},
    {783, 783, QuickItems, QuickItems, Nothing},
    {811, 811, Food | QuickItems, Food | QuickItems, Nothing},
    {853, 892, Everything, Food | QuickItems, Nothing},
    {926, 931, QuickItems, Nothing, Nothing},
};

// `what` selects the column, so one search serves all three masks. If several rows held the same
// zone, their masks would add up; a zone in no row forbids nothing.
bool Forbids(const World& world, unsigned ZoneRule::*what, std::uint32_t type) {
    const int zone = world.zones.number();
    return std::ranges::any_of(ZoneRules, [=](const ZoneRule& rule) {
        return rule.first <= zone && zone <= rule.last && (rule.*what & KindOf(type)) != 0;
    });
}

bool IsTooBusy(const World& world, std::uint32_t type) {
    const Questions& ask = world.ask;
    return KindOf(type) == QuickItems && (ask.worksAtTrade() || ask.gambles() || ask.isInExpertDungeon());
}

constexpr TextId NotInThisZone{39, 0}, NeedsPlace{259, 5}, NotInDungeon{259, 6}, ForAnotherClass{259, 7};

template <typename Number>
struct Range {
    Number first, last;
    bool Has(Number number) const { return first <= number && number <= last; }
};

} // namespace

TextId NotHere(const World& world) { return world.ask.isInExpertDungeon() ? NotInDungeon : NotInThisZone; }

bool IsZoneExemptItem(const equip_data& item) {
    constexpr Range<std::uint32_t> potions[] = {{42001, 42002}, {42625, 42634}};
    return item.type == ItemType::QuickItem &&
           std::ranges::any_of(potions, [&](auto range) { return range.Has(item.serial); });
}

std::optional<TextId> is_equip_locked(const World& world, std::uint32_t type) {
    // While one of these two types is worn, no other one of that type can take its place.
    constexpr std::uint32_t lasting[] = {23, 24};
    // The search must come first, because `worn` is read without a test. Rows 23 and 24 both have
    // a worn spot; a further type in `lasting` needs one as well.
    const bool lasts =
        std::ranges::find(lasting, type) != std::end(lasting) && world.items[*TypeOf(type).worn].type == type;
    if (lasts || IsTooBusy(world, type) || Forbids(world, &ZoneRule::locked, type)) return NotHere(world);
    return std::nullopt;
}

// The exemption comes before the test for a busy hero, so an exempt potion passes even while he
// trades. In zones 853 to 892 it falls through to the usual rules and is blocked as a quick item.
std::optional<TextId> IsItemUseBlockedInZone(const World& world, const equip_data& item) {
    constexpr Range<int> withoutExemptions{853, 892};
    if (IsZoneExemptItem(item) && !withoutExemptions.Has(world.zones.number())) return std::nullopt;
    if (IsTooBusy(world, item.type) || Forbids(world, &ZoneRule::blocked, item.type)) return NotHere(world);
    return std::nullopt;
}

// The serial numbers are only a fallback for when the table has no entries of its own. Then 14001
// with sex 1 is refused with onlyForMen, 14002 with sex 0 with onlyForWomen, and other serials
// fit.
std::optional<TextId> CheckItemSideRestriction(const World& world, std::uint32_t item) {
    const auto sex = static_cast<std::uint32_t>(world.hero().identity.sex);
    const auto& table = world.data.items;
    const bool fits = table.HasGsDataEntries() ? table.MatchesGsData(item, sex)
                      : sex != 0               ? item != 14001 && item != 14007 // robes for men
                                               : item != 14002 && item != 14008;              // robes for women
    constexpr TextId onlyForMen{324, 3}, onlyForWomen{324, 4};
    return fits ? std::nullopt : std::optional{sex != 0 ? onlyForMen : onlyForWomen};
}

// The first matching row wins, so 22003 and 22004 must stand before the wider range around them:
// 22003 gives 13, but 22001 gives 6. A serial in a gap, such as 20201, gives Unknown.
UseKind GetHeldItemUseKind(std::uint32_t weapon) {
    constexpr struct {
        Range<std::uint32_t> weapons;
        int kind;
    } kinds[] = {
        {{20001, 20050}, 0},  {{21001, 21050}, 0},  {{21201, 21300}, 0}, {{20051, 20100}, 1},
        {{21051, 21100}, 1},  {{21301, 21400}, 1},  {{20101, 20150}, 2}, {{21101, 21150}, 2},
        {{21401, 21500}, 2},  {{20151, 20200}, 3},  {{21151, 21200}, 3}, {{21501, 21600}, 3},
        {{22003, 22004}, 13}, {{22001, 23000}, 6},  {{23001, 24000}, 5}, {{24001, 25000}, 7},
        {{25001, 26000}, 8},  {{27001, 28000}, 12},
    };
    const auto* row =
        std::ranges::find_if(kinds, [weapon](const auto& kind) { return kind.weapons.Has(weapon); });
    return row == std::end(kinds) ? UseKind::Unknown : static_cast<UseKind>(row->kind);
}

namespace {

// Heroes only fight with the weapons of their class. Whether a tool may be used is decided by its life skill.
bool IsForAnotherClass(const World& world, const equip_data& item) {
    // Unknown is -1 and so lies below LastClass. A weapon in none of the ranges is therefore
    // refused to classes 0 to 3, unless it is a life tool.
    const UseKind kind = GetHeldItemUseKind(item.serial);
    return item.type == ItemType::Weapon && !FindLifeTool(item.serial) && kind <= UseKind::LastClass &&
           static_cast<int>(kind) != world.hero().identity.cls;
}

// Some tools can only be taken in hand where they are used.
bool IsForAnotherPlace(const World& world, std::uint32_t item) {
    const LifeTool* tool = FindLifeTool(item);
    if (!tool || tool->area == 0) return false;
    const Zone* zone = world.zones.current();
    // Without a current zone the place can't be confirmed, so the tool is refused.
    return !zone || zone->number() != tool->zone || zone->AreaOf(world.hero().motion.at) != tool->area;
}

// The best weapons of each class need a high rank within the last grade.
bool IsForHigherRank(const World& world, std::uint32_t item) {
    constexpr std::uint32_t best[] = {10256, 10456, 10654, 10851, 11050, 11249};
    return world.hero().identity.rank < 5 && std::ranges::find(best, item) != std::end(best);
}

} // namespace

std::optional<TextId> can_wear_item(const World& world, const equip_data& item) {
    if (auto why = IsItemUseBlockedInZone(world, item)) return why;
    constexpr std::uint32_t robe = 19; // a type, for men or for women
    constexpr std::uint32_t lotteryTicket = 45563;
    const auto zone = static_cast<std::uint32_t>(world.zones.number());
    if (!world.data.quests.IsItemAllowedInZone(item.category, item.serial, zone)) return NotHere(world);
    if (item.type == robe)
        if (auto why = CheckItemSideRestriction(world, item.serial)) return why;
    if (IsForAnotherClass(world, item)) return ForAnotherClass;
    if (item.type == ItemType::Weapon && IsForAnotherPlace(world, item.serial)) return NeedsPlace;
    // These refusals carry a default TextId instead of a message. They catch clothes in zone 387,
    // for instance, and types without a worn spot, such as 12.
    const bool silent = Forbids(world, &ZoneRule::off, item.type) || IsForHigherRank(world, item.serial) ||
                        item.serial == lotteryTicket || !TypeOf(item.type).worn;
    return silent ? std::optional{TextId{}} : std::nullopt;
}
