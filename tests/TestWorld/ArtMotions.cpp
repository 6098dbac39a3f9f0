/*
 * Animates people by computing a pose for a moment of an action, where time runs from 0 to 1, and
 * drawing the resulting solids from several sides. Cyclic actions use sines and cosines so that
 * the end meets the start, while attacks and falls blend between key poses. PoseFor picks the
 * pose, BuildPerson turns it into a solid, and the general DrawMotion renders the solid of each
 * frame in every direction.
 */
#include "TestWorld/ArtMotions.h"

#include <span>

namespace Art {
namespace {

struct Key {
    float time;
    Pose pose;
};

// Blends between the two keys around the time, easing in and out at each. Keys must be sorted by
// time, and there must be at least one. Two neighbouring keys with the same pose hold it, and a
// time after the last key gives the last pose.
Pose Play(std::span<const Key> keys, float time) {
    for (std::size_t i = 1; i < keys.size(); ++i)
        if (time <= keys[i].time)
            return Mix(keys[i - 1].pose, keys[i].pose, Smooth(keys[i - 1].time, keys[i].time, time));
    return keys.back().pose;
}

// The resting stance for a weapon, which other movements start from or change. Fields left out
// keep the defaults of Pose. Sword and Sabre use the default case.
Pose Ready(Weapon weapon) {
    switch (weapon) {
    case Weapon::Spear:
    case Weapon::Staff:
        return {.arm = {0.3f, 0.05f},
                .out = {0.55f, 0.14f},
                .elbow = {1.2f, 0.25f},
                .grip = 1.65f,
                .swing = 0.6f};
    case Weapon::Fan:
        return {.arm = {0.3f, 0.05f}, .out = {0.05f, 0.14f}, .elbow = {1.9f, 0.3f}, .grip = 0.5f};
    case Weapon::None:
        return {.out = {0.14f, 0.14f}};
    default:
        return {.arm = {0.0f, 0.05f}, .out = {0.22f, 0.14f}, .elbow = {0.45f, 0.25f}, .grip = 0.75f};
    }
}

Pose Breathe(Weapon weapon, float time) {
    auto pose = Ready(weapon);
    // Runs through 0, 0.5, 1 and 0.5 in the four frames of Stand and is back at 0 at time 1, so
    // the loop has no jump.
    auto breath = 0.5f - 0.5f * std::cos(time * 2 * Pi);
    for (int side : {0, 1}) {
        pose.knee[side] += 0.1f * breath;
        pose.thigh[side] += 0.05f * breath;
        pose.out[side] += 0.06f * breath;
    }
    pose.nod = 0.05f * breath;
    pose.flow = 0.05f * breath;
    return pose;
}

// One cycle of walking or running. Reach scales the stride: 0.42 walks and 0.74 runs. The legs are
// half a cycle apart, and each arm swings against the leg on its own side.
Pose Step(Weapon weapon, float time, float reach) {
    auto pose = Ready(weapon);
    auto a = std::sin(time * 2 * Pi);
    auto forward = std::cos(time * 2 * Pi);
    for (int side : {0, 1}) {
        auto sign = side == 0 ? 1.f : -1.f;
        pose.thigh[side] = reach * (sign * a + 0.12f);
        // The cosine follows the speed of the thigh, so a knee gets its extra bend only while its
        // leg swings forward.
        pose.knee[side] = 0.12f + reach * (0.15f + 1.7f * std::max(0.f, sign * forward));
        // With a weapon, side 0 swings at 35 percent, so that the weapon stays fairly steady.
        auto loose = side == 0 && weapon != Weapon::None ? 0.35f : 1.f;
        pose.arm[side] = pose.arm[side] * (1 - loose * 0.5f) - reach * 0.95f * sign * a * loose;
        pose.elbow[side] += reach * 0.7f * loose;
    }
    pose.twist = 0.3f * reach * a;
    pose.lean = 0.32f * reach - 0.08f;
    // Only strides above 0.5 leave the ground, twice in each cycle: a run rises by up to 3.7, a
    // walk not at all.
    pose.rise = reach > 0.5f ? 5 * std::abs(forward) * reach : 0;
    pose.flow = 0.42f * reach + 0.06f * std::sin(time * 4 * Pi);
    return pose;
}

Pose Strike(Weapon weapon, float time) {
    auto rest = Ready(weapon);
    const Pose lunge{.thigh = {-0.55f, 0.75f}, .knee = {0.35f, 0.7f}};
    // Takes the pose by value, so each variant changes a copy, and the pose it starts from can be
    // used again.
    auto with = [](Pose pose, auto change) { return change(pose), pose; };
    switch (weapon) {
    case Weapon::Spear: {
        auto back = with(lunge, [](Pose& p) {
            p.thigh[0] = -0.3f, p.thigh[1] = 0.35f, p.arm[0] = -0.9f, p.elbow[0] = 1.9f, p.arm[1] = 0.9f,
            p.elbow[1] = 0.6f, p.grip = 0.55f, p.twist = -0.7f, p.lean = 0.05f;
        });
        auto thrust = with(lunge, [](Pose& p) {
            p.arm[0] = 1.35f, p.elbow[0] = 0.1f, p.out[0] = 0, p.arm[1] = 0.6f, p.elbow[1] = 0.9f,
            p.grip = 0.1f, p.twist = 0.75f, p.lean = 0.35f, p.step = 7, p.flow = 0.25f;
        });
        // Repeating the thrust holds it from 0.5 to 0.7. Attack has six frames, 0.2 apart, so the
        // one at 0.6 shows the full thrust. Rest at both ends lets the attack join the standing
        // pose.
        const Key keys[] = {{0, rest}, {0.3f, back}, {0.5f, thrust}, {0.7f, thrust}, {1, rest}};
        return Play(keys, time);
    }
    case Weapon::Fan:
    case Weapon::Staff: {
        auto gather = with(rest, [](Pose& p) {
            p.arm[0] = 0.4f, p.elbow[0] = 1.8f, p.arm[1] = 0.5f, p.elbow[1] = 1.9f,
            p.knee[0] = p.knee[1] = 0.5f, p.thigh[0] = p.thigh[1] = 0.25f, p.lean = 0.15f, p.nod = 0.2f;
        });
        auto cast = with(rest, [](Pose& p) {
            p.arm[0] = 2.0f, p.elbow[0] = 0.25f, p.arm[1] = 1.6f, p.elbow[1] = 0.15f, p.out[1] = 0.5f,
            p.thigh[0] = 0.4f, p.thigh[1] = -0.35f, p.knee[0] = 0.4f, p.lean = -0.1f, p.rise = 4,
            p.flow = 0.3f, p.grip = 0.6f;
        });
        // The hold from 0.55 to 0.75 again contains the frame at 0.6.
        const Key keys[] = {{0, rest}, {0.3f, gather}, {0.55f, cast}, {0.75f, cast}, {1, rest}};
        return Play(keys, time);
    }
    default: {
        auto high = with(lunge, [](Pose& p) {
            p.thigh[0] = -0.2f, p.thigh[1] = 0.3f, p.knee[0] = p.knee[1] = 0.35f;
            p.arm[0] = 2.9f, p.elbow[0] = 0.9f, p.out[0] = 0.3f, p.arm[1] = 0.8f, p.elbow[1] = 0.7f;
            p.grip = 0.5f, p.twist = -0.6f, p.lean = -0.18f;
        });
        auto cut = with(lunge, [](Pose& p) {
            p.arm[0] = 1.35f, p.elbow[0] = 0.1f, p.out[0] = 0.1f, p.arm[1] = -0.7f, p.elbow[1] = 0.5f,
            p.out[1] = 0.5f;
            p.grip = 0.15f, p.twist = 0.35f, p.lean = 0.3f, p.step = 6, p.flow = 0.3f;
        });
        // Derived from cut, so only the follow-through differs: the blade sinks further where the
        // spear would hold still.
        auto low =
            with(cut, [](Pose& p) { p.arm[0] = 0.75f, p.twist = 0.5f, p.lean = 0.42f, p.flow = 0.1f; });
        const Key keys[] = {{0, rest}, {0.3f, high}, {0.52f, cut}, {0.7f, low}, {1, rest}};
        return Play(keys, time);
    }
    }
}

Pose Flinch(Weapon weapon, float time) {
    auto hurt = Ready(weapon);
    hurt.lean = -0.45f;
    hurt.twist = -0.35f;
    hurt.nod = -0.25f;
    hurt.thigh[0] = 0.3f;
    hurt.thigh[1] = -0.25f;
    hurt.knee[0] = hurt.knee[1] = 0.4f;
    hurt.arm[0] = 0.7f;
    hurt.arm[1] = 0.9f;
    hurt.out[0] = hurt.out[1] = 0.6f;
    hurt.step = -4;
    // The sine starts high, so the blow shows at once. Hit has two frames, at times 0 and 1, which
    // get about 0.81 and 0.45 of the hurt pose. The peak lies between them, near 0.36.
    return Mix(Ready(weapon), hurt, std::sin(Mix(0.3f, 0.85f, time) * Pi));
}

Pose Collapse(Weapon weapon, float time) {
    auto kneel = Flinch(weapon, 0.4f);
    kneel.thigh[0] = 1.0f;
    kneel.thigh[1] = 0.8f;
    kneel.knee[0] = 1.7f;
    kneel.knee[1] = 1.5f;
    kneel.fall = 0.3f;
    kneel.drop = 9;
    Pose lie{.thigh = {0.25f, 0.05f},
             .knee = {0.5f, 0.1f},
             .spread = 0.2f,
             .arm = {0.15f, 0.1f},
             .out = {1.1f, 0.8f},
             .elbow = {0.3f, 0.5f},
             .nod = -0.1f,
             .grip = 0.3f,
             .fall = 1};
    // The fall starts from almost the full recoil, as Flinch at 0.3 gives about 0.99 of the hurt
    // pose. From 0.8 on the body lies still, which covers the last two of the six frames.
    const Key keys[] = {{0, Flinch(weapon, 0.3f)}, {0.4f, kneel}, {0.8f, lie}, {1, lie}};
    return Play(keys, time);
}

Pose Kneel(float time) {
    // Sit has two frames, at times 0 and 0.5, so they show the two extremes of the breath.
    auto breath = 0.5f - 0.5f * std::cos(time * 2 * Pi);
    return {.thigh = {1.4f, 1.4f},
            .knee = {2.85f, 2.85f},
            .spread = 0.18f,
            .arm = {0.45f, 0.45f},
            .out = {0.12f, 0.12f},
            .elbow = {0.75f + 0.05f * breath, 0.75f + 0.05f * breath},
            .lean = 0.03f * breath,
            .nod = 0.12f,
            .grip = 2.5f,
            .swing = 0.9f};
}

Pose Labour(Weapon weapon, float time) {
    // This is 1 at time 0, with the arm raised and the back straighter, and 0 at time 0.5, at the
    // bottom of the stroke.
    auto lift = 0.5f + 0.5f * std::cos(time * 2 * Pi);
    auto pose = Ready(weapon);
    pose.thigh[0] = -0.1f;
    pose.thigh[1] = 0.55f;
    pose.knee[0] = 0.5f;
    pose.knee[1] = 0.7f;
    pose.lean = Mix(0.75f, 0.4f, lift);
    pose.arm[0] = Mix(0.7f, 1.9f, lift);
    pose.elbow[0] = Mix(0.3f, 1.2f, lift);
    pose.arm[1] = 0.9f;
    pose.elbow[1] = 0.5f;
    pose.grip = 0.9f;
    return pose;
}

int FrameCount(Action action) {
    switch (action) {
    case Stand:
    case Work:
        return 4;
    case Hit:
    case Sit:
        return 2;
    case Attack:
    case Die:
        return 6;
    default:
        return 8;
    }
}

// The arc that a moving blade leaves in the air.
void LeaveArc(Solid& solid, const Costume& costume, float time) {
    // Nine blade positions cover the last 0.16 of time, with the newest first.
    constexpr int steps = 8;
    std::vector<Blade> blades;
    for (int i = 0; i <= steps; ++i) {
        // The person is built into a solid that is thrown away, because only the returned position
        // of the blade is needed.
        Solid unseen;
        blades.push_back(BuildPerson(
            unseen, costume, PoseFor(Attack, costume.weapon, time - 0.16f * static_cast<float>(i) / steps)));
    }
    auto air = solid.look({.colour = Rgb(0xFFF1D0), .glow = 1, .cover = 0.45f, .line = 0});
    solid.sheet(
        steps, 2,
        [&](float u, float v) {
            const auto& blade = blades[static_cast<std::size_t>(u * steps + 0.5f)];
            // At the newest blade the strip runs from guard to tip. As u grows, its inner edge
            // slides towards the tip, so the arc narrows to nothing at its oldest end; at u = 0.5
            // it covers the outer half of the blade.
            return Mix(Mix(blade.guard, blade.tip, u), blade.tip, v);
        },
        air);
}

} // namespace

bool Loops(Action action) { return action != Attack && action != Hit && action != Die; }

Pose PoseFor(Action action, Weapon weapon, float time) {
    switch (action) {
    case Run:
        return Step(weapon, time, 0.74f);
    case Walk:
        return Step(weapon, time, 0.42f);
    case Attack:
        return Strike(weapon, time);
    case Hit:
        return Flinch(weapon, time);
    case Die:
        return Collapse(weapon, time);
    case Sit:
        return Kneel(time);
    case Work:
        return Labour(weapon, time);
    default:
        return Breathe(weapon, time);
    }
}

Motion DrawMotion(int frames, bool loops, const std::function<void(Solid&, float time)>& build) {
    Motion motion{.frames = frames, .sequence = {}, .pictures = {}};
    std::vector<Solid> solids;
    for (int i = 0; i < frames; ++i) {
        motion.sequence.push_back(static_cast<std::uint8_t>(i));
        // A loop divides by frames, since time 1 would repeat time 0: four frames give 0, 0.25,
        // 0.5 and 0.75. A motion that ends divides by frames - 1 to reach 1, so it needs at least
        // two frames.
        build(solids.emplace_back(), static_cast<float>(i) / static_cast<float>(loops ? frames : frames - 1));
    }
    // Each frame is built once and drawn in every direction, turned by 45 degrees each time.
    // Pictures are stored direction by direction, so a frame is found at direction * frames +
    // frame.
    for (int direction = 0; direction < motion.directions; ++direction)
        for (const auto& solid : solids)
            motion.pictures.push_back(solid.draw({.turn = static_cast<float>(direction) * Pi / 4}));
    return motion;
}

Motion DrawMotion(const Costume& costume, Action action) {
    bool cuts = action == Attack && (costume.weapon == Weapon::Sword || costume.weapon == Weapon::Sabre);
    return DrawMotion(FrameCount(action), Loops(action), [&](Solid& solid, float time) {
        BuildPerson(solid, costume, PoseFor(action, costume.weapon, time));
        // Of the six attack frames, those at 0.4 and 0.6 fall into this span, around the cut.
        if (cuts && time > 0.35f && time < 0.7f) LeaveArc(solid, costume, time);
    });
}

Figure DrawPerson(const Costume& costume, int actions) {
    Figure figure{{-18, -92, 18, 6}, {}};
    // Motions are stored in the order of Action, so Run must come before Jog for its motion to be
    // there to copy. The conditional makes a temporary copy, so nothing refers into the list while
    // it grows.
    for (int action = 0; action < actions; ++action) // jogging and running look the same
        figure.motions.push_back(action == Jog ? figure.motions[Run]
                                               : DrawMotion(costume, static_cast<Action>(action)));
    return figure;
}

} // namespace Art
