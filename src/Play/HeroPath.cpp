// How the hero gets to where the player wants him.

#include "Play/PlayController.h"
#include "Support/Direction.h"

void PlayController::play_build_occupancy(HeroFrame& frame) {
    const Cell view{world.view.camera.x / CellSize.width, world.view.camera.y / CellSize.height};
    frame.corner = view + WalkGrid::Corner;
    frame.grid.ClearWalkGrid();
    frame.grid.FillWalkGridFromZone(frame.zone, frame.corner);

    const int pace = frame.hero.motion.speed;
    const bool giveWay = pace >= 2 && pace <= 8;
    for (const char_type& other : world.characters.others()) {
        const Cell cell = other.motion.cur - frame.corner;
        if (!WalkGrid::Holds(cell) || other.target.no_target || other.fade.gone()) continue;
        auto& mark = frame.grid[cell];
        const bool free = mark != WalkGrid::Blocked && mark != WalkGrid::BlockedByZone;
        if (IsGroundItem(other.id())) {
            if (free) mark = WalkGrid::Item;
        } else if (other.animation.action == Action::Dying) {
            if (free) mark = WalkGrid::Dead;
        } else if (&other == frame.target) {
            mark = WalkGrid::Target;
        } else if (giveWay || IsNpc(other.id())) {
            mark = WalkGrid::Blocked;
        }
        frame.players += IsPlayer(other.id());
    }
}

void PlayController::play_follow_path(HeroFrame& frame) {
    auto& motion = frame.hero.motion;
    if (!motion.TakeMove(world.now())) return;
    if (!frame.onlyTurns) PlanPath(frame);
    if (ReachesWithSkill(frame) || StopsInCrowd(frame))
        LosePath();
    else
        TakeNextCell(frame);
    m_before = motion.place();
    frame.settling = update_char_move_offset(frame.hero, frame.limits);
}

void PlayController::PlanPath(HeroFrame& frame) {
    auto& hero = frame.hero;
    const bool stands = hero.motion.pixels() == Point{};
    if (hero.animation.action == Action::Dying || hero.animation.phase == Phase::BlowBegun) return;
    if (!frame.chases && !(m_wish && stands)) return;
    ChooseDestination(frame);
    hero.motion.destination = frame.limits.Clamp(hero.motion.destination);
    m_path = {frame.grid.FindWay(hero.motion.at - frame.corner, hero.motion.destination - frame.corner)};
    for (Cell& cell : m_path.cells) cell = cell + frame.corner;
}

void PlayController::ChooseDestination(HeroFrame& frame) {
    auto& hero = frame.hero;
    const auto wish = std::exchange(m_wish, {});
    if (frame.target) {
        approach_char(hero, *frame.target, m_target.cell);
    } else if (wish) {
        constexpr int BelowPointer = 10;
        hero.motion.destination = {wish->x / CellSize.width, (wish->y + BelowPointer) / CellSize.height};
        hero.animation.phase = Phase::Idle;
        m_strolls = true;
    }
}

bool PlayController::ReachesWithSkill(HeroFrame& frame) {
    constexpr int Furthest = 7;
    auto& hero = frame.hero;
    if (!frame.target) return false;
    const Point way = m_target.cell - hero.motion.target;
    const int distance = static_cast<int>(DistanceF(static_cast<float>(way.x), static_cast<float>(way.y)));
    const auto reaches = [&](const HeroSkills::Skill& skill) {
        const int range = std::min(skill.range, Furthest);
        return skill.ready && range > 1 && distance > 0 && distance <= range;
    };
    if (reaches(m_asked.attack) && hero.motion.pixels() == Point{})
        frame.skill = HeroFrame::Strikes;
    else if (reaches(m_asked.support))
        frame.skill = HeroFrame::Supports;
    else
        return false;
    m_asked = {};
    hero.animation.phase = Phase::Idle;
    return true;
}

// Where many stand around somebody to talk to, nobody pushes to the front.
bool PlayController::StopsInCrowd(const HeroFrame& frame) const {
    const int distance = std::clamp(frame.players / 5 + 1, 1, 5);
    return distance > 1 && frame.hero.animation.phase == Phase::Fighting && frame.target &&
           IsNpc(frame.target->id()) && IsWithin(distance, m_target.cell, frame.hero.motion.target);
}

void PlayController::TakeNextCell(HeroFrame& frame) {
    auto& hero = frame.hero;
    auto& motion = hero.motion;
    if (m_path.cells.empty() || !motion.arrived() || world.now() < input.no_step_before) return;
    if (m_path.next == m_path.cells.size()) return LosePath();

    const Cell next = m_path.cells[m_path.next++];
    const bool besideTarget = hero.animation.phase == Phase::Fighting && frame.target &&
                              !IsGroundItem(frame.target->id()) &&
                              hero.identity.size + frame.target->identity.size <= 2;
    if (besideTarget && next == motion.destination) return LosePath();

    const auto mark = frame.zone.ObstacleAt(next);
    const bool held = hero.effects.status[6] > 0 || hero.effects.status[12] > 0;
    if (held || mark == WalkGrid::Blocked || mark == WalkGrid::BlockedByZone) {
        LosePath();
        m_target.id = NoCharacter;
        return;
    }
    if (next == motion.at) return;
    motion.target = next;
    hero.animation.dir = GetDirection8(motion.at, next);
    frame.steps = true;
    close_windows_on_step();
    travel.SendOcharMove(motion.at, next, hero.animation.dir);
}

// What is only open where he stood.
void PlayController::close_windows_on_step() {
    constexpr Milliseconds AfterAuction = 1000;
    auto& transients = places.transients;
    auto& windows = ui.windows;
    transients.Run(TransientPlace::Storage, TransientPlace::Trade);
    windows.CloseWindowRange(34, 34);
    transients.Run(TransientPlace::UnionPanels);
    for (int id : {62, 87}) windows.CloseWindowRange(id, id);
    if (transients.Offer(TransientPlace::UnionHouseAuction))
        input.no_step_before = world.now() + AfterAuction;
    windows.CloseWindowRange(61, 61); // his own shop
    transients.Run(TransientPlace::UnionHouseNotice);
    windows.CloseWindowRange(146, 160);
}
