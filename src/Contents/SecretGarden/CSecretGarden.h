#pragma once
// The secret gardens. Before travelling there, the player can look at a garden's rooms.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Support/Awaited.h"

class CSecretGarden {
public:
    static constexpr int MostRooms = 15;
    struct Room {
        int value = 0;
        int level = 0;
    };

    explicit CSecretGarden(const GameTools& game);

    int garden() const { return m_garden; } // 0 or 1
    const std::vector<Room>& rooms() const { return m_rooms; }
    bool showsRooms() const { return m_showsRooms; } // true: the rooms; false: the introduction

    void SendRoomRequest();
    void Leave();

private:
    void Open(int garden);
    void RecvTrainingInfoAns(PacketReader in);

    const GameTools& m_game;
    int m_garden = 0;
    bool m_showsRooms = false;
    std::vector<Room> m_rooms;
    Awaited<> m_asked;
    CRecvRegistHandler<CSecretGarden> m_packets;
    std::vector<Hook> m_hooks;
};
