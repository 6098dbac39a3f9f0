#pragma once
// Draws castles' news on the minimap: the totems of a war, the positions that the server has reported, and the guilds
// that own or fight for other places.

#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/War.h"

class SiegeMap {
public:
    SiegeMap(const GameTools& game, const War& war, Minimap& minimap);

private:
    void Draw(const Minimap::Sheet& map) const;
    void DrawTotems(const Minimap::Sheet& map, int castle) const;
    void DrawPlaces(const Minimap::Sheet& map) const;
    void DrawOwners(const Minimap::Sheet& map) const;
    bool IsFriend(std::uint16_t guild) const {
        return guild != 0 && m_war.LeaderOf(guild) == m_war.LeaderOf(m_war.guild());
    }
    void RecvPlace(PacketReader in);
    void RecvScan(PacketReader in);

    const GameTools& m_game;
    const War& m_war;
    std::vector<Cell> m_scan; // positions that are shown for a while
    Milliseconds m_scanEnds = 0;
    struct Corner { // the corner of the map that shows the guilds' camps
        std::uint16_t guild = 0;
        int value = 0;
        std::string name;
    };
    std::array<Corner, 8> m_corners;
    std::array<std::uint16_t, 4> m_owners{}; // of the old castles

    CRecvRegistHandler<SiegeMap> m_packets;
    Hook m_drawn;
    PlaceHooks<SiegeMap> m_places;
};
