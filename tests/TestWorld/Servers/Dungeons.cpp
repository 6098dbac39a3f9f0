// The rooms in which players gather for a dungeon. The server's own players have rooms, too. They look for
// members, accept invitations, and start when somebody has joined them.

#include "Support/TextCode.h"
#include "TestWorld/Servers/DungeonCave.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>
#include <list>

using namespace std::chrono_literals;

namespace {

// DungeonCave reports the health of four hunters, so a larger group would need more rows there,
// too.
constexpr int Most = 4;
constexpr Milliseconds Patience = 300'000; // how long a player waits in a room

// The plans of the server's own players.
struct Wish {
    std::string_view name;
    int dungeon, difficulty;
    // A secret room can't be joined from the list, only by invitation. A local who calls repeats
    // his message whenever KeepRooms runs.
    bool secret, calls;
    const char* message;
};
constexpr Wish Wishes[] = {
    {"小梅", 1, 1, false, false, "打猿王，缺两个人"},
    {"阿龙", 2, 2, false, true, "幽魂窟，不怕黑的来"},
    {"老钱", 1, 2, true, false, "只要熟人"},
};

struct Member {
    Character* who;
    // Given by Join and kept while others leave, so it is not the index in the list of members.
    int slot;
};

struct Room {
    std::uint32_t number = 0;
    int dungeon = 0, difficulty = 0;
    bool secret = false;
    std::string message = {};
    std::vector<Member> members = {}; // the leader is the first
    // Until when the members wait, and the earliest time at which a local who leads the room
    // starts the dungeon.
    Milliseconds closes = 0, starts = 0;
    std::unique_ptr<DungeonCave> cave = {}; // null until they enter the dungeon

    // Needs at least one member. Leave closes a room as soon as the last one has gone.
    Character& leader() const { return *members.front().who; }
    Hunters hunters() const {
        Hunters all;
        for (const Member& member : members) all.push_back(member.who);
        return all;
    }
    // For joining from the list or by a search. Accept has its own test, which lets invited guests
    // into secret rooms.
    bool open() const { return !cave && !secret && members.size() < Most; }
};

// What a player does before he has a room.
struct RoomSearch {
    bool looks = false; // the player is looking at the list, where leaders' messages are shown
    // When the player opened the list. InviteToSecret waits from this moment on.
    Milliseconds since = 0;
    bool invited = false;
};
struct RoomInvitation {
    std::string host;
};

PacketWriter Came(const Member& member, bool leads, bool announced) {
    return MemberPacket(*member.who, member.slot, leads, announced);
}

class DungeonRooms {
public:
    // The handlers and the timer keep a pointer to this object, so it must stay where it is for as
    // long as the game can call them.
    explicit DungeonRooms(Game& game) : m_game{game} {
        game.InWorld(225, 105, [this](Player& player, PacketReader) { List(player); });
        game.InWorld(225, 119, [this](Player& player, PacketReader) { List(player); });
        game.InWorld(225, 114, [](Player& player, PacketReader) { player.Its<RoomSearch>().looks = false; });
        game.InWorld(225, 108, [this](Player& player, PacketReader in) { Found(player, in); });
        game.InWorld(225, 110, [this](Player& player, PacketReader in) {
            // Read in a statement of its own, because the order in which arguments are evaluated
            // is not fixed and the two bytes could be swapped.
            const int dungeon = in.u8();
            Match(player, dungeon, in.u8());
        });
        game.InWorld(225, 111, [this](Player& player, PacketReader in) {
            Room* room = Find(in.u32());
            if (!room || !room->open() || Of(*player.character)) return player.Send({225, 128});
            Join(*player.character, *room);
        });
        game.InWorld(225, 113, [this](Player& player, PacketReader) {
            Room* room = Of(*player.character);
            // Only the leader may start, and only once, since a second start would replace the
            // running dungeon.
            if (room && &room->leader() == player.character && !room->cave) Start(*room);
        });
        game.InWorld(225, 120, [this](Player& player, PacketReader in) {
            if (Room* room = Led(player)) room->message = in.text(24), Call(*room);
        });
        game.InWorld(225, 122, [this](Player& player, PacketReader in) {
            if (Room* room = Led(player)) room->secret = in.u8() == 1, TellChange(*room);
        });
        game.InWorld(225, 124, [this](Player& player, PacketReader in) {
            if (Room* room = Of(*player.character); room && room->cave) room->cave->Draw(player, in.u8());
        });
        game.InWorld(225, 20, [this](Player& player, PacketReader in) { Invite(player, in.name()); });
        game.InWorld(225, 24,
                     [this](Player& player, PacketReader in) { Accept(*player.character, in.name()); });
        game.InWorld(225, 25, [](Player&, PacketReader) {}); // the player refuses the invitation
        game.InWorld(225, 30, [this](Player& player, PacketReader) {
            // The same packet serves both kinds of groups, and a room goes before a club.
            if (Of(*player.character))
                Leave(*player.character);
            else
                LeaveClub(m_game, *player.character);
        });
        // A local accepts as soon as he hears of an invitation, through the same path as a player.
        LocalsOf(game).On(225, 23, [this](Local& local, PacketReader in) { Accept(local, in.name()); });
        game.InWorld(226, 22, [this](Player& player, PacketReader) { OpenTrial(player); });
        game.InWorld(226, 25, [](Player& player, PacketReader) { ShowDragonBoard(player); });
        game.loop.Every(1s, [this] { Live(); });
    }

