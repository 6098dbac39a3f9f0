/*
 * Paints tinted quads, with or without a picture, into the clipped part of a target. Upright quads
 * go through DrawUpright, where Lines provides the picture's rows; turned ones and free corners
 * become two triangles for DrawTriangle, which finds where each row enters and leaves and reads
 * the picture along a slanted line. Both read at most 256 pixels at a time and leave the blending
 * to PaintRow. Positions in a picture have 16 bits of fraction, and a pixel belongs to a shape
 * when its centre does.
 */
#include "Graphic/Quads.h"

#include "Graphic/QuadRows.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

// The first pixel whose centre isn't left of the edge, limited to the given range.
int PixelAt(double edge, int least, int most) {
    // An edge at 10.5 gives pixel 10, one at 10.6 gives 11. As the far edge of a quad is
    // exclusive, quads that share an edge neither overlap nor leave a gap. Comparing before the
    // cast keeps huge values from overflowing the int; NaN gives `least`.
    double pixel = std::ceil(edge - 0.5);
    return pixel > least ? pixel < most ? static_cast<int>(pixel) : most : least;
}

constexpr int One = 1 << 16; // one texel; positions between texels are fractions of this
constexpr int Stretch = 256; // this many pixels are read and painted at a time

// NaN becomes -1e6, because fmax then returns its other argument. The limits keep the product far
// inside 64 bits, though not inside 32. 2.25 texels give 147456.
std::int64_t Fixed(double texels) {
    return static_cast<std::int64_t>(std::fmin(std::fmax(texels, -1e6), 1e6) * One);
}

// Provides the lines of a picture for an upright quad. Neighbouring screen lines mostly need the same two
// lines of the picture, so the last two are kept.
class Lines {
public:
    Lines(const PixelBuffer& picture, const QuadStyle& style, std::int64_t x, std::int64_t step, int count)
        : m_picture{picture}, m_linear{style.filter == Filter::Linear}, m_lend{style.blend != Blend::Alpha},
          m_count{count} {
        // A texel's centre lies at .5. After moving back by half, the whole part names the left
        // texel and the fraction is the share of the right one: 4.0 becomes 3.5, an even mix of
        // texels 3 and 4.
        if (m_linear) x -= One / 2;
        // At the picture's own size each pixel is exactly one texel, so rows come straight from
        // the picture. The columns must all lie inside, because only the tables below repeat the
        // edge texels.
        if (step == One && (!m_linear || (x & 0xFFFF) == 0) && x >= 0 &&
            (x >> 16) + count <= picture.size().width) {
            m_asTheyAre = static_cast<int>(x >> 16);
            return;
        }
        for (int i = 0; i < count; ++i, x += step) {
            m_left[i] = std::clamp(static_cast<int>(x >> 16), 0, picture.size().width - 1);
            m_right[i] = std::clamp(static_cast<int>(x >> 16) + 1, 0, picture.size().width - 1);
            m_parts[i] = m_linear ? x >> 8 & 255 : 0;
        }
    }

    // The result holds until the next call, which may overwrite m_mixed or a kept line.
    const Texel* Read(std::int64_t y) {
        if (!m_linear) return Line(static_cast<int>(y >> 16));
        y -= One / 2;
        const Texel* upper = Line(static_cast<int>(y >> 16));
        const Texel part = y >> 8 & 255;
        if (part == 0) return upper;
        // One of the two lines is even and the other odd, so fetching the second can't overwrite
        // the first in m_kept. At the picture's top and bottom both may be clamped to the same
        // line, which is then found again.
        MixLines(upper, Line(static_cast<int>(y >> 16) + 1), m_count, part, m_lend, m_mixed);
        return m_mixed;
    }

private:
    const Texel* Line(int y) {
        y = std::clamp(y, 0, m_picture.size().height - 1);
        const Texel* row = m_picture.row<Texel>(y).data();
        if (m_asTheyAre >= 0) return row + m_asTheyAre;
        auto& kept = m_kept[y & 1];
        // Starts at -1, which no clamped line equals.
        if (kept.y != y) {
            kept.y = y;
            MixColumns(row, m_left, m_right, m_parts, m_count, m_lend, kept.pixels);
        }
        return kept.pixels;
    }

