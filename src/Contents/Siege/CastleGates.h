#pragma once
// The three gates of each castle. Marks on the minimap say which of them are shut, and nobody can walk through a
// shut gate.

#include "Minimap/Minimap.h"
#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"
#include "Siege/War.h"

class CastleGates {
public:
    static constexpr int Count = 3; // of one castle

    CastleGates(const GameTools& game, const War& war, Minimap& minimap);

    bool IsShut(int castle, int gate) const;
    void ShutAll(int castle);

private:
    void Block();

    const GameTools& m_game;
    const War& m_war;
    Minimap& m_minimap;
    std::array<bool, Count> m_blocked{}; // the gates of the hero's field whose cells are blocked

    PlaceHooks<CastleGates> m_places;
};
