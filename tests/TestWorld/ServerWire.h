#pragma once
// Frames and encrypts packets on the server's side. This repeats the client's code on purpose, so that an
// error there is noticed.

#include "Network/CEncryptPacket.h"
#include "Network/PacketWriter.h"

#include <optional>
#include <string>
#include <string_view>

class ServerWire {
public:
    explicit ServerWire(NetType type, const CryptTables& tables = CryptTables::Default())
        : m_type{type}, m_tables{&tables} {}

    // Sets the four bytes of the key that the client was just told. The client encrypts from its next packet
    // on, and after that the server does, too.
    void SetKey(CryptKey key);

    std::string Encode(const PacketWriter& packet);
    // Bytes between packets aren't encrypted, but they move the position in the table.
    std::string Noise(std::string_view bytes) {
        m_out.steps += static_cast<unsigned>(bytes.size());
        return std::string{bytes};
    }

    void Feed(std::string_view bytes) { m_arrived += bytes; }
    std::optional<stPacket> Next();
    bool broken() const { return m_broken; } // the client has sent something that can't be a packet

private:
    // The position in a table's row, for one direction.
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
