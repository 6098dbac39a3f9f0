#pragma once
// Which mark a click leaves behind, by what it hits. Whoever controls the hero knows all this.

#include "World/CharacterId.h"

#include <optional>

struct ClickedObject {
    std::uint32_t id = NoCharacter;
    struct Record { // what is known of it, if anything
        int action = 0;
        int kind = 0;
        int type = 0;
        bool fights = false;
        int side = 0;
        int team = 0;
    };
    std::optional<Record> record = {};
};

struct ClickingHero {
    std::uint32_t id = 0;
    bool turns = false;              // on the spot: the arrow is there
    std::optional<int> chooses = {}; // a target for something, and in which mode
    int side = 0;
    int team = 0;
};

// Who may be attacked where the hero is.
struct FightingRules {
    int mode = 0; // 0: only monsters
    bool bySide = false;
    bool byTeam = false;
};

// The current kind where a click changes nothing.
int EffectCursor(const ClickedObject& clicked, const ClickingHero& hero, const FightingRules& rules,
                 int current);
