#pragma once
// The toolkit's windows and buttons take part in frames and in what the player does, as any feature.

#include "Interface/Ui.h"
#include "Play/Input/InputRouter.h"

std::vector<Hook> HangInInterface(Places& places, Ui& ui, CFontMng& fonts);

// What the player types goes to the edit box that has the focus, everything else to the places.
void HandleInput(const InputEvent& event, Ui& ui, InputRouter& router);
