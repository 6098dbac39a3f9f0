// Everything a client must know before it can show the world. The order matters: first the hero's id, then
// the look and the position. The first weather opens the game's screen.

#include "TestWorld/Servers/Subjects.h"

namespace {

// The client has to answer two packets before it gets more.
enum Notice { Data = 32, DataSeen, Minimap, MinimapSeen };

struct Arriving {
    Character* character = nullptr;
};

void EnterWorld(Game& game, Player& player) {
    auto* hero = std::exchange(player.Its<Arriving>().character, nullptr);
    if (!hero || player.character) return;
    player.character = hero;
    player.character->place = game.RoomNear(player.character->place);
    player.Send(player.character->Appears());
    ShowBelongings(game, player);
    ShowSkills(game, player);
    TellApprenticeship(game, player);
    TellPlace(player);
    game.Enter(*player.character);
    TellGuild(game, player);
    ShowSky(game, player);
    ShowMarks(game, player);
    for (const auto& follows : game.entered) follows(player);
}

} // namespace

Character::Character() { place = Home; }

PacketWriter Character::Appears() const {
    return PacketWriter{4, 0}
        .u16(place.cell.x)
        .u16(place.cell.y)
        .u32(id)
        .u8(0)
        .u8(0)
        .name(name)
        .u8(kind | look << 4)
        .u8(gender)
        .u16(grade)
        .u8(place.direction)
        .u16(0)
        .u16(guild)
        .name(guildName)
        .u32(serial())
        .upTo(60)
        .u8(costume)
        .upTo(62);
}

void Arrive(Player& player, Character& character) {
    player.Its<Arriving>().character = &character;
    TellOwnData(player, character);
    player.Send({212, Data});
}

void Depart(Game& game, Player& player) {
    if (!player.character) return;
    for (const auto& follows : game.leaves) follows(player);
    LeaveTrade(game, *player.character);
    LeaveMarket(game, *player.character);
    game.Leave(*player.character, PacketWriter{3, 0}.u32(player.character->id));
    player.character = nullptr;
    player.sees.clear();
    player.travels = 0;
}

void ServeArrival(Game& game) {
    game.Known(212, DataSeen, [](Player& player, PacketReader) { player.Send({212, Minimap}); });
    game.Known(212, MinimapSeen, [&game](Player& player, PacketReader) { EnterWorld(game, player); });

    game.Known(199, 0, [&game](Player& player, PacketReader) { // returns to the choice of characters
        Depart(game, player);
        player.Send({199, 0});
        ShowCharacters(player);
    });
    game.Known(199, 1, [](Player&, PacketReader) {}); // the client will be ready soon
    game.Known(199, 2, [](Player&, PacketReader) {}); // the client is ready

    // Acknowledges a screenshot.
    game.InWorld(214, 1, [](Player& player, PacketReader) { player.Send({214, 2}); });
}
