#include "Network/ConnectionLoss.h"

#include "Network/ErrorReports.h"

ConnectionLoss::ConnectionLoss(CFenNetMngr& net, ConnectionScreen& screen)
    : m_net{net}, m_screen{screen}, m_login{net.login(), *this}, m_game{net.game(), *this} {
    for (auto* packets : {&m_login, &m_game})
        packets->Attach({
            {0, 0, &ConnectionLoss::FDClose},
            {0, 1, &ConnectionLoss::NetBufFull},
        });
    net.OnConnectFailed([&screen](KtNetwork&) { screen.ShowConnectFailed(); });
}

// After these login messages the server closes the connection, and the player already knows why.
static bool IsExpected(int message) {
    return message == 15 || message == 22 || message == 23 || message == 28;
}

void ConnectionLoss::FDClose(PacketReader in) {
    m_net.log().Print("[FDClose] NOT WAIT_STATUS");
    int message = m_screen.LoginMsgNumber();
    if (!IsExpected(message) && message != 36) Report(in);
}

void ConnectionLoss::NetBufFull(PacketReader in) {
    m_net.log().Print("[NetBufFull] NOT WAIT_STATUS");
    if (!IsExpected(m_screen.LoginMsgNumber())) Report(in);
}

void ConnectionLoss::Report(PacketReader in) {
    SendPacketSerial(m_net, in.main(), in.sub());
    m_screen.ShowDisconnected();
}
