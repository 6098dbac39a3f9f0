// What the hero is seen doing.

#include "Play/PlayController.h"
#include "Support/Direction.h"
#include "World/OtherCharacters.h"

using Animation = char_type::Animation;

namespace {

enum class Use { Monster = 0, Player = 1, Stop = 2 };

void SendCharAttackNpc(World& world, CFenNetMngr& net, std::uint32_t target, int direction, Use use) {
    if (target == world.own.user_id) return;
    world.log.Print("SEND::P_CHAR_ATTACK_NPC id %d, dir %d, use %d", target, direction,
                    static_cast<int>(use));
    net.current().Send(PacketWriter{22, 0}.u32(target).u8(direction).u8(static_cast<int>(use)));
}

} // namespace

void PlayController::play_on_action_change(HeroFrame& frame) {
    const auto& look = frame.hero.animation;
    const int before = std::exchange(m_phase, look.phase);
    if (before == look.phase) return;
    const bool strolls = std::exchange(m_strolls, false);
    const bool stops =
        look.phase == Phase::Idle &&
        (before == Phase::Fighting || before == Phase::BlowBegun || (before == Phase::AfterBlow && strolls));
    if (stops) SendCharAttackNpc(world, net, m_attacked, look.dir, Use::Stop);
}

void PlayController::play_hero_action(HeroFrame& frame) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    const auto now = world.now();
    if (look.phase == Phase::Dead || look.action == Action::Dying) {
        if (look.action == Action::Dying) return;
        look.Begin(Action::Dying, Animation::Death, now);
        look.frame_flag = 1;
        world.animator.update_char_attack_count(hero);
        return;
    }
    if (look.phase != Phase::BlowBegun && hero.motion.moving()) return Walk(frame);

    const bool overWith = look.frame >= world.animator.find_ani_index(hero);
    if (look.action == Action::Flinching) {
        if (overWith) world.animator.Recover(hero);
    } else if (look.phase == Phase::Gesture) {
        if (overWith && look.action != Action::Standing) {
            look.BeginToStand(now);
            look.phase = Phase::Idle;
        }
    } else if (look.phase == Phase::Fighting) {
        GoForTarget(frame);
    } else if (look.phase == Phase::AfterBlow) {
        if (look.frame == 0) look.phase = Phase::Idle;
    } else if (look.phase == Phase::Idle && look.action != Action::Standing &&
               look.action != Action::Resting && look.action != Action::Working) {
        look.BeginToStand(now);
    }
}

void PlayController::Walk(HeroFrame& frame) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    Point way = hero.motion.sign;
    if (frame.settling.x) way.x = -way.x;
    if (frame.settling.y) way.y = -way.y;
    look.dir = GetDirection8({}, way);
    const int walks = WalkingAction(hero.motion.speed);
    if (look.action == walks) return;
    look.Begin(walks, Animation::Walk, world.now());
    world.animator.update_char_attack_count(hero);
    world.characters.clear_char_link(hero.id());
}

void PlayController::GoForTarget(HeroFrame& frame) {
    auto& hero = frame.hero;
    auto& look = hero.animation;
    const auto standsStill = [&] {
        if (look.action != Action::Standing) look.BeginToStand(world.now());
    };
    if (frame.target && !Reaches(frame)) return standsStill();

    if (frame.target) {
        look.dir = UpdateDirection8(look.dir, hero.motion.cur, m_target.cell);
        OnReached(*frame.target);
    }
    if (look.phase != Phase::Fighting) return; // it has given him something to do
    look.phase = Phase::Idle;
    standsStill();
}

bool PlayController::Reaches(const HeroFrame& frame) const {
    constexpr int Earshot = 5; // where others stand in the way
    const Cell at = frame.hero.motion.target;
    if (IsGroundItem(frame.target->id())) return at == m_target.cell;
    return char_in_reach(frame.hero, frame.target, m_target.cell) ||
           (m_path.cells.empty() && IsNpc(frame.target->id()) && IsWithin(Earshot, at, m_target.cell));
}
