#pragma once
// The records that the server sends about guilds, and the functions that read them.

#include "Data/TextDeal.h"
#include "Network/PacketReader.h"

#include <array>

namespace GuildGrade {
enum : int { None, Chief, SubChief, Officer, Member, Absent };
}

struct GuildMember {
    static constexpr int Unknown = -1, Beginner = -2; // special values of a level

    int grade = GuildGrade::None;
    std::string name = {};
    int state = 0;
    int level = 0;
    int honour = 0;
    std::uint32_t contribution = 0;
    int job = 0;

    static GuildMember Read(PacketReader in);
    static GuildMember ReadAbsent(PacketReader in);
    // The leader comes first. No name occurs twice.
    friend bool operator<(const GuildMember& a, const GuildMember& b) {
        return std::tie(a.grade, a.level, a.name) < std::tie(b.grade, b.level, b.name);
    }
};

// The guild whose members are listed.
struct GuildHeader {
    static constexpr std::size_t LongestNotice = 120;

    std::string name = {};
    int present = 0, members = 0;
    std::uint32_t level = 0;
    int icon = 0;
    std::uint32_t experience = 0, nextLevel = 0;
    std::string notice = {};

    static GuildHeader Read(PacketReader in);
};

// A row in the list of all guilds.
struct GuildEntry {
    std::string name = {};
    int side = 0;
    int present = 0, members = 0;
    std::uint16_t guild = 0;
    int icon = 0;
    int number = 0;
    std::uint32_t level = 0;

    static GuildEntry Read(PacketReader in);
};

// The hero's position in the own guild.
struct GuildSeat {
    std::uint16_t guild = 0;
    int grade = GuildGrade::None;
    std::string name = {}, chief = {};
    int value = 0; // the value of a merit

    static GuildSeat Read(PacketReader in);
};

struct GuildDeed {
    std::string date = {}, text = {};
};
// Events of the guild, or of its members.
enum class Chronicle { Guild, Members };
// Sub commands of the packets that tell them.
namespace ChroniclePacket {
enum { BeginOfGuild = 251, OfGuild, BeginOfMembers, End, OfMembers };
}
GuildDeed ReadDeed(PacketReader in, Chronicle kind, const TextDeal& texts);
