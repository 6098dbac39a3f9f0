/*
 * Keeps the list of quest steps that the server has named and asks for the next one when a feature
 * reports a deed. RecvCharQuestValue fills the list, Answer takes from it, and a reset of the
 * quest dialogue empties it.
 */
#include "Play/QuestSteps.h"

QuestSteps::QuestSteps(CFenNetMngr& net, Places& places)
    : m_net{net}, m_packets{net.game(), *this}, m_reset{places.reset.Add(ResetPlace::QuestDialogue,
                                                                         [this] { m_open.clear(); })} {
    m_packets.Attach({{85, 20, "P_CHAR_QUEST", "P_CHAR_QUEST_VALUE", 0, &QuestSteps::RecvCharQuestValue}});
}

void QuestSteps::Answer(std::uint32_t number, std::string_view deed) {
    const auto step = std::ranges::find(m_open, Step{Newcomer, number});
    // Features may report at any time: a step that isn't open sends nothing. Answer(9) removes
    // step 9 and asks for 10, so a second report is ignored.
    if (step == m_open.end()) return;
    m_open.erase(step);
    SendCharQuestChangeValue(number + 1);
    m_net.log().Print("%s Main %d Sub %d -> Main %d Sub %d 변경 신청 후 리스트에서 제거", deed, Newcomer,
                      number, Newcomer, number + 1);
}

void QuestSteps::SendCharQuestChangeValue(std::uint32_t number, std::uint32_t quest) {
    m_net.log().Print("SEND::P_CHAR_QUEST_CHANGE_VALUE main %d, sub %d", quest, number);
    m_net.game().Send(PacketWriter{85, 21}.u32(quest).u32(number));
}

void QuestSteps::RecvCharQuestValue(PacketReader in) {
    // Braces evaluate from left to right, so the quest is read before the number.
    const Step step{in.u32(), in.u32()};
    m_net.log().Print("RECV::P_CHAR_QUEST_VALUE main %d sub %d", step.quest, step.number);
    // Only one step of the quest is current. Numbers from 1000 on are additional notes.
    if (step.quest == Newcomer && step.number < 1000)
        std::erase_if(m_open, [&](const Step& old) { return old.quest == Newcomer && old != step; });
    // Only a repeat of the latest entry is left out, but OnStep fires for repeats too.
    if (m_open.empty() || m_open.back() != step) m_open.push_back(step);
    OnStep();
}
