#pragma once
// Three beetles run around on a field with five holes. After a while each of them goes to the hole that the
// server has chosen. Positions are relative to the field.

#include "Platform/Geometry.h"
#include "Support/Clock.h"

#include <array>
#include <span>

class BeetleRun {
public:
    static constexpr std::size_t Beetles = 3;
    static constexpr int Holes = 5;
    using Goals = std::array<int, Beetles>; // the beetles' holes, from 0

    struct Beetle {
        PointF at = {};    // the beetle's middle
        float heading = 0; // clockwise in radians; 0 is up
        int picture = 0;   // 0 or 1, while it moves its legs
    };
    enum class Phase { Ready, Steady, Go, Running, Over };

    explicit BeetleRun(Random& random) : m_random{random} {}

    void Begin(const Goals& goals);
    void Step(); // a sixtieth of a second passes
    Phase phase() const { return m_phase; }
    const Beetle& beetle(std::size_t number) const { return m_runners.at(number); }
    bool IsHome(std::size_t number) const;
    const Goals& goals() const { return m_goals; }

    static std::span<const Point> Places(); // the holes, and then all others to which a beetle can run

private:
    struct Runner : Beetle {
        int place = 0;     // the number of the place to which it runs
        int steps = 0;     // steps until the beetle goes home
        float target = 0;  // the heading to its place
        PointF speed = {}; // movement in each step
        float legs = 0;
    };
    int NextPlace(std::size_t number);
    void GoOn(std::size_t number);
    void Run(std::size_t number);

    Random& m_random;
    Phase m_phase = Phase::Over;
    int m_steps = 0;
    int m_turns = 0; // how often a beetle in front of the holes has decided where to go
    Goals m_goals{};
    std::array<Runner, Beetles> m_runners;
};
