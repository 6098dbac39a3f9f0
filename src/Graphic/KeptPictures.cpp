/*
 * Scales a picture to the rounded size of its box by mixing neighbouring pixels, and keeps the
 * result as runs without the invisible parts. Draw finds a copy by source, size and use; for a new
 * one it hands Scale to the target's Prepare, and then Paint to the target's Paint. `m_pixels` is
 * the sum of width times height over all entries and limits what is kept. Tidy ages the entries,
 * and Draw sets their age back to zero.
 */
#include "Graphic/KeptPictures.h"

#include "Graphic/QuadRows.h"

#include <cmath>
#include <utility>

namespace {

constexpr std::size_t MostPixels = 16 << 20; // 64 MB
constexpr int Patience = 120;                // in frames

// For each pixel of a scaled line: the two original pixels around it, and the share of the second in 256ths.
struct Between {
    std::vector<int> first, second;
    std::vector<Texel> parts;

    Between(int from, int to) {
        for (int i = 0; i < to; ++i) {
            // Pixel centres are matched, and the added 256 makes the cast round down; the -1 below
            // takes it off again. From 2 to 4 pixels, i = 1 gives 320: pixels 0 and 1 with a share
            // of 64, so three quarters of pixel 0. At i = 0 both are clamped to pixel 0.
            const int at = static_cast<int>(((i + 0.5) * from / to - 0.5) * 256 + 256); // never negative
            first.push_back(std::clamp((at >> 8) - 1, 0, from - 1));
            second.push_back(std::clamp(at >> 8, 0, from - 1));
            parts.push_back(static_cast<Texel>(at & 255));
        }
    }
};

} // namespace

void KeptPictures::Scale(Kept& kept, Size size, Use use) {
    const bool light = use != Use::Cover;
    const PixelBuffer& source = *kept.source;
    const Between columns{source.size().width, size.width}, lines{source.size().height, size.height};
    struct {
        int y = -1;
        std::vector<Texel> pixels;
    } wide[2]; // the last two lines, already scaled horizontally
    const auto line = [&](int y) {
        // Two neighbouring lines differ in their lowest bit, so they never displace each other.
        // When enlarging, most lines are found here again.
        auto& [held, pixels] = wide[y & 1];
        if (std::exchange(held, y) != y) {
            pixels.resize(static_cast<std::size_t>(size.width));
            MixColumns(source.row<Texel>(y).data(), columns.first.data(), columns.second.data(),
                       columns.parts.data(), size.width, light, pixels.data());
        }
        return pixels.data();
    };

    // KeepRuns reads whole groups, and so beyond the width.
    std::vector<Texel> scaled(static_cast<std::size_t>(size.width + ReadAhead));
    kept.pixels.reserve(static_cast<std::size_t>(size.width + ReadAhead) *
                        static_cast<std::size_t>(size.height));
    for (int y = 0; y < size.height; ++y) {
        const auto at = static_cast<std::size_t>(y);
        MixLines(line(lines.first[at]), line(lines.second[at]), size.width, lines.parts[at], light,
                 scaled.data());
        kept.KeepRuns(scaled.data(), y, size.width, use);
    }
    // The last run is read beyond its end when the left edge of the screen cuts through a group of pixels.
    kept.pixels.resize(kept.pixels.size() + ReadAhead);
    kept.pixels.shrink_to_fit();
}

// Looks at whole groups of pixels: a few transparent ones at the ends of a run cost nothing.
void KeptPictures::Kept::KeepRuns(const Texel* row, int y, int width, Use use) {
    constexpr int gap = 2 * ReadAhead; // bridging a shorter gap costs less than a new run
    // What changes nothing on the screen: zero opacity when covering, black when adding light.
    const Texel empty = use == Use::Cover ? 0 : Black.argb(), counts = use == Use::Cover ? 0xFF000000 : ~0u;
    // Makes the first visible group of a line start a run, even at x = 0, so `runs.back()` below
    // belongs to this line.
    int end = -gap; // end of the last run in this line
    for (int x = 0; x < width; x += ReadAhead) {
        // A dimming light changes the screen even where it is black, so no group may be skipped.
        Texel seen = use == Use::DimmingLight;
        for (int i = 0; i < ReadAhead; ++i) seen |= (row[x + i] ^ empty) & counts;
        if (seen == 0) continue;
        if (x - end >= gap) {
            runs.push_back({x, y, 0, pixels.size()});
            end = x;
        }
        // Starts at `end`, so a bridged gap is stored too and the run stays contiguous. With
        // groups of 8, visible ones at 0 and 16 share a run, but at 0 and 24 they don't.
        pixels.insert(pixels.end(), row + end, row + x + ReadAhead);
        end = x + ReadAhead;
        runs.back().count = std::min(end, width) - runs.back().x;
    }
}

