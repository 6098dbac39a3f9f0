#pragma once
// The keys that the player holds down, and what the player has asked for. Whatever fulfils a wish clears it.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <functional>
#include <optional>

struct InputState {
    bool key_ctrl = false;
    bool key_shift = false;
    bool key_alt = false;

    Point mouse;
    bool lbutton_held = false;

    // Of several characters under the pointer the player wants the next one (1) or the previous one (-1).
    std::optional<int> step_dir;

    // What the player wants the hero to do.
    std::optional<Point> world_click;  // a click on the world that no window or feature took
    std::optional<Point> world_target; // where the hero is to act
    std::optional<Point> rhold;        // a right click on the world: use a skill there
    Milliseconds no_step_before = 0;   // the hero stands still until this moment
    bool screenshot_requested = false;
    std::function<void()> enter_action; // runs once when Enter is released, instead of the default button

    bool quads = true;         // draw translucent areas
    bool help_overlay = false; // show the developers' hints on the first screens

    // What the held keys mean in the game.
    bool ctrl_alt_mode = false;
    bool ctrl_shift_mode = false;
    bool alt_mode = false;
    bool shift_mode = false;
    bool attack_allowed = false; // the hero may attack the target under the pointer
};
