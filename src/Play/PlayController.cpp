/*
 * Carries out the player's wishes for the hero, frame by frame. The constructor hangs functions on
 * the steps of HeroStep and on places of the frame. play_pick_hover notes who is under the
 * pointer; play_update builds a new HeroFrame and sends it through the steps, which leave findings
 * such as target, hostile and steps in it for one another. What has to last longer than a frame,
 * above all the target, lies in m_plan.
 */
#include "Play/PlayController.h"

#include "Play/HeroAction.h"
#include "Play/HeroPath.h"
#include "Play/Input/InputRouter.h"
#include "Support/Direction.h"

#include <algorithm>

PlayController::PlayController(const PlayServices& services) : PlayServices{services} {
    const auto add = [this](HeroStep step, auto act) { m_hooks.push_back(steps.Add(step, act)); };
    add(HeroStep::HoldMove, [this](auto& frame) { play_hold_move(frame); });
    add(HeroStep::SkillClick, [this](auto& frame) { play_take_skill_click(frame); });
    add(HeroStep::Click, [this](auto&) { play_take_click(); });
    add(HeroStep::FindTarget, [this](auto& frame) { FindTarget(frame); });
    add(HeroStep::Surroundings,
        [this](auto& frame) { play_build_occupancy(frame, world.characters, world.view.camera); });
    add(HeroStep::CheckTarget, play_check_target);
    add(HeroStep::Turn, [this](auto& frame) { play_turn_to_pointer(frame); });
    add(HeroStep::FollowPath, [this](auto& frame) { play_follow_path(frame); });
    add(HeroStep::ActionTarget, [this](auto& frame) { play_action_target(frame); });
    add(HeroStep::PhaseChange, [this](auto& frame) {
        // Needs frame.hostile from play_action_target. The gauge starts anew only when it showed
        // someone else, so it isn't reset in each frame with the same enemy.
        const auto id = frame.target ? frame.target->id() : NoCharacter;
        // An enemy player in a war.
        if (frame.hostile && IsPlayer(id) && cursors.effect() == CursorKind::Person) {
            cursors.PlayEffect(CursorKind::Attack, input.mouse);
            if (world.gauge.id != id) world.gauge = {.id = id};
        }
        play_on_action_change(frame);
    });
    add(HeroStep::Action, [this](auto& frame) { play_hero_action(frame, world, places.reached); });
    add(HeroStep::Camera, [this](auto& frame) { play_update_camera(frame); });
    add(HeroStep::Sounds, [this](auto& frame) { world.sounds.play_char_action_sounds(frame.hero); });
    add(HeroStep::ReportDirection, [this](auto& frame) { ReportDirection(frame); });
    add(HeroStep::Attack, [this](auto& frame) { play_send_attack(frame); });
    add(HeroStep::Exits, [this](auto& frame) { play_check_zone_exit(frame); });

    m_hooks.push_back(
        world.ask.pointer.Add([this] { return m_onSomebody ? CursorKind::Lit : CursorKind::Plain; }));
    m_hooks.push_back(places.move.Add(MovePlace::Picking, [this] { play_pick_hover(); }));
    m_hooks.push_back(places.move.Add(MovePlace::Hero, [this] { play_update(); }));
    m_hooks.push_back(places.move.Add(MovePlace::HeroDone, [this] { play_ki_strike_timer(); }));
    m_hooks.push_back(world.OnArrived.Add([this] { play_reset_targets(); }));
    m_hooks.push_back(world.characters.OnRenumbered.Add([this](std::uint32_t from, std::uint32_t to) {
        for (Aim* aim : {&m_plan.target, &m_hover})
            if (aim->id == from) aim->id = to;
    }));
    m_hooks.push_back(places.reset.Add(ResetPlace::Hero, [this] {
        // Must come first: play_reset_targets carries the old attack target over, and after this
        // there is none to carry.
        m_plan = {};
        play_reset_targets();
    }));
    const auto notNow = [this](const MouseInput&) { return check_target_in_reach(); };
    m_hooks.push_back(places.leftPress.Add(LeftPressPlace::TargetInReach, notNow));
    m_hooks.push_back(places.lockedPress.Add(LockedPressPlace::TargetInReach, notNow));
    m_hooks.push_back(places.rightPress.Add(RightPressPlace::TargetInReach, notNow));
    m_packets.Attach({{228, 0, &PlayController::RecvCharStop}});
}

// No distance is measured, whatever the name says: true means that the hero or the character under
// the pointer is petrified.
bool PlayController::check_target_in_reach() const {
    const char_type* pointed = world.view.pointed;
    return world.hero().effects.Has(State::Petrified) || (pointed && pointed->effects.Has(State::Petrified));
}

// The server has ended the hero's attack.
void PlayController::RecvCharStop(PacketReader in) {
    // A stop for another target is ignored. The second test covers a packet that carries
    // NoCharacter while there is no target, which would otherwise match.
    if (in.u32() != m_plan.target.id || m_plan.target.id == NoCharacter) return;
    m_plan.target.id = NoCharacter;
    if (world.hero().animation.action == Action::Attacking) world.hero().animation.BeginToStand(world.now());
}

