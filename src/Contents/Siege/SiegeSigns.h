#pragma once
// Draws the signs of a war into the game's picture: clocks and totems at the upper right, marks over the fighters, and
// the owners' flags on buildings.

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
    void Announce(int zone, std::uint32_t message) const;

    const GameTools& m_game;
    const War& m_war;
    std::array<std::uint16_t, 3> m_flags{}; // the guilds that own buildings

    CRecvRegistHandler<SiegeSigns> m_packets;
    Hook m_news;
    PlaceHooks<SiegeSigns> m_places;
};
