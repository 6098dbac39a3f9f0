#include "Network/CFenNetMngr.h"

namespace {

// Packets with keys and tickets, or with what players write (to each other, for their guild or union, or on a
// sign that all can read), don't belong in a log.
bool IsPrivate(CPacketKey packet) {
    constexpr std::array mains = {60, 99, 100, 114, 191};
    constexpr CPacketKey others[] = {{23, 8},    {45, 97},   {74, 3},    {74, 9},    {75, 200},
                                     {75, 243},  {75, 249},  {76, 9},    {76, 41},   {76, 60},
                                     {76, 93},   {177, 27},  {201, 210}, {220, 0},   {225, 70},
                                     {225, 107}, {225, 112}, {225, 121}, {225, 126}, {231, 0}};
    return std::ranges::count(mains, packet.main) != 0 || std::ranges::count(others, packet) != 0;
}

} // namespace

CFenNetMngr::CFenNetMngr(const NetServices& services)
    : m_log{services.mainLog}, m_networkLog{services.networkLog},
      m_login{NetType::Login, LoginPackets(), services, m_counters}, m_game{NetType::Game, GamePackets(),
                                                                            services, m_counters} {}

void CFenNetMngr::Connect(NetType which, const std::string& address, std::uint16_t port) {
    m_current = which == NetType::Login ? &m_login : &m_game;
    m_current->Connect(address, port);
}

int CFenNetMngr::Poll(const std::function<bool()>& enteringWorld) {
    const struct Running {
        bool& now;
        ~Running() { now = false; }
    } running{m_polling = true};
    for (auto* connection : {&m_game, &m_login})
        if (!connection->Receive() && m_connectFailed) m_connectFailed(*connection);

    // In a crowded place thousands of packets arrive at once, so several are handled in each frame.
    const int share = 1 + static_cast<int>(m_game.waiting() / 32);
    for (int entered = 0;;) {
        bool game = m_game.PopAndDispatch(m_lastPacket);
        if (game && enteringWorld()) {
            if (++entered == share) return entered;
            continue;
        }
        bool login = m_login.PopAndDispatch(m_lastPacket);
        if (!game && !login) return entered;
    }
}

std::string CFenNetMngr::LastPacketText() const {
    std::string text = "\n[ LastPacket ]\n";
    auto bytes = m_lastPacket.buffer();
    for (auto byte : bytes.first(PacketHeaderSize))
        text += Sprintf(" 0x%02x(%3d)", std::uint8_t(byte), std::uint8_t(byte));
    text += " |";
    if (IsPrivate(m_lastPacket.key())) return text + " ...\n";
    for (auto byte : bytes.subspan(PacketHeaderSize)) text += Sprintf(" 0x%02x", std::uint8_t(byte));
    return text + "\n";
}
