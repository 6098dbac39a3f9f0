/*
 * Turns the server's siege packets into the state of the castles, and answers from it who defends,
 * who attacks and who may fight whom. The Read methods take the fields off the packet in order;
 * those about a castle drop a packet whose castle number is out of range. The questions build on
 * each other: LeaderOf reduces a guild to its alliance, SidesOf compares leaders with the fights,
 * StandingOf adds the owners on the boards, and AreEnemies compares two results of SidesOf.
 */
#include "Siege/SiegeState.h"

#include "Support/At.h"
#include "World/GuildMarks.h"

namespace {

// The fields are zones 777 to 779 and the camps 780 to 782. The ranges touch, so with a fourth
// castle the first camp would count as a field.
constexpr int FirstField = 777, FirstCamp = 780;

std::optional<int> Within(int zone, int first) {
    return zone >= first && zone < first + Castles::Count ? std::optional{zone - first} : std::nullopt;
}

std::uint16_t ReadGuild(PacketReader& in) { return GuildNumber::Bare(static_cast<std::uint16_t>(in.u32())); }

std::optional<int> CastleOf(std::uint32_t number) {
    return number >= 1 && number <= Castles::Count ? std::optional{static_cast<int>(number) - 1}
                                                   : std::nullopt;
}

} // namespace

std::optional<int> Castles::OfField(int zone) { return Within(zone, FirstField); }
int Castles::FieldOf(int castle) { return FirstField + castle; }
std::optional<int> Castles::OfCamp(int zone) { return Within(zone, FirstCamp); }
std::optional<int> Castles::OfZone(int zone) {
    const auto field = OfField(zone);
    return field ? field : OfCamp(zone);
}

// The map is asked once and not followed further, so it must hold the leading guild itself. That
// guild needs no entry, because a guild that isn't found leads itself.
std::uint16_t SiegeState::LeaderOf(std::uint16_t guild) const {
    guild = GuildNumber::Bare(guild);
    const auto found = leaders.find(guild);
    return found == leaders.end() ? guild : found->second;
}

// An alliance fights as one guild.
Standings SiegeState::SidesOf(std::uint16_t guild) const {
    Standings all;
    const auto leader = LeaderOf(guild);
    if (leader == 0) return all;
    const auto isAlly = [&](std::uint16_t other) { return other != 0 && LeaderOf(other) == leader; };
    for (std::size_t castle = 0; castle < all.size(); ++castle) {
        const auto& fight = castles[castle].fight;
        // Defending wins if an alliance does both. The place is that of the first ally in the
        // list, so all members of an alliance share it: an ally at index 2 gives place 3.
        const auto place = std::ranges::find_if(fight.attackers, isAlly);
        if (isAlly(fight.defender))
            all[castle] = {Standing::Defends};
        else if (place != fight.attackers.end())
            all[castle] = {Standing::Attacks, static_cast<int>(place - fight.attackers.begin()) + 1};
    }
    return all;
}

// The guild on the board counts as the defender, though it may still fight those who defended the castle before.
Standings SiegeState::StandingOf(std::uint16_t guild) const {
    Standings all = SidesOf(guild);
    const auto leader = LeaderOf(guild);
    for (std::size_t castle = 0; castle < all.size(); ++castle)
        if (const auto owner = castles[castle].board.owner; owner != 0 && LeaderOf(owner) == leader)
            all[castle] = {Standing::Defends};
    return all;
}

// Attackers are allies, except in the camp during the last part of the battle, where only one can win.
bool SiegeState::AreEnemies(std::uint16_t a, std::uint16_t b, int zone) const {
    constexpr int firstOfAll = 3, lastOfAll = 4; // in these parts of the battle each guild fights alone
    const auto camp = Castles::OfCamp(zone);
    const int status = camp ? At(castles, *camp).battle.status : 0;
    const bool eachForHimself = status >= firstOfAll && status <= lastOfAll;
    // SidesOf and not StandingOf, because the owner on the board may still be an attacker. At one
    // castle, attackers with places 1 and 3 become enemies only in a camp whose status is 3 or 4,
    // while defenders all have place 0 and stay friends.
    const auto ofA = SidesOf(a), ofB = SidesOf(b);
    for (std::size_t castle = 0; castle < ofA.size(); ++castle) {
        const auto &x = ofA[castle], &y = ofB[castle];
        if (x.side == Standing::Apart || y.side == Standing::Apart) continue;
        if (x.side != y.side || (eachForHimself && x.place != y.place)) return true;
    }
    return false;
}

