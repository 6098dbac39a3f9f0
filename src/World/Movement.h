#pragma once
// Moves characters from cell to cell, and computes where they are on the screen.

#include "World/char_type.h"

#include <algorithm>
#include <optional>

// The speed of a character with this running skill; nothing for other skills.
std::optional<int> SpeedOfSkill(int skill);

// The part of a zone in which the hero can walk.
struct WalkLimits {
    int columns = 0;
    int rows = 0;

    Cell Clamp(Cell cell) const {
        return {std::max(std::min(cell.x, columns - 1), 0), std::max(std::min(cell.y, rows - 4), 2)};
    }
};

// Sets the cell to which the character walks, and turns the character towards it.
void set_move_target(char_type& character, Cell to);
// Sends a character to where the other one is in reach, facing that one. False when that is the cell itself.
bool approach_char(char_type& character, const char_type& other, Cell to);
// Whether the character reaches the other one, or the cell when `other` is null.
bool char_in_reach(const char_type& character, const char_type* other, Cell cell);

// Whether the other one stands on any of the character's cells.
bool char_occupies(const char_type& character, const char_type& other);

// Zones are divided into sectors. True for the hero's own sector and those that touch it.
bool is_near_own_char_sector(const char_type& hero, Cell cell);

// Moves the character a little further within a step. Tells on which axes the character is still returning to
// its old cell after it has changed direction.
struct Settling {
    bool x = false;
    bool y = false;
};
Settling update_char_move_offset(char_type& character);
// The same for the hero, who can't leave the zone.
Settling update_char_move_offset(char_type& hero, WalkLimits limits);

// How far a character has come since its last move, in pixels. Adding it makes the motion smooth.
Point Glide(const char_type::Motion& motion, Milliseconds now);

// The position in the zone (in pixels) at the screen's top left corner. The hero is in the middle of the
// screen, except near the zone's edges.
Point CameraOn(Point hero, WalkLimits limits);
// Where the character is drawn.
Point place_char_on_screen(const char_type& character, Point camera);
