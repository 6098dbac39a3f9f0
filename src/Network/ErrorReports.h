#pragma once
// Error messages from the client to the game server. All but the last also set a code that a player can
// report after losing the connection.

#include "Network/CFenNetMngr.h"

void SendPacketSerial(CFenNetMngr& net, int main, int sub); // a field of this packet was out of range
void SendPacketEmpty(CFenNetMngr& net, int main, int size); // nothing in the game uses it
void SendUserShopLog(CFenNetMngr& net, std::string_view name);
void SendUserZoneCheck(CFenNetMngr& net, int zone); // the zone's data can't be loaded
