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

// Whoever is no player.
struct Native : Being {
    static constexpr int Person = 0, Creature = 1, HasErrands = 0x10;

    std::uint32_t RecordId() const override { return id | 0x80000000; }
    PacketWriter Steps() const override {
        return PacketWriter{91, 0}.u32(id).u16(place.cell.x).u16(place.cell.y).u8(place.direction);
    }
    PacketWriter Turns() const override { return PacketWriter{41, 0}.u32(id).u8(place.direction); }
    PacketWriter Disappears() const override { return PacketWriter{162, 0}.u32(id); }

protected:
    PacketWriter AppearsAs(int number, int nature, std::string_view name, bool rising = false) const {
        return PacketWriter{5, 0}
            .u32(id)
            .u16(number)
            .u8(nature)
            .u16(place.cell.x)
            .u16(place.cell.y)
            .u8(place.direction)
            .u8(rising)
            .name(name)
            .upTo(36);
    }
};
