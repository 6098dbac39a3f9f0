/*
 * Encrypts and decrypts packets in place by XOR, with either a one-byte key mixed with the byte's
 * position or a row of a 256-byte table. SetEncrypt derives the key, the rows and the start
 * positions from the server's four bytes. The table positions then advance with the data, so bytes
 * must be passed in stream order and just once.
 */
#include "Network/CEncryptPacket.h"

#include <cstring>

static CryptTables MakeDefaultTables() {
    CryptTables tables;
    std::uint32_t state = 1;
    for (auto* table : {&tables.SendCryptTable, &tables.RecvCryptTable})
        for (auto& row : *table)
            for (auto& byte : row) {
                state = state * 1664525 + 1013904223;
                byte = static_cast<std::uint8_t>(state >> 24);
            }
    return tables;
}

const CryptTables& CryptTables::Default() {
    static const CryptTables tables = MakeDefaultTables();
    return tables;
}

std::optional<CryptTables> CryptTables::Read(std::span<const std::byte> file) {
    CryptTables tables;
    if (file.size() != sizeof tables) return std::nullopt;
    std::memcpy(&tables, file.data(), sizeof tables);
    return tables;
}

void CEncryptPacket::SetEncrypt(CryptKey key, EncryptMode mode) {
    auto [a, b, c, d] = key;
    m_EncryptKey = a ^ b ^ c ^ d;
    m_EncryptMode = mode == EncryptMode::EM_NONE ? EncryptMode::EM_XOR : mode;
    if (m_EncryptMode == EncryptMode::EM_XOR) return;
    // The low four bits give 0 to 15, and the remainder brings them into the 10 rows: 0x1C gives
    // 12, then row 2.
    rv_Sel_crypt_Table = (a & 15) % 10;
    rv_Pos_crypt_Table = b;
    sn_Sel_crypt_Table = (c & 15) % 10;
    sn_Pos_crypt_Table = d;
}

// The mask counts down from 255 and starts again after 256 bytes: key 0x12 gives 0xED at index 0
// and 0xEC at index 1.
static void ApplyKey(std::span<std::byte> bytes, std::size_t index, std::uint8_t key) {
    for (auto& byte : bytes) byte ^= std::byte(key ^ (255 - index++ % 256));
}

// The 8-bit `position` wraps from 255 to 0, which keeps it inside the row.
static void ApplyRow(std::span<std::byte> bytes, const std::array<std::uint8_t, 256>& row,
                     std::uint8_t& position) {
    for (auto& byte : bytes) byte ^= std::byte(row[position++]);
}

void CEncryptPacket::Encrypt(std::span<std::byte> packet, NetType type) {
    if (m_EncryptKey == 0) return;
    if (type == NetType::Login)
        ApplyKey(packet, 0, m_EncryptKey);
    else
        ApplyRow(packet, m_tables->SendCryptTable[sn_Sel_crypt_Table], sn_Pos_crypt_Table);
}

void CEncryptPacket::Decrypt(std::span<std::byte> bytes, std::size_t index) {
    switch (m_EncryptMode) {
    case EncryptMode::EM_NONE:
    case EncryptMode::EM_BRFW:
        break;
    case EncryptMode::EM_XOR:
        ApplyKey(bytes, index, m_EncryptKey);
        break;
    case EncryptMode::EM_TABLE_EX: // the four bytes of the length aren't encrypted
        // Of five bytes at index 0, only the last is decrypted and moves the position.
        if (index < 4) bytes = bytes.subspan(std::min(4 - index, bytes.size()));
        [[fallthrough]];
    case EncryptMode::EM_TABLE:
        ApplyRow(bytes, m_tables->RecvCryptTable[rv_Sel_crypt_Table], rv_Pos_crypt_Table);
        break;
    }
}
