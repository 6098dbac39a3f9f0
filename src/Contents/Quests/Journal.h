#pragma once
// The quest journal: the hero's quests, the places to which they can take the hero, and the hero's history.

#include "Play/GameTools.h"
#include "Support/Listing.h"
#include "World/QuestLists.h"

class Journal {
public:
    explicit Journal(const GameTools& game);

    QuestLists lists;
    const std::vector<std::string>& history() const { return m_history.rows; }

    void AskForHistory(); // the server sends all of it again
    // When the player has accepted the price.
    void Travel(std::uint32_t destination);

private:
    void RecvCharHistorySubCindi(PacketReader in);
    void ShowNews();

    const GameTools& m_game;
    Listing<std::string> m_history;
    CRecvRegistHandler<Journal> m_packets;
    std::vector<Hook> m_hooks;
};
