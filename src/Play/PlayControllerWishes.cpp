// Reads what the player wants from the mouse.

#include "Play/EffectCursor.h"
#include "Play/PlayController.h"
#include "Support/Direction.h"

// While the button is up, m_pressed is renewed on each call, so the wait runs from the last call
// before the press. Letting go after following drops the wish and the path, so the hero doesn't
// walk on to the last point ahead.
void PlayController::play_hold_move(HeroFrame& frame) {
    constexpr Milliseconds patience = 500;
    const auto now = world.now();
    const bool holds = holdsItem() || ui.routing.input.hold() == ButtonInput::Hold::Mouse;
    // Sticks for the rest of the press: dropping an item while the button is still down doesn't
    // turn that same press into following.
    m_hasHeld = input.lbutton_held && (m_hasHeld || holds);
    if (!input.lbutton_held) {
        m_pressed = now;
        if (std::exchange(m_follows, false)) {
            m_plan.wish.reset();
            m_plan.LosePath();
            cursors.follow = false;
        }
        return;
    }
    // A failed test restarts the wait. Pressed at 1000, the button is tested from 1500 on, and
    // after a refusal not before 2000. Once true, m_follows lasts until the release, wherever the
    // pointer goes.
    if (!m_follows && now >= m_pressed + patience) {
        m_pressed = now;
        m_follows = PointsAtField() && !m_hasHeld && !world.ask.worksAtTrade() && !input.shift_mode &&
                    m_hover.id == NoCharacter && m_plan.target.id == NoCharacter &&
                    frame.hero.animation.phase != Phase::Fighting;
    }
    cursors.follow = m_follows;
    if (m_follows && cursors.effect() != CursorKind::Follow)
        cursors.PlayEffect(CursorKind::Follow, input.mouse);
    const Point hero = frame.hero.screen();
    // With the pointer exactly on the hero there is no direction to take, so the previous wish
    // stays.
    if (!m_follows || input.mouse == hero) return;
    constexpr int ahead = 3; // in cells
    const Cell way = StepTowards(GetDirectionToPoint(hero, input.mouse));
    // Adding the camera turns screen pixels into zone pixels. The goal moves along with the hero,
    // three cells ahead in the pointer's direction, and the empty aim keeps him from chasing
    // anybody.
    m_plan.wish = hero + world.view.camera + CellOrigin({ahead * way.x, ahead * way.y});
    m_plan.Give({});
}

// Whether the hero would attack the character under the pointer.
bool PlayController::IsHostile(const HeroFrame& frame) {
    // The hovered character is put into a plan of its own and run through the ActionTarget step,
    // which decides about real targets too. The answer comes back in the trial frame, and m_plan
    // isn't handed over.
    HeroPlan plan{.target = m_hover, .insists = input.attack_allowed};
    HeroFrame trial{.hero = frame.hero,
                    .plan = plan,
                    .zone = frame.zone,
                    .limits = frame.limits,
                    .target = world.characters.find_char_index(m_hover.id)};
    steps.Run(HeroStep::ActionTarget, trial);
    return trial.hostile;
}

// Without a target for a skill, the right click counts as a normal one. On a player who can't be attacked it only
// opens the menu, which the hero's first step would close.
void PlayController::play_take_skill_click(HeroFrame& frame) {
    // The click is taken out before the tests, so one made while charging or dying is lost, not
    // kept for later.
    const auto click = std::exchange(input.rhold, {});
    if (!click || skills.charging || frame.hero.animation.action == Action::Dying) return;
    const auto id = m_hover.id;
    const bool somebody = id != NoCharacter;
    // IsHostile runs the step's handlers, so it stands last and is asked only about players.
    const bool attacks = skills.attack.ready && (!somebody || !IsPlayer(id) || IsHostile(frame));
    HeroSkills asked;
    if (attacks && somebody && !IsNpc(id) && !IsGroundItem(id)) asked.attack = skills.attack;
    if (somebody && !input.key_ctrl && IsPlayer(id)) asked.support = skills.support;
    const auto reaches = [](const HeroSkills::Skill& skill) { return skill.ready && skill.range > 1; };
    // A ready skill with range 5 gives Blow, one with range 1 gives Skill. A player who isn't
    // hostile can thus be reached only by a support skill with a range above 1.
    const bool fromAfar = reaches(asked.attack) || reaches(asked.support);
    if (!attacks && !fromAfar) return;
    TakeWish(*click, fromAfar ? HeroPlan::Means::Blow : HeroPlan::Means::Skill);
    m_plan.asked = asked;
    // TakeWish clears this only outside a fight; here it must go in a fight too.
    m_plan.attack.means = HeroPlan::Means::None; // each of these clicks uses the skill once
}

