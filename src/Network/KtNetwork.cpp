#include "Network/KtNetwork.h"

// More packets wait at the server's end.
static constexpr std::size_t MaxWaiting = 10'000;

KtNetwork::KtNetwork(NetType type, std::span<const PacketRow> packets, const NetServices& services,
                     PacketCounters& counters)
    : m_type{type}, m_services{services}, m_counters{counters}, m_dispatch{packets, services.mainLog,
                                                                           counters} {}

void KtNetwork::Connect(const std::string& address, std::uint16_t port) {
    m_conversation.reset(); // the old server is left before the new one is called
    m_services.networkLog.Print("CWSAManager : Connect : NetType: %d, IP: %s:%d", m_type, address, port);
    m_conversation = std::make_unique<Conversation>(m_type, m_services, m_services.openSocket(address, port));
    m_connected = true;
}

void KtNetwork::Close() {
    if (!m_connected) return;
    m_services.networkLog.Print("CWSAManager : Close(%d) %s : NetType: %d", 0, "shutdown()", m_type);
    m_conversation->socket->Close();
    m_connected = false;
}

bool KtNetwork::Send(const PacketWriter& packet) {
    auto key = packet.key();
    m_services.mainLog.PrintLevel(0, "[N] [SEND] [ %d / %d ]", key.main, key.sub);
    ++m_counters.sent[key];
    return SendTo(packet);
}

bool KtNetwork::SendTo(const PacketWriter& packet) {
    auto key = packet.key();
    if (packet.tooLong()) {
        m_services.networkLog.Print(
            "ERROR::SendTo() LOGMSG_ERROR_PACKET***mainCmd = %d, subCmd = %d, len = %d", key.main, key.sub,
            packet.packet().size());
        return false;
    }
    if (!m_connected || m_conversation->state > Socket::State::Open) {
        m_services.networkLog.Print("WSASEND_ERROR [%d][NetType = %d], mainCmd %d, subCmd %d",
                                    m_conversation ? m_conversation->socket->Error() : 0, m_type, key.main,
                                    key.sub);
        return false;
    }
    std::array<std::byte, PacketWriter::Capacity> enciphered;
    auto bytes = std::span{enciphered}.first(packet.packet().size());
    std::copy(packet.packet().begin(), packet.packet().end(), bytes.begin());
    m_conversation->cipher.Encrypt(bytes, m_type);
    m_conversation->socket->Send(bytes);
    return true;
}

void KtNetwork::SetEncrypt(CryptKey key, EncryptMode mode) {
    if (!m_conversation) return;
    m_conversation->cipher.SetEncrypt(key, mode);
    m_services.networkLog.Print("KtNetwork::SetEncrypt m_EncryptMode %d", m_conversation->cipher.mode());
}

bool KtNetwork::Receive() {
    if (!m_connected || m_conversation->received.waiting() > MaxWaiting) return true;
    auto& [cipher, received, socket, before] = *m_conversation;
    m_block.clear();
    auto state = socket->Receive(m_block);
    received.CutPacketData(m_block);
    if (state == before) return true;

    before = state;
    m_services.networkLog.Print("CWSAManager : %s(%d) : NetType: %d",
                                state == Socket::State::Ended ? "Close" : "Connect", socket->Error(), m_type);
    if (state == Socket::State::Ended) received.PushPacket(stPacket{PacketWriter{0, 0}.packet()});
    m_connected = state != Socket::State::Failed;
    return m_connected;
}

bool KtNetwork::PopAndDispatch(stPacket& out) {
    if (!m_connected) return false;
    auto packet = m_conversation->received.Pop();
    if (!packet) return false;
    out = *packet;

    using Result = KtMsgDispatch::Result;
    auto result = m_dispatch.Dispatch(out, *this);
    switch (result) {
    case Result::Handled:
        break;
    case Result::NoHandler:
        ReportFailedPacket(out.len() == 0 ? 2 : 1, out.key());
        break;
    case Result::WrongState:
        ReportFailedPacket(5, out.key());
        break;
    case Result::OtherError:
        ReportFailedPacket(6, out.key());
        break;
    case Result::BadField:
        ReportFailedPacket(7, out.key());
        break;
    }
    return true;
}

void KtNetwork::DispatchPacket(const PacketWriter& packet) {
    m_dispatch.Dispatch(stPacket{packet.packet()}, *this);
}

void KtNetwork::ReportFailedPacket(int code, CPacketKey failed) {
    m_services.networkLog.Print("SEND::P_PACKET_SERIAL MainCmd %d sub %d", failed.main, failed.sub);
    SendTo(PacketWriter{254, code}.u8(failed.main).u8(failed.sub));
}
