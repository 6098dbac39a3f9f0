/*
 * Finds the target of a blow and shows what a blow or a revival does to it. TakeBlow only decides
 * about flinching and rest; health is counted separately in LoseHit, and only for the hero.
 */
#include "World/Wounds.h"

#include "World/VisualState.h"

char_type* find_attack_party(CharacterTable& characters, int kind, std::uint32_t id) {
    if (kind == 1) return characters.FindNpc(id);
    if (kind == 2) return characters.find_char_index_mask29(PlainId(id) | LocalObjectBit);
    return characters.find_char_index(id);
}

void TakeBlow(World& world, char_type& target, std::uint32_t damage) {
    const auto& look = target.animation;
    if (look.action == Action::Dying || look.phase == Phase::Dead) return; // the character has already died
    if (target.role.boss_kind == 1) return;                                // bosses don't flinch
    const bool known = world.gauge.known && world.gauge.id == target.id();
    // Only the character on the gauge has a known maximum; for others the hero's own serves as the
    // scale for the damage.
    const auto whole = known ? world.gauge.max_hit : world.own.max_hit;
    const auto value = [](std::uint32_t number) { return static_cast<int>(std::min(number, 0x7FFFFFFFu)); };
    if (roll_char_hit_reaction(target, value(damage), value(whole), world.random))
        world.animator.set_char_hit_action(target);
    world.animator.end_char_action7(target);
}

void RiseAgain(char_type& character, Milliseconds now) {
    // The server may revive somebody whose death isn't shown yet.
    std::erase_if(character.motion.queue,
                  [](const MoveStep& step) { return step.kind == MoveStep::Kind::Death; });
    character.animation.BeginToStand(now);
    character.animation.phase = Phase::Idle;
    if (character.fade.gone() || character.fade.running()) character.fade.In();
}

void LoseHit(World& world, std::uint32_t damage) {
    // Health is unsigned: a blow of 50 on 30 takes 30 and leaves 0 instead of wrapping round.
    world.own.hit -= std::min(damage, world.own.hit);
    world.OnHealth();
}
