#pragma once
// Leads a newcomer to his first levels: some lines at the top of the screen say what comes next, and buttons that he
// needs flash.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class Guide {
public:
    // What the player does, and what his hero becomes.
    enum class Deed { None, MeetsGuide, AsksMaster, OpensMap, AsksForHelp, ReadsBook, IsStrong, IsSkilled };

    explicit Guide(const GameTools& game);

    void Begin(int step);
    void Stop(); // silently
    bool runs() const { return m_step.has_value(); }
    std::optional<int> step() const { return m_step; }
    void Hear(Deed deed); // leads on, when it is what the guide waits for

private:
    void Finish();
    bool PressEscape();
    void Update();
    void ShowLines();
    void Flash(bool on);

    const GameTools& m_game;
    std::optional<int> m_step;
    bool m_folded = false;      // by the player
    bool m_seen = false;        // open windows cover the lines
    bool m_escapeTaken = false; // Escape closes something else first
    PlaceHooks<Guide> m_places;
};
