#pragma once
// The infinity gym: a player fights alone against one beast after the other, with a time limit. The server
// opens the board with the rules.

#include "FightItems/FightItems.h"
#include "InfinityGym/ArenaBoard.h"
#include "Play/Chat/ClientCommands.h"

class InfinityGym {
public:
    enum List { ThisWeek, Overall, Lists };
    static constexpr int NoValue = 0xFFFF; // for a room without this value

    struct Match {
        bool runs = false;
        int second = 0;          // another figure, which is only shown in the result
        int need = 1, point = 0; // a result without a match is a failure
        int room = 0;
        bool aroused = false;

        bool passed() const { return point >= need; }
    };

    InfinityGym(const GameTools& game, FightItems& items);

    const Match& match() const { return m_match; }
    std::array<int, 2> entries() const { return m_entries; } // how many times the hero can still enter
    const std::vector<int>& rooms() const { return m_rooms; }
    const Ranking& ranking(List list) const { return m_rankings.at(list).ranking; }
    std::string headline(List list, int line) const; // what is ranked, and for how long

    void AskForRooms();
    void AskForRanking(List list);
    void Enter(bool comes);
    void AskGiveUp();

private:
    struct Ranks {
        Ranking ranking = {};
        std::uint32_t number = 0; // the list's number: while it stays the same, the server may send no rows
        bool begins = false;      // the next row is the first one of a new list
        int expected = 0;         // rows that are still to come
        int day = 0, value = 0;
        std::optional<Deadline> ends = {}; // nothing until the server sends it
    };
    std::string Text(int index) const;
    enum class AskedBy { Player, Server };
    void Ask(AskedBy whom, std::vector<std::string> lines, const std::function<void(bool yes)>& answer);
    void AskWait(int number);
    void AskEnter();
    void AddWords();
    void EndMatch();
    void Forget();

    void RecvUseCount(PacketReader in);
    void RecvGym(PacketReader in);
    void RecvRank(PacketReader in);
    void RecvRankList(PacketReader in);
    void RecvStart(PacketReader in);
    void RecvScore(PacketReader in);

    const GameTools& m_game;
    Match m_match;
    std::array<int, 2> m_entries{};
    std::vector<int> m_rooms;
    std::array<Ranks, Lists> m_rankings;

    CRecvRegistHandler<InfinityGym> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<InfinityGym> m_places;
};
