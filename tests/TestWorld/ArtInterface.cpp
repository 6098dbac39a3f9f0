// Windows made of lacquered wood, gold and paper.

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"

namespace Art {
namespace {

// Wood with grain along its longer side.
auto Grain(Vec light, Vec dark, bool upright = false) {
    return [=](float x, float y) {
        // Swapping the two coordinates turns the grain by a right angle. They are copies, so the
        // caller's values stay as they are.
        if (upright) std::swap(x, y);
        auto grain = Clouds(x / 46, y / 2.6f, 3, 11);
        return Mix(dark, light, Smooth(0.2f, 0.85f, grain));
    };
}

// The upper and left edges are lit.
void Bevel(Canvas& canvas, float left, float top, float right, float bottom, float round, float strength) {
    canvas.fill(Edge(Block(left, top, right, bottom, round), 1), [=](float x, float y) {
        // Averages the way across and the way down: 0 at the upper left corner, 1 at the lower
        // right and 0.5 along the other diagonal.
        auto dark = Smooth(0.2f, 0.8f, ((x - left) / (right - left) + (y - top) / (bottom - top)) / 2);
        return Ink{Mix(PaleGold, {}, dark), strength * Mix(0.7f, 1, dark)};
    });
}

// The pattern in the corners of windows.
void DrawFret(Canvas& canvas, float x, float y, float sx, float sy) {
    auto line = [&](float x0, float y0, float x1, float y1) {
        auto shape = Stroke(x + sx * x0, y + sy * y0, x + sx * x1, y + sy * y1, 1.6f);
        // The shadow is moved right and down by fixed amounts, without sx and sy, so the light
        // comes from the same side in all four corners.
        canvas.fill([=](float px, float py) { return shape(px - 0.8f, py - 0.9f); }, Ink{{0, 0, 0}, 0.55f});
        canvas.fill(shape, Gilding(y + sy * y0 - 9, y + sy * y1 + 9));
    };
    // The six strokes enclose an angle with two arms, each 6 wide and 18 long. The dot sits in the
    // space between the arms.
    line(3, 3, 21, 3);
    line(3, 3, 3, 21);
    line(21, 3, 21, 9);
    line(21, 9, 9, 9);
    line(3, 21, 9, 21);
    line(9, 21, 9, 9);
    canvas.fill(Disc(x + sx * 15, y + sy * 15, 2.6f), Ink{{0, 0, 0}, 0.4f});
    canvas.fill(Disc(x + sx * 15, y + sy * 15, 1.9f), Gilding(y + sy * 15 - 2, y + sy * 15 + 2));
}

// Limited to the corner, as painting the whole board would take much longer.
void Corner(Canvas& canvas, float x, float y, float sx, float sy) {
    // The pattern reaches 21 pixels from the corner, plus the width of the stroke and its shadow,
    // and must fit into this square.
    constexpr int side = 25;
    Canvas part{{side, side}};
    // For a right or lower corner the pattern starts at the far side of the small picture and
    // grows backwards. In a window 200 wide, the right part is placed at 175, so its corner falls
    // on 200.
    DrawFret(part, sx > 0 ? 0 : side, sy > 0 ? 0 : side, sx, sy);
    canvas.draw(part.picture(),
                {static_cast<int>(x) - (sx > 0 ? 0 : side), static_cast<int>(y) - (sy > 0 ? 0 : side)});
}

} // namespace

Picture DrawWindow(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    // The board, its dark silk, and the frame's shadow on the silk.
    canvas.fill(Block(0, 0, w, h, 5), Grain(Wood, DarkWood));
    canvas.fill(Block(7, 7, w - 7, h - 7, 2), [=](float x, float y) {
        // Diagonal stripes, two pixels lighter and two darker, by just 0.012, give the look of
        // woven cloth.
        auto weave = 0.012f * (std::fmod(x + y, 4.f) < 2 ? 1.f : -1.f);
        auto cloud = Clouds(x / 70, y / 70, 4, 5);
        // Measured from the inner side of the frame, which is 7 wide. The silk is darkened to 0.45
        // there and reaches its full colour 14 pixels further in.
        auto rim = std::min(std::min(x, w - x), std::min(y, h - y)) - 7;
        auto colour = Mix(Rgb(0x231713), Rgb(0x3A2720), cloud) + Vec{weave, weave, weave};
        return Ink{colour * Mix(0.45f, 1, Unit(rim / 14)), 0.94f};
    });
    // Gold along both edges of the frame.
    Bevel(canvas, 0, 0, w, h, 5, 0.8f);
    canvas.fill(Edge(Block(1.5f, 1.5f, w - 1.5f, h - 1.5f, 4), 1), Gilding(0, h));
    canvas.fill(Edge(Block(6, 6, w - 6, h - 6, 2), 1.3f), Gilding(0, h));
    // Two corners take up 50 pixels of a side, so smaller windows go without them. The factors 1 -
    // 2 * right and 1 - 2 * below mirror the pattern: they are 1 at the left and top, -1 at the
    // right and bottom.
    if (size.width >= 60 && size.height >= 60)
        for (float right : {0.f, 1.f})
            for (float below : {0.f, 1.f}) Corner(canvas, right * w, below * h, 1 - 2 * right, 1 - 2 * below);
    return canvas.picture();
}

Picture DrawPanel(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, 3), [=](float x, float y) {
        auto rim = std::min(std::min(x, w - x), std::min(y, h - y));
        // The opacity falls from 0.85 at the border to 0.62 at 8 pixels inside, so more of the
        // background shows through the middle.
        return Ink{Mix(Rgb(0x120A08), Rgb(0x1F1410), Clouds(x / 40, y / 40, 3, 8)),
                   Mix(0.85f, 0.62f, Unit(rim / 8))};
    });
    canvas.fill(Edge(Block(0, 0, w, h, 3), 1), [=](float, float y) {
        return Ink{Mix(Rgb(0x0C0605), Rgb(0x8A6236), Smooth(0.2f, 1, y / h)), 0.9f};
    });
    return canvas.picture();
}

