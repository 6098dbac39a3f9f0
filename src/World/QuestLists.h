#pragma once
// The hero's quests as the server reports them, and the player's requests about them.
//
// A quest's type, 1 to 4, decides its list: the main story, one for types 2 and 3, and one for all others.

#include "Data/Tables/QuestUITable.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/Event.h"
#include "Support/Awaited.h"

class QuestLists {
public:
    static constexpr int Types = 4;

    QuestLists(CFenNetMngr& net, const QuestUITable& quests);

    // Asks for the quests of a type, only once: an empty answer is an answer, too.
    void Ask(int type, const Moment& now);
    void SendCharQuestSub33(std::uint32_t destination); // asks to be taken to a quest's destination

    // The quests in the list to which this type belongs, newest first.
    std::vector<QuestEntry> ListOf(int type) const;
    void Clear();

    Event<void()> OnListComplete;

private:
    using List = std::vector<QuestEntry>;

    void RecvCharQuestUiInfo(PacketReader in);
    void RecvCharQuestInfoChanged(PacketReader in);
    void Report(std::uint32_t type, QuestEntry entry);

    CFenNetMngr& m_net;
    const QuestUITable& m_quests;
    std::array<List, 3> m_lists;
    struct Answer {
        bool complete = false;
        Awaited<> rest;
    };
    std::array<Answer, Types> m_answers;
    CRecvRegistHandler<QuestLists> m_packets;
};
