/*
 * Turns a kind of creature and an action into a drawn motion. Move gives DrawMotion a function
 * that builds the body for a given time. That function makes a Moment, which turns action and time
 * into a pose, and BuildBeast passes the pose to the builder for that creature. The timing thus
 * lives in one place, and a change in Moment reaches all the builders that read the changed field.
 */
#include "TestWorld/ArtBeasts.h"

#include "TestWorld/ArtMotions.h"

namespace Art {
namespace {

// clang-format off
constexpr FourLegs Wolf{.length = 23, .height = 31, .thick = 10.5f, .head = 9.5f, .snout = 10, .neck = 11, .ears = 8,
                        .tail = 25, .tailThick = 5.5f, .ruff = 8, .coat = Rgb(0x6B7280), .belly = Rgb(0xDAD5C8)};
constexpr FourLegs Boar{.length = 25, .height = 21, .thick = 13, .head = 9, .snout = 9, .neck = 0, .ears = 5,
                        .tail = 9, .tailThick = 1.5f, .coat = Rgb(0x6E4A36), .belly = Rgb(0x9A7456),
                        .eye = Rgb(0xD8432E), .tusks = true, .mane = true};
constexpr FourLegs Bear{.length = 27, .height = 27, .thick = 17, .head = 12.5f, .snout = 8, .neck = 5, .ears = 8,
                        .tail = 5, .tailThick = 3.5f, .coat = Rgb(0x3F322E), .belly = Rgb(0x6B5446),
                        .eye = Rgb(0xC98A3A), .roundEars = true};
constexpr FourLegs Tiger{.length = 27, .height = 31, .thick = 13, .head = 12, .snout = 6, .neck = 9, .ears = 8,
                         .tail = 34, .tailThick = 3, .ruff = 9, .coat = Rgb(0xD98A36), .belly = Rgb(0xF5E9D0),
                         .stripes = true, .roundEars = true};
// clang-format on

constexpr Rect Body{-26, -52, 26, 8};

Motion Move(Dweller beast, Action action) {
    // The number of frames is looked up by the numeric value of the action, so this list must
    // follow the order of Action.
    constexpr int frames[] = {4, 8, 6, 2, 6};
    return DrawMotion(frames[action], Loops(action), [=](Solid& solid, float time) {
        BuildBeast(solid, beast, {action, time});
    });
}

} // namespace

// Fields that an action does not set keep their 0 from the header.
Moment::Moment(Action doing, float when) : action{doing}, time{when} {
    switch (action) {
    case Run:
        stride = 1;
        rise = 2 * std::abs(std::sin(time * 2 * Pi));
        pitch = 0.05f * std::sin(time * 4 * Pi);
        break;
    case Attack: {
        // The beast draws back before it leaps. At 0.25 crouch is 1 and bite 0, so forward is -6;
        // at 0.5 it is the other way round and forward is 17.
        auto crouch = Smooth(0, 0.25f, time) * (1 - Smooth(0.25f, 0.45f, time));
        bite = Smooth(0.25f, 0.5f, time) * (1 - Smooth(0.65f, 1, time));
        forward = 17 * bite - 6 * crouch;
        rise = 6 * bite - 3 * crouch;
        pitch = 0.35f * bite - 0.1f * crouch;
        break;
    }
    case Hit: {
        // Starts at 0.81, already in pain, peaks at time 0.4 and ends at 0.59.
        auto pain = std::sin(Mix(0.3f, 0.8f, time) * Pi);
        forward = -6 * pain;
        pitch = 0.22f * pain;
        bite = 0.6f * pain;
        break;
    }
    case Die: {
        // The fall is over at 0.75, so the body lies still for the last quarter.
        auto fall = Smooth(0.1f, 0.75f, time);
        forward = -5 * fall;
        roll = 1.45f * fall;
        bite = 0.5f * fall;
        break;
    }
    default:
        breath = 0.5f - 0.5f * std::cos(time * 2 * Pi);
    }
}

void BuildBeast(Solid& solid, Dweller beast, const Moment& now) {
    switch (beast) {
    case Dweller::Boar:
        return BuildFourLegs(solid, Boar, now);
    case Dweller::Bear:
        return BuildFourLegs(solid, Bear, now);
    case Dweller::Tiger:
        return BuildFourLegs(solid, Tiger, now);
    case Dweller::Snake:
        return BuildSnake(solid, now);
    case Dweller::Ape:
        return BuildApe(solid, now, Rgb(0x7C7A78), 0.95f, false);
    case Dweller::YoungApe:
        return BuildApe(solid, now, Rgb(0xB0683A), 0.66f, false);
    case Dweller::FireApe:
        return BuildApe(solid, now, Rgb(0xA33320), 1.55f, true);
    case Dweller::Slime:
        return BuildSlime(solid, now);
    case Dweller::Toad:
        return BuildToad(solid, now);
    case Dweller::Spider:
        return BuildSpider(solid, now);
    case Dweller::Ghost:
        return BuildGhost(solid, now);
    // A dweller without a case of its own is drawn as a wolf.
    default:
        return BuildFourLegs(solid, Wolf, now);
    }
}

Figure DrawBeast(Dweller beast) {
    Figure figure{Body, {}};
    for (auto action : {Stand, Run, Attack, Hit, Die}) figure.motions.push_back(Move(beast, action));
    return figure;
}

// Attack is the first motion here, but the third in DrawBeast.
Figure DrawAttacks(Dweller beast) { return {Body, {Move(beast, Attack)}}; }

} // namespace Art
