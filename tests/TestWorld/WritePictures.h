#pragma once
// Writes all picture files of the test world into a game folder, replacing old files:
//
//     WritePictures(folder);                    // takes some seconds, on all cores
//     WritePictures(folder, "data\\ext\\item"); // only files whose names begin like this
//
// A feature that needs pictures of its own adds them with its subject (Subject.h).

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
    std::vector<std::string> copies = {}; // other names under which the same file is written
    // Changes with the code that draws only this file, so that it is drawn again.
    std::string edition = {};
};

// The look of an item in the bag.
struct ItemLook {
    int id;
    Art::Item item;
};
Art::Item LookOf(std::uint32_t item); // throws when the item has no look of its own

void WritePictures(const std::filesystem::path& folder, std::string_view begin = {});

// A folder beside the test programs that contains all pictures. The first test that needs it waits until they
// are drawn. All others, also in later runs, use the existing files.
std::filesystem::path DrawnWorld();

std::vector<PictureFile> FigureFiles();    // characters and map objects
std::vector<PictureFile> ZoneFiles();      // maps and the objects on them
std::vector<PictureFile> ItemFiles();      // items on the ground and in bags
std::vector<PictureFile> InterfaceFiles(); // windows and pointers
std::vector<PictureFile> StorageFiles();   // the storage and the anvil
std::vector<PictureFile> HeroFiles();      // the hero's values and skills
std::vector<PictureFile> CallingFiles();   // classes, meridians and the like
std::vector<PictureFile> ShopFiles();      // shops
std::vector<PictureFile> FriendFiles();    // parties, letters and buddies
std::vector<PictureFile> DungeonFiles();   // dungeons and reward cards
std::vector<PictureFile> GuildFiles();     // guilds and their marks
std::vector<PictureFile> SiegeFiles();     // castles
std::vector<PictureFile> DrawnEffects();   // effects in the world
std::vector<PictureFile> ScreenFiles();    // the screens before the game
std::vector<PictureFile> ButtonFiles();    // shared sets of buttons

// Is added to a costume's number to get the identifier in its file.
inline const auto CostumeMark = static_cast<std::uint32_t>(Settings{}.CostumeOffset);
