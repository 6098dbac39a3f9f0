#pragma once
// The packets that the servers send, with their names in the logs. Features attach their functions to these
// rows and can add rows of their own: see CRecvRegistHandler.h.

#include "Network/Packet.h"

struct PacketRow {
    std::uint8_t main = 0;
    std::uint8_t sub = 0;
    const char* mainName = nullptr;
    const char* subName = "0";
    int level = 0; // log level of the line that is written for each packet

    CPacketKey key() const { return {main, sub}; }
};

std::span<const PacketRow> LoginPackets();
std::span<const PacketRow> GamePackets();
