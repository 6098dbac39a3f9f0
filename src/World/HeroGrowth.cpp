/*
 * Applies the server's news about the hero's growth to m_world.own and makes it visible. Most
 * handlers work by sub command: they store the new values first, and then those that report a gain
 * let the hero glow and add a notice. RecvOther is the exception that shows the glow on any
 * character by its number. RecvCharUpSubAstat replaces many values at once without a notice and
 * can dress the hero anew.
 */
#include "World/HeroGrowth.h"

#include "Support/At.h"
#include "World/Appearance.h"

// Adds nothing when NoticeMessage has no text for this gain.
void add_notice_message(World& world, Gain what, int value) {
    if (const auto text = NoticeMessage(what, value, world.texts, world.data.skills))
        world.notices.add_notice_message(*text);
}

namespace {

constexpr Gain Statistics[] = {Gain::Strength, Gain::Dexterity, Gain::Toughness}; // as in own.stats

} // namespace

HeroGrowth::HeroGrowth(World& world, CFenNetMngr& net) : m_world{world}, m_packets{net.game(), *this} {
    const auto further = [](HeroGrowth& growth, PacketReader in) {
        // Sub commands 7 to 10 become places 0 to 3 in stats2.
        At(growth.m_world.own.stats2, in.sub() - 7) = in.u16();
    };
    m_packets.Attach({
        {25, 1, &HeroGrowth::RecvLevel},
        {25, {2, 3, 4}, &HeroGrowth::RecvStatistic},
        {25, 6, &HeroGrowth::RecvMana},
        {25, 7, [](HeroGrowth& growth, PacketReader in) { growth.m_world.own.stats[3] = in.u16(); }},
        {25, 8, &HeroGrowth::RecvHit},
        {25, 10, &HeroGrowth::RecvWeapon},
        {25, {11, 12, 13, 14, 16, 20}, &HeroGrowth::RecvOther},
        {25, 31, &HeroGrowth::RecvWay},
        {25, 32, [](HeroGrowth& growth, PacketReader in) { growth.m_world.own.info_byte = in.at(38).u8(); }},
        {25, 61, &HeroGrowth::RecvCharUpSubExtra},
        {25, 62, &HeroGrowth::RecvCharUpSubAstat},
        {29, {1, 2, 3, 4, 6}, [](HeroGrowth&) {}},
        {29, 5, &HeroGrowth::RecvMana},
        {29, {7, 8, 9, 10}, further},
    });
}

void HeroGrowth::RecvLevel(PacketReader in) {
    auto& own = m_world.own;
    own.level = in.u16();
    own.hit = in.u32();
    own.max_hit = in.u32();
    Glow(Gain::Level);
    add_notice_message(m_world, Gain::Level);
}

void HeroGrowth::RecvStatistic(PacketReader in) {
    // Sub commands 2, 3 and 4 become 0, 1 and 2, which pick both the value and its Gain. The order
    // of Statistics must therefore match own.stats.
    const auto number = static_cast<std::size_t>(in.sub() - 2);
    m_world.own.stats[number] = in.u16();
    Glow(Statistics[number]);
    add_notice_message(m_world, Statistics[number]);
}

void HeroGrowth::RecvMana(PacketReader in) {
    const bool refreshes = in.main() == 29; // this packet sends the current value, which can also be lower
    auto& own = m_world.own;
    // Kept before the new maximum overwrites it, since the notice reports the difference: from 500
    // to 450 it is -50. Only the refreshing packet turns such a loss into LessMana.
    const auto before = own.max_mana;
    own.mana = in.u32();
    own.max_mana = in.u32();
    m_world.log.Print("Recv : %s RECV_CHAR_MANA_UP : ( %d / %d )",
                      refreshes ? "CharRefreshMana" : "CharManaUp", own.mana, own.max_mana);
    Glow(Gain::Mana);
    const auto rise = static_cast<int>(own.max_mana - before); // below 0 when mana was lost
    add_notice_message(m_world, refreshes && rise < 0 ? Gain::LessMana : Gain::Mana, rise);
}

