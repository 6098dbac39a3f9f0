#pragma once
// Reads a received packet field by field. Past its end every field is zero, so a handler reads what it needs
// and only checks the values.
//
//     void RecvServerList(PacketReader in) {
//         for (auto entry : in.entries(in.u8(), 5)) m_servers.push_back({entry.u32(), entry.u8()});
//     }
//
// Read into variables or between braces, as here. Between the brackets of a call, or on both sides of an
// operator, C++ doesn't say which field is read first; tests/Network/ReadingOrderTest.cpp looks for that.

#include "Network/Packet.h"
#include "Support/TextCode.h"

#include <limits>
#include <string_view>

class PacketReader {
public:
    explicit PacketReader(const stPacket& packet)
        : m_bytes{packet.bytes()},
          m_position{std::min(PacketHeaderSize, m_bytes.size())}, m_key{packet.key()} {}

    int main() const { return m_key.main; }
    int sub() const { return m_key.sub; }
    std::size_t length() const { return m_bytes.size(); } // length of the whole packet
    std::size_t left() const { return m_bytes.size() - m_position; }

    std::uint8_t u8() { return value<std::uint8_t>(); }
    std::uint16_t u16() { return value<std::uint16_t>(); }
    std::uint32_t u32() { return value<std::uint32_t>(); }
    std::uint64_t u64() { return value<std::uint64_t>(); }
    std::int8_t i8() { return value<std::int8_t>(); }
    std::int16_t i16() { return value<std::int16_t>(); }
    std::int32_t i32() { return value<std::int32_t>(); }
    std::int64_t i64() { return value<std::int64_t>(); }

    // A text in a field of n bytes; a zero ends it early.
    std::string text(std::size_t n) { return std::string{upToZero(bytes(n))}; }
    // Names have 12 bytes.
    std::string name() { return text(12); }
    // The text at the end of the packet. One that is too long is cut between two characters.
    std::string rest(std::size_t max = MAX_RECVPACKET_LENGTH) {
        return std::string{CutText(upToZero(bytes(left())), max)};
    }

    // The next n bytes, or the rest when fewer are left.
    std::span<const std::byte> bytes(std::size_t n) {
        auto part = m_bytes.subspan(m_position, std::min(n, left()));
        m_position += part.size();
        return part;
    }

    PacketReader& skip(std::size_t n) {
        bytes(n);
        return *this;
    }
    // Continues at an offset from the packet's first byte; the body begins at offset 6.
    PacketReader& at(std::size_t offset) {
        m_position = std::min(offset, m_bytes.size());
        return *this;
    }

    // A list of entries of equal size. Each entry is a PacketReader whose offsets begin at 0. When the packet
    // holds fewer entries than `count`, the list is shorter.
    auto entries(int count, std::size_t size) & {
        struct Entries {
            PacketReader& in;
            int left;
            std::size_t size;

            Entries begin() const { return *this; }
            std::nullptr_t end() const { return nullptr; }
            bool operator!=(std::nullptr_t) const { return left > 0 && in.left() >= size; }
            PacketReader operator*() const { return {in.bytes(size), in.m_key}; }
            void operator++() { --left; }
        };
        return Entries{*this, count, size};
    }
    // The same for a list that has no count and ends with the packet.
    auto entries(std::size_t size) & { return entries(std::numeric_limits<int>::max(), size); }

private:
    PacketReader(std::span<const std::byte> bytes, CPacketKey key) : m_bytes{bytes}, m_key{key} {}

    static std::string_view upToZero(std::span<const std::byte> field) {
        std::string_view all{reinterpret_cast<const char*>(field.data()), field.size()};
        return all.substr(0, all.find('\0'));
    }

    template <typename T>
    T value() {
        T v{};
        auto from = bytes(sizeof v);
        std::copy(from.begin(), from.end(), std::as_writable_bytes(std::span{&v, 1}).begin());
        return v;
    }

    std::span<const std::byte> m_bytes;
    std::size_t m_position = 0;
    CPacketKey m_key;
};
