#pragma once
// There are two unions, 0 and 1, and every hero belongs to one of them.

#include "Support/Deadline.h"
#include "World/World.h"

inline int UnionOf(const char_type& hero) { return hero.identity.agi & 1; }

// The two texts from there on tell him that he belongs to the other one.
inline bool BelongsTo(World& world, int which, Refusal first) {
    if (UnionOf(world.hero()) == which) return true;
    world.Refuse({first.group, first.index + which});
    return false;
}

// What costs something. Who presses twice on a slow line wants it once; when no answer comes, he may try again.
class UnionOrder {
public:
    bool Begin(Milliseconds now) {
        constexpr int longestAnswer = 3; // seconds
        if (!m_answer.IsOver(now)) return false;
        m_answer = Deadline::In(longestAnswer, now);
        return true;
    }
    void End() { m_answer = {}; }

private:
    Deadline m_answer;
};
