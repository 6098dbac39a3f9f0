/*
 * Plays the orders that wait in each character's queue. In a frame a character first walks on,
 * then takes at most one order that is due, is placed on the screen, and at last gets the
 * animation that fits its movement and phase. Walking comes first because an order is taken only
 * after the character has arrived. A false from TakeStep goes up through update_other_char to
 * update_other_chars, which then resets the character.
 */
#include "World/OtherCharacters.h"

#include "Support/Direction.h"
#include "World/Movement.h"
#include "World/VisualState.h"
#include "World/Wounds.h"

using Animation = char_type::Animation;

namespace {

// The ruins of most buildings stay on the map.
bool IsRuin(const char_type& character) {
    // Objects with these three numbers fade and leave after their death like other characters.
    const auto pos = character.identity.pos;
    return IsLocalObject(character.id()) && pos != 23 && pos != 24 && pos != 26;
}

} // namespace

void QueueStep(char_type& character, const MoveStep& step) {
    if (character.animation.action != Action::Dying) character.motion.Queue(step);
}

int WalkingAction(int speed) {
    // Tested from the top: 9 and more is Dashing, 4 to 8 Walking, 2 and 3 Running, and anything
    // lower Rushing.
    if (speed >= 9) return Action::Dashing;
    if (speed >= 4) return Action::Walking;
    return speed >= 2 ? Action::Running : Action::Rushing;
}

void OtherCharacters::update_other_chars() {
    const auto now = m_world.now();
    for (char_type& character : m_world.characters.others())
        if (!update_other_char(character)) m_world.characters.reset_char(character);
    for (char_type& character : m_world.characters.all()) {
        update_char_fade(character.fade, character.icon ? 32 : 8, now);
        update_status_tint(character);
    }
}

bool OtherCharacters::update_other_char(char_type& character) {
    m_world.sounds.play_char_action_sounds(character);

    Walk(character);
    const auto& look = character.animation;
    // Whoever has faded out leaves, but local objects stay.
    if (character.fade.gone() && !IsLocalObject(character.id())) return false;
    const bool dies = look.action == Action::Dying;
    // The dying take no more steps, so orders still in their queue aren't played.
    if (!dies && !TakeStep(character)) return false;
    if (dies && !IsRuin(character)) {
        const int lies = m_world.animator.find_ani_index_X8(character);
        if (look.frame_tick > lies) return false;
        // The fade begins ten ticks before the end. If lies is 60, it starts at tick 50 and the
        // character leaves after tick 60. The counter is checked so that a fade under way isn't
        // started again.
        if (look.frame_tick + 10 >= lies && character.fade.counter == 0) character.fade.Out();
    }

    // Has to follow Walk and TakeStep, which change the motion that both the place and the glide
    // are computed from.
    m_world.characters.PlaceOnScreen(character, place_char_on_screen(character, m_world.view.camera) +
                                                    Glide(character.motion, m_world.now()));
    if (!IsGroundItem(character.id())) Act(character);
    return true;
}

bool OtherCharacters::TakeStep(char_type& character) {
    auto& motion = character.motion;
    auto& look = character.animation;
    const auto now = m_world.now();
    // Orders are taken strictly from the front: one that is due still waits behind an earlier one
    // that isn't, and all wait until the last move has arrived.
    if (motion.queue.empty() || !motion.arrived() || now < motion.queue.front().due) return true;
    // A copy, because the erase in the next line ends the life of the element.
    const MoveStep step = motion.queue.front();
    motion.queue.erase(motion.queue.begin());

    switch (step.kind) {
    case MoveStep::Kind::Move:
        // Someone at rest starts the clock now and makes the first step a full interval later.
        // Someone still moving keeps the clock, so that moves in a row join without a stop.
        if (!motion.moving()) motion.moved = now;
        motion.target = step.to;
        look.dir = step.argument;
        look.phase = Phase::Idle;
        break;
    case MoveStep::Kind::Turn:
        look.dir = step.argument;
        break;
    case MoveStep::Kind::Speed:
        motion.base_speed = step.argument;
        break;
    case MoveStep::Kind::Attack:
        look.dir = step.argument;
        // A blow that hasn't reached its last frame keeps its kind; a new one is chosen only after
        // that.
        if (look.frame >= m_world.animator.find_ani_index(character)) m_world.animator.ChooseBlow(character);
        look.Begin(Action::Attacking, AttackTimer(character), now);
        look.phase = Phase::Fighting;
        break;
    case MoveStep::Kind::Hit:
        m_world.animator.set_char_hit_action(character);
        m_world.animator.end_char_action7(character);
        break;
    case MoveStep::Kind::Death:
        look.Begin(Action::Dying, Animation::Death, now);
        look.frame_flag = 1;
        look.phase = Phase::Dead;
        break;
    case MoveStep::Kind::Work:
        look.Begin(Action::Working, Animation::Stand, now);
        look.phase = Phase::AtWork;
        break;
    case MoveStep::Kind::Gesture:
        look.Begin(Action::Attacking, Animation::Attack, now);
        look.phase = Phase::Gesture;
        break;
    case MoveStep::Kind::Vanish:
        return false;
    }
    return true;
}

