#pragma once
// Asks the server for the points of divine protection that the player has booked, and handles the answers.

#include "Data/Tables/ProvidenceTable.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/Event.h"

class ProvidenceRequests {
public:
    ProvidenceRequests(CFenNetMngr& net, ProvidenceEntry& entry);

    ProvidenceEntry::Start StartProvidenceRequests() { return m_entry.StartProvidenceRequests(m_send); }

    Event<void()> OnAllAnswered; // points that the server has refused are free again by then

private:
    void RecvProvidenceSelectPointRes(PacketReader in);

    ProvidenceEntry& m_entry;
    ProvidenceEntry::Send m_send;
    CRecvRegistHandler<ProvidenceRequests> m_packets;
};
