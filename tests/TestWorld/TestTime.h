#pragma once
// Time that stands until a test moves it.

#include "Support/Clock.h"

struct TestTime {
    ManualClock time;
    FrameClock clock{time};

    void Pass(Milliseconds ms) {
        time.Advance(ms);
        clock.BeginFrame();
    }
};
