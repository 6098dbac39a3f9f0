#pragma once
// The quests that the player has, as the server reports them, and what he asks it about them.
//
// A quest's type, 1 to 4, says to which list it belongs: the great story, two kinds that share a list, all others.

#include "Data/Tables/QuestUITable.h"
#include "Network/CFenNetMngr.h"
#include "Network/CRecvRegistHandler.h"
#include "Support/Awaited.h"

class QuestLists {
public:
    static constexpr int Types = 4;

    QuestLists(CFenNetMngr& net, const QuestUITable& quests);

    // Once for each type: an empty answer is one, too.
    void Ask(int type, Milliseconds now);
    void SendCharQuestSub33(std::uint32_t destination); // asks to be taken there

    // The list that a type belongs to, newest first.
    std::vector<QuestEntry> ListOf(int type) const;
    void Clear();

    std::function<void()> OnListComplete = [] {}; // the window shows the page anew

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