    const PixelBuffer& m_picture;
    bool m_linear;
    // Off for Alpha, where a texel of opacity 0 adds no colour. Glow and Flash use the colour even
    // at opacity 0, so there it must take part in the mix.
    bool m_lend;
    int m_count;
    int m_asTheyAre = -1; // the first column of the lines that need no mixing
    int m_left[Stretch];
    int m_right[Stretch];
    Texel m_parts[Stretch];
    struct {
        int y = -1;
        Texel pixels[Stretch + ReadAhead];
    } m_kept[2];
    Texel m_mixed[Stretch + ReadAhead];
};

void DrawUpright(const RenderTarget& target, const Box& box, Texture picture, const QuadStyle& style) {
    const Rect clip = target.clip();
    const int left = PixelAt(box.x, clip.left, clip.right);
    const int right = PixelAt(box.x + box.width, clip.left, clip.right);
    const int top = PixelAt(box.y, clip.top, clip.bottom);
    const int bottom = PixelAt(box.y + box.height, clip.top, clip.bottom);
    const Texel colour = style.colour.argb();
    // Also guards the division by box.width: a width of 0 or less leaves no columns. A height of 0
    // makes `down` infinite, but then there are no rows to use it.
    if (left >= right) return;
    if (!picture.pixels) {
        for (int y = top; y < bottom; ++y)
            PaintRow(target, left, y, nullptr, right - left, colour, style.blend);
        return;
    }

    const Size texels = picture.pixels->size();
    if (texels.empty()) return;
    const double across = texels.width / box.width, down = texels.height / box.height;
    // One Lines serves a stretch from top to bottom, so its column tables and kept lines are
    // reused from row to row. Each stretch computes its start anew, so the rounding of the step
    // can't add up over more than 256 pixels.
    for (int x = left; x < right; x += Stretch) {
        const int count = std::min(right - x, Stretch);
        Lines lines{*picture.pixels, style, Fixed((x + 0.5 - box.x) * across), Fixed(across), count};
        for (int y = top; y < bottom; ++y)
            PaintRow(target, x, y, lines.Read(Fixed((y + 0.5 - box.y) * down)), count, colour, style.blend);
    }
}

// Walks along any straight line through a picture. Outside of the picture its edge pixels are repeated.
// Positions far away overflow, but only quads without any area have those.
struct TexelPoint {
    // Unsigned, so that an overflow wraps around instead of being undefined. ReadAlong turns the
    // sum back into a signed number.
    std::uint32_t x;
    std::uint32_t y;
};
// `read` gets two columns, the offsets of two rows, and the shares of the right column and the
// lower row in 256ths. Rows must follow each other without padding, since an offset is row times
// width.
template <typename Read>
inline void ReadAlong(Size size, TexelPoint place, TexelPoint step, int count, Texel* texels, Read read) {
    for (int i = 0; i < count; ++i) {
        // Multiplying instead of adding up keeps each pixel independent of the one before, as
        // vector code needs.
        const int x = static_cast<int>(place.x + i * step.x), y = static_cast<int>(place.y + i * step.y);
        auto inside = [](int at, int end) { return std::min(std::max(at, 0), end - 1); };
        const int left = inside(x >> 16, size.width), right = inside((x >> 16) + 1, size.width);
        const int upper = inside(y >> 16, size.height), lower = inside((y >> 16) + 1, size.height);
        texels[i] = read(left, right, upper * size.width, lower * size.width, x >> 8 & 255, y >> 8 & 255);
    }
}
WIDE_VECTORS void ReadNearest(const Texel* picture, Size size, TexelPoint place, TexelPoint step, int count,
                              Texel* __restrict texels) {
    ReadAlong(size, place, step, count, texels,
              [=](int left, int, int upper, int, Texel, Texel) { return picture[upper + left]; });
}
WIDE_VECTORS void ReadMixed(const Texel* picture, Size size, TexelPoint place, TexelPoint step, int count,
                            bool lend, Texel* __restrict texels) {
    ReadAlong(size, {place.x - One / 2, place.y - One / 2}, step, count, texels,
              [=](int left, int right, int upper, int lower, Texel across, Texel down) {
                  return MixTexels(MixTexels(picture[upper + left], picture[upper + right], across, lend),
                                   MixTexels(picture[lower + left], picture[lower + right], across, lend),
                                   down, lend);
              });
}