    void OpenTrial(Player& player) {
        constexpr int dungeon = 4;
        // Make doesn't look whether the leader is in a room already, so the old one has to be left
        // first.
        Leave(*player.character);
        // The empty message keeps the room out of the list.
        Make(*player.character, {.dungeon = dungeon, .difficulty = 1, .secret = true});
        player.Send(PacketWriter{225, 130}.u8(dungeon).u8(1));
    }

    // Empty if the character has no room, by which FellowsOf knows that it has to ask for the club
    // instead.
    Hunters MembersWith(const Character& who) {
        const Room* room = Of(who);
        return room ? room->hunters() : Hunters{};
    }

private:
    Room* Find(std::uint32_t number) {
        const auto found = std::ranges::find(m_all, number, &Room::number);
        return found == m_all.end() ? nullptr : &*found;
    }
    Room* Of(const Character& who) {
        const auto found = std::ranges::find_if(m_all, [&](const Room& room) {
            return std::ranges::find(room.members, &who, &Member::who) != room.members.end();
        });
        return found == m_all.end() ? nullptr : &*found;
    }
    Room* Led(const Player& player) {
        Room* room = Of(*player.character);
        return room && &room->leader() == player.character ? room : nullptr;
    }
    void Tell(const Room& room, const PacketWriter& packet, const Character* but = nullptr) {
        for (const Member& member : room.members)
            if (member.who != but) SendTo(m_game, *member.who, packet);
    }

    // The list of rooms.

    void List(Player& player) {
        RoomSearch& search = player.Its<RoomSearch>();
        // Only the first request after a pause starts a new search. Asking again while the list is
        // open keeps the time and the invitation, so refreshing the list doesn't delay the
        // invitation to a secret room.
        if (!std::exchange(search.looks, true)) search = {.looks = true, .since = m_game.loop.Now()};
        player.Send(PacketWriter{225, 106}.u8(1).u8(2).u8(3).upTo(26));
        constexpr int inPacket = 10;
        PacketWriter rooms{225, 107};
        for (int listed = 0; const Room& room : m_all) {
            // They have already started, or don't look for members.
            if (room.cave || room.message.empty()) continue;
            rooms.u32(room.number)
                .u8(room.dungeon)
                .u8(room.difficulty)
                .u8(room.members.size())
                .u8(room.secret)
                .chars(room.message, 24)
                .name(room.leader().name);
            // Sends a full packet and begins a new one. 23 rooms go out as 10, 10 and 3. After
            // exactly 20 the last packet has no rooms but is sent anyway.
            if (++listed % inPacket == 0) player.Send(std::exchange(rooms, PacketWriter{225, 107}));
        }
        player.Send(rooms);
        player.Send({225, 115});
    }

