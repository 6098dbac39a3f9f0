#pragma once
// Fighters of the server in a zone where players fight each other, so that a single player has companions and enemies.
//
//     Gladiators fighters{game, {FieldZone, Middle}, {"青龙将", "赤焰将"}};
//     fighters.ComeAll(FieldZone);
//     fighters.Fight([](Character& by, Character& whom) { return TeamOf(by) != TeamOf(whom); }); // again and again
//     fighters.GoAll();

#include "TestWorld/Servers/Fights.h"

#include <deque>

struct Gladiator : Character {
    Fighter books{.hit = 160, .mostHit = 160, .strength = 10, .pause = 1400, .worth = 10};
    Spot home;
    int army = 0; // 0 or 1
    Milliseconds next = 0;
    bool there = false;
};

class Gladiators {
public:
    Gladiators(Game& game, const Spot& middle, std::initializer_list<const char*> names);

    std::deque<Gladiator>& all() { return m_all; }

    void Come(Gladiator& fighter, const Spot& place);
    void ComeAll(int zone);
    void GoAll();

    // Each one attacks the nearest character that it is allowed to attack.
    void Fight(const std::function<bool(Character& by, Character& whom)>& mayStrike);

private:
    void Go(Gladiator& fighter);
    void Approach(Gladiator& fighter, Character& enemy);

    Game& m_game;
    std::deque<Gladiator> m_all;
};

// Tells the player on which side everybody in sight fights. A client forgets all characters on the way into a zone, so
// this is sent again and again.
void TellSides(Player& player, int main, int sub, const std::function<int(Character& who)>& sideOf);
