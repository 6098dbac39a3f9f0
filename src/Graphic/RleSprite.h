#pragma once
// Run-length sprites: characters, monsters, map objects and most of the interface. A row is a list of runs;
// what no run covers is transparent. Files hold them in 16 bits; reading turns them into the screen's own
// pixels once, so that drawing copies them.
//
//     auto sprite = RleSprite::Read(bytes, MarkedRuns::Blended, PixelDepth::Rgb888);
//     put_rle_sprite(view, {x, y}, sprite);

#include "Graphic/RenderTarget.h"
#include "Platform/Colour.h"

#include <cstdint>
#include <span>
#include <vector>

// What a marked run means is said by the kind of picture, not by the sprite.
enum class MarkedRuns {
    Shadow,  // darkens what it covers (picture kind 1)
    Blended, // has pixels of its own, each with a level of opacity (picture kinds 5 and 6)
};

class RleSprite {
public:
    RleSprite() = default; // draws nothing

    // Rows of runs as files hold them. A damaged sprite ends where the damage begins.
    RleSprite(Size size, Point offset, MarkedRuns marked, std::span<const std::byte> rows, PixelDepth depth);
    // The same behind the sprite's own header: width, height, x and y offset.
    static RleSprite Read(std::span<const std::byte> bytes, MarkedRuns marked, PixelDepth depth);

    Size size() const { return m_size; }
    Point offset() const { return m_offset; } // added to the place where it is drawn
    MarkedRuns marked() const { return m_marked; }
    bool empty() const { return m_rows.size() < 2; }

    struct Run {
        std::uint16_t column; // from the sprite's left edge
        std::uint16_t length;
        bool marked;
        std::uint32_t pixels; // where its pixels begin; a shadow has none
    };
    int rows() const { return static_cast<int>(m_rows.size()) - 1; }
    std::span<const Run> row(int y) const {
        return {m_runs.data() + m_rows[y], m_runs.data() + m_rows[y + 1]};
    }

private:
    Size m_size;
    Point m_offset;
    MarkedRuns m_marked = MarkedRuns::Shadow;
    PixelDepth m_depth = PixelDepth::Rgb888;
    std::vector<std::uint32_t> m_rows; // each row's first run, and the end of the last
    std::vector<Run> m_runs;
    std::vector<std::uint32_t> m_pixels;
};

// The two kinds of grey act on screens of 32 bits only, and so does the tint: its opacity says how much of
// the sprite's own colour it replaces.
struct SpriteStyle {
    bool grey = false;
    bool luminance = false; // translucent sprites only
    Colour tint = {0, 0, 0, 0};
    int skip = 0; // the first pixels of each run that are left out
};

void put_rle_sprite(const RenderTarget& target, Point at, const RleSprite& sprite,
                    const SpriteStyle& style = {});
// Translucent as a whole; a fade of 0 is nearly solid, 255 nearly gone.
void put_rle_sprite_trans(const RenderTarget& target, Point at, const RleSprite& sprite, int fade,
                          const SpriteStyle& style = {});
// Only what the sprite darkens.
void put_rle_shadow_runs(const RenderTarget& target, Point at, const RleSprite& sprite);