    Room& Make(Character& leader, Room room) {
        room.number = m_next++;
        room.members = {{&leader, 0}};
        room.closes = m_game.loop.Now() + Patience;
        // The reference stays valid when other rooms come and go, since a list doesn't move its
        // elements.
        return m_all.emplace_back(std::move(room));
    }

    void Found(Player& player, PacketReader in) {
        Room room{.dungeon = in.u8()};
        room.difficulty = in.u8();
        room.secret = in.u8() == 1;
        room.message = in.skip(1).text(24);
        // Checked after reading, but before anything is changed, so a refused player keeps his
        // room and his place at the list.
        if (Of(*player.character)) return player.Send({225, 127});
        player.Its<RoomSearch>().looks = false;
        const Room& made = Make(*player.character, std::move(room));
        player.Send(PacketWriter{225, 109}.u32(made.number).u16(Patience / 1000));
        player.Send(Came(made.members[0], true, false));
    }

    // When nobody else is waiting, a local joins soon.
    void Match(Player& player, int dungeon, int difficulty) {
        const auto fits = [=](const Room& room) {
            return room.open() && room.dungeon == dungeon && room.difficulty == difficulty;
        };
        // A player who already has a room gets no answer, and his room is left alone.
        if (Of(*player.character)) return;
        if (const auto found = std::ranges::find_if(m_all, fits); found != m_all.end())
            return Join(*player.character, *found);
        player.Send({225, 117});
        // Keeps the id, not the player, because he may leave within the four seconds. He may also
        // have found a room meanwhile, so everything is looked up again.
        m_game.loop.After(4s, [=, this, id = player.character->id] {
            Character* who = FindPerson(m_game, id);
            Local* free = FreeLocal();
            if (!who || Of(*who) || !free) return;
            // He may be waiting alone in a room of his own, which this closes. As the leader of
            // the new room he also starts the dungeon, which Live does only for locals.
            Leave(*free);
            Join(*who, Make(*free,
                            {.dungeon = dungeon, .difficulty = difficulty, .message = FromUtf8("一起走吧")}));
        });
    }

    // A local who isn't in a group.
    Local* FreeLocal() {
        // A local who waits alone still counts as free. With company or inside a dungeon he
        // doesn't, and without such a local the result is null.
        for (Local& local : LocalsOf(m_game).all())
            if (const Room* room = Of(local); !room || (room->members.size() == 1 && !room->cave))
                return &local;
        return nullptr;
    }

    // Inside of a room.

    void Join(Character& who, Room& room) {
        // Nobody is in two rooms at once. The room to join must not be the one he is in, since
        // leaving could destroy it; the callers make sure of that.
        Leave(who);
        if (Player* player = PlayerOf(m_game, who)) player->Its<RoomSearch>().looks = false;
        const auto now = m_game.loop.Now();
        SendTo(m_game, who,
               PacketWriter{225, 112}
                   .u32(room.number)
                   .u8(room.dungeon)
                   .u8(room.difficulty)
                   .u8(room.members.size())
                   .u8(room.secret)
                   .u16(room.closes > now ? (room.closes - now) / 1000 : 0)
                   .chars(room.message, 24));
        // Takes the lowest free slot. If 0 and 2 are taken, the newcomer gets 1.
        int slot = 0;
        while (std::ranges::find(room.members, slot, &Member::slot) != room.members.end()) ++slot;
        room.members.push_back({&who, slot});
        // The newcomer hears of everybody, himself included, without an announcement. The others
        // hear only of him, with one.
        for (const Member& member : room.members)
            SendTo(m_game, who, Came(member, member.who == &room.leader(), false));
        Tell(room, Came(room.members.back(), false, true), &who);
        // Each newcomer starts the 12 seconds anew, which leaves time for more to join. Only rooms
        // led by locals use it.
        room.starts = now + 12'000;
    }

