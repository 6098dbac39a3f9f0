#pragma once
// What only features know, for everybody who has to ask: the world and all features as in `world.ask.contest()`,
// windows as in `ui.ask.money()`.

#include "Places/Answer.h"

// The hero fights in one of them at most.
enum class Contest { None, InfinityGym, BattleOfTheWarrior, Warlords };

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
    Answer<bool()> beginsPrologue;    // the hero's story, with a storm

    // The player's screen.
    Answer<int()> gameOnScreen;       // the number of its window; 0: the player plays none
    Answer<bool()> questDialogueOpen; // it has the screen to itself
    Answer<int()> pointer;            // a kind of cursor; 0: the plain one
};
