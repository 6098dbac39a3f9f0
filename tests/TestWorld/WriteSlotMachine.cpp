/*
 * Paints the slot machine's pictures with shapes and inks and returns them as one flat group. A
 * picture is known only by its place in that group, so the order in which SlotMachinePictures adds
 * them matters as much as what they show. The drawing functions each start a canvas of a fixed
 * size, paint from back to front and return the picture. The exception is DrawCoin, which paints
 * on a canvas that DrawSparkle lends it.
 */
#include "TestWorld/WriteSlotMachine.h"

#include "TestWorld/ArtCanvas.h"

using Art::Ink, Art::Rgb;

namespace {

constexpr Size Machine{470, 400}, Symbol{77, 37}, Lantern{48, 76}, Coin{160, 160};
// Both counts decide where later pictures land in the group. Lights has to stay above 1, because
// the brightness is divided by Lights - 1.
constexpr int Lights = 6, Frames = 8;

// A lacquered cabinet with a curved roof, and windows for the owner, his words, the reels and the prize.
Art::Picture DrawMachine() {
    Art::Canvas canvas{Machine};
    const auto body = Art::Block(8, 34, 462, 396, 14);
    const auto crest = Art::Both(Art::Block(80, 4, 390, 60, 26), Art::Block(36, 22, 434, 60, 18));
    const auto cabinet = Art::Both(body, crest);
    // The dark shape is three pixels larger and comes first, so the cabinet painted over it leaves
    // a dark outline.
    canvas.fill(Art::Grown(cabinet, 3), Rgb(0x1C0705));
    canvas.fill(cabinet, [](float x, float y) {
        // It is 0 in the middle at x = 235 and 1 at the canvas's left and right borders. The
        // square keeps the middle bright: near the left edge, at x = 8 and y = 34, the mix is
        // about 0.74 of the way to the dark red, but only 0.04 in the middle at that height.
        const float side = std::abs(x - 235) / 235;
        // The pattern is stretched far more along x than along y, which makes streaks that run
        // sideways like wood.
        const float grain = Art::Clouds(x / 60, y / 9, 3, 5);
        return Art::Mix(Rgb(0xA83222), Rgb(0x4E120D), Art::Unit(0.75f * side * side + y / 900)) *
               (0.88f + 0.24f * grain);
    });
    canvas.fill(Art::Edge(Art::Grown(cabinet, -3), 3), Art::Gilding(0, 400));
    canvas.fill(Art::Edge(Art::Block(18, 44, 452, 386, 8), 1.2f), Art::Gilding(40, 390));

    constexpr Rect hollows[] = {{53, 32, 128, 113},   {127, 32, 420, 113}, {95, 169, 341, 295},
                                {382, 136, 442, 224}, {40, 348, 430, 378}, {34, 169, 80, 295}};
    // The order counts where frames overlap. The second window begins at x = 127, just inside the
    // first, so its frame from x = 123 covers the first one's right border and the two share one
    // bar.
    for (const Rect& hollow : hollows) {
        const auto at = [](int value) { return static_cast<float>(value); };
        const auto frame = Art::Block(at(hollow.left) - 4, at(hollow.top) - 4, at(hollow.right) + 4,
                                      at(hollow.bottom) + 4, 6);
        canvas.fill(frame, Art::Gilding(at(hollow.top) - 6, at(hollow.bottom) + 6));
        // The frame reaches 4 pixels beyond the hollow and the dark inside is 3.5 smaller, which
        // leaves a golden rim and lets the dark pass the hollow's edge by half a pixel.
        canvas.fill(Art::Grown(frame, -3.5f), [=](float, float y) {
            return Art::Mix(Rgb(0x0C0504), Rgb(0x3A1A12), (y - at(hollow.top)) / at(hollow.height()));
        });
    }
    Art::Lettering letters;
    const auto title = letters.draw(U"财神到", 20);
    canvas.draw(title, {(Machine.width - title.size.width) / 2, 7});
    // The letters stand below each other at 186, 220 and 254, in the narrow window on the left,
    // which has to be painted before them.
    int y = 186;
    for (const auto* letter : {U"招", U"财", U"宝"}) {
        canvas.draw(letters.draw(letter, 24), {44, y});
        y += 34;
    }
    for (const float x : {57.f, 413.f}) { // studs
        canvas.fill(Art::Disc(x, 322, 9), Art::Gilding(312, 334));
        canvas.fill(Art::Disc(x, 322, 5), Rgb(0x8A2A1C));
    }
    return canvas.picture();
}

// A paper lantern that lights up.
Art::Picture DrawLantern(float light) {
    Art::Canvas canvas{Lantern};
    constexpr float middle = 24, centre = 34;
    // The distance to an ellipse with half axes of 18 and 22: 0 on its edge, as at (42, 34),
    // negative inside and -18 at the centre. It is in true pixels only sideways.
    const auto paper = [](float x, float y) {
        return (std::hypot((x - middle) / 18, (y - centre) / 22) - 1) * 18;
    };
    // The wide, soft glow comes first, so the paper covers its middle. With light 0 it has no
    // opacity.
    canvas.fill(paper, Ink{Rgb(0xFFC060), 0.75f * light}, 16);
    canvas.fill(Art::Stroke(middle, 2, middle, 14, 2), Art::Gold);
    canvas.fill(paper, [=](float x, float y) {
        const float away = std::hypot((x - middle) / 18, (y - centre) / 22);
        // A wave of about 6 pixels, between 0.8 and 1, draws the ribs.
        const float rib = 0.9f + 0.1f * std::cos((x - middle) * 1.05f);
        const auto dark = Art::Mix(Rgb(0x7A1E16), Rgb(0x3A0C0A), away);
        // The square keeps the lit centre pale for longer: halfway to the edge only a quarter of
        // the orange is mixed in.
        const auto bright = Art::Mix(Rgb(0xFFF4C0), Rgb(0xF0582C), away * away);
        return Art::Mix(dark, bright, light) * rib;
    });
    for (const float y : {13.f, 55.f})
        canvas.fill(Art::Block(14, y - 2, 34, y + 2, 1), Art::Gilding(y - 3, y + 3));
    for (const float x : {20.f, 24.f, 28.f}) canvas.fill(Art::Stroke(x, 58, x, 73, 1.6f), Art::Gold);
    return canvas.picture();
}

Art::Picture DrawSymbol(const Art::Item& thing, std::uint32_t silk) {
    Art::Canvas canvas{Symbol};
    canvas.fill(Art::Everywhere(), [silk](float x, float y) {
        const float weave = Art::Clouds(x / 7, y / 7, 2, 3);
        return Rgb(silk) * (0.8f + 0.3f * weave);
    });
    // These lines lie exactly on the top and bottom border, so the canvas cuts off half of their
    // width.
    for (const float y : {0.f, 37.f}) canvas.fill(Art::Stroke(0, y, 77, y, 1.6f), Art::DarkGold);
    // An item of 35 pixels is centred here: (77 - 35) / 2 = 21 and (37 - 35) / 2 = 1.
    canvas.draw(Art::DrawItem(thing, 35), {21, 1});
    return canvas.picture();
}

Art::Picture DrawShine() {
    Art::Canvas canvas{Symbol};
    const auto edge = Art::Block(2, 2, 75, 35, 4);
    // The weak fill lets a symbol underneath show through, while the border is nearly opaque.
    canvas.fill(edge, Ink{Rgb(0xFFE9A0), 0.28f});
    canvas.fill(Art::Edge(edge, 3), Ink{Rgb(0xFFF6D0), 0.95f}, 2);
    return canvas.picture();
}

// A coin, seen from an angle: 0 shows its face, 1 its edge.
void DrawCoin(Art::Canvas& canvas, Art::Vec at, float radius, float turned, float opacity) {
    // The lower limit leaves a thin strip of a coin seen from its edge, and keeps the division by
    // wide below away from zero.
    const float wide = std::max(1 - turned, 0.12f);
    const auto round = [=](float size) {
        return [=](float x, float y) {
            // Dividing by wide squeezes the circle: with 0.5, a radius of 40 ends 20 pixels from
            // the centre. It also makes the distance grow too fast sideways, which the factor 0.7
            // partly evens out for narrow coins.
            return (std::hypot((x - at.x) / wide, y - at.y) - size) * (wide < 0.5f ? 0.7f : 1);
        };
    };
    const auto ink = [=](Art::Vec colour) { return Ink{colour, opacity}; };
    canvas.fill(round(radius + 1.2f), ink(Rgb(0x5A3208)));
    canvas.fill(round(radius), [=](float x, float y) {
        // The brightest point lies a third of the radius to the left of and above the centre, and
        // the gleam fades to nothing one radius away from it.
        const float gleam = Art::Unit(1 - std::hypot(x - at.x + radius / 3, y - at.y + radius / 3) / radius);
        return ink(Art::Mix(Rgb(0xE0A030), Rgb(0xFFF3B8), gleam));
    });
    canvas.fill(Art::Edge(round(radius * 0.82f), radius * 0.1f), ink(Rgb(0xA86A18)));
    const float hole = radius * 0.24f;
    canvas.fill(Art::Block(at.x - hole * wide, at.y - hole, at.x + hole * wide, at.y + hole),
                ink(Rgb(0x6A3C0C)));
}

// Three ways to sparkle: one coin turns, several fly apart, or a star flashes.
Art::Picture DrawSparkle(int kind, int frame) {
    Art::Canvas canvas{Coin};
    // The middle of the frame's share of time: 0.0625 for the first and 0.9375 for the last, so
    // neither 0 nor 1 occurs.
    const float time = (static_cast<float>(frame) + 0.5f) / Frames;
    // Fades in and out: about 0.53 in frame 0, 1 in the middle and about 0.41 in frame 7.
    const float seen = std::min(1.f, 2.5f * std::min(time + 0.15f, 1.1f - time));
    if (kind == 0) {
        // The coin rises by up to 30 pixels and falls back, while it shows its edge at a quarter
        // and at three quarters of the time.
        DrawCoin(canvas, {80, 80 - 30 * std::sin(time * Art::Pi)}, 40,
                 1 - std::abs(std::cos(time * 2 * Art::Pi)), seen);
    } else if (kind == 1) {
        for (int coin = 0; coin < 7; ++coin) {
            const float angle = static_cast<float>(coin) * 2 * Art::Pi / 7 + 0.3f;
            // The root makes the coins start fast and slow down. The term with time * time below
            // pulls them down more and more, like weight.
            const float way = 62 * std::sqrt(time);
            DrawCoin(canvas, {80 + way * std::cos(angle), 74 + way * std::sin(angle) + 22 * time * time}, 12,
                     std::abs(std::sin(time * 7 + static_cast<float>(coin))), seen);
        }
    } else {
        const float reach = 70 * std::sin(time * Art::Pi);
        canvas.fill(
            [=](float x, float y) {
                const float dx = std::abs(x - 80), dy = std::abs(y - 80);
                // The sum of roots gives a star with four thin points. With a reach of 64 it
                // extends 64 pixels along the axes, but only to (16, 16) on the diagonal, as 4 + 4
                // = 8. The limit of 0.1 keeps its size above zero.
                return std::sqrt(dx) + std::sqrt(dy) - std::sqrt(std::max(reach, 0.1f));
            },
            Ink{Rgb(0xFFF2B0), seen}, 2);
        DrawCoin(canvas, {80, 80}, 18, 0, seen);
    }
    return canvas.picture();
}

} // namespace

