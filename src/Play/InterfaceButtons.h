#pragma once
// The buttons with numbers that are there before any window is: those of the exit menu and the panels that
// share them. Whoever owns one says what it does, and windows bring their own.

#include "Interface/Ui.h"
#include "Support/GameOption.h"

void create_button(Ui& ui, const GameOption& option);
