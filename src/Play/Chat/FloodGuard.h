#pragma once
// A player who keeps repeating a line is first warned, and then muted for a while.

#include "Support/Clock.h"

#include <string>
#include <string_view>

class FloodGuard {
public:
    enum class Answer { Send, Warn, Swallow }; // with Warn the line is still sent

    Answer Judge(std::string_view line, Milliseconds now);
    void AllowRepeat() { m_last.clear(); }
    void Forget() { *this = {}; }

private:
    static constexpr Milliseconds Quick = 3000, Mute = 30'000;
    static constexpr int TooMany = 4;

    std::string m_last;
    Milliseconds m_since = 0;
    Milliseconds m_mutedUntil = 0;
    int m_equal = 0;
};
