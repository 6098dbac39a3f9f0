#include "Network/CFenNetMngr.h"

CFenNetMngr::CFenNetMngr(const NetServices& services)
    : m_log{services.mainLog}, m_networkLog{services.networkLog},
      m_login{NetType::Login, LoginPackets(), services, m_counters}, m_game{NetType::Game, GamePackets(),
                                                                            services, m_counters} {}

void CFenNetMngr::Connect(NetType which, const std::string& address, std::uint16_t port) {
    m_current = which == NetType::Login ? &m_login : &m_game;
    m_current->Connect(address, port);
}

int CFenNetMngr::Poll(const std::function<bool()>& enteringWorld) {
    for (auto* connection : {&m_game, &m_login})
        if (!connection->Receive() && m_connectFailed) m_connectFailed(*connection);

    while (true) {
        bool game = m_game.PopAndDispatch(m_lastPacket);
        if (game && enteringWorld()) return 1;
        bool login = m_login.PopAndDispatch(m_lastPacket);
        if (!game && !login) return 0;
    }
}

std::string CFenNetMngr::LastPacketText() const {
    std::string text = "\n[ LastPacket ]\n";
    auto bytes = m_lastPacket.buffer();
    for (auto byte : bytes.first(PacketHeaderSize))
        text += Sprintf(" 0x%02x(%3d)", std::uint8_t(byte), std::uint8_t(byte));
    text += " |";
    for (auto byte : bytes.subspan(PacketHeaderSize)) text += Sprintf(" 0x%02x", std::uint8_t(byte));
    return text + "\n";
}
