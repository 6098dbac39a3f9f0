/*
 * Keeps all guilds and what the world sees of them. The seats decide who belongs to a guild; the
 * guild number and name in a Character are a copy that Show derives from them. Therefore Found,
 * Join, Leave and Dissolve change the seats first and call Show afterwards. Guilds are only added
 * at the end of the deque here, and a dissolved one stays as an entry without seats, so pointers
 * and numbers remain valid.
 */
#include "TestWorld/Servers/GuildBooks.h"

#include "Support/At.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

namespace {

struct Known {
    const char* name;
    std::uint32_t level;
    int members; // in addition to those who are in the world
    std::initializer_list<const char*> locals;
    const char *notice, *offer;
    int mark; // 0: none
};
// clang-format off
constexpr const char* Families[] = {"赵", "钱", "孙", "李", "周", "吴", "郑", "王", "冯", "陈"};
constexpr const char* Names[] = {"大山", "小石", "阿福", "长风", "秋水", "云飞"};
// clang-format on

const std::initializer_list<Known>& KnownGuilds() {
    // Static because a reference is returned, and the elements of the list must outlive the call.
    static const std::initializer_list<Known> guilds = {
        {"青溪盟", 10, 27, {"小梅"}, "初一十五在村口集合。", "青溪盟广招义士，不问出身。", 1},
        {"铁剑门", 6, 12, {"阿龙"}, "剑在人在！", "爱剑的人都来吧！", 2},
        {"清风会", 2, 4, {}, "", "喝茶，聊天，看月亮。", 0},
    };
    return guilds;
}

// The mark is a round shield, or a sword on a coloured ground.
std::array<GuildBook::Piece, 4> DrawMark(int kind) {
    // 12 * 12 pixels of two bytes are 288 bytes, exactly four pieces of 72.
    constexpr int side = 12;
    std::array<std::uint16_t, side * side> pixels{};
    for (int y = 0; y < side; ++y)
        for (int x = 0; x < side; ++x) {
            // Doubled coordinates put the centre between pixels 5 and 6 without fractions: 0
            // becomes -11, and 11 becomes 11. Distances are doubled too, so `away < 130` is a
            // radius of about 5.7 pixels.
            const int dx = 2 * x - 11, dy = 2 * y - 11, away = dx * dx + dy * dy;
            // The blade runs from the bottom left to the top right, and a shorter stroke crosses
            // it near (8, 3).
            const bool blade = std::abs(x + y - 11) <= 1 || (std::abs(x - y - 5) <= 1 && away < 60);
            auto& pixel = At(pixels, y * side + x);
            pixel = kind == 1 ? (away < 30 ? 0xFFE1 : away < 130 ? 0x2C92 : 0x0180) : blade ? 0xF7BE : 0xA145;
        }
    std::array<GuildBook::Piece, 4> pieces;
    const auto bytes = std::as_bytes(std::span{pixels});
    // Each piece takes three complete rows, from top to bottom.
    for (std::size_t i = 0; i < pieces.size(); ++i)
        std::ranges::copy(bytes.subspan(i * pieces[i].size(), pieces[i].size()), pieces[i].begin());
    return pieces;
}

} // namespace

GuildBook::Seat* GuildBook::Find(std::string_view who) {
    const auto found = std::ranges::find(seats, who, &Seat::name);
    return found == seats.end() ? nullptr : &*found;
}

GuildBooks::GuildBooks(Game& game) : m_game{game} {
    // `count` goes on from guild to guild. The pairs of family and given name repeat after 30, so
    // no name comes twice within a guild as long as it has at most 30 of these members.
    for (int count = 0; const auto& known : KnownGuilds()) {
        auto& guild = m_all.emplace_back();
        // Numbers begin with 1, because 0 means no guild in a Character.
        guild.number = m_next++;
        guild.name = FromUtf8(known.name);
        guild.notice = FromUtf8(known.notice);
        guild.offer = FromUtf8(known.offer);
        guild.level = known.level;
        guild.experience = known.level * 730;
        guild.icon = known.mark;
        if (known.mark != 0) guild.mark = DrawMark(known.mark);
        for (int i = 0; i < known.members; ++i, ++count) {
            // The chief must come first, since chief() returns the first seat. The guild with four
            // such members gets a chief, two deputies and one officer.
            const int rank = i == 0  ? GuildBook::Chief
                             : i < 3 ? GuildBook::SubChief
                             : i < 6 ? GuildBook::Officer
                                     : GuildBook::Member;
            // The formulas suit fewer than 30 members: the last of 27 has i = 26, which gives
            // level 8, honour 160 and a contribution of 400. Beyond 30, `given` would wrap around.
            guild.seats.push_back({.name = FromUtf8(std::string{Families[count % 10]} + Names[count % 6]),
                                   .rank = rank,
                                   .level = 60 - 2 * i,
                                   .job = i % 4,
                                   .honour = 40 * (30 - i),
                                   .given = static_cast<std::uint32_t>(100 * (30 - i)),
                                   .away = i % 5 == 4});
        }
        for (const char* local : known.locals)
            guild.seats.push_back(
                {.name = FromUtf8(local), .rank = GuildBook::Officer, .level = 20, .given = 700});
        // Uses the second seat, so each known guild needs at least two.
        guild.deeds = {{false, 0, guild.name, 0},
                       {false, 1, guild.name, 2},
                       {true, 0, guild.seats[1].name, 0},
                       {true, 2, guild.seats[1].name, GuildBook::SubChief},
                       {true, 4, "", 0}};
        // Level 2 is already in the list above; a guild of level 10 gets entries for 3 to 10, and
        // one of level 2 gets none.
        for (int level = 3; level <= static_cast<int>(guild.level); ++level)
            guild.deeds.push_back({false, 1, guild.name, level});
        for (const auto& seat : guild.seats)
            if (auto* local = LocalsOf(game).Find(seat.name)) Show(*local);
    }
}

