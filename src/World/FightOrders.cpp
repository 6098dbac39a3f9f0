/*
 * Turns the server's fight packets into attack animations, damage numbers, effects and lost hit
 * points. The constructor ties each pair of main and sub command to a handler, and the handlers
 * look up the characters concerned, giving up when one that they need is unknown. An attack runs
 * through three steps: BeginBlow starts the attacker's movement, ShowNumbers lets the damage rise
 * when the hero takes part, and TakeBlow applies the sum to the target. Deaths also cut the links
 * to the dead character, at once for the hero and for other players alike.
 */
#include "World/FightOrders.h"

#include "Sound/SoundNumbers.h"
#include "World/Effects/Blows.h"
#include "World/Effects/EffectNumbers.h"
#include "World/OtherCharacters.h"
#include "World/Wounds.h"

#include <numeric>

namespace {

// Numbers that belong to one blow start this far apart, so that they don't cover each other.
constexpr Milliseconds BetweenNumbers = 250;

// The blows of these creatures have an effect of their own.
struct CreatureBlow {
    std::uint32_t creature; // by its pictures
    int effect;
    Milliseconds delay;
};
constexpr CreatureBlow CreatureBlows[] = {{288, 68, 0}, {403, 91, 600}};

// Damage arrives unsigned, but the texts take an int. Without the limit a value such as 0xFFFFFFFF
// would turn negative; here it becomes 2147483647.
int Value(std::uint32_t number) { return static_cast<int>(std::min(number, 0x7FFFFFFFu)); }

} // namespace

FightOrders::FightOrders(World& world, CFenNetMngr& net) : m_world{world}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {26, 0, &FightOrders::RecvCharAttackTurn},
        {27, 0, &FightOrders::RecvCharAttackGetDamage},
        {212, 3, &FightOrders::RecvCharInfoExtCharState},
        {212, 17, &FightOrders::RecvCharInfoExtSkillarmor},
        {212, 20, &FightOrders::RecvCharInfoState},
        {212, 21, &FightOrders::RecvCharInfoPoision},
        {246, 0, &FightOrders::RecvCharDead},
        {247, 0, &FightOrders::RecvOcharDead},
    });
}

// Moves the caller's reader on by five bytes. The kind is read in a statement of its own because
// C++ doesn't fix the order in which arguments are evaluated. The result can be null, so callers
// finish reading their packet and then check it.
char_type* FightOrders::ReadParty(PacketReader& in) {
    const int kind = in.u8();
    return find_attack_party(m_world.characters, kind, in.u32());
}

struct FightOrders::Blow {
    int attackers = 0; // kind of the attacker
    int dir = 0;
    bool whole = false; // shows the sum with a flash, instead of each hit
    int haste = 0;
    std::vector<std::uint32_t> hits{};

    // Adds in 64 bits and stops at the largest 32-bit value. Two hits of 0x80000000 would
    // otherwise wrap round to 0.
    std::uint32_t sum() const {
        const auto all = std::accumulate(hits.begin(), hits.end(), std::uint64_t{0});
        return static_cast<std::uint32_t>(std::min<std::uint64_t>(all, 0xFFFFFFFF));
    }
};

