#pragma once
// Map objects that aren't people or beasts: items on the ground, and gates, towers and trophies that the
// server has this client create. They leave the map like any character.

#include "World/World.h"

// Blocks the object's cells until it leaves.
void BlockCells(World& world, const char_type& character);

// Several parts of a stack can lie on the ground with the same id. Null when the table is full.
char_type* create_field_item_object(World& world, std::uint32_t id, const ImgRecord& icon,
                                    std::string_view name, Cell at);

// A trophy of the training centre; `grade` counts from 0. It replaces a trophy with the same id.
char_type* create_map_object(World& world, std::uint32_t id, Cell at, std::string_view name, int grade);

// A building in a siege. It can cover several cells, which are blocked while it stands.
struct SiegeObject {
    enum class State {
        Whole,
        Damaged,
        Crumbling,
        Destroyed,
        Breached = 5, // looks like a collapsing one, but doesn't block the way
    };

    std::uint32_t id = 0;
    int object_kind = 0; // what happens when the hero works on it
    int picture = 0;
    std::vector<Cell> cells{};
    std::string name{};
    State state = State::Whole;
    bool changes = false; // it changes while the player watches
    std::uint16_t guild = 0;
};
char_type* create_siege_object(World& world, const SiegeObject& object);
