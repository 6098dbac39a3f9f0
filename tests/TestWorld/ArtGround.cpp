// The ground is painted as a picture that repeats after 16 cells. Because of the viewing angle, it looks half
// as high.

#include "TestWorld/Art.h"

#include <array>
#include <map>

namespace Art {
namespace {

// Paints the ground of a map as small square tiles and notes for each map cell which tile it
// shows. DrawGround asks a callback for the terrain at a cell's four corners and has Paint colour
// a new tile unless one with the same key is known. Paint finds the two strongest terrains at a
// point and joins their colours. The patterns build on Rough and Scatter, whose results depend on
// nothing but position and fixed seeds, so tiles painted separately still fit together.
constexpr int Cell = 30;
constexpr int Repeat = 16;
constexpr float Whole = Cell * Repeat;

// Noise that repeats with the ground. `across` and `down` are numbers of bumps.
float Rough(float x, float y, int across, int down, std::uint32_t seed, int octaves = 1) {
    float sum = 0;
    float weight = 0;
    for (int i = 0; i < octaves; ++i) {
        // The larger number is the period; in the other direction only a part of it is used.
        auto period = std::max(across, down) << i;
        auto fx = x / Whole * static_cast<float>(across << i);
        auto fy = y / Whole * static_cast<float>(down << i);
        auto part = 1.f / static_cast<float>(1 << i);
        auto wrapX = std::fmod(fx, static_cast<float>(across << i));
        auto wrapY = std::fmod(fy, static_cast<float>(down << i));
        // Blends the last bump of the shorter side into the first one.
        auto close = [&](float vx, float vy) {
            return Noise(vx, vy, seed + static_cast<std::uint32_t>(i), period);
        };
        auto value = close(wrapX, wrapY);
        // Noise is given the larger number as its period, so the shorter direction needs its own
        // seam. With 5 across and 10 down, wrapX from 4 to 5 fades towards the noise from -1 to 0,
        // which runs on into the value at 0 where the next repeat starts.
        if (across < down && wrapX > static_cast<float>((across << i) - 1))
            value = Mix(value, close(wrapX - static_cast<float>(across << i), wrapY),
                        Smooth(0, 1, wrapX - static_cast<float>((across << i) - 1)));
        if (down < across && wrapY > static_cast<float>((down << i) - 1))
            value = Mix(value, close(wrapX, wrapY - static_cast<float>(down << i)),
                        Smooth(0, 1, wrapY - static_cast<float>((down << i) - 1)));
        sum += part * value;
        weight += part;
    }
    // Three octaves weigh 1, 0.5 and 0.25; dividing by their total of 1.75 keeps the range
    // independent of the number of octaves.
    return sum / weight;
}

// A small object in some cells of a grid: its distance from the point, or a large number when there is none.
struct Speck {
    // So far away that the distance tests of the callers fail by themselves for an empty cell.
    float x = 99;
    float y = 99;
    float kind = 0;
};
// Looks only into the grid cell that holds the point, so an object must fit around its centre or
// it is cut off at the cell's border. With 24 cells across, a cell is 20 pixels wide and the
// centre stays 5 away from its sides.
Speck Scatter(float x, float y, int across, int down, float share, std::uint32_t seed) {
    auto width = Whole / static_cast<float>(across);
    auto height = Whole / static_cast<float>(down);
    auto column = static_cast<int>(x / width) % across;
    auto row = static_cast<int>(y / height) % down;
    // The pixels of a grid cell share this seed and draw in the same order, which makes them agree
    // on one object.
    Chance chance{seed + static_cast<std::uint32_t>(row * across + column) * 7919u};
    if (chance() > share) return {};
    auto cx = (static_cast<float>(column) + chance(0.25f, 0.75f)) * width;
    auto cy = (static_cast<float>(row) + chance(0.3f, 0.7f)) * height;
    return {x - cx, y - cy, chance()};
}

Vec Grass(float x, float y) {
    auto meadow = Rough(x, y, 5, 10, 31, 3);
    auto patch = Rough(x, y, 13, 26, 57, 2);
    auto colour = Mix(Rgb(0x5E8A42), Rgb(0x86A957), Smooth(0.25f, 0.75f, meadow));
    colour = Mix(colour, Rgb(0x9DAE5E), 0.35f * Smooth(0.55f, 0.9f, patch));
    auto blades = Rough(x, y, 240, 120, 71);
    colour = colour * (0.86f + 0.28f * blades);
    // Tufts of grass: a few blades from one root.
    auto tuft = Scatter(x, y, 20, 27, 0.34f, 5);
    if (std::abs(tuft.x) < 9) {
        auto tall = 4 + 4 * tuft.kind;
        float blade = 0;
        for (float lean : {-1.f, -0.35f, 0.3f, 0.9f}) {
            // The root lies 3 pixels below the speck's centre, as y grows downwards. The square
            // bends the blade outwards: with lean -1 it stands 0.8 aside at the root and 2.6 at t
            // = 0.75, where this blade ends.
            auto t = Unit((3 - tuft.y) / tall); // height within the blade
            auto middle = lean * (0.8f + 3.2f * t * t);
            auto inside = tuft.y < 3 && tuft.y > 3 - tall * (1 - 0.25f * std::abs(lean));
            if (inside)
                blade = std::max(blade, Unit(1.3f - std::abs(tuft.x - middle) * 1.4f) * (1.1f - 0.5f * t));
        }
        colour = Mix(colour, Mix(Rgb(0x4D7A38), Rgb(0xA5C468), Unit((3 - tuft.y) / tall)), 0.75f * blade);
    }
    auto flower = Scatter(x, y, 13, 19, 0.1f, 9);
    auto distance = std::hypot(flower.x, flower.y * 1.3f);
    if (distance < 3.4f) {
        // The radius swings between 1.4 and 2.8 five times around. With 0.6 for the soft edge, a
        // petal ends at 3.4, the limit tested above.
        auto petals = 2.1f + 0.7f * std::cos(std::atan2(flower.y, flower.x) * 5);
        auto tint = flower.kind < 0.45f ? Rgb(0xF7F2E4) : flower.kind < 0.7f ? Rgb(0xF4CF5A) : Rgb(0xE0B0E0);
        colour = Mix(colour, tint, Unit(petals - distance + 0.6f));
        colour = Mix(colour, Rgb(0xE09A30), Unit(1.4f - distance));
    }
    return colour;
}

Vec Earth(float x, float y) {
    auto soil = Rough(x, y, 6, 12, 3, 4);
    auto colour = Mix(Rgb(0x9A7650), Rgb(0xC6A274), Smooth(0.2f, 0.8f, soil)) *
                  (0.94f + 0.12f * Rough(x, y, 200, 200, 13));
    auto pebble = Scatter(x, y, 24, 48, 0.3f, 21);
    auto distance = std::hypot(pebble.x, pebble.y * 1.6f) - (1 + 2 * pebble.kind);
    if (distance < 0) return Mix(Rgb(0xB9AA94), Rgb(0x85786A), Unit((pebble.x + pebble.y) / 4 + 0.5f));
    return distance < 1.3f && pebble.y > 0 ? colour * 0.78f : colour;
}

Vec Paving(float x, float y) {
    constexpr float height = 15; // height of a row
    // There are 32 rows, an even number, so shifted and unshifted rows also alternate across the
    // seam.
    auto row = static_cast<int>(y / height) % (Cell * Repeat / 15);
    // Each row has sixteen stones of slightly different widths.
    auto joint = [&](int stone) {
        // Wrapping the number gives stone -1 the shift of stone 15, and stone 16 that of stone 0,
        // which closes the row. Shifts of up to 0.16 leave stones between 20.4 and 39.6 pixels
        // wide.
        Chance chance{static_cast<std::uint32_t>(row * 16 + (stone % 16 + 16) % 16) + 900};
        return (static_cast<float>(stone) + (row % 2 == 0 ? 0 : 0.5f) + chance(-0.16f, 0.16f)) * Cell;
    };
    // Starts far enough right and walks left to the last joint not beyond x. For x = 5 in an even
    // row, stone 1 begins at 25.2 or later, so the walk ends at stone 0.
    auto stone = static_cast<int>(std::floor(x / Cell)) + 1;
    while (joint(stone) > x) --stone;
    auto left = x - joint(stone);
    auto right = joint(stone + 1) - x;
    auto top = std::fmod(y, height);
    auto edge = std::min(std::min(left, right), std::min(top, height - top) * 1.3f);
    Chance chance{static_cast<std::uint32_t>(row * 16 + (stone % 16 + 16) % 16) + 4000};
    auto colour = Mix(Rgb(0xA59A88), Rgb(0xC4B8A2), chance()) * (0.88f + 0.2f * Rough(x, y, 48, 96, 61, 3));
    if (edge < 1.1f) return Mix(Rgb(0x6E6A58), Rgb(0x76824F), Rough(x, y, 30, 60, 8));
    if (std::min(left, top) < 2.2f) return colour * 1.12f;
    if (std::min(right, height - top) < 2.2f) return colour * 0.86f;
    return colour;
}

Vec Water(float x, float y) {
    auto deep = Rough(x, y, 4, 8, 81, 2);
    auto colour = Mix(Rgb(0x2F6F86), Rgb(0x4C95A3), deep);
    // Slower noise pushes x by up to 9 pixels and bends the crests. The push repeats with the
    // ground, so the waves do too.
    auto wave = Rough(x + 9 * Rough(x, y, 8, 16, 4), y, 20, 60, 91, 2);
    colour += Vec{0.5f, 0.55f, 0.5f} * (0.42f * Smooth(0.66f, 0.86f, wave));
    return colour * (0.92f + 0.12f * Smooth(0.2f, 0.5f, wave));
}

Vec Snow(float x, float y) {
    const auto drift = Rough(x, y, 4, 10, 17, 3);
    const auto colour = Mix(Rgb(0xBFD0E2), Rgb(0xFBFDFF), Smooth(0.25f, 0.7f, drift));
    return colour * (0.97f + 0.05f * Rough(x, y, 160, 160, 23));
}

Vec Paint(Terrain terrain, float x, float y) {
    switch (terrain) {
    case Terrain::Earth:
        return Earth(x, y);
    case Terrain::Paving:
        return Paving(x, y);
    case Terrain::Water:
        return Water(x, y);
    case Terrain::Snow:
        return Snow(x, y);
    default:
        return Grass(x, y);
    }
}

using Corners = std::array<Terrain, 4>; // upper left, upper right, lower left, lower right

// A corner's share falls to 0 at the two sides opposite to it. Neighbouring cells therefore see
// the same two corners along their common side, and the terrains meet there without a step.
Vec Paint(const Corners& corners, float x, float y) {
    if (corners[0] == corners[1] && corners[0] == corners[2] && corners[0] == corners[3])
        return Paint(corners[0], x, y);
    constexpr float size = Cell;
    auto u = std::fmod(x, size) / size;
    auto v = std::fmod(y, size) / size;
    const float share[] = {(1 - u) * (1 - v), u * (1 - v), (1 - u) * v, u * v};
    auto weight = [&](Terrain terrain) {
        float sum = 0;
        for (std::size_t i = 0; i < 4; ++i) sum += corners[i] == terrain ? share[i] : 0;
        auto seed = 100 + static_cast<std::uint32_t>(terrain);
        // The noise frays the border between terrains. It fades out where the share nears 0 or 1,
        // so areas of a single terrain stay whole.
        return sum > 0 ? sum + 0.5f * (Rough(x, y, 32, 48, seed, 2) - 0.5f) * Smooth(0, 0.2f, sum) *
                                   Smooth(0, 0.2f, 1 - sum)
                       : 0;
    };
    Terrain first = Terrain::Grass;
    Terrain second = Terrain::Grass;
    float most = -1;
    float next = -1;
    for (auto terrain : {Terrain::Grass, Terrain::Earth, Terrain::Paving, Terrain::Water, Terrain::Snow}) {
        auto w = weight(terrain);
        // The old best moves to second place before it is replaced. Weights of 0.6 for grass and
        // 0.4 for water end with grass first, water second and a lead of 0.2.
        if (w > most) {
            second = first, next = most;
            first = terrain, most = w;
        } else if (w > next) {
            second = terrain, next = w;
        }
    }
    auto lead = most - std::max(next, 0.f);
    auto colour = Paint(first, x, y);
    if (next <= 0) return colour;
    if (first == Terrain::Water) { // a shore with a line of foam
        // The lead grows with the distance from the land: earth below 0.09, then dark water, foam
        // at its brightest near 0.2, and open water from 0.34.
        if (lead < 0.09f) return Rgb(0x6B5A3E);
        return Mix(Mix(Rgb(0x35545A), Rgb(0xDCEBE4), Smooth(0.14f, 0.2f, lead)), colour,
                   Smooth(0.2f, 0.34f, lead));
    }
    if (second == Terrain::Water) return colour * Mix(0.72f, 1, Smooth(0, 0.16f, lead));
    auto soft = first == Terrain::Paving || second == Terrain::Paving ? 0.05f : 0.14f;
    // At a lead of 0 both sides show the same half-and-half mixture, so nothing jumps where first
    // and second change places.
    return Mix(Mix(colour, Paint(second, x, y), 0.5f) * 0.93f, colour, Smooth(0, soft, lead));
}

} // namespace

// The callback must also answer for column = width and row = height, since the last cells need
// corners on their right and lower sides.
Ground DrawGround(Size size, const std::function<Terrain(int, int)>& terrain) {
    Ground ground{size, {}, {}};
    std::map<std::array<int, 6>, Ground::Cell> known;
    for (int row = 0; row < size.height; ++row)
        for (int column = 0; column < size.width; ++column) {
            Corners corners{terrain(column, row), terrain(column + 1, row), terrain(column, row + 1),
                            terrain(column + 1, row + 1)};
            auto number = [&](int i) { return static_cast<int>(corners[static_cast<std::size_t>(i)]); };
            // Columns 1 and 17 share a tile if their rows and corners match, as the pattern starts
            // again after 16 cells.
            auto [at, isNew] = known.try_emplace(
                {column % Repeat, row % Repeat, number(0), number(1), number(2), number(3)});
            if (isNew) {
                // A set ends at 256 tiles so that a tile's number fits into eight bits. The 300th
                // tile becomes number 43 of the second set.
                if (ground.sets.empty() || ground.sets.back().size() == 256) ground.sets.emplace_back();
                auto& set = ground.sets.back();
                // Must come before the tile is added, because the present size of the set is the
                // number the tile will get.
                at->second = {static_cast<std::uint8_t>(ground.sets.size() - 1),
                              static_cast<std::uint8_t>(set.size())};
                auto& tile = set.emplace_back(Picture{{Cell, Cell}, {}, {}});
                for (int y = 0; y < Cell; ++y)
                    for (int x = 0; x < Cell; ++x) {
                        auto colour = Paint(corners, static_cast<float>(column % Repeat * Cell + x) + 0.5f,
                                            static_cast<float>(row % Repeat * Cell + y) + 0.5f);
                        auto channel = [](float v) {
                            return static_cast<std::uint32_t>(Unit(v) * 255 + 0.5f);
                        };
                        tile.pixels.push_back(0xFF000000 | channel(colour.x) << 16 | channel(colour.y) << 8 |
                                              channel(colour.z));
                    }
            }
            ground.cells.push_back(at->second);
        }
    return ground;
}

} // namespace Art
