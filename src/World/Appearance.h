#pragma once
// Which pictures somebody has. The server describes players by what they are and wear, and NPCs by their
// kind.
//
//     Wear(character, AppearanceOf(player, sprites, npcs));

#include "Data/SpriteSets.h"
#include "Data/Tables/ProfileTables.h"
#include "World/char_type.h"

struct PlayerLook {
    int sex = 0;
    int form = 0; // of his sex
    int cls = 0;
    int grade = 1;
    int rank = 0;           // within the grades above the sixth
    int special = 0;        // these grades have two special looks: 1 and 2
    std::uint16_t code = 0; // he looks like something else
    bool figure = false;    // which he bought
};

struct Appearance {
    SpriteSets::Set sprite;
    std::uint32_t pos = 0;
    int essen_flag = 0;
    bool alt_attack_mode = false;
    bool monster = false;
};

// What a player is, without what he may look like instead.
PlayerLook LookOf(const char_type& player);
Appearance AppearanceOf(const PlayerLook& player, SpriteSets& sprites, const NpcProfile& npcs);
// Of an NPC by his kind.
Appearance AppearanceOf(std::uint32_t proto, SpriteSets& sprites, const NpcProfile& npcs);

// With the pace at which these pictures follow each other.
void Wear(char_type& character, Appearance appearance);
// A costume over that; 0 takes it off.
void WearCostume(char_type& character, int costume, SpriteSets& sprites);

// As it stands over his head, in two colours and behind his guild's.
std::string ShownName(std::string_view name, std::string_view guild, int colours);

// The step within a grade, as pictures count it; nothing for grades that have none.
std::optional<int> GetRankStepLevel(int grade, int step);
