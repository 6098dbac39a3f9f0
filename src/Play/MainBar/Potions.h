#pragma once
// The hero eats and drinks by himself when he has lost too much. The player says how much that is with the
// two sliders of the main bar, and on the way into the game by what he said last time.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Timers.h"
#include "World/Items/ItemRequests.h"

class Potions {
public:
    using Gauge = ItemRequests::Gauge;
    static constexpr int Highest = 104; // place of a slider; at 0 he never does

    explicit Potions(const GameTools& game);

    int place(Gauge gauge) const { return Of(gauge).place; }
    void Choose(Gauge gauge, int place);
    void Check(); // with all that changes his health

private:
    struct Rule {
        int place = 0;
        std::optional<int> rate = {}; // in percent, once there is a new one
    };
    const Rule& Of(Gauge gauge) const { return m_rules[gauge == Gauge::Hit ? 0 : 1]; }
    Rule& Of(Gauge gauge) { return m_rules[gauge == Gauge::Hit ? 0 : 1]; }
    static std::uint32_t Threshold(const Rule& rule, std::uint32_t whole);

    void Remember();
    void RecvAutoHpmp(PacketReader in);

    const GameTools& m_game;
    std::array<Rule, 2> m_rules;
    CMultiTimer m_timer;
    Hook m_health;
    CRecvRegistHandler<Potions> m_packets;
    PlaceHooks<Potions> m_places;
};
