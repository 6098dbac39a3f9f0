#pragma once
// Connects windows and buttons to frames and to the player's input, like any other feature.

#include "Interface/Ui.h"
#include "Play/Input/InputRouter.h"

[[nodiscard]] Hook HangInInterface(Places& places, Ui& ui, CFontMng& fonts);

// Sends typed text to the edit box with the focus, and everything else to the places.
void HandleInput(const InputEvent& event, Ui& ui, InputRouter& router);
