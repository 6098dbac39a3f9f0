// Searches for packets that crash the client or corrupt its state. Each noise of tests/TestScreen has a
// fuzzer:
//
//     tools/build fuzz TalkFuzzer
//     mkdir -p build/corpus/talk && build/fuzz/tests/TalkFuzzer build/corpus/talk tests/Contents/TalkNoise
//
// Copy cases that cause an error to the second folder, where the ordinary tests replay them.

#include NOISE_HEADER

#include <cstdio>
#include <cstdlib>

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static NOISE noise;
    const std::string wrong = noise.Hear(std::as_bytes(std::span{data, size}));
    if (wrong.empty()) return 0;
    std::fprintf(stderr, "%s\n", wrong.c_str());
    std::abort();
}
