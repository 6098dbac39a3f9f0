#pragma once
// The rules of the test world: who lives there, what they carry and can do. The designers' script goes
// through the client's own converter; the other files are written here.

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <string_view>

// The number by which the tables, the servers and the names of picture files know an inhabitant.
constexpr int NpcNumber(Art::Dweller dweller) { return static_cast<int>(dweller) + 1; }

extern const std::string_view TableScript;

// All game tables into a game's folder, over what is there. Throws when the converter refuses the script.
void WriteGameTables(const DataFolder& folder);

// How a file of data\ext\sdata begins; its records follow.
inline ByteWriter TableHeader(int records) { return ByteWriter{}.u8(';').zeros(32).i32(records); }
