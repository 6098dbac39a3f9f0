#pragma once
// Checks whether a file was signed by the developers of the game (Ed25519).

#include <cstddef>
#include <span>
#include <string_view>

bool IsSigned(std::span<const std::byte> file, std::span<const std::byte> signature,
              std::string_view publicKeyHex);
