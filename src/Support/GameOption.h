#pragma once
// What the player has chosen, kept in GameOption.ini. The fonts keep their sizes in the same file.
//
//     IniFile file{gameFolder / "GameOption.ini"};
//     auto option = LoadGameOption(file);
//     ...
//     SaveGameOption(option, file);
//     file.Save();

#include "Support/IniFile.h"

struct GameOption {
    bool StartWindowMode = true;
    int SoundVolume = 0; // hundredths of a decibel: -10000 is silent, 0 is full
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
    std::string GuildMarkPath = {}; // of the picture that his guild got last
    std::string DoorplatePath = {}; // and of the one over the door of his training centre, as he typed it

    friend bool operator==(const GameOption&, const GameOption&) = default;
};

// What the player has chosen and the game server keeps. All is on until it tells.
struct GameOptionSwitches {
    bool music = true;
    bool effects = true;
};

GameOption LoadGameOption(const IniFile& file);
void SaveGameOption(const GameOption& option, IniFile& file);
