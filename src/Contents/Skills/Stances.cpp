/*
 * Applies the server's messages about reputation and lasting skills to the characters around the
 * hero and to the hero. Pace, glow and other effects are changed on the character, while the
 * hero's charge is ended through the shared SkillUse. Packets about a character that cannot be
 * found change no character.
 */
#include "Skills/Stances.h"

#include "Skills/SkillUse.h"
#include "World/Effects/Blows.h"
#include "World/Movement.h"
#include "World/OtherCharacters.h"

Stances::Stances(World& world, CFenNetMngr& net, SkillUse& use)
    : m_world{world}, m_use{use}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {205, 0, &Stances::RecvCharPkLevel},
        {206, 0, &Stances::RecvCharEtcSkill},
        {208, 0, &Stances::RecvCharDefSkill},
    });
}

char_type* Stances::Find(std::uint32_t id) {
    return id == NoCharacter ? &m_world.hero() : m_world.characters.find_char_index(id);
}

// A bad reputation disables some skills: see SkillUse::IsLocked.
void Stances::RecvCharPkLevel(PacketReader in) {
    char_type* character = Find(in.u32());
    if (!character) return;
    // Has to be stored before IsLocked is asked, as the lock depends on the reputation.
    character->identity.pk_level = in.u8();
    if (!m_world.characters.IsHero(*character) || !m_use.IsLocked(SkillClass::Other)) return;
    m_use.EndCharge(SkillClass::Other);
    SetPace(*character, UsualPace);
    stop_char_effect(m_world, GlowSkill, *character);
}

// The hero changes pace at once. For others the change is queued among their steps, so that it
// comes in its turn.
void Stances::ChangePace(char_type& character, int pace) {
    if (m_world.characters.IsHero(character))
        SetPace(character, pace);
    else
        QueueStep(character, {.kind = MoveStep::Kind::Speed, .argument = pace});
}

void Stances::RecvCharEtcSkill(PacketReader in) {
    const auto id = in.u32();
    const int skill = in.u16(), level = in.u8();
    if (char_type* character = Find(id)) {
        // When a skill ends, the hero keeps the pace if the chosen skill is one that keeps it.
        const bool runsOn =
            m_world.characters.IsHero(*character) && m_use.KeepsPace(m_use.chosen(SkillClass::Other));
        if (skill == 0) {
            if (!runsOn) ChangePace(*character, UsualPace);
            // Skill 0 does not say which glow has ended, so all of them are stopped.
            for (const int glow : Glows) stop_char_effect(m_world, glow, *character);
        } else if (const auto pace = SpeedOfSkill(skill)) {
            ChangePace(*character, *pace);
        } else if (skill == SameGlowSkill || std::ranges::count(Glows, skill) > 0) {
            start_char_effect(m_world, skill, level, *character);
        }
    }
    // Tests the id as it was sent: NoCharacter ends the hero's charge, whichever skill the packet
    // names.
    if (id == NoCharacter) m_use.EndCharge(SkillClass::Other);
}

void Stances::RecvCharDefSkill(PacketReader in) {
    constexpr int ended = 255, withVariants = 6000;
    const auto id = in.u32();
    const int skill = in.u16(), level = in.u8();
    int variant = in.u8();
    m_world.log.Print("RECV::P_CHAR_DEF_SKILL user index %d skill serial %d type %d level %d", id, skill,
                      variant, level);
    char_type* character = m_world.characters.find_char_index(id);
    const auto* info = m_world.data.skills.FindSkillInfo(static_cast<std::uint32_t>(skill));
    if (!character || !info || info->effect == -1) return;
    // For these two skills every variant but 0 looks the same: skill 88 with variant 5 shows its
    // effect number plus 1. The number is settled before the level is checked, so that ending
    // removes the same effect that was started.
    if (variant != 0 && skill == 88) variant = 1;
    if (variant != 0 && skill == 89) variant = 42;
    if (info->effect > withVariants) variant = 0;
    if (level == ended)
        m_world.effects.RemoveCharEffect(info->effect + variant, *character);
    else
        m_world.effects.spawn_effect({.effect = info->effect + variant, .on = *character, .level = level});
}