// Characters start slowly. When orders pile up they move at the hero's speed until they rest: a bit slower
// while no order waits, which avoids short stops, and faster the more orders wait.
Milliseconds OtherCharacters::Pace(const char_type::Motion& motion) {
    constexpr Milliseconds leisure = 100, haste = 30;
    const auto waiting = motion.queue.size();
    const bool rests = motion.arrived() && !motion.moving();
    // The interval itself remembers the pace. Two waiting orders end the leisure, and it returns
    // only when the character rests with fewer than two.
    if (waiting < 2 && (rests || motion.interval == leisure)) return leisure;
    if (waiting == 0) return haste + 3;
    // One or two waiting orders give 120 / 4 = 30, four give 20 and ten give 10. From 119 on the
    // division gives 0, and with an interval of 0 the loop in Walk would not advance.
    return std::max<Milliseconds>(4 * haste / (std::max<std::size_t>(waiting, 2) + 2), 1);
}

void OtherCharacters::Walk(char_type& character) {
    constexpr Milliseconds longPause = 200; // longer pauses aren't made up for
    auto& motion = character.motion;
    const auto now = m_world.now();
    if (const auto pace = Pace(motion); pace != motion.interval) {
        // Keeps the share of the step already made. When 50 of 100 have passed and the pace
        // becomes 30, 15 count as passed; without this the character would jump.
        if (!motion.arrived()) motion.moved = now - (now - motion.moved) * pace / motion.interval;
        motion.interval = pace; // goes on from where the character is drawn
    }
    // After such a pause the loop below runs exactly once, instead of making all the missed steps
    // in one frame.
    if (now > motion.moved + longPause) motion.moved = now - motion.interval;
    bool moves = false;
    // Several steps can fall into one frame: with an interval of 30 and 70 passed, two are made
    // and 10 are left for the next frame.
    while (now >= motion.moved + motion.interval) {
        motion.moved += motion.interval;
        update_char_move_offset(character);
        moves = true;
        if (motion.arrived()) break; // the next step follows
    }
    if (moves && motion.moving() && !IsGroundItem(character.id()))
        character.animation.dir = GetDirection8({}, motion.sign);
}

void OtherCharacters::Act(char_type& character) {
    auto& look = character.animation;
    const auto& motion = character.motion;
    const auto now = m_world.now();
    if (look.action == Action::Dying) return;
    const bool overWith = look.frame == m_world.animator.find_ani_index(character);
    if (IsLocalObject(character.id())) {
        if (look.action == Action::Flinching && overWith) look.BeginToStand(now);
        return;
    }

    // Movement is checked before the phases, so it breaks off a flinch, a gesture or a blow.
    if (motion.moving()) {
        const int walks = WalkingAction(motion.speed);
        // Beginning the same action again each frame would hold the animation at its start.
        if (look.action == walks) return;
        look.Begin(walks, Animation::Walk, now);
        m_world.animator.update_char_attack_count(character);
    } else if (look.action == Action::Flinching) {
        if (!overWith) return;
        if (OnlyShakes(character.role.special_state)) return look.BeginToStand(now);
        m_world.animator.Recover(character);
    } else if (look.phase == Phase::Gesture) {
        if (overWith && look.action != Action::Standing) {
            look.BeginToStand(now);
            look.phase = Phase::Idle;
            m_world.animator.update_char_attack_count(character);
        }
    } else if (look.phase == Phase::Fighting) {
        if (look.action != Action::Attacking)
            look.Begin(Action::Attacking, Animation::Attack, now);
        else if (overWith)
            EndBlow(character);
    } else if (look.phase == Phase::AfterBlow) {
        // A monster's frame can be negative here, set by EndBlow, so this phase lasts until the
        // count has come up to 0.
        if (look.frame == 0) look.phase = Phase::Idle;
    } else if (look.action != Action::Standing && look.action != Action::Resting &&
               look.action != Action::Working) {
        look.BeginToStand(now);
    }
}

// Attacks again as long as there is a target.
void OtherCharacters::EndBlow(char_type& character) {
    constexpr std::uint32_t startAfresh[] = {381, 382, 489, 490}; // pictures of beasts
    auto& look = character.animation;
    if (look.attack_kind == 1 &&
        std::ranges::find(startAfresh, character.identity.pos) != std::end(startAfresh))
        look.frame = 0;
    if (look.attack_kind != 0) return; // the server ends it

    m_world.animator.ChooseBlow(character);
    look.Begin(Action::Attacking, AttackTimer(character), m_world.now());
    const char_type* target = m_world.characters.find_char_index(character.effect_target);
    // Without a living target the blow just begun is the last one: AfterBlow leads to Idle, and
    // from there Act lets the character stand.
    if (character.effect_target == 0 || !target || target->animation.action == Action::Dying)
        look.phase = Phase::AfterBlow;
    // Gives a monster a pause before the blow. With an index of 7 the frame becomes -8 and has to
    // climb to 0 first. The index is asked for after Begin, so it belongs to the new blow.
    if (IsMonster(character.id())) look.frame = -1 - m_world.animator.find_ani_index(character);
}
