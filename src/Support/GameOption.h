#pragma once
// The player's options, kept in GameOption.ini. The sizes of the fonts are in the same file.
//
//     IniFile file{gameFolder / "GameOption.ini"};
//     auto option = LoadGameOption(file);
//     ...
//     SaveGameOption(option, file);
//     file.Save();

#include "Support/IniFile.h"

struct GameOption {
    bool StartWindowMode = true;
    bool EmulationOnly = false; // the picture is shown without the graphics card, from the next start on
    int SoundVolume = 0;        // hundredths of a decibel: -10000 is silent, 0 is full
    int BGMVolume = 0;
    int AutoHPSet = 0; // 0 to 104
    int AutoMPSet = 0;
    bool TutorialHelpMessage = true;
    bool RejectFriendInvite = false;
    bool WeatherEffect = false;
    bool FogEffect = false;
    bool InstDungeonParty = true;
    bool ShodowMoveEffect = false;
    unsigned InventorySortOption1 = 0;
    bool InventorySortOption2 = true;
    unsigned PyogukSortOption1 = 0;
    bool PyogukSortOption2 = true;
    unsigned CashPyogukSortOption1 = 0;
    bool CashPyogukSortOption2 = true;
    std::string GuildMarkPath = {}; // the picture that was uploaded last as the guild's mark
    std::string DoorplatePath = {}; // the picture over the training centre's door, as the player typed it

    friend bool operator==(const GameOption&, const GameOption&) = default;
};

// Options that the game server keeps. All are on until the server sends them.
struct GameOptionSwitches {
    bool music = true;
    bool effects = true;
};

GameOption LoadGameOption(const IniFile& file);
void SaveGameOption(const GameOption& option, IniFile& file);
