#pragma once
// A run-length coded sprite: each row is a few runs of pixels, and what no run covers is transparent.
//
// Reading checks every run and turns the pixels into the screen's own, so drawing walks runs that are known
// to be sound:
//
//     for (int y = 0; y < sprite.rows(); ++y)
//         for (Sprite::Run run : sprite.row(y)) {
//             auto pixels = sprite.pixels<std::uint32_t>(run);
//
// A marked run is either a shadow, which has no pixels and darkens what lies below it, or it is blended with
// what lies below. Blended pixels have their own code (see PixelFormat.h).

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
        std::uint16_t column; // from the sprite's left edge
        std::uint16_t length;
        bool marked;
        std::uint32_t first; // of its pixels
    };

    static constexpr int MaxSide = 2048; // larger ones are damaged and have no rows

    // From the rows as files hold them. The first damaged run ends the sprite.
    Sprite(Size size, Point offset, Marks marks, PixelDepth depth, std::span<const std::byte> rows);
    // From rows behind their own size and offset.
    static Sprite WithHeader(Marks marks, PixelDepth depth, std::span<const std::byte> data);

    Size size() const { return m_size; }
    Point offset() const { return m_offset; } // added to the place where it is drawn
    Marks marks() const { return m_marks; }
    PixelDepth depth() const { return m_depth; }

    int reach() const { return m_reach; } // the first column right of all runs

    // Never more than its height; fewer when the data ended early.
    int rows() const { return static_cast<int>(m_rowEnds.size()); }
    std::span<const Run> row(int y) const { return runs(y, y + 1); }
    // Of the rows from the first to before the last.
    std::span<const Run> runs(int first, int last) const {
        first = std::max(first, 0);
        last = std::min(last, rows());
        if (first >= last) return {};
        auto begin = first == 0 ? 0 : m_rowEnds[first - 1];
        return std::span{m_runs}.subspan(begin, m_rowEnds[last - 1] - begin);
    }

    // Of all runs. std::uint16_t at 15 and 16 bits, std::uint32_t at 32.
    template <typename Pixel>
    std::span<const Pixel> pixels() const {
        if constexpr (std::is_same_v<Pixel, std::uint16_t>)
            return m_pixels16;
        else
            return m_pixels32;
    }
    // Of one run; none for a shadow.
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
    std::vector<std::uint32_t> m_rowEnds; // in m_runs
    std::vector<Run> m_runs;
    std::vector<std::uint16_t> m_pixels16; // one of the two, by depth
    std::vector<std::uint32_t> m_pixels32;
};
