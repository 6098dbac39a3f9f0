/*
 * Each function logs a report and sends it as a packet with main command 254, over the game
 * connection even when the cause came from the login server. DisconnectionCode holds one value, so
 * a later report replaces the code of an earlier one.
 */
#include "Network/ErrorReports.h"

void SendPacketSerial(CFenNetMngr& net, int main, int sub) {
    net.log().Print("SEND::P_PACKET_SERIAL MainCmd %d sub %d", main, sub);
    net.game().Send(PacketWriter{254, 1}.u16(main).u8(sub));
    net.DisconnectionCode = 2;
}

void SendPacketEmpty(CFenNetMngr& net, int main, int size) {
    net.log().Print("SEND::P_PACKET_EMPTY 메인커멘드 %d size %d", main, size);
    net.game().Send(PacketWriter{254, 2}.u16(main).u8(size));
    net.DisconnectionCode = 3;
}

void SendUserShopLog(CFenNetMngr& net, std::string_view name) {
    net.log().Print("SEND::P_USER_SHOP_LOG name %s ", ToUtf8(name));
    net.game().Send(PacketWriter{254, 3}.name(name));
    net.DisconnectionCode = 1;
}

void SendUserZoneCheck(CFenNetMngr& net, int zone) {
    net.log().Print("SEND::P_USER_ZONE_CHECK zone %d ", zone);
    net.game().Send(PacketWriter{254, 4}.u16(zone));
}
