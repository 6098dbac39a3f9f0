// What a client must know before it can show the world. The order counts: who its hero is, what he looks
// like, where he is; and the first weather opens the game screen.

#include "TestWorld/Servers/Subjects.h"

namespace {

// Two notices that the client answers before it hears more.
enum Sub { Data = 32, DataSeen, Minimap, MinimapSeen };

struct Arriving {
    Character* character = nullptr;
};

void TellOwnData(Player& player, const Character& hero) {
    constexpr std::uint64_t Gold = 5'000, Points = 0;
    PacketWriter info{210, 0};
    info.u32(hero.id);
    for (int stat : {12, 10, 11, 9}) info.u16(stat + hero.level);
    info.u16(hero.level).u32(180).u32(200).u32(90).u32(100).u64(Gold);
    for (int stat : {30, 25, 20, 15}) info.u16(stat + hero.level);
    info.u8(0).u64(Points).u32(120).u32(1'500);
    for (int value = 1; value <= 8; ++value) info.u8(value);
    player.Send(info.u8(0));
}

} // namespace

PacketWriter Describe(const Character& character) {
    const auto& [zone, cell, direction] = character.place;
    return PacketWriter{4, 0}
        .u16(cell.x)
        .u16(cell.y)
        .u32(character.id)
        .u8(0)
        .u8(0)
        .name(character.name)
        .u8(character.kind)
        .u8(character.gender)
        .u16(character.grade)
        .u8(direction)
        .upTo(62);
}

void Arrive(Player& player, Character& character) {
    player.Its<Arriving>().character = &character;
    TellOwnData(player, character);
    player.Send({212, Data});
}

void ServeArrival(Game& game) {
    game.Known(212, DataSeen, [](Player& player, PacketReader) {
        if (const auto* character = player.Its<Arriving>().character) {
            player.Send(Describe(*character));
            player.Send({212, Minimap});
        }
    });
    game.Known(212, MinimapSeen, [](Player& player, PacketReader) {
        constexpr int Clear = 1;
        player.character = std::exchange(player.Its<Arriving>().character, nullptr);
        if (!player.character) return;
        const auto& [zone, cell, direction] = player.character->place;
        player.Send(PacketWriter{12, 0}.u16(cell.x).u16(cell.y).u16(zone).u32(0));
        player.Send(PacketWriter{123, 0}.u8(Clear));
    });
}
