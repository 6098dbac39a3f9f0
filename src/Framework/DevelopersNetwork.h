#pragma once
// Recognises the network of the game's developers. Some tools only work there.

#include "Platform/System.h"

#include <optional>
#include <span>
#include <string_view>

std::optional<NetworkAddress> ReadAddress(std::string_view text); // "10.20.0.1"

// Two addresses are in the same network when their first two numbers are equal.
bool IsInHouseNetwork(std::span<const NetworkAddress> own, std::string_view theirs);
