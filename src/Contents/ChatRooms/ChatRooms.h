#pragma once
// Chat rooms, some of them with a password. The button on the main bar shows the list of rooms, or the
// members when the player is in a room.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

class ChatRooms {
public:
    static constexpr std::size_t Most = 100; // limit for rooms, and for the members of one

    struct Room {
        int number = 0;
        bool locked = false;
        std::string title = {};
    };
    struct Member {
        bool master = false;
        std::string name = {}, text = {};
    };

    explicit ChatRooms(const GameTools& game);

    const std::vector<Room>& rooms() const { return m_rooms.rows; }
    const std::vector<Member>& members() const { return m_members.rows; }
    bool inside() const { return m_room.has_value(); }
    const std::string& title() const { return m_title; }
    bool talksHere() const { return m_game.chat.channel() == Channel::Room; }

    // What the player can do.
    void Refresh();
    void OpenMaker();
    bool Make(const std::string& title, const std::string& password); // false without a title
    void Join(int number);                                            // asks for the password if there is one
    void JoinWith(const std::string& password);
    void Leave();
    void ToggleChannel() { TalkHere(!talksHere()); }

private:
    void AddToMainBar(Controls& bar);
    void Reset();
    void TalkHere(bool on);
    void Enter(int number, const std::string& title, bool showsMembers);
    void SendJoin(const Room& room, const std::string& password);
    void AskForMembers(bool forUpdate = false); // the answer opens their window, unless it is only an update

    void RecvLine(PacketReader in);
    void RecvJoinResult(PacketReader in);
    void RecvLeft(PacketReader in);
    void RecvRoom(PacketReader in);
    void RecvMember(PacketReader in);
    void RecvRoomsEnd();
    void RecvMembersEnd();
    void RecvCameOrWent(PacketReader in);
    void RecvTrouble();
    void RecvNewTitle(PacketReader in) { m_title = in.rest(); }
    void RecvMade(PacketReader in);

    const GameTools& m_game;
    Listing<Room, Most> m_rooms;
    Listing<Member, Most> m_members;
    std::optional<int> m_room; // the number of the player's room
    std::string m_title;
    Room m_locked;                 // the room whose password the player is typing
    Awaited<Room> m_joining{800};  // keeps a double click from joining twice
    Awaited<std::string> m_making; // the title of the new room
    std::optional<COneTimer> m_refresh;
    Awaited<> m_asked;       // the list of rooms
    Awaited<bool> m_listing; // the list of members; true when it is only an update

    CRecvRegistHandler<ChatRooms> m_packets;
    std::vector<Hook> m_windows;
    PlaceHooks<ChatRooms> m_places;
};
