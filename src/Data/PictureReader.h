#pragma once
// Turns the pictures of one file into records, whatever the file's own layout is: the caller fills in what
// the picture's header says and hands over its data.
//
//     PictureReader pictures{depth};
//     ImgRecord frame{.size = {in.u16(), in.u16()}, .kind = ...};
//     pictures.Read(frame, in.bytes(size));

#include "Data/Images.h"

#include <cstddef>
#include <memory>
#include <span>

class PictureReader {
public:
    explicit PictureReader(PixelDepth depth) : m_depth{depth} {}

    // Fills the record's pixels or its sprite, by its kind. Pixels that are missing are transparent.
    void Read(ImgRecord& record, std::span<const std::byte> data);
    // The same for frames of what is animated: their data begin with the pixels.
    void ReadFrame(ImgRecord& frame, std::span<const std::byte> data);

private:
    std::shared_ptr<PixelBuffer> Canvas(Size size, PixelDepth depth, std::size_t pixels);
    std::shared_ptr<PixelBuffer> Block(Size size, std::span<const std::byte> data);
    std::shared_ptr<PixelBuffer> Argb(Size size, std::span<const std::byte> data);

    PixelDepth m_depth;
    // A damaged header can promise any size. Together the pictures of a file may lack so many pixels; one
    // that lacks more has none at all.
    std::size_t m_mayLack = 1 << 20;
};
