#pragma once
// What the server has told of the three castles, and where everybody stands in the fights for them. Marks,
// enemies, buildings, panels and the scoreboard all ask the same function:
//
//     if (state.StandingOf(guild)[castle].side == Standing::Defends) ...

#include "Network/PacketReader.h"
#include "Support/Deadline.h"

#include <map>
#include <optional>
#include <vector>

namespace Castles {
inline constexpr int Count = 3;
// Each castle has a field with its gates, and a camp behind it.
std::optional<int> OfField(int zone);
std::optional<int> OfCamp(int zone);
std::optional<int> OfZone(int zone); // either
} // namespace Castles

// Where a guild stands in the fight for one castle.
struct Standing {
    enum Side { Apart, Defends, Attacks };

    Side side = Apart;
    int place = 0; // among the attackers, from 1

    friend bool operator==(const Standing&, const Standing&) = default;
};
using Standings = std::array<Standing, Castles::Count>;

struct Castle {
    struct Fight {
        std::uint16_t defender = 0;
        std::array<std::uint16_t, 50> attackers{}; // 0: nobody has that place
    };
    struct Applicant {
        std::uint16_t guild = 0;
        std::string name;
    };
    // Who has done most to the totems.
    struct Score {
        struct Row {
            std::uint16_t guild = 0; // either this or the name is known
            std::string name = {};
            std::uint32_t points = 0;
        };
        std::array<Row, 5> rows;
        std::uint32_t rank = 0, points = 0; // the hero's guild's
    };
    struct Battle {
        int status = 0;
        Deadline ends;
    };
    struct Board { // whoever has his name on it owns the castle
        std::array<std::uint8_t, 4> totems{};
        std::uint16_t owner = 0;
        std::string name;
        Deadline ends; // of his claim
    };

    Fight fight;
    std::vector<Applicant> applicants;
    Score damage, ranking;
    Battle battle;
    Board board;
};

struct SiegeState {
    std::array<Castle, Castles::Count> castles;
    std::map<std::uint16_t, std::uint16_t> leaders; // of alliances, by their members
    bool ranked = false;                            // the server sends rankings with names

    std::uint16_t LeaderOf(std::uint16_t guild) const; // the guild itself when it is in no alliance
    Standings StandingOf(std::uint16_t guild) const;
    // Whether their members may strike each other there while the war lasts.
    bool AreEnemies(std::uint16_t a, std::uint16_t b, int zone) const;

    // Packets of main 75; their castles count from 1.
    void ReadFight(PacketReader in);
    void ReadBattle(PacketReader in, Milliseconds now);
    void ReadBoard(PacketReader in, Milliseconds now);
    void ReadApplicants(PacketReader in);
    void ReadDamage(PacketReader in);
    void ReadRanking(PacketReader in);
    void ReadAlliance(PacketReader in);
    void Clear(bool alliancesToo); // rankings stay
};