// A value that changes linearly across a triangle.
class Plane {
public:
    // `area` is twice the triangle's area; its sign depends on the corners' order and cancels out.
    // Corners (0,0), (10,0), (0,10) with the values 0, 10, 20 give 1 across, 2 down and the origin
    // 0.
    Plane(const std::array<PointF, 3>& at, const std::array<double, 3>& values) {
        const double x1 = at[1].x - at[0].x, y1 = at[1].y - at[0].y, v1 = values[1] - values[0];
        const double x2 = at[2].x - at[0].x, y2 = at[2].y - at[0].y, v2 = values[2] - values[0];
        const double area = x1 * y2 - x2 * y1;
        m_across = (v1 * y2 - v2 * y1) / area;
        m_down = (v2 * x1 - v1 * x2) / area;
        m_origin = values[0] - m_across * at[0].x - m_down * at[0].y;
    }
    double At(double x, double y) const { return m_origin + m_across * x + m_down * y; }
    double across() const { return m_across; }

private:
    double m_across;
    double m_down;
    double m_origin;
};

// The x at which a side crosses the height y. Two triangles that share the side get exactly the same result.
double Crossing(PointF a, PointF b, double y) {
    // Ordering the ends makes the arithmetic the same whichever way the side is given. A level
    // side would divide by zero.
    if (a.y > b.y) std::swap(a, b);
    return a.x + (y - a.y) * (double{b.x} - a.x) / (double{b.y} - a.y);
}

// Interpolates between the colours of a quad's corners.
class Shade {
public:
    explicit Shade(const std::array<QuadVertex, 3>& corners)
        : m_channels{Channel(corners, &Colour::alpha), Channel(corners, &Colour::red),
                     Channel(corners, &Colour::green), Channel(corners, &Colour::blue)} {}

    bool sameAcross() const {
        return std::ranges::all_of(m_channels, [](const Plane& channel) { return channel.across() == 0; });
    }
    Texel At(double x, double y) const {
        Texel colour = 0;
        // Alpha comes first and ends up in the top byte. Adding 0.5 rounds 127.6 to 128, and the
        // limits keep a channel from spilling into its neighbour.
        for (const Plane& channel : m_channels)
            colour = colour << 8 | static_cast<Texel>(std::clamp(channel.At(x, y) + 0.5, 0.0, 255.0));
        return colour;
    }

private:
    static Plane Channel(const std::array<QuadVertex, 3>& corners, std::uint8_t Colour::*channel) {
        return {{corners[0].at, corners[1].at, corners[2].at},
                {double(corners[0].colour.*channel), double(corners[1].colour.*channel),
                 double(corners[2].colour.*channel)}};
    }
    std::array<Plane, 4> m_channels;
};

void DrawTriangle(const RenderTarget& target, std::array<QuadVertex, 3> corners, Texture picture, Blend blend,
                  Filter filter) {
    // Once sorted by height, the side from corner 0 to 2 spans all rows; the other end of a row
    // lies on side 0 to 1 above the middle corner and on 1 to 2 from there on.
    std::ranges::sort(corners, {}, [](const QuadVertex& v) { return v.at.y; });
    const std::array at{corners[0].at, corners[1].at, corners[2].at};
    const Rect clip = target.clip();
    const Shade shade{corners};

    const Size size = picture.pixels ? picture.pixels->size() : Size{};
    auto plane = [&](float PointF::*side, int texels) {
        auto value = [&](int i) { return double{corners[i].texture.*side} * texels; };
        return Plane{at, {value(0), value(1), value(2)}};
    };
    const Plane u = plane(&PointF::x, size.width), v = plane(&PointF::y, size.height);
    auto fixed = [](double x, double y) {
        return TexelPoint{static_cast<std::uint32_t>(Fixed(x)), static_cast<std::uint32_t>(Fixed(y))};
    };
    const TexelPoint step = fixed(u.across(), v.across());

    Texel buffer[Stretch + ReadAhead];
    const int bottom = PixelAt(at[2].y, clip.top, clip.bottom);
    for (int y = PixelAt(at[0].y, clip.top, clip.bottom); y < bottom; ++y) {
        const double middle = y + 0.5;
        double from = Crossing(at[0], at[2], middle);
        // The row's middle is never above the chosen side's upper end and always above its lower
        // end, so Crossing gets no level side.
        double to = middle < at[1].y ? Crossing(at[0], at[1], middle) : Crossing(at[1], at[2], middle);
        if (from > to) std::swap(from, to);
        const int right = PixelAt(to, clip.left, clip.right);
        for (int x = PixelAt(from, clip.left, clip.right); x < right; x += Stretch) {
            const int count = std::min(right - x, Stretch);
            const TexelPoint place = fixed(u.At(x + 0.5, middle), v.At(x + 0.5, middle));
            // White is neutral when multiplied, so the colour alone remains. Each stretch fills
            // the buffer again because the shading below overwrites it.
            if (!picture.pixels)
                std::fill_n(buffer, count, White.argb());
            else if (filter == Filter::Point)
                ReadNearest(picture.pixels->pixels<Texel>(), size, place, step, count, buffer);
            else
                ReadMixed(picture.pixels->pixels<Texel>(), size, place, step, count, blend != Blend::Alpha,
                          buffer);

            Texel colour = shade.At(x + 0.5, middle);
            // If the colour varies along the row, it is multiplied into the buffer here, and
            // PaintRow gets white so that it isn't applied twice.
            if (!shade.sameAcross()) {
                for (int i = 0; i < count; ++i)
                    buffer[i] = Multiply(buffer[i], shade.At(x + i + 0.5, middle));
                colour = White.argb();
            }
            PaintRow(target, x, y, buffer, count, colour, blend);
        }
    }
}

} // namespace

