// Looks for packets about fights that harm the client:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target FightFuzzer
//     mkdir -p build/corpus/fights && build/fuzz/tests/FightFuzzer build/corpus/fights tests/Play/FightNoise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/FightNoise.h"

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static FightNoise noise;
    const std::string wrong = noise.Hear(std::as_bytes(std::span{data, size}));
    if (wrong.empty()) return 0;
    std::puts(wrong.c_str());
    std::abort();
}
