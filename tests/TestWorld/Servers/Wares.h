#pragma once
// All items, as listed in the designers' script, and how packets describe them.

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
}; // also the sub command of packet 70

struct Ware {
    std::uint32_t number = 0;
    std::string name; // in the client's encoding
    WareKind kind{};
    int subtype = 0;
    int level = 0, attack = 0, weight = 0, defence = 0, health = 0, price = 0, mana = 0;

    struct Values { // as lists of goods show them
        unsigned first = 0, defence = 0, strength = 0;
    };

    bool counted() const { return kind == WareKind::Food || kind == WareKind::Goods; }
    Values values() const;
    // The slot in which it is worn. Several items can have the same slot.
    std::optional<int> slot() const;
    int wearCommand() const; // the next command takes it off
};

const Ware& FindWare(std::uint32_t number); // throws when the script doesn't have it
