/*
 * Shrinks or enlarges a bitmap file to the size of a guild's mark and cuts the result into
 * packets. Bitmap checks the headers and then gives the colour of any pixel, whatever the depth.
 * ReadMark averages an area of the picture for each pixel of the mark and packs the mean into 16
 * bits, and MarkPackets spreads these over four packets. Bitmap keeps only a view of the file's
 * bytes, so they must outlive it, and At may be called only after Read returned true.
 */
#include "Guild/MarkFile.h"

#include "Support/ByteReader.h"

namespace {

struct Rgb {
    std::uint32_t red = 0, green = 0, blue = 0;
};

// How one pixel is stored.
struct Depth {
    int bits = 0;
    std::array<std::uint32_t, 3> masks{}; // of direct colours: red, green, blue
    std::vector<Rgb> palette{};           // of up to 8 bits
};

// The part of a value that a mask shows, as 0 to 255.
std::uint32_t Part(std::uint32_t value, std::uint32_t mask) {
    // Dividing by the mask scales without any shifting: 0x200 under the mask 0x3E0 gives 512 * 255
    // / 992 = 131. The product needs 64 bits, since a mask such as 0xFF000000 would overflow 32.
    return mask == 0 ? 0 : static_cast<std::uint32_t>(std::uint64_t{value & mask} * 255 / mask);
}

class Bitmap {
public:
    // False when it isn't one, or one of the packed kinds.
    bool Read(std::span<const std::byte> file) {
        constexpr std::uint32_t oldHeader = 12, header = 40;
        enum Packing : std::uint32_t { None, Masks = 3 };
        ByteReader in{file};
        const bool isBitmap = in.u16() == 0x4D42;
        in.skip(8);
        const auto pixels = in.u32(), size = in.u32();
        const bool old = size == oldHeader;
        // The old header has 12 bytes and 16-bit sizes. Any other must have at least the 40 bytes
        // that are read below.
        if (!isBitmap || (!old && size < header)) return false;
        m_width = old ? in.u16() : in.i32();
        m_height = old ? in.u16() : in.i32();
        in.skip(2);
        m_depth.bits = in.u16();
        const auto packing = old ? None : in.u32();
        if (!old) in.skip(12);
        const auto colours = old ? 0 : in.u32();
        if (!old) in.skip(4);
        if (packing != None && packing != Masks) return false;

        const bool high = m_depth.bits == 16;
        // Without masks in the file, 16 bits hold five for each colour, and the highest bit is
        // unused.
        m_depth.masks = high ? std::array{0x7C00u, 0x3E0u, 0x1Fu} : std::array{0xFF0000u, 0xFF00u, 0xFFu};
        if (packing == Masks)
            for (auto& mask : m_depth.masks) mask = in.u32(); // behind a short header, else a part of it
        if (m_depth.bits <= 8) ReadPalette(file, 14 + std::size_t{size}, colours, old ? 3 : 4);

        m_fromTop = m_height < 0;
        // A negative height means that the upper row comes first. The 64-bit detour is for
        // -2147483648, which has no positive int. Heights above the limit become 0 and are refused
        // below.
        m_height = std::abs(std::int64_t{m_height}) > Largest ? 0 : std::abs(m_height);
        constexpr int known[] = {1, 4, 8, 16, 24, 32};
        if (in.failed() || std::ranges::find(known, m_depth.bits) == std::end(known) || m_width <= 0 ||
            m_width > Largest || m_height == 0)
            return false;
        // Rows are padded to whole groups of four bytes: 5 pixels of 24 bits are 120 bits and take
        // 16 bytes.
        m_pitch = (static_cast<std::size_t>(m_width) * static_cast<std::size_t>(m_depth.bits) + 31) / 32 * 4;
        const auto wanted = m_pitch * static_cast<std::size_t>(m_height);
        // The offset is compared first, because the subtraction would wrap around if it lay behind
        // the end of the file.
        if (pixels > file.size() || wanted > file.size() - pixels) return false;
        m_pixels = file.subspan(pixels, wanted);
        return true;
    }

    int width() const { return m_width; }
    int height() const { return m_height; }

