#pragma once
// The state of the three castles, and the side on which each guild fights. Marks, enemies, buildings, panels
// and the scoreboard all use the same function:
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
std::optional<int> OfZone(int zone); // the field or the camp
int FieldOf(int castle);             // its zone
} // namespace Castles

// A guild's role in the fight for one castle.
struct Standing {
    enum Side { Apart, Defends, Attacks };

    Side side = Apart;
    int place = 0; // its place among the attackers, from 1

    friend bool operator==(const Standing&, const Standing&) = default;
};
using Standings = std::array<Standing, Castles::Count>;

struct Castle {
    struct Fight {
        std::uint16_t defender = 0;
        std::array<std::uint16_t, 50> attackers{}; // 0: no guild has that place
    };
    struct Applicant {
        std::uint16_t guild = 0;
        std::string name;
    };
    // An entry in the ranking of damage to the totems.
    struct Score {
        struct Row {
            std::uint16_t guild = 0; // if it is 0, the name is known instead
            std::string name = {};
            std::uint32_t points = 0;
        };
        std::array<Row, 5> rows;
        std::uint32_t rank = 0, points = 0; // of the hero's guild
    };
    struct Battle {
        int status = 0;
        Deadline ends;
    };
    struct Board { // the guild whose name is on the board owns the castle
        std::array<std::uint8_t, 4> totems{};
        std::uint16_t owner = 0;
        std::string name;
        Deadline ends; // when its claim ends
    };

    Fight fight;
    std::vector<Applicant> applicants;
    Score damage, ranking;
    Battle battle;
    Board board;

    std::uint16_t owner() const { return board.owner != 0 ? board.owner : fight.defender; }
};

struct SiegeState {
    std::array<Castle, Castles::Count> castles;
    std::map<std::uint16_t, std::uint16_t> leaders; // guild -> the leading guild of its alliance
    bool ranked = false;                            // the server sends rankings with names

    std::uint16_t LeaderOf(std::uint16_t guild) const; // the guild itself when it has no alliance
    Standings SidesOf(std::uint16_t guild) const;      // in the fights alone
    Standings StandingOf(std::uint16_t guild) const;   // in the fights and on the boards
    // Whether members of these guilds may attack each other there during the war.
    bool AreEnemies(std::uint16_t a, std::uint16_t b, int zone) const;

    // Packets with main command 75. They number the castles from 1.
    void ReadFight(PacketReader in);
    void ReadBattle(PacketReader in, Milliseconds now);
    void ReadBoard(PacketReader in, Milliseconds now);
    void ReadApplicants(PacketReader in);
    void ReadDamage(PacketReader in);
    void ReadRanking(PacketReader in);
    void ReadAlliance(PacketReader in);
    void Clear(bool alliancesToo); // keeps the rankings
    void Forget() { *this = {}; }  // everything
};
