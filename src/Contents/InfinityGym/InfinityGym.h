#pragma once
// The infinity gym: whoever goes in alone fights one beast after the other against the clock. The server opens its
// board with the rules; a match is on for as long as its figures are on the screen.

#include "FightItems/FightItems.h"
#include "InfinityGym/ArenaBoard.h"
#include "Play/Chat/ClientCommands.h"

class InfinityGym {
public:
    enum List { ThisWeek, Overall, Lists };
    static constexpr int NoValue = 0xFFFF; // of a room

    struct Match {
        int second = 0; // another figure, which only the result shows
        int need = 0, point = 0;
        int room = 0;
        bool aroused = false;

        bool passed() const { return point >= need; }
    };

    InfinityGym(const GameTools& game, FightItems& items);

    bool plays() const;
    const Match& match() const { return m_match; }
    std::array<int, 2> entries() const { return m_entries; } // that are left to him
    const std::vector<int>& rooms() const { return m_rooms; }
    const Ranking& ranking(List list) const { return m_rankings.at(list).ranking; }
    std::string headline(List list, int line) const; // what is ranked, and how long it lasts

    void AskForRooms();
    void AskForRanking(List list);
    void Enter(bool comes);
    void AskGiveUp();

private:
    struct Ranks {
        Ranking ranking = {};
        std::uint32_t number = 0; // of the list: as long as it stays the same, its rows do
        int expected = 0;         // further rows
        int day = 0, value = 0;
        std::optional<Deadline> ends = {}; // nothing before the server has told
    };
    std::string Text(int index) const;
    void Ask(std::vector<std::string> lines, const std::function<void(bool yes)>& answer);
    void AskWait(int number);
    void AskEnter();
    void AddWords();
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
