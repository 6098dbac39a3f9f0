/*
 * Picks the hero's motion for the current frame from the phase and action that earlier frames left
 * behind. play_hero_action tries death, a due skill and walking first, and looks at the other
 * phases when none of these applies. A fight goes through GoForTarget, which waits, attacks, or
 * hands the target over to the places in reached. Attack sends nothing itself: it leaves its
 * request in frame.attacks and remembers it in plan.attack, so that the next frames don't repeat
 * it.
 */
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
    // An axis that is settling is shown reversed: with a sign of (1, 0) and settling.x set, the
    // hero faces (-1, 0).
    if (frame.plan.settling.x) way.x = -way.x;
    if (frame.plan.settling.y) way.y = -way.y;
    look.dir = GetDirection8({}, way);
    frame.plan.fights = false;
    const int walks = WalkingAction(hero.motion.speed);
    // The direction is set before this check so that the hero can still turn during a walk, while
    // the motion itself is begun once.
    if (look.action == walks) return;
    look.Begin(walks, Animation::Walk, world.now());
    world.animator.update_char_attack_count(hero);
    world.characters.clear_char_link(hero.id());
}

void Die(HeroFrame& frame, World& world) {
    auto& hero = frame.hero;
    frame.plan.fights = false;
    // The hero comes here in each frame while dying, but only the first of them may begin the
    // motion.
    if (hero.animation.action == Action::Dying) return;
    hero.animation.Begin(Action::Dying, Animation::Death, world.now());
    hero.animation.frame_flag = 1;
    world.animator.update_char_attack_count(hero);
}

ReachedPlace PlaceOf(std::uint32_t id) {
    if (IsLocalObject(id)) return ReachedPlace::Object;
    if (IsGroundItem(id)) return ReachedPlace::Item;
    if (IsMonster(id)) return ReachedPlace::Monster;
    // An id of none of these kinds counts as a player.
    return IsNpc(id) ? ReachedPlace::Npc : ReachedPlace::Player;
}

// Shows another blow while the server continues the attack.
void StrikeAgain(char_type& hero, World& world) {
    if (hero.animation.attack_kind != 0) return; // the motion repeats by itself
    world.animator.ChooseBlow(hero);
    hero.animation.Begin(Action::Attacking, AttackTimer(hero), world.now());
}

// An attack is requested once. The server then reports each blow.
void Attack(HeroFrame& frame, World& world) {
    auto& look = frame.hero.animation;
    auto& plan = frame.plan;
    if (look.action != Action::Attacking) {
        look.dir = UpdateDirection8(look.dir, frame.hero.motion.cur, frame.plan.target.cell);
        Stand(look, world.now());
    }
    plan.fights = true;
    const HeroPlan::Attack wanted{
        .target = PlainId(frame.target->id()), .player = !IsMonster(frame.target->id()), .means = plan.means};
    // plan.attack starts without a target, so a first Blow at target 7 differs and is requested.
    // The next frame finds 7 and Blow there and stops. Setting its means back to None makes the
    // same attack count as new.
    if (wanted.target == plan.attack.target && wanted.means == plan.attack.means) return;
    plan.attack = wanted;
    frame.attacks = wanted.means;
}

// The hero waits when there is no way to get nearer.
void GoForTarget(HeroFrame& frame, World& world, ReachedPlaces& reached) {
    auto& look = frame.hero.animation;
    const bool strikes = look.action == Action::Attacking;
    const bool overWith = look.frame >= world.animator.find_ani_index(frame.hero);
    if (strikes && look.attack_kind != 0 && !frame.hostile) return; // work continues until the server ends it
    if (frame.target) {
        if (!ReachesTarget(frame)) {
            // A blow under way is shown to its end before the hero stands. The phase isn't set to
            // Idle here, so the approach can go on in the next frame.
            if (!strikes || overWith) Stand(look, world.now());
            return;
        }
        if (frame.hostile) {
            Attack(frame, world);
            if (strikes && overWith) StrikeAgain(frame.hero, world);
            return;
        }
        look.dir = UpdateDirection8(look.dir, frame.hero.motion.cur, frame.plan.target.cell);
        reached.Run(PlaceOf(frame.target->id()), *frame.target);
    } else if (strikes && !overWith) {
        return; // show the last blow to its end
    }
    if (look.phase != Phase::Fighting) return; // reaching the target has started something new
    look.phase = Phase::Idle;
    frame.plan.fights = false;
    Stand(look, world.now());
}

// Skills have their own motion.
void BeginSkill(HeroFrame& frame, World& world) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    frame.plan.LosePath();
    look.Begin(Action::Attacking, hero.identity.essen_flag >= 1 ? Animation::Skill : Animation::Attack,
               world.now());
    // BlowBegun keeps play_hero_action from walking or fighting until the motion is over and
    // Recover is called.
    look.phase = Phase::BlowBegun;
    if (frame.target) look.dir = UpdateDirection8(look.dir, hero.motion.cur, frame.target->motion.cur);
}

// Ends flinching, and continues the fight if there was one.
void Recover(HeroFrame& frame, World& world) {
    auto& look = frame.hero.animation;
    // Decided before the animator recovers the hero, so that a phase set there can't end the
    // fight.
    const bool goesOn = frame.target && (look.phase == Phase::Fighting || frame.plan.fights);
    world.animator.Recover(frame.hero);
    if (goesOn) look.phase = Phase::Fighting;
}

} // namespace

void play_hero_action(HeroFrame& frame, World& world, ReachedPlaces& reached) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    // Death comes before everything else, so that neither a due blow nor a movement can replace
    // it.
    if (look.phase == Phase::Dead || look.action == Action::Dying) return Die(frame, world);
    if (look.phase == Phase::BlowDue) return BeginSkill(frame, world);
    if (frame.skill == HeroFrame::Strikes) frame.plan.fights = frame.hostile;
    // Movement doesn't cut short a skill that has begun.
    if (look.phase != Phase::BlowBegun && hero.motion.moving()) return Walk(frame, world);

    const bool overWith = look.frame >= world.animator.find_ani_index(hero);
    if (look.phase == Phase::BlowBegun || look.action == Action::Flinching) {
        if (overWith) Recover(frame, world);
    } else if (look.phase == Phase::Gesture) {
        // A gesture that shows the standing action isn't ended here and keeps its phase.
        if (!overWith || look.action == Action::Standing) return;
        look.phase = Phase::Idle;
        Stand(look, world.now());
    } else if (look.phase == Phase::Fighting) {
        GoForTarget(frame, world, reached);
    } else if (look.phase == Phase::AfterBlow) {
        // The phase lasts until the animation is at frame 0.
        if (look.frame == 0) look.phase = Phase::Idle;
    } else if (look.phase == Phase::Idle && look.action != Action::Resting &&
               look.action != Action::Working) {
        Stand(look, world.now());
    }
}
