// Scrolls with which a hero can travel to a buddy who allows it.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// The sub commands of packet 90, in both directions.
enum Sub {
    Begin = 1,
    List,
    End,
    Name,
    Request,
    Ok,
    Cancel,
    Timeover,
    Fail = 10,
    Exit,
    Ans,
    Timelimit,
    Logout = 15
};

// The two players, and the scroll that is used.
struct Journey {
    Character* traveller;
    Character* host;
    std::uint32_t scroll;
};
// The requests that wait for an answer. Each way of finishing one goes through End, so it can be
// answered only once.
struct Journeys {
    std::vector<Journey> all;

    std::optional<Journey> End(const Character& of) {
        const auto found = std::ranges::find_if(
            all, [&](const Journey& one) { return one.traveller == &of || one.host == &of; });
        if (found == all.end()) return {};
        // Copied first, because erasing invalidates the iterator.
        const auto ended = *found;
        all.erase(found);
        return ended;
    }
};
struct OpenedScroll {
    std::uint32_t scroll = 0;
};

void Ask(Game& game, Character& traveller, Character& host, std::uint32_t scroll) {
    // The seconds are only told to the traveller's client. No timer runs here for them: the
    // request ends when a client sends Timeover.
    constexpr int seconds = 30, kind = 1;
    game.Its<Journeys>().all.push_back({&traveller, &host, scroll});
    SendTo(game, traveller, PacketWriter{90, Timelimit}.u8(seconds));
    SendTo(game, host, PacketWriter{90, Request}.u8(kind).name(traveller.name));
}

// Takes the opened scroll out of the hero's state at once, so each opening allows one choice, even
// if that fails. The name must be on the hero's list of buddies (otherwise Fail), and its owner
// must be found in the game (otherwise Logout).
void Choose(Game& game, Player& player, const std::string& name) {
    auto& self = *player.character;
    const auto scroll = std::exchange(self.Its<OpenedScroll>().scroll, 0);
    const auto& buddies = BuddiesOf(self);
    auto* host = FindPerson(game, name);
    if (scroll == 0 || std::ranges::count(buddies, name) == 0) return player.Send({90, Fail});
    if (!host) return player.Send({90, Logout});
    Ask(game, self, *host, scroll);
}

// The scroll is used up on arrival.
void Travel(Game& game, const Journey& journey) {
    auto& hero = *journey.traveller;
    SendTo(game, hero, {90, Ok});
    // Only players pay. A local who travels has no player and goes straight to Bring.
    if (auto* player = PlayerOf(game, hero)) {
        auto& books = BelongingsOf(game, hero);
        // Looks among the worn things first and then in the inventory. If the scroll is in
        // neither, the hero stays where he is.
        auto used = books.Take(journey.scroll, Holding::Worn, 1);
        if (!used) used = books.Take(journey.scroll, Holding::Inventory, 1);
        if (!used) return;
        TellSpent(game, *player, *used);
    }
    Bring(game, hero, journey.host->place);
}

// Ends the request in which this character takes part, on either side. Only a yes from the host
// starts the journey; in all other cases the other person gets a Cancel. Without an open request
// nothing happens.
void Answer(Game& game, Character& host, bool yes) {
    const auto journey = game.Its<Journeys>().End(host);
    if (!journey) return;
    if (yes && journey->host == &host)
        Travel(game, *journey);
    else
        SendTo(game, journey->host == &host ? *journey->traveller : *journey->host, {90, Cancel});
}

} // namespace

// Remembers which scroll was opened, for Choose to use later, and sends the names between Begin
// and End.
void OpenWarpScroll(Player& player, std::uint32_t scroll) {
    auto& self = *player.character;
    self.Its<OpenedScroll>().scroll = scroll;
    player.Send({90, Begin});
    for (const auto& name : BuddiesOf(self)) player.Send(PacketWriter{90, List}.u8(0).name(name));
    player.Send({90, End});
}

void ServeWarps(Game& game) {
    game.InWorld(90, Name,
                 [&game](Player& player, PacketReader in) { Choose(game, player, in.skip(1).name()); });
    game.InWorld(90, Ok, [&game](Player& player, PacketReader) { Answer(game, *player.character, true); });
    game.InWorld(90, Cancel,
                 [&game](Player& player, PacketReader) { Answer(game, *player.character, false); });
    // Both people are told. Since End has removed the request, a second Timeover from the other
    // client finds nothing.
    game.InWorld(90, Timeover, [&game](Player& player, PacketReader) {
        if (const auto journey = game.Its<Journeys>().End(*player.character))
            for (auto* one : {journey->traveller, journey->host}) SendTo(game, *one, {90, Timeover});
    });
    game.InWorld(90, Exit,
                 [](Player& player, PacketReader) { player.character->Its<OpenedScroll>().scroll = 0; });
    game.InWorld(90, Ans, [](Player&, PacketReader) {}); // the client confirms the result

    auto& locals = LocalsOf(game);
    // Locals agree to each request at once.
    locals.On(90, Request, [&game](Local& local, PacketReader) { Answer(game, local, true); });
    locals.OnWish("/scroll", [&game](Local&, Player& player) { // works without a scroll
        constexpr std::uint32_t scroll = 42303;
        // Compares the ware's number but passes on the id of the hero's own piece, which is what
        // Travel takes away later.
        for (const auto& what : BelongingsOf(game, *player.character).all())
            if (what.ware->number == scroll) return OpenWarpScroll(player, what.id);
    });
    // Here the local is the traveller and the player is the host. The scroll 0 is never looked
    // for, because Travel takes scrolls only from players.
    locals.OnWish("/come", [&game](Local& local, Player& player) { Ask(game, local, *player.character, 0); });
    game.loop.Every(1s, [&game] { // cancel journeys of players who have left the world
        const auto gone = [&](const Character* one) { return FindPerson(game, one->id) != one; };
        std::erase_if(game.Its<Journeys>().all,
                      [&](const Journey& journey) { return gone(journey.traveller) || gone(journey.host); });
    });
}
