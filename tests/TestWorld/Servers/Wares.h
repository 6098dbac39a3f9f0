#pragma once
// What there is to own, as the designers' script lists it; and how the server speaks of it.

#include <cstdint>
#include <optional>
#include <string>

enum class WareKind {
    Worn = 1,
    Weapon,
    Food,
    Goods,
    Single,
    Accessory,
    Tool
}; // also the sub command of main 70

struct Ware {
    std::uint32_t number = 0;
    std::string name; // as clients write it
    WareKind kind{};
    int subtype = 0;
    int level = 0, attack = 0, weight = 0, defence = 0, health = 0, price = 0, mana = 0;

    bool counted() const { return kind == WareKind::Food || kind == WareKind::Goods; }
    // Where it is worn; several wares may want the same place.
    std::optional<int> slot() const;
    int wearCommand() const; // taking it off is the next one
};

const Ware& FindWare(std::uint32_t number); // throws when the script doesn't have it
