#pragma once
// Writes a packet to send, field by field, and computes its length. Sending is one statement:
//
//     net.game().Send(PacketWriter{140, 24}.u16(npc).u32(item).u32(count));
//
// Values are cut to their field's width, and texts between two characters. No memory is allocated.

#include "Network/Packet.h"
#include "Support/TextCode.h"

#include <string_view>

class PacketWriter {
public:
    static constexpr std::size_t Capacity = 1024;

    PacketWriter(int main, int sub) { u32(0).u8(main).u8(sub); }

    PacketWriter& u8(std::uint64_t v) { return value(static_cast<std::uint8_t>(v)); }
    PacketWriter& u16(std::uint64_t v) { return value(static_cast<std::uint16_t>(v)); }
    PacketWriter& u32(std::uint64_t v) { return value(static_cast<std::uint32_t>(v)); }
    PacketWriter& u64(std::uint64_t v) { return value(v); }

    // A text in a field of n bytes. At least one zero follows it.
    PacketWriter& text(std::string_view from, std::size_t n) { return field(CutText(from, n - 1), n); }
    // A text in a field of n bytes, all of which it can fill.
    PacketWriter& chars(std::string_view from, std::size_t n) { return field(CutText(from, n), n); }
    // Names have 12 bytes.
    PacketWriter& name(std::string_view from) { return chars(from, 12); }

    PacketWriter& bytes(std::span<const std::byte> from) {
        auto at = m_length;
        upTo(at + from.size());
        if (!m_tooLong) std::copy(from.begin(), from.end(), m_bytes.begin() + at);
        return *this;
    }

    // Writes zeros up to an offset from the packet's first byte, for a gap or a packet of fixed length.
    PacketWriter& upTo(std::size_t offset) {
        m_tooLong |= offset > Capacity;
        if (!m_tooLong && offset > m_length) {
            m_length = static_cast<std::uint32_t>(offset);
            std::memcpy(m_bytes.data(), &m_length, sizeof m_length);
        }
        return *this;
    }

    CPacketKey key() const { return {std::uint8_t(m_bytes[4]), std::uint8_t(m_bytes[5])}; }
    bool tooLong() const { return m_tooLong; } // a packet that is too long isn't sent
    std::span<const std::byte> packet() const { return {m_bytes.data(), m_length}; }

    friend bool operator==(const PacketWriter& a, const PacketWriter& b) {
        return std::ranges::equal(a.packet(), b.packet());
    }

private:
    PacketWriter& field(std::string_view from, std::size_t n) {
        auto end = m_length + n;
        return bytes(std::as_bytes(std::span{from})).upTo(end);
    }

    template <typename T>
    PacketWriter& value(T v) {
        return bytes(std::as_bytes(std::span{&v, 1}));
    }

    std::array<std::byte, Capacity> m_bytes{};
    std::uint32_t m_length = 0;
    bool m_tooLong = false;
};
