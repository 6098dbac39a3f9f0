// Buttons and other controls.

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"

namespace Art {
namespace {

// Draws a button's sign.
void PutSign(Canvas& canvas, Sign sign, float x, float y, float size, auto paint) {
    // dx and dy point to the tip. The other corners lie 0.6 of that way behind the centre and the
    // full way to either side. For Up the tip is 0.85 above the centre and the base 0.51 below it,
    // as y grows downwards.
    auto arrow = [&](float dx, float dy) {
        canvas.fill(Outline({{x + dx * size, y + dy * size, 0},
                             {x - dx * size * 0.6f + dy * size, y - dy * size * 0.6f + dx * size, 0},
                             {x - dx * size * 0.6f - dy * size, y - dy * size * 0.6f - dx * size, 0}}),
                    paint);
    };
    // Ends are given in units of size from the centre. The least width of 1.6 keeps lines visible
    // when size is below about 3.8.
    auto line = [&](float x0, float y0, float x1, float y1) {
        canvas.fill(
            Stroke(x + x0 * size, y + y0 * size, x + x1 * size, y + y1 * size, std::max(1.6f, size * 0.42f)),
            paint);
    };
    switch (sign) {
    case Sign::None:
        break;
    case Sign::Up:
        arrow(0, -0.85f);
        break;
    case Sign::Down:
        arrow(0, 0.85f);
        break;
    case Sign::Left:
        arrow(-0.85f, 0);
        break;
    case Sign::Right:
        arrow(0.85f, 0);
        break;
    case Sign::Close:
        line(-0.75f, -0.75f, 0.75f, 0.75f), line(0.75f, -0.75f, -0.75f, 0.75f);
        break;
    case Sign::Check:
        line(-0.9f, 0.05f, -0.25f, 0.75f), line(-0.25f, 0.75f, 0.95f, -0.7f);
        break;
    case Sign::Plus:
        line(0, -0.85f, 0, 0.85f), line(-0.85f, 0, 0.85f, 0);
        break;
    case Sign::Minus:
        line(-0.85f, 0, 0.85f, 0);
        break;
    case Sign::Gear: {
        // The radius changes between 0.82 and 1.02 of size eight times around, which makes eight
        // teeth. The result is negative inside, as a distance to the edge.
        auto teeth = [=](float px, float py) {
            auto a = std::atan2(py - y, px - x);
            return std::hypot(px - x, py - y) - size * (0.82f + 0.2f * Smooth(-0.2f, 0.2f, std::cos(a * 8)));
        };
        canvas.fill(Without(teeth, Disc(x, y, size * 0.36f)), paint);
        break;
    }
    case Sign::Talk:
        // Both joins the shapes into a single fill. Filled one after the other, they would darken
        // their overlap when the paint is a half-transparent shadow.
        canvas.fill(Both(Block(x - size, y - size * 0.8f, x + size, y + size * 0.45f, size * 0.4f),
                         Outline({{x - size * 0.5f, y + size * 0.2f, 0},
                                  {x + size * 0.2f, y + size * 0.3f, 0},
                                  {x - size * 0.6f, y + size, 0}})),
                    paint);
        break;
    case Sign::Letter:
        canvas.fill(Edge(Block(x - size, y - size * 0.7f, x + size, y + size * 0.7f), 1.3f), paint);
        canvas.fill(Both(Stroke(x - size, y - size * 0.6f, x, y + size * 0.1f, 1.3f),
                         Stroke(x + size, y - size * 0.6f, x, y + size * 0.1f, 1.3f)),
                    paint);
        break;
    case Sign::People:
        for (float side : {-0.55f, 0.55f}) {
            auto px = x + side * size;
            canvas.fill(Both(Disc(px, y - size * 0.5f, size * 0.36f),
                             Block(px - size * 0.45f, y, px + size * 0.45f, y + size * 0.9f, size * 0.4f)),
                        paint);
        }
        break;
    case Sign::Banner:
        line(-0.7f, -0.9f, -0.7f, 1);
        canvas.fill(Outline({{x - size * 0.6f, y - size * 0.9f, 0},
                             {x + size, y - size * 0.4f, 0},
                             {x - size * 0.6f, y + size * 0.2f, 0}}),
                    paint);
        break;
    case Sign::Gate:
        line(-0.6f, -0.4f, -0.6f, 1), line(0.6f, -0.4f, 0.6f, 1), line(-1, -0.7f, 1, -0.7f),
            line(-0.8f, -0.1f, 0.8f, -0.1f);
        break;
    case Sign::Map:
        canvas.fill(Edge(Block(x - size, y - size * 0.8f, x + size, y + size * 0.8f), 1.3f), paint);
        canvas.fill(Both(Disc(x + size * 0.3f, y - size * 0.1f, size * 0.3f),
                         Stroke(x - size * 0.7f, y + size * 0.5f, x, y + size * 0.1f, 1.2f)),
                    paint);
        break;
    case Sign::Grip:
        // The gaps follow size, but the dots keep their radius.
        for (float i : {-1.f, 0.f, 1.f}) canvas.fill(Disc(x, y + i * size, 1.2f), paint);
        break;
    }
}

void Grey(Picture& picture) {
    for (auto& pixel : picture.pixels) {
        // Even a brightness of 1 gives only 0.83, which leaves room below 255. A larger value
        // would spill into the next colour's bits when shifted.
        auto grey = Brightness(Rgb(pixel)) * 0.75f + 0.08f;
        auto faded = Mix(Rgb(pixel), Vec{grey, grey * 0.97f, grey * 0.92f}, 0.9f) * 255;
        // The top byte, the opacity, is kept as it was.
        pixel = (pixel & 0xFF000000) | static_cast<std::uint32_t>(faded.x) << 16 |
                static_cast<std::uint32_t>(faded.y) << 8 | static_cast<std::uint32_t>(faded.z);
    }
}

// Draws a sign in the middle of a button. It moves down when the button is pressed.
template <typename PutOn>
ButtonFaces Button(Size size, PutOn putOn) {
    // The faces are, in order, at rest, under the pointer, pressed and disabled.
    ButtonFaces faces;
    auto w = Width(size);
    auto h = Height(size);
    // Small buttons get smaller corners: a shorter side of 12 gives 3, and from 16 on it stays 4.
    auto round = std::min(4.f, std::min(w, h) * 0.25f);
    for (std::size_t state = 0; state < faces.size(); ++state) {
        bool hover = state == 1;
        bool pressed = state == 2;
        Canvas canvas{size};
        // Three blocks lie on top of each other, each smaller than the last, and leave a dark line
        // and a gilded rim around the face. The order of the fills matters.
        canvas.fill(Block(0, 0, w, h, round), Rgb(0x1A0B07));
        canvas.fill(Block(1, 1, w - 1, h - 1, round - 0.5f), Gilding(0, h));
        canvas.fill(Block(2.2f, 2.2f, w - 2.2f, h - 2.2f, round - 1), [=](float x, float y) {
            // Pressing turns the shading upside down, so the face looks pushed in.
            auto t = pressed ? 1 - y / h : y / h;
            auto colour =
                Mix(hover ? Rgb(0xC4532F) : Rgb(0x9C3A26), hover ? Rgb(0x6E2115) : Rgb(0x4E150F), t);
            auto gloss = pressed ? 0.f : 0.16f * (1 - Smooth(0.36f, 0.5f, t));
            // Noise stretched far more along x than along y gives streaks like wood. Taking away
            // 0.5 lets them both lighten and darken.
            auto grain = 0.05f * (Clouds(x / 30, y / 2.4f, 2, 3) - 0.5f);
            return colour * (pressed ? 0.72f : 1.f) +
                   Vec{gloss + grain, gloss * 0.85f + grain, gloss * 0.7f + grain};
        });
        putOn(canvas, pressed ? 1 : 0, hover ? PaleGold : Mix(Gold, PaleGold, 0.45f));
        faces[state] = canvas.picture();
    }
    // The last face was drawn as if at rest, sign included, and only now loses its colour.
    Grey(faces[3]);
    return faces;
}

// A board that lights up when it is chosen.
Picture Board(Size size, std::size_t state, float top, float bottom) {
    Canvas canvas{size};
    auto w = Width(size);
    auto h = Height(size);
    auto shape = Block(0, top, w, bottom, 5);
    // One colour for each state, so state must be below 4. Here 2 means chosen.
    constexpr Vec colours[] = {Rgb(0x4A2C1E), Rgb(0x6B4029), Lacquer, Rgb(0x38302C)};
    canvas.fill(shape, [=](float x, float y) {
        return Mix(colours[state], DarkWood, Smooth(state == 2 ? 0.2f : 0, 1.2f, y / h)) *
               (0.92f + 0.16f * Clouds(x / 30, y / 3, 2, 4));
    });
    canvas.fill(Edge(shape, 1.2f), [=](float x, float y) {
        return Ink{Gilding(0, h)(x, y), state == 1 || state == 2 ? 1.f : 0.55f};
    });
    return canvas.picture();
}

} // namespace

ButtonFaces DrawButton(Size size, Sign sign) {
    return Button(size, [=](Canvas& canvas, int sunk, Vec colour) {
        auto x = Width(size) / 2 + static_cast<float>(sunk);
        auto y = Height(size) / 2 + static_cast<float>(sunk);
        // Signs from Gear onwards are drawn larger. This compares enum values, so a new sign's
        // place in Sign decides its size.
        auto half = std::min(Width(size), Height(size)) * (sign >= Sign::Gear ? 0.3f : 0.24f);
        // The shadow comes first, a little to the right and below, so that the sign covers most of
        // it.
        PutSign(canvas, sign, x + 0.8f, y + 1, half, Ink{{0, 0, 0}, 0.6f});
        PutSign(canvas, sign, x, y, half, colour);
    });
}

ButtonFaces DrawButton(Size size, const Picture& icon) {
    // Centres the icon in whole pixels. When the space left is odd, the extra pixel goes to the
    // right or bottom: 13 gives 6 before the icon.
    Point corner{(size.width - icon.size.width) / 2, (size.height - icon.size.height) / 2};
    // The colour is ignored because an icon brings its own. Capturing by reference works since
    // Button finishes drawing before it returns.
    return Button(size, [&](Canvas& canvas, int sunk, Vec) {
        canvas.draw(icon, corner - icon.place + Point{sunk, sunk});
    });
}

ButtonFaces DrawTab(Size size) {
    ButtonFaces faces;
    // The chosen tab stands 2 higher than the others. Its bottom lies 8 below the picture, which
    // cuts off the lower edge and round corners and leaves the tab open downwards.
    for (std::size_t i = 0; i < faces.size(); ++i)
        faces[i] = Board(size, i, i == 2 ? 0 : 2, Height(size) + 8);
    return faces;
}

ButtonFaces DrawRow(Size size) {
    ButtonFaces faces;
    // Ending 1 above the bottom leaves a thin gap between rows placed under each other.
    for (std::size_t i = 0; i < faces.size(); ++i) faces[i] = Board(size, i, 0, Height(size) - 1);
    return faces;
}

ButtonFaces DrawCheckBox(int size, bool checked, bool round) {
    ButtonFaces faces;
    auto s = static_cast<float>(size);
    for (std::size_t state = 0; state < faces.size(); ++state) {
        Canvas canvas{{size, size}};
        // Half the block's width as the corner radius turns it into a circle.
        auto corner = round ? s / 2 - 0.5f : 2.f;
        canvas.fill(Block(0.5f, 0.5f, s - 0.5f, s - 0.5f, corner), Rgb(0x1A0B07));
        canvas.fill(Edge(Block(0.5f, 0.5f, s - 0.5f, s - 0.5f, corner), 1.5f), Gilding(0, s));
        // Only the pointer changes the box itself. A pressed box looks the same as one at rest.
        if (state == 1) canvas.fill(Block(2, 2, s - 2, s - 2, corner - 1), Ink{Gold, 0.25f});
        auto ink = state == 3 ? Rgb(0x8B8178) : Rgb(0xFFD36B);
        if (checked && round) canvas.fill(Disc(s / 2, s / 2, s * 0.22f), ink);
        // The two strokes share the point at 0.43 and 0.72, and the longer one gets thinner
        // towards its end.
        if (checked && !round)
            canvas.fill(Both(Stroke(s * 0.24f, s * 0.52f, s * 0.43f, s * 0.72f, s * 0.15f),
                             Stroke(s * 0.43f, s * 0.72f, s * 0.78f, s * 0.26f, s * 0.17f, s * 0.1f)),
                        ink);
        faces[state] = canvas.picture();
    }
    return faces;
}

} // namespace Art
