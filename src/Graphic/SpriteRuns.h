#pragma once
// Walks through the visible runs of a sprite, for the functions that draw them:
//
//     WalkRuns<Pixel>(target, at, sprite, 0, Runs::Apart, [](const Piece<Pixel>& s) {
//         if (s.pixels) EachPixel(s.below, s.pixels, s.count, rule, s.room);
//     });

#include "Data/Sprite.h"
#include "Graphic/QuadRows.h"
#include "Graphic/RenderTarget.h"

// The visible part of a run.
template <typename Pixel>
struct Piece {
    Pixel* below;
    const Pixel* pixels; // null for a shadow
    int count;
    int room; // how many pixels there are up to the end of the screen's row
    bool marked;
};

// A person's outline has many runs of one blended pixel beside a normal run. Joined, they are one piece with
// both kinds of pixels, whose `marked` tells nothing.
enum class Runs { Apart, Joined };

template <typename Pixel, typename Draw>
void WalkRuns(const RenderTarget& target, Point at, const Sprite& sprite, int skip, Runs kind, Draw draw) {
    if (sprite.depth() != target.depth()) return; // the sprite was read for another screen
    const Rect clip = target.clip();
    const Point corner = at + sprite.offset();
    const bool whole = skip == 0 && corner.x >= clip.left && corner.x + sprite.reach() <= clip.right;
    const bool shadows = sprite.marks() == Sprite::Marks::Shadow;
    const Pixel* pixels = sprite.pixels<Pixel>().data();
    Pixel* screen = target.picture().pixels<Pixel>();
    const int width = target.picture().size().width;

    const auto runs = sprite.runs(clip.top - corner.y, clip.bottom - corner.y);
    for (auto next = runs.begin(); next != runs.end();) {
        Sprite::Run run = *next++;
        while (kind == Runs::Joined && next != runs.end() && next->row == run.row &&
               next->column == run.column + run.length)
            run.length += next++->length;
        const int left = corner.x + run.column;
        int first = 0, end = run.length;
        if (!whole) {
            first = std::max(clip.left - left, skip);
            end = std::min(end, clip.right - left);
            if (first >= end) continue;
        }
        Pixel* below = screen + (corner.y + run.row) * width + left + first;
        const Pixel* own = run.marked && shadows ? nullptr : pixels + run.first + first;
        draw(Piece<Pixel>{below, own, end - first, width - left - first, run.marked});
    }
}

// Computes what a quad with the sprite's picture would look like, without creating that picture.
inline constexpr std::uint32_t KeptByQuads = 0xFFF8F8F8; // quads keep only 5 bits of green
template <typename Screen, typename Pixel = typename Screen::Pixel>
class QuadOver {
public:
    explicit QuadOver(int alpha) : m_opacity{static_cast<Texel>(alpha) << 24} {}

    Pixel operator()(Texel own, Pixel below) const {
        return Screen::Narrow(BlendAlpha((own & KeptByQuads & 0x00FFFFFF) | m_opacity, Screen::Widen(below)));
    }
    Pixel Coloured(Pixel blended, Pixel below) const { // black is transparent
        const Texel colour = Screen::Widen(Screen::Colour(blended));
        const Pixel covered = (*this)(colour, below);
        return colour != 0 ? covered : below;
    }

private:
    Texel m_opacity;
};
