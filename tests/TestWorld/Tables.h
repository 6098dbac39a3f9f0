#pragma once
// The tables of the test world: its inhabitants, items and skills. The designers' script is converted by the
// client's own converter; the other files are written here.

#include "Data/DataFolder.h"
#include "Support/ByteWriter.h"
#include "TestWorld/Art.h"

#include <span>
#include <string_view>

struct GameData;

// An inhabitant. Tables and packets use the number. The picture's number is in the names of its files, and
// the client also decides by it which services the inhabitant offers.
struct Inhabitant {
    int number;
    int picture;
    Art::Dweller dweller;
    std::string_view name; // UTF-8
    int sound = -1;        // -1 for people who don't fight
    int giant = 0;         // size in cells of one who has a gauge and doesn't flinch
};
std::span<const Inhabitant> AllInhabitants();

// Coins on the ground. Who picks them up has more gold.
inline constexpr std::uint32_t CoinWare = 10001;

// The designers' script in UTF-8, without and with the subjects' additions.
extern const std::string_view TableScript;
std::string WholeScript();

// Writes all game tables into a game folder, replacing old files. Throws when the converter refuses the
// script.
void WriteGameTables(const DataFolder& folder);

// Reads all tables of data\ext\sdata. The client reads them one by one while it is loading.
void LoadServerTables(GameData& data, const DataFolder& folder);

// The header of a file in data\ext\sdata, which its records follow.
inline ByteWriter TableHeader(int records) { return ByteWriter{}.u8(';').zeros(32).i32(records); }
