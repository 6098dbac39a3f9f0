#pragma once
// The records that the server sends about castles.

#include "Network/PacketReader.h"
#include "Siege/SiegeState.h"

// The progress of a castle's five works.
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
    int gift = 0; // what is hidden in the castle
    CastleGrowth growth;

    static CastleOwner Read(PacketReader in);
};

// The castles for which the hero's guild can apply, and the guilds that have applied.
struct SiegeEntry {
    static constexpr int Refused = 100;

    struct Group {
        std::string name;
        int present = 0, members = 0;
        std::uint32_t level = 0;
        int mark = 0;
        std::array<int, 5> values{};
    };
    int entered = 0;       // the castle for which the guild has applied, from 1; 0: none
    std::vector<int> open; // the castles that can still be chosen
    std::array<Group, Castles::Count> groups;

    static SiegeEntry Read(PacketReader in);
};

struct SiegeGuild {
    std::string name;
    int present = 0, members = 0;
    std::uint32_t level = 0;
};

// One of the old castles, which have no sieges any more.
struct OldCastle {
    std::uint16_t owner = 0;
    std::string guild, second;
    int first = 0, last = 0;
};
