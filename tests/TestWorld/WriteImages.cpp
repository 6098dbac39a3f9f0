/*
 * Encodes 32-bit drawings as bytes in several binary layouts. Most functions write a header and
 * then a record for each picture, whose pixels Data encodes as the picture's stored value demands.
 * For run-length formats, Data calls SpriteRows, which has Convert sort the pixels into kinds of
 * runs. Scenes, type icons and cursors bypass Data and always write 32 bits a pixel. Where a
 * length or count precedes the encoded data, the data is first built in a writer of its own.
 */
#include "TestWorld/WriteImages.h"

#include "Data/SceneFile.h"
#include "Support/At.h"
#include "TestWorld/ArtCanvas.h"

#include <zlib.h>

#include <stdexcept>

namespace {

constexpr std::uint16_t Hole = 0xF81F;

int Alpha(std::uint32_t argb) { return static_cast<int>(argb >> 24); }

// A colour channel with fewer bits, rounded so that widening it gives the closest colour.
std::uint32_t Channel(std::uint32_t argb, int shift, int bits) {
    auto value = argb >> shift & 255;
    // Half a step is added before the shift, so with 5 bits 100 becomes 104 >> 3 = 13. 255 would
    // give 259 >> 3 = 32, which needs a sixth bit, hence the limit of 31. The shift only works for
    // up to 7 bits.
    auto half = 1u << (7 - bits);
    return std::min((value + half) >> (8 - bits), (1u << bits) - 1);
}

// 4 bits of red, 5 of green, 4 of blue, and the opacity in ninths minus one.
std::uint16_t BlendedPixel(std::uint32_t argb, int ninths) {
    // Only 1 to 8 ninths fit into the lowest three bits. 9 would spill into blue, so Convert makes
    // such pixels plain.
    return static_cast<std::uint16_t>(Channel(argb, 16, 4) << 12 | Channel(argb, 8, 5) << 7 |
                                      Channel(argb, 0, 4) << 3 | static_cast<std::uint32_t>(ninths - 1));
}

struct Pixel {
    enum class Run { None, Plain, Marked } run = Run::None;
    std::uint16_t value = 0;
};

Pixel Convert(std::uint32_t argb, Stored stored) {
    if (stored == Stored::Shadow) {
        // Only pure black counts as dark. It becomes a shadow from an opacity of 40, even when it
        // is opaque, while other colours need 128 and lose their translucency.
        bool dark = (argb & 0xFFFFFF) == 0;
        if (Alpha(argb) >= 128 && !dark) return {Pixel::Run::Plain, Rgb565(argb)};
        return dark && Alpha(argb) >= 40 ? Pixel{Pixel::Run::Marked, 0} : Pixel{};
    }
    // Rounds to the nearest ninth: an opacity of 128 gives 1279 / 255 = 5. Up to 14 the pixel
    // vanishes, and from 241 it is plain.
    auto ninths = (Alpha(argb) * 9 + 127) / 255;
    if (ninths == 0) return {};
    return ninths == 9 ? Pixel{Pixel::Run::Plain, Rgb565(argb)}
                       : Pixel{Pixel::Run::Marked, BlendedPixel(argb, ninths)};
}

void AppendBlock(ByteWriter& out, const Art::Picture& picture) {
    for (auto argb : picture.pixels) {
        auto pixel = Rgb565(argb);
        // A visible pixel that happens to have the key colour loses one step of blue, or it would
        // become transparent.
        out.u16(Alpha(argb) < 128 ? Hole : pixel == Hole ? Hole - 1 : pixel);
    }
}

// In files, red is in the highest byte and the opacity in the lowest.
void AppendArgb(ByteWriter& out, const Art::Picture& picture) {
    for (auto argb : picture.pixels) out.u32(argb << 8 | argb >> 24);
}

// Compresses data: first the original size, then the compressed bytes.
ByteWriter Pack(const ByteWriter& data) {
    auto length = static_cast<std::uint32_t>(data.size());
    // This is the upper limit for the compressed size, so the buffer can't be too small. compress2
    // replaces it with the real size, and the unused tail is cut off below.
    auto size = compressBound(length);
    std::vector<std::byte> packed(sizeof length + size);
    std::memcpy(packed.data(), &length, sizeof length);
    if (compress2(reinterpret_cast<Bytef*>(packed.data() + sizeof length), &size,
                  reinterpret_cast<const Bytef*>(data.data().data()), length, 3) != Z_OK)
        throw std::runtime_error{"A picture can't be packed"};
    ByteWriter out;
    out.bytes(std::span{packed}.first(sizeof length + size));
    return out;
}

// The sprite's own header, in formats that have one.
void AppendSpriteHeader(ByteWriter& out, const Art::Picture& picture) {
    out.u16(picture.size.width).u16(picture.size.height).zeros(4);
}

ByteWriter Data(const Image& image) {
    ByteWriter out;
    switch (image.stored) {
    case Stored::Block:
        AppendBlock(out, image.picture);
        break;
    case Stored::Shadow:
        AppendSpriteHeader(out, image.picture);
        [[fallthrough]];
    case Stored::Blended:
    case Stored::BlendedPlaced:
        out.bytes(SpriteRows(image.picture, image.stored).data());
        break;
    case Stored::Argb:
        AppendArgb(out, image.picture);
        break;
    case Stored::Packed:
        AppendArgb(out, image.picture);
        return Pack(out);
    }
    return out;
}

ByteWriter Header(std::size_t count, int signature = 0) {
    ByteWriter out;
    out.u8(static_cast<std::uint64_t>(signature)).zeros(32).u32(count);
    return out;
}

void AppendSize(ByteWriter& out, const Art::Picture& picture) {
    out.u16(picture.size.width).u16(picture.size.height);
}

void AppendGroups(ByteWriter& out, std::span<const ImageGroup> groups, bool manyImages) {
    for (const auto& group : groups) {
        out.u8(0);
        // With the 8-bit count, a group can have at most 255 pictures.
        manyImages ? out.u32(group.size()) : out.u8(group.size());
        for (const auto& image : group) {
            auto data = Data(image);
            out.u8(static_cast<std::uint64_t>(image.number));
            AppendSize(out, image.picture);
            out.i16(image.picture.place.x)
                .i16(image.picture.place.y)
                .u8(static_cast<std::uint64_t>(image.stored));
            out.u32(data.size()).bytes(data.data());
        }
    }
}

} // namespace

