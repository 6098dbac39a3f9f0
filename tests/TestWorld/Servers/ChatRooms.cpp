// Chat rooms. One room always exists, and its owner welcomes all visitors.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Join sends the value as one byte, so the order of the names is part of the packet's format.
enum Answer { Joined, NoSuchRoom, Full, WrongPassword, AlreadyInside };

struct Room {
    int number;
    std::string title, password;
    std::vector<const Character*> members; // the first one owns the room
    bool stays = false;                    // exists even without members
};

// The list must stay sorted, because Make finds a free number by walking it. With 2 and 5 present,
// new rooms get 1, 3, 4 and then 6.
struct Rooms {
    // By their numbers. Those that players make get the first free one.
    std::vector<Room> all = {{2, FromUtf8("青溪茶馆"), "", {}, true},
                             {5, FromUtf8("秘密花园"), "1234", {}, true}};

    // Join and Make refuse anybody who is already inside, so a character has at most one room and
    // the first match is the right one. The pointer leads into the vector and is invalid once a
    // room is added or removed.
    Room* Of(const Character& member) {
        const auto found = std::ranges::find_if(
            all, [&](const Room& room) { return std::ranges::count(room.members, &member) > 0; });
        return found == all.end() ? nullptr : &*found;
    }
};

template <typename Packet>
void TellRoom(Game& game, const Room& room, const Packet& packet) {
    for (auto* player : game.players())
        if (std::ranges::count(room.members, player->character) > 0) player->Send(packet);
}

// The members are told before the newcomer is added, so he doesn't get the news of his own
// arrival.
void Enter(Game& game, Player& player, Room& room) {
    TellRoom(game, room, PacketWriter{60, 8}.text(player.character->name, 13));
    room.members.push_back(player.character);
}

void Leave(Game& game, const Character& member) {
    auto& rooms = game.Its<Rooms>();
    auto* room = rooms.Of(member);
    if (!room) return;
    // Erased first, so that the news reaches only those who stay. If the owner leaves, the next
    // member moves to the front and owns the room.
    std::erase(room->members, &member);
    TellRoom(game, *room, PacketWriter{60, 9}.text(member.name, 13));
    // Has to be the last step, since it may destroy the room or move it within the vector.
    std::erase_if(rooms.all, [](const Room& old) { return old.members.empty() && !old.stays; });
}

void Join(Game& game, Player& player, PacketReader in) {
    const int number = in.u16();
    const auto password = in.text(4);
    auto& rooms = game.Its<Rooms>();
    const auto room = std::ranges::find(rooms.all, number, &Room::number);
    // The order matters: the password may be read only after the search is known to have found a
    // room, and a player who is already inside is told so whatever he asked for.
    const auto answer = rooms.Of(*player.character)  ? AlreadyInside
                        : room == rooms.all.end()    ? NoSuchRoom
                        : room->password != password ? WrongPassword
                                                     : Joined;
    if (answer == Joined) Enter(game, player, *room);
    player.Send(PacketWriter{60, 2}.u8(answer));
}

void Make(Game& game, Player& player, PacketReader in) {
    auto& rooms = game.Its<Rooms>();
    const bool locked = in.u8() == 1;
    const auto password = in.text(4), title = in.text(18);
    if (rooms.Of(*player.character) || title.empty()) return player.Send(PacketWriter{60, 100}.u8(0));
    int number = 1;
    auto next = rooms.all.begin();
    // Stops at the first gap. With rooms 1, 2 and 5, number grows to 3 while next reaches room 5,
    // and the new room is inserted before it, which keeps the order.
    for (; next != rooms.all.end() && next->number == number; ++next) ++number;
    // The maker is the first member and thus the owner. The room doesn't stay, so Leave removes it
    // with its last member.
    rooms.all.insert(next, {number, title, locked ? password : "", {player.character}});
    player.Send(PacketWriter{60, 100}.u8(1).u16(number));
}

void ListRooms(Game& game, Player& player) {
    for (const auto& room : game.Its<Rooms>().all)
        player.Send(PacketWriter{60, 4}
                        .u16(room.number)
                        .u8(!room.password.empty())
                        .u8(room.members.size())
                        .text(room.title, room.title.size() + 1));
    // Marks the end of the list, after one packet for each room.
    player.Send({60, 6});
}

void ListMembers(Game& game, Player& player) {
    const auto* room = game.Its<Rooms>().Of(*player.character);
    if (!room) return;
    for (const auto* member : room->members) {
        const auto text = Sprintf("Lv.%d", member->level);
        player.Send(PacketWriter{60, 5}
                        .u8(member == room->members[0])
                        .u8(member->level)
                        .name(member->name)
                        .text(text, text.size() + 1));
    }
    player.Send({60, 7});
}

} // namespace

// Returns false if the player is in no room. Otherwise the speaker gets his own line back, since
// he is a member, too.
bool SayInRoom(Game& game, const Player& player, std::string_view text) {
    const auto* room = game.Its<Rooms>().Of(*player.character);
    if (!room) return false;
    const auto& speaker = *player.character;
    TellRoom(game, *room,
             PacketWriter{60, 1}.u32(speaker.id).u8(0).name(speaker.name).chars(text, text.size()));
    return true;
}

void ServeChatRooms(Game& game) {
    game.InWorld(60, 2, [&game](Player& player, PacketReader in) { Join(game, player, in); });
    game.InWorld(60, 3, [&game](Player& player, PacketReader) {
        Leave(game, *player.character);
        player.Send(PacketWriter{60, 3}.u8(0));
    });
    game.InWorld(60, 4, [&game](Player& player, PacketReader) { ListRooms(game, player); });
    game.InWorld(60, 5, [&game](Player& player, PacketReader) { ListMembers(game, player); });
    game.InWorld(60, 100, [&game](Player& player, PacketReader in) { Make(game, player, in); });
    game.loop.Every(1s, [&game] { // remove players who have left the world
        std::vector<const Character*> here;
        for (const auto* player : game.players()) here.push_back(player->character);
        // The members are collected first and removed afterwards, because Leave changes the very
        // lists that these loops walk through.
        std::vector<const Character*> gone;
        for (const auto& room : game.Its<Rooms>().all)
            for (const auto* member : room.members)
                if (std::ranges::count(here, member) == 0) gone.push_back(member);
        for (const auto* member : gone) Leave(game, *member);
    });
}
