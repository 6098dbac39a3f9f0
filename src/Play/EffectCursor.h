#pragma once
// Chooses the mark that a click leaves behind, depending on what was clicked. The caller provides all facts. Nothing in
// the game provides sides, teams and who fights.

#include "World/CharacterId.h"

#include <optional>

struct ClickedObject {
    std::uint32_t id = NoCharacter;
    struct Record { // what is known about a character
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
    bool turns = false; // the hero turns on the spot and has an arrow
    int war = 0;        // 1: of guilds, nobody talks to the hero; 2: for a castle, only some don't
    int side = 0;
    int team = 0;
};

// Whom the hero may attack in this zone.
struct FightingRules {
    int mode = 0; // 0: only monsters
    bool bySide = false;
    bool byTeam = false;
};

// Returns `current` when the click doesn't change the mark.
int EffectCursor(const ClickedObject& clicked, const ClickingHero& hero, const FightingRules& rules,
                 int current);
