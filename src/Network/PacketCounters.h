#pragma once
// Counts how often each packet was sent and received since the client started, for crash reports.

#include "Network/Packet.h"

#include <map>

struct PacketCounters {
    std::map<CPacketKey, int> sent;
    std::map<CPacketKey, int> received;

    std::string PacketRateText() const;
};
