#pragma once
// Turns the pictures of a file into records, whatever the file's layout. The caller fills in the picture's
// header and passes on its data.
//
//     PictureReader pictures{depth};
//     ImgRecord frame{.size = {in.u16(), in.u16()}, .kind = ...};
//     pictures.Read(frame, in.bytes(size));

#include "Data/Images.h"

#include <cstddef>
#include <memory>
#include <span>

// Whether files store pictures of this kind in 16-bit values: pixels, or the rows of a sprite.
constexpr bool Has16Bits(ImageKind kind) {
    return kind == ImageKind::Block || kind == ImageKind::Shadow || kind == ImageKind::Blended;
}

class PictureReader {
public:
    explicit PictureReader(PixelDepth depth) : m_depth{depth} {}

    // Fills the record's pixels or its sprite, depending on its kind. Missing pixels are transparent.
    void Read(ImgRecord& record, std::span<const std::byte> data);
    // The same for frames of animated objects, whose data begin with the pixels.
    void ReadFrame(ImgRecord& frame, std::span<const std::byte> data);

private:
    std::shared_ptr<PixelBuffer> Canvas(Size size, PixelDepth depth, std::size_t pixels);
    std::shared_ptr<PixelBuffer> Block(Size size, std::span<const std::byte> data);
    std::shared_ptr<PixelBuffer> Argb(Size size, std::span<const std::byte> data);

    PixelDepth m_depth;
    // A damaged header can promise any size. This many pixels may be missing in all pictures of a file
    // together; a picture that lacks more stays empty.
    std::size_t m_mayLack = 1 << 20;
};
