#pragma once
// The sounds of the test world: short pieces of music and about a hundred effects, all made by code.

#include "Data/DataFolder.h"
#include "Platform/SoundFile.h"

#include <string>
#include <utility>
#include <vector>

// Writes all sound files and the list of effects into a game folder, replacing old files.
void WriteSounds(const DataFolder& folder);

// The file for a range of the game's sound numbers, and how often it can play at the same time. Other numbers
// are silent.
struct SoundNumbers {
    int first, last;
    const char* file;
    int voices = 1;
};

// The pieces repeat without a gap.
Recording VillageMusic();
Recording FieldMusic();
Recording LoginMusic();
Recording RainMusic();

// Sound effects with their file names.
std::vector<std::pair<std::string, Recording>> Effects();
