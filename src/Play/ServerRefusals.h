#pragma once
// What the server answers first to whoever buys for points or trains: that it is done, or why not.

#include "Interface/Ui.h"

// False when it isn't done; the player has been told why, if there is anything to tell.
bool CashShopResultCheck(Ui& ui, int result);
