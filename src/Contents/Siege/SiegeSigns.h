#pragma once
// What the picture shows during a war: clocks and totems at the upper right, signs over the fighters, totems
// on the map, and the owners' flags on buildings.

#include "Minimap/Minimap.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/War.h"

class SiegeSigns {
public:
    SiegeSigns(const GameTools& game, const War& war, Minimap& minimap);

private:
    void DrawClocks(const RenderTarget& screen) const;
    void DrawMember(const RenderTarget& view, const DrawObject& who) const;
    void DrawFlags(const RenderTarget& view) const;
    void DrawOnMap(const Minimap::Sheet& map) const;
    void DrawTotems(const Minimap::Sheet& map, int castle) const;
    void DrawPlaces(const Minimap::Sheet& map) const;
    void DrawOwners(const Minimap::Sheet& map) const;
    bool IsFriend(std::uint16_t guild) const {
        return guild != 0 && m_war.LeaderOf(guild) == m_war.LeaderOf(m_war.guild());
    }
    void Announce(int zone, std::uint32_t message) const;
    void RecvPlace(PacketReader in);
    void RecvScan(PacketReader in);

    const GameTools& m_game;
    const War& m_war;
    std::vector<Cell> m_scan; // positions that the map shows for a while
    Milliseconds m_scanEnds = 0;
    struct Corner { // the corner of the map that shows the guilds' camps
        std::uint16_t guild = 0;
        int value = 0;
        std::string name;
    };
    std::array<Corner, 8> m_corners;
    std::array<std::uint16_t, 4> m_owners{}; // of the old castles
    std::array<std::uint16_t, 3> m_flags{};  // of buildings

    CRecvRegistHandler<SiegeSigns> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<SiegeSigns> m_places;
};
