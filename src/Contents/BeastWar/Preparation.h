#pragma once
// Before a fight each player spends points on the four values of a beast, and can bet gold on its victory.

#include "BeastWar/Beasts.h"

#include "Support/At.h"

#include <array>

class Preparation {
public:
    static constexpr int Values = 4;
    static constexpr std::array<std::uint32_t, 4> Stakes{0, 10'000, 1'000, 50'000};

    struct Plan {
        std::array<int, Values> values{};
        int points = 0;      // points that the player can still spend
        bool marked = false; // the player's mark beside the stakes; only the server knows what it means
        std::uint32_t stake = 0;
    };

    static Preparation Read(PacketReader in);

    const Plan& plan() const { return m_plan; }
    std::array<int, 2> beasts() const { return m_beasts; } // the left and the right one
    std::uint64_t prize() const { return std::uint64_t{m_plan.stake} * 9 / 5; }

    bool IsRaised(int value) const { return At(m_plan, value) > At(m_told, value); }
    bool MayRaise() const { return m_plan.points > 0; }
    void Raise(int value);
    void Lower(int value);
    void SetStake(std::uint32_t gold) { m_plan.stake = gold; }
    void ToggleMark() { m_plan.marked = !m_plan.marked; }
    void Reset() { m_plan = m_told; }

private:
    static int At(const Plan& plan, int value) { return ::At(plan.values, value); }

    Plan m_told, m_plan; // the values from the server, and those that the player has chosen
    std::array<int, 2> m_beasts{};
};
