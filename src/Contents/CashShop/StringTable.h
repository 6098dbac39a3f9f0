#pragma once
// The texts of a resource library, by their numbers. Only its bytes are read: nothing of it ever runs.

#include <cstddef>
#include <map>
#include <span>
#include <string>

std::map<int, std::string> ReadStringTable(std::span<const std::byte> library); // empty when it has none
