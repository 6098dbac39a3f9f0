// What players say to all who see them, and to one alone: 'name text.

#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

namespace {

enum Direction { Received, Echo };

// An echo without a text says that nobody heard.
void Whisper(const Game& game, Player& player, std::string_view line) {
    const auto end = std::min(line.find(' '), line.size());
    const auto name = line.substr(0, end);
    const auto text = line.substr(std::min(end + 1, line.size()));
    const auto& self = *player.character;
    const auto players = game.players();
    const auto partner =
        std::ranges::find(players, name, [](const Player* other) { return other->character->name; });
    const bool heard = partner != players.end() && !text.empty();
    const auto to = heard ? (*partner)->character->id : 0;
    const auto packet = [&](Direction direction, std::string_view who) {
        return PacketWriter{100, 2}.u32(self.id).u32(to).u8(direction).name(who).chars(
            heard ? text : "", heard ? text.size() : 0);
    };
    if (heard) (*partner)->Send(packet(Received, self.name));
    player.Send(packet(Echo, name));
}

} // namespace

void SayAloud(const Game& game, const Being& speaker, std::string_view name, std::string_view text) {
    const auto line = PacketWriter{100, 1}.u32(speaker.RecordId()).name(name).text(text, text.size() + 1);
    game.Tell(speaker, line);
    for (auto* player : game.players())
        if (player->character == &speaker) player->Send(line);
}

void ServeChat(Game& game) {
    game.InWorld(100, 0, [&game](Player& player, PacketReader in) {
        const auto line = in.rest();
        if (line.starts_with('\'')) return Whisper(game, player, std::string_view{line}.substr(1));
        SayAloud(game, *player.character, player.character->name, line);
    });
}
