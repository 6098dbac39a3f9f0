#pragma once
// Plays any bytes to the client as if a server had sent them, and reads every packet that comes of it in
// every way. False when the packets depend on how the stream was cut into pieces.
//
// The first byte picks server and cipher, the next four are the key, and the sixth is the size of the pieces.

#include <cstddef>
#include <span>

bool HearNoise(std::span<const std::byte> input);
