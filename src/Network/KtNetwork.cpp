/*
 * Carries packets between one server and the handlers in m_dispatch. Connect starts a new
 * Conversation, Receive passes what its socket delivers to CutPacketData, and PopAndDispatch hands
 * one waiting packet at a time to a handler. Outgoing packets go through SendTo. Both directions
 * share the Conversation's cipher, and m_connected gates sending, receiving and popping.
 */
#include "Network/KtNetwork.h"

// Further packets wait in the socket.
static constexpr std::size_t MaxWaiting = 10'000;

KtNetwork::KtNetwork(NetType type, std::span<const PacketRow> packets, const NetServices& services,
                     PacketCounters& counters)
    : m_type{type}, m_services{services}, m_counters{counters}, m_dispatch{packets, services.mainLog,
                                                                           counters} {}

void KtNetwork::Connect(const std::string& address, std::uint16_t port) {
    m_conversation.reset(); // close the old connection before the new one is opened
    m_conversation = std::make_unique<Conversation>(m_type, m_services);
    m_conversation->socket = m_services.openSocket(address, port);
    m_connected = true;
    m_services.networkLog.Print("CWSAManager : Connect(0) : Socket: %d, IP: %s:%d", m_type, address, port);
}

// The Conversation stays until the next Connect, so SendTo can still log the socket's error, but
// PopAndDispatch no longer hands out what was waiting.
void KtNetwork::Close() {
    if (!m_connected) return;
    m_conversation->socket->Close();
    m_connected = false;
    m_services.networkLog.Print("CWSAManager : Close(0) shutdown() : Socket: %d", m_type);
}

bool KtNetwork::Send(const PacketWriter& packet) {
    auto key = packet.key();
    m_services.mainLog.PrintLevel(0, "[N] [SEND] [ %d / %d ]", key.main, key.sub);
    // Counted before SendTo, so refused packets are included.
    ++m_counters.sent[key];
    return SendTo(packet);
}

bool KtNetwork::SendTo(const PacketWriter& packet) {
    auto [main, sub] = packet.key();
    auto plain = packet.packet();
    if (packet.tooLong()) {
        m_services.networkLog.Print(
            "ERROR::SendTo() LOGMSG_ERROR_PACKET***mainCmd = %d, subCmd = %d, len = %d", main, sub,
            plain.size());
        return false;
    }
    // m_connected stays true after the server ends the connection, so the state is checked as
    // well.
    if (!m_connected || m_conversation->state > Socket::State::Open) {
        m_services.networkLog.Print("WSASEND_ERROR [%d][NetType = %d], mainCmd %d, subCmd %d",
                                    m_conversation ? m_conversation->socket->Error() : 0, m_type, main, sub);
        return false;
    }
    // Encrypt works in place and the packet is const, so a copy is enciphered. It fits because
    // tooLong() was ruled out.
    std::array<std::byte, PacketWriter::Capacity> buffer;
    auto enciphered = std::span{buffer}.first(plain.size());
    std::copy(plain.begin(), plain.end(), enciphered.begin());
    m_conversation->cipher.Encrypt(enciphered, m_type);
    m_conversation->socket->Send(enciphered);
    return true;
}

void KtNetwork::SetEncrypt(CryptKey key, EncryptMode mode) {
    // Holds for this Conversation only; the next Connect begins with a new cipher.
    if (m_conversation) m_conversation->cipher.SetEncrypt(key, mode);
    m_services.networkLog.Print("CEncryptPacket::SetEncrypt m_EncryptMode %d", mode); // never log the key
}

bool KtNetwork::Receive() {
    if (!m_connected || m_conversation->received.waiting() > MaxWaiting) return true;
    auto& talk = *m_conversation;
    m_block.clear();
    auto state = talk.socket->Receive(m_block);
    // Cut before the state is examined, so that bytes arriving together with the end go in ahead
    // of the 0/0 packet below.
    talk.received.CutPacketData(m_block);
    if (state == talk.state) return true;

    talk.state = state;
    const int error = talk.socket->Error();
    m_services.networkLog.Print("CWSAManager : %s(%d) %s : Socket: %d",
                                state == Socket::State::Ended ? "Close" : "Connect", error,
                                error == 0 ? "OK" : "Error", m_type);
    if (state == Socket::State::Ended) talk.received.PushPacket(stPacket{PacketWriter{0, 0}.packet()});
    // Ended keeps this true so that waiting packets can still be popped. After Failed the check at
    // the top returns true, so false comes only once.
    m_connected = state != Socket::State::Failed;
    return m_connected;
}

bool KtNetwork::PopAndDispatch(stPacket& out) {
    if (!m_connected) return false;
    auto packet = m_conversation->received.Pop();
    if (!packet) return false;
    out = *packet;
    // Stays in place when a handler throws, so the packet is then reported like other failures.
    auto result = KtMsgDispatch::Result::OtherError;
    try {
        result = m_dispatch.Dispatch(out, *this);
    } catch (const std::exception& error) { // the player goes on without this packet
        if (m_services.showsFaults) throw;
        m_services.mainLog.Print("Error: packet %d/%d: %s", out.key().main, out.key().sub, error.what());
    }
    if (result != KtMsgDispatch::Result::Handled) ReportFailedPacket(result, out.key());
    return true;
}

void KtNetwork::DispatchPacket(const PacketWriter& packet) {
    m_dispatch.Dispatch(stPacket{packet.packet()}, *this);
}

void KtNetwork::ReportFailedPacket(KtMsgDispatch::Result reason, CPacketKey failed) {
    m_services.networkLog.Print("SEND::P_PACKET_SERIAL MainCmd %d sub %d", failed.main, failed.sub);
    // Goes around Send, so the report isn't counted. A failed 75/255 gives an 8-byte packet with
    // the body 75, 255.
    SendTo(PacketWriter{254, static_cast<int>(reason)}.u8(failed.main).u8(failed.sub));
}
