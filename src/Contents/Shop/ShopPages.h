#pragma once
// The first page of a shop: the shopkeeper's portrait, and what the shopkeeper explains.

#include "Interface/Window.h"
#include "Shop/Shopping.h"

void AddIntroductions(window& shop, const Shopping& shopping);
