#pragma once
// The simple cipher of a connection. The server chooses the key; until then every new connection is
// unencrypted.

#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

// The substitution tables that the client shares with its game servers.
struct CryptTables {
    using Table = std::array<std::array<std::uint8_t, 256>, 10>;
    Table SendCryptTable;
    Table RecvCryptTable;

    static const CryptTables& Default();
    // Reads a file of 2 x 2560 bytes: first the table for sending, then the one for receiving.
    static std::optional<CryptTables> Read(std::span<const std::byte> file);
};

// The kind of server, which decides how packets are framed and encrypted.
enum class NetType { Login = 0, Game = 1 };

// How received packets are encrypted. No server uses EM_BRFW.
enum class EncryptMode : std::uint8_t { EM_NONE, EM_XOR, EM_BRFW, EM_TABLE, EM_TABLE_EX };

// Four bytes, chosen by the server.
using CryptKey = std::array<std::uint8_t, 4>;

class CEncryptPacket {
public:
    explicit CEncryptPacket(const CryptTables& tables) : m_tables{&tables} {}

    void SetEncrypt(CryptKey key, EncryptMode mode);
    EncryptMode mode() const { return m_EncryptMode; }

    // Encrypts a whole packet in place.
    void Encrypt(std::span<std::byte> packet, NetType type);
    // Decrypts some bytes of a packet in place; `index` is the position of the first one in the packet.
    void Decrypt(std::span<std::byte> bytes, std::size_t index);
    // The bytes between packets aren't encrypted, but they move the position in the table.
    void Skip(std::size_t bytes) { rv_Pos_crypt_Table += static_cast<std::uint8_t>(bytes); }

private:
    const CryptTables* m_tables;
    EncryptMode m_EncryptMode = EncryptMode::EM_NONE;
    std::uint8_t m_EncryptKey = 0; // 0: packets are sent unencrypted
    // The selected row of each table, and the position in it, which runs on from packet to packet.
    std::uint8_t sn_Sel_crypt_Table = 0;
    std::uint8_t sn_Pos_crypt_Table = 0;
    std::uint8_t rv_Sel_crypt_Table = 0;
    std::uint8_t rv_Pos_crypt_Table = 0;
};
