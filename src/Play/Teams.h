#pragma once
// The teams of a fight between players. The server says who belongs to which team. A mark over their heads and beside
// their names shows it, and members of another team can be attacked without holding Ctrl.
//
//     Teams m_armies{game, {.first = 0, .count = 2, .picture = 50, .isField = IsBattlefield}};

#include "Play/GameTools.h"
#include "World/DrawObjects.h"
#include "World/PerCharacter.h"

class Teams {
public:
    struct Marks {
        int first;                 // number of the first team; all other numbers mean no team
        int count;                 // how many teams have a mark
        int picture;               // mark of the first team, among the game's interface pictures
        bool (*isField)(int zone); // only there the marks are shown
    };

    Teams(const GameTools& game, Marks marks);

    // Reads a packet with a character's serial number and team. `packet` is its name for the log.
    void Hear(PacketReader in, std::string_view packet);
    void Leave(); // the hero belongs to no team any more

    bool PointsAtRival();

private:
    std::optional<int> TeamOf(const char_type& who); // counts from 0
    ImgRecord MarkOf(const char_type& who);
    void DrawMark(const RenderTarget& view, const char_type& character);

    const GameTools& m_game;
    Marks m_marks;
    PerCharacter<int> m_teams;
    std::vector<Hook> m_hooks;
};
