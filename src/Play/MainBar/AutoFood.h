#pragma once
// Lets the hero eat and drink automatically when health or mana is low. The player sets the limits with two
// sliders on the main bar; they are stored for the next session.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Timers.h"
#include "World/Items/ItemRequests.h"

class AutoFood {
public:
    static constexpr int Highest = 104; // the slider's highest position; 0 switches it off

    explicit AutoFood(const GameTools& game);

    int place(Meal meal) const { return Of(meal).place; }
    void Choose(Meal meal, int place);
    void Check(); // call it when the hero's health or mana changes

private:
    struct Rule {
        int place = 0;
        std::optional<int> rate = {}; // in per cent; set when the player has changed it
    };
    const Rule& Of(Meal meal) const { return m_rules[meal == Meal::Hit ? 0 : 1]; }
    Rule& Of(Meal meal) { return m_rules[meal == Meal::Hit ? 0 : 1]; }
    static std::uint32_t Threshold(const Rule& rule, std::uint32_t whole);

    void Remember();
    void RecvAutoHpmp(PacketReader in);

    const GameTools& m_game;
    std::array<Rule, 2> m_rules;
    CMultiTimer m_timer;
    Hook m_health;
    CRecvRegistHandler<AutoFood> m_packets;
    PlaceHooks<AutoFood> m_places;
};