void FightOrders::RecvCharAttackTurn(PacketReader in) {
    constexpr int mostHits = 10;
    // Looks at the kind through a copy of the reader, so that ReadParty still finds the same byte
    // in `in`.
    Blow blow{.attackers = PacketReader{in}.u8()};
    char_type* attacker = ReadParty(in);
    const int flags = in.u8();
    char_type* target = ReadParty(in);
    const int count = std::min<int>(in.u8(), mostHits);
    // The low three bits are the direction, 0x40 asks for the sum, and the top bit goes into
    // attack_display below. With flags 0xC3 the direction is 3, the sum is shown and
    // attack_display is 1; with 0x03 the hits are shown singly and it is 2.
    blow.dir = flags & 7;
    blow.whole = flags & 0x40;
    blow.haste = in.u8();
    for (int hit = 0; hit < count; ++hit) blow.hits.push_back(in.u32());
    // Everything has been read by now. If a party is unknown or petrified, the whole blow is
    // dropped, including its damage.
    if (!attacker || !target || attacker->effects.Has(State::Petrified) ||
        target->effects.Has(State::Petrified))
        return;

    ++attacker->animation.attack_variant;
    attacker->animation.attack_display = (flags >> 7) + (blow.whole ? 0 : 2);
    for (const auto& own : CreatureBlows)
        if (attacker->identity.pos == own.creature)
            m_world.effects.spawn_effect(
                {.effect = own.effect, .on = *target, .by = attacker, .delay = own.delay});

    // Such a target gets no numbers and loses nothing. The attack is still played, and a flinch
    // that is already running isn't started again.
    if (OnlyShakes(target->role.special_state)) {
        BeginBlow(*attacker, *target, blow);
        if (target->animation.action != Action::Flinching) m_world.animator.set_char_hit_action(*target);
        return;
    }
    // The attack variant and the creature's own effect have already been set off at this point;
    // only the movement, the numbers and the damage are left out.
    if (IsGroundItem(attacker->id()) || IsGroundItem(target->id()) ||
        attacker->animation.phase == Phase::Dead)
        return;
    BeginBlow(*attacker, *target, blow);
    ShowNumbers(*attacker, *target, blow);
    TakeBlow(m_world, *target, blow.sum());
    // OnStruck and LoseHit are for the hero as target only, and not for attackers of kind 0.
    if (m_world.characters.IsHero(*target) && blow.attackers != 0) {
        m_world.OnStruck();
        LoseHit(m_world, blow.sum());
    }
}

void FightOrders::BeginBlow(char_type& attacker, char_type& target, const Blow& blow) {
    const bool isHero = m_world.characters.IsHero(attacker);
    auto& look = attacker.animation;
    // Haste counts only from 5 upwards: it divides the pace by haste - 3, so 5 halves 110 to 55
    // and 90 to 45. Attackers of other kinds with less haste keep the interval that they have.
    if (blow.attackers == 0 || blow.haste > 4) {
        const Milliseconds pace = attacker.identity.essen_flag >= 1 ? 90 : 110;
        look.intervals[char_type::Animation::Attack] =
            blow.haste > 4 ? pace / static_cast<Milliseconds>(blow.haste - 3) : pace;
    }
    // The player may have moved the hero on meanwhile.
    if (isHero && attacker.motion.moving()) return;
    // Other attackers take the direction from the packet, at once and as a queued step. The hero
    // keeps its own.
    if (!isHero) {
        look.dir = blow.dir;
        QueueStep(attacker, {.kind = MoveStep::Kind::Turn, .argument = blow.dir});
    }
    start_char_attack(m_world, attacker, blow.whole, target);
}

// Damage is only shown when the hero takes part. Of other fights only the attacks are visible.
void FightOrders::ShowNumbers(const char_type& attacker, const char_type& target, const Blow& blow) {
    const bool strikes = m_world.characters.IsHero(attacker);
    if (!strikes && !m_world.characters.IsHero(target)) return;
    const auto rise = [&](int kind, std::uint32_t value, Milliseconds delay) {
        m_world.effects.particles.add_damage_text(m_world, kind, Value(value), target, delay);
    };
    // The sum is one number without delay, and it appears even when it is 0.
    if (blow.whole) return rise(DamageText::Sum, blow.sum(), 0);
    int shown = 0;
    for (const auto hit : blow.hits) {
        // A hit of 0 takes up neither a place in the row nor a delay. Hits of 30, 0 and 50 show 30
        // at once and 50 after 250 ms. The kind of text also goes up with each number shown, so up
        // to ten kinds in a row are used from Red or Plain on.
        if (hit == 0) continue;
        rise(shown + (strikes ? DamageText::Red : DamageText::Plain), hit,
             static_cast<Milliseconds>(shown) * BetweenNumbers);
        ++shown;
    }
}