    // The next member becomes the leader. A room with one member is closed.
    void Leave(Character& who) {
        Room* room = Of(who);
        if (!room) return;
        // Both the leadership and the slot have to be read before the member is erased.
        const bool led = &room->leader() == &who;
        const auto member = std::ranges::find(room->members, &who, &Member::who);
        const int slot = member->slot;
        room->members.erase(member);
        SendTo(m_game, who, {225, 31});
        LeaveCave(m_game, who);
        // Only the departure of the last member closes the room. The reference is dead afterwards,
        // so nothing may follow.
        if (room->members.empty()) return Close(*room);
        Tell(*room, PacketWriter{225, 101}.u8(slot));
        if (led) Tell(*room, PacketWriter{225, 41}.u8(room->members.front().slot));
    }

    void Close(const Room& room) {
        // The room takes its cave along, whose destructor dismisses a boss that is still there.
        std::erase_if(m_all, [&room](const Room& other) { return &other == &room; });
    }

    void TellChange(const Room& room) {
        Tell(room, PacketWriter{225, 126}.chars(room.message, 24).u8(room.difficulty).u8(room.secret),
             &room.leader());
    }

    // One of the server's own players answers the message.
    void Call(Room& room) {
        TellChange(room);
        const auto call = PacketWriter{225, 121}
                              .u32(room.number)
                              .u8(room.dungeon)
                              .u8(room.difficulty)
                              .chars(room.message, 24)
                              .name(room.leader().name);
        for (auto* player : m_game.players())
            if (player->Its<RoomSearch>().looks) player->Send(call);
        // Only a player's message brings a local into the room. Locals who call are waiting for
        // players.
        if (!PlayerOf(m_game, room.leader())) return;
        // The room may be closed or full after four seconds, so it is found again by its number
        // and checked once more.
        m_game.loop.After(4s, [this, number = room.number] {
            Room* called = Find(number);
            Local* free = FreeLocal();
            if (called && called->open() && free) Join(*free, *called);
        });
    }

    void Invite(Player& player, const std::string& name) {
        Character* guest = FindPerson(m_game, name);
        const Room* room = Of(*player.character);
        const bool asked =
            guest && (room ? !room->cave && Of(*guest) != room : InviteToClub(m_game, player, *guest));
        if (asked && room) Ask(*guest, player.character->name);
        player.Send({225, asked ? 21 : 22});
    }
    void Ask(Character& guest, const std::string& host) {
        // Noted before the packet is sent, because a local's answer is checked against it. A later
        // invitation replaces an earlier one.
        guest.Its<RoomInvitation>().host = host;
        SendTo(m_game, guest, PacketWriter{225, 23}.name(host));
    }
    void Accept(Character& guest, const std::string& name) {
        Character* host = FindPerson(m_game, name);
        // Only the host who invited last is accepted, and the guest comes to the room where that
        // host is now. If that fails, the name is tried as an invitation to a club.
        Room* room = host && guest.Its<RoomInvitation>().host == name ? Of(*host) : nullptr;
        const bool fits = room && !room->cave && room->members.size() < Most && room != Of(guest);
        if (fits)
            Join(guest, *room);
        else if (!JoinClub(m_game, guest, name))
            SendTo(m_game, guest, {225, 27});
    }

    void Start(Room& room) {
        // Building the cave brings all members into the dungeon at once. From now on the room is
        // neither listed nor open.
        room.cave = std::make_unique<DungeonCave>(m_game, room.hunters(), room.difficulty);
    }

    // Runs every second.

    void Live() {
        const auto now = m_game.loop.Now();
        std::vector<Character*> gone; // members who have left the world
        for (const Room& room : m_all)
            for (const Member& member : room.members)
                if (!FindPerson(m_game, member.who->id)) gone.push_back(member.who);
        // Done after the loops, since Leave changes the lists and may close rooms.
        for (Character* who : gone) Leave(*who);

        // Handling one room can close it, so the loop goes over a copy of the numbers and looks
        // each one up again.
        std::vector<std::uint32_t> numbers;
        for (const Room& room : m_all) numbers.push_back(room.number);
        for (const auto number : numbers)
            if (Room* room = Find(number)) Live(*room, now);
        // The first rooms of the locals appear after 12 seconds, and later the check repeats at
        // the same interval.
        if (++m_seconds % 12 == 0) KeepRooms();
        for (auto* player : m_game.players()) InviteToSecret(*player, now);
    }

