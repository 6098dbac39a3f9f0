#pragma once
// Chooses a character's pictures. The server describes players by class, grade and clothes, and NPCs by their
// kind.
//
//     Wear(character, AppearanceOf(player, sprites, npcs));

#include "Data/SpriteSets.h"
#include "Data/Tables/ProfileTables.h"
#include "World/char_type.h"

#include <algorithm>

struct PlayerLook {
    int sex = 0;
    int form = 0; // which of the sex's looks
    int cls = 0;
    int grade = 1;
    int rank = 0;           // rank within a grade above the sixth
    int special = 0;        // these grades have two special looks: 1 and 2
    std::uint16_t code = 0; // not 0: the player looks like something else
    bool figure = false;    // the player has bought an avatar
};

struct Appearance {
    SpriteSets::Set sprite;
    std::uint32_t pos = 0;
    int essen_flag = 0;
    bool alt_attack_mode = false;
    bool monster = false;
};

// The look without any disguise.
PlayerLook LookOf(const char_type& player);
Appearance AppearanceOf(const PlayerLook& player, SpriteSets& sprites, const NpcProfile& npcs);
// The pictures of an NPC, by its kind.
Appearance AppearanceOf(std::uint32_t proto, SpriteSets& sprites, const NpcProfile& npcs);

// Gives the character these pictures and their frame rates.
void Wear(char_type& character, Appearance appearance);
// Puts a costume over the normal pictures; 0 takes it off.
void WearCostume(char_type& character, int costume, SpriteSets& sprites);

// The name as it is shown over the head: in one of two colours and after the guild's name.
std::string ShownName(std::string_view name, std::string_view guild, int colours);

// Grades count from 1 to 19. Any other number means the nearest.
constexpr int Grade(int number) { return std::clamp(number, 1, 19); }
// The step within a grade, as the pictures count it; nothing for grades without steps.
std::optional<int> GetRankStepLevel(int grade, int step);
