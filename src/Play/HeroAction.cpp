#include "Play/HeroAction.h"

#include "Play/HeroPath.h"
#include "Support/Direction.h"
#include "World/OtherCharacters.h"

using Animation = char_type::Animation;

namespace {

void Stand(Animation& look, Milliseconds now) {
    if (look.action != Action::Standing) look.BeginToStand(now);
}

void Walk(HeroFrame& frame, World& world) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    Cell way = hero.motion.sign;
    if (frame.plan.settling.x) way.x = -way.x;
    if (frame.plan.settling.y) way.y = -way.y;
    look.dir = GetDirection8({}, way);
    const int walks = WalkingAction(hero.motion.speed);
    if (look.action == walks) return;
    look.Begin(walks, Animation::Walk, world.now());
    world.animator.update_char_attack_count(hero);
    world.characters.clear_char_link(hero.id());
}

void Die(char_type& hero, World& world) {
    if (hero.animation.action == Action::Dying) return;
    hero.animation.Begin(Action::Dying, Animation::Death, world.now());
    hero.animation.frame_flag = 1;
    world.animator.update_char_attack_count(hero);
}

ReachedPlace PlaceOf(std::uint32_t id) {
    if (IsLocalObject(id)) return ReachedPlace::Object;
    if (IsGroundItem(id)) return ReachedPlace::Item;
    if (IsMonster(id)) return ReachedPlace::Monster;
    return IsNpc(id) ? ReachedPlace::Npc : ReachedPlace::Player;
}

// He waits where he can't get any nearer.
void GoForTarget(HeroFrame& frame, World& world, ReachedPlaces& reached) {
    auto& look = frame.hero.animation;
    if (frame.target) {
        if (!ReachesTarget(frame)) return Stand(look, world.now());
        look.dir = UpdateDirection8(look.dir, frame.hero.motion.cur, frame.plan.target.cell);
        reached.Run(PlaceOf(frame.target->id()), *frame.target);
    }
    if (look.phase != Phase::Fighting) return; // it has given him something to do
    look.phase = Phase::Idle;
    Stand(look, world.now());
}

} // namespace

void play_hero_action(HeroFrame& frame, World& world, ReachedPlaces& reached) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    if (look.phase == Phase::Dead || look.action == Action::Dying) return Die(hero, world);
    if (look.phase != Phase::BlowBegun && hero.motion.moving()) return Walk(frame, world);

    const bool overWith = look.frame >= world.animator.find_ani_index(hero);
    if (look.action == Action::Flinching) {
        if (overWith) world.animator.Recover(hero);
    } else if (look.phase == Phase::Gesture) {
        if (!overWith || look.action == Action::Standing) return;
        look.phase = Phase::Idle;
        Stand(look, world.now());
    } else if (look.phase == Phase::Fighting) {
        GoForTarget(frame, world, reached);
    } else if (look.phase == Phase::AfterBlow) {
        if (look.frame == 0) look.phase = Phase::Idle;
    } else if (look.phase == Phase::Idle && look.action != Action::Resting &&
               look.action != Action::Working) {
        Stand(look, world.now());
    }
}
