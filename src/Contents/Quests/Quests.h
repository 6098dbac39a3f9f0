/*
 * Owns the parts of the quests and ties them together through one Conversation.
 */
#pragma once
// The quests: conversations, journal, guide and prologue.

#include "Quests/BaseCamp.h"
#include "Quests/Journal.h"
#include "Quests/Newcomer.h"
#include "Quests/OldQuestInfoUI.h"

class Quests {
public:
    Quests(const GameTools& game, Minimap& minimap, Help& help, Talk& talk);

    const std::vector<std::string>& history() const { return m_journal.history(); }

private:
    void AskOfficial();
    void RecvCharContribution(PacketReader in);
    void RecvBasehqInfo(PacketReader in);

    const GameTools& m_game;
    BaseCampInfo m_camp;
    QuestHelpLines m_oldList;
    Conversation m_conversation;
    Journal m_journal;
    // Takes a reference to m_conversation, which therefore has to stand above it.
    Newcomer m_newcomer;
    CRecvRegistHandler<Quests> m_packets;
    // Stands last to be destroyed first, because the callbacks behind the hooks use the members
    // above.
    std::vector<Hook> m_hooks;
};
