// Passes damaged files to a reader until one causes an error:
//
//     cmake --preset fuzz && cmake --build build/fuzz --target FileFuzzer
//     build/fuzz/tests/FileFuzzer build/corpus/load_data tests/Data/Damaged/load_data
//
// The folder's name selects the reader. New cases are written to the first folder. Minimise those that cause
// an error with -minimize_crash=1, and copy them to the second folder, where the ordinary tests replay them.

#include "TestWorld/FileReaders.h"
#include "TestWorld/TestFolder.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>

namespace {

const FileReader* reader;

} // namespace

extern "C" int LLVMFuzzerInitialize(int* count, char*** arguments) {
    for (int i = 1; i < *count; ++i) {
        auto name = std::filesystem::path{(*arguments)[i]}.filename().string();
        for (auto& candidate : FileReaders())
            if (candidate.name == name) reader = &candidate;
    }
    if (reader) return 0;
    std::fputs("Name a folder after one of these readers:\n", stderr);
    for (auto& candidate : FileReaders()) std::fprintf(stderr, "  %s\n", std::string{candidate.name}.c_str());
    std::exit(1);
}

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
    static TestFolder test;
    test.log.lines.clear();
    test.errors.files.clear();
    test.Write(reader->file, ByteWriter{}.bytes(std::as_bytes(std::span{data, size})));
    for (auto depth : {PixelDepth::Rgb565, PixelDepth::Rgb888})
        reader->read({test.folder, depth}, reader->file);
    return 0;
}
