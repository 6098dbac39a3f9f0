#pragma once
// Keeps the lists of the quest window as the server reports them, and sends the window's requests.

#include "Data/Tables/QuestUITable.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"

class QuestLists {
public:
    QuestLists(CFenNetMngr& net, QuestUITable& quests);

    void SendCharQuestSub30(int type);                  // asks for the quests of a type
    void SendCharQuestSub33(std::uint32_t destination); // asks to be taken there

    std::function<void()> OnListComplete = [] {}; // the window shows the page anew

private:
    void RecvCharQuestUiInfo(PacketReader in);
    void RecvCharQuestInfoChanged(PacketReader in);

    CFenNetMngr& m_net;
    QuestUITable& m_quests;
    CRecvRegistHandler<QuestLists> m_packets;
};