void PlayController::play_reset_targets() {
    m_plan = {.attack = {.target = m_plan.attack.target}}; // needed to tell the server when the hero stops
    m_hover = {};
    m_onSomebody = false;
    input.world_click.reset();
    input.world_target.reset();
    input.rhold.reset();
    world.view.pointed = nullptr;
    world.view.stack.clear();
}

void PlayController::play_pick_hover() {
    // Taken before the early return, so that a turn of the wheel made now can't act in a later
    // frame.
    const auto turn = std::exchange(input.step_dir, {});
    m_onSomebody = false;
    if (m_follows) return; // characters on the way don't stop the hero
    const bool points = PointsAtField() && !input.ctrl_shift_mode;
    auto& view = world.view;
    view.pointed = points ? m_picking.play_pick_hover(world.characters, input.mouse, turn) : nullptr;
    view.stack = view.pointed ? m_picking.stack() : std::vector<const char_type*>{};
    // found() tells about the last pick, so it counts only when one was made just now. It includes
    // the hero, so the cursor can light up on him although pointed is null.
    m_onSomebody = points && !input.shift_mode && m_picking.found();
    const char_type* pointed = view.pointed;
    m_hover = pointed ? Aim{pointed->id(), pointed->motion.cur} : Aim{};
}

void PlayController::play_update() {
    const Zone* zone = world.zones.current();
    char_type& hero = world.hero();
    if (!zone || !hero.live()) return;
    // The hero can't enter the last column and the last two rows, even after the server has put the hero there.
    const WalkLimits limits{zone->size().width - 1, zone->size().height + 1};
    if (const Cell inside = limits.Clamp(hero.motion.at); inside != hero.motion.at)
        hero.motion.StandOn(inside);
    // The frame is new each time, so no finding of a step survives it; the plan goes in by
    // reference and does.
    HeroFrame frame{.hero = hero, .plan = m_plan, .zone = *zone, .limits = limits};
    steps.Run(All<HeroStep>, frame);
}

namespace {

// True also for a character who is about to die.
bool IsDead(const char_type& character) {
    return character.animation.action == Action::Dying ||
           std::ranges::count(character.motion.queue, MoveStep::Kind::Death, &MoveStep::kind) > 0;
}

} // namespace

// Turns the remembered id into a pointer for this frame. A target that has gone or died is
// forgotten here, so for later steps a null frame.target and NoCharacter in the plan go together.
void PlayController::FindTarget(HeroFrame& frame) {
    if (m_plan.target.id != NoCharacter) frame.target = world.characters.find_char_index(m_plan.target.id);
    if (frame.target && IsDead(*frame.target)) frame.target = nullptr;
    if (!frame.target) m_plan.target.id = NoCharacter;
}

void PlayController::play_follow_path(HeroFrame& frame) {
    auto& hero = frame.hero;
    if (!hero.motion.TakeMove(world.now())) return;
    if (hero.animation.action == Action::Dying || hero.animation.phase == Phase::Dead) {
        m_plan.LosePath();
        m_plan.wish.reset();
        return;
    }
    if (!frame.onlyTurns) PlanPath(frame);
    StopWhenNearEnough(frame);
    if (world.now() >= input.no_step_before)
        if (const auto next = TakeNextCell(frame)) Step(frame, *next);
    // Has to be noted before the position is advanced: play_update_camera draws the hero between
    // this place and the new one.
    m_before = hero.motion.place();
    m_plan.settling = update_char_move_offset(hero, frame.limits);
}

void PlayController::Step(HeroFrame& frame, Cell to) {
    auto& hero = frame.hero;
    hero.motion.target = to;
    // motion.at is still the cell that the hero leaves, so the direction and the packet below lead
    // from the old cell to the new one.
    hero.animation.dir = GetDirection8(hero.motion.at, to);
    frame.steps = true;
    world.CountStep();
    m_plan.attack.means = HeroPlan::Means::None;
    close_windows_on_step();
    travel.SendOcharMove(hero.motion.at, to, hero.animation.dir);
}

// Closes windows that belong to the place that the hero leaves.
void PlayController::close_windows_on_step() {
    places.transients.Run(TransientStretch::OfHero);
    places.transients.Run(TransientPlace::UnionPanels);
    ui.windows.Close(ClosedByStep);
    CloseUnionHouse(places.transients, input, world.now());
}

