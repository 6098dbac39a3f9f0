/*
 * Moves one shot at a turning wheel forward, step by step, through a chain of phases. Begin starts
 * the chain and Step drives it: the wheel winds up, the arrow is laid on the string, and in Ready
 * everything waits until Hit brings the score. Aim draws a landing place from the table for that
 * score, Fly carries the arrow there, and Stay lets it turn with the wheel or fade until the wheel
 * stands still. Shoot only freezes the gauge and changes no phase.
 */
#include "EventGames/WheelShot.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

constexpr float HalfTurn = std::numbers::pi_v<float>;
constexpr int Second = 60; // steps
constexpr float FullSpeed = 0.82f;
constexpr int FlightSteps = 28;
constexpr float SmallArrow = 0.55f; // size in the wheel

// Where arrows can land: how many places there are, how far from the middle, and how far to the left or
// right of the point below it. None is beyond the middle, so no arrow flies over it.
struct Landing {
    int count;
    float from, to;        // pixels
    float nearest, widest; // radians
};
// A miss lands at least 118 pixels out, beyond the wheel's radius of 102. Hits is indexed by score
// - 1, so its last row is the innermost ring.
constexpr Landing Missed{30, 118, 150, 1.0f, 1.9f};
constexpr Landing Hits[WheelShot::Rings] = {{10, 72, 96, 0, 1.1f}, {8, 38, 62, 0, 1.1f}, {7, 4, 24, 0, 1.1f}};

PointF On(float angle, float reach) { return {std::sin(angle) * reach, -std::cos(angle) * reach}; }

} // namespace

void WheelShot::Begin() {
    constexpr int half = 48;
    m_phase = Phase::Waiting;
    m_steps = 0;
    m_wait = 2 * Second;
    m_angle = m_speed = 0;
    m_gauge = half;
    m_gaugeFalls = m_released = false;
    m_arrow = {.at = {0, BowBelow}, .alpha = 0};
    m_score = 0;
}

// From 48 the gauge needs 13 steps to reach 100, then swings between the ends in 25 steps each
// way. After a release it stands still until Begin.
void WheelShot::MoveGauge() {
    constexpr int step = 4, full = 100;
    if (m_released) return;
    m_gauge += m_gaugeFalls ? -step : step;
    if (m_gauge <= 0 || m_gauge >= full) m_gaugeFalls = m_gauge >= full;
    m_gauge = std::clamp(m_gauge, 0, full);
}

// Full speed takes 69 steps (0.82 / 0.012), fewer than the 120 that Winding lasts at least.
// Stopping takes 78.
void WheelShot::TurnWheel() {
    constexpr float faster = 0.012f, slower = 0.0106f;
    if (m_phase == Phase::Winding || m_phase == Phase::Nocking)
        m_speed = std::min(m_speed + faster, FullSpeed);
    else if (m_phase == Phase::Stopping)
        m_speed = std::max(m_speed - slower, 0.f);
    else if (m_phase != Phase::Waiting)
        m_speed = FullSpeed;
    m_angle = std::fmod(m_angle + m_speed, 2 * HalfTurn);
}

void WheelShot::Step() {
    constexpr int pull = 12; // steps in which the arrow is laid on the string
    ++m_steps;
    const auto turnTo = [this](Phase next, int wait = 0) {
        m_phase = next;
        m_steps = 0;
        m_wait = wait;
    };
    if (m_phase == Phase::Over) return;
    TurnWheel();

    switch (m_phase) {
    case Phase::Waiting:
        if (m_steps >= m_wait) turnTo(Phase::Winding, 2 * Second + m_random.Below(4 * Second));
        break;
    case Phase::Winding:
        MoveGauge();
        if (m_steps >= m_wait) turnTo(Phase::Nocking);
        break;
    case Phase::Nocking: {
        constexpr float far = 8;
        MoveGauge();
        m_arrow.at.y = BowBelow + far * static_cast<float>(pull - m_steps);
        m_arrow.alpha = 255 * m_steps / pull;
        if (m_steps >= pull) turnTo(Phase::Ready);
        break;
    }
    case Phase::Ready:
        MoveGauge();
        break;
    case Phase::Leaving: {
        constexpr int more = 4, fastest = 16; // pixels in a step
        m_arrow.at.y -= static_cast<float>(more * m_steps);
        // The steps grow, 4, 8, 12, then 16 pixels, so the arrow has risen by 40 when the flight
        // begins. Aim has to run before the first Fly, which reads its reach and side.
        if (more * m_steps < fastest) break;
        turnTo(Phase::Flying);
        Aim();
        break;
    }
    case Phase::Flying:
        Fly();
        if (m_steps >= FlightSteps) turnTo(Phase::Stopping);
        break;
    case Phase::Stopping:
        Stay();
        if (m_speed <= 0) turnTo(Phase::Over);
        break;
    case Phase::Over:
        break;
    }
}

bool WheelShot::Shoot() {
    constexpr int strong = 96;
    m_released = true;
    m_gauge = std::max(m_gauge, 1);
    // The gauge moves in fours, so only exactly 100 is above 96.
    return m_gauge > strong;
}

void WheelShot::Hit(int score) {
    m_score = score;
    m_released = true;
    m_steps = 0;
    m_phase = Phase::Leaving;
    m_arrow = {.at = {0, BowBelow}};
}

void WheelShot::Aim() {
    const Landing& landing = IsHit() ? Hits[m_score - 1] : Missed;
    const int place = m_random.Below(landing.count);
    const auto part = [&](int of) {
        return static_cast<float>(of % landing.count) / static_cast<float>(landing.count - 1);
    };
    constexpr int mix = 7; // neighbours aren't equally far from the middle
    m_reach = std::lerp(landing.from, landing.to, part(place * mix));
    const float aside = std::lerp(landing.nearest, landing.widest, part(place));
    // Even places lie to the left of the point below the middle, odd ones to the right.
    m_side = HalfTurn + (place % 2 == 0 ? aside : -aside);
}

void WheelShot::Fly() {
    // Each step covers an equal share of what remains, 1/28 at first and the whole rest at step
    // 28, so the speed is even and the arrow arrives exactly.
    const auto left = static_cast<float>(FlightSteps + 1 - m_steps);
    const PointF to = On(m_side, m_reach);
    const float x = to.x - m_arrow.at.x, y = to.y - m_arrow.at.y;
    m_arrow.at = {m_arrow.at.x + x / left, m_arrow.at.y + y / left};
    m_arrow.size += (SmallArrow - m_arrow.size) / left;
    if (m_steps < FlightSteps)
        m_arrow.turn = IsHit() ? std::atan2(-m_arrow.at.x, m_arrow.at.y) : std::atan2(x, -y);
    // Stay adds the angle again, so it is taken off once here: a side of 3.5 at wheel angle 2 is
    // kept as 1.5.
    if (m_steps == FlightSteps) m_side -= m_angle; // from now on it turns with the wheel
}

// An arrow that has missed disappears.
void WheelShot::Stay() {
    constexpr int fade = 5;
    if (!IsHit()) {
        m_arrow.alpha = std::max(m_arrow.alpha - fade, 0);
        return;
    }
    m_arrow.at = On(m_side + m_angle, m_reach);
    m_arrow.turn = m_side + m_angle + HalfTurn; // points to the middle
}
