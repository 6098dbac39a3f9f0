#pragma once
// Whoever can be seen in the world, and how clients hear of him.

#include "Network/PacketWriter.h"
#include "Platform/Geometry.h"

#include <cstdlib>

struct Spot {
    int zone = 0;
    Point cell;
    int direction = 4; // 0 up, then clockwise; 4 looks at the player

    // As many cells apart as the longer way of the two; far when it is another zone.
    int DistanceTo(const Spot& other) const {
        constexpr int Far = 10'000;
        const Point way = other.cell - cell;
        return zone == other.zone ? std::max(std::abs(way.x), std::abs(way.y)) : Far;
    }
};

struct Fighter;

struct Being {
    std::uint32_t id = 0;
    Spot place;
    Fighter* fighter = nullptr; // his books, when somebody can hit him

    virtual ~Being() = default;
    virtual std::uint32_t RecordId() const { return id; } // the clients' own name for him
    virtual bool TakesRoom() const { return true; }       // where it stands nobody else does
    virtual PacketWriter Appears() const = 0;
    virtual PacketWriter Steps() const = 0;
    virtual PacketWriter Turns() const = 0;
    virtual PacketWriter Disappears() const = 0; // out of sight
};
