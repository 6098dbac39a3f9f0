#pragma once
// How a server of the test world puts packets on the wire and takes them off it. Framing and cipher are
// written here a second time, from the server's side, so that a mistake of the client's can't hide.

#include "Network/CEncryptPacket.h"
#include "Network/PacketWriter.h"

#include <optional>
#include <string>
#include <string_view>

class ServerWire {
public:
    explicit ServerWire(NetType type, const CryptTables& tables = CryptTables::Default())
        : m_type{type}, m_tables{&tables} {}

    // The four key bytes that the client was just told. Its next packet comes enciphered; from then on so
    // does what the server says.
    void SetKey(CryptKey key);

    std::string Encode(const PacketWriter& packet);
    // Bytes between two packets travel as they are, but the cipher counts them.
    std::string Noise(std::string_view bytes) {
        m_out.steps += static_cast<unsigned>(bytes.size());
        return std::string{bytes};
    }

    void Feed(std::string_view bytes) { m_arrived += bytes; }
    std::optional<stPacket> Next();
    bool broken() const { return m_broken; } // the client sent what can't be a packet

private:
    // Where one direction is in its row of a table.
    struct Walk {
        const std::uint8_t* row;
        unsigned steps;
    };

    std::string Masked(std::string bytes, Walk& walk) const;

    NetType m_type;
    const CryptTables* m_tables;
    std::uint8_t m_key = 0;
    bool m_hasKey = false;
    bool m_hearsCipher = false;
    bool m_speaksCipher = false;
    Walk m_in{};
    Walk m_out{};
    std::string m_arrived;
    bool m_broken = false;
};
