// The pictures of the beasts' war: the four breeds of divine beasts with their motions, the boards and the
// arena.

#include "TestWorld/ArtBeasts.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtLandscape.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Subject.h"
#include "TestWorld/WriteSprites.h"

#include <array>

using Art::DrawButton, Art::Mix, Art::Moment, Art::Pi, Art::Place, Art::Rgb, Art::Ring, Art::Shift,
    Art::Smooth, Art::Solid, Art::TurnX, Art::TurnY, Art::TurnZ, Art::Vec;

namespace {

// The order of the breeds is the index into the tables of DrawPortraitOf. BreedOf numbers the
// beasts in another order, with the Phoenix before the Tortoise, so the two must not be mixed.
enum Breed { Dragon, Tiger, Tortoise, Phoenix };
// The motions of a beast, in the order of its file: three ways to strike, and a mighty blow.
enum Motion { Stands, Claws, Leaps, Charges, Rages, Flinches, Falls, Motions };

// Standing, flinching and falling take an action of the art library as it is. The four ways to
// strike share Art::Attack and differ in what is changed on it afterwards; Claws falls through
// unchanged.
Moment MomentOf(Motion motion, float time) {
    switch (motion) {
    case Stands:
        return {Art::Stand, time};
    case Flinches:
        return {Art::Hit, time};
    case Falls:
        return {Art::Die, time};
    default:
        break;
    }
    Moment now{Art::Attack, time};
    if (motion == Leaps || motion == Rages) {
        // The height is added as half a sine wave that is squeezed into the first 1/1.3 of the
        // motion. It peaks at a time of about 0.38 and is back at zero from about 0.77, so the
        // beast has landed before the blow ends. Without the min the sine would go negative and
        // sink it into the ground.
        now.rise += (motion == Rages ? 34 : 22) * std::sin(Pi * std::min(time * 1.3f, 1.f));
        now.pitch += 0.3f * now.bite;
    }
    if (motion == Charges) {
        // The pitch is replaced here, not added to as in a leap, and has the opposite sign, so a
        // charging beast tilts the other way.
        now.pitch = -0.16f * now.bite;
        now.forward *= 1.6f;
    }
    // A mighty blow has already had the leap's changes above, with the greater height, and gains
    // reach here as well.
    if (motion == Rages) now.forward *= 1.3f;
    return now;
}

// A tube along a curve. The curve and the radius are functions of a time from 0 to 1.
template <typename Curve, typename Radius>
void Body(Solid& solid, int steps, Curve curve, Radius radius, Art::LookId look) {
    std::vector<Ring> rings;
    // Both ends count, so there are steps + 1 rings. Steps must be at least 1, as it divides
    // below.
    for (int i = 0; i <= steps; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(steps);
        // The direction comes from the points just before and just after, so the curve is also
        // asked for times from -0.01 to 1.01 and must give sensible points there.
        const Vec along = Art::Normal(curve(t + 0.01f) - curve(t - 0.01f));
        // The cross product with the upward axis keeps one axis of each ring level, so the tube
        // does not twist. It vanishes where a curve runs straight up, so no curve may do that.
        const Vec side = Art::Normal(Art::Cross(along, {0, 0, 1}));
        rings.push_back({{side, Art::Cross(along, side), along, curve(t)}, radius(t), radius(t)});
    }
    solid.tube(rings, look);
}

// The eyes are mirrored across the middle of the head, so at.x is the distance of each from the
// middle. The place of the head carries its turn and scale over to them.
void Eyes(Solid& solid, const Place& head, Vec at, float size, Vec colour) {
    const auto eye = solid.look({.colour = colour, .glow = 0.9f, .line = 0});
    const auto dark = solid.look({.colour = Art::DarkEye, .line = 0});
    for (const float side : {-1.f, 1.f}) {
        const Place place = head * Shift({side * at.x, at.y, at.z});
        solid.ball(place, {size, size * 0.8f, size}, eye);
        // The pupil is a narrow upright ball that must stick out of the eye to be seen. With a
        // size of 2 the eye ends 1.6 ahead of its centre, and the pupil at 1.2 + 0.8 = 2.
        solid.ball(place * Shift({side * 0.4f, size * 0.6f, 0}), {size * 0.4f, size * 0.4f, size * 0.75f},
                   dark);
    }
}

// Everything hangs on one curve, the spine: the body is a tube along it, and the mane, the hips
// and the head are placed at points of it, so they follow when it waves, strikes or falls.
void BuildDragon(Solid& solid, const Moment& now) {
    // A roll of 1.45 counts as fully fallen, as for the Tortoise and the Phoenix. The dragon is
    // never rolled over; the value from 0 to 1 flattens it instead.
    const float fallen = now.roll / 1.45f, sway = now.time * 2 * Pi * (now.action == Art::Stand ? 1.f : 0.5f);
    // The time runs from the tip of the tail at 0 to the neck at 1. The advance is multiplied by
    // it, so the tail stays behind while the neck moves the whole way, and the bite pushes only
    // the part beyond 0.6.
    const auto spine = [&](float t) {
        // All height above 9 is multiplied by this. A fallen dragon therefore lies level at 9, and
        // a biting one stretches out lower.
        const float up = (1 - fallen) * (1 - 0.35f * now.bite);
        const float wave = std::sin(t * 8.2f - sway);
        // The sideways swing shrinks from 9 at the tail to 3.6 at the neck, so the head stays
        // fairly steady. Lengthwise the body at rest reaches from -66 to 30.
        return Vec{wave * 9 * (1 - t * 0.6f),
                   -66 + 96 * t + now.forward * t + 12 * now.bite * Smooth(0.6f, 1, t),
                   9 + (16 + 12 * std::cos(t * 8.2f - sway * 0.5f)) * up * std::min(1.f, t * 3) +
                       (34 * Smooth(0.66f, 1, t) + now.rise * t) * up};
    };
    const auto scales = solid.look(
        {.colour = Rgb(0x2F7FB8), .shine = 0.5f, .paint = [](const Art::Spot& s) {
             // The value of u runs round the body and starts again at 1, so the upper half is
             // folded back to give the distance from the seam: 0.9 becomes 0.1. Without this the
             // pale belly would stop at the seam.
             const float below = std::abs(s.u > 0.5f ? s.u - 1 : s.u);
             const float scale = 0.82f + 0.3f * std::abs(std::sin(s.v * 150)) * std::abs(std::sin(s.u * 40));
             return below < 0.13f ? Rgb(0xF3E2A0) * (0.85f + 0.2f * std::sin(s.v * 190))
                                  : Mix(Rgb(0x1F5F9C), Rgb(0x55C4D8), Smooth(0.2f, 0.5f, below)) * scale;
         }});
    // The radius starts at about 2.6 at the tail, swells to 10.3 near 0.64 and is still about 7.8
    // at the neck, where the head covers the open end. The sine stays positive over this range,
    // which the power needs.
    Body(
        solid, 34, spine,
        [](float t) { return 0.8f + 9.5f * std::pow(std::sin(Pi * std::min(t * 0.72f + 0.04f, 1.f)), 0.8f); },
        scales);

    const auto mane = solid.look({.colour = Rgb(0xE9F7F4), .glow = 0.25f});
    const auto gold = solid.look({.colour = Art::Gold, .shine = 0.6f});
    for (int i = 2; i < 22; ++i) {
        const float t = static_cast<float>(i) / 23;
        // The root rises with the same sine as the body's radius but by less, 7.5 against as much
        // as 10.3. Each tuft thus starts inside the body and leaves no gap, while its tip comes
        // out of the back.
        const Vec root = spine(t) + Vec{0, 0, 7.5f * std::sin(Pi * std::min(t * 0.72f + 0.04f, 1.f))};
        solid.limb(root, root + Vec{0, -5, 7}, 2.6f, 0.3f, mane);
    }
    for (const float t : {0.36f, 0.74f})
        for (const float side : {-1.f, 1.f}) {
            // The pair at 0.74 are the forelegs, and these alone reach out during a bite. The hind
            // pair at 0.36 keeps its resting bend.
            const bool strikes = t > 0.5f && now.bite > 0;
            const Vec hip = spine(t) + Vec{side * 7, 0, -2};
            // The drop of the knee and the foot shrinks as the dragon falls, so the legs end up
            // spread flat beside the body and not below the ground.
            const Vec knee = hip + Vec{side * 8, strikes ? 12 * now.bite : -5, -8 * (1 - fallen)};
            const Vec foot =
                knee + Vec{side * 1, strikes ? 14 * now.bite : 8, (strikes ? 4 : -7) * (1 - fallen)};
            solid.limb(hip, knee, 4.6f, 3.2f, scales);
            solid.limb(knee, foot, 3.1f, 2.2f, scales);
            for (const float claw : {-2.6f, 0.f, 2.6f})
                solid.limb(foot, foot + Vec{claw, 6, -2}, 1.3f, 0.3f, gold);
        }

    // The head takes its position from the neck but not its direction, so it keeps looking ahead
    // while the body waves. The scale spreads the points taken through the head; the thicknesses
    // of the limbs are plain numbers and are not enlarged by it.
    const Place head =
        Shift(spine(1) + Vec{0, 5, 3}) * TurnX(-0.12f + 0.3f * now.bite - 0.5f * fallen) * Art::Scale(1.25f);
    const auto skin = solid.look({.colour = Rgb(0x3D9CC6), .shine = 0.4f});
    const auto pale = solid.look({.colour = Rgb(0xF3E2A0)});
    solid.ball(head, {8.2f, 9.5f, 7.6f}, skin);
    solid.limb(head({0, 5, 0.5f}), head({0, 17, -1}), 5.4f, 4.2f, skin);
    // The lower jaw drops at its tip by 6 at a full bite, which opens the mouth. The beard below
    // is lowered by 5 to go with it.
    solid.limb(head({0, 4, -4}), head({0, 15, -5.5f - 6 * now.bite}), 4.2f, 2.8f, pale);
    for (const float side : {-1.f, 1.f}) {
        solid.ball(head * Shift({side * 2.6f, 19, 1.5f}), {1.9f, 1.8f, 1.7f}, skin);
        // Antlers, whiskers, and the mane at the cheeks.
        solid.limb(head({side * 4, -2, 6}), head({side * 7, -12, 15}), 1.9f, 1.3f, gold);
        solid.limb(head({side * 7, -12, 15}), head({side * 8, -21, 19}), 1.3f, 0.4f, gold);
        solid.limb(head({side * 6, -9, 12}), head({side * 11, -10, 20}), 1.1f, 0.4f, gold);
        // Both parts of a whisker use this one point, so they stay joined while it sways.
        const Vec bend = head({side * 13, 17 + 3 * std::sin(sway), 3});
        solid.limb(head({side * 4, 18, 0}), bend, 0.9f, 0.7f, gold);
        solid.limb(bend, head({side * 19, 5, 1 + 4 * std::sin(sway)}), 0.7f, 0.3f, gold);
        for (int tuft = 0; tuft < 4; ++tuft) {
            const float z = 5 - 4 * static_cast<float>(tuft);
            // The height of the tuft is also its phase, so the four on a cheek do not move as one.
            solid.limb(head({side * 6, -3, z}), head({side * 12, -15, z + 1 + std::sin(sway + z)}), 3, 0.4f,
                       mane);
        }
    }
    solid.limb(head({0, 11, -8 - 5 * now.bite}), head({0, 9, -17 - 5 * now.bite}), 2.2f, 0.3f, mane);
    Eyes(solid, head, {4.4f, 6.5f, 4}, 2, Rgb(0xFFD23A));
}

// The body itself is drawn by BuildFourLegs from the measures here. The marks come afterwards and
// find the head by working out its pose once more.
void BuildTiger(Solid& solid, const Moment& now) {
    static constexpr Art::FourLegs tiger{.length = 34,
                                         .height = 39,
                                         .thick = 16.5f,
                                         .head = 15.5f,
                                         .snout = 7.5f,
                                         .neck = 13,
                                         .ears = 10,
                                         .tail = 44,
                                         .tailThick = 4,
                                         .ruff = 13,
                                         .coat = Rgb(0xE4E9F2),
                                         .belly = Rgb(0xFFFFFF),
                                         .eye = Rgb(0x3FB4FF),
                                         .stripes = true,
                                         .roundEars = true};
    BuildFourLegs(solid, tiger, now);

    // The marks of a king on its head, and dark ears.
    const float h = tiger.head;
    // Read from the right, this pitches the beast around a point above its hind legs, 23.8 behind
    // the middle and 39 up, then rolls it, lifts it and moves it ahead. It has to agree with the
    // pose in BuildFourLegs, as does the place of the head below, or the marks float beside the
    // skull.
    const Place body = Shift({0, now.forward, now.rise + now.roll * tiger.thick * 0.55f}) * TurnY(now.roll) *
                       Shift({0, -tiger.length * 0.7f, tiger.height}) * TurnX(now.pitch) *
                       Shift({0, tiger.length * 0.7f, -tiger.height});
    const Place head = body * Shift({0, tiger.length + h * 0.9f, tiger.height + tiger.neck}) *
                       TurnX(0.05f * now.breath - 0.12f + 0.25f * now.bite);
    const auto dark = solid.look({.colour = Rgb(0x33211B), .line = 0});
    // Across 0 and up 0 is the front of the face, 15.8 ahead of the centre of the head. A positive
    // across goes to the right side, and an up near 1.57 is the crown.
    const auto onSkull = [&](float across, float up) { // angles from the middle of the face
        return head({h * 0.97f * std::sin(across) * std::cos(up), h * 1.02f * std::cos(across) * std::cos(up),
                     h * 0.92f * std::sin(up)});
    };
    // A stripe is a straight limb between two points of the round skull, so its middle sinks in a
    // little. The longest here spans about 0.65 radians and sinks by about 0.8, less than its
    // thickness; a longer one should be made of several pieces.
    const auto stripe = [&](float fromAcross, float fromUp, float toAcross, float toUp) {
        solid.limb(onSkull(fromAcross, fromUp), onSkull(toAcross, toUp), 1.3f, 0.9f, dark);
    };
    stripe(0, 0.75f, 0, 1.35f);
    for (const float side : {-1.f, 1.f}) {
        // Three bars cross the upright stroke above, within its span from 0.75 to 1.35, and so
        // form the character 王 on the forehead. The next line puts three stripes on each cheek.
        for (const float up : {0.8f, 1.05f, 1.3f}) stripe(0, up, side * 0.45f, up - 0.03f);
        for (const float up : {-0.35f, 0.f, 0.35f}) stripe(side * 1.25f, up, side * 1.9f, up + 0.12f);
        solid.ball(head * Shift({side * h * 0.62f, -h * 0.26f, h * 0.95f}), {4.2f, 2.6f, 4}, dark);
    }
}

void BuildTortoise(Solid& solid, const Moment& now) {
    const float fallen = now.roll / 1.45f, wave = now.time * 2 * Pi;
    // A dying tortoise turns by 2.4 radians, about 137 degrees, onto its back, and is raised by 10
    // meanwhile. Leaps and pitch are cut to 0.6, which makes it move more heavily than the others.
    const Place body = Shift({0, now.forward, 3 + now.rise * 0.6f + 10 * fallen}) * TurnY(fallen * 2.4f) *
                       TurnX(now.pitch * 0.6f);
    const auto shell = solid.look(
        {.colour = Rgb(0x2F4A46), .shine = 0.45f, .paint = [](const Art::Spot& s) {
             // Plates with light seams, in rings that are shifted against each other.
             const float ring = s.v * 9, shift = std::fmod(std::floor(ring), 2.f) * 0.5f;
             // Both values are 0 in the middle of a plate and 0.5 at its border, so the larger one
             // tells how near the closest seam is. Every second ring is shifted by half a plate.
             // There are 11 plates in a ring, a whole number, so the pattern meets itself where u
             // starts again.
             const float plate = std::abs(std::fmod(s.u * 11 + shift, 1.f) - 0.5f),
                         line = std::abs(std::fmod(ring, 1.f) - 0.5f);
             const float seam = Smooth(0.4f, 0.47f, std::max(plate, line));
             return Mix(Mix(Rgb(0x3F7468), Rgb(0x22383A), std::max(plate, line) * 1.7f), Rgb(0xC9A85A), seam);
         }});
    const auto skin =
        solid.look({.colour = Rgb(0x6F8F6A), .paint = [](const Art::Spot& s) {
                        return Rgb(0x7A9A70) * (0.78f + 0.4f * Art::Noise(s.u * 22, s.v * 14, 6));
                    }});
    const auto rim = solid.look({.colour = Rgb(0x8A6A34), .shine = 0.4f});
    const auto claw = solid.look({.colour = Rgb(0xF0E3C0)});
    solid.ball(body * Shift({0, -4, 26}), {32, 40, 25}, shell);
    // The rim is wider than the shell, 34.5 against 32, so that it shows as an edge all round. The
    // belly below it is narrower than both.
    solid.ball(body * Shift({0, -4, 18}), {34.5f, 43, 6.5f}, rim);
    solid.ball(body * Shift({0, -4, 14}), {28, 36, 7}, claw);
    for (const float side : {-1.f, 1.f})
        for (const bool front : {true, false}) {
            // In a bite the forefeet rise by up to 9 and step ahead by as much, while the hind
            // feet stay on the ground.
            const float lift = front ? 9 * now.bite : 0, y = front ? 20.f : -28.f;
            const Vec foot = body({side * 31, y + (front ? 6 + lift : -3), 3 + lift});
            solid.limb(body({side * 21, y, 15}), foot, 9, 7.5f, skin);
            for (const float toe : {-4.f, 0.f, 4.f})
                solid.limb(foot + Vec{toe, 3, -2}, foot + Vec{toe, 10, -3}, 2, 0.5f, claw);
        }
    // The head bears a dragon's beard.
    const float reach = 10 * now.bite - 6 * fallen;
    const Place head =
        body * Shift({0, 55 + reach, 38 - 5 * now.bite + std::sin(wave)}) * TurnX(0.2f * now.bite);
    solid.limb(body({0, 28, 20}), head({0, -5, -2}), 10, 7.5f, skin);
    solid.ball(head, {9, 11.5f, 8.5f}, skin);
    solid.limb(head({0, 7, 0}), head({0, 15, -2}), 6, 3, skin);
    solid.limb(head({0, 5, -4}), head({0, 12, -6 - 5 * now.bite}), 5, 2.5f, claw);
    for (const float side : {-1.f, 1.f})
        solid.limb(head({side * 4, -4, 7}), head({side * 7, -13, 13}), 2.2f, 0.5f, claw);
    solid.limb(head({0, 8, -7 - 4 * now.bite}), head({0, 6, -16 - 4 * now.bite}), 2.4f, 0.4f, claw);
    Eyes(solid, head, {5.5f, 6.5f, 4}, 2.1f, Rgb(0xFF8A3A));

    // A snake lives on the shell.
    const auto snake = solid.look({.colour = Rgb(0x7A4FA0), .shine = 0.5f, .paint = [](const Art::Spot& s) {
                                       return std::fmod(s.v * 14, 1.f) < 0.4f ? Rgb(0xE8C14A) : Rgb(0x8A3F6E);
                                   }});
    // The snake winds about one and a third times round the shell, climbing from 21 to 44, and
    // over its last 30 percent swings inward and lifts its neck. At rest its end is at about (13,
    // 9, 76) in the place of the body. Since only this last part is moved by the bite and the
    // wave, the coils lie still on the shell.
    const auto coil = [&](float t) {
        const float around = t * 8.4f - 2.2f, raised = Smooth(0.7f, 1, t);
        const float far = Mix(36, 14, raised);
        return body({std::cos(around) * far * 0.95f,
                     -6 + std::sin(around) * far * 1.15f + 16 * raised + 12 * now.bite * raised,
                     Mix(21, 44, t) + 32 * raised * (1 - fallen) + 2 * std::sin(wave) * raised});
    };
    // The tail tapers over the first quarter of the length, from 5 to 0.8 at its tip.
    Body(
        solid, 44, coil, [](float t) { return 0.8f + 4.2f * std::min(1.f, t * 4); }, snake);
    // The curve already gives points moved by the body, so the body must not be applied again. The
    // snake's head therefore takes no turn from the tortoise and keeps facing ahead.
    const Place fangs = Shift(coil(1)) * TurnX(0.2f);
    const auto face = solid.look({.colour = Rgb(0x9A4A7E), .shine = 0.5f});
    solid.ball(fangs * Shift({0, 4, 1.5f}), {5.4f, 8, 3.6f}, face);
    solid.ball(fangs * Shift({0, 5, -1.5f - 3 * now.bite}), {4.4f, 6.5f, 2}, claw);
    solid.limb(fangs({0, 10, 0}), fangs({0, 18, -1}), 0.8f, 0.4f,
               solid.look({.colour = Rgb(0xE8352B), .line = 0}));
    Eyes(solid, fangs, {3.6f, 6.5f, 3}, 1.5f, Rgb(0xF8F23A));
}

void BuildPhoenix(Solid& solid, const Moment& now) {
    const float fallen = now.roll / 1.45f;
    // While it stands, the wings beat once in the loop and end where they began. In the other
    // motions they beat twice, and the beat dies away as the bird falls.
    const float beat =
        now.action == Art::Stand ? std::sin(now.time * 2 * Pi) : std::sin(now.time * 4 * Pi) * (1 - fallen);
    // It hovers at 46, moving up and down by 4 with the wings, and sinks to 12 when it falls. The
    // rise below is faded out too, so a fallen bird cannot stay in the air.
    const float height = Mix(46 + 4 * beat, 12, fallen);
    // The tilt goes from 0.45 at rest to -0.3 at a full bite, which turns hovering into a dive.
    const Place body = Shift({0, now.forward * 1.4f, height + now.rise * (1 - fallen)}) *
                       TurnX(0.45f - 0.75f * now.bite - 0.4f * fallen + now.pitch * 0.4f);
    const auto feathers =
        solid.look({.colour = Rgb(0xE2472A), .glow = 0.25f, .paint = [](const Art::Spot& s) {
                        const float row = std::abs(std::sin(s.v * 30 + 3 * std::sin(s.u * 36)));
                        return Mix(Rgb(0xC22A1E), Rgb(0xFFA030), row * 0.75f);
                    }});
    const auto flame = solid.look({.colour = Rgb(0xFFC63A), .glow = 0.75f});
    const auto ember = solid.look({.colour = Rgb(0xF2641E), .glow = 0.45f});
    const auto deep = solid.look({.colour = Rgb(0xB01E2E), .glow = 0.2f});
    solid.ball(body, {11, 19, 12}, feathers);
    // The -0.45 undoes the body's tilt at rest, so the head is level while the body hangs upright.
    const Place head =
        body * Shift({0, 30 + 3 * now.bite, 17 - 10 * now.bite}) * TurnX(-0.45f + 0.2f * now.bite);
    solid.limb(body({0, 11, 4}), head({0, -2, -2}), 8.5f, 5, feathers);
    solid.ball(head, {6.2f, 7.4f, 6.2f}, feathers);
    solid.limb(head({0, 5, 0}), head({0, 15, -3}), 3, 0.5f, flame);
    solid.limb(head({0, 5, -2}), head({0, 12, -5 - 4 * now.bite}), 2, 0.5f, flame);
    for (const float plume : {-1.f, 0.f, 1.f}) {
        const Vec tip = head({plume * 6, -13, 15 - std::abs(plume) * 3});
        solid.limb(head({plume * 2, -2, 5}), tip, 1.3f, 0.9f, flame);
        solid.ball(Shift(tip), {2.3f, 2.3f, 2.3f}, ember);
    }
    Eyes(solid, head, {4.1f, 4.5f, 2}, 1.6f, Rgb(0xFFF2A0));

    // Each wing is a fan of long feathers, with shorter ones over it.
    const float up = 0.35f + 0.6f * beat + 0.5f * now.bite - 0.9f * fallen;
    for (const float side : {-1.f, 1.f}) {
        // The sign of the side is in the turn as well as in the shift, so both wings go up
        // together.
        const Place wing = body * Shift({side * 7, 4, 7}) * TurnY(-side * up);
        const Vec wrist = wing({side * 26, 9, 3});
        solid.limb(wing.origin, wrist, 5.5f, 3.6f, feathers);
        for (int i = 0; i < 11; ++i) {
            // The first feather points almost straight out and the last one backward, a little
            // past a right angle, growing shorter from 46 to 25.
            const float t = static_cast<float>(i) / 10, angle = Mix(0.12f, 1.75f, t);
            // The first four feathers, up to a time of 0.3, all spring from the wrist; the roots
            // of the others move along the arm towards the shoulder.
            const Vec root = Mix(wrist, wing({side * 6, 0, 0}), Smooth(0.3f, 1, t));
            const float length = Mix(46, 25, t);
            const auto end = [&](float part, float lower) {
                // The root is already a point in the world, so only the direction is turned with
                // the wing. Using the whole place would add its position twice.
                return root + wing.direction({side * std::cos(angle) * length * part,
                                              -std::sin(angle) * length * part, lower});
            };
            solid.limb(root, end(1, -2), 3.6f, 1.2f, i % 2 == 0 ? deep : ember);
            // The covering feathers reach 0.55 of the length and end 1.5 above the wing, while the
            // long ones end 2 below it, so they lie on top.
            solid.limb(root, end(0.55f, 1.5f), 3.4f, 1.6f, i % 2 == 0 ? ember : flame);
        }
    }
    // The tail streams behind it; each feather ends in an eye.
    for (int i = -2; i <= 2; ++i) {
        const float side = static_cast<float>(i);
        const auto stream = [&](float t) {
            // The feathers spread from 2 to 11 apart and are shorter towards the outside: 58, 53
            // and 48. The side is added to the phase, so they ripple one after the other.
            return body({side * (2 + 9 * t), -14 - (58 - 5 * std::abs(side)) * t,
                         -3 - 16 * t * t * (1 - fallen) + 4 * std::sin(t * 5 - now.time * 2 * Pi + side)});
        };
        // The remainder of a negative odd number is -1, so the test must compare with 0 for the
        // colours to match on both sides.
        Body(
            solid, 10, stream, [](float t) { return 2.6f * (1 - 0.5f * t); }, i % 2 == 0 ? ember : deep);
        const Place eye = Shift(stream(1));
        solid.ball(eye, {5, 6, 3.2f}, flame);
        solid.ball(eye * Shift({0, 0, 1.6f}), {2.6f, 3.2f, 2.6f},
                   solid.look({.colour = Rgb(0x2F8FC8), .glow = 0.5f, .line = 0}));
    }
}

void Build(Solid& solid, Breed breed, const Moment& now) {
    switch (breed) {
    case Dragon:
        return BuildDragon(solid, now);
    case Tiger:
        return BuildTiger(solid, now);
    case Tortoise:
        return BuildTortoise(solid, now);
    case Phoenix:
        return BuildPhoenix(solid, now);
    }
}

Art::Motion DrawMotion(Breed breed, Motion motion) {
    // One number of frames for each motion, in the order of the enum. A new motion needs its entry
    // here.
    constexpr int frames[] = {8, 7, 8, 7, 9, 4, 7};
    const int count = frames[motion];
    Art::Motion drawn{.directions = 2, .frames = count, .sequence = {}, .pictures = {}};
    // Seen from the side, and a little from the front. The first direction looks to the right.
    for (const float turn : {Pi / 2 + 0.3f, -Pi / 2 - 0.3f})
        for (int frame = 0; frame < count; ++frame) {
            Solid solid;
            // Standing is a loop: its last frame is at 7/8, because a time of 1 would show the
            // first pose twice. The others end for good and must reach exactly 1, so they divide
            // by one less: a flinch has 0, 1/3, 2/3 and 1.
            const float time =
                static_cast<float>(frame) / static_cast<float>(motion == Stands ? count : count - 1);
            Build(solid, breed, MomentOf(motion, time));
            drawn.pictures.push_back(solid.draw({.turn = turn, .scale = 1.15f}));
        }
    // The sequence covers one direction, while the pictures hold both, all frames of the first and
    // then all of the second. An entry is one byte, which limits a motion to 256 frames.
    for (int frame = 0; frame < count; ++frame) drawn.sequence.push_back(static_cast<std::uint8_t>(frame));
    return drawn;
}

Art::Figure DrawDivineBeast(Breed breed) {
    Art::Figure figure{{-60, -110, 60, 8}, {}};
    // The motions are added in the order of the enum, so changing that order changes the file.
    for (int motion = 0; motion < Motions; ++motion)
        figure.motions.push_back(DrawMotion(breed, static_cast<Motion>(motion)));
    return figure;
}

template <Breed Which>
ByteWriter BeastFile() {
    return SecondSpriteSet(DrawDivineBeast(Which), Stored::Blended);
}

// Pictures of windows.

constexpr int Beasts = 8;
// Beasts are numbered from 1 to 8, two in a row of each breed: 1 and 2 are dragons, 5 and 6 are
// phoenixes. Other numbers are not checked for.
Breed BreedOf(int beast) {
    constexpr Breed each[] = {Dragon, Tiger, Phoenix, Tortoise};
    return each[(beast - 1) / 2];
}

Image Stored32(Art::Picture picture) { return {std::move(picture), Stored::Blended}; }
// The three faces of a button go to three places in a row, so the group must already reach to
// first + 2.
void Put(ImageGroup& images, std::size_t first, const Art::ButtonFaces& faces) {
    for (const std::size_t face : {0, 1, 2}) images.at(first + face) = Stored32(faces[face]);
}
Art::Picture Word(std::u32string_view text, int height) { return Art::Lettering{}.draw(text, height); }

// A beast's head. The second one of a breed has a silver frame.
Art::Picture DrawPortraitOf(int beast) {
    // These three tables are indexed by Breed, not by the number of the beast. Whoever changes a
    // beast's pose, the turn or the scale has to measure its head again.
    constexpr Point heads[] = {
        {36, -48}, {33, -24}, {56, -27}, {24, -62}}; // in the drawing of the whole beast
    constexpr float scales[] = {1, 0.95f, 1, 1.05f}, turns[] = {0.64f, 0.8f, 0.64f, 0.64f};
    constexpr int side = 35;
    const Breed breed = BreedOf(beast);
    const bool isSecond = beast % 2 == 0;
    Solid solid;
    Build(solid, breed, MomentOf(Stands, 0.1f));
    Art::Canvas canvas{{side, side}};
    canvas.fill(Art::Everywhere(), [=](float x, float y) {
        return Mix(Rgb(isSecond ? 0x5A7FA8 : 0xB98A4A), Rgb(isSecond ? 0x16222F : 0x3A1710),
                   std::hypot(x - 17, y - 12) / 26);
    });
    // The whole beast is drawn, moved so that its head lands in the middle: for the Dragon (17,
    // 17) - (36, -48) = (-19, 65). The frame is drawn after it, to cover whatever reaches the
    // border.
    canvas.draw(solid.draw({.turn = Pi * turns[breed], .scale = scales[breed], .shadow = false}),
                Point{side / 2, side / 2} - heads[breed]);
    canvas.fill(Art::Edge(Art::Block(0, 0, side, side, 3), 2), [=](float x, float y) {
        return isSecond ? Mix(Rgb(0xF2F6FA), Rgb(0x6A7C8C), y / side) : Art::Gilding(0, side)(x, y);
    });
    return canvas.picture();
}

// The arena: sand in front of the village, with flags and lanterns around it.
Art::Picture DrawArena(Size size) {
    constexpr float shore = 424;
    Art::Landscape view{Art::Morning};
    view.put(Art::Building::Hall, {400, 430}, 0.9f, 0.12f);
    view.put(Art::Plant::Pine, {250, 432}, 0.9f, 0.14f);
    view.put(Art::Plant::Blossom, {545, 432}, 0.9f, 0.14f);
    // The shape is negative inside, so the sand fills everything below the shore. It comes after
    // the hall and the trees, whose feet at 430 and 432 it covers, and before the fences and
    // lanterns, which stand on it.
    view.canvas().fill([=](float, float y) { return shore - y; },
                       [=](float x, float y) {
                           // This is 0 at the shore and 1 at 170 below it. The grain grows with it
                           // from 12 by 3 to 52 by 12, which makes the ground seem to come nearer.
                           const float far = Art::Unit((y - shore) / 170);
                           const float grain = Art::Clouds(x / (12 + 40 * far), y / (3 + 9 * far), 4, 12);
                           // The distance from an ellipse around (400, 520), 260 wide and 62 high
                           // to each side of its centre. Near 0 the pale colour shows, which draws
                           // the line of the ring.
                           const float ring = std::abs(std::hypot((x - 400) / 260, (y - 520) / 62) - 1);
                           const Vec sand = Mix(Rgb(0xB48F5E), Rgb(0xE6C68E), 0.25f + 0.6f * grain);
                           return Mix(Rgb(0xF6EAD0), sand, Smooth(0.015f, 0.035f, ring)) *
                                  Mix(0.86f, 1.02f, far);
                       });
    for (const int x : {140, 240, 560, 660}) view.put(Art::Building::Fence, {x, 436}, 1.0f);
    for (const int x : {152, 648}) view.put(Art::Building::Lantern, {x, 470}, 1.3f);
    view.darkenCorners(0.2f);
    const Art::Picture scene = view.picture();

    constexpr int frame = 8, top = 46, bottom = 42;
    Art::Canvas canvas{size};
    canvas.draw(Art::DrawWindow(size), {});
    // The scene goes through a canvas of the size of the opening, so it cannot run over the frame
    // of the window.
    Art::Canvas cut{{size.width - 2 * frame, size.height - top - bottom}};
    // This keeps the middle of the scene, which is 800 wide, in the middle of the window. With a
    // width of 578 the shift is -111 - 8 = -119, and the 562 columns from 119 to 681 are centred
    // on 400, where the hall stands.
    cut.draw(scene, {-(800 - size.width) / 2 - frame, -290});
    canvas.draw(cut.picture(), {frame, top});
    for (const int x : {7, 457}) { // for the beasts' names and their health
        canvas.draw(Art::DrawPanel({106, 44}), {x, 2});
        canvas.draw(Art::DrawSlot({104, 22}), {x + 1, 19});
    }
    return canvas.picture();
}

// The tournament: a column for each beast, and a row for each round.
Image DrawRanking() {
    // From the lowest row upward, so the next entry is the row above.
    constexpr int rows[] = {282, 203, 116};
    std::vector<Rect> hollows;
    for (const int row : rows)
        for (int column = 0; column < Beasts; ++column)
            hollows.push_back(Rect::at({44 + 70 * column, row - 3}, {41, 41}));
    Image board = Board({596, 336}, hollows, {{U"八兽争雄", {250, 12}, 22}});
    Art::Canvas canvas{board.picture.size};
    canvas.draw(board.picture, {});
    for (int column = 0; column < Beasts; ++column)
        for (const int row : {rows[0], rows[1]})
            canvas.fill(Art::Stroke(64.5f + 70 * static_cast<float>(column), static_cast<float>(row) - 6,
                                    64.5f + 70 * static_cast<float>(column),
                                    static_cast<float>(row == rows[0] ? rows[1] : rows[2]) + 42, 3),
                        Art::Gilding(0, 336));
    board.picture = canvas.picture();
    return board;
}

// The time that is left, the chosen beast and the stakes on it stand on both boards for bets.
Image BetBoard(std::u32string_view title, int rows, int top) {
    std::vector<Rect> hollows{
        {171, 57, 190, 77}, {214, 57, 233, 77}, {257, 57, 276, 77}, {31, 320, 72, 361}, {74, 326, 150, 350}};
    // The rows are 40 apart but the hollows 41 high, so neighbours share one line of their
    // borders.
    for (int row = 0; row < rows; ++row)
        for (const int column : {31, 180}) hollows.push_back(Rect::at({column, top + 40 * row}, {110, 41}));
    return Board({302, 372}, hollows,
                 {{title, {100, 12}, 18},
                  {U"离开赛", {32, 60}, 14},
                  {U"时", {193, 61}},
                  {U"分", {236, 61}},
                  {U"秒", {279, 61}},
                  {U"赌注", {76, 306}}});
}

ByteWriter ScreenPictures() {
    // All 39 places start as an empty slot, and the numbers below are fixed positions in the file.
    // Places 7, 8 and 9 are not set afterwards and keep the slot.
    ImageGroup images(39, Stored32(Art::DrawSlot({35, 35})));
    images[0] = Board({244, 336}, {}, {});
    images[1] = Stored32(Art::DrawPanel({226, 280}));
    images[2] = BetBoard(U"押八兽", 4, 107);
    images[3] = BetBoard(U"押双兽", 1, 165);
    images[4] = Stored32(DrawArena({578, 376}));
    images[5] = DrawRanking();
    images[6] = Stored32(Art::DrawGlow({41, 41}));
    for (int beast = 1; beast <= Beasts; ++beast)
        images[static_cast<std::size_t>(9 + beast)] = Stored32(DrawPortraitOf(beast));
    Put(images, 18, DrawButton({18, 18}, Art::Sign::Close));
    Put(images, 21, DrawButton({18, 18}, Art::Sign::Close));
    Put(images, 24, DrawButton({46, 26}, Word(U"确定", 14)));
    Put(images, 27, DrawButton({46, 26}, Word(U"取消", 14)));
    using enum Art::ItemShape;
    constexpr Art::Item moves[] = {
        {Fang, 0xF2E8D0, 0xC0402A}, {Paw, 0xB07A4A, 0xF2D8A0}, {Drop, 0xE8502A, 0xFFD080}};
    // Three buttons of three faces each fill the places from 30 to 38, the last of the group.
    for (std::size_t move = 0; move < std::size(moves); ++move)
        Put(images, 30 + 3 * move, DrawButton({26, 26}, Art::DrawItem(moves[move], 20)));
    return ImageList(images);
}

// The values of a beast, and the stakes.
ByteWriter PlanPictures() {
    ImageGroup images(8, Stored32(Art::DrawSlot({13, 13})));
    std::vector<Rect> hollows{{21, 125, 62, 166}, {168, 125, 209, 166}, {192, 217, 266, 241}};
    std::vector<Caption> words{{U"出战", {138, 12}, 20}, {U"对", {110, 136}, 20}, {U"力量", {38, 191}},
                               {U"敏捷", {38, 216}},     {U"体质", {38, 241}},    {U"内力", {38, 266}},
                               {U"剩余", {38, 291}},     {U"昭告", {232, 192}},   {U"奖金", {164, 223}},
                               {U"赌注", {164, 248}},    {U"不赌", {202, 263}},   {U"一万", {280, 263}},
                               {U"一千", {202, 300}},    {U"五万", {280, 300}}};
    // The five fields keep step with the five captions from 191 to 291, each starting 4 above its
    // caption. A change to the spacing must be made in both.
    for (int line = 0; line < 5; ++line) hollows.push_back(Rect::at({110, 187 + 25 * line}, {22, 20}));
    // The boxes have the same size of 13 as the check mark in image 1, which has to fit on them.
    for (const Point box : {Point{263, 192}, {184, 263}, {263, 263}, {184, 300}, {263, 300}})
        hollows.push_back(Rect::at(box, {13, 13}));
    images[0] = Board({322, 372}, hollows, words);
    images[1] = Stored32(Art::DrawCheckBox(13, true)[0]);
    Put(images, 2, DrawButton({14, 11}, Art::Sign::Up));
    Put(images, 5, DrawButton({14, 11}, Art::Sign::Down));
    return ImageList(images);
}

// A blow flashes up and bursts.
ByteWriter BlowPictures() {
    constexpr int frames = 8, side = 130;
    ImageGroup images;
    for (int frame = 0; frame < frames; ++frame) {
        // The age ends at 7/8 and not at 1, where all light would be gone and the last picture
        // empty.
        const float age = static_cast<float>(frame) / frames, middle = side / 2.f;
        Art::Canvas canvas{{side, side}};
        canvas.fill(Art::Everywhere(), [=](float x, float y) {
            const float dx = x - middle, dy = y - middle, far = std::hypot(dx, dy) / middle;
            // Over a full circle the angle runs through seven half waves, and with the sign
            // removed each makes one ray. The sixth power narrows them. A factor that gives a
            // whole number of half waves is needed, or a cut shows where the angle jumps.
            const float rays = std::pow(std::abs(std::cos(3.5f * std::atan2(dy, dx) + 0.4f)), 6.f);
            // The burst grows quickly at first and then slower, from 0.35 to about 0.96 of the
            // half width. It never gets to 0, so the division by it below is sound.
            const float reach = 0.35f + 0.65f * std::sqrt(age);
            // Two lights are added: the star of rays, which stays bright for long, and a thin ring
            // at 0.85 of the reach, which fades evenly. The sum can exceed 1 and is therefore
            // limited when the ink is made.
            const float light = Art::Unit((reach * (0.45f + 0.55f * rays) - far) * 8) * (1 - age * age) +
                                std::exp(-std::pow((far - reach * 0.85f) * 14, 2.f)) * (1 - age) * 0.8f;
            return Art::Ink{Mix(Rgb(0xFFFDF0), Rgb(0xFF9A2A), Art::Unit(far / reach)), Art::Unit(light)};
        });
        images.push_back(Stored32(canvas.picture()));
    }
    return ImageList(images);
}

ByteWriter FigurePictures() {
    ImageGroup images;
    // The full-width digits follow each other in Unicode, so counting up works, and the place of a
    // picture is the value of its digit.
    for (char32_t digit = U'０'; digit <= U'９'; ++digit)
        images.push_back(Stored32(Word(std::u32string{digit}, 72)));
    return ImageList(images);
}

ByteWriter BannerPictures() {
    constexpr Size half{148, 34};
    ImageGroup images;
    for (const bool isLeft : {true, false}) {
        Art::Canvas canvas{half};
        canvas.fill(Art::Everywhere(), [=](float x, float y) {
            // This is 1 at the outer end of each half and 0 where the two halves meet. The banner
            // is clear at the outer ends and becomes solid at about 67 of its 148 columns.
            const float out = isLeft ? (148 - x) / 148 : x / 148;
            return Art::Ink{Mix(Art::Lacquer, Art::DarkLacquer, y / 34), Art::Unit((1 - out) * 2.2f)};
        });
        for (const float y : {1.f, 33.f})
            canvas.fill(Art::Stroke(0, y, 148, y, 2), Art::Ink{Art::Gold, 0.8f});
        const Art::Picture word = Word(isLeft ? U"快选" : U"招式", 22);
        // The left word ends 4 before the seam and the right one begins 4 after it, so the two
        // stand together when the halves are joined.
        canvas.draw(word, {isLeft ? half.width - word.size.width - 4 : 4, 5});
        images.push_back(Stored32(canvas.picture()));
    }
    return ImageList(images);
}

} // namespace

// The table pairs each file with the function that makes it and calls none of them here. BeastFile
// is a template on the breed so that each beast has such a function without arguments.
Subject BeastWarArt() {
    return {.pictures = {{"data\\event\\event_sinsu_in.dat", ScreenPictures},
                         {"data\\event\\event_sinsu_inadd.dat", PlanPictures},
                         {"data\\event\\event_sinsu_eff.dat", BlowPictures},
                         {"data\\event\\event_sinsu_in1.dat", FigurePictures},
                         {"data\\event\\event_sinsu_in2.dat", BannerPictures},
                         {"data\\event\\event_sinsu_c.dat", BeastFile<Dragon>},
                         {"data\\event\\event_sinsu_b.dat", BeastFile<Tiger>},
                         {"data\\event\\event_sinsu_h.dat", BeastFile<Tortoise>},
                         {"data\\event\\event_sinsu_j.dat", BeastFile<Phoenix>}}};
}
