#include "Play/PlayController.h"

#include "Interface/EffectCursor.h"
#include "Support/Direction.h"

#include <algorithm>

PlayController::PlayController(const PlayServices& services) : PlayServices{services} {
    constexpr std::pair<HeroStep, void (PlayController::*)(HeroFrame&)> Own[] = {
        {HeroStep::HoldMove, &PlayController::play_hold_move},
        {HeroStep::SkillClick, &PlayController::play_take_skill_click},
        {HeroStep::Click, &PlayController::play_take_click},
        {HeroStep::FindTarget, &PlayController::FindTarget},
        {HeroStep::Surroundings, &PlayController::play_build_occupancy},
        {HeroStep::CheckTarget, &PlayController::play_check_target},
        {HeroStep::Turn, &PlayController::play_turn_to_pointer},
        {HeroStep::FollowPath, &PlayController::play_follow_path},
        {HeroStep::PhaseChange, &PlayController::play_on_action_change},
        {HeroStep::Action, &PlayController::play_hero_action},
        {HeroStep::Camera, &PlayController::play_update_camera},
        {HeroStep::Sounds, &PlayController::PlaySounds},
        {HeroStep::ReportDirection, &PlayController::ReportDirection},
        {HeroStep::Exits, &PlayController::play_check_zone_exit},
    };
    for (const auto& [step, act] : Own)
        m_hooks.push_back(steps.Add(step, [this, act](HeroFrame& frame) { (this->*act)(frame); }));
    m_hooks.push_back(places.move.Add(MovePlace::Picking, [this] { play_pick_hover(); }));
    m_hooks.push_back(places.move.Add(MovePlace::Hero, [this] { play_update(); }));
    m_hooks.push_back(places.move.Add(MovePlace::HeroDone, [this] { play_ki_strike_timer(); }));
    m_hooks.push_back(places.reset.Add(ResetPlace::Hero, [this] { play_reset_targets(); }));
}

void PlayController::play_reset_targets() {
    m_hover = m_target = {};
    m_wish.reset();
    input.world_click.reset();
    input.world_target.reset();
    LosePath();
    world.view.pointed = nullptr;
    world.view.stack.clear();
}

void PlayController::play_pick_hover() {
    const auto turn = std::exchange(input.step_dir, {});
    if (m_follows) return; // nobody whom he passes stops him
    const bool points = PointsAtField() && !input.ctrl_shift_mode;
    auto& view = world.view;
    view.pointed = points ? m_picking.play_pick_hover(world.characters, input.mouse, turn) : nullptr;
    view.stack = view.pointed ? m_picking.stack() : std::vector<const char_type*>{};
    const char_type* pointed = view.pointed;
    m_hover = pointed ? Aim{pointed->id(), pointed->motion.cur} : Aim{};
}

void PlayController::play_update() {
    const Zone* zone = world.zones.current();
    char_type& hero = world.hero();
    if (!zone || !hero.live()) return;
    HeroFrame frame{.hero = hero, .zone = *zone, .limits = {zone->size().width - 1, zone->size().height + 1}};
    steps.Run(HeroStep::HoldMove, HeroStep::Exits, frame);
}

void PlayController::play_hold_move(HeroFrame& frame) {
    constexpr Milliseconds Patience = 500;
    const auto now = world.now();
    if (!input.lbutton_held) {
        m_pressed = now;
        if (std::exchange(m_follows, false)) {
            m_wish.reset();
            LosePath();
            cursors.follow = false;
        }
        return;
    }
    if (!m_follows && now >= m_pressed + Patience) {
        m_pressed = now;
        m_follows = PointsAtField() && !holdsItem() && !works() && !input.shift_mode &&
                    m_hover.id == NoCharacter && m_target.id == NoCharacter &&
                    frame.hero.animation.phase != Phase::Fighting;
    }
    cursors.follow = m_follows;
    if (m_follows && cursors.effect() != CursorKind::Follow)
        cursors.PlayEffect(CursorKind::Follow, input.mouse);
    const Point hero = frame.hero.screen();
    if (!m_follows || input.mouse == hero) return;
    constexpr int Ahead = 3; // cells
    const Point way = GetDirectionOffset(GetDirectionToPoint(hero, input.mouse));
    m_wish = hero + world.view.camera + CellOrigin({Ahead * way.x, Ahead * way.y});
    m_target = {};
}

// With nobody to use a skill on it is a click like any other.
void PlayController::play_take_skill_click(HeroFrame& frame) {
    const auto click = std::exchange(input.rhold, {});
    if (!click || skills.charging || frame.hero.animation.action == Action::Dying) return;
    const auto id = m_hover.id;
    const bool somebody = id != NoCharacter;
    HeroSkills asked;
    if (somebody && !IsNpc(id) && !IsGroundItem(id)) asked.attack = skills.attack;
    if (somebody && !input.key_ctrl && IsPlayer(id)) asked.support = skills.support;
    if (!skills.attack.ready && !(asked.support.ready && asked.support.range > 1)) return;
    TakeWish(*click);
    m_asked = asked;
}

