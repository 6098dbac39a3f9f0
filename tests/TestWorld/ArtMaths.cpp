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

int Wrap(int v, int period) { return period > 0 ? (v % period + period) % period : v; }

} // namespace

float Noise(float x, float y, std::uint32_t seed, int period) {
    auto fx = std::floor(x);
    auto fy = std::floor(y);
    auto tx = Smooth(0, 1, x - fx);
    auto ty = Smooth(0, 1, y - fy);
    auto x0 = Wrap(static_cast<int>(fx), period);
    auto x1 = Wrap(static_cast<int>(fx) + 1, period);
    auto y0 = Wrap(static_cast<int>(fy), period);
    auto y1 = Wrap(static_cast<int>(fy) + 1, period);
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
        period *= 2;
    }
    return sum / weight;
}

} // namespace Art
