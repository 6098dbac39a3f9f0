#pragma once
// A world without characters, screen, sounds, files or a network, for tests and benchmarks.

#include "TestWorld/TestFolder.h"
#include "TestWorld/TestTime.h"
#include "World/World.h"

struct EmptyWorld : TestTime {
    explicit EmptyWorld(PixelDepth depth = PixelDepth::Rgb565) : pictures{files.folder, depth} {}

    TestFolder files;
    Random random{1};
    GameOption option;
    GameOptionSwitches switches;
    C_Sound sound{nullptr, files.folder, clock, random, option, switches};
    GameData data;
    TextDeal texts;
    ImageSource pictures;
    SpriteSets sprites{pictures, 0};
    World world{{pictures, data, sprites, sound, clock, random, files.log, texts}};
};
