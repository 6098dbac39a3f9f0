#pragma once
// One item, wherever the client holds or shows it: in a bag, worn, traded, stored, or lying on the ground.

#include <cstdint>
#include <string>

struct equip_data {
    std::int32_t category = 0;
    std::uint32_t type = 12;  // also that of no item
    std::uint32_t serial = 0; // its number in the item tables
    std::int32_t id = -1;     // the server's number of this very item
    std::uint16_t weight = 0;
    std::uint16_t param1 = 0;
    std::int32_t amount = 0; // 0: there is no item
    std::uint16_t param2 = 0;
    std::uint16_t param3 = 0;
    std::uint8_t flags = 0;
    std::uint8_t aux1 = 0;
    std::uint8_t endurance = 4; // 4 is like new
    std::int16_t param4 = 0;
    std::uint8_t aux2 = 0;
    std::int16_t param5 = -1;
    std::int16_t param6 = 0;
    std::int16_t param7 = 0;
    std::int64_t value64 = 0; // an amount that a list attaches to it
    std::uint8_t aux3 = 0;
    std::int32_t icon_index = 0;
    std::uint8_t aux4 = 0;
    std::string name = {};
    std::uint8_t aux5 = 0;
    bool special = false;

    bool empty() const { return amount == 0; }
    void Clear() { *this = {}; }
};
