#pragma once
// Rooms in which players talk among themselves, some with a password. The player asks for the list of them
// with the button on the main bar; inside of one it shows who is there.

#include "Network/CRecvRegistHandler.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class ChatRooms {
public:
    static constexpr std::size_t Most = 100; // rooms, and members of one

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

    const std::vector<Room>& rooms() const { return m_rooms; }
    const std::vector<Member>& members() const { return m_members; }
    bool inside() const { return m_room.has_value(); }
    const std::string& title() const { return m_title; }
    bool talksHere() const { return m_game.chat.channel() == Channel::Room; }

    // What the player does.
    void Refresh();
    void OpenMaker();
    bool Make(const std::string& title, const std::string& password); // false without a title
    void Join(int number);                                            // asks for the password first
    void JoinWith(const std::string& password);
    void Leave();
    void ToggleChannel() { TalkHere(!talksHere()); }

private:
    void AddToMainBar(Controls& bar);
    void Reset();
    void TalkHere(bool on);
    void SendJoin(const Room& room, const std::string& password);
    void AskForMembers(bool forUpdate = false); // else the answer opens their window
    void Tell(int text, Colour colour = NoticeColour::Red) { m_game.world.Tell({text, 0}, colour); }

    void RecvLine(PacketReader in);
    void RecvJoinResult(PacketReader in);
    void RecvLeft(PacketReader in);
    void RecvRoom(PacketReader in);
    void RecvMember(PacketReader in);
    void RecvRoomsEnd();
    void RecvMembersEnd();
    void RecvCameOrWent(PacketReader in);
    void RecvTrouble() { Tell(36); }
    void RecvNewTitle(PacketReader in) { m_title = in.rest(); }
    void RecvMade(PacketReader in);

    const GameTools& m_game;
    std::vector<Room> m_rooms;
    std::vector<Member> m_members;
    std::optional<int> m_room; // the number of the one that he is in
    std::string m_title;
    Room m_locked;                 // whose password the player is asked for
    Awaited<Room> m_joining{800};  // a double click asks once
    Awaited<std::string> m_making; // a room with this title
    std::optional<COneTimer> m_refresh;
    Awaited<bool> m_listing; // the members; true when it only brings the list up to date

    CRecvRegistHandler<ChatRooms> m_packets;
    std::vector<Hook> m_windows;
    PlaceHooks<ChatRooms> m_places;
};
