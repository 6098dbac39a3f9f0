// Hunter clubs. The founder is the leader, and locals accept invitations.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>
#include <list>

namespace {

// Keeps the hunter clubs of the game in one list and answers the packets about them. Found and
// JoinClub both bring a character in through Enter, and LeaveClub takes one out and then picks a
// new leader or removes the club if need be. An invitation isn't stored: it only carries the
// club's name, which JoinClub looks up again. A timer takes out members who are no longer in the
// world.
constexpr std::size_t Most = 12;

struct HunterClub {
    struct Member {
        Character* who;
        // Names the member in packets and stays the same when the order of the members changes.
        // Numbers aren't used again in a club: if 1 of 0, 1, 2 leaves, the next member gets 3.
        int slot;
    };
    std::string name;
    std::vector<Member> members = {}; // the leader is the first
    int nextSlot = 0;
};

struct HunterClubs {
    // A list keeps the address of a club while others are added or removed.
    std::list<HunterClub> all;

    HunterClub* Of(const Character& who) {
        const auto found = std::ranges::find_if(all, [&who](const HunterClub& club) {
            return std::ranges::find(club.members, &who, &HunterClub::Member::who) != club.members.end();
        });
        return found == all.end() ? nullptr : &*found;
    }
};

// The leader is known by his address, so member must be an element of club.members and not a copy.
PacketWriter Came(const HunterClub& club, const HunterClub::Member& member, bool announced) {
    return MemberPacket(*member.who, member.slot, &member == &club.members.front(), announced);
}

void Tell(Game& game, const HunterClub& club, const PacketWriter& packet, const Character* but = nullptr) {
    for (const auto& member : club.members)
        if (member.who != but) SendTo(game, *member.who, packet);
}

void Enter(Game& game, HunterClub& club, Character& who) {
    constexpr int founded = 11, joined = 26;
    // Has to be asked before the newcomer is added, because afterwards the club is never empty.
    const bool founds = club.members.empty();
    club.members.push_back({&who, club.nextSlot++});
    SendTo(game, who, PacketWriter{225, founds ? founded : joined}.name(club.name).u8(Most));
    SendTo(game, who, PacketWriter{225, 90}.u8(1));
    SendTo(game, who, PacketWriter{227, 5}.u32(150)); // the remaining time of the hunt
    // The newcomer gets the whole list, himself included, without an announcement. The others hear
    // only of him, with one.
    for (const auto& member : club.members) SendTo(game, who, Came(club, member, false));
    Tell(game, club, Came(club, club.members.back(), true), &who);
}

void Found(Game& game, Player& player, const std::string& name) {
    auto& clubs = game.Its<HunterClubs>();
    const bool known = std::ranges::find(clubs.all, name, &HunterClub::name) != clubs.all.end();
    if (name.empty() || known || clubs.Of(*player.character)) return player.Send({225, 12});
    Enter(game, clubs.all.emplace_back(HunterClub{.name = name}), *player.character);
}

} // namespace

bool InviteToClub(Game& game, Player& player, Character& guest) {
    const HunterClub* club = game.Its<HunterClubs>().Of(*player.character);
    if (!club || game.Its<HunterClubs>().Of(guest) || club->members.size() >= Most) return false;
    SendTo(game, guest, PacketWriter{225, 23}.name(club->name));
    return true;
}

bool JoinClub(Game& game, Character& guest, const std::string& name) {
    auto& clubs = game.Its<HunterClubs>();
    const auto club = std::ranges::find(clubs.all, name, &HunterClub::name);
    if (club == clubs.all.end() || clubs.Of(guest) || club->members.size() >= Most) return false;
    Enter(game, *club, guest);
    return true;
}

bool LeaveClub(Game& game, const Character& who) {
    auto& clubs = game.Its<HunterClubs>();
    HunterClub* club = clubs.Of(who);
    if (!club) return false;
    const auto member = std::ranges::find(club->members, &who, &HunterClub::Member::who);
    // Slot and leadership are read now, because erase makes the iterator invalid.
    const int slot = member->slot;
    const bool led = member == club->members.begin();
    SendTo(game, *member->who, {225, 31});
    club->members.erase(member);
    Tell(game, *club, PacketWriter{225, 101}.u8(slot));
    const auto player = std::ranges::find_if(
        club->members, [&game](const auto& other) { return PlayerOf(game, *other.who) != nullptr; });
    if (player == club->members.end()) { // locals don't stay alone in a club
        clubs.all.remove_if([club](const HunterClub& other) { return &other == club; });
    } else if (led) {
        // The first player left moves to the front, and those before him move back one place:
        // locals L and M, then players B and C, become B, L, M, C. Slots don't change, so the
        // packet names the new leader by his.
        std::rotate(club->members.begin(), player, player + 1);
        Tell(game, *club, PacketWriter{225, 41}.u8(club->members.front().slot));
    }
    return true;
}

std::vector<Character*> ClubOf(Game& game, const Character& who) {
    std::vector<Character*> all;
    if (const HunterClub* club = game.Its<HunterClubs>().Of(who))
        for (const auto& member : club->members) all.push_back(member.who);
    return all;
}

void SayToFellows(Game& game, const Character& who, const std::string& text) {
    const HunterClub* club = game.Its<HunterClubs>().Of(who);
    const bool leads = club && club->members.front().who == &who;
    const auto line =
        PacketWriter{225, 70}.u32(who.id).u8(!leads).name(who.name).u8(text.size()).chars(text, text.size());
    for (Character* fellow : FellowsOf(game, who)) SendTo(game, *fellow, line);
}

void ServeHunterClubs(Game& game) {
    LocalsOf(game).On(225, 70, [&game](Local& local, PacketReader in) {
        const Character* speaker = FindPerson(game, in.u32());
        // Only players get an answer. Locals who answered each other would never stop.
        if (speaker && PlayerOf(game, *speaker)) SayToFellows(game, local, FromUtf8("好！"));
    });
    game.InWorld(225, 10, [&game](Player& player, PacketReader in) { Found(game, player, in.name()); });
    game.loop.Every(std::chrono::seconds{1}, [&game] { // remove players who have left the world
        // Collected first, because LeaveClub erases from the containers these loops walk through.
        // If the club has gone with the first of them, LeaveClub finds none for the next and
        // returns false.
        std::vector<const Character*> gone;
        for (const auto& club : game.Its<HunterClubs>().all)
            for (const auto& member : club.members)
                if (!FindPerson(game, member.who->id)) gone.push_back(member.who);
        for (const Character* who : gone) LeaveClub(game, *who);
    });
}