// Whether the target is hostile: monsters always, others depending on the rules.
void PlayController::play_action_target(HeroFrame& frame) {
    if (!frame.target) return;
    const auto id = frame.target->id();
    constexpr int untouchable = 6;
    constexpr std::uint32_t challenged = 0x80000000, atWar = 0x40000000;
    if (IsGroundItem(id) || IsNpc(id)) return;
    if (IsMonster(id)) {
        frame.hostile = frame.target->role.special_state != untouchable;
        return;
    }
    // With only the challenged bit set, a character is hostile when the player insists.
    // 0xC0000000, with the war bit as well, is hostile without that, and 0 only in a duel, for
    // which the player must insist and both must stand where duels are allowed.
    const auto mark = frame.target->identity.attack_mode;
    const bool consents = (mark & (challenged | atWar)) == challenged;
    const bool duels = frame.plan.insists && world.zones.AllowsDuels(frame.hero.motion.at) &&
                       world.zones.AllowsDuels(frame.target->motion.at);
    frame.hostile = duels || (consents ? frame.plan.insists : mark != 0);
}

void PlayController::play_on_action_change(HeroFrame& frame) {
    const auto& look = frame.hero.animation;
    // The rest runs only in the frame in which the phase changes. strolls is used up by any such
    // change, even one that ends no fight.
    const int before = std::exchange(m_phase, look.phase);
    if (before == look.phase) return;
    const bool strolls = std::exchange(m_plan.strolls, false);
    // The player wants something else than to fight.
    const bool turnsAway = strolls || ui.windows.IsShown(WindowId::Shop);
    // Going idle from Fighting or BlowBegun is enough to end the attack; from AfterBlow it ends
    // only when the player turns away.
    const bool stops =
        look.phase == Phase::Idle && (before == Phase::Fighting || before == Phase::BlowBegun ||
                                      (before == Phase::AfterBlow && turnsAway));
    if (stops) attack.SendCharAttackNpc(m_plan.attack.target, AttackUse::Stop);
    // A petrified character can't be hit.
    const char_type* target = world.characters.find_char_index_mask28(m_plan.attack.target);
    if (target && target->effects.Has(State::Petrified))
        attack.SendCharAttackNpc(m_plan.attack.target, AttackUse::Stop);
}

void PlayController::play_send_attack(HeroFrame& frame) {
    const auto& order = m_plan.attack;
    if (frame.attacks == HeroPlan::Means::Blow)
        attack.SendCharAttackNpc(order.target, order.player ? AttackUse::Player : AttackUse::Monster);
}

void PlayController::play_update_camera(HeroFrame& frame) {
    char_type& hero = frame.hero;
    const auto& motion = hero.motion;
    // The hero is drawn between the positions before and after the last move.
    const PointF at = motion.place();
    // An interval of 0 counts as 1, which avoids a division by zero. 10 ms into an interval of 40
    // the part is 0.25, so between x = 100 and 108 the hero is drawn at 102; after the interval he
    // stays at the end.
    const float part = std::min(1.f, static_cast<float>(world.now() - motion.moved) /
                                         static_cast<float>(std::max<Milliseconds>(motion.interval, 1)));
    const PointF drawn = m_before + (at - m_before) * part;
    const Point place{static_cast<int>(drawn.x), static_cast<int>(drawn.y)};
    const Point before = std::exchange(world.view.camera, CameraOn(place, frame.limits));
    // When the camera moves 3 to the right, the anchor moves 3 to the left, so a cursor effect
    // stays on its spot in the world.
    cursors.move_effect_anchor(before - world.view.camera);
    world.characters.PlaceOnScreen(hero, place - hero.anchor - world.view.camera);
}

// While the hero walks, each step already tells the direction.
void PlayController::ReportDirection(HeroFrame& frame) {
    const int direction = frame.hero.animation.dir;
    // A step doesn't touch m_reported. After a walk the direction is therefore sent if it differs
    // from the last one reported here.
    if (frame.steps || frame.hero.motion.moving() || direction == m_reported) return;
    m_reported = direction;
    travel.SendOcharDir(direction);
}

void PlayController::play_check_zone_exit(HeroFrame& frame) {
    const Cell at = frame.hero.motion.at;
    const auto mark = frame.zone.AreaOf(at);
    // m_exit takes the new mark in each frame, so the request goes out once on entering an area
    // and not while the hero stands in it. Stepping off, to mark 0, makes the same exit work
    // again.
    if (std::exchange(m_exit, mark) == mark || mark == 0) return;
    if (std::ranges::count(frame.zone.info().exits, std::uint32_t{mark}) > 0)
        travel.SendCharMoveZone(at, frame.zone.number());
}

void PlayController::play_ki_strike_timer() {
    constexpr Milliseconds interval = 600'000;
    constexpr std::uint32_t enough = 100'000;
    if (!m_kiStrike) m_kiStrike = world.now();
    // The first call only starts the clock of ten minutes. A full ki_strike returns without
    // restarting it, so when the value falls below 100000 after the interval has passed, the next
    // call sends at once.
    if (world.now() < *m_kiStrike + interval || world.own.ki_strike >= enough) return;
    m_kiStrike = world.now();
    world.log.Write("SEND::P_KI_STRIKE");
    net.game().Send({112, 0});
}
