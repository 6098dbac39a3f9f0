#pragma once
// One item, wherever it is: in a bag, worn, traded, stored, or on the ground.

#include <cstdint>
#include <string>

struct equip_data {
    std::int32_t category = 0;
    std::uint32_t type = 12;  // see ItemTypes.h; an empty slot has the type of goods
    std::uint32_t serial = 0; // number in the tables of items
    std::int32_t id = -1;     // the server's id of this single item
    std::uint16_t weight = 0;
    std::uint16_t param1 = 0;
    std::int32_t amount = 0; // 0: empty slot
    std::uint16_t param2 = 0;
    std::uint16_t param3 = 0;
    std::uint8_t flags = 0;
    std::uint8_t aux1 = 0;      // of goods in a shop: the grade, or the value of a stone
    std::uint8_t endurance = 4; // 4: like new
    std::int16_t param4 = 0;
    std::int16_t param5 = -1;
    std::int16_t param6 = 0;
    std::int16_t param7 = 0;
    std::int64_t value64 = 0; // a number that a list attaches to the item, such as a price
    std::int32_t icon_index = 0;
    std::string name = {};
    bool special = false; // can lie among the shortcuts of the Battle of the Warrior

    bool empty() const { return amount == 0; }
    void Clear() { *this = {}; }
};
