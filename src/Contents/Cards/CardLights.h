#pragma once
// Light around players who wear cards: a ring around each who has a legendary set, and a flash over the hero
// when the set in use gains or loses its further effect.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "World/PerCharacter.h"

class CardLights {
public:
    explicit CardLights(const GameTools& game);

    void Flash(bool begins); // brighter and brighter when the effect begins, darker when it ends
    void Clear() { m_flash.reset(); }

private:
    void RecvLegendCardset(PacketReader in);
    void DrawAura(const RenderTarget& view, const DrawObject& who);
    void DrawFlash(const RenderTarget& view, const DrawObject& hero);

    struct Light {
        Milliseconds since;
        bool begins;
        bool heard = false;
    };
    const GameTools& m_game;
    PerCharacter<int> m_auras{m_game.world.characters}; // 0: none
    std::optional<Light> m_flash;
    CRecvRegistHandler<CardLights> m_packets;
    PlaceHooks<CardLights> m_places;
};
