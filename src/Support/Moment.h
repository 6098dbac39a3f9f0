#pragma once
// The time, together with what the hero is doing. Whoever only wants the time can take it for one.

#include "Support/Clock.h"

struct Moment {
    Milliseconds time = 0;
    int turns = 0;        // how many trades, matches and journeys have begun
    int steps = 0;        // how many steps the hero has taken
    bool offered = false; // a person in the world is offering something, which ends with the hero's next step

    operator Milliseconds() const { return time; }

    // Whether the hero still does at `later` what he did at this moment.
    bool LastsUntil(const Moment& later) const {
        return turns == later.turns && (!offered || steps == later.steps);
    }
};
