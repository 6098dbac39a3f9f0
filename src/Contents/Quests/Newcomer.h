#pragma once
// A new player first sees the prologue, and then the guide helps. The server recognises new players: for all
// others it sends their progress before they enter the world.

#include "Quests/Conversation.h"
#include "Quests/Guide.h"

class Help;

class Newcomer {
public:
    Newcomer(const GameTools& game, const Minimap& minimap, const Help& help, Talk& talk,
             const Conversation& conversation);

    bool EndPrologue(); // false when the prologue isn't running
    void LeadOn();      // the guide begins, if it should and nothing else fills the screen

    // Asks whether the player wants the tutorial, or whether the answer was meant.
    enum TutorialQuestion { WantsTutorial = 1, ConfirmsYes, ConfirmsNo };
    void OfferTutorial(int question);

private:
    // The state of the tutorial, with the game's own numbers. While the guide leads, each has steps.
    enum Mode { Idle, Leads = 2 };
    enum IdleStep { KnowsTheGame, MayBeNew };
    void SetQuestDialogState(int mode, int step);
    void WelcomeOnArrival();
    void LeadFrom(int step);
    void LeaveAlone(); // the player knows the game

    void FollowSteps();
    void Arrive();
    bool HasJustBegun() const;
    bool BeginPrologue();
    void ShowPrologue();
    bool Watches() const; // the prologue, now or soon
    void Update();
    void RecvCharInfoFametitle(PacketReader in);

    const GameTools& m_game;
    const Minimap& m_minimap;
    const Help& m_help;
    Talk& m_talk;
    const Conversation& m_conversation;
    Guide m_guide{m_game};
    int m_weather = 0; // the last weather from the server

    // A new player is welcomed when the hero arrives in the world. The prologue then begins with the first weather, or
    // after the story that somebody is telling.
    enum class Welcome { None, OnArrival, WithWeather, AfterStory } m_welcome = Welcome::None;
    bool m_weatherWasFirst = false; // some servers send it before the hero's place
    std::optional<int> m_step;      // the guide's next step, after the prologue
    bool m_pointsAtRow = false;     // moves the pointer to the row with the guide's lesson

    CRecvRegistHandler<Newcomer> m_packets;
    std::vector<Hook> m_hooks;
};
