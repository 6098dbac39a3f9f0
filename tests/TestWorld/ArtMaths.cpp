/*
 * Makes repeatable noise by hashing the corners of a unit grid and blending smoothly between them,
 * then sums finer and finer layers of it. Nothing is stored between calls, so equal arguments give
 * equal values.
 */
#include "TestWorld/ArtMaths.h"

namespace Art {
namespace {

float Corner(int x, int y, std::uint32_t seed) {
    auto h = static_cast<std::uint32_t>(x) * 374761393u + static_cast<std::uint32_t>(y) * 668265263u +
             seed * 2246822519u;
    h = (h ^ h >> 13) * 1274126177u;
    h ^= h >> 16;
    return static_cast<float>(h & 0xFFFFFF) / 16777215.f;
}

int Floor(float v) {
    // The cast rounds towards zero, so negative fractions need one less: -1.5 becomes -1, then -2.
    auto whole = static_cast<int>(v);
    return whole - (v < static_cast<float>(whole));
}

// The second % brings negative numbers into range: -1 with period 4 gives 3.
int Wrap(int v, int period) { return period > 0 ? (v % period + period) % period : v; }

} // namespace

float Noise(float x, float y, std::uint32_t seed, int period) {
    auto left = Floor(x);
    auto top = Floor(y);
    auto bend = [](float t) { return t * t * (3 - 2 * t); };
    auto tx = bend(x - static_cast<float>(left));
    auto ty = bend(y - static_cast<float>(top));
    auto x0 = Wrap(left, period);
    auto x1 = Wrap(left + 1, period);
    auto y0 = Wrap(top, period);
    auto y1 = Wrap(top + 1, period);
    return Mix(Mix(Corner(x0, y0, seed), Corner(x1, y0, seed), tx),
               Mix(Corner(x0, y1, seed), Corner(x1, y1, seed), tx), ty);
}

float Clouds(float x, float y, int octaves, std::uint32_t seed, int period) {
    float sum = 0;
    float weight = 0;
    float part = 1;
    for (int i = 0; i < octaves; ++i) {
        sum += part * Noise(x, y, seed + static_cast<std::uint32_t>(i), period);
        weight += part;
        part *= 0.5f;
        x *= 2;
        y *= 2;
        // The period doubles with the coordinates, so each octave repeats over the same distance.
        period *= 2;
    }
    return sum / weight;
}

} // namespace Art
