/*
 * Turns blocks of any size into whole decrypted packets in a queue. For a game server,
 * CMagicPacket first finds the two bytes that precede a packet; then the first five bytes are
 * collected, the length is read from them, and the rest is filled up to that length. What is
 * unfinished at the end of a block stays in the members and continues with the next one. Finish
 * and StartOver both clear this state, and differ in whether the packet is queued or given up.
 */
#include "Network/CNetRecvMsgBuf.h"

#include "Support/At.h"

static constexpr std::byte magic[] = {std::byte{0x12}, std::byte{0x34}};
static constexpr std::size_t LengthKnown = 5; // this many bytes of a packet tell its length
static constexpr std::size_t MaxLength = 0x8000;

// While a packet is being collected, m_matched stays at 2 and nothing is taken. A pair may be
// split between two blocks, since m_matched outlives the call. For 12 34 the result is 2; for 12
// 12 34 it is 3 with one byte dropped, because the second 12 ends the first attempt and begins the
// next.
std::size_t CMagicPacket::Filter(std::span<const std::byte> block) {
    std::size_t taken = 0;
    std::size_t dropped = 0;
    while (m_matched < std::size(magic) && taken < block.size()) {
        auto byte = block[taken++];
        if (byte == magic[m_matched]) {
            ++m_matched;
            continue;
        }
        // Only the first wrong byte sets the reason; those after it belong to the same gap.
        if (m_inStep) m_reason = m_matched == 0 ? DropReason::E_ET_FirstOut : DropReason::E_ET_MIddleCut;
        m_inStep = false;
        dropped += m_matched + 1;
        m_matched = byte == magic[0]; // this byte may start a new pair
        dropped -= m_matched;
    }
    if (dropped > 0) {
        static constexpr const char* names[] = {"E_ET_None", "E_ET_FirstOut", "E_ET_MIddleCut",
                                                "E_ET_ExternError"};
        m_log.PrintLevel(0, "%s : DropPacket(%05d) / Remain(%05d) : %s", "CMagicPacket::DropPacket", dropped,
                         block.size() - taken + m_matched, names[static_cast<int>(m_reason)]);
        m_reason = DropReason::E_ET_None;
    }
    return taken;
}

void CMagicPacket::PacketDone() {
    m_matched = 0;
    m_inStep = true;
}

void CMagicPacket::AssemblyError() {
    m_matched = 0;
    m_inStep = false;
    m_reason = DropReason::E_ET_ExternError;
}

static std::string FirstBytes(std::span<const std::byte> block) {
    std::string text;
    for (auto byte : block.first(std::min<std::size_t>(block.size(), 6)))
        text += Sprintf(" %d", std::to_integer<int>(byte));
    return text;
}

CNetRecvMsgBuf::CNetRecvMsgBuf(NetType type, CEncryptPacket& cipher, XLog& log, NetLogFile* netLog)
    : m_type{type}, m_cipher{cipher}, m_log{log}, m_netLog{netLog}, m_magic{log} {}

void CNetRecvMsgBuf::CutPacketData(std::span<const std::byte> block) {
    const auto whole = block;
    while (true) {
        if (m_type == NetType::Game) {
            auto between = m_magic.Filter(block);
            m_cipher.Skip(between);
            block = block.subspan(between);
        }
        if (block.empty()) return;

        // Reached when the length is larger than the buffer, so the packet could never be
        // completed. The rest of the block is then searched for a new packet.
        if (m_stored == m_bytes.size()) {
            m_log.PrintLevel(0, "wrong_pos : %d", m_stored);
            m_log.PrintLevel(0, "[wrongData Recv]length = %d :%s", whole.size(), FirstBytes(whole));
            StartOver();
            continue;
        }

        // Stops at the fifth byte first, so that no byte of a following packet is taken before the
        // length is known.
        auto end = std::min(m_length.value_or(LengthKnown), m_bytes.size());
        auto part = block.first(std::min(block.size(), end - m_stored));
        block = block.subspan(part.size());
        Store(part);
        if (!m_length && m_stored == LengthKnown) ReadLength(whole.size() - block.size() - 1, whole.size());
        // A length below five is already exceeded here, and the packet ends with the five bytes
        // stored.
        if (m_length && m_stored >= *m_length) Finish();
    }
}

void CNetRecvMsgBuf::Store(std::span<const std::byte> part) {
    auto to = std::span{m_bytes}.subspan(m_stored, part.size());
    std::copy(part.begin(), part.end(), to.begin());
    // Needs the old m_stored, which is the position of the first new byte in the packet.
    m_cipher.Decrypt(to, m_stored);
    m_stored += part.size();
}

void CNetRecvMsgBuf::ReadLength(std::size_t position, std::size_t blockSize) {
    std::uint32_t length;
    std::memcpy(&length, m_bytes.data(), sizeof length);
    // 12 becomes 10. A length of 0 or 1 wraps to a huge number and is refused by the next check.
    if (m_type == NetType::Game) length -= 2; // without the magic bytes
    if (length > MaxLength) {
        // The sub command hasn't been read yet.
        m_log.PrintLevel(
            0,
            "!!!!!!!!!!!!!MAX_LEN OVER [DataLen [%u], loopi/max[%4d/%4d] cmd = %3d, sub =   0]!!!!!!!!!!!!",
            length, position, blockSize, std::uint8_t(m_bytes[4]));
        m_log.PrintLevel(
            0, "CurrentEncryptMode : %d (0:EM_NONE, 1:EM_XOR, 2:EM_BRFW, 3:EM_TABLE, 4:EM_TABLE_EX)",
            m_cipher.mode());
        return StartOver();
    }
    // The stored packet carries the corrected length too, not the one that was sent.
    std::memcpy(m_bytes.data(), &length, sizeof length);
    // A packet without a length has no end: it is dropped once it has filled the buffer.
    m_length = length == 0 ? MaxLength : length;
}

void CNetRecvMsgBuf::Finish() {
    if (*m_length > MAX_RECVPACKET_LENGTH) {
        m_log.PrintLevel(0, "%s: MAX_RECVPACKET_LENGTH < packetRight.m_hdr.len = %u", "stPacket::stPacket",
                         *m_length);
        m_log.PrintLevel(0, "PushPacket Error");
        return StartOver();
    }
    const auto& packet = m_queue.emplace_back(std::span{m_bytes}.first(m_stored));
    if (m_netLog) m_netLog->remember_packet(static_cast<int>(*m_length), packet.key().main, packet.key().sub);
    m_stored = 0;
    m_length.reset();
    m_magic.PacketDone();
}

// Logs before clearing, as the message needs m_stored. The cipher isn't reset, because its
// position belongs to the stream and not to one packet.
void CNetRecvMsgBuf::StartOver() {
    if (m_netLog) {
        const auto byte = [&](int i) { return std::to_integer<int>(At(m_bytes, i)); };
        m_netLog->dump_last_packets();
        m_netLog->write_net_log("[Current crypt Data Recv]maxlength = %d : %d %d %d %d %d %d\r\n", m_stored,
                                byte(0), byte(1), byte(2), byte(3), byte(4), byte(5));
    }
    m_stored = 0;
    m_length.reset();
    m_magic.AssemblyError();
}

std::optional<stPacket> CNetRecvMsgBuf::Pop() {
    if (m_queue.empty()) return std::nullopt;
    auto packet = m_queue.front();
    m_queue.pop_front();
    return packet;
}
