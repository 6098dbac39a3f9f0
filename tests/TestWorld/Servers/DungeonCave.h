#pragma once
// Inside of a dungeon: a boss, whom hired companions fight, too, and then the reward cards.
//
//     DungeonCave cave{game, hunters, 2};
//     cave.Live(hunters); // once a second, until the dungeon has ended

#include "TestWorld/Servers/Game.h"

using Hunters = std::vector<Character*>; // the leader is the first

class DungeonCave {
public:
    DungeonCave(Game& game, const Hunters& hunters, int difficulty);
    DungeonCave(const DungeonCave&) = delete;
    ~DungeonCave();

    void Live(const Hunters& hunters);
    void Draw(Player& player, int order);
    bool ended() const { return !m_boss && m_game.loop.Now() >= m_ends; }

private:
    void Deal(Player& player);
    bool TakeTicket(Player& player); // for drawing a second card

    Game& m_game;
    const int m_difficulty;
    const int m_luck;
    Being* m_boss;
    Milliseconds m_ends;
};

void LeaveCave(Game& game, Character& who); // when the character is in a dungeon
