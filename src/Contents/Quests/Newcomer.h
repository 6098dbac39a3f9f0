#pragma once
// A new player first sees the prologue, and then the guide helps. The server recognises new players: for all
// others it sends their progress before they enter the world.

#include "Quests/Guide.h"
#include "Talk/Talk.h"

class Minimap;
class Help;

class Newcomer {
public:
    Newcomer(const GameTools& game, const Minimap& minimap, const Help& help, Talk& talk);

    // The state of the tutorial. The values are those of the server's steps and of the guide's question.
    void SetQuestDialogState(int mode, int step);
    bool EndPrologue(); // false when the prologue isn't running
    void LeadOn();      // the guide begins, if it should

    // Asks whether the player wants the tutorial, or whether the answer was meant.
    enum TutorialQuestion { WantsTutorial = 1, ConfirmsYes, ConfirmsNo };
    void OfferTutorial(int question);

private:
    bool BeginPrologue();
    void FollowSteps();
    void Arrive();
    void Update();
    void RecvCharInfoFametitle(PacketReader in);

    const GameTools& m_game;
    const Minimap& m_minimap;
    const Help& m_help;
    Talk& m_talk;
    Guide m_guide{m_game};
    int m_weather = 0; // the last weather from the server
    bool m_isNew = false;
    bool m_sawNothing = false;  // the prologue is due: it starts with the first weather
    std::optional<int> m_next;  // the guide's step after the prologue
    bool m_pointsAtRow = false; // moves the pointer to the row with the guide's lesson
    CRecvRegistHandler<Newcomer> m_packets;
    std::vector<Hook> m_hooks;
};
