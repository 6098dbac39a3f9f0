/*
 * Translates between packets and the bytes of one connection, as the server's end. On game
 * connections each direction has its own position in a cipher table, which moves with every byte,
 * so packets must be encoded in the order in which they are sent. After SetKey the client's bytes
 * are deciphered at once, but Encode begins to encrypt only when Next has returned a packet.
 */
#include "TestWorld/ServerWire.h"

#include "Support/Format.h"

#include <stdexcept>

// The lowest byte comes first: 2c 01 00 00 is 300.
static std::uint32_t ReadLength(const std::string& packet) {
    std::uint32_t length = 0;
    for (int i = 3; i >= 0; --i) length = length << 8 | std::uint8_t(packet[i]);
    return length;
}

void ServerWire::SetKey(CryptKey key) {
    // The names take the client's view, so its reading table serves for writing here. A row byte
    // of 27 gives 27 % 16 % 10 = 1.
    auto [clientReadsRow, clientReadsFrom, clientWritesRow, clientWritesFrom] = key;
    m_key = key[0] ^ key[1] ^ key[2] ^ key[3];
    m_out = {m_tables->RecvCryptTable[clientReadsRow % 16 % 10].data(), clientReadsFrom};
    m_in = {m_tables->SendCryptTable[clientWritesRow % 16 % 10].data(), clientWritesFrom};
    m_hearsCipher = m_key != 0; // with key 0 clients don't encrypt
    m_hasKey = true;
}

// XOR both encrypts and decrypts. Login packets start again at position 0 each time, while the
// walk continues from packet to packet.
std::string ServerWire::Masked(std::string bytes, Walk& walk) const {
    for (std::size_t i = 0; i < bytes.size(); ++i)
        bytes[i] ^= m_type == NetType::Login ? ~i ^ m_key : walk.row[walk.steps++ % 256];
    return bytes;
}

std::string ServerWire::Encode(const PacketWriter& packet) {
    if (packet.tooLong() || packet.packet().size() > MAX_RECVPACKET_LENGTH)
        throw std::length_error{
            Sprintf("Packet %d / %d is too long for a client", packet.key().main, packet.key().sub)};
    std::string bytes{reinterpret_cast<const char*>(packet.packet().data()), packet.packet().size()};
    if (m_type == NetType::Login) return m_speaksCipher ? Masked(bytes, m_out) : bytes;

    // The length includes the two bytes put in front: a packet of 10 bytes says 12.
    auto length = static_cast<std::uint32_t>(bytes.size() + 2);
    for (int i = 0; i < 4; ++i) bytes[i] = static_cast<char>(length >> 8 * i);
    auto magic = Noise("\x12\x34");
    return magic + (m_speaksCipher ? Masked(bytes, m_out) : bytes);
}

std::optional<stPacket> ServerWire::Next() {
    // Works on a copy, because the packet may still be incomplete. m_in moves only when a whole
    // packet is taken.
    auto ahead = m_in;
    auto deciphered = [&](std::size_t n) {
        auto bytes = m_arrived.substr(0, n);
        return m_hearsCipher ? Masked(bytes, ahead) : bytes;
    };
    if (m_arrived.size() < 6) return std::nullopt;
    auto length = ReadLength(deciphered(4));
    // Stays set, since after a wrong length nobody knows where the next packet begins.
    m_broken |= length < 6 || length > PacketWriter::Capacity;
    if (m_broken || m_arrived.size() < length) return std::nullopt;

    ahead = m_in;
    auto packet = deciphered(length);
    m_in = ahead;
    m_arrived.erase(0, length);
    m_speaksCipher |= m_hasKey; // the client has answered, so it knows the key by now
    return stPacket{std::as_bytes(std::span{packet})};
}
