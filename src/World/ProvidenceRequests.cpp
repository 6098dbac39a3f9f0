/*
 * Sends requests for points as packet 18, 3 and hands each answer, packet 18, 4, to the entry
 * together with the same sending function; the entry tells when all are answered.
 */
#include "World/ProvidenceRequests.h"

ProvidenceRequests::ProvidenceRequests(CFenNetMngr& net, ProvidenceEntry& entry)
    : m_entry{entry}, m_send{[&net](std::uint32_t effect, std::uint32_t points) {
          net.game().Send(PacketWriter{18, 3}.u32(effect).u32(points));
      }},
      m_packets{net.game(), *this} {
    m_packets.Attach({{18, 4, &ProvidenceRequests::RecvProvidenceSelectPointRes}});
}

void ProvidenceRequests::RecvProvidenceSelectPointRes(PacketReader in) {
    if (m_entry.AnswerProvidence(in.u32() != 0, m_send)) OnAllAnswered();
}
