#pragma once
// All guilds: members, achievements and marks. Three guilds belong to the server, and players can found
// more.

#include "TestWorld/Servers/Locals.h"

#include <optional>
#include <set>

struct GuildBook {
    enum Rank { Chief = 1, SubChief, Officer, Member };
    struct Seat {
        std::string name;
        int rank = Member, level = 1, job = 0, honour = 0;
        std::uint32_t given = 0; // contributed to the guild
        bool away = false;       // for members who only exist as names
    };
    struct Deed {
        bool ofMembers;
        std::uint32_t type;
        std::string name;
        std::int32_t value;
    };
    using Piece = std::array<std::byte, 72>;

    std::uint16_t number = 0;
    std::string name = {};
    std::vector<Seat> seats = {};
    std::optional<std::array<Piece, 4>> mark = {};
    std::string notice = {}, offer = {}; // texts for members, and for players who look for a guild
    std::uint32_t level = 1, experience = 0;
    int icon = 0;
    std::vector<std::string> applicants = {};
    std::vector<Deed> deeds = {};
    std::set<std::uint16_t> allies = {};
    std::set<std::uint32_t> licences = {};

    Seat* Find(std::string_view who);
    const Seat* chief() const { return seats.empty() ? nullptr : &seats[0]; } // the first member
    // The number in packets, with a bit for guilds without a mark.
    std::uint16_t shown() const { return mark ? number : number | 0x8000; }
};

class GuildBooks {
public:
    explicit GuildBooks(Game& game);

    std::deque<GuildBook>& all() { return m_all; }
    GuildBook* Find(std::uint16_t number);
    GuildBook* Find(std::string_view name);
    GuildBook* Of(const Character& member) { return Find(member.guild); }
    GuildBook& Found(const std::string& name, Character& chief);

    // Tells all members.
    void Join(GuildBook& guild, const std::string& name);
    void Leave(GuildBook& guild, const std::string& name);
    void Dissolve(GuildBook& guild);
    void Show(Character& member); // when the member's guild has changed
    bool IsPresent(const GuildBook::Seat& seat) const;
    void Tell(GuildBook& guild, const PacketWriter& news); // sends to all members

private:
    Game& m_game;
    std::deque<GuildBook> m_all;
    std::uint16_t m_next = 1;
};

GuildBooks& GuildsOf(Game& game);
