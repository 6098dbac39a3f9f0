/*
 * Works out where the hero should go and hands out the way cell by cell. In a frame
 * play_build_occupancy has to come first, as it fills the grid and sets its corner, then
 * play_check_target, which sets chases; PlanPath needs both. StopWhenNearEnough may then drop the
 * way, and TakeNextCell gives out what is left. The plan outlives the frame, so a way that isn't
 * planned anew is simply followed further.
 */
#include "Play/HeroPath.h"

void play_build_occupancy(HeroFrame& frame, const CharacterTable& characters, Point camera) {
    frame.corner = CellAt(camera) + WalkGrid::Corner;
    frame.grid.ClearWalkGrid();
    frame.grid.FillWalkGridFromZone(frame.zone, frame.corner, frame.limits);

    const int pace = frame.hero.motion.speed;
    // At a speed from 2 to 8 other living characters block the way. At any other speed only NPCs
    // do, and the way can lead through the rest.
    const bool givesWay = pace >= 2 && pace <= 8;
    for (const char_type& other : characters.others()) {
        const Cell cell = other.motion.cur - frame.corner;
        if (!WalkGrid::Holds(cell) || other.role.no_target || other.fade.gone()) continue;
        auto& mark = frame.grid[cell];
        const bool free = mark != WalkGrid::Blocked && mark != WalkGrid::BlockedByZone;
        // The order of these tests matters: an item or a dying character isn't marked as Target
        // even when the hero has chosen it, and neither replaces a blocked cell. Target and
        // Blocked replace whatever is there.
        if (IsGroundItem(other.id())) {
            if (free) mark = WalkGrid::Item;
        } else if (other.animation.action == Action::Dying) {
            if (free) mark = WalkGrid::Dead;
        } else if (&other == frame.target) {
            mark = WalkGrid::Target;
        } else if (givesWay || IsNpc(other.id())) {
            mark = WalkGrid::Blocked;
        }
        frame.players += IsPlayer(other.id());
    }
}

// The target can move, so its position is updated in every frame.
void play_check_target(HeroFrame& frame) {
    auto& plan = frame.plan;
    if (frame.hero.animation.phase != Phase::Fighting || !frame.target) return;
    const auto& other = frame.target->motion;
    const bool onCell = frame.hero.motion.pixels() == Point{};
    // When the hero is exactly on a cell, the way is always planned anew. Between two cells this
    // takes a new wish, a target that moves or has moves queued, or char_occupies.
    frame.chases = plan.wish || other.moving() || !other.queue.empty() || onCell ||
                   char_occupies(*frame.target, frame.hero);
    if (frame.chases && !plan.wish) plan.target.cell = other.cur;
}

namespace {

void ChooseDestination(HeroFrame& frame) {
    constexpr int belowPointer = 10;
    auto& hero = frame.hero;
    // The wish is used up here. With a target in sight it has no effect on the destination, as the
    // target decides.
    const auto wish = std::exchange(frame.plan.wish, {});
    if (frame.target) {
        approach_char(hero, *frame.target, frame.plan.target.cell);
    } else if (wish) {
        hero.motion.destination = CellAt(*wish + Point{0, belowPointer});
        hero.animation.phase = Phase::Idle;
        frame.plan.strolls = true;
    }
    hero.motion.destination = frame.limits.Clamp(hero.motion.destination);
}

bool ChooseSkill(HeroFrame& frame) {
    constexpr int furthest = 7;
    const auto& plan = frame.plan;
    const Cell way = plan.target.cell - frame.hero.motion.target;
    // The fraction is cut off, so 7.8 cells count as 7. A skill with range 10 is held to 7, and
    // one with range 1 is not chosen here.
    const int distance = static_cast<int>(DistanceF(static_cast<float>(way.x), static_cast<float>(way.y)));
    const auto reaches = [&](const HeroSkills::Skill& skill) {
        const int range = std::min(skill.range, furthest);
        return skill.ready && range > 1 && distance > 0 && distance <= range;
    };
    if (reaches(plan.asked.attack) && frame.hero.motion.pixels() == Point{})
        frame.skill = HeroFrame::Strikes;
    else if (reaches(plan.asked.support))
        frame.skill = HeroFrame::Supports;
    return frame.skill != HeroFrame::Nothing;
}

// Around a person who is surrounded by many players, the hero stops further away.
bool StopsInCrowd(const HeroFrame& frame) {
    // The hero counts too: up to 4 players give 1, which changes nothing, 5 give 2, and 20 or more
    // give 5.
    const int distance = std::min(frame.players / 5 + 1, 5);
    return distance > 1 && frame.hero.animation.phase == Phase::Fighting && IsNpc(frame.target->id()) &&
           IsWithin(distance, frame.plan.target.cell, frame.hero.motion.target);
}

} // namespace

void PlanPath(HeroFrame& frame) {
    auto& plan = frame.plan;
    const auto& hero = frame.hero;
    const bool onCell = hero.motion.pixels() == Point{};
    if (hero.animation.phase == Phase::BlowBegun || !(frame.chases || (plan.wish && onCell))) return;
    ChooseDestination(frame);
    plan.LosePath();
    // FindWay counts cells from the corner of the grid, the plan counts them in the zone; hence
    // the shift there and back.
    plan.path = frame.grid.FindWay(hero.motion.at - frame.corner, hero.motion.destination - frame.corner);
    for (Cell& cell : plan.path) cell = cell + frame.corner;
}

void StopWhenNearEnough(HeroFrame& frame) {
    if (!frame.target) return;
    if (ChooseSkill(frame)) {
        frame.plan.asked = {};
        frame.hero.animation.phase = Phase::Idle;
        frame.plan.LosePath();
    } else if (StopsInCrowd(frame)) {
        // The phase stays Fighting, so the hero can still talk: with an empty path ReachesTarget
        // accepts an NPC within 5 cells, which covers the largest distance in a crowd.
        frame.plan.LosePath();
    }
}

std::optional<Cell> TakeNextCell(HeroFrame& frame) {
    auto& plan = frame.plan;
    const auto& hero = frame.hero;
    if (!hero.motion.arrived()) return {};
    if (plan.next == plan.path.size()) {
        plan.LosePath();
        return {};
    }
    const Cell next = plan.path[plan.next++];
    // When the two sizes add up to 2 or less, the hero stops before the last cell of the way
    // instead of entering it.
    const bool besideTarget = hero.animation.phase == Phase::Fighting && frame.target &&
                              !IsGroundItem(frame.target->id()) &&
                              hero.identity.size + frame.target->identity.size <= 2;
    const auto mark = frame.zone.ObstacleAt(next);
    const bool held = hero.effects.Has(State::Rooted) || hero.effects.Has(State::Petrified);
    // The zone is asked here, not the grid, so other characters don't count as obstacles. A hero
    // who is held or blocked loses the target as well as the way.
    if (held || mark == WalkGrid::Blocked || mark == WalkGrid::BlockedByZone)
        plan.target.id = NoCharacter;
    else if (next != hero.motion.at && !(besideTarget && next == hero.motion.destination))
        return next;
    plan.LosePath();
    return {};
}

bool ReachesTarget(const HeroFrame& frame) {
    constexpr int earshot = 5; // distance for talking when others are in the way
    const Cell at = frame.hero.motion.target, there = frame.plan.target.cell;
    if (IsGroundItem(frame.target->id())) return at == there;
    return char_in_reach(frame.hero, frame.target, there) ||
           (frame.plan.path.empty() && IsNpc(frame.target->id()) && IsWithin(earshot, at, there));
}