// Number 0 is the machine, 1 to 6 are the lanterns from dark to bright, 7 to 21 the symbols, 22
// the shine, and from 23 on come the sparkles. A symbol added to the table moves everything behind
// it.
ImageGroup SlotMachinePictures() {
    using enum Art::ItemShape;
    constexpr std::pair<Art::Item, std::uint32_t> symbols[] = {
        {{Coins, 0xE3B660, 0xFFF0C0}, 0x8A1C18}, {{Gem, 0x4FA6FF, 0xFFFFFF}, 0x2A2340},
        {{Heart, 0xE0402A, 0xFFC0B0}, 0x23402E}, {{Gourd, 0xC8843A, 0xE8452C}, 0x1E3A4A},
        {{Sword, 0xC3C9D4, 0xE3B660}, 0x4A2A1A}, {{Pills, 0xD83A6A, 0xFFF0C0}, 0x2A3A20},
        {{Tea, 0x6FA84A, 0xE3B660}, 0x3A2418},   {{Bun, 0xF4E2C0, 0xC98E62}, 0x40203A},
        {{Book, 0x35548A, 0xE3B660}, 0x3A3418},  {{Charm, 0xF0C83C, 0xC8352B}, 0x18303A},
        {{Token, 0xA9784A, 0xE3B660}, 0x203A34}, {{Mushroom, 0xD8432E, 0xFFF0C0}, 0x2E2A1C},
        {{Ring, 0xE3B660, 0x4FC46F}, 0x2A1C3A},  {{Leaf, 0x5FB04A, 0x3F7A30}, 0x3A1E1E},
        {{Fang, 0xF0E8D8, 0x8A5A24}, 0x1C2440}};
    ImageGroup pictures{{DrawMachine(), Stored::Blended}};
    for (int light = 0; light < Lights; ++light)
        pictures.push_back({DrawLantern(static_cast<float>(light) / (Lights - 1)), Stored::Blended});
    for (const auto& [thing, silk] : symbols) pictures.push_back({DrawSymbol(thing, silk), Stored::Blended});
    pictures.push_back({DrawShine(), Stored::Blended});
    // A sparkle has the number 23 + 8 * kind + frame, so frame 3 of the star is 42.
    for (int kind = 0; kind < 3; ++kind)
        for (int frame = 0; frame < Frames; ++frame)
            pictures.push_back({DrawSparkle(kind, frame), Stored::Blended});
    return pictures;
}
