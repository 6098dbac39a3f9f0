#pragma once
// Dungeons for up to four players. They gather in a room: somebody founds one, others find it in the list, are
// called or invited, or are matched. Then they go in together, and at the end each draws a card.
//
// The windows only show what stands here.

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

    // The server looks for one that fits.
    enum class Match { None, Asked, NobodyYet };
    Match match() const { return m_match; }

    // What the player does.
    void CloseList();
    void Join(const DungeonRoom& room);
    void Choose(int mode); // a dungeon for today: see CInstDungeonUIAuto
    void BackToList();
    void Found(DungeonRoom wanted);
    void LetMatch(int dungeon, int difficulty);
    // The leader only; the others are told so.
    void Call(const std::string& message);
    bool Invite(const std::string& name);
    void Start();
    void MakeSecret(bool secret);
    void AskToLeave();

private:
    static const DungeonRoom NoRoom;

    void AddToMainBar(Controls& bar);
    void OnButton(); // of the main bar
    void Update();
    void Enter(DungeonRoom room, int seconds);
    void ShowList();
    void ShowRoom();
    void CloseWindows();
    void Leave();
    void Reset();
    bool IsShown(int id) const { return m_game.ui.windows.IsShown(id); }
    void Tell(int text); // in a colour of its own
    bool MayLead();

    void RecvMembers(PacketReader in);
    void RecvCreateRes(PacketReader in);
    void RecvJoin(PacketReader in);
    void RecvInfoChange(PacketReader in);
    void RecvUiOpen(PacketReader in);

    const GameTools& m_game;
    HunterClub& m_club;

    Match m_match = Match::None;
    DungeonRoom m_wanted; // that he is founding
    std::optional<DungeonRoom> m_room;
    ClubMembers m_members;
    bool m_leads = false;
    std::optional<Deadline> m_waiting;
    Deadline m_called; // until he may do it again

    CRecvRegistHandler<Dungeons> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Dungeons> m_places;
};
