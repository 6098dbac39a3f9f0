// The backgrounds of the screens before the game, and the game's logo.

#include "TestWorld/ArtLandscape.h"

#include <array>

namespace Art {
namespace {

// The login screen: a gate, with room for the name between its middle posts.
Picture GateAtDusk() {
    Landscape view{Dusk};
    view.birds(560, 96, Rgb(0x3A2C3A));
    // Things are put from far to near, because later ones cover earlier ones: first the small
    // buildings and trees of the distance, then the bank and the way, and then the large gate.
    view.put(Building::Hall, {120, 424}, 0.6f, 0.32f);
    view.put(Plant::Pine, {40, 428}, 0.6f, 0.3f);
    view.put(Plant::Oak, {716, 424}, 0.5f, 0.34f);
    view.bank(470, 464);
    view.way(400, 470, 74);
    view.put(Plant::Maple, {770, 520}, 1.9f);
    view.put(Building::Gate, {400, 560}, 3.1f);
    for (float x : {-205.f, 205.f}) view.glow(400 + x, 336, 46, Rgb(0xFF9A3C), 0.5f);
    // The lanterns stand 308 pixels to either side of the middle at 400. Each glow is added after
    // its lantern, 63 pixels above the point where the lantern is put.
    for (float x : {92.f, 708.f}) {
        view.put(Building::Lantern, {static_cast<int>(x), 585}, 1.6f);
        view.glow(x, 522, 42, Rgb(0xFFB35A), 0.6f);
    }
    view.put(Plant::Blossom, {-6, 650}, 2.5f);
    view.petals(70, Rgb(0xF9C7CF));
    view.darkenCorners(0.4f);
    return view.picture();
}

Picture LakeAtNight() {
    Landscape view{Night};
    view.bank(520, 548);
    view.put(Plant::Pine, {96, 560}, 2.2f);
    view.put(Building::Bridge, {560, 548}, 1.5f, 0.08f);
    view.put(Plant::Willow, {735, 575}, 1.8f);
    view.put(Building::Lantern, {300, 575}, 1.4f);
    view.glow(300, 520, 44, Rgb(0xFFB35A), 0.75f);
    Chance chance{5};
    for (int i = 0; i < 34; ++i) { // fireflies
        // Each coordinate is drawn in a statement of its own. As arguments of one call they could
        // be evaluated in any order, and the same sequence of numbers could then give other
        // places.
        auto x = chance(140, 700);
        auto y = chance(440, 585);
        view.glow(x, y, chance(2, 5), Rgb(0xE9F08A), 0.95f);
    }
    view.darkenCorners(0.75f);
    return view.picture();
}

Picture VillageInTheMorning() {
    Landscape view{Morning};
    view.birds(470, 110, Rgb(0x50645F));
    view.put(Building::House, {640, 425}, 0.6f, 0.3f);
    view.put(Building::Cottage, {735, 432}, 0.62f, 0.26f);
    view.put(Plant::Oak, {580, 428}, 0.55f, 0.3f);
    view.bank(470, 500);
    view.put(Plant::Bamboo, {40, 540}, 2.3f);
    view.put(Plant::Blossom, {730, 590}, 2.3f);
    view.put(Building::Lantern, {160, 560}, 1.4f);
    view.petals(45, Rgb(0xFBD5DC));
    view.darkenCorners(0.3f);
    return view.picture();
}

// A hall with three round gates, in which the characters stand.
Picture HallOfHeroes() {
    Landscape view{Morning};
    // The hall is painted straight onto the canvas of the landscape, so the morning view remains
    // wherever the wall leaves a hole.
    auto& canvas = view.canvas();
    constexpr std::array doors = {145.f, 395.f, 647.f};
    // The result is negative inside an opening and positive on the wall. Taking the smallest value
    // joins the discs and the blocks. A block reaches only 74 pixels to each side, less than the
    // disc's 112, so its sides come out of the round part at about y = 324.
    auto hole = [=](float x, float y) {
        auto nearest = 1e9f;
        for (auto door : doors)
            nearest =
                std::min({nearest, Disc(door, 240, 112)(x, y), Block(door - 74, 300, door + 74, 452)(x, y)});
        return nearest;
    };
    // The minus sign turns the openings inside out: everything except the gates is filled with
    // plaster.
    canvas.fill([=](float x, float y) { return -hole(x, y); },
                [=](float x, float y) {
                    auto plaster = Mix(Rgb(0x7E3A2B), Rgb(0xA6543C), Clouds(x / 60, y / 60, 4, 41)) *
                                   (0.95f + 0.08f * Noise(x / 2, y / 2, 3));
                    // The plaster is darkest at the rim of a gate and gets its full brightness 30
                    // pixels away from it.
                    auto shade = Smooth(0, 30, hole(x, y));
                    return plaster * Mix(0.62f, 1, shade) * Mix(1.02f, 0.7f, y / 600);
                });
    // This is negative where `hole` lies between 0 and 10, which gives a golden frame 10 pixels
    // wide around each opening. At 5, its middle line, the value is -5.
    canvas.fill([=](float x, float y) { return std::abs(hole(x, y) - 5) - 5; },
                [=](float x, float y) {
                    return Mix(PaleGold, DarkGold, Unit(hole(x, y) / 10)) *
                           (0.9f + 0.15f * std::sin(x / 20 + y / 14));
                });
    // The floor of polished boards.
    canvas.fill([](float, float y) { return 452 - y; },
                [=](float x, float y) {
                    // The depth is 0 at the foot of the wall (y = 452) and 1 at the lower edge of
                    // the picture (y = 600).
                    auto depth = (y - 452) / 148;
                    // Boards are 38 pixels wide at the wall and 100 at the front, so the seams
                    // spread like lines in perspective. Seams lie at whole numbers: the one at x =
                    // 438 by the wall reaches x = 500 at the front.
                    auto board = (x - 400) / (38 + 62 * depth);
                    auto seam = std::abs(board - std::round(board)) < 0.02f;
                    auto wood = Mix(Rgb(0x5A301F), Rgb(0x8E5535),
                                    Clouds(board * 2, std::round(board) + depth * 2, 3, 9));
                    auto gleam = 0.0f;
                    // Every gate throws a strip of light on the floor, which fades out towards the
                    // front. The outer strips drift away from the middle: the one from 145 ends at
                    // 119.5, the one from 647 at about 672.
                    for (auto door : doors)
                        gleam += 0.4f *
                                 std::exp(-std::pow((x - Mix(door, door * 1.1f - 40, depth)) / 70, 2.f)) *
                                 (1 - depth);
                    return wood * (seam ? 0.5f : 1.f) + Vec{0.5f, 0.46f, 0.36f} * gleam;
                });
    // This sill covers the line at y = 452 where the wall meets the floor, so it must come after
    // both.
    canvas.fill(Block(-5, 444, 805, 458),
                [](float, float y) { return Mix(Rgb(0x8E5535), Rgb(0x2E1710), (y - 444) / 14); });
    for (float x : {20.f, 270.f, 521.f, 780.f}) {
        canvas.fill(Block(x - 13, -5, x + 13, 470), [=](float px, float) {
            auto round = 1 - std::pow((px - x + 3) / 15, 2.f);
            return Mix(Rgb(0x4A130D), Rgb(0xB5412B), Unit(round)) +
                   Vec{0.12f, 0.1f, 0.08f} * Smooth(0.9f, 1, round);
        });
        canvas.fill(Block(x - 18, 455, x + 18, 478, 4), [=](float px, float) {
            return Mix(Rgb(0xC9BBA2), Rgb(0x6E6456), Unit((px - x + 18) / 36));
        });
        canvas.fill(Block(x - 15, 34, x + 15, 44, 2), Gold);
    }
    // The beam is painted after the pillars, because it has to cover their upper ends.
    canvas.fill(Block(-5, -5, 805, 34), [](float x, float y) {
        // The product of two sines is positive in a chequered pattern, so the golden spots of the
        // lower row stand between those of the upper one. The limits 7 and 28 keep the edges of
        // the beam plain.
        auto carved = std::sin(x / 7) * std::sin(y / 4.5f) > 0.35f && y > 7 && y < 28;
        return carved ? Gold : Mix(Rgb(0x2F6A58), Rgb(0x173A32), y / 34);
    });
    view.darkenCorners(0.55f);
    return canvas.picture();
}

// The distance of a point from the next line in a pattern of waves. It consists of rings; each row covers
// half of the row above.
float FromWave(float x, float y) {
    constexpr float radius = 40;
    constexpr float line = radius / 4;
    // Rows are 20 pixels apart and a lower row hides the ones above it, so the search starts with
    // the lowest row that can reach the point and goes up. For (0, 0) that is row 2: its middle
    // (0, 40) is 40 away, exactly on the outer ring, and the result is 0. The loop always ends,
    // since of the two rows next to a point one has a middle within 20 pixels each way.
    for (auto row = std::floor((y + radius) * 2 / radius);; --row) {
        // Odd rows are moved by one radius. `fmod` keeps the sign of its argument, so a negative
        // row needs `abs` to get the same shift.
        auto shift = std::fmod(std::abs(row), 2.f) * radius;
        auto middle = std::round((x - shift) / (2 * radius)) * 2 * radius + shift;
        auto away = std::hypot(x - middle, y - row * radius / 2);
        if (away <= radius) return std::abs(away - std::round(away / line) * line);
    }
}

// Dark silk, the first picture that a player sees.
Picture Silk() {
    Canvas canvas{Screen};
    canvas.fill(Everywhere(), [](float x, float y) {
        auto away = std::hypot((x - 400) / 520, (y - 270) / 400);
        auto weave = 0.012f * (std::fmod(x + y, 4.f) < 2 ? 1.f : -1.f);
        auto cloud = Clouds(x / 150, y / 110, 4, 3);
        auto colour = Mix(Rgb(0x4A1913), Rgb(0x120707), Smooth(0, 1.1f, away)) * (0.8f + 0.4f * cloud);
        // A line of the pattern has its full strength up to 0.4 pixels from its centre and is gone
        // at 1.4, which gives it soft edges.
        return colour + Vec{weave, weave, weave} + Vec{0.07f, 0.035f, 0.015f} * Unit(1.4f - FromWave(x, y));
    });
    return canvas.picture();
}

} // namespace

Picture DrawBackdrop(Backdrop backdrop) {
    switch (backdrop) {
    case Backdrop::Silk:
        return Silk();
    case Backdrop::Night:
        return LakeAtNight();
    case Backdrop::Gate:
        return GateAtDusk();
    case Backdrop::Hall:
        return HallOfHeroes();
    default:
        return VillageInTheMorning();
    }
}

Picture DrawEmblem(int size) {
    Canvas canvas{{size, size}};
    // All measures below are fractions of this, so the emblem has the same proportions at any
    // size.
    auto s = static_cast<float>(size);
    auto gold = [=](float x, float y) {
        return Mix(Mix(PaleGold, Gold, Unit(y / s * 1.6f)), DarkGold, Smooth(0.4f, 1.1f, y / s)) *
               (0.92f + 0.14f * std::sin(x / s * 17 + y / s * 9));
    };
    auto c = s / 2;
    canvas.fill(Disc(c, c, s * 0.47f), [=](float x, float y) {
        return Ink{Mix(Rgb(0x8E2A1D), Rgb(0x3A0E0A), std::hypot(x - c * 0.8f, y - c * 0.7f) / s * 1.3f), 1};
    });
    canvas.fill(Edge(Disc(c, c, s * 0.485f), s * 0.028f), gold);
    canvas.fill(Edge(Disc(c, c, s * 0.435f), s * 0.01f), gold);
    // Mountains, a river between them, and the sun.
    auto inside = [=](auto shape) {
        // The larger of two distances is negative only where both are, so this cuts a shape off at
        // the disc inside the golden rings.
        return [=](float x, float y) { return std::max(shape(x, y), Disc(c, c, s * 0.4f)(x, y)); };
    };
    canvas.fill(inside(Disc(c + s * 0.13f, s * 0.3f, s * 0.085f)), gold);
    // The peaks stand 0.21 apart but are up to 0.28 wide, so neighbours overlap. Each is painted
    // first in dark and slightly larger, then in gold, and the dark rim separates it from the one
    // before. The middle one is the highest.
    for (int i = 0; i < 3; ++i) {
        auto x = s * (0.27f + 0.21f * static_cast<float>(i));
        auto top = s * (i == 1 ? 0.24f : 0.37f);
        auto peak = Outline({{x, top, 0},
                             {x + s * 0.085f, s * 0.46f, 0},
                             {x + s * 0.14f, s * 0.64f, 0},
                             {x - s * 0.14f, s * 0.64f, 0},
                             {x - s * 0.07f, s * 0.43f, 0}});
        canvas.fill(inside(Grown(peak, s * 0.014f)), Rgb(0x3A0E0A));
        canvas.fill(inside(peak), gold);
    }
    // The waves of the river lie at 0.69, 0.745, 0.8 and 0.855 of the height. Adding `i` to the
    // angle shifts each against the others, so they do not run in parallel.
    for (int i = 0; i < 4; ++i) {
        auto y = s * (0.69f + 0.055f * static_cast<float>(i));
        canvas.fill(inside([=](float px, float py) {
                        return std::abs(py - y - s * 0.014f * std::sin(px / s * 34 + static_cast<float>(i))) -
                               s * 0.011f;
                    }),
                    gold);
    }
    return canvas.picture();
}

} // namespace Art
