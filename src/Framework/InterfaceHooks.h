#pragma once
// The toolkit's windows and buttons take part in frames and in what the player does, as any feature.

#include "Interface/Ui.h"
#include "Places/Places.h"

std::vector<Hook> HangInInterface(Places& places, Ui& ui, CFontMng& fonts);
