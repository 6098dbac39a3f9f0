/*
 * Decodes BMP and TGA files into pictures of 32 bits per pixel. ImportPicture loads the whole file
 * and picks a reader by its extension. The reader takes the header into a Canvas32 and checks it
 * before Fill allocates the pixels and asks for them row by row. Running out of data is tested
 * once, after the last row, so a file cut short gives nothing instead of half a picture.
 */
#include "Framework/Developers/PictureImport.h"

#include "Platform/LetterCase.h"

namespace {

// Bounds the memory that a header can ask for: 4096 x 4096 pixels of four bytes are 64 MiB.
constexpr int LargestSide = 4096;
constexpr std::uint32_t Opaque = 0xFF000000, Magenta = 0xFFFF00FF;

struct Canvas32 {
    Size size;
    int bits = 0; // bits per pixel in the file
    bool topFirst = false;

    // Must hold before Fill and ReadPixel run: the first allocates by this size, the second knows
    // only these two depths.
    bool possible() const {
        return size.width > 0 && size.height > 0 && size.width <= LargestSide && size.height <= LargestSide &&
               (bits == 24 || bits == 32);
    }
};

// Three bytes come as blue, green, red and are made opaque: 10 20 30 in hex becomes 0xFF302010.
// With 32 bits the opacity is the file's own.
std::uint32_t ReadPixel(ByteReader& in, int bits) {
    if (bits == 32) return in.u32();
    const std::uint32_t blue = in.u8(), green = in.u8(), red = in.u8();
    return Opaque | red << 16 | green << 8 | blue;
}

// Reads the rows in the order of the file, which can begin at the bottom.
template <typename ReadRow>
ImgRecord Fill(const Canvas32& canvas, ReadRow readRow) {
    auto pixels = std::make_shared<PixelBuffer>(canvas.size, PixelDepth::Rgb888);
    for (int y = 0; y < canvas.size.height; ++y)
        readRow(pixels->row<std::uint32_t>(canvas.topFirst ? y : canvas.size.height - 1 - y));
    return {.size = canvas.size, .kind = ImageKind::Argb, .pixels = std::move(pixels)};
}

std::optional<ImgRecord> ReadBmp(ByteReader in) {
    // Byte 10 says where the pixels start. The four bytes skipped next hold the size of the second
    // header.
    in.skip(10);
    const auto data = in.u32();
    in.skip(4);
    Canvas32 canvas;
    canvas.size.width = in.i32();
    const int height = in.i32();
    canvas.topFirst = height < 0;
    // A negative height means that the top row comes first: -100 becomes 100. From -4096 down it
    // stays negative, so possible() refuses it and the lowest int is never negated.
    canvas.size.height = canvas.topFirst && height > -LargestSide ? -height : height;
    in.skip(2);
    canvas.bits = in.u16();
    const auto packed = in.u32();
    // Here 34 bytes have been read. A smaller data would make the unsigned data - head wrap to a
    // huge skip.
    constexpr std::uint32_t head = 34, masks = 3;
    if (!canvas.possible() || (packed != 0 && packed != masks) || data < head) return {};
    in.skip(data - head);
    auto picture = Fill(canvas, [&](std::span<std::uint32_t> row) {
        for (auto& pixel : row) {
            pixel = ReadPixel(in, canvas.bits);
            // Clears the opacity and leaves the colour bits.
            if (canvas.bits == 24 && pixel == Magenta) pixel &= ~Opaque;
        }
        // A row of 5 pixels takes 15 bytes and 5 % 4 = 1 of padding, which makes 16.
        if (canvas.bits == 24) in.skip(row.size() % 4); // rows are padded to a multiple of four bytes
    });
    return in.failed() ? std::nullopt : std::optional{std::move(picture)};
}

std::optional<ImgRecord> ReadTga(ByteReader in) {
    constexpr int plain = 2, runs = 10;
    const int comment = in.u8(), palette = in.u8(), kind = in.u8();
    // Passes over the palette's description and the picture's origin.
    in.skip(9);
    Canvas32 canvas;
    // Braces evaluate from left to right, so the width is read before the height.
    canvas.size = {in.u16(), in.u16()};
    canvas.bits = in.u8();
    canvas.topFirst = (in.u8() & 0x20) != 0;
    if (!canvas.possible() || palette != 0 || (kind != plain && kind != runs)) return {};
    // The comment stands between the header and the pixels.
    in.skip(static_cast<std::size_t>(comment));

    int left = 0; // pixels left in the run
    bool repeats = false;
    std::uint32_t last = 0;
    // Its state lies outside, so a run can continue in the next row. A head of 0x83 means one
    // pixel repeated 4 times, while 0x03 means 4 pixels that each follow in the file.
    const auto next = [&] {
        if (kind == plain) return ReadPixel(in, canvas.bits);
        const bool begins = left == 0;
        if (begins) {
            const int head = in.u8();
            repeats = (head & 0x80) != 0;
            left = (head & 0x7F) + 1;
        }
        if (begins || !repeats) last = ReadPixel(in, canvas.bits);
        --left;
        return last;
    };
    auto picture = Fill(canvas, [&](std::span<std::uint32_t> row) { std::ranges::generate(row, next); });
    return in.failed() ? std::nullopt : std::optional{std::move(picture)};
}

} // namespace

bool IsImportable(const std::filesystem::path& file) {
    const auto ending = LowerCase(file.extension().string());
    return ending == ".bmp" || ending == ".tga";
}

std::optional<ImgRecord> ImportPicture(const std::filesystem::path& file) {
    const auto bytes = ReadWholeFile(file);
    if (!bytes) return {};
    const ByteReader in{*bytes};
    return LowerCase(file.extension().string()) == ".bmp" ? ReadBmp(in) : ReadTga(in);
}
