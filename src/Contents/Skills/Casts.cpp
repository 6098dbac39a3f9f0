/*
 * Shows the skills that the server reports as cast, by the hero and by others. RecvSkillTickNew
 * finds the caster and the skill and handles charging; for attacks it goes on to Strike, which
 * raises objects from the ground through Summon, calls Hit for the targets and ends with Move for
 * the caster's pose. Hit deals with damage and leaves the visible effect to ShowHit. A Cast
 * carries the common values through these calls, while m_bossAims outlives its cast and changes
 * the effect of a later one. Bombs, rushes and a message that is only logged have handlers of
 * their own.
 */
#include "Skills/Casts.h"

#include "Play/PlayController.h"
#include "Skills/SkillUse.h"
#include "Skills/Stances.h"
#include "Support/Direction.h"
#include "World/Effects/Blows.h"
#include "World/Effects/EffectNumbers.h"
#include "World/OtherCharacters.h"
#include "World/Wounds.h"

struct Casts::Cast {
    char_type& caster;
    const SkillInfo& skill;
    int level;
    bool byHero;
    int targets; // that the packet lists
};

Casts::Casts(const GameTools& game, SkillUse& use)
    : m_world{game.world}, m_attack{game.controller.attack}, m_use{use}, m_packets{game.net.game(), *this} {
    m_packets.Attach({
        {71, 44, &Casts::RecvSkillEntireDefenseEffect},
        {71, 65, &Casts::RecvSkillTickNew},
        {71, {82, 83}, &Casts::RecvSkillBomb},
        {71, 91, &Casts::RecvSkillRushMotion},
    });
}

void Casts::RecvSkillTickNew(PacketReader in) {
    const int type = in.u8();
    const auto id = in.u32();
    // Each variable has its own initialiser, so the fields are read from left to right. Reads
    // written as arguments of one call would have no fixed order.
    const int agi = in.u8(), dir = in.u8(), turn = in.u16(), serial = in.u16(), level = in.u8();
    const int number = in.u8();
    m_world.log.PrintLevel(2,
                           "RECV::P_SKILL_TICK_NEW: byType:%d, dwId:%d, byAgi:%d, byDir:%d, wTurn:%d, "
                           "bySerial:%d, byLevel:%d, byNum:%d",
                           type, id, agi, dir, turn, serial, level, number);
    char_type* caster = find_attack_party(m_world.characters, type, id);
    const auto* skill = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(serial));
    const auto of = ClassOf(skill);
    // From here on skill is used without a check of its own, so ClassOf must give nothing for a
    // skill that wasn't found.
    if (!caster || !of) return;
    const bool byHero = m_world.characters.IsHero(*caster);
    const bool strikes = skill->kind <= 3 || skill->kind == FromBelow || skill->kind == 12;
    if (byHero && (*of != SkillClass::Attack || strikes)) m_use.Charge(*of, serial, turn);
    if (*of == SkillClass::Other) {
        // Any serial of this class other than the two glow skills ends the glow.
        if (serial == GlowSkill || serial == SameGlowSkill)
            start_char_effect(m_world, serial, level, *caster);
        else
            stop_char_effect(m_world, GlowSkill, *caster);
    }
    if (*of != SkillClass::Attack || !strikes) return;

    constexpr int full = 100;
    if (byHero && turn == full && number == 0) m_use.AskForWhom();
    if (IsPlayer(caster->id())) {
        auto& particles = m_world.effects.particles;
        if (agi == 0)
            particles.spawn_particles(m_world, *caster, 0, level + 1);
        else
            particles.spawn_sparks(m_world, *caster, level + 1);
    }
    m_world.animator.set_char_sub_attack(*caster, skill->attackVariant - 1, skill->attackVariant > 0);
    // Keeps the direction within 0 to 7. It has to be set before Strike, because Summon lays out
    // its lines from it.
    caster->animation.dir = dir & 7;
    Strike({*caster, *skill, level, byHero, number}, in);
}

