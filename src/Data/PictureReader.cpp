/*
 * Converts the data of one picture from its file format into pixels or a sprite, as the record's
 * kind demands. Read and ReadFrame choose the conversion; Block and Argb get their buffer from
 * Canvas, which limits how many pixels may be missing. That allowance is shared by all pictures of
 * one reader, so a reader should serve a single file.
 */
#include "Data/PictureReader.h"

#include "Data/PixelFormat.h"

#include <algorithm>

// A kind without a case sets neither pixels nor sprite, so a new record with an unknown value from
// a file stays empty.
void PictureReader::Read(ImgRecord& record, std::span<const std::byte> data) {
    using Marks = Sprite::Marks;
    switch (record.kind) {
    case ImageKind::Block:
        record.pixels = Block(record.size, data);
        break;
    case ImageKind::Argb:
    case ImageKind::Texture:
        record.pixels = Argb(record.size, data);
        break;
    case ImageKind::Shadow:
        record.sprite = std::make_shared<Sprite>(Sprite::WithHeader(Marks::Shadow, m_depth, data));
        break;
    case ImageKind::Blended:
        record.sprite = std::make_shared<Sprite>(record.size, Point{}, Marks::Blended, m_depth, data);
        break;
    case ImageKind::BlendedPlaced:
        record.sprite = std::make_shared<Sprite>(record.size, record.offset, Marks::Blended, m_depth, data);
        break;
    }
}

// Unlike in Read, both sprite kinds take their size and position from the frame. Other kinds than
// these three stay empty.
void PictureReader::ReadFrame(ImgRecord& frame, std::span<const std::byte> data) {
    const auto sprite = [&](Sprite::Marks marks) {
        frame.sprite = std::make_shared<Sprite>(frame.size, frame.offset, marks, m_depth, data);
    };
    if (data.empty()) return;
    if (frame.kind == ImageKind::Block) Read(frame, data);
    if (frame.kind == ImageKind::Shadow) sprite(Sprite::Marks::Shadow);
    if (frame.kind == ImageKind::Blended) sprite(Sprite::Marks::Blended);
}

std::shared_ptr<PixelBuffer> PictureReader::Canvas(Size size, PixelDepth depth, std::size_t pixels) {
    auto wanted = static_cast<std::size_t>(size.width) * size.height;
    // Taking the smaller number keeps the subtraction from wrapping when there is too much data. A
    // picture of 10 x 10 with 90 pixels uses up 10 of the allowance; a refused one uses nothing.
    auto missing = wanted - std::min(wanted, pixels);
    if (wanted == 0 || missing > m_mayLack) return nullptr;
    m_mayLack -= missing;
    return std::make_shared<PixelBuffer>(size, depth);
}

namespace {

template <typename Pixel>
void FillBlock(PixelBuffer& canvas, std::span<const std::byte> data) {
    auto count = static_cast<std::size_t>(canvas.size().width) * canvas.size().height;
    // Only whole pixels count: 5 bytes give 2. The rest of the canvas gets the key colour and so
    // is transparent.
    auto present = std::min(count, data.size() / 2);
    auto* to = canvas.pixels<Pixel>();
    ToScreen(data.first(present * 2), canvas.depth(), to);
    std::fill(to + present, to + count, static_cast<Pixel>(ColourKey(canvas.depth())));
}

} // namespace

std::shared_ptr<PixelBuffer> PictureReader::Block(Size size, std::span<const std::byte> data) {
    auto canvas = Canvas(size, m_depth, data.size() / 2);
    if (canvas && m_depth == PixelDepth::Rgb888) FillBlock<std::uint32_t>(*canvas, data);
    if (canvas && m_depth != PixelDepth::Rgb888) FillBlock<std::uint16_t>(*canvas, data);
    return canvas;
}

std::shared_ptr<PixelBuffer> PictureReader::Argb(Size size, std::span<const std::byte> data) {
    auto canvas = Canvas(size, PixelDepth::Rgb888, data.size() / 4);
    if (!canvas) return nullptr;
    auto count = static_cast<std::size_t>(size.width) * size.height;
    auto* to = canvas->pixels<std::uint32_t>();
    // Cut to whole pixels and to the canvas, so the loop below can't write past its end.
    ByteReader in{data.first(std::min(count, data.size() / 4) * 4)};
    while (!in.atEnd()) *to++ = ArgbFromFile(in.u32());
    return canvas;
}
