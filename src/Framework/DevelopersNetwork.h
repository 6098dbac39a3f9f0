#pragma once
// The makers of the game have tools that open only on their own network.

#include "Platform/System.h"

#include <optional>
#include <span>
#include <string_view>

std::optional<NetworkAddress> ReadAddress(std::string_view text); // "10.20.0.1"

// The first two numbers of an address name the network.
bool IsInHouseNetwork(std::span<const NetworkAddress> own, std::string_view theirs);