// Behind the targets the packet says what rises from the ground.
void Casts::Strike(const Cast& cast, PacketReader in) {
    constexpr int targetSize = 9, firstTarget = 19; // size and position in the packet
    // A copy jumps over the targets, so in still stands at the first one for the loop below. With
    // two targets, count is at 19 + 9 * 2 = 37.
    PacketReader summons = in;
    summons.at(static_cast<std::size_t>(firstTarget + targetSize * cast.targets));
    const int count = summons.u8(), reach = summons.u8();
    Summon(cast, count, reach);
    if (cast.targets == 0) return;

    for (PacketReader hit : in.entries(cast.targets, targetSize)) {
        const int kind = hit.u8();
        const auto whom = hit.u32(), damage = hit.u32();
        m_world.log.PrintLevel(2, "RECV::TICK_NEW_PARAM: type : %d, id : %d, dmg : %d", kind, whom, damage);
        char_type* target = find_attack_party(m_world.characters, kind, whom);
        // For the hero's casts partOf can name another character to take the hit; if it gives
        // null, the target that was found stays.
        if (char_type* part = target && cast.byHero ? m_attack.partOf(*target) : nullptr) target = part;
        if (target) Hit(cast, *target, damage);
        if (!target && kind == 2) break;
    }
    constexpr std::uint32_t takesAim = 10;
    // Set after the loop, so it can't change the hits of this cast; ShowHit uses it up at a later
    // arrow.
    if (cast.skill.id == takesAim && cast.caster.role.boss_kind != 0 && m_world.ask.boss()) m_bossAims = true;
    Move(cast);
    if (cast.byHero) m_use.EndCharge(SkillClass::Attack);
}

// Shows effects that rise from the ground in front of the caster or around.
void Casts::Summon(const Cast& cast, int count, int reach) {
    constexpr std::uint32_t inLines = 1, scattered = 2;
    const auto found = m_world.data.skills.summons.find(cast.skill.id);
    if (found == m_world.data.skills.summons.end()) return;
    const Cell at = cast.caster.motion.at;
    const auto put = [&](Cell cell, Milliseconds delay = 0) {
        create_big_object(
            m_world, {.owner = cast.caster.id(), .at = cell, .effect = cast.skill.effect, .delay = delay});
    };
    if (found->second == inLines) {
        constexpr int usualReach = 7, mostLines = 8, longest = 16;
        const Cell ahead = StepTowards(cast.caster.animation.dir);
        const Cell aside = StepTowards((cast.caster.animation.dir + 2) % 8);
        const int lines = std::clamp(count, 1, mostLines) - 1;
        const int cells = std::min(reach == 0 ? usualReach : reach, longest);
        // A count of n gives 2n - 1 parallel lines. Every second cell is used, and the start
        // shifts from line to line: with count 2 and reach 7 the outer lines take steps 0, 2, 4, 6
        // and the middle one 1, 3, 5.
        for (int line = -lines; line <= lines; ++line)
            for (int step = (lines + line) % 2; step < cells; step += 2)
                put(at + Cell{line * aside.x + step * ahead.x, line * aside.y + step * ahead.y});
    } else if (found->second == scattered) {
        Random& random = m_world.random;
        for (int i = 0; i < 10; ++i) {
            // Ten objects share eight directions, so the first two directions are used twice. The
            // step is stretched by 1 to 8 in x and 1 to 6 in y, and the delays run from 0 to 140
            // in tens.
            const Cell way = StepTowards(i % 8);
            const int x = random.Below(8) + 1, y = random.Below(6) + 1;
            put(at + Cell{way.x * x, way.y * y}, static_cast<Milliseconds>(10 * random.Below(15)));
        }
    }
}

void Casts::Hit(const Cast& cast, char_type& target, std::uint32_t damage) {
    const bool isHero = m_world.characters.IsHero(target);
    if (damage != 0) {
        const auto number = [&](int kind) {
            m_world.effects.particles.add_damage_text(m_world, kind, static_cast<int>(damage), target);
        };
        if (cast.byHero) number(DamageText::Red);
        // Ends the whole hit: the hero gets no plain number, no blow and no effect. A hit without
        // damage doesn't reach this test and goes straight to its effect.
        if (isHero && m_world.own.hit == 0) return;
        if (isHero) number(DamageText::Plain);
        TakeBlow(m_world, target, damage);
    }
    ShowHit(cast, target, damage);
}

namespace {

constexpr int Arrow = 68, Wave = 82; // effects that depend on the caster
constexpr int AimedArrow = 159;      // of a boss

// What a character in an animal's shape shoots.
struct Missile {
    std::uint32_t picture;
    int effect;
    int around = 0; // number of cells around the target that are hit, too
    int times = 1;
};
constexpr Missile Missiles[] = {
    {268, 66},     {288, 68},        {294, 70},  {330, 74},  {331, 72, 10}, {459, 72, 10},
    {332, 74, 20}, {379, 126, 0, 8}, {380, 124}, {413, 130}, {428, 133},    {457, 163},
};

} // namespace