Art::Picture BoardWithCross(Size size, const std::vector<Rect>& hollows) {
    Art::Canvas canvas{size};
    canvas.draw(Art::DrawBoard(size, hollows), {});
    // The cross ends at x 279, so a narrower board has no room for all of it.
    canvas.draw(Art::DrawButton({21, 21}, Art::Sign::Close)[0], {258, 3});
    return canvas.picture();
}

std::uint16_t Rgb565(std::uint32_t argb) {
    return static_cast<std::uint16_t>(Channel(argb, 16, 5) << 11 | Channel(argb, 8, 6) << 5 |
                                      Channel(argb, 0, 5));
}

// Each row has its number of runs, then for each run the first column, the length and the pixels.
// Transparent pixels are only gaps between runs, and an empty row is a single 0. In a blended
// sprite, two transparent pixels, three opaque ones and a translucent one give 2, then 2, 3 and
// three values, then 5, 0x8001 and one value.
ByteWriter SpriteRows(const Art::Picture& picture, Stored stored) {
    ByteWriter out;
    std::vector<Pixel> row(static_cast<std::size_t>(picture.size.width));
    for (int y = 0; y < picture.size.height; ++y) {
        for (int x = 0; x < picture.size.width; ++x) At(row, x) = Convert(picture.at(x, y), stored);
        ByteWriter runs;
        int count = 0;
        for (std::size_t first = 0, end = 0; first < row.size(); first = end) {
            auto run = row[first].run;
            while (end < row.size() && row[end].run == run) ++end;
            if (run == Pixel::Run::None) continue;
            ++count;
            bool marked = run == Pixel::Run::Marked;
            // The highest bit marks translucent runs and shadows, which leaves 15 bits for the
            // length: a run can have at most 32767 pixels.
            runs.u16(first).u16((end - first) | (marked ? 0x8000 : 0));
            if (marked && stored == Stored::Shadow) continue;
            for (auto i = first; i < end; ++i) runs.u16(row[i].value);
        }
        out.u16(static_cast<std::uint64_t>(count)).bytes(runs.data());
    }
    return out;
}

