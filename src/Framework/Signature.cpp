/*
 * Decodes the public key from hexadecimal digits and lets nettle verify the signature over the
 * whole file.
 */
#include "Framework/Signature.h"

#include <array>
#include <charconv>
#include <cstdint>
#include <nettle/eddsa.h>

bool IsSigned(std::span<const std::byte> file, std::span<const std::byte> signature,
              std::string_view publicKeyHex) {
    std::array<std::uint8_t, ED25519_KEY_SIZE> key{};
    // The verification takes no lengths for these two and reads 32 and 64 bytes, so other sizes
    // must be refused first.
    if (publicKeyHex.size() != 2 * key.size() || signature.size() != ED25519_SIGNATURE_SIZE) return false;
    for (std::size_t i = 0; i < key.size(); ++i) {
        const char* digits = publicKeyHex.data() + 2 * i;
        // Both characters must be digits: "7g" stops after one and is refused.
        if (std::from_chars(digits, digits + 2, key[i], 16).ptr != digits + 2) return false;
    }
    return ed25519_sha512_verify(key.data(), file.size(), reinterpret_cast<const std::uint8_t*>(file.data()),
                                 reinterpret_cast<const std::uint8_t*>(signature.data())) == 1;
}
