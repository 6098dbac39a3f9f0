#pragma once
// Numbers of everything that stands on the map. The upper four bits say what it is; a player has none of
// them.

#include <cstdint>

inline constexpr std::uint32_t LocalObjectBit = 0x10000000; // created by this client, unknown to the server
inline constexpr std::uint32_t GroundItemBit = 0x20000000;
inline constexpr std::uint32_t NpcBit = 0x40000000; // a person to talk to
inline constexpr std::uint32_t MonsterBit = 0x80000000;
inline constexpr std::uint32_t KindBits = 0xF0000000;

inline constexpr std::uint32_t NoCharacter = 0xFFFFFFFF;

// Objects that only show an effect on a cell are numbered from here on (CharacterTable::alloc_local_char).
inline constexpr std::uint32_t FirstEffectObject = 0x10002710;
constexpr bool IsEffectObject(std::uint32_t id) { return id >= FirstEffectObject && id < GroundItemBit; }

constexpr bool IsLocalObject(std::uint32_t id) { return id & LocalObjectBit; }
constexpr bool IsGroundItem(std::uint32_t id) { return id & GroundItemBit; }
constexpr bool IsNpc(std::uint32_t id) { return id & NpcBit; }
constexpr bool IsMonster(std::uint32_t id) { return id & MonsterBit; }
constexpr bool IsPlayer(std::uint32_t id) { return !(id & KindBits); }
constexpr std::uint32_t PlainId(std::uint32_t id) { return id & ~KindBits; }
