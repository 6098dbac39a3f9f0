#pragma once
// Dungeons for up to four players. They gather in a room: somebody founds one, others find it in the list, are
// called or invited, or are matched. Then they go in together, and at the end each draws a card.
//
// The windows only show what stands here.

#include "Dungeons/DungeonTable.h"
#include "Dungeons/RewardCards.h"
#include "HunterClub/HunterClub.h"
#include "World/PerCharacter.h"

#include <deque>

struct DungeonRoom {
    std::uint32_t number = 0;
    int dungeon = 0;
    int difficulty = 0;
    int members = 0;
    bool secret = false;
    std::string message = {}; // whom its leader is looking for
    std::string leader = {};
};

// What is dealt at the end.
struct RewardOffer {
    std::array<Reward, RewardCards::Bonus> rewards = {};
    Reward ticket = {}; // who has one draws twice
    int ticketCount = 0;
    int sources = 0; // of the last card, up to 3; 0: there is none
    bool fromEvent = false;
};

class Dungeons {
public:
    static constexpr std::size_t LongestMessage = 24, MostCalls = 20;

    Dungeons(const GameTools& game, HunterClub& club);

    // What there is to choose from.
    const DungeonTable& table() const { return m_table; }
    std::vector<const Dungeon*> Today() const { return m_table.Today(m_game.chat.calendar.GetLocalTime()); }
    const std::vector<DungeonRoom>& rooms() const { return m_rooms; }
    const std::deque<std::string>& calls() const { return m_calls; } // the newest is the last
    int heard() const { return m_heard; }                            // how many there ever were
    enum class Match { None, Asked, NobodyYet };
    Match match() const { return m_match; }

    // The player's own room.
    const DungeonRoom& room() const { return m_room ? *m_room : NoRoom; }
    const Dungeon* dungeon() const { return m_table.Find(room().dungeon); }
    bool isEvent() const { return dungeon() && dungeon()->event != 0; }
    const ClubMembers& members() const { return m_members; }
    bool leads() const { return m_leads; }
    int secondsToWait() const { return m_waiting ? m_waiting->Left(m_game.world.now()) : 0; }
    int secondsToCall() const { return m_called ? m_called->Left(m_game.world.now()) : 0; }
    bool mayCall() const { return !m_called; }

    // The run.
    const std::array<int, 4>& health() const { return m_health; } // in per cent; below 0: nobody knows
    const RewardOffer& offer() const { return m_offer; }
    const RewardCards& cards() const { return m_cards; }
    int tickets() const; // that he has

    // What the player does.
    void Refresh();
    void CloseList();
    void Join(const DungeonRoom& room);
    void Choose(int mode); // a dungeon for today: see CInstDungeonUIAuto
    void BackToList();
    void Found(DungeonRoom wanted);
    void LetMatch(int dungeon, int difficulty);
    void Call(const std::string& message);
    bool Invite(const std::string& name);
    void AskToLeave();
    void Start();
    void MakeSecret(bool secret);
    void Draw(std::size_t card) { m_cards.Pick(card); }
    void TurnBonus() { m_cards.TurnBonus(); }
    void PutAwayCards() { m_cards.Stop(); }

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
    void ShowRoom();
    void CloseWindows();
    void Leave();
    void Reset();
    bool IsShown(int id) const { return m_game.ui.windows.IsShown(id); }
    void Tell(int text); // in a colour of its own
    bool MayLead();      // else he is told that he may not

    void RecvMembers(PacketReader in);
    void RecvListHeader(PacketReader in);
    void RecvList(PacketReader in);
    void RecvListEnd();
    void RecvCreateRes(PacketReader in);
    void RecvJoin(PacketReader in);
    void RecvPromotion(PacketReader in);
    void RecvInfoChange(PacketReader in);
    void RecvUiOpen(PacketReader in);
    void RecvStart(PacketReader in);
    void RecvMemberStatus(PacketReader in);
    void RecvBossTime(PacketReader in);
    void RecvHeadUpStatus(PacketReader in);
    void RecvRewardInfo(PacketReader in);
    void RecvRewardSelectRes(PacketReader in);
    void DrawMark(const RenderTarget& view, const DrawObject& who);

    const GameTools& m_game;
    HunterClub& m_club;
    DungeonTable m_table;

    std::vector<DungeonRoom> m_rooms;
    std::vector<DungeonRoom> m_arriving; // of the next list
    std::deque<std::string> m_calls;
    int m_heard = 0;
    Match m_match = Match::None;
    std::optional<Milliseconds> m_refreshed;
    bool m_searching = false; // the next list is for who looks at one

    DungeonRoom m_wanted; // that he is founding
    std::optional<DungeonRoom> m_room;
    bool m_fromEvent = false;
    ClubMembers m_members;
    bool m_leads = false;
    std::optional<Countdown> m_waiting, m_called;

    struct Boss {
        std::uint32_t id;
        std::string name;
    };
    struct Mark {}; // over who is in a dungeon
    bool m_running = false;
    std::vector<Boss> m_bosses;
    std::array<int, 4> m_health{};
    PerCharacter<Mark> m_marks;
    RewardOffer m_offer;
    RewardCards m_cards;

    CRecvRegistHandler<Dungeons> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Dungeons> m_places; // last: the first to go
};