void HeroGrowth::RecvHit(PacketReader in) {
    m_world.own.hit = in.u32();
    m_world.own.max_hit = in.u32();
    m_world.OnHealth();
}

void HeroGrowth::RecvWeapon(PacketReader in) {
    // Weapons count from 1 in the packet. A 0 wraps to a huge number, which the size check keeps
    // away from stats2.
    const auto number = static_cast<std::size_t>(in.u8() - 1);
    const auto value = in.u16();
    if (number < m_world.own.stats2.size()) m_world.own.stats2[number] = value;
    Glow(Gain::Weapon);
    add_notice_message(m_world, Gain::Weapon, static_cast<int>(number));
}

// Slow machines don't show the effect; the less important ones are left out first.
void HeroGrowth::RecvOther(PacketReader in) {
    constexpr std::pair<int, Gain> glows[] = {{11, Gain::Level},     {12, Gain::Strength},
                                              {13, Gain::Dexterity}, {14, Gain::Toughness},
                                              {16, Gain::Mana},      {20, Gain::Weapon}};
    // The result is used without a check for the end, so each sub command that Attach sends here
    // needs a row in this table.
    const auto what = std::ranges::find(glows, in.sub(), &std::pair<int, Gain>::first)->second;
    // Up to slowness 3 all effects are shown, at 4 only that of a new level, and above that none.
    if (m_world.view.slowness > (what == Gain::Level ? 4 : 3)) return;
    if (auto* character = m_world.characters.find_char_index(in.u32()))
        m_world.effects.AddCharEffect(*character, what);
}

void HeroGrowth::RecvWay(PacketReader in) {
    // Fills the array with one byte per value, in order, and then reads info_byte from its own
    // fixed position.
    for (auto& value : m_world.own.attribute_values) value = in.u8();
    m_world.own.info_byte = in.at(30).u8();
}

void HeroGrowth::RecvCharUpSubExtra(PacketReader in) {
    auto& own = m_world.own;
    own.extra.strength = in.u16();
    own.extra.dexterity = in.u16();
    own.extra.constitution = in.u16();
    own.max_hit = in.u32();
    own.max_mana = in.u32();
    own.extra.weapon = in.u8();
    m_world.log.Print("RECV::P_CHAR_UP_SUB_EXTRA str %d dex %d con %d max_hp %d max_mp %d weapon %d",
                      own.extra.strength, own.extra.dexterity, own.extra.constitution, own.max_hit,
                      own.max_mana, own.extra.weapon);
    // Has to follow the new maxima: when they shrink, the current values are cut down to them, and
    // otherwise they stay as they are.
    own.hit = std::min(own.hit, own.max_hit);
    own.mana = std::min(own.mana, own.max_mana);
}

void HeroGrowth::RecvCharUpSubAstat(PacketReader in) {
    auto& own = m_world.own;
    own.level = in.u16();
    for (std::size_t i = 0; i < 3; ++i) own.stats[i] = in.u16();
    for (auto& value : own.stats2) value = in.u16();
    own.max_hit = in.u32();
    own.max_mana = in.u32();
    char_type& hero = m_world.hero();
    auto& who = hero.identity;
    who.step = Grade(in.u8());
    const int code = in.u16();
    const int step = in.u8();
    // Only the codes 0 and 0xFFFF go on to rank and clothes. With others the level, statistics and
    // grade above are already stored, but the hero keeps its present look.
    if (code != 0 && code != 0xFFFF) return; // the disguise stays
    const auto rank = GetRankStepLevel(who.step, step);
    // Without a rank for this grade and step the identity gets 0, while the look falls back on the
    // step from the packet.
    who.rank = rank.value_or(0);
    PlayerLook look = LookOf(hero);
    look.rank = rank.value_or(step);
    Wear(hero, AppearanceOf(look, m_world.sprites, m_world.data.npcs));
}
