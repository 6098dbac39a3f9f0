/*
 * Starts a scene file with its header and group count, then appends each layer as a name, a
 * placement and zlib-compressed pixels.
 */
#include "Data/SceneFile.h"

#include <stdexcept>
#include <zlib.h>

ByteWriter SceneHeader(std::size_t groups) {
    ByteWriter out;
    out.u8('U').text("Orvex LoadingScene Data", 32).u32(groups);
    return out;
}

void AppendSceneLayer(ByteWriter& out, std::string_view name, Size size, Point at,
                      std::span<const std::byte> pixels) {
    auto packedSize = compressBound(pixels.size());
    std::vector<std::byte> packed(packedSize);
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &packedSize,
                  reinterpret_cast<const Bytef*>(pixels.data()), pixels.size(), 1) != Z_OK)
        throw std::runtime_error{"A picture can't be packed"};
    constexpr std::size_t longestName = 255;
    out.text(name.substr(0, longestName), longestName + 1).u8(0);
    out.i16(size.width).i16(size.height).i16(at.x).i16(at.y).u8(2);
    // The first length covers the four bytes of the unpacked size as well as the packed data: 100
    // packed bytes give 104.
    out.u32(4 + packedSize).u32(pixels.size()).bytes(std::span{packed}.first(packedSize));
}
