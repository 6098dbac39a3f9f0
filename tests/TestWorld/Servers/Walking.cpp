// The players' steps and turns, and the portals between zones.

#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Zones.h"

namespace {

// A number that the server gives to each arrival. The client returns it when the hero wants to leave.
struct Travels {
    // Raised before each use, so the first number sent is 0x4101.
    std::uint16_t mark = 0x4100;
};

// Moves the caller's reader on by x and then y, so two calls in a row read two cells.
Point CellFrom(PacketReader& in) {
    const int x = in.u16();
    return {x, in.u16()};
}

// Ignores packets about the old place that were still on their way when the hero was moved.
void WhenThere(Game& game, int main, Game::Handler handler) {
    game.InWorld(main, 0, [handler](Player& player, PacketReader in) {
        if (player.travels == 0) handler(player, in);
    });
}

// Counts down the confirmations that are still due. After two moves in quick succession travels is
// 2: the first confirmation only lowers it to 1, and the second one completes the arrival. A
// confirmation that nobody waits for is ignored.
void Arrive(Game& game, Player& player) {
    if (player.travels == 0 || --player.travels > 0) return;
    game.LookAround();
    for (const auto* all : {&game.moved, &game.arrived})
        for (const auto& follows : *all) follows(player);
}

void Step(Game& game, Player& player, PacketReader in) {
    auto& hero = *player.character;
    const Point from = CellFrom(in), to = CellFrom(in);
    const int direction = in.u8();
    const Spot next{hero.place.zone, to};
    // The client must agree about the starting cell and go exactly one cell. Otherwise TellPlace
    // puts it back, and its further steps are ignored until it confirms.
    const bool possible =
        from == hero.place.cell && next.DistanceTo(hero.place) == 1 && game.ground.HasRoom(next.zone, to);
    if (!possible) return TellPlace(player);
    game.Step(hero, to, direction % 8);
    for (const auto& follows : game.moved) follows(player);
}

void UsePortal(Game& game, Player& player, PacketReader in) {
    auto& hero = *player.character;
    const Point at = CellFrom(in);
    const int zone = in.u16(), mark = in.u16();
    const auto* way = game.ground.WayFrom(hero.place);
    // The mark must be the latest one sent, and way is null where no portal starts. The
    // destination comes from the portal, not from the packet.
    const bool possible =
        at == hero.place.cell && zone == hero.place.zone && mark == player.Its<Travels>().mark && way;
    if (!possible) return TellPlace(player);
    Bring(game, hero, {way->to, way->arrival, hero.place.direction});
}

} // namespace

PacketWriter Character::Steps() const {
    return PacketWriter{11, 0}.u16(place.cell.x).u16(place.cell.y).u32(id).u8(place.direction);
}
PacketWriter Character::Turns() const { return PacketWriter{40, 0}.u32(id).u8(place.direction); }
PacketWriter Character::Disappears() const { return PacketWriter{161, 0}.u32(id); }

void TellPlace(Player& player) {
    const auto& [zone, cell, direction] = player.character->place;
    player.sees.clear(); // the client has forgotten all characters
    // Each packet 12 needs one confirmation, which Arrive counts down again.
    ++player.travels;
    player.Send(PacketWriter{12, 0}.u16(cell.x).u16(cell.y).u16(zone).u32(++player.Its<Travels>().mark));
}

// The hero leaves before the place changes and enters afterwards, so each message belongs to the
// right surroundings. For a character without a player, only the packets to his own client are
// left out.
void Bring(Game& game, Character& who, const Spot& to) {
    game.Leave(who, who.Disappears());
    who.place = game.RoomNear(to);
    Player* player = PlayerOf(game, who);
    if (who.fighter && who.fighter->dead()) { // the journey revives
        who.fighter->hit = who.fighter->mostHit;
        if (player) TellHit(*player);
    }
    if (player) TellPlace(*player);
    game.Enter(who);
}

void ServeWalking(Game& game) {
    WhenThere(game, 11, [&game](Player& player, PacketReader in) { Step(game, player, in); });
    WhenThere(game, 40,
              [&game](Player& player, PacketReader in) { game.Turn(*player.character, in.u8() % 8); });
    WhenThere(game, 12, [&game](Player& player, PacketReader in) { UsePortal(game, player, in); });
    // Not wrapped in WhenThere, which drops packets while travels is above 0. The confirmation
    // comes just then, and no arrival would ever end.
    game.InWorld(97, 3, [&game](Player& player, PacketReader) { Arrive(game, player); });
}
