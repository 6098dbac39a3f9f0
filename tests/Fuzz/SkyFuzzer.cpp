// Looks for files of effects and maps, and for packets about effects, marks and the weather, that harm the
// client:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target SkyFuzzer
//     mkdir -p build/corpus/sky && build/fuzz/tests/SkyFuzzer build/corpus/sky tests/Play/Sky/Noise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/SkyNoise.h"

#include <cstdint>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static SkyNoise noise;
    noise.Hear(std::as_bytes(std::span{data, size}));
    return 0;
}