void FightOrders::RecvCharAttackGetDamage(PacketReader in) {
    constexpr int objects = 2;
    const int kind = PacketReader{in}.u8();
    char_type* target = ReadParty(in);
    const auto amount = in.i32();
    if (!target || IsGroundItem(target->id())) return;
    // Widened first, because the smallest 32-bit number has no positive counterpart in 32 bits:
    // -2147483648 becomes 2147483648.
    const auto magnitude = static_cast<std::uint32_t>(std::abs(std::int64_t{amount}));
    // The hero sees the number after 250 ms, and for kind 2 a second time after 500 ms.
    if (m_world.characters.IsHero(*target))
        for (int number = 0; number < (kind == objects ? 2 : 1); ++number)
            m_world.effects.particles.add_damage_text(
                m_world, amount < 1 ? DamageText::Missed : DamageText::Indirect, amount, *target,
                static_cast<Milliseconds>(number + 1) * BetweenNumbers);
    TakeBlow(m_world, *target, magnitude);
    if (m_world.characters.IsHero(*target) && kind != 0) LoseHit(m_world, magnitude);
}

void FightOrders::RecvCharInfoExtSkillarmor(PacketReader in) {
    const auto read = [&] { // this packet has the number before the kind
        const auto id = in.u32();
        return find_attack_party(m_world.characters, in.u8(), id);
    };
    char_type* source = read();
    char_type* target = read();
    const auto absorbed = in.u32();
    if (!source || !target || absorbed == 0) return;
    // The shield appears on the source and only when the hero is involved, whereas the absorbed
    // amount rises over the target in any case.
    if (m_world.characters.IsHero(*source) || m_world.characters.IsHero(*target))
        m_world.effects.spawn_effect({.effect = EffectNumber::Shield, .on = *source, .level = 5});
    m_world.effects.particles.add_damage_text(m_world, DamageText::Indirect, Value(absorbed), *target,
                                              BetweenNumbers);
}

void FightOrders::RecvCharInfoState(PacketReader in) {
    char_type* character = m_world.characters.find_char_index(in.u32());
    if (!character) return;
    // Overwrites the whole list, one byte for each state in the array's order. The effects are
    // spawned afterwards, so that they see the complete new set.
    for (int& state : character->effects.status) state = in.u8();
    spawn_stage_effects(m_world, *character);
}

void FightOrders::RecvCharInfoPoision(PacketReader in) {
    // Only shows the number over the hero; the hit points aren't changed here.
    if (const auto damage = in.u32())
        m_world.effects.particles.add_damage_text(m_world, DamageText::Poison, Value(damage), m_world.hero());
}

void FightOrders::RecvCharInfoExtCharState(PacketReader in) {
    constexpr int stands = 0, rests = 6;
    constexpr int usualSpeed = 4;
    const int state = in.u8();
    char_type* character = m_world.characters.find_char_index(in.u32());
    // Both states reset the speed before they part: 0 lets the character rise, 6 puts it to rest.
    // Other values change nothing.
    if (!character || (state != stands && state != rests)) return;
    character->motion.base_speed = usualSpeed;
    if (state == stands) return RiseAgain(*character, m_world.now());
    character->animation.Begin(Action::Resting, char_type::Animation::Death, m_world.now());
    character->animation.dir = 4;
    if (m_world.characters.IsHero(*character))
        m_world.sound.PlaySound(SoundNumber::Settles, character->screen());
}

void FightOrders::RecvCharDead(PacketReader in) {
    auto& popup = m_world.own.dead_popup;
    // The popup and the dead phase are set before OnDeath, so whoever listens to it finds them up
    // to date.
    popup = in.u32();
    m_world.log.Print("RECV::P_CHAR_DEAD popup : %d", popup);
    m_world.hero().animation.phase = Phase::Dead;
    m_world.characters.BreakLinks(m_world.hero());
    m_world.OnDeath();
}

// Cancel the way, so that the dead player stays on this cell.
void FightOrders::RecvOcharDead(PacketReader in) {
    // Braces guarantee that the two coordinates are read from left to right.
    const Cell at{in.u16(), in.u16()};
    char_type* character = m_world.characters.find_char_index(in.u32());
    if (!character) return;
    // Replaces all waiting steps with a single one, which falls due LastBlow from now. The links
    // are cut without that delay.
    character->motion.queue = {{.kind = MoveStep::Kind::Death, .to = at, .due = m_world.now() + LastBlow}};
    m_world.characters.BreakLinks(*character);
}
