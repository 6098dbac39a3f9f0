// The chat with all players nearby, and whispers to one ('name text). Locals answer when a player speaks near
// them.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>
#include <cstdio>

using namespace std::chrono_literals;

namespace {

// Tells the two copies of a whisper apart: Received goes to the partner, Echo back to the one who
// wrote it.
enum Direction { Received, Echo };

// The nearest local answers, unless he has just done so.
void Answer(Game& game, const Player& player) {
    // Counted from the moment he is addressed, not from his answer. The answer comes after 1500
    // ms, so he can be roused again 2500 ms after it.
    constexpr Milliseconds pause = 4000;
    constexpr int earshot = 8;
    const auto now = game.loop.Now();
    const auto distance = [&](const Local& local) { return local.place.DistanceTo(player.character->place); };
    const auto nearest = std::ranges::min_element(LocalsOf(game).all(), {}, distance);
    // Just the nearest local is asked. If he is still silent, another one within earshot doesn't
    // step in for him. A distance of exactly 8 still counts as near.
    if (distance(*nearest) > earshot || now < nearest->silentUntil) return;
    // Set before the timer starts, so that a second line spoken during the delay doesn't bring a
    // second answer.
    nearest->silentUntil = now + pause;
    // The name is copied because the player may be gone when the timer fires. The local is
    // captured by reference and has to outlive the delay.
    game.loop.After(1500ms, [&game, &local = *nearest, name = player.character->name] {
        SayAloud(game, local, local.name, Sprintf(FromUtf8(local.life.answer), name));
    });
}

// Players who see the locals get their titles and the signs of their stalls.
void Introduce(Game& game, Player& player) {
    for (auto& local : LocalsOf(game).all()) {
        // ServeChat repeats this every two seconds, so a local who comes into view later is
        // introduced on the next round.
        if (!player.sees.contains(&local)) continue;
        const auto& life = local.life;
        player.Send(PacketWriter{212, 19}.u32(local.id).name(FromUtf8(life.fame)).u8(life.grade));
        player.Send(PacketWriter{144, 3}.u32(local.id).name(FromUtf8(life.degree)));
    }
}

PacketWriter WhisperPacket(const Character& from, std::uint32_t to, Direction direction,
                           std::string_view partner, std::string_view text) {
    return PacketWriter{100, 2}.u32(from.id).u32(to).u8(direction).name(partner).chars(text, text.size());
}

// An answer without a text means that the whisper has reached nobody.
void Whisper(Game& game, Player& player, std::string_view line) {
    // Without a space, find gives npos and min turns it into the length of the line. "bob hi"
    // gives end 3, the name "bob" and the text from 4 on; "bob" also gives end 3, but min(4, 3)
    // leaves the text empty instead of letting substr throw.
    const auto end = std::min(line.find(' '), line.size());
    const std::string name{line.substr(0, end)};
    const auto text = line.substr(std::min(end + 1, line.size()));
    const auto& self = *player.character;
    auto* partner = FindPerson(game, name);
    // An unknown name and a missing text get the same reply, an echo with receiver 0.
    if (!partner || text.empty()) return player.Send(WhisperPacket(self, 0, Echo, name, ""));
    // The echo carries the partner's name as it was typed, the other copy the name of the sender,
    // so each side reads the name of the person he talks to.
    player.Send(WhisperPacket(self, partner->id, Echo, name, text));
    SendTo(game, *partner, WhisperPacket(self, partner->id, Received, self.name, text));
}

// Commands that show texts, boxes and countdowns.
std::vector<PacketWriter> Show(std::string_view command) {
    // Builds one line of text, 300 wide and 20 high. Different keys and heights let "/box" show
    // two of them below each other.
    const auto text = [](int key, int y, const char* utf8) {
        constexpr std::uint32_t white = 0xFFFFFFFF;
        const Rect area = Rect::at({250, y}, {300, 20});
        return PacketWriter{100, 5}
            .u8(key)
            .u8(0)
            .u16(area.left)
            .u16(area.top)
            .u16(area.width())
            .u16(area.height())
            .u32(white)
            .text(FromUtf8(utf8), 90);
    };
    const auto popup = [](int kind, int count, int value) {
        return PacketWriter{226, 12}.u8(kind).u8(count).u8(value);
    };
    if (command == "/box") return {text(1, 90, "$5村长在找你！"), text(2, 110, "快去大厅吧。")};
    if (command == "/nobox") return {PacketWriter{100, 6}.u8(0)};
    if (command == "/siege") return {popup(1, 1, 0)};
    if (command == "/won") return {popup(1, 1, 1)};
    if (command == "/down") return {popup(2, 5, 0)};
    if (command == "/timer") return {PacketWriter{226, 7}.u32(75).u8(1)};
    if (command == "/name") return {PacketWriter{226, 2}};
    if (command == "/lost") return {PacketWriter{201, 101}, PacketWriter{201, 102}};
    // Opens a window, such as the anvil, or a shop in one of its modes.
    unsigned window = 23, mode = 0;
    // sscanf needs a terminated string, which a string_view doesn't promise.
    const std::string line{command};
    // "/shop 1" fails the first pattern before anything is stored, so window keeps its 23 and only
    // mode changes. "/window 90" fills one of two numbers and is not accepted.
    if (std::sscanf(line.c_str(), "/window %u %u", &window, &mode) == 2 ||
        std::sscanf(line.c_str(), "/shop %u", &mode) == 1)
        return {PacketWriter{175, 2}.u16(window).u16(mode)};
    // An empty list means that the line is no command of this kind. Command then returns false,
    // and the line is offered to the next listeners.
    return {};
}

// "/go 7 86" brings the player to this cell.
bool Travel(Game& game, Player& player, std::string_view line) {
    // Starts from the present place, so that the zone is kept and only the cell is replaced.
    Spot to = player.character->place;
    if (std::sscanf(std::string{line}.c_str(), "/go %d %d", &to.cell.x, &to.cell.y) != 2) return false;
    to = game.RoomNear(to);
    // If there is no room even near the cell, the player stays where he is, but the line still
    // counts as handled and isn't spoken aloud.
    if (game.ground.HasRoom(to.zone, to.cell)) Bring(game, *player.character, to);
    return true;
}

// Handles commands for the server. Any other line is chat.
bool Command(Game& game, Player& player, std::string_view line) {
    const auto say = [&player](int sub, std::string_view utf8) {
        const auto text = FromUtf8(utf8);
        player.Send(PacketWriter{100, sub}.text(text, text.size() + 1));
    };
    enum { Plain = 4, Error = 99 };
    if (line == "/help") {
        say(Plain, "$6/time /news /oops /box /nobox /siege /won /down /timer /name /lost /shop 1 /learn");
        say(Plain, "$6/go 7 86　/window 175 1　/window 90 1");
        say(Plain, "$6" + LocalsOf(game).Wishes());
        say(Plain, "$6/hall 1　/ginvite 老钱　/gally 铁剑门　]大家好");
    } else if (line == "/time") {
        say(Plain, "$1现在是清晨。");
    } else if (line == "/news") {
        Announce(game, FromUtf8("今晚村口有篝火。"));
    } else if (line == "/learn") { // learns without practice
        TeachNext(game, player);
    } else if (Travel(game, player, line)) {
        // Nothing is left to do, since Travel moved the player while the condition was tested.
        return true;
    } else if (line == "/oops") {
        say(Error, "这里不能这样做。");
    } else {
        const auto shown = Show(line);
        for (const auto& packet : shown) player.Send(packet);
        return !shown.empty();
    }
    return true;
}

} // namespace

