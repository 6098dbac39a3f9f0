#pragma once
// Sends any bytes to the client like a server would, and reads every resulting packet in all ways. False when
// the packets depend on how the stream was cut into pieces.
//
// The first byte picks server and cipher, the next four are the key, and the sixth is the size of the pieces.

#include <cstddef>
#include <span>

bool HearNoise(std::span<const std::byte> input);
