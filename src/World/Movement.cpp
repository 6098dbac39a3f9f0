/*
 * Moves characters over the grid in small steps and derives their place on the screen. A character
 * belongs to the cell `at`, heads for the neighbouring `target` and keeps the pixels in between in
 * `offset`. Each update shifts the offset along both axes, moves `at` on when a cell is completed,
 * and then recomputes `cur`, the cell nearest to the picture. Reach and facing mostly use `cur`,
 * so it must be refreshed whenever `at` or `offset` changes.
 */
#include "World/Movement.h"

#include "World/WorldView.h"

#include <array>
#include <cmath>

namespace {

// For each speed, how many pixels one move goes down the screen. Across it is twice as much.
constexpr std::array<float, 11> Moves{30 / 2.f, 30 / 3.f, 30 / 4.f,  30 / 5.f, 30 / 6.f, 30 / 7.f,
                                      30 / 8.f, 30 / 9.f, 30 / 10.f, 12,       15};

// Sums of thirds and sevenths have rounding errors.
constexpr float Tolerance = 0.01f;

// Moves along one axis. True while the character is returning to its cell. `sign` is kept after the last move
// of a step, so that a character who walks on doesn't seem to stop in between.
bool MoveAlong(int& cell, int target, float& offset, int& sign, float move, int cellSize) {
    if (cell == target) {
        if (offset == 0) {
            sign = 0;
            return false;
        }
        // The last bit is cut to exactly 0, so that the return ends: with a move of 10, an offset
        // of 12 becomes 2 and then 0.
        offset = std::abs(offset) > move + Tolerance ? offset - std::copysign(move, offset) : 0;
        return true;
    }
    sign = target > cell ? 1 : -1;
    offset += static_cast<float>(sign) * move;
    // The cell changes when the offset would reach its full size. With cells of 30 pixels and a
    // move of 10, offsets 10 and 20 stay, and the third move enters the next cell. Without the
    // tolerance, a rounding error at 20 could complete the step one move early.
    if (static_cast<float>(sign) * offset > static_cast<float>(cellSize) - move + Tolerance) {
        offset = 0;
        cell += sign;
    }
    return false;
}

int NearestCell(float offset, int cellSize) {
    // Rounds down rather than towards zero, so both directions behave alike: in a cell of 30
    // pixels, an offset of 20 gives 1 and one of -20 gives -1.
    return static_cast<int>(std::floor(offset / static_cast<float>(cellSize) + 0.5f));
}

float MoveOf(const char_type::Motion& motion) {
    // The negative speeds are raised to 0 first, as they would become huge when converted to an
    // unsigned number. Speeds above 10 use the last entry.
    return Moves[std::min<std::size_t>(std::max(motion.speed, 0), Moves.size() - 1)];
}

void UpdateNearest(char_type::Motion& motion) {
    motion.cur = motion.at + Cell{NearestCell(motion.offset.x, CellSize.width),
                                  NearestCell(motion.offset.y, CellSize.height)};
}

} // namespace

void set_move_target(char_type& character, Cell to) {
    character.motion.destination = to;
    character.animation.phase = Phase::Fighting;
    character.animation.dir = UpdateDirection8(character.animation.dir, character.motion.cur, to);
}

bool approach_char(char_type& character, const char_type& other, Cell to) {
    // Two characters of size 1 give 0, and then the walk leads to the cell itself. Sizes 3 and 3
    // give 4.
    const auto reach = static_cast<float>(character.identity.size + other.identity.size - 2);
    if (reach <= 0) {
        set_move_target(character, to);
        return false;
    }
    auto& motion = character.motion;
    const Cell centre = other.motion.cur;
    const Cell way = motion.cur - centre;
    const float distance = DistanceF(static_cast<float>(way.x), static_cast<float>(way.y));
    const auto near = [&](int part) {
        // Shortens the way to the length of `reach`: with a reach of 4 and a way of (8, 6), whose
        // length is 10, the result is (3, 2). It is only called when the distance exceeds a
        // positive reach, so it never divides by zero.
        return static_cast<int>(reach * static_cast<float>(part) / distance + 0.5f);
    };
    motion.destination = distance > reach ? centre + Cell{near(way.x), near(way.y)} : motion.cur;
    character.animation.phase = Phase::Fighting;
    character.animation.dir = UpdateDirection8(character.animation.dir, motion.cur, centre);
    return true;
}

