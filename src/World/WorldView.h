#pragma once
// The part of the zone that the player sees, and how.

#include "Support/Clock.h"
#include "World/Cell.h"

#include <vector>

class char_type;

// Where the hero is on the screen, except near the zone's edges.
inline constexpr Point HeroOnScreen{370, 240};

struct WorldView {
    Point camera;             // the screen's top left corner in the zone, in pixels
    Milliseconds arrived = 0; // when the hero came to this place
    bool afterImages = true;  // show the copies behind dashing characters
    int slowness = 0;         // speed of the machine: 0 is fast, 5 very slow
    int npcImage = 0;         // not 0: all new NPCs get this picture, for developers

    // The place in the frame's list where drawing has arrived, for reports of a crash. A crowd is painted together,
    // so an earlier object can be the cause, too.
    int drawing = 0;

    const char_type* pointed = nullptr;  // the character under the pointer
    std::vector<const char_type*> stack; // all characters under the pointer
    bool allNames = false;               // show the names of all players, not only of those under the pointer

    // A character who comes or goes nearby fades. Those who were there before the hero appear at once.
    bool get_disappear_fade(Cell cell, Milliseconds now) const {
        constexpr Milliseconds arriving = 1000;
        const Cell way = cell - CellAt(camera);
        return now >= arrived + arriving && way.x >= -1 && way.x <= 13 && way.y >= -1 && way.y <= 17;
    }
};
