#pragma once
// Reads little-endian values from bytes of a file or a packet. Past the end it returns zeros and remembers
// the failure: read what belongs together, then check once whether it was all there.
//
//     ByteReader in{bytes};
//     auto count = in.u32();
//     if (!in.fits(count, 12)) ...        // more entries than bytes left can hold
//     auto name = in.text(24);            // a field of 24 bytes, ended early by a zero
//     if (in.failed()) ...

#include <algorithm>
#include <bit>
#include <cstdint>
#include <cstring>
#include <span>
#include <string>
#include <string_view>

static_assert(std::endian::native == std::endian::little);

class ByteReader {
public:
    explicit ByteReader(std::span<const std::byte> bytes) : m_bytes{bytes} {}
    explicit ByteReader(std::string_view bytes) : m_bytes{std::as_bytes(std::span{bytes})} {}

    std::uint8_t u8() { return value<std::uint8_t>(); }
    std::uint16_t u16() { return value<std::uint16_t>(); }
    std::uint32_t u32() { return value<std::uint32_t>(); }
    std::uint64_t u64() { return value<std::uint64_t>(); }
    std::int8_t i8() { return value<std::int8_t>(); }
    std::int16_t i16() { return value<std::int16_t>(); }
    std::int32_t i32() { return value<std::int32_t>(); }
    std::int64_t i64() { return value<std::int64_t>(); }

    template <typename T>
    T value() {
        static_assert(std::is_arithmetic_v<T>);
        T v{};
        if (auto from = take(sizeof(T)); !from.empty()) std::memcpy(&v, from.data(), sizeof(T));
        return v;
    }

    // The next n bytes, or nothing when fewer are left.
    std::span<const std::byte> bytes(std::size_t n) { return take(n); }

    // The next n bytes, or the rest when fewer are left; that counts as a failure, too.
    std::span<const std::byte> upTo(std::uint64_t n) {
        m_failed |= n > left();
        return take(std::min<std::uint64_t>(n, left()));
    }

    // A field of n bytes that holds a text up to its first zero.
    std::string text(std::size_t n) {
        auto field = take(n);
        std::string_view all{reinterpret_cast<const char*>(field.data()), field.size()};
        return std::string{all.substr(0, all.find('\0'))};
    }

    // A text behind its own length byte.
    std::string shortText() { return text(u8()); }

    void skip(std::size_t n) { take(n); }

    std::size_t left() const { return m_bytes.size() - m_position; }
    bool atEnd() const { return left() == 0; }
    bool fits(std::uint64_t count, std::size_t size) const { return size == 0 || count <= left() / size; }
    bool failed() const { return m_failed; }

private:
    std::span<const std::byte> take(std::size_t n) {
        if (n > left()) {
            m_failed = true;
            m_position = m_bytes.size();
            return {};
        }
        auto part = m_bytes.subspan(m_position, n);
        m_position += n;
        return part;
    }

    std::span<const std::byte> m_bytes;
    std::size_t m_position = 0;
    bool m_failed = false;
};
