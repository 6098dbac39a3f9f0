#pragma once
// The buttons of the classic panels: where each stands on the screen and what it looks like. Their windows
// know them by number and say what they do:
//
//     GameButtons({{40, [this] { Send(); }}, {37, [this] { Hide(); }, {.key = Key::Escape}}});

#include "Interface/Controls.h"

class ButtonSet;

struct GameButton {
    Point at;
    ButtonLook look;
    int track = 0; // the way of a list's thumb, downwards
};

std::optional<GameButton> FindGameButton(int number); // nothing for a number that isn't used

// The menu on another character: trade, party, equipment, hunter club, battle. Its buttons are placed when it
// opens, and do nothing until somebody says what.
std::unique_ptr<ButtonSet> CreateCharMenuButtons(const Ui& ui);
