#pragma once
// What only features know, for everybody who has to ask: the world and all features as in `world.ask.contest()`,
// windows as in `ui.ask.money()`.

#include "Places/Answer.h"

// In which the hero fights for a place of honour.
enum class Contest { None, InfinityGym, BattleOfTheWarrior, WarlordsWar };

// A game of the fair that has the whole screen.
enum class GameScreen { None, Dice, Beetles, Bow, Boxes, Archives, BeastsWar };

// The boss of the zone that the hero is in.
struct BossFight {
    int phase = 0;
    int health = 100; // in per cent

    friend bool operator==(const BossFight&, const BossFight&) = default;
};

struct Questions {
    // The hero.
    Answer<std::uint64_t()> money;     // that he can give away
    Answer<int(int skill)> skillLevel; // 0: he hasn't learned it
    Answer<bool()> isMember;           // of the premium service
    Answer<bool()> wearsPremiumCostume;
    Answer<bool()> worksAtTrade; // with a life skill
    Answer<bool()> gambles;
    Answer<bool()> isInExpertDungeon;

    // What goes on around him.
    Answer<Contest()> contest;
    Answer<std::optional<BossFight>()> boss;
    Answer<bool()> castleFight;
    Answer<bool()> wedding;
    Answer<bool()> storms;            // with rain, where it can rain
    Answer<bool()> celebratedWeather; // there are words for it
    Answer<bool()> beginsPrologue;    // whose story begins with a storm

    // The player's screen.
    Answer<GameScreen()> gameScreen;
    Answer<bool()> questDialogueOpen; // it has the screen to itself
    Answer<int()> pointer;            // a kind of cursor; 0: the plain one
};
