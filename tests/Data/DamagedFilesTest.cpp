#include "TestWorld/FileReaders.h"
#include "TestWorld/TestFolder.h"

#include <gtest/gtest.h>

namespace {

// Files that the fuzzer has found, and valid files that are truncated or changed. A reader may refuse them,
// and the sanitizers make sure that nothing worse happens.
TEST(DamagedFilesTest, DoNoHarm) {
    std::filesystem::path cases = "Damaged";
    if (!exists(cases)) cases = "tests/Data/Damaged"; // the test was started by hand
    TestFolder test;
    for (auto& reader : FileReaders()) {
        auto read = [&](std::span<const std::byte> bytes) {
            test.Write(reader.file, ByteWriter{}.bytes(bytes));
            for (auto depth : {PixelDepth::Rgb555, PixelDepth::Rgb565, PixelDepth::Rgb888})
                reader.read({test.folder, depth}, reader.file);
        };
        int files = 0;
        for (auto& entry : std::filesystem::directory_iterator{cases / reader.name}) {
            ++files;
            auto bytes = ReadWholeFile(entry.path());
            ASSERT_TRUE(bytes);
            read(*bytes);
            for (std::size_t size = 0; size < std::min<std::size_t>(bytes->size(), 300); ++size)
                read(std::span{*bytes}.first(size));
        }
        EXPECT_GT(files, 0) << reader.name;
    }
}

} // namespace
