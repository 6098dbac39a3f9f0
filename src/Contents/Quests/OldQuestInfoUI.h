#pragma once
// A list of quests whose lines come from the server.

#include "Interface/Window.h"
#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"

// The lines from the server, until the player has read them.
class QuestHelpLines {
public:
    static constexpr std::size_t Most = 1000;

    explicit QuestHelpLines(CFenNetMngr& net);

    const std::vector<std::string>& lines() const { return m_lines; }
    void Forget() { m_lines.clear(), m_begun = false; }

private:
    void Add(PacketReader in, const char* style);

    std::vector<std::string> m_lines;
    bool m_begun = false;
    CRecvRegistHandler<QuestHelpLines> m_packets;
};

class OldQuestInfoUI final : public window {
public:
    static constexpr int Id = WindowId::OldQuestInfoUI;

    OldQuestInfoUI(Ui& ui, QuestHelpLines& lines);

private:
    void OnOpen(int) override;
    void OnClose() override { m_lines.Forget(); }

    QuestHelpLines& m_lines;
    ScrollModel m_rows{.visible = 17};
};
