/*
 * Turns plants, buildings and the portal into finished pictures. Plants and buildings become
 * solids in BuildPlant and BuildBuilding and are then drawn at a scale chosen here. The portal has
 * no solid: its eight frames are painted on a canvas around the point (70, 76), which becomes the
 * origin of each picture.
 */
#include "TestWorld/ArtNature.h"

#include "TestWorld/ArtCanvas.h"

namespace Art {

Picture DrawPlant(Plant plant) {
    Solid solid;
    BuildPlant(solid, plant);
    return solid.draw({.scale = 1.5f});
}

Picture DrawBuilding(Building building) {
    auto scale = [=] {
        switch (building) {
        case Building::House:
        case Building::Cottage:
        case Building::Hall:
            return 2.f;
        case Building::Gate:
            return 1.7f;
        case Building::Bridge:
        case Building::Stall:
            return 1.5f;
        default:
            return 1.25f;
        }
    }();
    Solid solid;
    BuildBuilding(solid, building);
    return solid.draw({.scale = scale});
}

// A portal: a whirl of light.
Figure DrawPortal() {
    Figure figure{{-60, -60, 60, 30}, {}};
    Motion motion{.directions = 1, .frames = 8, .sequence = {}, .pictures = {}};
    for (int frame = 0; frame < motion.frames; ++frame) {
        motion.sequence.push_back(static_cast<std::uint8_t>(frame));
        // Time stops at 7/8, because time 1 would show the same turn as frame 0 and make the loop
        // pause.
        auto time = static_cast<float>(frame) / static_cast<float>(motion.frames);
        Canvas canvas{{140, 110}};
        canvas.fill(Everywhere(), [=](float x, float y) {
            auto dx = (x - 70) / 66;
            auto dy = (y - 76) / 31;
            auto r = std::hypot(dx, dy);
            // The 0.05 keeps the logarithm finite at the centre, where r is 0.
            auto whirl =
                0.5f + 0.5f * std::cos(std::atan2(dy, dx) * 3 + std::log(r + 0.05f) * 5 + time * 2 * Pi);
            auto colour = Mix(Rgb(0x3A8FE0), Rgb(0xE8FAFF), Unit(whirl * whirl + 0.5f - r));
            return Ink{colour, (0.25f + 0.75f * whirl) * (1 - Smooth(0.6f, 1, r)) * Smooth(0, 0.2f, r)};
        });
        // 2.13 is about 66 / 31, so the ring has the proportions of the whirl.
        canvas.fill([](float x, float y) { return std::abs(std::hypot(x - 70, (y - 76) * 2.13f) - 61) - 2; },
                    Ink{Rgb(0xFFE39A), 0.9f}, 3);
        for (int i = 0; i < 14; ++i) { // rising sparks
            // A seed that depends only on the spark gives it the same angle and head start in
            // every frame, so that only `time` moves it.
            Chance chance{static_cast<std::uint32_t>(i) + 3};
            auto a = chance(0, 2 * Pi);
            auto rise = std::fmod(time + chance(), 1.f);
            canvas.fill(Disc(70 + 52 * std::cos(a), 76 + 24 * std::sin(a) - 52 * rise, 2.4f * (1.1f - rise)),
                        Ink{Rgb(0xFFF6D0), 1 - rise * rise}, 1.6f);
        }
        motion.pictures.push_back(canvas.picture({-70, -76}));
    }
    figure.motions.push_back(std::move(motion));
    return figure;
}

} // namespace Art
