/*
 * Decodes rows of runs into one flat list of runs and one flat pixel array, with 16-bit or 32-bit
 * values depending on the screen's depth. The constructor calls ReadRow until the height is
 * reached or a row is damaged. ReadRow checks each run and passes it to ReadRun, which converts
 * its pixels, while m_rowEnds ties the rows to their runs.
 */
#include "Data/Sprite.h"

#include "Data/PixelFormat.h"

namespace {

constexpr int MaxRuns = 1024; // limit for each row
constexpr int MaxColumn = 8192;
constexpr int MaxLength = 2048;

} // namespace

Sprite::Sprite(Size size, Point offset, Marks marks, PixelDepth depth, std::span<const std::byte> rows)
    : m_size{size}, m_offset{offset}, m_marks{marks}, m_depth{depth} {
    if (size.width > MaxSide || size.height > MaxSide) return;
    ByteReader in{rows};
    bool sound = true;
    while (sound && this->rows() < size.height) {
        sound = ReadRow(in);
        // The end is stored for a damaged row too, so the runs read before the damage still belong
        // to a row.
        m_rowEnds.push_back(static_cast<std::uint32_t>(m_runs.size()));
    }
    if (depth == PixelDepth::Rgb888)
        m_pixels32.resize(m_pixels32.size() + ReadAhead);
    else
        m_pixels16.resize(m_pixels16.size() + ReadAhead);
    m_rowEnds.shrink_to_fit();
    m_runs.shrink_to_fit();
    m_pixels16.shrink_to_fit();
    m_pixels32.shrink_to_fit();
}

Sprite Sprite::WithHeader(Marks marks, PixelDepth depth, std::span<const std::byte> data) {
    ByteReader in{data};
    Size size{in.u16(), in.u16()};
    Point offset{in.i16(), in.i16()};
    return {size, offset, marks, depth, in.bytes(in.left())};
}

bool Sprite::ReadRow(ByteReader& in) {
    int runs = in.u16();
    if (runs > MaxRuns) return false;
    for (; runs > 0; --runs) {
        auto column = in.u16();
        auto mark = in.u16();
        int length = mark & 0x7FFF;
        bool marked = mark & 0x8000;
        bool shadow = marked && m_marks == Marks::Shadow;
        if (column > MaxColumn || length > MaxLength) return false;

        // A shadow run has a length but no pixels in the file, so nothing may be taken for it.
        auto from = in.bytes(shadow ? 0 : length * 2u);
        if (in.failed()) return false;
        // rows() is the index of the current row, because its end is added only after ReadRow
        // returns.
        Run run{static_cast<std::uint16_t>(rows()), column, static_cast<std::uint16_t>(length), marked, 0};
        if (m_depth == PixelDepth::Rgb888)
            ReadRun(run, from, m_pixels32);
        else
            ReadRun(run, from, m_pixels16);
    }
    return true;
}

template <typename Pixel>
void Sprite::ReadRun(Run run, std::span<const std::byte> from, std::vector<Pixel>& pixels) {
    run.first = static_cast<std::uint32_t>(pixels.size());
    m_runs.push_back(run);
    m_reach = std::max(m_reach, run.column + run.length);
    pixels.resize(pixels.size() + from.size() / 2);
    // Taken after the resize, which may move the array.
    auto* to = pixels.data() + run.first;
    if (!run.marked)
        ToScreen(from, m_depth, to);
    else if constexpr (sizeof(Pixel) == 4)
        ConvertPixels(from, to, BlendedTo8888);
    else
        ConvertPixels(from, to, [](std::uint16_t v) { return v; });
}
