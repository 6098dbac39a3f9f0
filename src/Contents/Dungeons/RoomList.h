#pragma once
// The rooms of others, and what their leaders call out. A new list takes the old one's place when it is whole.

#include "Dungeons/DungeonTable.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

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

class RoomList {
public:
    static constexpr std::size_t MostCalls = 20;

    RoomList(const GameTools& game, DungeonTable& dungeons);

    const std::vector<DungeonRoom>& rooms() const { return m_rooms; }
    const std::deque<std::string>& calls() const { return m_calls; } // the newest is the last
    int heard() const { return m_heard; }                            // how many there ever were

    void Ask();
    Event<void()> OnAnswer;
    void Refresh();     // while he looks at it, and not too often
    void Close();       // he has seen enough
    void ForgetCalls(); // another time there are others
    void Clear();

private:
    void RecvListHeader(PacketReader in);
    void RecvList(PacketReader in);
    void RecvListEnd();
    void RecvPromotion(PacketReader in);

    const GameTools& m_game;
    DungeonTable& m_dungeons;
    std::vector<DungeonRoom> m_rooms, m_arriving;
    std::deque<std::string> m_calls;
    int m_heard = 0;
    std::optional<Milliseconds> m_refreshed;
    bool m_searching = false; // the next list is a refreshed one
    CRecvRegistHandler<RoomList> m_packets;
};
