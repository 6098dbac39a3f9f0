#pragma once
// The packets that the servers send, with the names by which the logs know them. Features attach their
// functions to these rows, and some bring further rows: see CRecvRegistHandler.h.

#include "Network/Packet.h"

struct PacketRow {
    std::uint8_t main = 0;
    std::uint8_t sub = 0;
    const char* mainName = nullptr;
    const char* subName = "0";
    int level = 0; // of the log line that each such packet gets

    CPacketKey key() const { return {main, sub}; }
};

std::span<const PacketRow> LoginPackets();
std::span<const PacketRow> GamePackets();
