// Parties. All members are told who joins and leaves. Larger parties have more abilities.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

constexpr std::size_t Most = 8;
// The values are sub-numbers of packet 43, which TellChange sends as they are.
enum News { Came = 43, Went, Leads };

struct Party {
    std::vector<Character*> members; // the leader is the first
};

struct Parties {
    // Between calls each party has at least two members. Pointers to a party are only good until
    // one is added or closed.
    std::vector<Party> all;
    // One open invitation per player; a newer one replaces it.
    std::map<const Character*, Character*> invited; // invited player -> the player who has invited him

    Party* Of(const Character& member) {
        const auto found = std::ranges::find_if(
            all, [&](const Party& party) { return std::ranges::count(party.members, &member) > 0; });
        return found == all.end() ? nullptr : &*found;
    }
};

void TellMembers(Game& game, Character& to) {
    const auto* party = game.Its<Parties>().Of(to);
    // Without a party the player gets a count of 0 and no lines.
    const auto members = party ? party->members : std::vector<Character*>{};
    SendTo(game, to, PacketWriter{43, 41}.u8(members.size()));
    for (const auto* member : members)
        SendTo(game, to,
               PacketWriter{43, 42}
                   .u32(member->id)
                   .name(member->name)
                   .u8(member == members[0])
                   .u8(member->place.zone != to.place.zone));
}

// the number of members that the ability needs
void TellAbilities(Game& game, Character& to, std::size_t before, std::size_t now) {
    struct Ability {
        std::size_t members;
        int type, extended;
    };
    constexpr Ability abilities[] = {{2, 13, 0}, {3, 0, 13}, {4, 0, 16}};
    enum { Begins = 1, Ends = 4 };
    // Tells only about abilities whose limit lies between the two sizes. From 2 to 3 members, the
    // entry for 3 begins; from 3 to 0, the entries for 2 and 3 end.
    for (const auto& [members, type, extended] : abilities)
        if ((before >= members) != (now >= members))
            SendTo(game, to, PacketWriter{43, 46}.u16(type).u16(now > before ? Begins : Ends).u16(extended));
}

// Needs the party as it is after the change, and its size before it.
void TellChange(Game& game, const Party& party, News news, std::size_t before) {
    for (auto* member : party.members) {
        SendTo(game, *member, {43, news}); // who wants to know more asks for the list
        TellAbilities(game, *member, before, party.members.size());
    }
}

void Join(Game& game, Character& leader, Character& joins) {
    auto& parties = game.Its<Parties>();
    // He may have found another party between the invitation and his answer.
    if (parties.Of(joins)) return;
    auto* party = parties.Of(leader);
    if (!party) party = &parties.all.emplace_back(Party{{&leader}});
    if (party->members.size() >= Most) return;
    // The newcomer is first told what the old size gives, then TellChange tells him the last step
    // like the others. When he is the third, he gets the entry for 2 here and the one for 3 there.
    TellAbilities(game, joins, 0, party->members.size());
    party->members.push_back(&joins);
    TellChange(game, *party, Came, party->members.size() - 1);
}

// A party with a single member is closed.
void Leave(Game& game, Character& who) {
    auto& parties = game.Its<Parties>();
    auto* party = parties.Of(who);
    if (!party) return;
    const auto before = party->members.size();
    // Must be read before the erasure, which makes the next member the first.
    const bool led = party->members[0] == &who;
    std::erase(party->members, &who);
    TellAbilities(game, who, before, 0);
    // He is in no party by now, so this sends him an empty list.
    TellMembers(game, who);
    if (party->members.size() > 1) return TellChange(game, *party, led ? Leads : Went, before);
    // The party had at least two members, so one is left. The reference is to the character and
    // outlives the party, which the next line removes.
    auto& last = *party->members[0];
    std::erase_if(parties.all, [](const Party& old) { return old.members.size() < 2; });
    TellAbilities(game, last, before, 0);
    TellMembers(game, last);
}

void Invite(Game& game, Character& from, Character& to) {
    auto& parties = game.Its<Parties>();
    // Any member may invite, not just the leader.
    const auto* own = parties.Of(from);
    if (&from == &to || parties.Of(to) || (own && own->members.size() >= Most))
        return TellLine(game, from, Sprintf(FromUtf8("%s不能加入你的队伍。"), to.name));
    if (!Allows(to, Setting::Parties))
        return TellLine(game, from, Sprintf(FromUtf8("%s现在不想组队。"), to.name));
    parties.invited[&to] = &from;
    SendTo(game, to, PacketWriter{43, 33}.text(from.name, 13));
    TellLine(game, from, Sprintf(FromUtf8("你邀请%s组队，请等他回答。"), to.name));
}

void Answer(Game& game, Character& who, bool yes) {
    // Extracting the invitation makes it good for a single answer.
    const auto invitation = game.Its<Parties>().invited.extract(&who);
    if (!invitation) return;
    auto& from = *invitation.mapped();
    if (yes)
        Join(game, from, who);
    else
        TellLine(game, from, Sprintf(FromUtf8("%s现在不想组队。"), who.name));
}

} // namespace

void ServeParties(Game& game) {
    game.InWorld(43, 11, [&game](Player& player, PacketReader in) {
        if (auto* who = FindPerson(game, in.u32())) Invite(game, *player.character, *who);
    });
    game.InWorld(43, 12, [&game](Player& player, PacketReader) { Leave(game, *player.character); });
    game.InWorld(43, 21, [&game](Player& player, PacketReader) { Answer(game, *player.character, true); });
    game.InWorld(43, 22, [&game](Player& player, PacketReader) { Answer(game, *player.character, false); });
    game.InWorld(43, 31, [&game](Player& player, PacketReader) { TellMembers(game, *player.character); });

    auto& locals = LocalsOf(game);
    // A local answers at once; one who sells something declines.
    locals.On(43, 33, [&game](Local& local, PacketReader) { Answer(game, local, !local.life.sells); });
    locals.OnWish("/party",
                  [&game](Local& local, Player& player) { Invite(game, local, *player.character); });

    game.loop.Every(1s, [&game] { // remove players who have left the world
        // Leave changes the lists that the loops walk through, so the players are collected first.
        // If both members of a pair are gone, the first call closes the party and the second finds
        // none.
        std::vector<Character*> gone;
        for (const auto& party : game.Its<Parties>().all)
            for (auto* member : party.members)
                if (FindPerson(game, member->id) != member) gone.push_back(member);
        for (auto* member : gone) Leave(game, *member);
    });
}
