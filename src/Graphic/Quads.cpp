#include "Graphic/Quads.h"

#include "Graphic/PixelMath.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace {

using Argb = std::uint32_t;
constexpr Argb RedBlue = 0x00FF00FF;

constexpr Argb Over255(Argb product) { // rounded, for up to 255 * 255
    product += 128;
    return (product + (product >> 8)) >> 8;
}

constexpr Argb Multiply(Argb a, Argb b) {
    auto channel = [=](int shift) { return Over255((a >> shift & 255) * (b >> shift & 255)) << shift; };
    return channel(24) | channel(16) | channel(8) | channel(0);
}

constexpr Argb BlendAlpha(Argb own, Argb below) {
    Argb opacity = own >> 24, rest = 255 - opacity;
    // Red and blue in one multiplication.
    Argb redBlue = (own & RedBlue) * opacity + (below & RedBlue) * rest + 0x00800080;
    redBlue = (redBlue + (redBlue >> 8 & RedBlue)) >> 8 & RedBlue;
    return redBlue | Over255((own >> 8 & 255) * opacity + (below >> 8 & 255) * rest) << 8;
}

template <typename Light>
constexpr Argb EachChannel(Argb own, Argb below, Light light) {
    Argb opacity = own >> 24;
    auto channel = [=](int shift) {
        Argb b = below >> shift & 255;
        return std::min<Argb>(light(own >> shift & 255, b) + b * opacity, 255 * 255);
    };
    return Over255(channel(16)) << 16 | Over255(channel(8)) << 8 | Over255(channel(0));
}
constexpr Argb BlendGlow(Argb own, Argb below) {
    return EachChannel(own, below, [](Argb o, Argb b) { return o * b; });
}
constexpr Argb BlendFlash(Argb own, Argb below) {
    return EachChannel(own, below, [](Argb o, Argb b) { return o * (255 - b); });
}

// Puts a row of a quad onto the screen: its own pixels times the colour, or the colour alone.
void PaintRow(const RenderTarget& target, int x, int y, const Argb* own, int count, Argb colour,
              Blend blend) {
    auto withScreen = [&]<typename Screen>(Screen) {
        auto* below = target.picture().row<typename Screen::Pixel>(y).data() + x;
        auto lay = [&](auto rule) {
            if constexpr (std::is_same_v<Screen, Screen888>)
                EachPixel(below, own ? own : below, count, rule);
            else
                for (int i = 0; i < count; ++i)
                    below[i] = Screen::Narrow(rule(own ? own[i] : 0, Screen::Widen(below[i])));
        };
        auto paint = [&](auto mix) {
            if (!own)
                lay([=](Argb, Argb b) { return mix(colour, b); });
            else if (colour == White.argb())
                lay(mix);
            else
                lay([=](Argb o, Argb b) { return mix(Multiply(o, colour), b); });
        };
        switch (blend) {
        case Blend::Alpha:
            return paint([](Argb o, Argb b) { return BlendAlpha(o, b); });
        case Blend::Glow:
            return paint([](Argb o, Argb b) { return BlendGlow(o, b); });
        case Blend::Flash:
            return paint([](Argb o, Argb b) { return BlendFlash(o, b); });
        }
    };
    OnScreen(target.depth(), withScreen);
}

// The first whole pixel whose middle isn't left of an edge, between two others.
int PixelAt(double edge, int least, int most) {
    double pixel = std::ceil(edge - 0.5);
    return pixel > least ? pixel < most ? static_cast<int>(pixel) : most : least;
}

constexpr int One = 1 << 16; // texel; places between them are counted in parts of it

Argb Mix(Argb a, Argb b, Argb part) { // of 256
    auto half = [=](int shift) {
        Argb from = a >> shift & RedBlue;
        return (from + (((b >> shift & RedBlue) - from) * part >> 8)) & RedBlue;
    };
    return half(0) | half(8) << 8;
}

// Reads a picture between its texels. Beyond its sides it goes on with the last ones.
class Sampler {
public:
    Sampler(const PixelBuffer& picture, Filter filter)
        : m_picture{picture}, m_linear{filter == Filter::Linear} {}

    struct Place {
        std::int64_t x;
        std::int64_t y;
    };

