#include "Graphic/Blocks.h"

#include "Graphic/PixelMath.h"

#include <algorithm>
#include <cmath>

namespace {

// Calls `draw` for the visible part of each row, with its position on the screen, its pixels and their
// number.
template <typename Pixel, typename Draw>
void WalkRows(const RenderTarget& target, Point at, const Block& block, Draw draw) {
    if (block.picture.depth() != target.depth()) return; // the picture was read for another screen
    const Rect seen = Intersection(target.clip(), Rect::at(at, block.part.size()));
    if (seen.empty()) return;
    const Point source = block.part.origin() + seen.origin() - at;
    for (int y = 0; y < seen.height(); ++y)
        draw(target.picture().row<Pixel>(seen.top + y).data() + seen.left,
             block.picture.row<Pixel>(source.y + y).data() + source.x, seen.width());
}

// The same with a rule for each pixel. `makeRule` is called with the screen's depth.
template <typename MakeRule>
void DrawBlock(const RenderTarget& target, Point at, const Block& block, MakeRule makeRule) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen screen) {
        using Pixel = typename Screen::Pixel;
        WalkRows<Pixel>(target, at, block,
                        [rule = makeRule(screen)](Pixel* below, const Pixel* own, int count) {
                            EachPixel(below, own, count, rule);
                        });
    });
}

// Takes every step-th pixel of the picture, or repeats each pixel `scale` times.
PixelBuffer Resampled(const Block& block, Size size, int step, int scale) {
    PixelBuffer result{size, block.picture.depth()};
    OnScreen(result.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        for (int y = 0; y < size.height; ++y) {
            auto from = block.picture.row<Pixel>(block.part.top + y * step / scale).subspan(block.part.left);
            auto to = result.row<Pixel>(y);
            for (int x = 0; x < size.width; ++x) to[x] = from[x * step / scale];
        }
    });
    return result;
}

void DrawEnlarged(const RenderTarget& target, Point at, const Block& block, int scale) {
    if (block.part.empty()) return;
    const Size size{block.part.width() * scale, block.part.height() * scale};
    const Rect place = Rect::at(at, size);
    // A picture that would be cut off at the bottom isn't drawn. On 32-bit screens it may be cut off at the
    // other sides; on the others it is drawn whole or not at all.
    const bool shown = target.depth() == PixelDepth::Rgb888 ? place.bottom <= target.clip().bottom
                                                            : Intersection(place, target.clip()) == place;
    if (shown) copy_block_16(target, at, Resampled(block, size, 1, scale));
}

// Limits a gauge's value to the range from 0 to 1.
float Share(float of) { return std::fmin(std::fmax(of, 0.f), 1.f); }

// Leaves out the first rows; the other rows stay where they were.
void DrawLowerRows(const RenderTarget& target, Point at, Block block, int skipped, auto draw) {
    block.part.top += skipped;
    if (!block.part.empty()) draw(target, at + Point{0, skipped}, block);
}

} // namespace

void copy_block_16(const RenderTarget& target, Point at, const Block& block) {
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        WalkRows<Pixel>(target, at, block, CopyPixels<Pixel>);
    });
}

void put_image_16_keyed(const RenderTarget& target, Point at, const Block& block) {
    DrawBlock(target, at, block, [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        return [key = static_cast<Pixel>(ColourKey(target.depth()))](Pixel own, Pixel below) {
            return own == key ? below : own;
        };
    });
}

void put_image_16_clamped(const RenderTarget& target, Point at, const Block& block) {
    const Size room{FullScreen.width() - block.part.width(), FullScreen.height() - block.part.height()};
    copy_block_16(target, {std::min(std::max(at.x, 0), room.width), std::min(std::max(at.y, 0), room.height)},
                  block);
}

void put_image_16_part(const RenderTarget& target, Point at, const Block& block, float horizontal,
                       float vertical) {
    Block shown = block;
    shown.part.right = shown.part.left + static_cast<int>(Share(horizontal) * block.part.width());
    const int skipped = static_cast<int>((1 - Share(vertical)) * block.part.height());
    DrawLowerRows(target, at, shown, skipped, put_image_16_keyed);
}

void put_image_16_percent(const RenderTarget& target, Point at, const Block& block, int percent) {
    if (percent < 0 || percent > 100) return;
    DrawLowerRows(target, at, block, (100 - percent) * block.part.height() / 100, copy_block_16);
}

void put_image_16_half(const RenderTarget& target, Point at, const Block& block) {
    if (block.part.empty()) return;
    const Size half{(block.part.width() + 1) / 2, (block.part.height() + 1) / 2};
    copy_block_16(target, at, Resampled(block, half, 2, 1));
}

void copy_block_16x2(const RenderTarget& target, Point at, const Block& block) {
    DrawEnlarged(target, at, block, 2);
}

void copy_block_16x3(const RenderTarget& target, Point at, const Block& block) {
    DrawEnlarged(target, at, block, 3);
}

void put_image_16_fade(const RenderTarget& target, Point at, const Block& block, int level) {
    DrawBlock(target, at, block, [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        return [brightness = static_cast<Pixel>(std::clamp(level, 0, 256))](Pixel own, Pixel) {
            auto c = Screen::Split(own);
            auto dim = [=](Pixel channel) { return static_cast<Pixel>(channel * brightness >> 8); };
            return Screen::Join({dim(c.red), dim(c.green), dim(c.blue)});
        };
    });
}

void put_image_16_grey(const RenderTarget& target, Point at, const Block& block, int level) {
    DrawBlock(target, at, block, [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        return [offset = (level - 119) >> 3](Pixel own, Pixel) {
            auto c = Screen::Split(own);
            // Green counts twice on 32-bit screens, so the result is brighter there.
            const int green = std::is_same_v<Screen, Screen565> ? c.green / 2 : c.green;
            const int sum = static_cast<int>(c.red + c.blue) + green + offset;
            const auto grey = static_cast<Pixel>(std::clamp(sum >> 2, 0, 31));
            return Screen::Join({grey, static_cast<Pixel>(grey * Screen::GreenScale), grey});
        };
    });
}

void fill_rect(const RenderTarget& target, Rect area, Colour colour) {
    area = Intersection(area, target.clip());
    OnScreen(target.depth(), [&]<typename Screen>(Screen) {
        using Pixel = typename Screen::Pixel;
        const auto pixel = static_cast<Pixel>(ToPixel(colour, target.depth()));
        for (int y = area.top; y < area.bottom && !area.empty(); ++y)
            std::fill_n(target.picture().row<Pixel>(y).data() + area.left, area.width(), pixel);
    });
}
