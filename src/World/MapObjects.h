#pragma once
// Things among the characters that no sprite of a person or beast shows: items on the ground, and the gates,
// towers and trophies that the server lets this client put up. They leave as everybody does.

#include "World/World.h"

// Nobody walks where he stands until he leaves.
void BlockCells(World& world, const char_type& character);

// Parts of a stack may lie about under one number. Nothing when the table is full.
char_type* create_field_item_object(World& world, std::uint32_t id, const ImgRecord& icon,
                                    std::string_view name, Cell at);

// A trophy of the training centre, by its grade from 0. It takes the place of the one with its number.
char_type* create_map_object(World& world, std::uint32_t id, Cell at, std::string_view name, int grade);

// A building in a siege. It may cover several cells, and nobody walks through it while it stands.
struct SiegeObject {
    enum class State {
        Whole,
        Damaged,
        Crumbling,
        Destroyed,
        Breached = 5, // looks like one that crumbles, but lets everybody through
    };

    std::uint32_t id = 0;
    int object_kind = 0; // what working on it does
    int picture = 0;
    std::vector<Cell> cells{};
    std::string name{};
    State state = State::Whole;
    bool changes = false; // before the player's eyes
    std::uint16_t guild = 0;
};
char_type* create_siege_object(World& world, const SiegeObject& object);
