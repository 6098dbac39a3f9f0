#pragma once
// The server's first answer when the player buys for points or trains: success, or the reason why not.

#include "Interface/Ui.h"

// False when the request was refused. The player has then been told why, if there is a text for it.
bool CashShopResultCheck(Ui& ui, int result);
