#pragma once
// What the castles' steward knows, as the server sends it.

#include "Network/PacketReader.h"
#include "Siege/SiegeState.h"

// How far each of a castle's five works has come.
struct CastleGrowth {
    struct Work {
        int degree = 0;
        std::uint32_t points = 0, required = 0;

        int Percent() const {
            return required == 0 ? 0
                                 : static_cast<int>(
                                       std::min<std::uint64_t>(points * std::uint64_t{100} / required, 999));
        }
    };
    std::array<Work, 5> works;

    static CastleGrowth Read(PacketReader& in);
};

struct CastleOwner {
    std::string guild, leader;
    int gift = 0; // what the castle hides
    CastleGrowth growth;

    static CastleOwner Read(PacketReader in);
};

// For which castles the hero's guild may fight, and who does already.
struct SiegeEntry {
    static constexpr int Refused = 100;

    struct Group {
        std::string name;
        int present = 0, members = 0;
        std::uint32_t level = 0;
        int mark = 0;
        std::array<int, 5> values{};
    };
    int entered = 0; // the castle, from 1
    std::array<bool, Castles::Count> open{};
    std::array<Group, Castles::Count> groups;

    static SiegeEntry Read(PacketReader in);
};

struct SiegeGuild {
    std::string name;
    int present = 0, members = 0;
    std::uint32_t level = 0;
};

// An old castle that nobody fights for any more.
struct OldCastle {
    std::uint16_t owner = 0;
    std::string guild, second;
    int first = 0, last = 0;
};
