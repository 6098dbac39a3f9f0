#pragma once
// One shot at a turning wheel. The archer waits for the arrow, the player shoots when the gauge is full, and
// the server says which ring was hit. Positions are relative to the middle of the wheel.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

class WheelShot {
public:
    static constexpr int Rings = 3; // 3 is the innermost; any other score is a miss
    static constexpr int Radius = 102, BowBelow = 231;
    enum class Phase { Waiting, Winding, Nocking, Ready, Leaving, Flying, Stopping, Over };

    struct Arrow {
        PointF at = {}; // the arrow's middle
        float turn = 0; // clockwise in radians; 0 points up
        float size = 1;
        int alpha = 255;
    };

    explicit WheelShot(Random& random) : m_random{random} {}

    void Begin();
    void Step();         // a sixtieth of a second passes
    bool Shoot();        // whether it was a strong shot; the gauge stops
    void Hit(int score); // the server has decided

    Phase phase() const { return m_phase; }
    float angle() const { return m_angle; } // the wheel's angle, clockwise in radians
    int gauge() const { return m_gauge; }   // 0 to 100
    const Arrow& arrow() const { return m_arrow; }
    int score() const { return m_score; }
    bool IsHit() const { return 1 <= m_score && m_score <= Rings; }

private:
    void TurnWheel();
    void MoveGauge();
    void Aim(); // chooses where the arrow lands
    void Fly();
    void Stay();

    Random& m_random;
    Phase m_phase = Phase::Over;
    int m_steps = 0; // steps since this phase began
    int m_wait = 0;  // length of this phase, in steps
    float m_angle = 0, m_speed = 0;
    int m_gauge = 0;
    bool m_gaugeFalls = false, m_released = false;
    Arrow m_arrow;
    int m_score = 0;
    // Where the arrow lands: its distance from the middle, and its direction from there. Once it is in the
    // wheel, the direction is relative to the wheel.
    float m_reach = 0, m_side = 0;
};
