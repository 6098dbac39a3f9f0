#pragma once
// A packet has four bytes of length, a main and a sub command, and a body. PacketWriter writes packets and
// PacketReader reads them; here is only what both need.

#include <algorithm>
#include <array>
#include <compare>
#include <cstddef>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>

// Identifies a packet's type. Sorted by main command, then by sub command.
struct CPacketKey {
    std::uint8_t main = 0;
    std::uint8_t sub = 0;

    friend constexpr auto operator<=>(CPacketKey, CPacketKey) = default;
    std::string ToString() const;
};

inline constexpr std::size_t PacketHeaderSize = 6;
inline constexpr std::size_t MAX_RECVPACKET_LENGTH = 512;

// A received packet. Bytes that the server didn't send are zero.
class stPacket {
public:
    static constexpr std::size_t Capacity = PacketHeaderSize + MAX_RECVPACKET_LENGTH;

    stPacket() = default;
    explicit stPacket(std::span<const std::byte> packet) {
        std::memcpy(m_bytes.data(), packet.data(), std::min(packet.size(), Capacity));
    }

    // The length that the packet itself states, with its header.
    std::uint32_t len() const {
        std::uint32_t value;
        std::memcpy(&value, m_bytes.data(), sizeof value);
        return value;
    }
    CPacketKey key() const { return {std::uint8_t(m_bytes[4]), std::uint8_t(m_bytes[5])}; }

    std::span<const std::byte> bytes() const {
        return {m_bytes.data(), std::min<std::size_t>(len(), Capacity)};
    }
    std::span<const std::byte, Capacity> buffer() const { return m_bytes; }

private:
    std::array<std::byte, Capacity> m_bytes{};
};
