/*
 * Answers two parts of the world entry data, 32 with 33 and 34 with 35, and records in the shared
 * ClientState how far the entry has come.
 */
#include "Scenes/CEnterGameNetwork.h"

#include <algorithm>

namespace {
constexpr int Main = 212;
}

CEnterGameNetwork::CEnterGameNetwork(CFenNetMngr& net, ClientState& state)
    : m_net{net}, m_state{state}, m_packets{net.game(), *this} {
    constexpr auto name = "P_CHAR_INFO_EXT";
    m_packets.Attach({
        {Main, 32, name, "P_CHAR_STATE_DATA_ACK", 1, &CEnterGameNetwork::OnCharStateDataAck},
        {Main, 34, name, "P_CHAR_STATE_MINIMAP_ACK", 1, &CEnterGameNetwork::OnCharStateMinimapAck},
    });
}

void CEnterGameNetwork::Acknowledge(int sub, int progress) {
    // Progress never falls: if 186 comes after 372, it stays 372.
    m_state.WorldEntryProgress = std::max(m_state.WorldEntryProgress, progress);
    m_net.game().Send(PacketWriter{Main, sub});
}
