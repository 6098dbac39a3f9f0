#pragma once
// Mountains and a lake in mist, in different light. It is the background of the wide pictures.
//
//     Landscape view{Dusk};
//     view.bank(470, 464);
//     view.put(Building::Gate, {400, 560}, 3);

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtSolid.h"

namespace Art {

inline constexpr Size Screen{800, 600};

struct Mood {
    Vec zenith;
    Vec middle;
    Vec horizon;
    Vec sun;
    Vec far; // colour of the most distant mountains
    Vec near;
    Vec mist;
    Vec light;  // tints all objects
    float sunX; // position of the sun or the moon
    float sunY;
    float sunSize;
    float stars;
};

// clang-format off
inline constexpr Mood Dusk{
    .zenith = Rgb(0x3B3D70), .middle = Rgb(0xB56F7E), .horizon = Rgb(0xFFB66B), .sun = Rgb(0xFFEDB9),
    .far = Rgb(0xE2907C), .near = Rgb(0x3A2F52), .mist = Rgb(0xFFCB98), .light = {1.1f, 0.88f, 0.78f},
    .sunX = 252, .sunY = 216, .sunSize = 32, .stars = 0.3f};
inline constexpr Mood Morning{
    .zenith = Rgb(0x6FA9C6), .middle = Rgb(0xB4D6D8), .horizon = Rgb(0xFFF0CC), .sun = Rgb(0xFFF8DC),
    .far = Rgb(0xA9C4BE), .near = Rgb(0x2F5A55), .mist = Rgb(0xF6EFD9), .light = {1.02f, 1, 0.94f},
    .sunX = 250, .sunY = 190, .sunSize = 30, .stars = 0};
inline constexpr Mood Night{
    .zenith = Rgb(0x0B1026), .middle = Rgb(0x1B2648), .horizon = Rgb(0x3F5280), .sun = Rgb(0xF4F0DC),
    .far = Rgb(0x3B4C74), .near = Rgb(0x0D1122), .mist = Rgb(0x6478A0), .light = {0.42f, 0.48f, 0.72f},
    .sunX = 590, .sunY = 130, .sunSize = 40, .stars = 1};
// clang-format on

class Landscape {
public:
    explicit Landscape(const Mood& mood);

    // Distant objects fade into the mist.
    void put(Plant plant, Point at, float scale, float distance = 0);
    void put(Building building, Point at, float scale, float distance = 0);
    void bank(float left, float right); // the near shore; the arguments are the heights of its ends
    void way(float x, float top, float width);
    void glow(float x, float y, float radius, Vec colour, float strength);
    void petals(int count, Vec colour);
    void birds(float x, float y, Vec colour);
    void darkenCorners(float strength);

    Canvas& canvas() { return m_canvas; }
    Picture picture() const { return m_canvas.picture(); }

private:
    void sky();
    void mountains();
    void lake();
    void mist(float y, float height, float strength, std::uint32_t seed);
    void put(const Solid& solid, Point at, float scale, float distance);

    Mood m_mood;
    Canvas m_canvas{Screen};
};

} // namespace Art
