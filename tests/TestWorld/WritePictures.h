#pragma once
// Every picture file of the test world, into a game's folder over what is there:
//
//     WritePictures(folder);                    // takes some seconds, on all cores
//     WritePictures(folder, "data\\ext\\item"); // only the files whose names begin so
//
// A feature that needs pictures of its own brings them with its subject (Subject.h).

#include "Support/ByteWriter.h"
#include "Support/Settings.h"
#include "TestWorld/Art.h"

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

struct PictureFile {
    std::string name;
    std::function<ByteWriter()> make;
    std::vector<std::string> copies = {}; // other names of the same file
    std::string edition = {};             // changes with code that only draws this one, as a subject's does
};

// What an item looks like in the bag.
struct ItemLook {
    int id;
    Art::Item item;
};

void WritePictures(const std::filesystem::path& folder, std::string_view begin = {});

// A folder beside the test programs that holds all of them. The first test that asks waits while they are
// drawn; the others find them there, in later runs too.
std::filesystem::path DrawnWorld();

std::vector<PictureFile> FigureFiles();    // who walks on the map
std::vector<PictureFile> ZoneFiles();      // the map itself and what stands there
std::vector<PictureFile> ItemFiles();      // what lies there and in bags
std::vector<PictureFile> InterfaceFiles(); // windows and pointers
std::vector<PictureFile> StorageFiles();   // of the storage and the anvil
std::vector<PictureFile> HeroFiles();      // the hero's values and skills
std::vector<PictureFile> CallingFiles();   // what else he becomes
std::vector<PictureFile> ShopFiles();      // those of the shops
std::vector<PictureFile> FriendFiles();    // those of players who know each other
std::vector<PictureFile> DungeonFiles();   // of dungeons and their cards
std::vector<PictureFile> GuildFiles();     // of guilds, and their marks
std::vector<PictureFile> SiegeFiles();     // of castles
std::vector<PictureFile> DrawnEffects();   // what flashes and glows there
std::vector<PictureFile> ScreenFiles();    // the screens before the game
std::vector<PictureFile> ButtonFiles();    // the sets of buttons that windows share

// What costumes are marked with, besides their number.
inline const auto CostumeMark = static_cast<std::uint32_t>(Settings{}.CostumeOffset);