    Rgb At(int x, int y) const {
        const auto line = static_cast<std::size_t>(m_fromTop ? y : m_height - 1 - y);
        const auto row = m_pixels.subspan(line * m_pitch, m_pitch);
        const auto bits = static_cast<std::size_t>(m_depth.bits), place = static_cast<std::size_t>(x) * bits;
        std::uint32_t value = 0;
        // Whole bytes are joined with the lowest first. Depths below 8 bits still need the one
        // byte that contains the pixel.
        for (std::size_t i = 0; i < std::max<std::size_t>(bits / 8, 1); ++i)
            value |= std::to_integer<std::uint32_t>(row[place / 8 + i]) << (8 * i);
        if (bits > 8) {
            const auto& [red, green, blue] = m_depth.masks;
            return {Part(value, red), Part(value, green), Part(value, blue)};
        }
        // The leftmost pixel is in the highest bits of a byte. With 4 bits, x = 3 starts at bit
        // 12, which is byte 1 with a shift of 0, the lower half. An index without a palette entry
        // gives black.
        const auto index = value >> (8 - bits - place % 8) & ((1u << bits) - 1);
        return index < m_depth.palette.size() ? m_depth.palette[index] : Rgb{};
    }

private:
    static constexpr int Largest = 20'000;

    void ReadPalette(std::span<const std::byte> file, std::size_t at, std::uint32_t colours,
                     std::size_t each) {
        const auto most = 1u << m_depth.bits;
        ByteReader in{file.subspan(std::min(at, file.size()))};
        // A count of 0 stands for the full palette, 16 colours with 4 bits. A larger count is cut
        // to that, and a file that ends early gives a shorter palette.
        for (auto left = colours == 0 ? most : std::min(colours, most); left > 0 && in.fits(1, each);
             --left) {
            const Rgb colour{.red = 0, .green = 0, .blue = in.u8()};
            const auto green = in.u8(), red = in.u8();
            m_depth.palette.push_back({red, green, colour.blue});
            in.skip(each - 3);
        }
    }

    int m_width = 0, m_height = 0;
    bool m_fromTop = false;
    Depth m_depth;
    std::size_t m_pitch = 0;
    std::span<const std::byte> m_pixels;
};

// The pixels that one pixel of the mark stands for; of a large picture some of them are enough.
struct Samples {
    int from, to, step;

    Samples(int number, int size, int whole) {
        constexpr int enough = 16;
        from = static_cast<int>(std::int64_t{number} * size / whole);
        // At least one pixel is taken, so a picture smaller than the mark has its pixels repeated.
        to = std::max(from + 1, static_cast<int>((std::int64_t{number} + 1) * size / whole));
        // If 640 pixels shrink to 16, each range has 40 and the step is 2, so 20 are read. Ranges
        // below 32 are read completely.
        step = std::max(1, (to - from) / enough);
    }
};

Rgb Mean(const Bitmap& picture, int column, int row) {
    const Samples across{column, picture.width(), GuildMarks::Picture.width};
    const Samples down{row, picture.height(), GuildMarks::Picture.height};
    std::uint32_t count = 0;
    Rgb sum;
    for (int y = down.from; y < down.to; y += down.step)
        for (int x = across.from; x < across.to; x += across.step, ++count) {
            const Rgb colour = picture.At(x, y);
            sum.red += colour.red;
            sum.green += colour.green;
            sum.blue += colour.blue;
        }
    // The count can't be 0, since both ranges contain at least one pixel.
    return {sum.red / count, sum.green / count, sum.blue / count};
}

} // namespace

std::optional<MarkPixels> ReadMark(std::span<const std::byte> file) {
    Bitmap picture;
    if (!picture.Read(file)) return {};
    MarkPixels pixels;
    for (std::size_t i = 0; i < pixels.size(); ++i) {
        constexpr int width = GuildMarks::Picture.width;
        const auto [red, green, blue] =
            Mean(picture, static_cast<int>(i) % width, static_cast<int>(i) / width);
        // Each colour keeps its upper five bits. Green's field has six, and its lowest stays 0, so
        // white becomes 0xFFDF.
        pixels[i] = static_cast<std::uint16_t>(red >> 3 << 11 | green >> 3 << 6 | blue >> 3);
    }
    return pixels;
}

// No byte of them may be zero on its way.
std::array<PacketWriter, GuildMarks::PieceCount> MarkPackets(MarkPixels pixels) {
    for (auto& pixel : pixels) {
        // Black, 0x0000, becomes 0x0180, a slightly different colour without a zero byte.
        if ((pixel & 0xFF) == 0) pixel |= 0x80;
        if (pixel >> 8 == 0) pixel |= 0x100;
    }
    constexpr int first = 83;
    const auto bytes = std::as_bytes(std::span{pixels});
    std::array packets{PacketWriter{75, first}, PacketWriter{75, first + 1}, PacketWriter{75, first + 2},
                       PacketWriter{75, first + 3}};
    for (std::size_t i = 0; i < packets.size(); ++i)
        packets[i].bytes(bytes.subspan(i * GuildMarks::PieceSize, GuildMarks::PieceSize));
    return packets;
}
