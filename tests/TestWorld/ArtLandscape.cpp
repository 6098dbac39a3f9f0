/*
 * Paints an 800 by 600 lake scene from noise, with one Mood setting its light. The constructor
 * lays down sky, mountains and lake, and the other methods paint over the same canvas, so whatever
 * is called later stands in front. Objects are rendered as solids, tinted by the mood's light and
 * blended towards its mist before they land on the canvas. Areas are described by functions that
 * are negative inside, and fixed seeds make a scene come out the same each time.
 */
#include "TestWorld/ArtLandscape.h"

#include "TestWorld/ArtNature.h"

namespace Art {

constexpr float Shore = 405; // y at which the lake begins

// The height of a mountain ridge at x. The mountains are steep, as in southern China.
float Ridge(float x, int layer) {
    // The seed depends only on the layer, so each x meets the same eleven peaks; otherwise
    // neighbouring columns would not join into a ridge. Changing the number or order of the draws
    // below reshapes the mountains.
    Chance chance{static_cast<std::uint32_t>(layer) + 77};
    float high = 0;
    for (int i = 0; i < 11; ++i) {
        auto centre = chance(-60, 860);
        auto width = chance(26, 78) * (0.7f + 0.13f * static_cast<float>(layer));
        auto height = chance(0.35f, 1);
        auto lean = (x - centre) / width + 0.25f * std::sin(centre);
        // The highest peak wins at each x. Adding them up would pile overlapping mountains on top
        // of each other.
        high = std::max(high, height * std::exp(-std::pow(std::abs(lean), 2.6f)));
    }
    return high + 0.1f * Clouds(x / 60, 3, 4, static_cast<std::uint32_t>(layer)) +
           0.025f * Noise(x / 3.5f, 0, static_cast<std::uint32_t>(layer) + 9);
}

void Landscape::sky() {
    m_canvas.fill(Everywhere(), [&](float x, float y) {
        auto t = Unit(y / Shore);
        // Two gradients meet halfway down to the shore: y = 101.25 gives t = 0.25, which is midway
        // between zenith and middle.
        auto colour = t < 0.5f ? Mix(m_mood.zenith, m_mood.middle, t * 2)
                               : Mix(m_mood.middle, m_mood.horizon, t * 2 - 1);
        auto away = std::hypot(x - m_mood.sunX, (y - m_mood.sunY) * 1.15f);
        colour += (m_mood.sun - colour) * (0.75f * std::exp(-away / 95) + 0.16f * std::exp(-away / 320));
        auto cloud = Clouds(x / 190 + 4, y / 34, 5, 61);
        auto veil = Smooth(0.5f, 0.82f, cloud) * Smooth(0, 90, y) * (1 - 0.4f * t);
        return Mix(colour, Mix(m_mood.mist, m_mood.sun, 0.35f), 0.6f * veil);
    });
    Chance chance{12};
    // A mood without stars skips the loop. Stars dim towards the horizon: at y = 150 the last
    // factor is 0.5.
    for (int i = 0; i < 170 && m_mood.stars > 0; ++i) {
        auto x = chance(0, 800);
        auto y = chance(0, 260);
        auto size = chance(0.5f, 1.25f);
        m_canvas.fill(Disc(x, y, size), Ink{m_mood.sun, m_mood.stars * chance(0.3f, 1) * (1 - y / 300)});
    }
    m_canvas.fill(
        Disc(m_mood.sunX, m_mood.sunY, m_mood.sunSize),
        [&](float x, float y) {
            // Only a mood with stars at exactly 1, such as Night, gets faint dark patches on the
            // disc, so that it looks like a moon.
            auto sea = m_mood.stars == 1 ? Smooth(0.45f, 0.7f, Clouds(x / 20, y / 20, 3, 5)) * 0.12f : 0.f;
            return Ink{m_mood.sun * (1 - sea), 0.96f};
        },
        3);
}

void Landscape::mist(float y, float height, float strength, std::uint32_t seed) {
    m_canvas.fill(Everywhere(), [&](float px, float py) {
        auto away = (py - y) / height;
        // Beyond 2.4 heights the band is below 0.4 percent, so the noise can be skipped. For a
        // height of 30 that is 72 pixels either way.
        if (std::abs(away) > 2.4f) return Ink{m_mood.mist, 0};
        auto band = std::exp(-away * away);
        auto cloud = Clouds(px / 170, py / 42, 4, seed);
        return Ink{m_mood.mist, strength * band * Smooth(0.2f, 0.75f, cloud)};
    });
}

void Landscape::mountains() {
    constexpr int layers = 5;
    // Layers go from far to near, so each one covers the layer behind it and the mist at that
    // layer's foot. The feet sink from y = 345 to 411 while the heights shrink from 215 to 120.
    for (int layer = 0; layer < layers; ++layer) {
        auto nearness = static_cast<float>(layer) / (layers - 1);
        auto foot = Mix(345, Shore + 6, nearness);
        auto height = Mix(215, 120, nearness);
        auto colour = Mix(m_mood.far, m_mood.near, std::pow(nearness, 1.25f));
        // The ridge is worked out once per column, at the pixel's centre, because both functions
        // below look it up for each pixel.
        std::vector<float> top;
        for (int x = 0; x < Screen.width; ++x)
            top.push_back(foot - height * Ridge(static_cast<float>(x) + 0.5f, layer));
        m_canvas.fill(
            [&](float x, float y) { return std::max(top[static_cast<std::size_t>(x)] - y, y - foot - 24); },
            [&](float x, float y) {
                auto below = y - top[static_cast<std::size_t>(x)];
                // Keeps column - 3 and column + 3 within 0 to 799.
                auto column = static_cast<std::size_t>(std::clamp(x, 3.f, 796.f));
                // Ground that drops towards the sun is lit. Since y grows downwards, a drop of 10
                // pixels to the right, with the sun at least 90 pixels to the right, gives 0.5 +
                // 0.35 = 0.85. Close to the sun's own x the slope fades to a neutral 0.5.
                auto slope = Unit(0.5f + (top[column + 3] - top[column - 3]) * 0.035f *
                                             std::clamp((m_mood.sunX - x) / 90, -1.f, 1.f));
                auto rock = Clouds(x / 13, y / 44, 4, 31 + static_cast<std::uint32_t>(layer));
                auto lit = Mix(colour, Mix(colour, m_mood.sun, 0.35f), slope * (0.4f + rock) * 0.7f);
                auto faded = Smooth(0, 1, below / (height * 0.95f));
                return Mix(lit * (0.86f + 0.26f * rock), m_mood.mist, faded * Mix(0.95f, 0.5f, nearness));
            });
        mist(foot - 14, 30, Mix(0.85f, 0.5f, nearness), 200 + static_cast<std::uint32_t>(layer));
    }
}

// The lake reflects what is above it, stretched and with ripples.
void Landscape::lake() {
    // The reflection reads from a picture taken before the fill starts to overwrite the canvas.
    // Only sky and mountains are painted by then, so objects put later have no reflection.
    auto above = m_canvas.picture();
    m_canvas.fill([](float, float y) { return Shore - y; },
                  [&](float x, float y) {
                      auto depth = (y - Shore) / (600 - Shore);
                      auto ripple = (Noise(x / 26, y / (2 + 5 * depth), 7) - 0.5f) * (3 + 26 * depth);
                      // Each row down from the shore reads 1.35 rows up: y = 505 reads row 270,
                      // give or take the ripple. The clamp ends at 404, the last row above the
                      // lake.
                      auto sy = std::clamp(static_cast<int>(Shore - (y - Shore) * 1.35f + ripple), 0, 404);
                      auto sx = std::clamp(static_cast<int>(x + ripple * 0.5f), 0, 799);
                      auto mirrored = Rgb(above.at(sx, sy));
                      auto colour =
                          Mix(mirrored, Mix(m_mood.near, m_mood.zenith, 0.5f), 0.28f + 0.34f * depth);
                      auto away = std::abs(x - m_mood.sunX) / (24 + 80 * depth);
                      auto glitter = Smooth(0.62f, 0.85f, Noise(x / 15, y / (1.5f + 3 * depth), 19)) *
                                     std::exp(-away * away);
                      return colour + (m_mood.sun - colour) * (0.75f * glitter);
                  });
    mist(Shore, 13, 0.75f, 300);
}

// Applies the scene's light. Distant objects fade into the mist.
Picture Lit(Picture picture, const Mood& m, float distance) {
    for (auto& pixel : picture.pixels) {
        auto colour = Mix(Rgb(pixel) * m.light, m.mist, distance);
        // The light may exceed 1, as red does in Dusk, so channels are clamped before they are
        // packed. Alpha stays as it was.
        auto channel = [](float v) { return static_cast<std::uint32_t>(Unit(v) * 255); };
        pixel = (pixel & 0xFF000000) | channel(colour.x) << 16 | channel(colour.y) << 8 | channel(colour.z);
    }
    return picture;
}

void Landscape::glow(float x, float y, float radius, Vec colour, float strength) {
    // At twice the radius the light has fallen to about 0.015 percent of its strength, so the rim
    // of the disc does not show.
    m_canvas.fill(Disc(x, y, radius * 2), [=](float px, float py) {
        auto t = std::hypot(px - x, py - y) / radius;
        return Ink{colour, strength * std::exp(-t * t * 2.2f)};
    });
}

// The near shore, with grass, a paved path, and plants along its edge.
void Landscape::bank(float left, float right) {
    // Both functions below share this line, so the bright rim follows the outline. Noise lowers it
    // by at most 14 pixels from the straight line between left and right.
    auto edge = [=](float x) {
        return Mix(left, right, x / 800) + 11 * Clouds(x / 90, 1, 4, 17) + 3 * Noise(x / 3, 4, 2);
    };
    m_canvas.fill([=](float x, float y) { return edge(x) - y; },
                  [=, this](float x, float y) {
                      auto grass = Mix(Rgb(0x3F5A34), Rgb(0x7C9A4E), Clouds(x / 40, y / 14, 4, 23)) *
                                   (0.85f + 0.3f * Noise(x / 1.6f, y / 4.5f, 8));
                      auto rim = Smooth(0, 14, y - edge(x));
                      return Mix(grass * 1.25f, grass * Mix(0.95f, 0.55f, (y - edge(x)) / 130), rim) *
                             m_mood.light;
                  });
}

void Landscape::way(float x, float top, float width) {
    m_canvas.fill(
        [=](float px, float py) {
            // The path widens towards the viewer: its half-width is 0.6 of width at the top and
            // reaches width 52 pixels further down.
            return std::max(std::abs(px - x - 9 * std::sin(py / 40)) - width * (0.6f + (py - top) / 130),
                            top - py);
        },
        [=, this](float px, float py) {
            auto row = (py - top) / (7 + (py - top) * 0.06f);
            // Every other row is shifted by half a stone, as in a brick wall.
            auto stone = (px - x) / (15 + (py - top) * 0.12f) + (static_cast<int>(row) % 2 == 0 ? 0 : 0.5f);
            bool joint = row - std::floor(row) < 0.16f || std::abs(stone - std::round(stone)) < 0.05f;
            auto tint = Noise(std::floor(row) * 3.3f, std::floor(stone + 0.5f) * 2.7f, 6);
            return Mix(Rgb(0x8D8272), Rgb(0xC0B39C), tint) * m_mood.light * (joint ? 0.55f : 1.f);
        },
        3);
}

void Landscape::petals(int count, Vec colour) {
    Chance chance{31};
    for (int i = 0; i < count; ++i) {
        // Each petal takes five draws in a fixed order, so a higher count adds petals and leaves
        // the earlier ones in place.
        auto x = chance(0, 800);
        auto y = chance(40, 590);
        auto size = chance(1.2f, 3.4f);
        auto turn = chance(0, 2 * Pi);
        m_canvas.fill(Stroke(x, y, x + std::cos(turn) * size * 1.6f, y + std::sin(turn) * size * 1.6f,
                             size * 1.2f, size * 0.5f),
                      Ink{colour, chance(0.55f, 0.95f)});
    }
}

void Landscape::birds(float x, float y, Vec colour) {
    for (int i = 0; i < 7; ++i) {
        // The remainders scatter the flock without random numbers: the first birds lie at offsets
        // (0, 0), (28, 13) and (56, 26), and the fourth is back at (27, 8).
        auto bx = x + static_cast<float>(i * 19 % 57) + static_cast<float>(i) * 9;
        auto by = y + static_cast<float>(i * 13 % 31);
        auto size = 3.5f + static_cast<float>(i % 3);
        m_canvas.fill(Both(Stroke(bx, by, bx - size, by - size * 0.5f, 1.1f, 0.5f),
                           Stroke(bx, by, bx + size, by - size * 0.6f, 1.1f, 0.5f)),
                      Ink{colour, 0.7f});
    }
}

void Landscape::darkenCorners(float strength) {
    m_canvas.fill(Everywhere(), [=](float x, float y) {
        // The distance is 1 at the middle of each side and about 1.41 in the corners, so the
        // centre stays clear. Only what is already painted gets darker, so call this after the
        // objects are in place.
        auto away = std::hypot((x - 400) / 400, (y - 300) / 300);
        return Ink{Rgb(0x120A0C), strength * Smooth(0.75f, 1.5f, away)};
    });
}

Landscape::Landscape(const Mood& mood) : m_mood{mood} {
    // The order matters: lake() mirrors what sky() and mountains() have painted.
    sky();
    mountains();
    lake();
}

void Landscape::put(const Solid& solid, Point at, float scale, float distance) {
    // Objects are lit from the side on which the sun stands, in agreement with the mountains.
    auto side = m_mood.sunX > static_cast<float>(at.x) ? 0.6f : -0.6f;
    auto picture = solid.draw(
        {.scale = scale, .tilt = 0.16f, .shadow = false, .samples = 2, .light = {side, -0.35f, 0.6f}});
    m_canvas.draw(Lit(std::move(picture), m_mood, distance), at);
}

void Landscape::put(Plant plant, Point at, float scale, float distance) {
    Solid solid;
    BuildPlant(solid, plant);
    put(solid, at, scale, distance);
}

void Landscape::put(Building building, Point at, float scale, float distance) {
    Solid solid;
    BuildBuilding(solid, building);
    put(solid, at, scale, distance);
}

} // namespace Art
