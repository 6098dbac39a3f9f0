/*
 * Appends values, texts and raw bytes to one growing buffer, which can be looked at through data
 * or moved out with take.
 */
#pragma once
// Builds little-endian records for files; the counterpart of ByteReader. Calls chain:
//
//     ByteWriter out;
//     out.u32(count).text("Wolf", 24).u8(0);

#include <algorithm>
#include <cstdint>
#include <cstring>
#include <span>
#include <string_view>
#include <vector>

class ByteWriter {
public:
    // The integer writers accept wide types and keep only the low bits: u8(300) stores 44.
    ByteWriter& u8(std::uint64_t v) { return value(static_cast<std::uint8_t>(v)); }
    ByteWriter& u16(std::uint64_t v) { return value(static_cast<std::uint16_t>(v)); }
    ByteWriter& u32(std::uint64_t v) { return value(static_cast<std::uint32_t>(v)); }
    ByteWriter& u64(std::uint64_t v) { return value(v); }
    ByteWriter& i16(std::int64_t v) { return value(static_cast<std::int16_t>(v)); }
    ByteWriter& i32(std::int64_t v) { return value(static_cast<std::int32_t>(v)); }
    ByteWriter& f32(float v) { return value(v); }

    template <typename T>
    ByteWriter& value(T v) {
        static_assert(std::is_arithmetic_v<T>);
        auto at = m_bytes.size();
        // The buffer grows first, then the value is copied in bytewise, because its place needn't
        // be aligned for T.
        m_bytes.resize(at + sizeof(T));
        std::memcpy(m_bytes.data() + at, &v, sizeof(T));
        return *this;
    }

    ByteWriter& bytes(std::span<const std::byte> from) {
        auto at = m_bytes.size();
        // Growing may move the buffer, so the source must not be a part of it.
        m_bytes.resize(at + from.size());
        std::ranges::copy(from, m_bytes.begin() + static_cast<std::ptrdiff_t>(at));
        return *this;
    }
    ByteWriter& bytes(std::string_view from) { return bytes(std::as_bytes(std::span{from})); }

    // A field of n bytes, cut or filled with zeros.
    ByteWriter& text(std::string_view from, std::size_t n) {
        // A text of n bytes or more fills the field and leaves no closing zero: "Wolf" in 3 bytes
        // becomes "Wol".
        from = from.substr(0, n);
        return bytes(from).zeros(n - from.size());
    }

    // A text behind its own length byte.
    ByteWriter& shortText(std::string_view from) {
        // The length must fit into one byte, so anything after 255 bytes is cut off.
        from = from.substr(0, 255);
        return u8(from.size()).bytes(from);
    }

    ByteWriter& zeros(std::size_t n) {
        m_bytes.resize(m_bytes.size() + n);
        return *this;
    }

    std::size_t size() const { return m_bytes.size(); }
    const std::vector<std::byte>& data() const { return m_bytes; }
    std::vector<std::byte> take() { return std::move(m_bytes); }

private:
    std::vector<std::byte> m_bytes;
};
