#pragma once
// Dungeons for up to four players. They gather in a room: somebody founds one, others find it in the list, are
// called or invited, or are matched. Then they go in together, and at the end each draws a card.
//
// The windows only show what stands here.

#include "Dungeons/DungeonRun.h"
#include "Dungeons/RoomList.h"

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
    int secondsToWait() const { return m_waiting ? m_waiting->Left(m_game.world.now()) : 0; }
    int secondsToCall() const { return m_called ? m_called->Left(m_game.world.now()) : 0; }
    bool mayCall() const { return !m_called; }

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
    // Whole seconds; its last one is 0.
    struct Countdown {
        Milliseconds began = 0;
        int seconds = 0;

        int Left(Milliseconds now) const { return std::max(0, seconds - Passed(now)); }
        bool IsOver(Milliseconds now) const { return Passed(now) > seconds; }

    private:
        int Passed(Milliseconds now) const { return static_cast<int>((now - began) / 1000); }
    };
    static const DungeonRoom NoRoom;

    void ShowBar();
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
    std::optional<Countdown> m_waiting, m_called;

    CRecvRegistHandler<Dungeons> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Dungeons> m_places; // last: the first to go
};
