/*
 * Encodes a picture as a PNG file with 8 bits for each of red, green and blue. `WritePng` brings
 * all pixels to that form, compresses them with zlib and packs header, pixels and end into chunks,
 * to which `AppendChunk` adds length and checksum.
 */
#include "TestWorld/Png.h"

#include "Platform/FileSystem.h"
#include "Support/ByteWriter.h"

#include <zlib.h>

#include <array>
#include <string_view>

namespace {

// PNG files have big-endian numbers.
std::array<std::byte, 4> Reversed(std::size_t number) {
    // The highest byte comes first: 800 is 0x320 and becomes 00 00 03 20.
    return {std::byte(number >> 24), std::byte(number >> 16), std::byte(number >> 8), std::byte(number)};
}

// The checksum covers name and content, but the length counts the content alone.
void AppendChunk(ByteWriter& out, std::string_view name, const ByteWriter& content) {
    ByteWriter named;
    named.bytes(name).bytes(content.data());
    auto sum = crc32(0, reinterpret_cast<const Bytef*>(named.data().data()), static_cast<uInt>(named.size()));
    out.bytes(Reversed(content.size())).bytes(named.data()).bytes(Reversed(sum));
}

std::uint32_t Rgb(const PixelBuffer& picture, int x, int y) {
    auto at = static_cast<std::size_t>(x);
    if (picture.depth() == PixelDepth::Rgb888) return picture.row<std::uint32_t>(y)[at];
    std::uint32_t v = picture.row<std::uint16_t>(y)[at];
    // Moves red and green up by one bit to get the 565 layout, with green's lowest bit 0. White,
    // 0x7FFF, becomes 0xFFDF and below 0xF8F8F8, as the missing low bits aren't filled up.
    if (picture.depth() == PixelDepth::Rgb555) v = (v & 0x7FE0) << 1 | (v & 0x1F);
    return (v & 0xF800) << 8 | (v & 0x7E0) << 5 | (v & 0x1F) << 3;
}

} // namespace

void WritePng(const std::filesystem::path& file, const PixelBuffer& picture) {
    ByteWriter rows;
    for (int y = 0; y < picture.size().height; ++y) {
        // Each row begins with the number of its filter; 0 means that the bytes are unchanged.
        rows.u8(0);
        for (int x = 0; x < picture.size().width; ++x) {
            auto rgb = Rgb(picture, x, y);
            rows.u8(rgb >> 16).u8(rgb >> 8).u8(rgb);
        }
    }
    // First the room in `packed`, then, after `compress2`, the bytes really used. Only those go
    // into the file.
    auto size = compressBound(rows.size());
    std::vector<std::byte> packed(size);
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size,
              reinterpret_cast<const Bytef*>(rows.data().data()), rows.size(), 5);

    ByteWriter header;
    header.bytes(Reversed(static_cast<std::size_t>(picture.size().width)));
    // 8 bits for each channel, colour type 2 for RGB, then the standard compression and filter
    // methods and no interlacing.
    header.bytes(Reversed(static_cast<std::size_t>(picture.size().height))).u8(8).u8(2).zeros(3);
    ByteWriter pixels;
    pixels.bytes(std::span{packed}.first(size));

    ByteWriter out;
    out.bytes(std::string_view{"\x89PNG\r\n\x1A\n", 8});
    AppendChunk(out, "IHDR", header);
    AppendChunk(out, "IDAT", pixels);
    AppendChunk(out, "IEND", {});
    WriteWholeFile(file, out.data());
}
