#pragma once
// Guides new players through the first levels. Lines at the top of the screen say what to do next, and the
// buttons that are needed blink.

#include "Places/PlaceHooks.h"
#include "Play/GameTools.h"

class Guide {
public:
    // What the player does, or what the hero becomes.
    enum class Deed { None, MeetsGuide, AsksMaster, OpensMap, AsksForHelp, ReadsBook, IsStrong, IsSkilled };

    explicit Guide(const GameTools& game);

    void Begin(int step);
    void Stop(); // shows no message
    bool runs() const { return m_step.has_value(); }
    std::optional<int> step() const { return m_step; }
    void Hear(Deed deed); // continues if this is what the guide is waiting for

private:
    void Finish();
    bool PressEscape();
    void Update();
    void ShowLines();
    void Flash(bool on);

    const GameTools& m_game;
    std::optional<int> m_step;
    bool m_folded = false;      // the player has hidden the lines
    bool m_seen = false;        // open windows don't cover the lines
    bool m_escapeTaken = false; // Escape has something else to close first
    PlaceHooks<Guide> m_places;
};