    void Live(Room& room, Milliseconds now) {
        const bool ours = !PlayerOf(m_game, room.leader());
        if (room.cave && room.cave->ended()) {
            // hunters() returns a copy, so the members can be removed during the loop. The last
            // one to leave destroys the room.
            for (Character* hunter : room.hunters()) Leave(*hunter);
        } else if (room.cave) {
            room.cave->Live(room.hunters());
        } else if (ours && room.members.size() > 1 && now >= room.starts) {
            Start(room);
        } else if (ours && now >= room.closes) {
            // A local doesn't give up but waits for another five minutes.
            room.closes = now + Patience;
        }
    }

    void KeepRooms() {
        for (const Wish& wish : Wishes) {
            Local* local = LocalsOf(m_game).Find(FromUtf8(wish.name));
            if (!local) continue;
            // Opens the room again after a dungeon, or when the local has left it for another. If
            // he is a guest elsewhere, he neither makes a room nor calls.
            if (!Of(*local))
                Make(*local, {.dungeon = wish.dungeon,
                              .difficulty = wish.difficulty,
                              .secret = wish.secret,
                              .message = FromUtf8(wish.message)});
            else if (Room* own = Of(*local); wish.calls && &own->leader() == local && own->open())
                Call(*own);
        }
    }

    void InviteToSecret(Player& player, Milliseconds now) {
        RoomSearch& search = player.Its<RoomSearch>();
        // One invitation for each time the list is opened, and only after the player has looked at
        // it for 15 seconds.
        if (!search.looks || search.invited || now < search.since + 15'000) return;
        const auto secret = std::ranges::find_if(m_all, [this](const Room& room) {
            // Rooms led by players are left out, since only they may decide whom they invite.
            return room.secret && !room.cave && room.members.size() < Most &&
                   !PlayerOf(m_game, room.leader());
        });
        if (secret == m_all.end()) return;
        search.invited = true;
        Ask(*player.character, secret->leader().name);
    }

    Game& m_game;
    // A list, because references and pointers to rooms are held while others are added or removed.
    std::list<Room> m_all;
    std::uint32_t m_next = 101;
    int m_seconds = 0;
};

} // namespace

PacketWriter MemberPacket(const Character& who, int slot, bool leads, bool announced) {
    constexpr int loggedIn = 1, fame = 2;
    return PacketWriter{225, 100}
        .u8(slot)
        .u8(0)
        .u8(!leads)
        .name(who.name)
        .u16(who.place.zone)
        .u8(loggedIn)
        .u8(announced)
        .u8(who.gender)
        .u8(who.kind)
        .u8(fame);
}

std::vector<Character*> FellowsOf(Game& game, const Character& who) {
    // The room goes before the club, so somebody in both has only the members of his room as
    // fellows.
    auto all = game.Its<DungeonRooms>(game).MembersWith(who);
    return all.empty() ? ClubOf(game, who) : all;
}

void OpenTrial(Game& game, Player& player) { game.Its<DungeonRooms>(game).OpenTrial(player); }

void ShowDragonBoard(Player& player) {
    constexpr int dungeons = 10;
    player.Send(PacketWriter{226, 26}.u32(120).u32(500));
    // The numbers are only computed to differ from row to row. Dungeon 4 gets 4 % 3 + 1 = 2, then
    // 80, 4, 5 % 3 = 2, 0 and 12.
    for (int dungeon = 1; dungeon <= dungeons; ++dungeon)
        player.Send(PacketWriter{226, 27}
                        .u8(dungeon)
                        .u8(dungeon % 3 + 1)
                        .u16(20 * dungeon)
                        .text(FromUtf8("龙鳞"), 25)
                        .u8(dungeon)
                        .u8((dungeon + 1) % 3)
                        .u8(0)
                        .u16(3 * dungeon));
    player.Send({226, 28});
}

// Called for its effect alone: building the object registers all handlers and the timer. The other
// functions here ask the game for the same object.
void ServeDungeons(Game& game) { game.Its<DungeonRooms>(game); }
