#pragma once
// Dungeons for up to four players, who first gather in a room. A player founds a room; others join it from
// the list, by invitation or automatically. They enter the dungeon together, and at the end each draws a
// card.
//
// The windows only show the data in this class.

#include "Dungeons/DungeonRun.h"
#include "Dungeons/RoomList.h"
#include "Play/Chat/Chat.h"
#include "Support/Deadline.h"

class Dungeons {
public:
    Dungeons(const GameTools& game, HunterClub& club);

    DungeonTable table;
    RoomList list;
    DungeonRun run;

    std::vector<const Dungeon*> Today() const { return table.Today(m_game.chat.calendar.GetLocalTime()); }

    // The player's own room.
    const DungeonRoom& room() const { return m_room ? *m_room : NoRoom; }
    const Dungeon* dungeon() const { return table.Find(room().dungeon); }
    bool isEvent() const { return dungeon() && dungeon()->event != 0; }
    const ClubMembers& members() const { return m_members; }
    bool leads() const { return m_leads; }
    int secondsToWait() const { return m_waiting ? m_waiting->Seconds(m_game.world.now()) - 1 : 0; }
    int secondsToCall() const { return m_called.Seconds(m_game.world.now()) - 1; }
    bool mayCall() const { return m_called.IsOver(m_game.world.now()); }

    // Automatic search for a room.
    enum class Match { None, Asked, NobodyYet };
    Match match() const { return m_match; }

    // What the player can do.
    void CloseList();
    void Join(const DungeonRoom& room);
    void Choose(int mode); // chooses one of today's dungeons: see CInstDungeonUIAuto
    void BackToList();
    void Found(DungeonRoom wanted);
    void LetMatch(int dungeon, int difficulty);
    // Only for the leader. Other players get a message that says so.
    void Call(const std::string& message);
    bool Invite(const std::string& name);
    void Start();
    void MakeSecret(bool secret);
    void AskToLeave();

private:
    static const DungeonRoom NoRoom;

    void AddToMainBar(Controls& bar);
    void OnButton(); // the button on the main bar
    void Update();
    void Enter(DungeonRoom room, int seconds);
    void ShowList();
    void ShowRoom();
    void CloseWindows();
    void Leave();
    void Reset();
    bool IsShown(int id) const { return m_game.ui.windows.IsShown(id); }
    void Tell(int text); // in a random colour
    bool RequireLead();  // tells the player when somebody else leads

    void RecvMembers(PacketReader in);
    void RecvCreateRes(PacketReader in);
    void RecvJoin(PacketReader in);
    void RecvInfoChange(PacketReader in);
    void RecvUiOpen(PacketReader in);

    const GameTools& m_game;
    HunterClub& m_club;

    Match m_match = Match::None;
    DungeonRoom m_wanted; // the room that the player is founding
    Awaited<> m_entry;    // into a certain room
    std::optional<DungeonRoom> m_room;
    ClubMembers m_members;
    bool m_leads = false;
    std::optional<Deadline> m_waiting;
    Deadline m_called; // until the next message to other players is allowed

    CRecvRegistHandler<Dungeons> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Dungeons> m_places;
};