void PlayController::play_take_click(HeroFrame&) {
    if (const auto click = std::exchange(input.world_target, {}); click && !m_follows) TakeWish(*click);
}

void PlayController::TakeWish(Point click) {
    m_wish = click + world.view.camera;
    m_target = m_hover;
    m_asked = {};
    const char_type* clicked = world.view.pointed;
    choose_effect_cursor(click, clicked);
    if (clicked && clicked->target.no_target) m_target.id = NoCharacter;
}

// The mark that the click leaves behind. Whom he may attack shows how he is.
void PlayController::choose_effect_cursor(Point at, const char_type* clicked) {
    ClickedObject object;
    if (clicked)
        object = {.id = clicked->id(),
                  .record = ClickedObject::Record{.action = clicked->animation.action,
                                                  .kind = clicked->target.special_state,
                                                  .type = static_cast<int>(clicked->identity.proto)}};
    const int kind =
        EffectCursor(object, {.id = world.own.user_id, .turns = input.shift_mode}, {}, cursors.effect());
    cursors.PlayEffect(kind, at);
    if (kind != CursorKind::Attack)
        world.gauge.known = false;
    else if (world.gauge.id != object.id)
        world.gauge = {.id = object.id};
}

void PlayController::FindTarget(HeroFrame& frame) {
    if (m_target.id != NoCharacter) frame.target = world.characters.find_char_index(m_target.id);
    if (!frame.target) m_target.id = NoCharacter;
}

// The way to somebody who moves is found anew all the time.
void PlayController::play_check_target(HeroFrame& frame) {
    const auto& hero = frame.hero;
    if (hero.animation.phase != Phase::Fighting || !frame.target) return;
    const auto& other = frame.target->motion;
    const bool between = hero.motion.pixels() != Point{};
    frame.chases =
        m_wish || other.moving() || !other.queue.empty() || !between || char_occupies(*frame.target, hero);
    if (frame.chases && !m_wish) m_target.cell = other.cur;
}

void PlayController::play_turn_to_pointer(HeroFrame& frame) {
    if (input.shift_mode) {
        m_target.id = NoCharacter;
        frame.target = nullptr;
        frame.chases = false;
        const bool holds = input.world_click && PointsAtField() && !holdsItem();
        if (m_wish || holds) frame.hero.animation.dir = GetDirectionToPoint(frame.hero.screen(), input.mouse);
    }
    if (!m_wish || (!input.shift_mode && !input.alt_mode)) return;
    m_wish.reset();
    frame.onlyTurns = true;
}

void PlayController::play_update_camera(HeroFrame& frame) {
    char_type& hero = frame.hero;
    const auto& motion = hero.motion;
    // He is drawn on his way from where his last move began.
    const PointF at = motion.place();
    const float part = std::min(1.f, static_cast<float>(world.now() - motion.moved) /
                                         static_cast<float>(std::max<Milliseconds>(motion.interval, 1)));
    const PointF drawn = m_before + (at - m_before) * part;
    const Point place{static_cast<int>(drawn.x), static_cast<int>(drawn.y)};
    const Point before = std::exchange(world.view.camera, CameraOn(place, frame.limits));
    cursors.move_effect_anchor(before - world.view.camera);
    world.characters.PlaceOnScreen(hero, place - hero.anchor - world.view.camera);
}

void PlayController::PlaySounds(HeroFrame& frame) { world.sounds.play_char_action_sounds(frame.hero); }

// A step tells the server his direction, too.
void PlayController::ReportDirection(HeroFrame& frame) {
    const int direction = frame.hero.animation.dir;
    if (frame.steps || frame.hero.motion.moving() || direction == m_reported) return;
    m_reported = direction;
    travel.SendOcharDir(direction);
}

void PlayController::play_check_zone_exit(HeroFrame& frame) {
    const Cell at = frame.hero.motion.at;
    const auto mark = frame.zone.AreaOf(at);
    if (std::exchange(m_exit, mark) == mark || mark == 0) return;
    if (std::ranges::count(frame.zone.info().exits, std::uint32_t{mark}) > 0)
        travel.SendCharMoveZone(at, frame.zone.number());
}

void PlayController::play_ki_strike_timer() {
    constexpr Milliseconds Interval = 600'000;
    constexpr std::uint32_t Enough = 100'000;
    if (!m_kiStrike) m_kiStrike = world.now();
    if (world.now() < *m_kiStrike + Interval || world.own.ki_strike >= Enough) return;
    m_kiStrike = world.now();
    world.log.Write("SEND::P_KI_STRIKE");
    net.game().Send({112, 0});
}
