// Looks for packets about skills that harm the client or leave the hero with nonsense:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target SkillFuzzer
//     mkdir -p build/corpus/skills && build/fuzz/tests/SkillFuzzer build/corpus/skills tests/Contents/SkillNoise
//
// Cases that did harm belong into the second folder, where the ordinary tests replay them.

#include "TestScreen/SkillNoise.h"

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static SkillNoise noise;
    const std::string wrong = noise.Hear(std::as_bytes(std::span{data, size}));
    if (wrong.empty()) return 0;
    std::puts(wrong.c_str());
    std::abort();
}
