#pragma once
// Rooms of other players, and the messages of their leaders.

#include "Dungeons/DungeonTable.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

#include <deque>

struct DungeonRoom {
    std::uint32_t number = 0;
    int dungeon = 0;
    int difficulty = 0;
    int members = 0;
    bool secret = false;
    std::string message = {}; // the players that its leader is looking for
    std::string leader = {};
};

class RoomList {
public:
    static constexpr std::size_t MostCalls = 20;

    RoomList(const GameTools& game, DungeonTable& dungeons);

    const std::vector<DungeonRoom>& rooms() const { return m_rooms.rows; }
    const std::deque<std::string>& calls() const { return m_calls; } // the newest is the last
    int heard() const { return m_heard; }                            // number of all messages so far

    void Ask();
    Event<void()> OnAnswer;
    void Refresh();     // call it while the list is visible; it limits the requests
    void Close();       // when the player closes the list
    void ForgetCalls(); // when the player returns later
    void Clear();

private:
    void RecvListHeader(PacketReader in);
    void RecvList(PacketReader in);
    void RecvListEnd();
    void RecvPromotion(PacketReader in);

    const GameTools& m_game;
    DungeonTable& m_dungeons;
    Listing<DungeonRoom> m_rooms;
    std::deque<std::string> m_calls;
    int m_heard = 0;
    std::optional<Milliseconds> m_refreshed;
    Awaited<> m_asked;
    bool m_searching = false; // the next list was requested by the player
    CRecvRegistHandler<RoomList> m_packets;
};
