// Portraits of heroes and dwellers.

#include "TestWorld/ArtBeasts.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtMotions.h"

namespace Art {
namespace {

// Draws a head in front of a warm wall. `high` is its height above the ground, and `wide` its width.
Picture Bust(const Solid& solid, Size size, float high, float wide) {
    // The scale is in pixels per unit of the solid, so `wide` units fill the width. With 27 units
    // in a picture 270 pixels wide, a unit takes 10 pixels.
    auto scale = static_cast<float>(size.width) / wide;
    auto person = solid.draw({.turn = Pi * 0.9f, .scale = scale, .tilt = 0.1f, .shadow = false});
    Canvas canvas{size};
    canvas.fill(Everywhere(), [=](float x, float y) {
        auto u = x / static_cast<float>(size.width) - 0.4f;
        auto v = y / static_cast<float>(size.height) - 0.3f;
        return Mix(Rgb(0xB9825A), Rgb(0x3A1D14), std::hypot(u, v) * 1.3f);
    });
    // The ground point goes far below the middle, which brings the part at height `high` to the
    // centre. The feet may therefore lie outside the picture.
    canvas.draw(person, {size.width / 2, size.height / 2 + static_cast<int>(high * scale)});
    return canvas.picture();
}

// The costume is a copy, so taking away its weapon does not touch the caller's. Both measures grow
// with the costume's height, so tall and short persons get the same framing.
Picture Bust(Costume costume, Size size) {
    costume.weapon = Weapon::None;
    Solid solid;
    BuildPerson(solid, costume, {});
    return Bust(solid, size, 89 * costume.height, 27 * costume.height);
}

Picture Portrait(const Costume& costume, Size size) {
    auto height = static_cast<float>(size.height);
    auto width = static_cast<float>(size.width);
    auto pose = PoseFor(Stand, costume.weapon, 0);
    if (costume.weapon == Weapon::Spear || costume.weapon == Weapon::Staff)
        pose.out[0] = 0.8f, pose.swing = 1.3f; // the weapon is beside the face
    Solid solid;
    BuildPerson(solid, costume, pose);
    Canvas canvas{size};
    // This is a flat ellipse, 3.2 times as wide as high, painted before the person so that it lies
    // under the feet.
    canvas.fill(
        [=](float x, float y) {
            return std::hypot((x - width / 2) / 3.2f, y - height * 0.955f) - height * 0.035f;
        },
        Ink{{0, 0, 0}, 0.5f}, 9);
    canvas.draw(solid.draw({.turn = Pi * 0.94f, .scale = height / 122, .tilt = 0.2f, .shadow = false}),
                {size.width / 2, static_cast<int>(height * 0.96f)});
    return canvas.picture();
}

} // namespace

Picture DrawFace(int calling, bool woman, Size size) { return Bust(HeroCostume(calling, woman), size); }

Picture DrawFace(Dweller dweller, Size size) {
    // The order of the enumeration matters here: values before Wolf are built as persons, the
    // others as beasts.
    if (dweller < Dweller::Wolf) return Bust(DwellerCostume(dweller), size);
    Solid solid;
    BuildBeast(solid, dweller, {Stand, 0});
    if (dweller == Dweller::FireApe) return Bust(solid, size, 50, 90);
    return Bust(solid, size, dweller == Dweller::Ghost ? 56 : 22, 62);
}

Picture DrawPortrait(int calling, bool woman, Size size) {
    return Portrait(HeroCostume(calling, woman), size);
}

Picture DrawFestivePortrait(bool woman, Size size) { return Portrait(FestiveCostume(woman), size); }

} // namespace Art
