// Small pictures that are shown over the world: pointers, marks, digits and lights.

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"

namespace Art {
namespace {

constexpr Vec Ruby = Rgb(0xD0352B);
constexpr Vec Sky = Rgb(0x6FC3E8);

// A sign with a dark edge, so that it is visible on any ground.
template <typename Shape, typename Paint>
void Rimmed(Canvas& canvas, Shape shape, Paint paint, float rim = 1.3f) {
    // The larger dark shape must come first. The second fill then covers its inside and leaves a
    // border as wide as `rim`.
    canvas.fill(Grown(shape, rim), Ink{Rgb(0x2A120C), 0.92f});
    canvas.fill(shape, paint);
}

// Returns a paint that runs from a light tone at the upper left to a darker one at the lower
// right. It is measured from the corner of the picture, not of the shape: with a height of 26, the
// dark end is reached at x = 0, y = 20.
auto Metal(Vec colour, float height) {
    return [=](float x, float y) {
        return Mix(Mix(colour, {1, 1, 1}, 0.5f), colour * 0.82f, Unit((x * 0.5f + y) * 1.3f / height));
    };
}

Picture Arrowhead(float gleam, Vec inlay) {
    Canvas canvas{{26, 32}};
    auto body = Outline({{2, 2, 0},
                         {2, 22.5f, 0},
                         {7.4f, 17.6f, 0},
                         {11.4f, 26.6f, 0},
                         {15, 25, 0},
                         {11, 16.4f, 0},
                         {18.6f, 16, 0}});
    // The shadow is the same outline moved to the right and down and made one pixel larger. It has
    // to be painted before the arrow.
    canvas.fill([=](float x, float y) { return body(x - 1.6f, y - 2) - 1; }, Ink{{0, 0, 0}, 0.35f}, 3);
    Rimmed(canvas, body, [=](float x, float y) {
        // A slanting band of light lies where x + 0.6 y equals 40 times `gleam`. No corner of the
        // arrow has more than 30 there, so the band has left it when `gleam` reaches 1, and the
        // arrow stays plain for the later frames.
        auto shine = std::exp(-std::pow((x + y * 0.6f - gleam * 40) / 4, 2.f));
        return Metal(Gold, 26)(x, y) + Vec{0.5f, 0.48f, 0.4f} * shine;
    });
    canvas.fill(Outline({{4, 6.5f, 0}, {4, 18, 0}, {7.6f, 14.6f, 0}, {12, 14.2f, 0}}), Metal(inlay, 18));
    return canvas.picture();
}

// Rings that spread on the ground where the player has clicked.
Picture Ripple(float time, Vec colour) {
    Canvas canvas{{56, 30}};
    for (float delay : {0.f, 0.3f}) {
        // The first ring runs from time 0 to 0.8, while the second starts at 0.24. Outside of 0 to
        // 1 a ring is not drawn, as its strength 1 - t would leave the valid range.
        auto t = time * 1.25f - delay;
        if (t < 0 || t > 1) continue;
        auto radius = 5 + 20 * t;
        canvas.fill(
            [=](float x, float y) {
                // Doubling the vertical distance makes the circles half as high as they are wide,
                // like rings on the ground. The largest radius, 25, reaches 25 pixels sideways and
                // 12.5 up and down, which fits into the picture. The line gets thinner as the ring
                // grows.
                return std::abs(std::hypot(x - 28, (y - 15) * 2) - radius) - 1.5f * (1.2f - t);
            },
            Ink{colour, 1 - t}, 1.8f);
    }
    // A white spot marks the click at first. Its radius shrinks from 4 to 0 at time 0.5 and would
    // be negative after that.
    if (time < 0.5f)
        canvas.fill([=](float x, float y) { return std::hypot(x - 28, (y - 15) * 2) - 4 * (1 - 2 * time); },
                    Ink{{1, 1, 1}, 1 - time}, 2);
    return canvas.picture();
}

Picture Blades(float time) {
    Canvas canvas{{36, 36}};
    // The blades slide from 7 to 15 pixels and arrive at time 0.625. From then on they stay
    // crossed while the spark in the middle goes on fading.
    auto reach = 7 + 8 * std::sin(Unit(time * 1.6f) * Pi / 2);
    // The sign mirrors the whole sword, hilt included. The second sword lies over the first.
    for (float side : {-1.f, 1.f}) {
        auto blade = Stroke(18 - side * reach, 18 + reach, 18 + side * reach, 18 - reach, 4.2f, 1);
        Rimmed(canvas, blade, Metal(Rgb(0xD9DEE8), 36), 1.1f);
        // The guard sits at 60 percent of the way from the centre to the lower end and runs at a
        // right angle to the blade.
        auto x = 18 - side * reach * 0.6f;
        auto y = 18 + reach * 0.6f;
        Rimmed(canvas, Stroke(x - side * 3, y - 3, x + side * 3, y + 3, 2.2f), Gold, 0.8f);
    }
    canvas.fill(Disc(18, 18, 3.4f + 4 * time), Ink{Ruby, 0.9f * (1 - time)}, 4);
    return canvas.picture();
}

Picture Bubble(float time) {
    Canvas canvas{{34, 32}};
    // One full wave per round brings the bubble back to its start, so the frames can repeat
    // without a jump. Every part subtracts the same `rise` and so moves along.
    auto rise = 2 * std::sin(time * 2 * Pi);
    auto bubble = Both(Block(3, 4 - rise, 31, 22 - rise, 7),
                       Outline({{11, 20 - rise, 0}, {19, 20 - rise, 0}, {10, 28 - rise, 0}}));
    Rimmed(canvas, bubble, Mix(Paper, {1, 1, 1}, 0.4f));
    // The dots grow one after another, at times 0, 1/3 and 2/3. With six frames, each step lasts
    // for two of them.
    for (int i = 0; i < 3; ++i)
        canvas.fill(Disc(10.5f + 6.5f * static_cast<float>(i), 13 - rise,
                         time * 3 >= static_cast<float>(i) ? 2.1f : 1.2f),
                    Lacquer);
    return canvas.picture();
}

Picture Hand(float time) {
    Canvas canvas{{34, 34}};
    // This goes from 0 (open) to 1 (closed) at half time and back to 0, so the movement can
    // repeat.
    auto grasp = 0.5f - 0.5f * std::cos(time * 2 * Pi);
    auto skin = Metal(Rgb(0xF0CDA4), 40);
    auto hand = Block(9, 14, 25, 27, 5);
    auto fingers = [=](float x, float y) {
        auto nearest = 1e9f;
        for (int i = 0; i < 4; ++i) {
            // The fingers stand at 11, 15, 19 and 23. When open, their tips are at heights 7.5,
            // 5.9, 6.7 and 8.3, so the second is the longest; when closed, all end at 12.
            auto fx = 11 + 4 * static_cast<float>(i);
            nearest = std::min(nearest, Stroke(fx, 17, fx + (fx - 17) * 0.1f,
                                               Mix(5.5f + std::abs(fx - 16) * 0.4f, 12, grasp), 3.7f)(x, y));
        }
        return std::min(nearest, Stroke(10, 22, 5 + 2 * grasp, 15, 3.9f)(x, y));
    };
    // Palm and fingers are joined before they get their rim. With a rim for each, dark lines would
    // cross the hand.
    Rimmed(canvas, Both(hand, fingers), skin);
    // Thin lines at 13, 17 and 21, halfway between the fingers, keep them apart to the eye.
    for (int i = 0; i < 3; ++i)
        canvas.fill(Stroke(13 + 4 * static_cast<float>(i), 18, 13 + 4 * static_cast<float>(i), 12, 0.7f),
                    Ink{Rgb(0x8A5A3A), 0.6f});
    Rimmed(canvas, Block(9, 26, 25, 31, 2), Metal(Lacquer, 40));
    return canvas.picture();
}

Picture Refusal(float time) {
    Canvas canvas{{32, 32}};
    auto size = 8 + 2 * std::sin(time * Pi);
    // Both strokes form one shape, so that no dark edge runs through the place where they cross.
    Rimmed(canvas,
           Both(Stroke(16 - size, 16 - size, 16 + size, 16 + size, 4),
                Stroke(16 + size, 16 - size, 16 - size, 16 + size, 4)),
           Metal(Rgb(0xA8A29A), 32));
    return canvas.picture();
}

// An arrow that circles around the hero's feet. Directions run clockwise from the top.
Picture Compass(int direction) {
    Canvas canvas{{150, 90}};
    auto a = static_cast<float>(direction) * Pi / 4;
    // Turns a point of the arrow, given along and across its direction, into a place in the
    // picture. For direction 0 the tip at(70, 0) is (75, 10), above the middle; for direction 2 it
    // is (145, 45), to the right.
    auto at = [=](float along, float across) { // on the ground, which looks half as high as it is wide
        return Vec{75 + std::sin(a) * along + std::cos(a) * across,
                   45 - (std::cos(a) * along - std::sin(a) * across) / 2, 0};
    };
    auto arrow = Outline({at(70, 0), at(48, 15), at(53, 5), at(38, 5), at(38, -5), at(53, -5), at(48, -15)});
    canvas.fill(Grown(arrow, 1.5f), Ink{Rgb(0x3A1A0C), 0.8f});
    canvas.fill(arrow, Mix(Gold, PaleGold, 0.5f));
    return canvas.picture();
}

// Calls `draw` with times from 0 up to, but not including, 1. Seven frames end at 6/7, so a
// movement that closes at 1 does not show its first picture twice in a row.
std::vector<Picture> Frames(int count, auto draw) {
    std::vector<Picture> frames;
    for (int i = 0; i < count; ++i) frames.push_back(draw(static_cast<float>(i) / static_cast<float>(count)));
    return frames;
}

// Digits consist of lines in a field that is 1 wide and 2 high.
struct Line {
    // A line goes from (x0, y0) to (x1, y1). The upper left corner of the field is (0, 0) and y
    // grows downwards.
    float x0, y0, x1, y1;
};
std::vector<Line> Strokes(char sign) {
    switch (sign) {
    case '0':
        return {{0.2f, 0, 0.8f, 0}, {0.8f, 0, 1, 0.4f}, {1, 0.4f, 1, 1.6f}, {1, 1.6f, 0.8f, 2},
                {0.8f, 2, 0.2f, 2}, {0.2f, 2, 0, 1.6f}, {0, 1.6f, 0, 0.4f}, {0, 0.4f, 0.2f, 0}};
    case '1':
        return {{0.1f, 0.45f, 0.55f, 0}, {0.55f, 0, 0.55f, 2}, {0.15f, 2, 0.95f, 2}};
    case '2':
        return {{0, 0.4f, 0.25f, 0},   {0.25f, 0, 0.75f, 0}, {0.75f, 0, 1, 0.4f},
                {1, 0.4f, 0.9f, 0.9f}, {0.9f, 0.9f, 0, 2},   {0, 2, 1, 2}};
    case '3':
        return {{0, 0.2f, 0.3f, 0},     {0.3f, 0, 0.8f, 0}, {0.8f, 0, 1, 0.4f},  {1, 0.4f, 0.7f, 0.95f},
                {0.7f, 0.95f, 1, 1.4f}, {1, 1.4f, 0.8f, 2}, {0.8f, 2, 0.25f, 2}, {0.25f, 2, 0, 1.75f}};
    case '4':
        return {{0.7f, 2, 0.7f, 0}, {0.7f, 0, 0, 1.35f}, {0, 1.35f, 1.05f, 1.35f}};
    case '5':
        return {{0.95f, 0, 0.1f, 0},     {0.1f, 0, 0.05f, 0.9f}, {0.05f, 0.9f, 0.75f, 0.85f},
                {0.75f, 0.85f, 1, 1.3f}, {1, 1.3f, 0.8f, 2},     {0.8f, 2, 0, 1.9f}};
    case '6':
        return {{0.85f, 0, 0.25f, 0.5f}, {0.25f, 0.5f, 0, 1.3f}, {0, 1.3f, 0.25f, 2},   {0.25f, 2, 0.75f, 2},
                {0.75f, 2, 1, 1.5f},     {1, 1.5f, 0.75f, 1},    {0.75f, 1, 0.1f, 1.1f}};
    case '7':
        return {{0, 0, 1, 0}, {1, 0, 0.35f, 2}};
    case '8':
        return {{0.2f, 0, 0.8f, 0},          {0.8f, 0, 0.95f, 0.5f}, {0.95f, 0.5f, 0.05f, 1.45f},
                {0.05f, 1.45f, 0.2f, 2},     {0.2f, 2, 0.8f, 2},     {0.8f, 2, 0.95f, 1.45f},
                {0.95f, 1.45f, 0.05f, 0.5f}, {0.05f, 0.5f, 0.2f, 0}};
    case '9':
        return {{0.15f, 2, 0.75f, 1.5f}, {0.75f, 1.5f, 1, 0.7f}, {1, 0.7f, 0.75f, 0},   {0.75f, 0, 0.25f, 0},
                {0.25f, 0, 0, 0.5f},     {0, 0.5f, 0.25f, 1},    {0.25f, 1, 0.9f, 0.9f}};
    case ':':
        return {{0.25f, 0.5f, 0.75f, 1}, {0.75f, 1, 0.25f, 1.5f}}; // one more for each further blow
    case 'M':
        return {{0, 2, 0, 0}, {0, 0, 0.5f, 1}, {0.5f, 1, 1, 0}, {1, 0, 1, 2}};
    case 'I':
        return {{0.5f, 0, 0.5f, 2}};
    case 'S':
        return {{1, 0.2f, 0.7f, 0}, {0.7f, 0, 0.2f, 0}, {0.2f, 0, 0, 0.5f}, {0, 0.5f, 1, 1.4f},
                {1, 1.4f, 0.8f, 2}, {0.8f, 2, 0.2f, 2}, {0.2f, 2, 0, 1.8f}};
    // An unknown sign has no lines. DrawSign then paints nothing for it but still leaves its space
    // free.
    default:
        return {};
    }
}

Picture Soft(int size, auto strength) {
    Canvas canvas{{size, size}};
    auto c = static_cast<float>(size) / 2;
    // `strength` receives places from -1 to 1 with the centre at 0, whatever the size, and returns
    // the opacity. The colour is white everywhere.
    canvas.fill(Everywhere(), [=](float x, float y) {
        return Ink{{1, 1, 1}, strength((x - c) / c, (y - c) / c)};
    });
    return canvas.picture();
}

} // namespace

std::vector<Picture> DrawPointer(Pointer pointer) {
    switch (pointer) {
    case Pointer::Ground:
        return Frames(7, [](float t) { return Ripple(t, Rgb(0xF6E39A)); });
    case Pointer::Person:
        return Frames(7, [](float t) { return Ripple(t, Sky); });
    case Pointer::Busy:
        return Frames(7, [](float t) { return Ripple(t, Rgb(0xD8D2C8)); });
    case Pointer::Follow:
        return Frames(7, [](float t) { return Ripple(t, Rgb(0x9BE08A)); });
    case Pointer::Attack:
        return Frames(6, Blades);
    case Pointer::Take:
    case Pointer::Use:
        return Frames(6, Hand);
    case Pointer::Talk:
        return Frames(6, Bubble);
    case Pointer::Never:
        return Frames(5, Refusal);
    case Pointer::Directions:
        // The frame's number is the direction. Eighths are exact in a float, so t * 8 gives back
        // the whole number; with a count such as 7, the cast could cut a number down to the one
        // before.
        return Frames(8, [](float t) { return Compass(static_cast<int>(t * 8)); });
    default:
        // All remaining pointers are arrows. The doubled time lets the gleam pass in the first
        // half of the round and leaves a pause in the second.
        return Frames(8,
                      [pointer](float t) { return Arrowhead(t * 2, pointer == Pointer::Lit ? Ruby : Jade); });
    }
}

Picture DrawSign(std::string_view text, int height, Vec colour) {
    auto h = static_cast<float>(height);
    auto stroke = h * 0.17f;
    // Two units, the stroke and a margin of 2 pixels at the top and bottom make up the height. For
    // a height of 32 the stroke is 5.44 and the unit 11.28, so the signs reach from 2 to 30. The
    // margin must hold the rim of 1.5.
    auto unit = (h - stroke - 4) / 2;
    auto step = unit + stroke + 2.5f;
    Canvas canvas{{static_cast<int>(step * static_cast<float>(text.size()) + 3.5f), height}};
    for (std::size_t i = 0; i < text.size(); ++i) {
        // The lines are looked up once per sign, when the function object is made, and not again
        // for each pixel.
        auto sign = [=, x0 = 2 + stroke / 2 + step * static_cast<float>(i),
                     lines = Strokes(text[i])](float x, float y) {
            // The large start value means "far outside", which is also the result for a sign
            // without lines.
            auto nearest = 1e9f;
            for (auto line : lines)
                nearest = std::min(nearest, Stroke(x0 + line.x0 * unit, 2 + stroke / 2 + line.y0 * unit,
                                                   x0 + line.x1 * unit, 2 + stroke / 2 + line.y1 * unit,
                                                   stroke)(x, y));
            return nearest;
        };
        Rimmed(
            canvas, sign,
            [=](float, float y) {
                return Mix(Mix(colour, {1, 1, 1}, 0.55f), colour * 0.8f, y / h);
            },
            1.5f);
    }
    return canvas.picture();
}

Picture DrawLight(Light light) {
    switch (light) {
    case Light::Full:
        return Soft(16, [](float, float) { return 1.f; });
    case Light::Blob:
        // `Unit` must come before `pow`: in the corners the distance is above 1, and a negative
        // number to a broken power is not a number.
        return Soft(128, [](float x, float y) { return std::pow(Unit(1 - std::hypot(x, y)), 1.7f); });
    case Light::Fog: {
        Canvas canvas{{256, 256}};
        canvas.fill(Everywhere(), [](float x, float y) {
            return Ink{{1, 1, 1}, Smooth(0.25f, 0.85f, Clouds(x / 64, y / 64, 4, 3, 4))};
        });
        return canvas.picture();
    }
    case Light::Rain:
        // The streak is strong in the middle and weaker at its sides. It fades in from nothing at
        // the top to full strength at the bottom.
        return Soft(16, [](float x, float y) { return Unit(1.4f - std::abs(x)) * (0.5f + 0.5f * y); });
    case Light::Sparkle:
        return Soft(32, [](float x, float y) {
            // A ray is thin in one direction, ending 1/9 from its axis, and long in the other. Two
            // of them make a cross, and a round core is added that ends at about 0.45.
            auto ray = [](float a, float b) { return Unit(1 - std::abs(a) * 9) * Unit(1 - std::abs(b)); };
            return Unit(ray(x, y) + ray(y, x) + std::pow(Unit(1 - std::hypot(x, y) * 2.2f), 2.f));
        });
    case Light::Snow:
        return Soft(32, [](float x, float y) {
            auto a = std::atan2(y, x);
            auto r = std::hypot(x, y);
            // Folds the angle into six equal parts and measures how far the point is from the
            // middle line of its part, which gives six equal arms. Adding 4 Pi keeps the angle
            // positive, because `fmod` would keep a minus sign.
            auto arm = std::abs(std::fmod(a + 4 * Pi, Pi / 3) - Pi / 6) * r;
            // The last terms fill the centre and turn negative beyond r = 0.58. Together with the
            // fading in the outer quarter they end the arms at about r = 0.86, inside the picture.
            return Unit(Unit(1.4f - arm * 8) * Unit((1 - r) * 4) + 1.1f - 1.9f * r);
        });
    case Light::Ring:
        // The ring is brightest at 0.78 of the radius and ends 0.125 to either side, so it does
        // not touch the border.
        return Soft(64, [](float x, float y) { return Unit(1 - std::abs(std::hypot(x, y) - 0.78f) * 8); });
    default:
        return Soft(32, [](float x, float y) { return std::pow(Unit(1 - std::hypot(x, y)), 1.2f); });
    }
}

Picture DrawFlag(Vec colour) {
    Canvas canvas{{48, 48}};
    Rimmed(canvas, Stroke(12, 5, 12, 45, 3), Metal(Gold, 48));
    // The cloth overlaps the pole slightly, so there is no gap, and the corner at (34, 19) cuts
    // the notch between its two points.
    Rimmed(canvas, Outline({{13, 6, 0}, {42, 12, 0}, {34, 19, 0}, {42, 27, 0}, {13, 28, 0}}),
           Metal(colour, 50));
    return canvas.picture();
}

} // namespace Art
