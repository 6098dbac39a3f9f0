// Searches for a stream of bytes that causes an error in the client's connections:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target StreamFuzzer
//     mkdir -p build/corpus && build/fuzz/tests/StreamFuzzer build/corpus tests/Network/Streams
//
// Copy cases that cause an error to the second folder, where the ordinary tests replay them.

#include "TestWorld/ServerNoise.h"

#include <cstdint>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    if (!HearNoise(std::as_bytes(std::span{data, size}))) std::abort();
    return 0;
}