void KeptPictures::Draw(const RenderTarget& target, const Box& box, const ImgRecord& picture,
                        const QuadStyle& style) {
    if (picture.kind == ImageKind::Block || !picture.pixels || picture.pixels->size().empty()) return;
    // Size and position are rounded separately, so a box that moves by fractions keeps its size
    // and thus its copy.
    const Size size{static_cast<int>(std::lround(box.width)), static_cast<int>(std::lround(box.height))};
    const Rect place =
        Rect::at({static_cast<int>(std::lround(box.x)), static_cast<int>(std::lround(box.y))}, size);
    const Rect clip = Intersection(target.clip(), place);
    if (size.empty() || clip.empty()) return;

    // Glow and Flash multiply what is below by the opacity, so with less than 255 even black
    // pixels darken it. Otherwise the colour isn't part of the key: it is applied when painting,
    // and one copy serves all tints.
    const auto use = style.blend == Blend::Alpha ? Use::Cover
                     : style.colour.alpha == 255 ? Use::Light
                                                 : Use::DimmingLight;
    const Key key{picture.pixels.get(), size.width, size.height, use};
    auto found = m_kept.find(key);
    if (found == m_kept.end()) {
        const auto pixels = static_cast<std::size_t>(size.width) * static_cast<std::size_t>(size.height);
        // Keeps what was drawn in this frame or the last, given one Tidy per frame. If that leaves
        // too little room, the picture is drawn directly and not kept.
        if (m_pixels + pixels > MostPixels) Forget(1);
        if (m_pixels + pixels > MostPixels) return draw_texture_quad(target, box, picture, style);
        // Counts the full size, as the runs aren't known yet. Forget must subtract the same
        // product.
        m_pixels += pixels;
        found = m_kept.emplace(key, Kept{picture.pixels}).first;
        // The references to the entry stay valid while others come and go, because a std::map
        // doesn't move its elements.
        target.Prepare([&kept = found->second, size, use] { Scale(kept, size, use); });
    }
    Kept& kept = found->second;
    kept.unused = 0;
    target.Clipped(place).Paint(
        [&kept, place, style](const RenderTarget& part) { Paint(part, place.origin(), kept, style); });
}

void KeptPictures::Paint(const RenderTarget& target, Point at, const Kept& kept, const QuadStyle& style) {
    const Rect clip = target.clip();
    // Scale adds the runs from top to bottom, so the first one inside the clip can be found by
    // binary search.
    for (auto run = std::ranges::lower_bound(kept.runs, clip.top - at.y, {}, &Run::y);
         run != kept.runs.end() && at.y + run->y < clip.bottom; ++run) {
        const int left = std::max(at.x + run->x, clip.left);
        const int right = std::min(at.x + run->x + run->count, clip.right);
        // Cutting the left end skips as many stored pixels: a run at 10 with 16 pixels and a clip
        // from 13 is read from its fourth pixel, for 13 pixels.
        if (left < right)
            PaintRow(target, left, at.y + run->y, kept.pixels.data() + run->first + (left - at.x - run->x),
                     right - left, style.colour.argb(), style.blend);
    }
}

void KeptPictures::Tidy() {
    // Counting comes first, so an entry goes at the 121st call after its last Draw.
    for (auto& [key, kept] : m_kept) ++kept.unused;
    Forget(Patience);
}

void KeptPictures::Forget(int unused) {
    std::erase_if(m_kept, [&](const auto& entry) {
        const auto& [key, kept] = entry;
        if (kept.unused <= unused) return false;
        m_pixels -= static_cast<std::size_t>(std::get<1>(key)) * static_cast<std::size_t>(std::get<2>(key));
        return true;
    });
}