GuildBook* GuildBooks::Find(std::uint16_t number) {
    // Takes off the bit that shown() adds for guilds without a mark: 0x8003 finds guild 3.
    const auto found = std::ranges::find(m_all, number & 0x7FFF, &GuildBook::number);
    return (number & 0x7FFF) == 0 || found == m_all.end() ? nullptr : &*found;
}

GuildBook* GuildBooks::Find(std::string_view name) {
    const auto found = std::ranges::find(m_all, name, &GuildBook::name);
    return found == m_all.end() ? nullptr : &*found;
}

// The caller has to make sure that the name is free and that the chief has no guild; neither is
// checked here.
GuildBook& GuildBooks::Found(const std::string& name, Character& chief) {
    auto& guild = m_all.emplace_back();
    guild.number = m_next++;
    guild.name = name;
    guild.deeds = {{false, 0, name, 0}};
    guild.seats = {{.name = chief.name, .rank = GuildBook::Chief, .level = chief.level, .job = chief.kind}};
    Show(chief);
    return guild;
}

void GuildBooks::Join(GuildBook& guild, const std::string& name) {
    if (guild.Find(name)) return;
    auto* member = FindPerson(m_game, name);
    // Somebody in the world who already has a guild is left alone. A name that isn't found in the
    // world gets a seat too, with level 12.
    if (member && Of(*member)) return;
    guild.seats.push_back(
        {.name = name, .level = member ? member->level : 12, .job = member ? member->kind : 0});
    guild.deeds.push_back({true, 0, name, 0});
    // Nobody can join two guilds, so applications to the others end as well.
    for (auto& other : m_all) std::erase(other.applicants, name);
    if (member) Show(*member);
    // The newcomer already has a seat and reads the line too.
    for (const auto& seat : guild.seats)
        if (auto* fellow = FindPerson(m_game, seat.name))
            TellLine(m_game, *fellow, name + FromUtf8("加入了") + guild.name + FromUtf8("！"));
}

void GuildBooks::Leave(GuildBook& guild, const std::string& name) {
    std::erase_if(guild.seats, [&](const auto& seat) { return seat.name == name; });
    guild.deeds.push_back({true, 1, name, 0});
    if (auto* member = FindPerson(m_game, name)) Show(*member);
}

void GuildBooks::Dissolve(GuildBook& guild) {
    // The seats must be gone before Show is called, or it would still find the members in this
    // guild.
    const auto seats = std::exchange(guild.seats, {});
    guild.name.clear();
    for (const auto& seat : seats)
        if (auto* member = FindPerson(m_game, seat.name)) Show(*member);
}

// Tells the member, and everybody who sees him.
void GuildBooks::Show(Character& member) {
    const GuildBook::Seat* seat = nullptr;
    const GuildBook* its = nullptr;
    for (auto& guild : m_all)
        if (const auto* found = guild.Find(member.name)) its = &guild, seat = found;
    // For guild 3, which has no mark, this is 0x8003; packet 75/162 below sends the plain 3.
    member.guild = its ? its->shown() : 0;
    member.guildName = its ? its->name : "";

    const auto count = its ? its->seats.size() : 0;
    const auto serial = PacketWriter{207, 0}.u32(member.id).u16(member.guild);
    const auto name = PacketWriter{212, 5}.u32(member.id).u8(0).name(member.name).name(member.guildName);
    for (const auto& news : {serial, name}) {
        // Tell leaves out the character's own player, so he gets the same news separately.
        m_game.Tell(member, news);
        SendTo(m_game, member, news);
    }
    SendTo(m_game, member,
           PacketWriter{75, 162}
               .u16(member.guild & 0x7FFF)
               .u16(count)
               .u16(60)
               .u8(seat ? static_cast<unsigned>(seat->rank) : 0)
               .name(member.guildName)
               .u8(0)
               .name(its && its->chief() ? its->chief()->name : "")
               .u8(0)
               .u16(seat ? static_cast<unsigned>(seat->honour) : 0));
}

bool GuildBooks::IsPresent(const GuildBook::Seat& seat) const {
    // A player's character is present while he is in the world; for everybody else the seat's own
    // flag decides.
    const bool isHero = m_game.accounts.FindCharacter(seat.name) != nullptr;
    return isHero ? FindPerson(m_game, seat.name) != nullptr : !seat.away;
}

void GuildBooks::Tell(GuildBook& guild, const PacketWriter& news) {
    for (const auto& seat : guild.seats)
        if (auto* member = FindPerson(m_game, seat.name)) SendTo(m_game, *member, news);
}

// The books are stored in the game, so all callers work with the same guilds.
GuildBooks& GuildsOf(Game& game) { return game.Its<GuildBooks>(game); }
