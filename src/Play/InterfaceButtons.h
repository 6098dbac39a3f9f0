#pragma once
// Numbered buttons that exist before any window: those of the exit menu and of the options. Features add their
// functions. All other windows create their own buttons.

#include "Interface/Ui.h"
#include "Support/GameOption.h"

void create_button(Ui& ui, const GameOption& option);