void SiegeState::ReadFight(PacketReader in) {
    constexpr int anew = 220, few = 227;
    const auto castle = CastleOf(in.u32());
    if (!castle) return;
    auto& [defender, attackers] = At(castles, *castle).fight;
    if (in.sub() == anew) attackers = {};
    defender = ReadGuild(in);
    // Keeps a guild from being on both sides. The place it leaves is free for a guild from this
    // packet.
    std::ranges::replace(attackers, defender, std::uint16_t{0});
    int left = in.sub() == few ? 10 : 20;
    // Only free places use up the count, since the second test isn't reached for a taken one.
    // Without sub command 220 a packet thus adds to the list: after 20 guilds, the next one starts
    // at index 20.
    for (auto& place : attackers)
        if (place == 0 && left-- > 0) place = ReadGuild(in);
}

void SiegeState::ReadBattle(PacketReader in, Milliseconds now) {
    const auto castle = CastleOf(in.u32());
    if (!castle) return;
    const int status = in.u8();
    At(castles, *castle).battle = {status, Deadline::In(in.u16(), now)};
}

void SiegeState::ReadBoard(PacketReader in, Milliseconds now) {
    const auto castle = CastleOf(in.u32());
    if (!castle) return;
    auto& board = At(castles, *castle).board;
    for (auto& totem : board.totems) totem = in.u8();
    board.owner = ReadGuild(in);
    board.name = in.name();
    board.ends = Deadline::In(in.u16(), now);
}

void SiegeState::ReadApplicants(PacketReader in) {
    constexpr std::size_t most = 50;
    constexpr int atOnce = 5;
    const int count = in.u16();
    const bool comes = in.u8() == 1;
    const auto castle = CastleOf(in.u8());
    if (!castle) return;
    auto& all = At(castles, *castle).applicants;
    for (PacketReader entry : in.entries(std::min(count, atOnce), 16)) {
        const auto guild = ReadGuild(entry);
        // Removing the guild first avoids duplicates, and is the whole withdrawal if comes is
        // false. A guild that applies again moves to the end.
        std::erase_if(all, [guild](const auto& one) { return one.guild == guild; });
        if (comes && guild != 0 && all.size() < most) all.push_back({guild, entry.name()});
    }
}

void SiegeState::ReadDamage(PacketReader in) {
    const auto castle = CastleOf(in.u32());
    if (!castle) return;
    auto& [rows, rank, points] = At(castles, *castle).damage;
    // The packet lists all guilds before the points, hence two loops. The assignment also clears
    // the row's old name and points.
    for (auto& row : rows) row = {.guild = ReadGuild(in)};
    for (auto& row : rows) row.points = in.u32();
    rank = in.u32();
    points = in.u32();
}

void SiegeState::ReadRanking(PacketReader in) {
    const auto castle = CastleOf(in.u32());
    if (!castle) return;
    auto& [rows, rank, points] = At(castles, *castle).ranking;
    for (auto& row : rows) row = {.name = in.name()};
    for (auto& row : rows) row.points = in.u32();
    rank = in.u32();
    points = in.u32();
    // From now on the scoreboard uses the ranking. Clear leaves this set; only Forget takes it
    // back.
    ranked = true;
}

void SiegeState::ReadAlliance(PacketReader in) {
    const auto leader = ReadGuild(in);
    for (int i = 0; i < 5; ++i)
        if (const auto member = ReadGuild(in); member != 0) leaders[member] = leader;
}

void SiegeState::Clear(bool alliancesToo) {
    for (auto& castle : castles) {
        auto ranking = std::move(castle.ranking);
        castle = {};
        castle.ranking = std::move(ranking);
    }
    if (alliancesToo) leaders.clear();
}
