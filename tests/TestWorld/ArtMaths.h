#pragma once
// Vectors, colours and random numbers for drawing. The random numbers are the same in each run.

#include <algorithm>
#include <cmath>
#include <cstdint>

namespace Art {

inline constexpr float Pi = 3.14159265f;

constexpr float Mix(float a, float b, float t) { return a + (b - a) * t; }
constexpr float Unit(float t) { return std::clamp(t, 0.f, 1.f); }
constexpr float Smooth(float from, float to, float x) {
    auto t = Unit((x - from) / (to - from));
    return t * t * (3 - 2 * t);
}

// A position, a direction, or a colour with red, green and blue from 0 to 1.
struct Vec {
    float x = 0;
    float y = 0;
    float z = 0;

    friend constexpr Vec operator+(Vec a, Vec b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vec operator-(Vec a, Vec b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vec operator*(Vec a, Vec b) { return {a.x * b.x, a.y * b.y, a.z * b.z}; }
    friend constexpr Vec operator*(Vec a, float f) { return {a.x * f, a.y * f, a.z * f}; }
    friend constexpr Vec operator*(float f, Vec a) { return a * f; }
    constexpr Vec operator-() const { return {-x, -y, -z}; }
    constexpr Vec& operator+=(Vec b) { return *this = *this + b; }
};

constexpr float Dot(Vec a, Vec b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
constexpr Vec Cross(Vec a, Vec b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(Vec a) { return std::sqrt(Dot(a, a)); }
inline Vec Normal(Vec a) {
    auto length = Length(a);
    return length > 1e-6f ? a * (1 / length) : Vec{0, 0, 1};
}
constexpr Vec Mix(Vec a, Vec b, float t) { return a + (b - a) * t; }

// A colour in the usual notation.
constexpr Vec Rgb(std::uint32_t hex) {
    return {static_cast<float>(hex >> 16 & 255) / 255, static_cast<float>(hex >> 8 & 255) / 255,
            static_cast<float>(hex & 255) / 255};
}
constexpr float Brightness(Vec c) { return 0.3f * c.x + 0.59f * c.y + 0.11f * c.z; }

// Position and orientation of a part: three axes and an origin. Multiply them to attach one part to another:
//
//     auto hand = body * Shift({12, 0, 70}) * TurnX(0.4f);
struct Place {
    Vec right{1, 0, 0};
    Vec forward{0, 1, 0};
    Vec up{0, 0, 1};
    Vec origin{};

    constexpr Vec direction(Vec v) const { return right * v.x + forward * v.y + up * v.z; }
    constexpr Vec operator()(Vec v) const { return direction(v) + origin; }
    friend constexpr Place operator*(const Place& a, const Place& b) {
        return {a.direction(b.right), a.direction(b.forward), a.direction(b.up), a(b.origin)};
    }
};

constexpr Place Shift(Vec by) { return {.origin = by}; }
constexpr Place Scale(Vec by) { return {{by.x, 0, 0}, {0, by.y, 0}, {0, 0, by.z}, {}}; }
constexpr Place Scale(float by) { return Scale({by, by, by}); }
// Positive angles: X raises the front, Y lowers the right side, Z turns from right to front.
inline Place TurnX(float a) {
    return {{1, 0, 0}, {0, std::cos(a), std::sin(a)}, {0, -std::sin(a), std::cos(a)}, {}};
}
inline Place TurnY(float a) {
    return {{std::cos(a), 0, -std::sin(a)}, {0, 1, 0}, {std::sin(a), 0, std::cos(a)}, {}};
}
inline Place TurnZ(float a) {
    return {{std::cos(a), std::sin(a), 0}, {-std::sin(a), std::cos(a), 0}, {0, 0, 1}, {}};
}

// Random numbers that are the same for the same seed on every machine.
class Chance {
public:
    explicit constexpr Chance(std::uint32_t seed) : m_state{seed * 2654435761u} {}

    constexpr std::uint32_t next() {
        auto v = m_state += 0x9E3779B9u;
        v = (v ^ v >> 16) * 0x21F0AAADu;
        v = (v ^ v >> 15) * 0x735A2D97u;
        return v ^ v >> 15;
    }
    constexpr float operator()() { return static_cast<float>(next() >> 8) / 16777216.f; }
    constexpr float operator()(float from, float to) { return Mix(from, to, (*this)()); }
    constexpr int below(int n) { return static_cast<int>(next() >> 8) % n; }

private:
    std::uint32_t m_state;
};

// Soft noise from 0 to 1, with one bump for each unit. With a period it repeats seamlessly after that many
// units.
float Noise(float x, float y, std::uint32_t seed = 0, int period = 0);
// Noise in several sizes added together, for clouds, rock or worn paint.
float Clouds(float x, float y, int octaves, std::uint32_t seed = 0, int period = 0);

} // namespace Art
