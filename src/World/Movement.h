#pragma once
// How characters get from cell to cell, and where that puts them on the screen.

#include "World/char_type.h"

#include <algorithm>
#include <optional>

// How fast somebody runs with a skill for it; nothing for other skills.
std::optional<int> SpeedOfSkill(int skill);

// The part of a zone in which the hero walks.
struct WalkLimits {
    int columns = 0;
    int rows = 0;

    Cell Clamp(Cell cell) const {
        return {std::max(std::min(cell.x, columns - 1), 0), std::max(std::min(cell.y, rows - 4), 2)};
    }
};

// Sends him to a cell and turns him there.
void set_move_target(char_type& character, Cell to);
// Sends him to where he reaches the other one, whom he faces. False when that is the cell itself.
bool approach_char(char_type& character, const char_type& other, Cell to);
// Whether he reaches the other one; or the cell from where he steps to, when there is no other one.
bool char_in_reach(const char_type& character, const char_type* other, Cell cell);

// Whether somebody stands on one of his cells.
bool char_occupies(const char_type& character, const char_type& other);

// The zone is parted into sectors; this one is the hero's or touches it.
bool is_near_own_char_sector(const char_type& hero, Cell cell);

// One of the moves that make up a step. Says on which axes he still returns to his cell after a change of
// mind.
struct Settling {
    bool x = false;
    bool y = false;
};
Settling update_char_move_offset(char_type& character);
// The same for the hero, who doesn't leave the zone.
Settling update_char_move_offset(char_type& hero, WalkLimits limits);

// How far he has come since his last move, in pixels: drawn there, he glides.
Point Glide(const char_type::Motion& motion, Milliseconds now);

// The place in the zone, in pixels, that the screen begins with: the hero stands in the middle except near
// the zone's edges.
Point CameraOn(Point hero, WalkLimits limits);
// Where he is drawn.
Point place_char_on_screen(const char_type& character, Point camera);
