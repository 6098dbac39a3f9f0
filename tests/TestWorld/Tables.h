#pragma once
// The rules of the test world: who lives there, what they carry and can do. The designers' script goes
// through the client's own converter; the other files are written here.

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <span>
#include <string_view>

struct GameData;

// Who lives there. The number names them in the tables and in packets; the picture, in the names of their
// files, is also what clients know their services by.
struct Inhabitant {
    int number;
    int picture;
    Art::Dweller dweller;
    std::string_view name; // UTF-8
    int sound = -1;        // people who don't fight make none
    bool huge = false;     // with a gauge and attacks of its own
};
std::span<const Inhabitant> AllInhabitants();

// The designers' script, as they write it, but in UTF-8; and the same with what the subjects add to it.
extern const std::string_view TableScript;
std::string WholeScript();

// All game tables into a game's folder, over what is there. Throws when the converter refuses the script.
void WriteGameTables(const DataFolder& folder);

// All tables of data\ext\sdata; the client reads them one by one while its loading bar moves.
void LoadServerTables(GameData& data, const DataFolder& folder);

// How a file of data\ext\sdata begins; its records follow.
inline ByteWriter TableHeader(int records) { return ByteWriter{}.u8(';').zeros(32).i32(records); }
