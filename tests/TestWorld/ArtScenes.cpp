// The wide pictures behind the first screens: karst mountains over a lake, in mist and in different lights.

#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtMotions.h"
#include "TestWorld/ArtNature.h"

#include <array>

namespace Art {
namespace {

constexpr Size Screen{800, 600};

struct Mood {
    Vec zenith;
    Vec middle;
    Vec horizon;
    Vec sun;
    Vec far; // mountains fade from the nearest colour into this
    Vec near;
    Vec mist;
    Vec light;  // what it makes of the colours of things
    float sunX; // the sun, or the moon
    float sunY;
    float sunSize;
    float stars;
};

constexpr Mood Dusk{Rgb(0x3B3D70),
                    Rgb(0xB56F7E),
                    Rgb(0xFFB66B),
                    Rgb(0xFFEDB9),
                    Rgb(0xE2907C),
                    Rgb(0x3A2F52),
                    Rgb(0xFFCB98),
                    {1.1f, 0.88f, 0.78f},
                    300,
                    262,
                    36,
                    0.3f};
constexpr Mood Morning{Rgb(0x6FA9C6),
                       Rgb(0xB4D6D8),
                       Rgb(0xFFF0CC),
                       Rgb(0xFFF8DC),
                       Rgb(0xA9C4BE),
                       Rgb(0x2F5A55),
                       Rgb(0xF6EFD9),
                       {1.02f, 1, 0.94f},
                       250,
                       190,
                       30,
                       0};
constexpr Mood Night{Rgb(0x0B1026),
                     Rgb(0x1B2648),
                     Rgb(0x3F5280),
                     Rgb(0xF4F0DC),
                     Rgb(0x3B4C74),
                     Rgb(0x0D1122),
                     Rgb(0x6478A0),
                     {0.42f, 0.48f, 0.72f},
                     590,
                     130,
                     40,
                     1};

constexpr float Shore = 405; // where the lake begins

// Steep rocks, as they stand along the rivers of the south. How high one ridge is at a place.
float Ridge(float x, int layer) {
    Chance chance{static_cast<std::uint32_t>(layer) + 77};
    float high = 0;
    for (int i = 0; i < 11; ++i) {
        auto centre = chance(-60, 860);
        auto width = chance(26, 78) * (0.7f + 0.13f * static_cast<float>(layer));
        auto height = chance(0.35f, 1);
        auto lean = (x - centre) / width + 0.25f * std::sin(centre);
        high = std::max(high, height * std::exp(-std::pow(std::abs(lean), 2.6f)));
    }
    return high + 0.1f * Clouds(x / 60, 3, 4, static_cast<std::uint32_t>(layer)) +
           0.025f * Noise(x / 3.5f, 0, static_cast<std::uint32_t>(layer) + 9);
}

void Sky(Canvas& canvas, const Mood& m) {
    canvas.fill(Everywhere(), [&](float x, float y) {
        auto t = Unit(y / Shore);
        auto colour = t < 0.5f ? Mix(m.zenith, m.middle, t * 2) : Mix(m.middle, m.horizon, t * 2 - 1);
        auto away = std::hypot(x - m.sunX, (y - m.sunY) * 1.15f);
        colour += (m.sun - colour) * (0.75f * std::exp(-away / 95) + 0.16f * std::exp(-away / 320));
        auto cloud = Clouds(x / 190 + 4, y / 34, 5, 61);
        auto veil = Smooth(0.5f, 0.82f, cloud) * Smooth(0, 90, y) * (1 - 0.4f * t);
        return Mix(colour, Mix(m.mist, m.sun, 0.35f), 0.6f * veil);
    });
    Chance chance{12};
    for (int i = 0; i < 170 && m.stars > 0; ++i) {
        auto x = chance(0, 800);
        auto y = chance(0, 260);
        auto size = chance(0.5f, 1.25f);
        canvas.fill(Disc(x, y, size), Ink{m.sun, m.stars * chance(0.3f, 1) * (1 - y / 300)});
    }
    canvas.fill(
        Disc(m.sunX, m.sunY, m.sunSize),
        [&](float x, float y) {
            auto sea = m.stars == 1 ? Smooth(0.45f, 0.7f, Clouds(x / 20, y / 20, 3, 5)) * 0.12f : 0.f;
            return Ink{m.sun * (1 - sea), 0.96f};
        },
        3);
}

void Mist(Canvas& canvas, const Mood& m, float y, float height, float strength, std::uint32_t seed) {
    canvas.fill(Everywhere(), [&](float px, float py) {
        auto away = (py - y) / height;
        if (std::abs(away) > 2.4f) return Ink{m.mist, 0};
        auto band = std::exp(-away * away);
        auto cloud = Clouds(px / 170, py / 42, 4, seed);
        return Ink{m.mist, strength * band * Smooth(0.2f, 0.75f, cloud)};
    });
}

void Mountains(Canvas& canvas, const Mood& m) {
    constexpr int layers = 5;
    for (int layer = 0; layer < layers; ++layer) {
        auto nearness = static_cast<float>(layer) / (layers - 1);
        auto foot = Mix(345, Shore + 6, nearness);
        auto height = Mix(215, 120, nearness);
        auto colour = Mix(m.far, m.near, std::pow(nearness, 1.25f));
        std::vector<float> top;
        for (int x = 0; x < Screen.width; ++x)
            top.push_back(foot - height * Ridge(static_cast<float>(x) + 0.5f, layer));
        canvas.fill(
            [&](float x, float y) { return std::max(top[static_cast<std::size_t>(x)] - y, y - foot - 24); },
            [&](float x, float y) {
                auto below = y - top[static_cast<std::size_t>(x)];
                auto column = static_cast<std::size_t>(std::clamp(x, 3.f, 796.f));
                auto slope = Unit(0.5f + (top[column + 3] - top[column - 3]) * 0.035f *
                                             std::clamp((m.sunX - x) / 90, -1.f, 1.f));
                auto rock = Clouds(x / 13, y / 44, 4, 31 + static_cast<std::uint32_t>(layer));
                auto lit = Mix(colour, Mix(colour, m.sun, 0.35f), slope * (0.4f + rock) * 0.7f);
                auto faded = Smooth(0, 1, below / (height * 0.95f));
                return Mix(lit * (0.86f + 0.26f * rock), m.mist, faded * Mix(0.95f, 0.5f, nearness));
            });
        Mist(canvas, m, foot - 14, 30, Mix(0.85f, 0.5f, nearness), 200 + static_cast<std::uint32_t>(layer));
    }
}

// The lake shows what stands above it, drawn out and broken by ripples.
void Lake(Canvas& canvas, const Mood& m) {
    auto above = canvas.picture();
    canvas.fill([](float, float y) { return Shore - y; },
                [&](float x, float y) {
                    auto depth = (y - Shore) / (600 - Shore);
                    auto ripple = (Noise(x / 26, y / (2 + 5 * depth), 7) - 0.5f) * (3 + 26 * depth);
                    auto sy = std::clamp(static_cast<int>(Shore - (y - Shore) * 1.35f + ripple), 0, 404);
                    auto sx = std::clamp(static_cast<int>(x + ripple * 0.5f), 0, 799);
                    auto mirrored = Rgb(above.at(sx, sy));
                    auto colour = Mix(mirrored, Mix(m.near, m.zenith, 0.5f), 0.28f + 0.34f * depth);
                    auto away = std::abs(x - m.sunX) / (24 + 80 * depth);
                    auto glitter = Smooth(0.62f, 0.85f, Noise(x / 15, y / (1.5f + 3 * depth), 19)) *
                                   std::exp(-away * away);
                    return colour + (m.sun - colour) * (0.75f * glitter);
                });
    Mist(canvas, m, Shore, 13, 0.75f, 300);
}

// Puts a thing into the light of the scene; what is far away drowns in mist.
Picture Lit(Picture picture, const Mood& m, float distance) {
    for (auto& pixel : picture.pixels) {
        auto colour = Mix(Rgb(pixel) * m.light, m.mist, distance);
        auto channel = [](float v) { return static_cast<std::uint32_t>(Unit(v) * 255); };
        pixel = (pixel & 0xFF000000) | channel(colour.x) << 16 | channel(colour.y) << 8 | channel(colour.z);
    }
    return picture;
}

template <typename Build>
void Set(Canvas& canvas, const Mood& m, Build build, Point at, float scale, float distance = 0,
         float turn = 0) {
    Solid solid;
    build(solid);
    canvas.draw(Lit(solid.draw({.turn = turn,
                                .scale = scale,
                                .tilt = 0.16f,
                                .shadow = false,
                                .samples = 2,
                                .light = {m.sunX > static_cast<float>(at.x) ? 0.6f : -0.6f, -0.35f, 0.6f}}),
                    m, distance),
                at);
}
auto Tree(Plant plant) {
    return [=](Solid& solid) { BuildPlant(solid, plant); };
}
auto House(Building building) {
    return [=](Solid& solid) { BuildBuilding(solid, building); };
}

void Glow(Canvas& canvas, float x, float y, float radius, Vec colour, float strength) {
    canvas.fill(Disc(x, y, radius * 2), [=](float px, float py) {
        auto t = std::hypot(px - x, py - y) / radius;
        return Ink{colour, strength * std::exp(-t * t * 2.2f)};
    });
}

// The near bank: grass, a paved way and what grows on its edge.
void Bank(Canvas& canvas, const Mood& m, float left, float right) {
    auto edge = [=](float x) {
        return Mix(left, right, x / 800) + 11 * Clouds(x / 90, 1, 4, 17) + 3 * Noise(x / 3, 4, 2);
    };
    canvas.fill([=](float x, float y) { return edge(x) - y; },
                [=, &m](float x, float y) {
                    auto grass = Mix(Rgb(0x3F5A34), Rgb(0x7C9A4E), Clouds(x / 40, y / 14, 4, 23)) *
                                 (0.85f + 0.3f * Noise(x / 1.6f, y / 4.5f, 8));
                    auto rim = Smooth(0, 14, y - edge(x));
                    return Mix(grass * 1.25f, grass * Mix(0.95f, 0.55f, (y - edge(x)) / 130), rim) * m.light;
                });
}

void Way(Canvas& canvas, const Mood& m, float x, float top, float width) {
    canvas.fill(
        [=](float px, float py) {
            return std::max(std::abs(px - x - 9 * std::sin(py / 40)) - width * (0.6f + (py - top) / 130),
                            top - py);
        },
        [=, &m](float px, float py) {
            auto row = (py - top) / (7 + (py - top) * 0.06f);
            auto stone = (px - x) / (15 + (py - top) * 0.12f) + (static_cast<int>(row) % 2 == 0 ? 0 : 0.5f);
            bool joint = row - std::floor(row) < 0.16f || std::abs(stone - std::round(stone)) < 0.05f;
            auto tint = Noise(std::floor(row) * 3.3f, std::floor(stone + 0.5f) * 2.7f, 6);
            return Mix(Rgb(0x8D8272), Rgb(0xC0B39C), tint) * m.light * (joint ? 0.55f : 1.f);
        },
        3);
}

void Petals(Canvas& canvas, int count, Vec colour) {
    Chance chance{31};
    for (int i = 0; i < count; ++i) {
        auto x = chance(0, 800);
        auto y = chance(40, 590);
        auto size = chance(1.2f, 3.4f);
        auto turn = chance(0, 2 * Pi);
        canvas.fill(Stroke(x, y, x + std::cos(turn) * size * 1.6f, y + std::sin(turn) * size * 1.6f,
                           size * 1.2f, size * 0.5f),
                    Ink{colour, chance(0.55f, 0.95f)});
    }
}

void Birds(Canvas& canvas, float x, float y, Vec colour) {
    for (int i = 0; i < 7; ++i) {
        auto bx = x + static_cast<float>(i * 19 % 57) + static_cast<float>(i) * 9;
        auto by = y + static_cast<float>(i * 13 % 31);
        auto size = 3.5f + static_cast<float>(i % 3);
        canvas.fill(Both(Stroke(bx, by, bx - size, by - size * 0.5f, 1.1f, 0.5f),
                         Stroke(bx, by, bx + size, by - size * 0.6f, 1.1f, 0.5f)),
                    Ink{colour, 0.7f});
    }
}

void Vignette(Canvas& canvas, float strength) {
    canvas.fill(Everywhere(), [=](float x, float y) {
        auto away = std::hypot((x - 400) / 400, (y - 300) / 300);
        return Ink{Rgb(0x120A0C), strength * Smooth(0.75f, 1.5f, away)};
    });
}

Canvas Landscape(const Mood& mood) {
    Canvas canvas{Screen};
    Sky(canvas, mood);
    Mountains(canvas, mood);
    Lake(canvas, mood);
    return canvas;
}

// The way in: the player's name is asked for between the middle posts.
Picture GateAtDusk() {
    auto canvas = Landscape(Dusk);
    Birds(canvas, 560, 96, Rgb(0x3A2C3A));
    Set(canvas, Dusk, House(Building::Hall), {120, 424}, 0.6f, 0.32f);
    Set(canvas, Dusk, Tree(Plant::Pine), {40, 428}, 0.6f, 0.3f);
    Set(canvas, Dusk, Tree(Plant::Oak), {716, 424}, 0.5f, 0.34f);
    Bank(canvas, Dusk, 470, 464);
    Way(canvas, Dusk, 400, 470, 74);
    Set(canvas, Dusk, Tree(Plant::Maple), {770, 520}, 1.9f);
    Set(canvas, Dusk, House(Building::Gate), {400, 560}, 3.1f);
    for (float x : {-205.f, 205.f}) Glow(canvas, 400 + x, 336, 46, Rgb(0xFF9A3C), 0.5f);
    for (float x : {92.f, 708.f}) {
        Set(canvas, Dusk, House(Building::Lantern), {static_cast<int>(x), 585}, 1.6f);
        Glow(canvas, x, 522, 42, Rgb(0xFFB35A), 0.6f);
    }
    Set(canvas, Dusk, Tree(Plant::Blossom), {-6, 650}, 2.5f);
    Petals(canvas, 70, Rgb(0xF9C7CF));
    Vignette(canvas, 0.4f);
    return canvas.picture();
}

Picture LakeAtNight() {
    auto canvas = Landscape(Night);
    Bank(canvas, Night, 520, 548);
    Set(canvas, Night, Tree(Plant::Pine), {96, 560}, 2.2f);
    Set(canvas, Night, House(Building::Bridge), {560, 548}, 1.5f, 0.08f);
    Set(canvas, Night, Tree(Plant::Willow), {735, 575}, 1.8f);
    Set(canvas, Night, House(Building::Lantern), {300, 575}, 1.4f);
    Glow(canvas, 300, 520, 44, Rgb(0xFFB35A), 0.75f);
    Chance chance{5};
    for (int i = 0; i < 34; ++i) { // fireflies
        auto x = chance(140, 700);
        auto y = chance(440, 585);
        Glow(canvas, x, y, chance(2, 5), Rgb(0xE9F08A), 0.95f);
    }
    Vignette(canvas, 0.75f);
    return canvas.picture();
}

Picture VillageInTheMorning() {
    auto canvas = Landscape(Morning);
    Birds(canvas, 470, 110, Rgb(0x50645F));
    Set(canvas, Morning, House(Building::House), {640, 425}, 0.6f, 0.3f);
    Set(canvas, Morning, House(Building::Cottage), {735, 432}, 0.62f, 0.26f);
    Set(canvas, Morning, Tree(Plant::Oak), {580, 428}, 0.55f, 0.3f);
    Bank(canvas, Morning, 470, 500);
    Set(canvas, Morning, Tree(Plant::Bamboo), {40, 540}, 2.3f);
    Set(canvas, Morning, Tree(Plant::Blossom), {730, 590}, 2.3f);
    Set(canvas, Morning, House(Building::Lantern), {160, 560}, 1.4f);
    Petals(canvas, 45, Rgb(0xFBD5DC));
    Vignette(canvas, 0.3f);
    return canvas.picture();
}

// A hall with three moon gates: the characters stand in them.
Picture HallOfHeroes() {
    auto canvas = Landscape(Morning);
    constexpr std::array doors = {145.f, 395.f, 647.f};
    auto hole = [=](float x, float y) {
        auto nearest = 1e9f;
        for (auto door : doors)
            nearest =
                std::min({nearest, Disc(door, 240, 112)(x, y), Block(door - 74, 300, door + 74, 452)(x, y)});
        return nearest;
    };
    canvas.fill([=](float x, float y) { return -hole(x, y); },
                [=](float x, float y) {
                    auto plaster = Mix(Rgb(0x7E3A2B), Rgb(0xA6543C), Clouds(x / 60, y / 60, 4, 41)) *
                                   (0.95f + 0.08f * Noise(x / 2, y / 2, 3));
                    auto shade = Smooth(0, 30, hole(x, y));
                    return plaster * Mix(0.62f, 1, shade) * Mix(1.02f, 0.7f, y / 600);
                });
    canvas.fill([=](float x, float y) { return std::abs(hole(x, y) - 5) - 5; },
                [=](float x, float y) {
                    return Mix(PaleGold, DarkGold, Unit(hole(x, y) / 10)) *
                           (0.9f + 0.15f * std::sin(x / 20 + y / 14));
                });
    // The floor of polished boards.
    canvas.fill([](float, float y) { return 452 - y; },
                [=](float x, float y) {
                    auto depth = (y - 452) / 148;
                    auto board = (x - 400) / (38 + 62 * depth);
                    auto seam = std::abs(board - std::round(board)) < 0.02f;
                    auto wood = Mix(Rgb(0x5A301F), Rgb(0x8E5535),
                                    Clouds(board * 2, std::round(board) + depth * 2, 3, 9));
                    auto gleam = 0.0f;
                    for (auto door : doors)
                        gleam += 0.4f *
                                 std::exp(-std::pow((x - Mix(door, door * 1.1f - 40, depth)) / 70, 2.f)) *
                                 (1 - depth);
                    return wood * (seam ? 0.5f : 1.f) + Vec{0.5f, 0.46f, 0.36f} * gleam;
                });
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
    canvas.fill(Block(-5, -5, 805, 34), [](float x, float y) {
        auto carved = std::sin(x / 7) * std::sin(y / 4.5f) > 0.35f && y > 7 && y < 28;
        return carved ? Gold : Mix(Rgb(0x2F6A58), Rgb(0x173A32), y / 34);
    });
    Vignette(canvas, 0.55f);
    return canvas.picture();
}

// The gate of the village as a seal on dark silk: the first thing that a player sees.
Picture Silk() {
    Canvas canvas{Screen};
    canvas.fill(Everywhere(), [](float x, float y) {
        auto away = std::hypot((x - 400) / 520, (y - 270) / 400);
        auto weave = 0.012f * (std::fmod(x + y, 4.f) < 2 ? 1.f : -1.f);
        auto cloud = Clouds(x / 150, y / 110, 4, 3);
        auto colour = Mix(Rgb(0x4A1913), Rgb(0x120707), Smooth(0, 1.1f, away)) * (0.8f + 0.4f * cloud);
        // Clouds of thread, as they are woven into festive silk.
        auto px = std::fmod(x, 100.f) - 50;
        auto py = std::fmod(y + (static_cast<int>(x / 100) % 2 == 0 ? 0 : 50), 100.f) - 50;
        auto curl = std::abs(std::hypot(px, py) - 5 - 2.4f * std::atan2(py, px)) < 1;
        return colour + Vec{weave, weave, weave} +
               (curl && std::hypot(px, py) < 15 ? Vec{0.05f, 0.025f, 0.012f} : Vec{});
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
    // Mountains, the stream between them and the sun.
    auto inside = [=](auto shape) {
        return [=](float x, float y) { return std::max(shape(x, y), Disc(c, c, s * 0.4f)(x, y)); };
    };
    canvas.fill(inside(Disc(c + s * 0.13f, s * 0.3f, s * 0.085f)), gold);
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

Picture DrawPortrait(int calling, bool woman, Size size) {
    auto height = static_cast<float>(size.height);
    auto width = static_cast<float>(size.width);
    auto costume = HeroCostume(calling, woman);
    auto pose = PoseFor(Stand, costume.weapon, 0);
    if (costume.weapon == Weapon::Spear || costume.weapon == Weapon::Staff)
        pose.out[0] = 0.8f, pose.swing = 1.3f; // beside the face
    Solid solid;
    BuildPerson(solid, costume, pose);
    Canvas canvas{size};
    canvas.fill(
        [=](float x, float y) {
            return std::hypot((x - width / 2) / 3.2f, y - height * 0.955f) - height * 0.035f;
        },
        Ink{{0, 0, 0}, 0.5f}, 9);
    canvas.draw(solid.draw({.turn = Pi * 0.94f, .scale = height / 122, .tilt = 0.2f, .shadow = false}),
                {size.width / 2, static_cast<int>(height * 0.96f)});
    return canvas.picture();
}

} // namespace Art
