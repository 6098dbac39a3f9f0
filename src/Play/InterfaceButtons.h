#pragma once
// Numbered buttons that exist before any window: those of the exit menu and of the panels that share them.
// Their functions are added by the features; windows create their own buttons.

#include "Interface/Ui.h"
#include "Support/GameOption.h"

void create_button(Ui& ui, const GameOption& option);
