// Looks for words, rooms, notes of the server and macros that harm the client:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target ChatFuzzer
//     mkdir -p build/corpus/chat && build/fuzz/tests/ChatFuzzer build/corpus/chat tests/Contents/ChatNoise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/ChatNoise.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static ChatNoise noise;
    noise.Hear(std::as_bytes(std::span{data, size}));
    return 0;
}
