#include "Graphic/KeptPictures.h"

#include "Graphic/QuadRows.h"

#include <cmath>

namespace {

constexpr std::size_t MostPixels = 16 << 20; // 64 MB
constexpr int Patience = 120;                // frames

// For each pixel of a scaled line the two that it lies between, and how near it is to the second in 256ths.
struct Between {
    int first, second;
    Texel part;
};
std::vector<Between> Places(int from, int to) {
    std::vector<Between> places;
    for (int i = 0; i < to; ++i) {
        const int at = static_cast<int>(((i + 0.5) * from / to - 0.5) * 256 + 256); // never below 0
        const auto inside = [from](int place) { return std::clamp(place, 0, from - 1); };
        places.push_back({inside((at >> 8) - 1), inside(at >> 8), static_cast<Texel>(at & 255)});
    }
    return places;
}

} // namespace

KeptPictures::Kept KeptPictures::Scale(const ImgRecord& picture, Size size, Use use) {
    const bool light = use != Use::Cover;
    constexpr int Gap = 2 * ReadAhead; // shorter ones cost less than a new run
    const PixelBuffer& source = *picture.pixels;
    Kept kept{picture.pixels, PixelBuffer{size, PixelDepth::Rgb888}, {}};
    const auto columns = Places(source.size().width, size.width);
    const auto lines = Places(source.size().height, size.height);
    for (int y = 0; y < size.height; ++y) {
        const auto& line = lines[static_cast<std::size_t>(y)];
        const auto upper = source.row<Texel>(line.first), lower = source.row<Texel>(line.second);
        const auto scaled = kept.pixels.row<Texel>(y);
        int end = -Gap; // of the last run in this line
        for (int x = 0; x < size.width; ++x) {
            const auto [left, right, part] = columns[static_cast<std::size_t>(x)];
            const auto i = static_cast<std::size_t>(left), j = static_cast<std::size_t>(right);
            const Texel own = MixTexels(MixTexels(upper[i], upper[j], part, light),
                                        MixTexels(lower[i], lower[j], part, light), line.part, light);
            scaled[static_cast<std::size_t>(x)] = own;
            if (use == Use::Light ? own == Black.argb() : use == Use::Cover && own >> 24 == 0) continue;
            if (x - end >= Gap) kept.runs.push_back({x, y, 0});
            end = x + 1;
            kept.runs.back().count = end - kept.runs.back().x;
        }
    }
    return kept;
}

void KeptPictures::Draw(const RenderTarget& target, const Box& box, const ImgRecord& picture,
                        const QuadStyle& style) {
    if (picture.kind == ImageKind::Block || !picture.pixels || picture.pixels->size().empty()) return;
    const Size size{static_cast<int>(std::lround(box.width)), static_cast<int>(std::lround(box.height))};
    const Rect place =
        Rect::at({static_cast<int>(std::lround(box.x)), static_cast<int>(std::lround(box.y))}, size);
    const Rect clip = Intersection(target.clip(), place);
    if (size.empty() || clip.empty()) return;

    const auto use = style.blend == Blend::Alpha ? Use::Cover
                     : style.colour.alpha == 255 ? Use::Light
                                                 : Use::DimmingLight;
    const Key key{picture.pixels.get(), size.width, size.height, use};
    auto found = m_kept.find(key);
    if (found == m_kept.end()) {
        const auto pixels = static_cast<std::size_t>(size.width) * static_cast<std::size_t>(size.height);
        if (m_pixels + pixels > MostPixels) return draw_texture_quad(target, box, picture, style);
        m_pixels += pixels;
        found = m_kept.emplace(key, Scale(picture, size, use)).first;
    }
    Kept& kept = found->second;
    kept.unused = 0;
    for (const Run& run : kept.runs) {
        const int y = place.top + run.y;
        const int left = std::max(place.left + run.x, clip.left);
        const int right = std::min(place.left + run.x + run.count, clip.right);
        if (y < clip.top || y >= clip.bottom || left >= right) continue;
        PaintRow(target, left, y, kept.pixels.row<Texel>(run.y).data() + (left - place.left), right - left,
                 style.colour.argb(), style.blend);
    }
}

void KeptPictures::Tidy() {
    for (auto entry = m_kept.begin(); entry != m_kept.end();) {
        Kept& kept = entry->second;
        if (++kept.unused <= Patience) {
            ++entry;
            continue;
        }
        const auto [width, height] = kept.pixels.size();
        m_pixels -= static_cast<std::size_t>(width) * static_cast<std::size_t>(height);
        entry = m_kept.erase(entry);
    }
}
