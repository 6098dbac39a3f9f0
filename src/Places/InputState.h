#pragma once
// What the player holds down and has asked for. Keys and clicks write it; whoever acts on a wish clears it.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <functional>
#include <optional>

struct InputState {
    bool key_ctrl = false;
    bool key_shift = false;
    bool key_alt = false;
    int tab_count = 0; // how often Tab has repeated since it was last up

    Point mouse;
    Point mouse_prev;
    bool lbutton_held = false;

    // Wishes of the player, for the hero.
    std::optional<int> step_dir;       // one step: -1 or 1
    std::optional<Point> world_click;  // a click on the world that nobody else took
    std::optional<Point> world_target; // where the hero shall act
    std::optional<Point> rhold;
    Milliseconds no_step_before = 0; // the hero stands still until then
    bool screenshot_requested = false;
    std::function<void()> enter_action; // what letting go of Enter does, once, instead of the default button

    bool quads = true;         // translucent quads are drawn
    bool help_overlay = false; // the developers' hints on the first screens

    // What the held keys mean in the game.
    bool ctrl_alt_mode = false;
    bool ctrl_shift_mode = false;
    bool alt_mode = false;
    bool shift_mode = false;
    bool attack_allowed = false; // the target under the pointer
};
