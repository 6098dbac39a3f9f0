#pragma once
// What the server tells only the hero's own player. What other players see, too, is in the hero's record
// (CharacterTable::hero).

#include <array>
#include <cstdint>
#include <string>
#include <vector>

struct OwnCharData {
    std::uint32_t user_id = 0; // id of the hero's record
    int level = 0;
    std::uint32_t hit = 0, max_hit = 0;
    std::uint32_t mana = 0, max_mana = 0;
    std::uint64_t gold = 0;
    std::uint64_t points = 0;
    std::array<std::uint16_t, 4> stats{};  // strength, skill, toughness; the fourth comes from another packet
    std::array<std::uint16_t, 4> stats2{}; // mastery of each weapon
    std::uint32_t own_weight = 0, own_max_weight = 0;
    int merit = 0;
    std::uint32_t fighting_spirit = 0, medal_points = 0;
    // Progress to the next point, in per cent: of three statistics, of mana and of four weapons.
    std::array<std::uint8_t, 8> attribute_values{};
    std::uint8_t info_byte = 0;  // progress to the next level, in per cent
    std::uint32_t ki_strike = 0; // grows with the time played
    std::string guild_name;

    std::uint32_t dead_popup = 0; // not 0: the dead hero's player can choose where to revive

    std::string fame_title;
    int fame_rank = 1; // rank of the fame, 1 to 14
    std::string spouse_name;
    std::uint32_t latency_value = 0;               // of 360; the main bar shows it
    std::array<std::uint32_t, 4> coll_skill_exp{}; // experience in each trade
    struct Extra {                                 // bonus on top of the hero's own values
        std::uint32_t strength = 0, dexterity = 0, constitution = 0, weapon = 0;
    } extra;
    struct Astat { // the same bonus from another packet
        std::uint32_t strength = 0, toughness = 0, weapon = 0;
    } astat;
    struct Ranked {
        int value = 0;
        std::string name;
    };
    std::vector<Ranked> ranking; // the ranking that the player looked up last
    struct Buff {
        int kind = 0, value1 = 0, value2 = 0;
        std::uint32_t icon = 0; // serial number of an item
    };
    std::vector<Buff> buff_list;
};
