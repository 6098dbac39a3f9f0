#pragma once
// Most data files begin with a byte for their kind and a title of 32 bytes. Readers skip both.

#include <cstddef>

inline constexpr std::size_t FileHeader = 33;
