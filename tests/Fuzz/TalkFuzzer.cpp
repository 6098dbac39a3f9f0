// Looks for packets about people and their shops that harm the client or promise the player too much:
//
//     tools/build fuzz TalkFuzzer
//     mkdir -p build/corpus/talk && build/fuzz/tests/TalkFuzzer build/corpus/talk tests/Contents/TalkNoise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/TalkNoise.h"

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static TalkNoise noise;
    const std::string wrong = noise.Hear(std::as_bytes(std::span{data, size}));
    if (wrong.empty()) return 0;
    std::puts(wrong.c_str());
    std::abort();
}
