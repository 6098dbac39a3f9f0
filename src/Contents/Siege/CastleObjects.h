#pragma once
// Gates, towers and weapons in the field of a castle. The server says what stands there, and in which state.

#include "Siege/War.h"

namespace CastleObjects {

inline constexpr std::uint32_t WeaponPicture = 26; // a weapon that the hero can use

// The server's number for the place of a gate, which counts from 0.
std::uint32_t PlaceOfGate(int castle, std::uint32_t gate);

// Reads a packet about one object, and builds, changes or removes it.
void RecvCharBangpaObject(World& world, const War& war, PacketReader in);

} // namespace CastleObjects
