#pragma once
// Base class of games that fill the whole screen, like those of the fair. Their states are the window's modes. Of the
// interface only the chat line is left while a game is open; the rest returns when the game closes.

#include "Interface/Window.h"
#include "Play/GameTools.h"

class EventScreen : public window {
public:
    // When the server hasn't answered for this long, the player can leave the game with Escape.
    static constexpr Milliseconds Patience = 10'000;

    EventScreen(const GameTools& game, const WindowData& data);

protected:
    // A game that overrides these calls them first.
    void OnOpen(int mode) override;
    void OnClose() override;
    virtual void Leave() { Hide(); } // what Escape and the cross do

    // The board with the rules, with which some games begin. Each paragraph is at its own height.
    struct Paragraph {
        int first, count; // texts
        int top;
    };
    struct Rules {
        int mode; // in which the board is shown
        PictureId board;
        ButtonLook cross;
        int texts; // their group
        int heading;
        std::initializer_list<Paragraph> paragraphs;
    };
    void AddRules(const Rules& rules);
    static constexpr int LineStep = 15;

    // A button whose four pictures follow each other in the set.
    static constexpr ButtonLook Look(std::string_view set, int first) {
        return {set, 0, {first, first + 1, first + 2, first + 3}};
    }

    const GameTools& m_game;

private:
    std::vector<Hook> m_hooks;
    Hook m_held;
};