void PlayController::play_take_click() {
    // The click is used up even while the hero follows the pointer, so it can't fire after the
    // release.
    if (const auto click = std::exchange(input.world_target, {}); click && !m_follows)
        TakeWish(*click, HeroPlan::Means::Blow);
}

namespace {

// Some bosses only train with players of their own rank.
bool RefusesToTrain(const char_type& boss, int rank) {
    constexpr int forAllBelow = 11;
    const int grade = boss.role.training_grade;
    if (grade == 0) return false;
    // With grade 5, kind 11 turns away ranks from 6 up, and other kinds turn away all but rank 5.
    // Grade 0 refuses nobody.
    return boss.role.boss_kind == forAllBelow ? rank > grade : rank != grade;
}

} // namespace

// m_plan.insists must be set before choose_effect_cursor, which reads it. A refused target loses
// only its id, at the end: the wish stays, and the mark is still chosen for the character clicked.
void PlayController::TakeWish(Point click, HeroPlan::Means means) {
    m_plan.wish = click + world.view.camera;
    m_plan.Give(m_hover);
    m_plan.means = means;
    m_plan.insists = input.attack_allowed;
    if (world.hero().animation.phase != Phase::Fighting) m_plan.attack.means = HeroPlan::Means::None;
    const char_type* clicked = world.view.pointed;
    choose_effect_cursor(click, clicked);
    if (clicked && (clicked->role.no_target || RefusesToTrain(*clicked, world.own.fame_rank)))
        m_plan.target.id = NoCharacter;
}

// Shows the mark where the player has clicked. A target that can be attacked also gets its health bar.
void PlayController::choose_effect_cursor(Point at, const char_type* clicked) {
    ClickedObject object;
    if (clicked)
        object = {.id = clicked->id(),
                  .record = ClickedObject::Record{.action = clicked->animation.action,
                                                  .kind = clicked->role.special_state,
                                                  .type = static_cast<int>(clicked->identity.proto)}};
    const ClickingHero hero{
        .id = world.own.user_id, .turns = input.shift_mode, .war = world.hero().identity.war()};
    const int kind = EffectCursor(object, hero, {.mode = m_plan.insists ? 1 : 0}, cursors.effect());
    cursors.PlayEffect(kind, at);
    // A mark other than Attack makes the gauge unknown. Attacking the same character again keeps
    // what the gauge holds; a new one starts with just its id.
    if (kind != CursorKind::Attack)
        world.gauge.known = false;
    else if (world.gauge.id != object.id)
        world.gauge = {.id = object.id};
}

// Shift drops the target from both plan and frame, then faces the pointer. The wish must be read
// for that before it is cleared below. With Alt alone the target stays and no direction is set
// here; either key turns the wish into onlyTurns.
void PlayController::play_turn_to_pointer(HeroFrame& frame) {
    if (input.shift_mode) {
        m_plan.target.id = NoCharacter;
        frame.target = nullptr;
        frame.chases = false;
        const bool holds = input.world_click && PointsAtField() && !holdsItem();
        if (m_plan.wish || holds)
            frame.hero.animation.dir = GetDirectionToPoint(frame.hero.screen(), input.mouse);
    }
    if (!m_plan.wish || (!input.shift_mode && !input.alt_mode)) return;
    m_plan.wish.reset();
    frame.onlyTurns = true;
}
