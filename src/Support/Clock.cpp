#include "Support/Clock.h"

#include <chrono>

Milliseconds SystemClock::Now() const {
    using namespace std::chrono;
    return static_cast<Milliseconds>(
        duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count());
}
