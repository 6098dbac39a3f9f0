#include "World/QuestLists.h"

QuestLists::QuestLists(CFenNetMngr& net, QuestUITable& quests)
    : m_net{net}, m_quests{quests}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {85, 31, "P_CHAR_QUEST", "P_CHAR_QUEST_UI_INFO", 0, &QuestLists::RecvCharQuestUiInfo},
        {85, 32, "P_CHAR_QUEST", "P_CHAR_QUEST_INFO_CHANGED", 0, &QuestLists::RecvCharQuestInfoChanged},
    });
}

void QuestLists::SendCharQuestSub30(int type) { m_net.current().Send(PacketWriter{85, 30}.u8(type)); }

void QuestLists::SendCharQuestSub33(std::uint32_t destination) {
    m_net.current().Send(PacketWriter{85, 33}.u32(destination));
}

void QuestLists::RecvCharQuestUiInfo(PacketReader in) {
    auto type = in.u8();
    bool complete = in.u8() != 0;
    auto count = in.u8();
    std::vector<QuestEntry> entries;
    for (auto entry : in.skip(1).entries(count, 8)) entries.push_back({entry.u32(), entry.u32()});
    m_quests.UpdateQuestUIList(type, entries, complete);
    if (complete) OnListComplete();
}

void QuestLists::RecvCharQuestInfoChanged(PacketReader in) {
    QuestEntry entry{in.u32(), in.u32()};
    m_quests.UpdateQuestUIList(in.u8(), {&entry, 1}, false);
}
