#pragma once
// Whether a file is what the makers of the game have signed (Ed25519).

#include <cstddef>
#include <span>
#include <string_view>

bool IsSigned(std::span<const std::byte> file, std::span<const std::byte> signature,
              std::string_view publicKeyHex);
