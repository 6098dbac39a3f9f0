/*
 * Moves the beetles of one race from the start signal to the holes given to Begin; until Begin is
 * called, Step does nothing. Step first counts through the phases of the signal, then lets Run
 * move the beetles that aren't home yet. When a beetle reaches its place, Run calls GoOn, which
 * takes the next place from NextPlace. Chance shapes only the way and the time, not the hole in
 * which a beetle ends.
 */
#include "EventGames/BeetleRun.h"

#include <cmath>
#include <numbers>

namespace {

constexpr float HalfTurn = std::numbers::pi_v<float>;
constexpr int Holes = BeetleRun::Holes;

// A beetle comes to its hole by two places in front of it. The other places are anywhere on the field.
constexpr int Near = Holes, Far = 2 * Holes;
constexpr Point Field[] = {{55, 342}, {139, 342}, {223, 342}, {307, 342}, {391, 342}, // the holes
                           {55, 296}, {139, 296}, {223, 296}, {307, 296}, {391, 296}, // near them
                           {55, 236}, {139, 236}, {223, 236}, {307, 236}, {391, 236}, // farther away
                           {60, 60},  {150, 110}, {223, 50},  {300, 120}, {390, 64},  {223, 160}};

float Distance(PointF from, Point to) {
    return std::hypot(static_cast<float>(to.x) - from.x, static_cast<float>(to.y) - from.y);
}
bool IsAt(PointF at, int place) {
    constexpr float near = 5;
    return Distance(at, Field[place]) <= near;
}

constexpr int Second = 60; // steps

} // namespace

std::span<const Point> BeetleRun::Places() { return Field; }

void BeetleRun::Begin(const Goals& goals) {
    constexpr int least = 15, span = 10; // seconds until a beetle goes home
    constexpr PointF start{185, 187};
    constexpr float apart = 30;
    constexpr int nowhere = -1;
    m_phase = Phase::Ready;
    m_steps = 0;
    m_goals = goals;
    for (std::size_t number = 0; number < Beetles; ++number) {
        Runner& runner = m_runners[number] = {};
        runner.at = {start.x, start.y + apart * static_cast<float>(number)};
        runner.heading = HalfTurn;
        runner.place = nowhere;
        // 900 to 1440 steps. GoOn comes last because NextPlace reads the goals, the steps and the
        // place set before it. The place -1 is neither near nor far, so the first aim is some
        // place from Far on.
        runner.steps = (least + m_random.Below(span)) * Second;
        GoOn(number);
    }
}

void BeetleRun::Step() {
    // 48, 84 and 144 steps: the beetles stand still for 2.4 seconds and first move in the step
    // after that.
    constexpr int steady = Second * 8 / 10, go = Second * 14 / 10, run = Second * 24 / 10;
    if (m_phase == Phase::Over) return;
    ++m_steps;
    if (m_phase != Phase::Running) {
        m_phase = m_steps < steady ? Phase::Ready
                  : m_steps < go   ? Phase::Steady
                  : m_steps < run  ? Phase::Go
                                   : Phase::Running;
        return;
    }
    bool over = true;
    for (std::size_t number = 0; number < Beetles; ++number) {
        if (!IsHome(number)) Run(number);
        over &= IsHome(number);
    }
    if (over) m_phase = Phase::Over;
}

bool BeetleRun::IsHome(std::size_t number) const {
    const Runner& runner = m_runners.at(number);
    return runner.steps <= 0 && IsAt(runner.at, m_goals.at(number));
}

int BeetleRun::NextPlace(std::size_t number) {
    const Runner& runner = m_runners[number];
    const int from = runner.place, goal = m_goals[number];
    const bool isNear = Near <= from && from < Far, isFar = Far <= from && from < Far + Holes;
    // The way home leads over far and near to the hole: for goal 2 it is 12, 7, 2. From 8, in
    // front of a wrong hole, it is 13, 12, 7, 2.
    if (runner.steps <= 0) {
        if (from == goal + Near || from == goal + Far) return from - Holes;
        return isNear ? from + Holes : goal + Far;
    }
    if (isNear) return from + Holes;
    // In front of the holes, a beetle often pretends to go into one.
    constexpr int whole = 100, often = 80;
    // The counter is shared by the beetles and rises only when the draw succeeds, so every second
    // success is a feint. From 12 the beetle runs to 7, and isNear then sends it back to 12.
    if (isFar && m_random.Below(whole) < often && ++m_turns % 2 == 0) return from - Holes;
    constexpr int others = static_cast<int>(std::size(Field)) - Far;
    if (from < Far) return Far + m_random.Below(others);
    const int next = Far + m_random.Below(others - 1);
    // Skips the present place: from 12, a draw of 12 becomes 13, while 11 stays 11.
    return next < from ? next : next + 1;
}

void BeetleRun::GoOn(std::size_t number) {
    constexpr int slowest = 200, span = 100; // hundredths of a pixel in a step
    Runner& runner = m_runners[number];
    runner.place = NextPlace(number);
    const Point to = Field[runner.place];
    const float x = static_cast<float>(to.x) - runner.at.x, y = static_cast<float>(to.y) - runner.at.y;
    // At least 1, so a beetle already at its place causes no division by zero. The speed is split
    // by the size of x and y: 30 and 40 pixels at speed 2.1 give 0.9 and 1.2.
    const float sum = std::max(std::abs(x) + std::abs(y), 1.f);
    const float speed = static_cast<float>(slowest + m_random.Below(span)) / 100;
    runner.speed = {speed * x / sum, speed * y / sum};
    runner.target = std::atan2(x, -y);
}

void BeetleRun::Run(std::size_t number) {
    constexpr float turn = 0.4f, whileTurning = 0.2f, legStep = 0.5f, legs = 1.5f;
    Runner& runner = m_runners[number];
    --runner.steps;
    if (IsAt(runner.at, runner.place)) GoOn(number);
    if ((runner.legs += legStep) >= legs) {
        runner.legs = 0;
        runner.picture = 1 - runner.picture;
    }
    // The remainder lies within half a turn either way, so the beetle turns the shorter way round.
    // Turning only slows it; its path stays straight.
    const float rest = std::remainder(runner.target - runner.heading, 2 * HalfTurn);
    const bool turns = std::abs(rest) > turn;
    runner.heading = turns ? runner.heading + std::copysign(turn, rest) : runner.target;
    const float part = turns ? whileTurning : 1;
    runner.at = {runner.at.x + part * runner.speed.x, runner.at.y + part * runner.speed.y};
}