void SayAloud(const Game& game, const Being& speaker, std::string_view name, std::string_view text) {
    const auto line = PacketWriter{100, 1}.u32(speaker.RecordId()).name(name).text(text, text.size() + 1);
    game.Tell(speaker, line);
    // The speaker's own client gets the line here. For a local no player matches, and the loop
    // sends nothing.
    for (auto* player : game.players())
        if (player->character == &speaker) player->Send(line);
}

void TellLine(Game& game, Character& to, std::string_view text) {
    SendTo(game, to, PacketWriter{100, 99}.text(text, text.size() + 1));
}

void Announce(const Game& game, std::string_view text) {
    for (auto* player : game.players()) player->Send(PacketWriter{100, 100}.text(text, text.size() + 1));
}

void ServeChat(Game& game) {
    // The first number in the packet is the id that WhisperPacket wrote for the sender, so the
    // answer goes back to him.
    LocalsOf(game).On(100, 2, [&game](Local& local, PacketReader in) { // answers a whisper
        auto* partner = FindPerson(game, in.u32());
        const auto answer = FromUtf8(local.life.secret);
        if (partner) SendTo(game, *partner, WhisperPacket(local, partner->id, Received, local.name, answer));
    });
    game.loop.Every(2s, [&game] {
        for (auto* player : game.players()) Introduce(game, *player);
    });
    game.InWorld(100, 0, [&game](Player& player, PacketReader in) {
        constexpr std::string_view channels = ";`]", orders = "'\"/";
        auto line = in.rest();
        // Whispers and commands work on every channel.
        if (line.size() > 1 && channels.find(line[0]) != channels.npos && orders.find(line[1]) != orders.npos)
            line.erase(0, 1);
        if (HearMarketWord(game, player, line)) return;
        if (line.starts_with('\'') || line.starts_with('"'))
            return Whisper(game, player, std::string_view{line}.substr(1));
        // The result of SayInRoom is not used: without a room the line is dropped and doesn't
        // become public chat.
        if (line.starts_with(';')) {
            SayInRoom(game, player, std::string_view{line}.substr(1));
            return;
        }
        if (line.starts_with('`')) return SayToFellows(game, *player.character, line.substr(1));
        // The listeners are asked from left to right, and the first that returns true ends the
        // search, so their order decides who gets a line that several understand. What nobody
        // takes, even an unknown command, is spoken aloud.
        if (HearGuildWord(game, player, line) || Command(game, player, line) ||
            KnowSomebody(game, player, line) || LocalsOf(game).Ask(player, line))
            return;
        SayAloud(game, *player.character, player.character->name, line);
        Answer(game, player);
    });
    game.InWorld(99, 0, [&game](Player& player, PacketReader in) { // the receiver has blocked the sender
        const auto name = in.name();
        for (auto* other : game.players())
            if (other->character->name == name)
                other->Send(PacketWriter{99, 0}.text(player.character->name, 32));
    });
}