bool char_in_reach(const char_type& character, const char_type* other, Cell cell) {
    if (other) {
        // One more than the distance that approach_char aims for, so a character that has arrived
        // there is in reach despite rounding. Two characters of size 1 get 1 and are judged by the
        // cell below, even though `other` is given.
        const int reach = other->identity.size + character.identity.size - 1;
        const Cell way = character.motion.cur - other->motion.cur;
        if (reach > 1) return way.x * way.x + way.y * way.y <= reach * reach;
    }
    const Cell way = cell - character.motion.target;
    return std::abs(way.x) <= 1 && std::abs(way.y) <= 1;
}

// Only the cells covered by the first character count, so swapping the two can change the answer.
bool char_occupies(const char_type& character, const char_type& other) {
    const Cell way = other.motion.at - character.motion.at;
    return way == Cell{} || std::ranges::find(character.motion.covers, way) != character.motion.covers.end();
}

// A hero in column 15 is in sector 0, so columns up to 31 are near and column 32 isn't.
bool is_near_own_char_sector(const char_type& hero, Cell cell) {
    constexpr int sector = 16;
    const Cell at = hero.motion.at;
    return std::abs(cell.x / sector - at.x / sector) <= 1 && std::abs(cell.y / sector - at.y / sector) <= 1;
}

Settling update_char_move_offset(char_type& character) {
    auto& motion = character.motion;
    // A new speed is taken over only between steps, so that all moves within a step have the same
    // length.
    if (motion.pixels() == Point{}) motion.speed = motion.base_speed;
    const float move = MoveOf(motion);
    const Settling settling{
        MoveAlong(motion.at.x, motion.target.x, motion.offset.x, motion.sign.x, 2 * move, CellSize.width),
        MoveAlong(motion.at.y, motion.target.y, motion.offset.y, motion.sign.y, move, CellSize.height)};
    UpdateNearest(motion);
    return settling;
}

// The target is brought into the zone even when the hero can't move just now. While dying or
// beginning a blow, the hero keeps the offset, and neither axis is reported as settling.
Settling update_char_move_offset(char_type& hero, WalkLimits limits) {
    hero.motion.target = limits.Clamp(hero.motion.target);
    Settling settling;
    const auto& look = hero.animation;
    if (look.action != Action::Dying && look.phase != Phase::BlowBegun)
        settling = update_char_move_offset(hero);
    return settling;
}

// Changes nothing in the character. At speed 1, halfway through the interval, a step to the lower
// right gives 10 pixels across and 5 down. The share stops at 1, so a late update doesn't carry
// the picture too far, and an interval of 0 is caught before the division.
Point Glide(const char_type::Motion& motion, Milliseconds now) {
    if (motion.arrived() || motion.interval == 0) return {};
    const auto way = motion.target - motion.at;
    const float part =
        std::min(static_cast<float>(now - motion.moved) / static_cast<float>(motion.interval), 1.f);
    const float move = MoveOf(motion) * part;
    const auto along = [](int cells, float distance) {
        return static_cast<int>(cells == 0 ? 0 : std::copysign(distance, static_cast<float>(cells)));
    };
    return {along(way.x, 2 * move), along(way.y, move)};
}

Point CameraOn(Point hero, WalkLimits limits) {
    const Point at = hero - HeroOnScreen;
    // The lower bound is applied last, so it wins in a zone too small to satisfy both.
    return {std::max(std::min(at.x, limits.columns * CellSize.width - 790), 50),
            std::max(std::min(at.y, limits.rows * CellSize.height - 540), 0)};
}

Point place_char_on_screen(const char_type& character, Point camera) {
    return CellOrigin(character.motion.at) + character.motion.pixels() - character.anchor - camera;
}

// The second number is an index into Moves: skill 258 gives 10, which means 15 pixels down and 30
// across for each move.
std::optional<int> SpeedOfSkill(int skill) {
    constexpr std::pair<int, int> speeds[] = {{109, 2}, {110, 1}, {114, 4}, {141, 9}, {258, 10}};
    const auto* speed = std::ranges::find(speeds, skill, &std::pair<int, int>::first);
    return speed == std::end(speeds) ? std::nullopt : std::optional{speed->second};
}