void draw_texture_quad(const RenderTarget& target, const Box& box, Texture picture, const QuadStyle& style) {
    DrawUpright(target, box, picture, style);
}

void draw_image32_quad(const RenderTarget& target, Point at, Texture image, const QuadStyle& style) {
    if (!image.pixels) return;
    const Size size = image.pixels->size();
    if (size.width <= MaxQuadSide && size.height <= MaxQuadSide)
        DrawUpright(target, Box::at(at, size), image, style);
}

void draw_solid_quad(const RenderTarget& target, const Box& box, Colour colour, Blend blend) {
    DrawUpright(target, box, {}, {.colour = colour, .blend = blend});
}

void draw_texture_quad_rotated(const RenderTarget& target, const Box& box, Texture picture, float degrees,
                               const QuadStyle& style) {
    if (degrees == 0) return DrawUpright(target, box, picture, style);
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(radians), cosine = std::cos(radians);
    // With y growing downwards this turns clockwise: at 90 degrees a square's top left corner (-1,
    // -1) arrives at the top right. It keeps its texture position (0, 0).
    auto corner = [&](float x, float y) { // x and y are -1 or 1
        const float across = x * box.width / 2, down = y * box.height / 2;
        return QuadVertex{{box.x + box.width / 2 + across * cosine - down * sine,
                           box.y + box.height / 2 + across * sine + down * cosine},
                          style.colour,
                          {(x + 1) / 2, (y + 1) / 2}};
    };
    draw_texture_vertices(target, {corner(-1, 1), corner(-1, -1), corner(1, 1), corner(1, -1)}, picture,
                          style.blend, style.filter);
}

void draw_texture_vertices(const RenderTarget& target, const QuadVertices& vertices, Texture picture,
                           Blend blend, Filter filter) {
    // Clamping to a size of 0 would give the index -1.
    if (picture.pixels && picture.pixels->size().empty()) return;
    const auto& [bottomLeft, topLeft, bottomRight, topRight] = vertices;
    // The triangles share the side from top left to bottom right. Crossing gives both the same x
    // there, so no pixel is blended twice or left out.
    DrawTriangle(target, {bottomLeft, topLeft, bottomRight}, picture, blend, filter);
    DrawTriangle(target, {topLeft, bottomRight, topRight}, picture, blend, filter);
}

void draw_screen_fade(const RenderTarget& target, int level, Blend blend) {
    // Limited before the cast, which would turn 300 into 44.
    const auto opacity = static_cast<std::uint8_t>(std::clamp(level, 0, 255));
    if (target.quads()) draw_solid_quad(target, {0, 0, 800, 600}, {0, 0, 0, opacity}, blend);
}

void draw_view_dim(const RenderTarget& target) {
    if (target.quads()) draw_solid_quad(target, {0, 0, 800, 480}, {0, 0, 0, 128});
}