void Casts::ShowHit(const Cast& cast, char_type& target, std::uint32_t damage) {
    char_type& caster = cast.caster;
    const int effect = cast.skill.effect;
    if (effect == -1) return;
    const auto call = [&](int number, char_type& on) {
        return EffectCall{
            .effect = number, .on = on, .by = &caster, .level = cast.level, .hits = damage != 0};
    };
    const bool player = IsPlayer(target.id());
    if (!player && cast.skill.kind == FromBelow) {
        create_big_object(m_world, {.owner = caster.id(), .at = target.motion.at, .effect = effect});
    } else if (player && effect == Wave) {
        // Shapes 85 to 89 give the effects 82 to 86; with another shape nothing is shown.
        const int shape = static_cast<int>(caster.identity.pos);
        if (shape >= 85 && shape <= 89)
            spawn_effect_line(m_world, call(shape - 3, caster), caster.animation.dir, caster.motion.at);
    } else if (player && effect == Arrow) {
        const auto* own = std::ranges::find(Missiles, caster.identity.pos, &Missile::picture);
        // Only asked if the caster isn't in the table, since the conditional then takes its second
        // branch. The exchange clears the flag at the first such arrow, even if there is no boss
        // by then.
        const auto isAimed = [this] { return std::exchange(m_bossAims, false) && m_world.ask.boss(); };
        const Missile missile = own != std::end(Missiles) ? *own : Missile{0, isAimed() ? AimedArrow : Arrow};
        // A ring is spawned once, from the caster, and rules out the loop below. With 8 times, as
        // for picture 379, the delays run from 0 to 700.
        if (missile.around > 0) spawn_effect_ring(m_world, call(missile.effect, caster), missile.around);
        for (int i = 0; i < missile.times && missile.around == 0; ++i) {
            auto one = call(missile.effect, target);
            one.delay = 100 * i;
            m_world.effects.spawn_effect(one);
        }
        caster.animation.dir = GetDirectionToPoint(caster.screen(), target.screen());
    } else {
        m_world.effects.spawn_effect(call(effect, target));
    }
}

// The hero's own movement is handled elsewhere.
void Casts::Move(const Cast& cast) {
    auto& caster = cast.caster;
    auto& look = caster.animation;
    const int shape = caster.identity.essen_flag;
    if (cast.byHero) {
        look.phase = Phase::BlowDue;
    } else if (look.action != Action::Dying) {
        if (look.frame >= m_world.animator.find_ani_index(caster)) m_world.animator.ChooseBlow(caster);
        look.Begin(Action::Attacking, AttackTimer(caster), m_world.now());
        look.phase = Phase::Fighting;
    }
    // What follows applies to the hero and to a dying caster, too, if the shape is at least 1.
    if (shape < 1) return;
    const auto* set = look.get_ani_object();
    // Assault takes action 1, other skills the last action of the set. The size becomes an int
    // before 1 is subtracted, so an empty set gives 0 and not a wrapped number.
    if (set && set->attack)
        look.m_lSubAttackAction =
            cast.skill.kind == Assault ? 1 : std::max(static_cast<int>(set->attack->actions.size()) - 1, 0);
    look.action_timer = char_type::Animation::Skill;
    look.frame = 0;
    // Only shapes 1 to 3 have a sound here: sex 1 with shape 2 plays 5 + 15 + 20 = 40.
    if (shape <= 3) m_world.sound.PlaySound(5 * caster.identity.sex + 15 + 10 * shape, caster.screen());
}

// This skill has no visible effect.
void Casts::RecvSkillEntireDefenseEffect(PacketReader in) {
    const auto id = in.skip(1).u32();
    const int skill = in.u16(), start = in.u8();
    m_world.log.Print("RECV::P_SKILL_ENTIRE_DEFENSE_EFFECT user index %d skill serial %d Start %d", id, skill,
                      start);
}

// A bomb that sticks to a character and explodes.
void Casts::RecvSkillBomb(PacketReader in) {
    using namespace EffectNumber;
    constexpr int bound = 82;
    // Only the top bit counts, so kind is 0 or 1 whatever the other seven bits hold.
    const auto kind = in.u8() >> 7;
    if (char_type* character = find_attack_party(m_world.characters, kind, in.u32()))
        m_world.effects.spawn_effect(
            {.effect = in.sub() == bound ? BombSticks : BombExplodes, .on = *character});
}

// Some of these skills are only visible while the character rushes.
void Casts::RecvSkillRushMotion(PacketReader in) {
    const char_type* character = m_world.characters.find_char_index(in.u32());
    // For an unknown character each search gives null, so nothing is changed.
    for (const int effect : EffectNumber::Toggled)
        if (auto* waits = character ? m_world.effects.FindEffect(effect, *character) : nullptr)
            waits->toggled = true;
}
