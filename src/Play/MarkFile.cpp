#include "Play/MarkFile.h"

#include "Platform/Bitmap.h"
#include "Platform/FileSystem.h"
#include "Support/ByteReader.h"

namespace {

// The header can promise any size, and memory would be allocated for all of it.
bool IsTooLarge(std::span<const std::byte> file) {
    constexpr std::size_t header = 14;
    constexpr std::uint32_t oldest = 12; // this old header has 16-bit numbers
    constexpr std::int64_t largest = 4096;
    ByteReader in{file};
    in.skip(header);
    const bool old = in.u32() == oldest;
    const std::int64_t width = old ? in.u16() : in.i32();
    const std::int64_t height = old ? in.u16() : in.i32();
    return std::abs(width) > largest || std::abs(height) > largest;
}

// The pixels that make up one pixel of the mark. For a large picture a sample of them is enough.
struct Samples {
    int from, to, step;

    Samples(int number, int size, int whole) {
        constexpr int enough = 16;
        from = static_cast<int>(std::int64_t{number} * size / whole);
        to = std::max(from + 1, static_cast<int>((std::int64_t{number} + 1) * size / whole));
        step = std::max(1, (to - from) / enough);
    }
};

// The average colour, in the format of the game's files.
std::uint16_t Mean(const PixelBuffer& picture, Size mark, int column, int row) {
    const Samples across{column, picture.size().width, mark.width};
    const Samples down{row, picture.size().height, mark.height};
    std::uint32_t count = 0, red = 0, green = 0, blue = 0;
    for (int y = down.from; y < down.to; y += down.step)
        for (int x = across.from; x < across.to; x += across.step, ++count) {
            const auto pixel = picture.row<std::uint32_t>(y)[static_cast<std::size_t>(x)];
            red += pixel >> 16 & 0xFF;
            green += pixel >> 8 & 0xFF;
            blue += pixel & 0xFF;
        }
    return static_cast<std::uint16_t>(red / count >> 3 << 11 | green / count >> 3 << 6 | blue / count >> 3);
}

} // namespace

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file, Size mark) {
    const auto picture = IsTooLarge(file) ? std::nullopt : ReadBitmap(file);
    if (!picture) return {};
    MarkPixels pixels;
    for (int row = 0; row < mark.height; ++row)
        for (int column = 0; column < mark.width; ++column)
            pixels.push_back(Mean(*picture, mark, column, row));
    return pixels;
}

std::optional<MarkPixels> LoadMark(const std::filesystem::path& file, Size mark) {
    constexpr std::uintmax_t largest = 64 << 20;
    std::error_code error;
    if (!std::filesystem::is_regular_file(file, error) || std::filesystem::file_size(file, error) > largest)
        return {};
    const auto content = ReadWholeFile(file);
    return content ? ReadMark(*content, mark) : std::nullopt;
}