Picture DrawPaper(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, 3), [=](float x, float y) {
        auto rim = std::min(std::min(x, w - x), std::min(y, h - y));
        auto fibre = Clouds(x / 9, y / 2.2f, 2, 21) * 0.06f;
        auto stain = Clouds(x / 60, y / 60, 4, 9);
        // The stain adds up to 8 pixels to the distance from the border, so the browned edge is
        // uneven instead of following the rectangle.
        return Mix(Rgb(0xC9A672), Mix(Paper, Rgb(0xE2C794), stain), Smooth(-2, 16, rim + 8 * stain)) -
               Vec{fibre, fibre, fibre};
    });
    canvas.fill(Edge(Block(0, 0, w, h, 3), 1), Ink{Rgb(0x6B4420), 0.8f});
    return canvas.picture();
}

Picture DrawTitleBar(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, 4), [=](float x, float y) {
        // A band of gloss that grows until 45% of the height and is gone at 55%.
        auto gloss = Smooth(0, 0.45f, y / h) * (1 - Smooth(0.45f, 0.55f, y / h));
        auto middle = 1 - std::abs(x / w * 2 - 1);
        return Mix(DarkLacquer, Lacquer, 0.35f + 0.65f * middle) * (0.8f + 0.35f * (1 - y / h)) +
               Vec{0.1f, 0.07f, 0.05f} * gloss;
    });
    canvas.fill(Edge(Block(0, 0, w, h, 4), 1.4f), Gilding(0, h));
    // A cloud at each end.
    for (float side : {0.f, 1.f}) {
        auto x = Mix(12, w - 12, side);
        // Becomes 1 at the left and -1 at the right, so that both clouds trail towards the middle.
        auto s = 1 - 2 * side;
        auto cloud = Both(Both(Edge(Disc(x, h / 2, 4.2f), 1.3f), Edge(Disc(x + s * 6, h / 2 + 1, 3), 1.2f)),
                          Stroke(x + s * 9, h / 2 + 3.4f, x + s * 22, h / 2 + 3.4f, 1.2f, 0.3f));
        // A cloud reaches 12 + 22 = 34 pixels in from its end. Both need 68, and narrower bars
        // leave too little space between them.
        if (w > 90) canvas.fill(cloud, Gilding(h / 2 - 5, h / 2 + 5));
    }
    return canvas.picture();
}

Picture DrawTrack(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, 3), [=](float x, float y) {
        // Shades across the shorter side, so the same code serves upright and level tracks. A
        // square one counts as level.
        auto across = w < h ? x / w : y / h;
        return Ink{Mix(Rgb(0x0E0705), Rgb(0x3A2419), Smooth(0.1f, 1, across)), 0.92f};
    });
    canvas.fill(Edge(Block(0, 0, w, h, 3), 1), Ink{DarkGold, 0.7f});
    return canvas.picture();
}

Picture DrawGauge(Size size, Vec colour) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, std::min(2.f, h / 3)), [=](float x, float y) {
        auto t = y / h;
        // A narrow line of light at 28% of the height, which is y = 2.8 in a gauge 10 high.
        auto gloss = std::exp(-40 * (t - 0.28f) * (t - 0.28f));
        auto flow = 0.9f + 0.2f * Clouds(x / 14, y / 5, 2, 17);
        return Mix(colour * 1.15f, colour * 0.45f, Smooth(0.25f, 1, t)) * flow +
               Vec{1, 1, 1} * (0.34f * gloss);
    });
    return canvas.picture();
}

