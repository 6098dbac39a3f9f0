#pragma once
// The teams of a fight between players. The server says who belongs to which team. A mark over their heads shows
// it, and members of another team can be attacked without holding Ctrl.
//
//     Teams m_armies{game, {.first = 0, .count = 2, .picture = 50}};

#include "Play/GameTools.h"
#include "World/DrawObjects.h"
#include "World/PerCharacter.h"

class Teams {
public:
    struct Marks {
        int first;   // number of the first team; all other numbers mean no team
        int count;   // how many teams have a mark
        int picture; // mark of the first team, among the game's interface pictures
    };

    Teams(const GameTools& game, Marks marks)
        : m_game{game}, m_marks{marks}, m_teams{game.world.characters} {}

    // Reads a packet with a character's serial number and team. `packet` is its name for the log.
    void Hear(PacketReader in, std::string_view packet);
    void Leave(); // the hero belongs to no team any more

    bool PointsAtRival();
    void DrawMark(const RenderTarget& view, const DrawObject& who);

private:
    std::optional<int> TeamOf(const char_type& who); // counts from 0

    const GameTools& m_game;
    Marks m_marks;
    PerCharacter<int> m_teams;
};
