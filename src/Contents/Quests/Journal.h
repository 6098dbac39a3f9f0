#pragma once
// The quest journal: which quests the hero has, where they can take him, and what he has lived through.

#include "Play/GameTools.h"
#include "World/QuestLists.h"

class Journal {
public:
    explicit Journal(const GameTools& game);

    QuestLists lists;
    const std::vector<std::string>& history() const { return m_history; }

    void AskForHistory(); // it is told anew
    // After he has agreed to the price.
    void Travel(std::uint32_t destination);

private:
    void RecvCharHistorySubCindi(PacketReader in);
    void ShowNews();

    const GameTools& m_game;
    std::vector<std::string> m_arriving, m_history;
    CRecvRegistHandler<Journal> m_packets;
    std::vector<Hook> m_hooks;
};