    // The texels along a line; may be those of the picture itself.
    const Argb* Read(Place place, Place step, int count, Argb* buffer) const {
        if (m_linear) place = {place.x - One / 2, place.y - One / 2};
        const bool between = m_linear && ((place.x | place.y) & 0xFFFF) != 0;
        if (step.x == One && step.y == 0 && !between && place.x >= 0 &&
            (place.x >> 16) + count <= m_picture.size().width)
            return Row(place.y).data() + (place.x >> 16);
        for (int i = 0; i < count; ++i, place = {place.x + step.x, place.y + step.y})
            buffer[i] = m_linear ? Between(place) : Texel(Row(place.y), place.x);
        return buffer;
    }

private:
    std::span<const Argb> Row(std::int64_t y) const {
        return m_picture.row<Argb>(
            static_cast<int>(std::clamp<std::int64_t>(y >> 16, 0, m_picture.size().height - 1)));
    }
    static Argb Texel(std::span<const Argb> row, std::int64_t x) {
        return row[std::clamp<std::int64_t>(x >> 16, 0, static_cast<std::int64_t>(row.size()) - 1)];
    }
    Argb Between(Place place) const {
        auto upper = Row(place.y), lower = Row(place.y + One);
        Argb across = place.x >> 8 & 255, down = place.y >> 8 & 255;
        return Mix(Mix(Texel(upper, place.x), Texel(upper, place.x + One), across),
                   Mix(Texel(lower, place.x), Texel(lower, place.x + One), across), down);
    }

    const PixelBuffer& m_picture;
    bool m_linear;
};

constexpr int Stretch = 256; // pixels that are read and painted at a time

std::int64_t Fixed(double texels) { return static_cast<std::int64_t>(std::clamp(texels, -1e6, 1e6) * One); }

void DrawUpright(const RenderTarget& target, const Box& box, Texture picture, const QuadStyle& style) {
    const Rect clip = target.clip();
    const int left = PixelAt(box.x, clip.left, clip.right);
    const int right = PixelAt(box.x + box.width, clip.left, clip.right);
    const int top = PixelAt(box.y, clip.top, clip.bottom);
    const int bottom = PixelAt(box.y + box.height, clip.top, clip.bottom);
    const Argb colour = style.colour.argb();
    if (left >= right) return;
    if (!picture.pixels) {
        for (int y = top; y < bottom; ++y)
            PaintRow(target, left, y, nullptr, right - left, colour, style.blend);
        return;
    }

    const Size texels = picture.pixels->size();
    const double across = texels.width / box.width, down = texels.height / box.height;
    const Sampler sampler{*picture.pixels, style.filter};
    Argb buffer[Stretch + ReadAhead];
    for (int y = top; y < bottom; ++y)
        for (int x = left; x < right; x += Stretch) {
            const int count = std::min(right - x, Stretch);
            auto* own = sampler.Read({Fixed((x + 0.5 - box.x) * across), Fixed((y + 0.5 - box.y) * down)},
                                     {Fixed(across), 0}, count, buffer);
            PaintRow(target, x, y, own, count, colour, style.blend);
        }
}

// A value that changes evenly over a triangle.
class Plane {
public:
    Plane(const std::array<Spot, 3>& at, const std::array<double, 3>& values) {
        const double x1 = at[1].x - at[0].x, y1 = at[1].y - at[0].y, v1 = values[1] - values[0];
        const double x2 = at[2].x - at[0].x, y2 = at[2].y - at[0].y, v2 = values[2] - values[0];
        const double area = x1 * y2 - x2 * y1;
        across = (v1 * y2 - v2 * y1) / area;
        m_down = (v2 * x1 - v1 * x2) / area;
        m_origin = values[0] - across * at[0].x - m_down * at[0].y;
    }
    double At(double x, double y) const { return m_origin + across * x + m_down * y; }

    double across;

private:
    double m_down;
    double m_origin;
};

// Where a side crosses a height. Neighbours get the same answer for the side that they share.
double Crossing(Spot a, Spot b, double y) {
    if (a.y > b.y) std::swap(a, b);
    return a.x + (y - a.y) * (double{b.x} - a.x) / (double{b.y} - a.y);
}

