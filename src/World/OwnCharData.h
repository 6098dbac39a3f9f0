#pragma once
// What the server tells a player of his own hero alone. What others see of him is in his record
// (CharacterTable::hero).

#include <array>
#include <cstdint>
#include <string>

struct OwnCharData {
    std::uint32_t user_id = 0; // the number of his record
    int level = 0;
    std::uint32_t hit = 0, max_hit = 0;
    std::uint32_t mana = 0, max_mana = 0;
    std::uint64_t gold = 0;
    std::uint64_t points = 0;
    std::array<std::uint16_t, 4> stats{};
    std::array<std::uint16_t, 4> stats2{};
    std::uint32_t own_weight = 0, own_max_weight = 0;
    int merit = 0;
    std::uint32_t fighting_spirit = 0, medal_points = 0;
    std::array<std::uint8_t, 8> attribute_values{};
    std::uint8_t info_byte = 0;
    std::uint32_t ki_strike = 0; // grows with the time that he plays
    std::string guild_name;
};
