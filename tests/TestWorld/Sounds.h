#pragma once
// What the test world sounds like: short pieces of music and some hundred effects, all made by code.

#include "Data/DataFolder.h"
#include "Platform/SoundFile.h"

#include <string>
#include <utility>
#include <vector>

// Every sound file and the list of effects, into a game's folder over what is there.
void WriteSounds(const DataFolder& folder);

// What is heard for the game's numbers, and how often at the same time. Other numbers are silent.
struct SoundNumbers {
    int first, last;
    const char* file;
    int voices = 1;
};

// Each repeats without a seam.
Recording VillageMusic();
Recording FieldMusic();
Recording LoginMusic();

// Sounds that are heard when something happens, by the names of their files.
std::vector<std::pair<std::string, Recording>> Effects();