Picture DrawSlot(Size size) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    canvas.fill(Block(0, 0, w, h, 2), [=](float x, float y) {
        auto rim = std::min(std::min(x, w - x), std::min(y, h - y));
        return Mix(Rgb(0x0D0705), Rgb(0x32231C), Smooth(0, 9, rim)) * (0.9f + 0.25f * y / h);
    });
    canvas.fill(Edge(Block(0, 0, w, h, 2), 1), [=](float x, float y) {
        // The rim is dark at the upper left and light at the lower right, the reverse of Bevel,
        // which makes the slot look sunken.
        return Mix(Rgb(0x3A2417), Rgb(0xA97C42), Smooth(0.5f, 1.7f, x / w + y / h));
    });
    return canvas.picture();
}

Picture DrawBoard(Size size, const std::vector<Rect>& hollows) {
    Canvas canvas{size};
    canvas.draw(DrawWindow(size), {});
    // The slots come after the window because they cover its silk. Their places count from the
    // board's upper left corner.
    for (const Rect& hollow : hollows) canvas.draw(DrawSlot(hollow.size()), hollow.origin());
    return canvas.picture();
}

Picture DrawMark(Mark mark, int size) {
    Canvas canvas{{size, size}};
    auto s = static_cast<float>(size);
    auto draw = [&](auto shape) {
        // The same shape, one pixel larger and dark, goes first and remains visible as an outline
        // around the gold.
        canvas.fill(Grown(shape, 1), Ink{Rgb(0x1A0B07), 0.8f});
        canvas.fill(shape, Gilding(0, s));
    };
    if (mark == Mark::Person) {
        auto shoulders = [=](float x, float y) {
            // The greater of two distances keeps what lies in both shapes: a wide circle and the
            // area above a straight cut. At size 20 the circle's top is at 11.8 and the head ends
            // at 10.2, so a small gap separates them.
            return std::max(std::hypot((x - s / 2) * 0.95f, y - s * 0.95f) - s * 0.36f, y - s * 0.9f);
        };
        draw(Both(Disc(s / 2, s * 0.32f, s * 0.19f), shoulders));
    } else {
        // A ring, a slanting shaft and two short teeth at a right angle to it, used for any mark
        // other than a person.
        auto ring = Edge(Disc(s * 0.32f, s * 0.34f, s * 0.23f), s * 0.12f);
        auto shaft = Stroke(s * 0.46f, s * 0.48f, s * 0.84f, s * 0.86f, s * 0.12f);
        draw(Both(Both(ring, shaft), Both(Stroke(s * 0.7f, s * 0.72f, s * 0.82f, s * 0.6f, s * 0.1f),
                                          Stroke(s * 0.8f, s * 0.82f, s * 0.92f, s * 0.7f, s * 0.1f))));
    }
    return canvas.picture();
}

Picture DrawLamp(int size, Vec colour) {
    Canvas canvas{{size, size}};
    auto c = static_cast<float>(size) / 2;
    canvas.fill(Disc(c, c, c - 0.5f), Gilding(0, c * 2));
    // Being 1.5 pixels smaller in radius than the disc below, it leaves a golden rim of that
    // width.
    canvas.fill(Disc(c, c, c - 2), [=](float x, float y) {
        auto gloss = std::exp(-(std::pow(x - c * 0.75f, 2.f) + std::pow(y - c * 0.65f, 2.f)) / (c * 0.9f));
        return Mix(colour * 1.1f, colour * 0.45f, std::hypot(x - c, y - c * 0.8f) / c) +
               Vec{0.7f, 0.7f, 0.7f} * gloss;
    });
    return canvas.picture();
}

Picture DrawGlow(Size size) {
    Canvas canvas{size};
    auto edge = Block(2, 2, Width(size) - 2, Height(size) - 2, 3);
    // The absolute value turns the filled block into a band that follows its outline, one pixel to
    // either side.
    canvas.fill([=](float x, float y) { return std::abs(edge(x, y)) - 1; }, Ink{Rgb(0xFFC95A), 0.8f}, 4);
    canvas.fill(Edge(edge, 1.2f), PaleGold);
    return canvas.picture();
}

Picture DrawHalo() {
    constexpr float side = 64, solid = 9;
    Canvas canvas{{64, 64}};
    auto edge = Block(0, 0, side, side, 9);
    canvas.fill(edge, [=](float x, float y) {
        // Stays 0 for the outer 9 pixels and rises to 1 at the centre, 32 pixels from the sides.
        // The halo is therefore solid at its border; at a depth of 20.5 the value is 0.5 and the
        // opacity 0.25, and the centre is clear.
        const float inside = Unit((-edge(x, y) - solid) / (side / 2 - solid));
        return Ink{Mix(Rgb(0xFFE25A), Rgb(0xFFA020), inside), std::pow(1 - inside, 2.f)};
    });
    return canvas.picture();
}

} // namespace Art
