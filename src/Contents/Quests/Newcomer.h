#pragma once
// Whoever is new in the world sees how it began, and then the guide leads him. The server knows who is new: it tells
// of all others, before they arrive, how far they have come.

#include "Quests/Guide.h"
#include "Talk/Talk.h"

class Minimap;
class Help;

class Newcomer {
public:
    Newcomer(const GameTools& game, const Minimap& minimap, const Help& help, Talk& talk);

    // The state of the story, by the numbers that the server's steps and the guide's question use.
    void SetQuestDialogState(int mode, int step);
    bool EndPrologue(); // false when there is none

private:
    bool BeginPrologue();
    void LeadOn();
    void Arrive();
    void Update();
    void RecvCharInfoFametitle(PacketReader in);

    const GameTools& m_game;
    const Minimap& m_minimap;
    const Help& m_help;
    Talk& m_talk;
    Guide m_guide;
    int m_weather = 0; // the server's last order for the sky
    bool m_isNew = false;
    bool m_sawNothing = false;  // his prologue begins with the first weather
    std::optional<int> m_next;  // the guide's step after the prologue
    bool m_pointsAtRow = false; // of the menu in which the guide can be asked
    CRecvRegistHandler<Newcomer> m_packets;
    std::vector<Hook> m_hooks;
};
