#pragma once
// What only one feature knows and others have to ask: `world.ask.contest()` in the world and in features,
// `ui.ask.money()` in windows.

#include "Data/Images.h"
#include "Places/Answer.h"

class char_type; // declared in World

// The contests. The hero fights in one of them at most.
enum class Contest { None, InfinityGym, BattleOfTheWarrior, Warlords };

// The boss in the hero's zone.
struct BossFight {
    int phase = 0;

    friend bool operator==(const BossFight&, const BossFight&) = default;
};

struct Questions {
    // About the hero.
    Answer<std::uint64_t()> money;      // how much the hero can give away
    Answer<std::uint64_t()> shownMoney; // gold or points, as the player has chosen in the inventory
    Answer<int(int skill)> skillLevel;  // 0: the hero hasn't learned the skill
    Answer<bool()> isMember;            // the player has the premium service
    Answer<bool()> worksAtTrade;        // the hero is working with a life skill
    Answer<bool()> gambles;
    Answer<bool()> isInExpertDungeon;
    Answer<bool()> isBoundForExpertDungeon; // it begins soon, or the hero is already inside

    // What goes on around the hero.
    Answer<Contest()> contest;
    Answer<std::optional<BossFight>()> boss;
    Answer<bool()> castleFight;
    Answer<bool()> wedding;
    Answer<bool()> storms;            // a thunderstorm, in zones where it can rain
    Answer<bool()> celebratedWeather; // weather that the game has a text for
    Answer<bool()> beginsPrologue;    // the hero's story begins, and with it a storm

    // About others.
    Answer<ImgRecord(const char_type& who)> teamMark; // shows the team in a fight; empty for none

    // About the player's screen.
    Answer<bool()> hidesCharacters;   // a picture fills the middle: nobody is seen beside it
    Answer<int()> gameOnScreen;       // window number of the game that the player plays; 0: none
    Answer<bool()> questDialogueOpen; // the quest dialogue hides everything else
    Answer<int()> pointer;            // which cursor a feature wants; 0: the normal one
};
