/*
 * Collects the merits of a guild from the server's records and describes them in the game's texts.
 * Begin must come first, since it sets how many records are expected, and the Read functions
 * ignore records beyond that number. Add keeps the list sorted by level. ReadProgress later
 * updates the conditions of achievements already in the list.
 */
#include "Guild/Merits.h"

#include "Support/Format.h"

#include <algorithm>

namespace {

// Groups of texts: what earns a merit, and what it gives. A base merit of kind 0 gives one of several things.
constexpr int BaseEffects = 479, Things = 480, Feats = 481, Achievements = 482;
constexpr TextId ForRank{477, 1}, Everybody{478, 0}, ForGuildLevel{477, 0};

} // namespace

std::string DescribeLevel(const Merit& merit, const TextDeal& texts) {
    if (merit.level == 0) return Sprintf(texts.GetGameText(ForRank), texts.GetGameText(Everybody));
    return Sprintf(texts.GetGameText(ForGuildLevel), merit.level);
}

std::string DescribeFeat(const Merit& merit, const TextDeal& texts) {
    if (!merit.feat) return {};
    const auto& pattern = texts.GetGameText(Feats, static_cast<int>(merit.feat->id));
    return merit.feat->wanted == 0 ? pattern : Sprintf(pattern, format_comma_u64(merit.feat->wanted));
}

std::string DescribeEffect(const Merit::Effect& effect, MeritKind kind, const TextDeal& texts) {
    if (kind == MeritKind::Achievement)
        return Sprintf(texts.GetGameText(Achievements, effect.kind), effect.value);
    const auto& pattern = texts.GetGameText(BaseEffects, effect.kind);
    if (effect.kind != 0) return Sprintf(pattern, format_comma_u64(effect.value));
    const auto& thing = texts.GetGameText(Things, static_cast<int>(effect.value));
    // Two texts are nested: value 2 with extra 5 fills text 2 of the things with 5, and the result
    // goes into the pattern.
    return Sprintf(pattern, Sprintf(thing, effect.extra));
}

bool MeritList::Begin(std::uint32_t records) {
    // The exchange lets only the first call through until Clear resets the list.
    if (std::exchange(m_begun, true)) return false;
    m_merits.clear();
    m_left = records;
    return true;
}

void MeritList::Add(Merit merit) {
    constexpr int most = 1024;
    if (count() >= most) return;
    // upper_bound puts a merit behind those of the same level, so they stay in the order of
    // arrival.
    m_merits.insert(std::ranges::upper_bound(m_merits, merit.level, {}, &Merit::level), std::move(merit));
}

// A packet has up to six merits of one level.
bool MeritList::ReadBase(PacketReader in) {
    constexpr int hitKind = 1, manaKind = 2, others = 3, last = 7;
    if (m_left == 0) return false;
    const auto level = in.u32();
    const auto hit = in.u32(), picture = in.u32(), mana = in.u32();
    in.skip(4);
    if (hit != 0 || mana != 0)
        Add({.level = level,
             .effects = {{hitKind, hit}, {manaKind, mana}},
             .picture = static_cast<int>(picture)});
    for (int kind = others; kind <= last; ++kind) {
        // Both numbers are read even for an unused kind, since the next pair follows them.
        const auto value = in.u32(), image = in.u32();
        if (value != 0) Add({.level = level, .effects = {{kind, value}}, .picture = static_cast<int>(image)});
    }
    // The record counts even if it added nothing. The check at the top keeps the counter from
    // wrapping below 0.
    return --m_left == 0;
}

bool MeritList::ReadAchievement(PacketReader in) {
    if (m_left == 0) return false;
    const auto id = in.u32(), wanted = in.u32(), value = in.u32();
    const auto level = in.u8(), unknown = in.u8();
    const int picture = in.skip(4).u8();
    Merit::Feat feat{.id = id};
    // With nothing wanted, done becomes 1 and the feat is met at once. If the byte isn't 0, both
    // stay 0, and the feat is unmet until ReadProgress brings a number.
    if (unknown == 0) {
        feat.wanted = wanted;
        feat.done = wanted == 0;
    }
    if (id != 0)
        Add({.level = level,
             .feat = feat,
             .effects = {{static_cast<int>(id), value == 1 ? 0 : value}},
             .picture = picture});
    return --m_left == 0;
}

void MeritList::ReadProgress(PacketReader in) {
    const auto id = in.u32(), done = in.u32();
    for (Merit& merit : m_merits)
        if (merit.feat && merit.feat->id == id) merit.feat->done = done;
}
