// The main bar below the world, with its recessed areas.

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"

namespace Art {
namespace {

// Draws the main bar, the liquid for its gauges and the pictures for skills. Each function fills a
// Canvas layer by layer, from the background to the rims, and returns its picture. Shapes are
// functions of x and y that are negative inside, and colours are often functions of the same
// point. Later layers cover earlier ones, so the order of the calls matters.
constexpr float Top = 8; // the bar starts this many pixels below the picture's edge

// A recessed area with a golden rim.
void Hollow(Canvas& canvas, float left, float top, float right, float bottom, float round,
            float dark = 0.9f) {
    // The gold reaches 2 pixels beyond the area and the dark layer after it 0.6, which leaves a
    // rim 1.4 pixels wide.
    canvas.fill(Grown(Block(left, top, right, bottom, round), 2), [=](float x, float y) {
        return Mix(PaleGold, DarkGold,
                   Smooth(0, 1, (y - top) / (bottom - top) * 0.7f + (x - left) / (right - left) * 0.3f));
    });
    canvas.fill(Grown(Block(left, top, right, bottom, round), 0.6f), Rgb(0x1A0B07));
    // The colour is darkest at the border and lightens over 12 pixels, so the area seems to lie
    // deeper than the wood.
    canvas.fill(Block(left, top, right, bottom, round), [=](float x, float y) {
        auto rim = std::min(std::min(x - left, right - x), std::min(y - top, bottom - y));
        auto colour = Mix(Rgb(0x0C0605), Rgb(0x2B1C16), Smooth(0, 12, rim)) *
                      (0.85f + 0.3f * Clouds(x / 30, y / 30, 3, 14));
        return Ink{colour, dark};
    });
}

} // namespace

Picture DrawMainBar() {
    Canvas canvas{{800, 141}};
    // The upper edge lies at 8 and rises in two smooth humps to 4 at x = 155 and x = 646. A point
    // at y = 5 is thus inside the bar at x = 155 but outside at x = 400.
    auto board = [](float x, float y) {
        return std::max(Top - 4 * std::exp(-std::pow((x - 155) / 30, 2.f)) -
                            4 * std::exp(-std::pow((x - 646) / 30, 2.f)) - y,
                        y - 141);
    };
    canvas.fill(board, [](float x, float y) {
        // Stretching the noise twenty times further along x than along y turns it into grain.
        auto grain = Clouds(x / 60, y / 3, 4, 12);
        return Mix(Rgb(0x2A150E), Rgb(0x6E3D27), Smooth(0.2f, 0.85f, grain)) * Mix(1.1f, 0.72f, y / 141);
    });
    canvas.fill(Edge(board, 3), [](float x, float y) {
        return Mix(PaleGold, DarkGold, Unit((y - 4) / 10)) * (0.85f + 0.2f * std::sin(x / 26));
    });
    Hollow(canvas, 7, 15, 45, 65, 3);          // the hero's portrait
    Hollow(canvas, 49, 18, 130, 34, 3, 0.75f); // name
    Hollow(canvas, 49, 37, 130, 51, 3, 0.75f);
    Hollow(canvas, 49, 54, 130, 68, 3, 0.75f);
    // The letters must follow the areas they stand in, or those would cover them.
    Lettering letters; // they name the two numbers
    canvas.draw(letters.draw(U"智", 11), {53, 39});
    canvas.draw(letters.draw(U"级", 11), {114, 56});
    Hollow(canvas, 7, 71, 130, 102, 4, 0.75f); // health and mana as numbers
    for (float x : {136.f, 628.f}) {           // the glass gauges for health and mana
        Hollow(canvas, x, 11, x + 37, 115, 10);
        Hollow(canvas, x + 3, 121, x + 34, 138, 4);
    }
    Hollow(canvas, 200, 14, 602, 101, 5, 0.78f);  // the message list
    Hollow(canvas, 200, 104, 602, 119, 3, 0.85f); // the box for chat lines
    Hollow(canvas, 191, 125, 609, 137, 4);
    Hollow(canvas, 4, 125, 117, 137, 4);
    Hollow(canvas, 682, 125, 796, 137, 4);
    for (float x : {677.f, 717.f, 757.f}) Hollow(canvas, x, 69, x + 28, 97, 3);
    return canvas.picture();
}

Picture DrawVial(Size size, Vec colour) {
    Canvas canvas{size};
    auto w = static_cast<float>(size.width);
    auto h = static_cast<float>(size.height);
    // A third of the height limits the rounding for low gauges: a height of 12 gives 4 instead of
    // 10.
    canvas.fill(Block(0, 0, w, h, std::min(10.f, h / 3)), [=](float x, float y) {
        // Runs from -1 at the left to 1 at the right. The liquid loses half its brightness towards
        // both sides, like a round glass, and the gloss peaks at -0.5, a quarter of the width from
        // the left.
        auto side = x / w * 2 - 1;
        auto swirl = Clouds(x / 12 + 2 * Clouds(x / 20, y / 26, 2, 8), y / 22, 4, 33);
        auto liquid = Mix(colour * 0.45f, colour * 1.2f, swirl) * (1 - 0.5f * side * side);
        auto gloss = std::exp(-std::pow((side + 0.5f) / 0.16f, 2.f)) * 0.42f;
        return liquid + Vec{gloss, gloss, gloss};
    });
    return canvas.picture();
}

Picture DrawSkill(int number, int size) {
    struct Row {
        Item item;
        std::uint32_t light;
    };
    constexpr Row rows[] = {
        {{ItemShape::Sabre, 0xE8ECF4, 0x5A3320}, 0xE0632B},
        {{ItemShape::Sword, 0xCFEBFF, 0x24504A}, 0x3F7FC4},
        {{ItemShape::Armour, 0xA9AFBB, 0xC9A05A}, 0xC9A05A},
        {{ItemShape::Mushroom, 0xE08AA0, 0xFFF0E0}, 0x4FAF6A},
        {{ItemShape::Fists, 0x8A5736, 0x5A3320}, 0x9A5AC4},
        {{ItemShape::Heart, 0xE0432A, 0xFFC04A}, 0xF0A03A},
        {{ItemShape::Drop, 0x6FC3E8, 0}, 0x35708A},
        {{ItemShape::Charm, 0xF2CF5A, 0xB8281E}, 0xB8322A},
    };
    constexpr auto count = static_cast<int>(std::size(rows));
    const auto& row = rows[number % count];
    // The background moves on by three rows with each round of items. Number 8 shows item 0 again,
    // but with the light of row 3. Numbers 0 to 63 give different pairs, and 64 repeats the pair
    // of 0. Numbers must not be negative, as they become an index.
    const auto light = rows[(number + 3 * (number / count)) % count].light; // no two are the same
    Canvas canvas{{size, size}};
    auto s = static_cast<float>(size);
    canvas.fill(Block(0, 0, s, s, 3), [=](float x, float y) {
        auto away = std::hypot(x / s - 0.5f, y / s - 0.5f);
        // Nine whole waves around the centre meet without a seam where the angle jumps from Pi to
        // -Pi. Adding the distance twists the rays.
        auto rays = 0.85f + 0.3f * std::cos(std::atan2(y - s / 2, x - s / 2) * 9 + away * 7);
        return Mix(Mix(Rgb(light), {1, 1, 1}, 0.4f), Rgb(light) * 0.28f, Unit(away * 1.9f)) * rays;
    });
    canvas.draw(DrawItem(row.item, size), {});
    canvas.fill(Edge(Block(0, 0, s, s, 3), 1.2f), Ink{DarkGold, 0.9f});
    return canvas.picture();
}

} // namespace Art
