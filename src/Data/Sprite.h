#pragma once
// A run-length coded sprite. Each row has a few runs of pixels; everything between them is transparent.
//
// Reading checks every run and converts the pixels to the screen's format, so drawing can trust the
// runs:
//
//     for (int y = 0; y < sprite.rows(); ++y)
//         for (Sprite::Run run : sprite.row(y)) {
//             auto pixels = sprite.pixels<std::uint32_t>(run);
//
// A marked run is either a shadow, which has no pixels and darkens the picture below it, or it is blended
// with that picture. Blended pixels have a format of their own (see PixelFormat.h).

#include "Platform/Geometry.h"
#include "Platform/PixelBuffer.h"
#include "Support/ByteReader.h"

#include <algorithm>
#include <cstdint>
#include <span>
#include <type_traits>
#include <vector>

class Sprite {
public:
    enum class Marks { Shadow, Blended };

    struct Run {
        std::uint16_t row;
        std::uint16_t column; // distance from the sprite's left edge
        std::uint16_t length;
        bool marked;
        std::uint32_t first; // index of its first pixel
    };

    static constexpr int MaxSide = 2048; // a larger sprite is damaged and has no rows

    // Reads the rows from a file's format. The first damaged run ends the sprite.
    Sprite(Size size, Point offset, Marks marks, PixelDepth depth, std::span<const std::byte> rows);
    // Reads rows that follow a header with their size and offset.
    static Sprite WithHeader(Marks marks, PixelDepth depth, std::span<const std::byte> data);

    Size size() const { return m_size; }
    Point offset() const { return m_offset; } // is added to the position at which the sprite is drawn
    Marks marks() const { return m_marks; }
    PixelDepth depth() const { return m_depth; }

    int reach() const { return m_reach; } // the first column to the right of all runs

    // At most the sprite's height, and less when the data ended early.
    int rows() const { return static_cast<int>(m_rowEnds.size()); }
    std::span<const Run> row(int y) const { return runs(y, y + 1); }
    // The runs of the rows from `first` up to, but without, `last`.
    std::span<const Run> runs(int first, int last) const {
        first = std::max(first, 0);
        last = std::min(last, rows());
        if (first >= last) return {};
        auto begin = first == 0 ? 0 : m_rowEnds[first - 1];
        return std::span{m_runs}.subspan(begin, m_rowEnds[last - 1] - begin);
    }

    // The pixels of all runs: std::uint16_t at 15 and 16 bits, std::uint32_t at 32.
    template <typename Pixel>
    std::span<const Pixel> pixels() const {
        if constexpr (std::is_same_v<Pixel, std::uint16_t>)
            return m_pixels16;
        else
            return m_pixels32;
    }
    // The pixels of one run; a shadow has none.
    template <typename Pixel>
    std::span<const Pixel> pixels(Run run) const {
        return pixels<Pixel>().subspan(run.first, run.marked && m_marks == Marks::Shadow ? 0u : run.length);
    }

private:
    bool ReadRow(ByteReader& in);
    template <typename Pixel>
    void ReadRun(Run run, std::span<const std::byte> from, std::vector<Pixel>& pixels);

    Size m_size;
    Point m_offset;
    Marks m_marks;
    PixelDepth m_depth;
    int m_reach = 0;
    std::vector<std::uint32_t> m_rowEnds; // indexes into m_runs
    std::vector<Run> m_runs;
    std::vector<std::uint16_t> m_pixels16; // only one of the two is filled, depending on the depth
    std::vector<std::uint32_t> m_pixels32;
};