ByteWriter ImageList(std::span<const Image> images) {
    auto out = Header(images.size());
    for (const auto& image : images) {
        auto data = Data(image);
        out.u8(static_cast<std::uint64_t>(image.stored));
        AppendSize(out, image.picture);
        // Counts pixels or 16-bit units, while grouped files give the length in bytes: the 24
        // bytes of a 2 x 3 picture with 32 bits become 6. Blocks and runs consist of 16-bit
        // values, so halving leaves no remainder.
        out.u32(data.size() / (image.stored == Stored::Argb ? 4 : 2)).bytes(data.data());
    }
    return out;
}

ByteWriter GroupedImages(std::span<const ImageGroup> groups) {
    ByteWriter out;
    out.u16(10000).zeros(16).u16(groups.size());
    AppendGroups(out, groups, true);
    return out;
}

ByteWriter InterfaceImages(std::span<const ImageGroup> groups) {
    ByteWriter out;
    out.zeros(18).u16(groups.size());
    AppendGroups(out, groups, false);
    return out;
}

// The stored and number of an image have no effect here, since the pixels are written just as they
// are in memory.
ByteWriter SceneImages(std::span<const ImageGroup> groups) {
    auto out = SceneHeader(groups.size());
    for (std::size_t i = 0; i < groups.size(); ++i) {
        out.u32(i).u32(groups[i].size());
        // Only this format has the same byte order as the screen.
        for (const auto& [picture, stored, number] : groups[i])
            AppendSceneLayer(out, "", picture.size, picture.place, std::as_bytes(std::span{picture.pixels}));
    }
    return out;
}

ByteWriter QuestPicture(const Art::Picture& picture) {
    return SceneImages(std::array{ImageGroup{{picture}}});
}

ByteWriter TypeIcons(std::span<const Image> images) {
    auto out = Header(images.size());
    for (const auto& image : images) {
        out.u8(0).u16(static_cast<std::uint64_t>(image.number)).u8(2);
        AppendSize(out, image.picture);
        out.u32(image.picture.pixels.size());
        AppendArgb(out, image.picture);
    }
    return out;
}

ByteWriter CursorFile(std::span<const Cursor> cursors) {
    auto out = Header(cursors.size(), 0xFE);
    for (const auto& cursor : cursors) {
        out.u8(static_cast<std::uint64_t>(cursor.tip.x)).u8(static_cast<std::uint64_t>(cursor.tip.y));
        out.u8(static_cast<std::uint64_t>(cursor.delay)).u8(static_cast<std::uint64_t>(cursor.alpha));
        // Both lengths precede the data because the sequence can be longer or shorter than the
        // list of frames. Each has one byte, so neither may exceed 255.
        out.u8(cursor.frames.size())
            .u8(cursor.sequence.size())
            .bytes(std::as_bytes(std::span{cursor.sequence}));
        for (const auto& frame : cursor.frames) {
            out.u8(2);
            AppendSize(out, frame);
            out.zeros(4).u32(frame.pixels.size());
            AppendArgb(out, frame);
        }
    }
    return out;
}
