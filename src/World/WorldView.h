#pragma once
// What the player sees of the zone.

#include "Support/Clock.h"
#include "World/Cell.h"

#include <vector>

class char_type;

// Where the hero stands on the screen, except near the zone's edges.
inline constexpr Point HeroOnScreen{370, 240};

struct WorldView {
    Point camera;             // the screen's top left corner, in the zone's pixels
    Milliseconds arrived = 0; // in this place
    bool afterImages = true;  // of those who dash
    int slowness = 0;         // of the machine: 0 is fast, 5 very slow
    int npcImage = 0;         // not 0: every NPC who comes looks like this, as a developer wishes

    const char_type* pointed = nullptr;  // whom the pointer means, ...
    std::vector<const char_type*> stack; // ... of all who stand there
    bool allNames = false;               // not only theirs are shown

    // Whoever comes or goes there is seen to do so. Those who were there before the hero just stand there.
    bool get_disappear_fade(Cell cell, Milliseconds now) const {
        constexpr Milliseconds Arriving = 1000;
        const Cell way = cell - CellAt(camera);
        return now >= arrived + Arriving && way.x >= -1 && way.x <= 13 && way.y >= -1 && way.y <= 17;
    }
};
