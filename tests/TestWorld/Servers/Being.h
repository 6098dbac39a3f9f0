#pragma once
// Any character in the world, and the packets with which clients are told about it.

#include "Network/PacketWriter.h"
#include "Platform/Geometry.h"

#include <cstdlib>

struct Spot {
    int zone = 0;
    Point cell;
    int direction = 4; // 0 is up, then clockwise; 4 faces the player

    // The larger of both distances, in cells. Another zone counts as far away.
    int DistanceTo(const Spot& other) const {
        constexpr int far = 10'000;
        const Point way = other.cell - cell;
        return zone == other.zone ? std::max(std::abs(way.x), std::abs(way.y)) : far;
    }
};

struct Fighter;

struct Being {
    std::uint32_t id = 0;
    Spot place;
    Fighter* fighter = nullptr; // null when nobody can attack this character

    virtual ~Being() = default;
    virtual std::uint32_t RecordId() const { return id; } // the id that clients use
    virtual bool TakesRoom() const { return true; }       // no other character can stand on the same cell
    virtual PacketWriter Appears() const = 0;
    virtual PacketWriter Steps() const = 0;
    virtual PacketWriter Turns() const = 0;
    virtual PacketWriter Disappears() const = 0; // removes the character from the screen
};

// A character that isn't a player.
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
