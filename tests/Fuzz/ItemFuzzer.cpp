// Looks for packets about items that harm the client or leave the hero with nonsense:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target ItemFuzzer
//     mkdir -p build/corpus/items && build/fuzz/tests/ItemFuzzer build/corpus/items tests/Contents/ItemNoise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/ItemNoise.h"

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static ItemNoise noise;
    const std::string wrong = noise.Hear(std::as_bytes(std::span{data, size}));
    if (wrong.empty()) return 0;
    std::puts(wrong.c_str());
    std::abort();
}
