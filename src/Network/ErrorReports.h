#pragma once
// What the client tells the game server when something is wrong. All but the last leave a number that a
// player who then loses the connection can report.

#include "Network/CFenNetMngr.h"

void SendPacketSerial(CFenNetMngr& net, int main, int sub); // a field of this packet was out of its range
void SendPacketEmpty(CFenNetMngr& net, int main, int size);
void SendUserShopLog(CFenNetMngr& net, std::string_view name);
void SendUserZoneCheck(CFenNetMngr& net, int zone); // its data can't be loaded
