#pragma once
// Position and look of the buttons in the classic panels. Their windows refer to them by number and add what
// they do:
//
//     GameButtons({{40, [this] { Send(); }}, {37, [this] { Hide(); }, {.key = Key::Escape}}});

#include "Interface/Controls.h"

class ButtonSet;

struct GameButton {
    Point at;
    ButtonLook look;
    int track = 0; // how far a list's thumb moves down
};

std::optional<GameButton> FindGameButton(int number); // nothing for an unused number

// The menu on another character: trade, party, equipment, hunter club, battle. Its buttons get their
// positions when it opens, and their functions from the features.
std::unique_ptr<ButtonSet> CreateCharMenuButtons(const Ui& ui);
