#pragma once
// A clock that only moves when the test says so.

#include "Support/Clock.h"

struct TestTime {
    ManualClock time;
    FrameClock clock{time};

    void Pass(Milliseconds ms) {
        time.Advance(ms);
        clock.BeginFrame();
    }
};
