/*
 * Keeps three lists of quests, filled from the server's packets. Ask requests a type,
 * RecvCharQuestUiInfo takes the answer and RecvCharQuestInfoChanged a single change; both go
 * through Report, which alone decides what is added, replaced or removed. ListOf reads the result,
 * and Clear also forgets which types were answered, so that they can be asked for again.
 */
#include "World/QuestLists.h"

#include "Support/At.h"

#include <algorithm>

namespace {

constexpr std::size_t ListOfType[] = {0, 1, 1, 2};

} // namespace

QuestLists::QuestLists(CFenNetMngr& net, const QuestUITable& quests)
    : m_net{net}, m_quests{quests}, m_packets{net.game(), *this} {
    m_packets.Attach({
        {85, 31, "P_CHAR_QUEST", "P_CHAR_QUEST_UI_INFO", 0, &QuestLists::RecvCharQuestUiInfo},
        {85, 32, "P_CHAR_QUEST", "P_CHAR_QUEST_INFO_CHANGED", 0, &QuestLists::RecvCharQuestInfoChanged},
    });
}

void QuestLists::Ask(int type, const Moment& now) {
    auto& answer = At(m_answers, type - 1);
    if (answer.complete || answer.rest.IsOnItsWay(now)) return;
    answer.rest.Ask(now);
    m_net.game().Send(PacketWriter{85, 30}.u8(type));
}

void QuestLists::SendCharQuestSub33(std::uint32_t destination) {
    m_net.game().Send(PacketWriter{85, 33}.u32(destination));
}

void QuestLists::RecvCharQuestUiInfo(PacketReader in) {
    const auto type = in.u8();
    const bool complete = in.u8() != 0;
    const auto count = in.u8();
    // Entries count even when the answer isn't complete; more packets can follow.
    for (auto entry : in.skip(1).entries(count, 8)) Report(type, {entry.u32(), entry.u32()});
    if (!complete || type < 1 || type > Types) return;
    m_answers[type - 1u].complete = true;
    OnListComplete();
}

void QuestLists::RecvCharQuestInfoChanged(PacketReader in) {
    // The entry comes before the type in the packet, so it must be read first.
    const QuestEntry entry{in.u32(), in.u32()};
    Report(in.u8(), entry);
}

void QuestLists::Report(std::uint32_t type, QuestEntry entry) {
    if (type < 1 || type > Types || m_quests.GetQuestUIType(entry) != type) return;

    // The stages of a quest have the same low half in their ids. The list shows the latest stage.
    auto& list = m_lists[ListOfType[type - 1]];
    // Ids 0x10005 and 0x20005 are the same quest. A later stage takes the place of the earlier one
    // without moving up in the list.
    const auto same = std::ranges::find_if(
        list, [&](auto& listed) { return (listed.quest & 0xFFFF) == (entry.quest & 0xFFFF); });
    if (same == list.end())
        list.push_back(entry);
    else if (same->stage < entry.stage)
        *same = entry;

    if (type == 1 || m_quests.GetQuestUIKeepFlag(entry) != 0) return;
    // Looks for the whole entry, so an old stage that arrives late doesn't remove a newer one.
    if (const auto finished = std::ranges::find(list, entry); finished != list.end()) list.erase(finished);
}

std::vector<QuestEntry> QuestLists::ListOf(int type) const {
    const auto& list = m_lists[ListOfType[type - 1]];
    return {list.rbegin(), list.rend()};
}

void QuestLists::Clear() {
    m_lists = {};
    m_answers = {};
}
