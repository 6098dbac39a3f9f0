/*
 * Handles the packets 0 / 0 and 0 / 1 in the same way for both connections, and passes failed
 * connection attempts to the screen. Both handlers log first, then report and show the loss unless
 * the login message on the screen already explains it. RefusedAtLength silences FDClose but not
 * NetBufFull.
 */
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

// Numbers of login messages. After them the server closes the connection, and the player already knows why.
static constexpr int Suspended = 15, AdultGrade = 22, NeverShown = 23, Refused = 28, RefusedAtLength = 36;

static bool IsExpected(int message) {
    return message == Suspended || message == AdultGrade || message == NeverShown || message == Refused;
}

void ConnectionLoss::FDClose(PacketReader in) {
    m_net.log().Print("[FDClose] NOT WAIT_STATUS");
    int message = m_screen.LoginMsgNumber();
    if (!IsExpected(message) && message != RefusedAtLength) Report(in);
}

void ConnectionLoss::NetBufFull(PacketReader in) {
    m_net.log().Print("[NetBufFull] NOT WAIT_STATUS");
    if (!IsExpected(m_screen.LoginMsgNumber())) Report(in);
}

// SendPacketSerial comes first, so DisconnectionCode is already set when the screen shows the
// loss.
void ConnectionLoss::Report(PacketReader in) {
    SendPacketSerial(m_net, in.main(), in.sub());
    m_screen.ShowDisconnected();
}