void DrawTriangle(const RenderTarget& target, std::array<QuadVertex, 3> corners, Texture picture, Blend blend,
                  Filter filter) {
    std::ranges::sort(corners, {}, [](const QuadVertex& v) { return v.at.y; });
    const std::array at{corners[0].at, corners[1].at, corners[2].at};
    const Rect clip = target.clip();

    auto plane = [&](auto value) {
        return Plane{at, {double(value(corners[0])), double(value(corners[1])), double(value(corners[2]))}};
    };
    const Size texels = picture.pixels ? picture.pixels->size() : Size{};
    const Plane u = plane([&](auto& v) { return v.texture.x * texels.width; });
    const Plane v = plane([&](auto& c) { return c.texture.y * texels.height; });
    const bool even = corners[0].colour == corners[1].colour && corners[0].colour == corners[2].colour;
    const std::array channels{
        plane([](auto& c) { return c.colour.alpha; }), plane([](auto& c) { return c.colour.red; }),
        plane([](auto& c) { return c.colour.green; }), plane([](auto& c) { return c.colour.blue; })};
    auto colourAt = [&](double x, double y) {
        Argb colour = 0;
        for (auto& channel : channels)
            colour = colour << 8 | static_cast<Argb>(std::clamp(channel.At(x, y) + 0.5, 0.0, 255.0));
        return colour;
    };

    Argb buffer[Stretch + ReadAhead];
    const int bottom = PixelAt(at[2].y, clip.top, clip.bottom);
    for (int y = PixelAt(at[0].y, clip.top, clip.bottom); y < bottom; ++y) {
        const double middle = y + 0.5;
        double from = Crossing(at[0], at[2], middle);
        double to = middle < at[1].y ? Crossing(at[0], at[1], middle) : Crossing(at[1], at[2], middle);
        if (from > to) std::swap(from, to);
        const int right = PixelAt(to, clip.left, clip.right);
        for (int x = PixelAt(from, clip.left, clip.right); x < right; x += Stretch) {
            const int count = std::min(right - x, Stretch);
            const Argb* own = nullptr;
            if (picture.pixels)
                own = Sampler{*picture.pixels, filter}.Read(
                    {Fixed(u.At(x + 0.5, middle)), Fixed(v.At(x + 0.5, middle))},
                    {Fixed(u.across), Fixed(v.across)}, count, buffer);
            if (!even) {
                for (int i = 0; i < count; ++i) {
                    auto colour = colourAt(x + i + 0.5, middle);
                    buffer[i] = own ? Multiply(own[i], colour) : colour;
                }
                own = buffer;
            }
            PaintRow(target, x, y, own, count, even ? corners[0].colour.argb() : White.argb(), blend);
        }
    }
}

} // namespace

void draw_texture_quad(const RenderTarget& target, const Box& box, Texture picture, const QuadStyle& style) {
    DrawUpright(target, box, picture, style);
}

void draw_solid_quad(const RenderTarget& target, const Box& box, Colour colour, Blend blend) {
    DrawUpright(target, box, {}, {.colour = colour, .blend = blend});
}

void draw_texture_quad_rotated(const RenderTarget& target, const Box& box, Texture picture, float degrees,
                               const QuadStyle& style) {
    if (degrees == 0) return DrawUpright(target, box, picture, style);
    const float radians = degrees * std::numbers::pi_v<float> / 180;
    const float sine = std::sin(radians), cosine = std::cos(radians);
    auto corner = [&](float x, float y) { // from -1 to 1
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
    const auto& [bottomLeft, topLeft, bottomRight, topRight] = vertices;
    DrawTriangle(target, {bottomLeft, topLeft, bottomRight}, picture, blend, filter);
    DrawTriangle(target, {topLeft, bottomRight, topRight}, picture, blend, filter);
}

void draw_screen_fade(const RenderTarget& target, int level) {
    const auto opacity = static_cast<std::uint8_t>(std::clamp(level, 0, 255));
    if (target.quads()) draw_solid_quad(target, {0, 0, 800, 600}, {0, 0, 0, opacity});
}

void draw_view_dim(const RenderTarget& target) {
    if (target.quads()) draw_solid_quad(target, {0, 0, 800, 480}, {0, 0, 0, 128});
}
