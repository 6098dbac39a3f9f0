#include "Siege/CastleGates.h"

namespace {

// The gates are the same in each field: the cell of the gate's mark, and the cells of its passage.
struct Gate {
    Cell at;
    std::initializer_list<Cell> passage;
};
const std::array<Gate, CastleGates::Count> Gates{{
    {{131, 126}, {{131, 125}, {131, 126}}},
    {{108, 149}, {{109, 148}, {108, 148}, {108, 149}, {107, 149}, {107, 150}}},
    {{85, 171}, {{85, 171}, {85, 170}}},
}};

constexpr int Shut = 2;                                          // state of a shut gate's mark
constexpr std::uint32_t GateOwner = LocalObjectBit | 0x0F000000; // owner of the cells that a shut gate blocks

} // namespace

CastleGates::CastleGates(const GameTools& game, const War& war, Minimap& minimap)
    : m_game{game}, m_war{war}, m_minimap{minimap}, m_places{game.places, *this} {
    const auto forget = [](CastleGates& gates) { gates.m_blocked = {}; }; // a new map has no blocked cells
    m_places.Attach({
        {MovePlace::Siege, &CastleGates::Block},
        {ZonePlace::MinimapMarks, forget},
        {ResetPlace::Zone, forget},
    });
}

bool CastleGates::IsShut(int castle, int gate) const {
    return m_minimap.StateAt(Castles::FieldOf(castle), At(Gates, gate).at) == Shut;
}

void CastleGates::ShutAll(int castle) {
    for (const Gate& gate : Gates) m_minimap.SetState(Castles::FieldOf(castle), gate.at, Shut);
}

void CastleGates::Block() {
    Zone* zone = m_game.world.zones.current();
    const auto castle = m_war.field();
    if (!zone || !castle) return;
    for (int gate = 0; gate < Count; ++gate) {
        const auto number = static_cast<std::size_t>(gate);
        const bool isShut = IsShut(*castle, gate);
        if (std::exchange(m_blocked[number], isShut) == isShut) continue;
        const auto owner = GateOwner | static_cast<std::uint32_t>(gate);
        zone->restore_object_masks(owner);
        if (isShut)
            for (const Cell cell : Gates[number].passage) zone->set_object_mask(owner, cell, 1);
    }
}
