/*
 * Builds the solid model of a clothed person from a costume and a pose. BuildPerson hands both to
 * a Tailor, which first places pelvis, legs and chest and then adds the clothes, arms, weapon and
 * head around them. Places are chained by multiplication with the parent on the left, so a turn of
 * the pelvis carries along what is attached to it. The result is the two ends of the blade. Mix
 * blends two poses field by field.
 */
#include "TestWorld/ArtPeople.h"

#include <array>
#include <bit>

namespace Art {
namespace {

constexpr float Thigh = 19;
constexpr float Shin = 20;
constexpr float UpperArm = 13.5f;
constexpr float Forearm = 12.5f;

struct Leg {
    Vec hip;
    Vec knee;
    Vec ankle;
    Place foot;

    // Position along the leg: 0 is the hip, 0.5 the knee, 1 the ankle. At 0.75 the point lies
    // halfway down the shin.
    Vec at(float t) const { return t < 0.5f ? Mix(hip, knee, t * 2) : Mix(knee, ankle, t * 2 - 1); }
};

// Chains the joints from hip to foot. Each bone hangs along the negative z axis of its joint, so
// the next joint lies at minus its length.
Leg Bend(const Place& pelvis, const Pose& pose, int side) {
    auto sign = side == 0 ? 1.f : -1.f;
    auto thigh = pelvis * Shift({sign * 4.6f, 0, 0}) * TurnY(-sign * pose.spread) * TurnX(pose.thigh[side]);
    auto shin = thigh * Shift({0, 0, -Thigh}) * TurnX(-pose.knee[side]);
    // The foot turns back by three quarters of the shin's tilt. With a thigh angle of 0.8 and a
    // knee of 0.4 the shin tilts by 0.4, the foot turns back by 0.3, and 0.1 remains.
    auto foot = shin * Shift({0, 0, -Shin}) * TurnX(0.75f * (pose.knee[side] - pose.thigh[side]));
    return {thigh.origin, shin.origin, foot.origin, foot};
}

// Keeps references to the solid, costume and pose, so it must not outlive them. A second build()
// would add the same shapes again.
class Tailor {
public:
    Tailor(Solid& solid, const Costume& costume, const Pose& pose)
        : m_solid{solid}, m_costume{costume}, m_pose{pose} {}

    Blade build() {
        // This has to come first, because the other steps read m_pelvis, m_legs and m_chest.
        standUp();
        legs();
        torso();
        skirt();
        for (int side : {0, 1}) arm(side);
        // The head undoes 0.4 of the lean and 0.7 of the twist, so the face turns less than the
        // chest.
        auto head = m_chest * Shift({0, 1, 34}) * Scale(1.1f) *
                    TurnX(0.2f - m_pose.nod + m_pose.lean * 0.4f) * TurnZ(-m_pose.twist * 0.7f);
        BuildHead(m_solid, m_costume, m_pose, head);
        return m_blade;
    }

private:
    // Places the pelvis, legs and chest. Unless the person falls, the legs are bent twice: the
    // first attempt shows how high the ankles end up, and the second starts from the corrected
    // pelvis.
    void standUp() {
        auto size = m_costume.height;
        // A person who falls turns backwards around the heels.
        auto root = Shift({0, m_pose.step, 0}) * Scale({size * m_costume.bulk, size * m_costume.bulk, size}) *
                    Shift({0, 38 * m_pose.fall, m_pose.fall * 6}) * TurnX(m_pose.fall * 1.5f);
        auto stand = [&](float z) { return root * Shift({0, 0, z}) * TurnX(-m_pose.lean * 0.4f); };
        // The ankle sits 3 above the sole, so straight legs put the pelvis at 19 + 20 + 3 = 42.
        m_pelvis = stand(Thigh + Shin + 3 - m_pose.drop);
        for (int side : {0, 1}) m_legs[side] = Bend(m_pelvis, m_pose, side);
        if (m_pose.fall == 0) { // the lower foot touches the ground
            // Taking off 3 gives the height of the sole. If the lower ankle ends at 8, `lowest` is
            // 5 and the pelvis sinks by 5, less any `rise`.
            auto lowest = std::min(m_legs[0].ankle.z, m_legs[1].ankle.z) - 3;
            auto lift = Shift({0, 0, m_pose.rise - lowest});
            m_pelvis = lift * m_pelvis;
            for (int side : {0, 1}) m_legs[side] = Bend(m_pelvis, m_pose, side);
        }
        // Derived only after the correction above, so that torso, arms and head move with the
        // pelvis.
        m_chest = m_pelvis * Shift({0, 0, 8}) * TurnZ(m_pose.twist) * TurnY(m_pose.sway) *
                  TurnX(-m_pose.lean * 0.7f);
    }

    void legs() {
        // Under a long robe the legs have its colour, so that a knee that touches the cloth isn't visible.
        auto cloth = m_solid.look({.colour = m_costume.hem > 0.6f ? m_costume.robe : m_costume.trousers});
        for (const auto& leg : m_legs) {
            m_solid.limb(leg.hip, leg.knee, 5.2f, 4.4f, cloth);
            m_solid.limb(leg.knee, Mix(leg.knee, leg.ankle, 0.6f), 4.5f, 4.2f, cloth);
            m_solid.limb(Mix(leg.knee, leg.ankle, 0.45f), leg.ankle, 4.1f, 3.1f, m_boots);
            m_solid.limb(leg.foot({0, -0.5f, -1}), leg.foot({0, 6, -1.6f}), 3.1f, 2.4f, m_boots);
        }
    }

    // The robe is closed with the right side over the left. Its border runs from the neck to the belt.
    static Vec robePaint(const Spot& spot, Vec robe, Vec trim, Vec under) {
        // `u` runs around the body with 0 at the front, and x goes from -1 to 1 across the front
        // half.
        auto x = std::sin(2 * Pi * spot.u);
        bool front = spot.u < 0.25f || spot.u > 0.75f;
        auto rise = Unit((spot.v - 0.3f) / 0.6f);
        if (front) {
            auto right = -0.35f + 0.85f * rise;
            auto left = 0.1f + 0.55f * rise;
            // At rise 1 the opening lies between x = -0.65 and 0.5. Up to 0.35 the robe counts as
            // closed, even where the edges have already parted. This test precedes the one for the
            // trim, so the border lies outside the opening.
            if (x < right && x > -left && rise > 0.35f) return under;
            if (std::abs(x - right) < 0.17f || (std::abs(x + left) < 0.15f && x < right)) return trim;
        }
        return robe;
    }

    void torso() {
        // The painter copies the costume, so it depends neither on this object nor on the caller's
        // costume staying alive.
        auto robe = m_solid.look({.colour = m_costume.robe, .paint = [c = m_costume](const Spot& s) {
                                      return robePaint(s, c.robe, c.trim, c.under);
                                  }});
        auto wide = m_costume.woman ? 0.86f : 1.f;
        auto ring = [&](float z, float y, float width, float depth) {
            return Ring{m_chest * Shift({0, y, z}), width * wide, depth * wide};
        };
        auto bust = m_costume.woman ? 1.3f : 0.f;
        const Ring rings[] = {ring(-6, 0, 8.6f, 6.6f),   ring(0, 0, 7.6f, 5.8f),
                              ring(6, 0.4f, 8.6f, 6.2f), ring(12, 0.5f + bust * 0.5f, 10, 6.8f + bust),
                              ring(17, 0, 10.6f, 6),     ring(20.5f, -0.4f, 8, 4.8f),
                              ring(23, 0, 4.4f, 4)};
        m_solid.tube(rings, robe);
        const Ring sash[] = {ring(-3.2f, 0, 8.7f, 6.9f), ring(-2.6f, 0, 9, 7.2f), ring(1.6f, 0, 8.6f, 6.9f),
                             ring(2.2f, 0, 8.2f, 6.5f)};
        m_solid.tube(sash, m_solid.look({.colour = m_costume.sash}));
        m_solid.ball(m_chest * Shift({0, 7 * wide, -0.6f}), {2, 1.2f, 2}, m_trim);
        m_solid.limb(m_chest({0, 0, 20}), m_chest({0, 0.4f, 26}), 3.4f, 3.2f, m_skin);
        if (m_costume.armour) armour(wide);
        if (m_costume.cape) cape();
    }

    void armour(float wide) {
        auto plate = m_solid.look({.colour = Mix(m_costume.trim, Rgb(0x7A5A3A), 0.45f),
                                   .shine = 0.35f,
                                   .paint = [c = m_costume](const Spot& s) {
                                       auto row = s.v * 7;
                                       auto seam = row - std::floor(row) < 0.25f;
                                       return Mix(c.trim, Rgb(0x4A3020), seam ? 0.75f : 0.35f);
                                   }});
        const Ring rings[] = {{m_chest * Shift({0, 0.2f, 3}), 8.7f * wide, 6.8f * wide},
                              {m_chest * Shift({0, 0.6f, 9}), 10.4f * wide, 7.8f * wide},
                              {m_chest * Shift({0, 0.3f, 15}), 11 * wide, 7.4f * wide},
                              {m_chest * Shift({0, 0, 18.5f}), 8.6f * wide, 6 * wide}};
        m_solid.tube(rings, plate);
        for (float side : {-1.f, 1.f})
            m_solid.ball(m_chest * Shift({side * 12 * wide, 0, 17}) * TurnY(side * 0.5f), {5.2f, 5.4f, 3.6f},
                         plate);
    }

    void cape() {
        auto cloth = m_solid.look({.colour = m_costume.sash});
        m_solid.sheet(
            8, 6,
            [&](float u, float v) {
                auto x = (u * 2 - 1) * Mix(8.5f, 13, v);
                // The terms with `v` vanish at the shoulders, so the cape stays attached there
                // while `flow` lifts its lower end: a flow of 0.5 moves that end back by 16 * 0.5
                // = 8.
                auto back =
                    -6 - 3 * v - 16 * v * v * m_pose.flow - std::sin(u * 9 + m_pose.flow * 8) * v * 1.2f;
                return m_chest({x, back + std::abs(u * 2 - 1) * 2, Mix(19, -22, v)});
            },
            cloth);
    }

    // Seven rings run from the waist to the hem, fitted around both legs at their height, so that
    // the cloth follows a stride. A hem of 0 or less gives no skirt.
    void skirt() {
        if (m_costume.hem <= 0) return;
        auto cloth = m_solid.look({.colour = m_costume.robe, .paint = [c = m_costume](const Spot& s) {
                                       if (s.v > 0.9f) return c.trim;
                                       auto side = s.u > 0.5f ? s.u - 1 : s.u;
                                       if (std::abs(side - 0.03f) < 0.022f) return c.trim;
                                       auto fold = 0.93f + 0.07f * std::sin(s.u * 2 * Pi * 9);
                                       return c.robe * fold;
                                   }});
        std::vector<Ring> rings;
        constexpr int count = 7;
        for (int i = 0; i < count; ++i) {
            auto t = static_cast<float>(i) / (count - 1);
            auto down = t * m_costume.hem;
            auto right = m_legs[0].at(down);
            auto left = m_legs[1].at(down);
            auto middle = (right + left) * 0.5f;
            auto apart = right - left;
            auto room =
                Mix(6.f, m_costume.woman ? 9.5f : 8.f, std::sqrt(down)) * m_costume.bulk * m_costume.height;
            auto place = m_pelvis;
            place.origin =
                Mix(m_chest({0, 0, -1}), middle + m_pelvis.direction({0, -3 * m_pose.flow * t * t, 0}),
                    Smooth(0, 0.3f, t));
            // Half the gap between the legs along this axis, plus room for a leg. Legs 10 apart
            // sideways with room 8 give 5 + 8 = 13.
            auto across = std::abs(Dot(apart, Normal(place.right))) / 2 + room;
            auto along = std::abs(Dot(apart, Normal(place.forward))) * 0.56f + room;
            // The place already carries the scale of the body, while `across` and `along` are
            // measured after scaling, so they are divided by it.
            auto size = Length(place.right);
            rings.push_back({place, Mix(7.6f, across / size, Smooth(0, 0.25f, t)),
                             Mix(6, along / size, Smooth(0, 0.25f, t))});
        }
        m_solid.tube(rings, cloth, false);
    }

    void arm(int side) {
        auto sign = side == 0 ? 1.f : -1.f;
        auto wide = m_costume.woman ? 0.84f : 1.f;
        auto upper = m_chest * Shift({sign * 10.8f * wide, 0, 17.5f}) * TurnY(-sign * m_pose.out[side]) *
                     TurnX(m_pose.arm[side]);
        auto lower = upper * Shift({0, 0, -UpperArm}) * TurnZ(sign * 0.35f) * TurnX(m_pose.elbow[side]);
        auto hand = lower * Shift({0, 0, -Forearm});
        auto cloth = m_solid.look({.colour = m_costume.robe, .paint = [c = m_costume](const Spot& s) {
                                       return s.v > 0.8f ? c.trim : c.robe;
                                   }});
        auto loose = m_costume.sleeve;
        m_solid.limb(upper.origin, lower.origin, 4.7f * wide, 4 + loose * 0.5f,
                     m_solid.look({.colour = m_costume.robe}));
        // A wide sleeve hangs from the forearm.
        auto hang = m_chest.up * (-3.5f * loose);
        auto ring = [&](float t, float radius, float droop) {
            auto place = lower * Shift({0, 0, -Forearm * t});
            place.origin += hang * droop;
            return Ring{place, radius * 0.85f, radius};
        };
        // With a sleeve of 1 the cuff has a radius of 3.5 + 3.4 = 6.9 and hangs 3.5 lower. The
        // last ring is narrower, which turns the edge inwards.
        const Ring sleeve[] = {ring(-0.1f, 3.6f, 0), ring(0.1f, 4 + loose * 0.5f, 0),
                               ring(0.5f, 3.8f + loose * 1.8f, 0.5f), ring(0.86f, 3.5f + loose * 3.4f, 1),
                               ring(0.9f, 3.2f + loose * 3, 1)};
        m_solid.tube(sleeve, cloth);
        m_solid.ball(hand * Shift({0, 0, -1}), {2.6f, 2.8f, 3.1f}, m_skin);
        // Called even for an empty right hand, since weapon() also sets m_blade.
        if (side == 0) weapon(hand);
    }

    void weapon(const Place& hand) {
        // The blade lies along the weapon's up axis.
        auto hilt = hand * Shift({0, 1.2f, -1.5f}) * TurnX(m_pose.grip - Pi) * TurnY(m_pose.swing);
        // Two crossed sheets, because a single one would vanish when seen from its edge. The last
        // 15% tapers to a point: at v = 0.925 half the width is left. `curve` bends the blade with
        // the square of the distance.
        auto blade = [&](float length, float width, float curve) {
            m_solid.sheet(
                2, 8,
                [&](float u, float v) {
                    auto taper = v < 0.85f ? 1.f : (1 - v) / 0.15f;
                    return hilt({0, (u - 0.5f) * width * taper + curve * v * v, 3 + v * length});
                },
                m_steel);
            m_solid.sheet(
                2, 8,
                [&](float u, float v) {
                    auto taper = v < 0.85f ? 1.f : (1 - v) / 0.15f;
                    return hilt({(u - 0.5f) * 1.2f * taper, curve * v * v, 3 + v * length});
                },
                m_steel);
        };
        // Each weapon has the same two ends, 14 and 33, whatever its own length. An empty hand
        // gives a short span around the fist.
        m_blade = m_costume.weapon == Weapon::None ? Blade{hilt({0, 0, -3}), hilt({0, 0, 6})}
                                                   : Blade{hilt({0, 0, 14}), hilt({0, 0, 33})};
        switch (m_costume.weapon) {
        case Weapon::None:
            break;
        case Weapon::Sword:
            blade(32, 3, 0);
            m_solid.limb(hilt({0, 0, -5}), hilt({0, 0, 3}), 1.1f, 1.1f, m_wood);
            m_solid.limb(hilt({0, -3.4f, 3}), hilt({0, 3.4f, 3}), 1.2f, 1.2f, m_trim);
            m_solid.ball(hilt * Shift({0, 0, -6}), {1.5f, 1.5f, 1.5f}, m_trim);
            break;
        case Weapon::Sabre:
            blade(29, 5, -5);
            m_solid.limb(hilt({0, 0, -5}), hilt({0, 0, 3}), 1.2f, 1.2f, m_wood);
            m_solid.limb(hilt({0, -3, 3}), hilt({0, 3, 3}), 1.3f, 1.3f, m_trim);
            break;
        case Weapon::Spear: {
            m_solid.limb(hilt({0, 0, -28}), hilt({0, 0, 38}), 1.2f, 1.1f, m_wood);
            m_solid.ball(hilt * Shift({0, 0, 38}), {2.2f, 2.2f, 3}, m_solid.look({.colour = Rgb(0xB8322A)}));
            auto point = hilt * Shift({0, 0, 40});
            m_solid.tube(std::array{Ring{point, 1, 0.5f}, Ring{point * Shift({0, 0, 4}), 2.2f, 0.8f},
                                    Ring{point * Shift({0, 0, 14}), 0.2f, 0.2f}},
                         m_steel);
            break;
        }
        case Weapon::Staff:
            m_solid.limb(hilt({0, 0, -26}), hilt({0, 0, 34}), 1.4f, 1.6f, m_wood);
            m_solid.ball(hilt * Shift({0, 0, 39}), {4, 4, 4},
                         m_solid.look({.colour = Rgb(0x6FC7B4), .shine = 0.8f, .glow = 0.4f}));
            m_solid.tube(std::array{Ring{hilt * Shift({0, 0, 34}), 3, 3},
                                    Ring{hilt * Shift({0, 0, 36.5f}), 4.4f, 4.4f}},
                         m_trim);
            break;
        case Weapon::Fan: {
            auto silk = m_solid.look(
                {.colour = m_costume.under, .paint = [c = m_costume](const Spot& s) {
                     return s.v > 0.85f ? c.trim : (std::sin(s.u * 45) > 0.4f ? c.under * 0.86f : c.under);
                 }});
            m_solid.sheet(
                12, 3,
                [&](float u, float v) {
                    auto a = (u - 0.5f) * 2.3f;
                    return hilt(
                        {std::sin(a) * 15 * v, 1.f * std::sin(u * 40) * v * 0.5f, std::cos(a) * 15 * v});
                },
                silk);
            break;
        }
        case Weapon::Hammer:
            m_solid.limb(hilt({0, 0, -6}), hilt({0, 0, 17}), 1.2f, 1.2f, m_wood);
            m_solid.box(hilt * Shift({0, 0, 19}), {2.6f, 5, 2.6f}, m_steel);
            break;
        }
    }

    Solid& m_solid;
    const Costume& m_costume;
    const Pose& m_pose;
    // These initializers run in the order of declaration, so m_solid and m_costume must stay above
    // them.
    LookId m_skin = m_solid.look({.colour = m_costume.skin});
    LookId m_trim = m_solid.look({.colour = m_costume.trim, .shine = 0.25f});
    LookId m_boots = m_solid.look({.colour = m_costume.boots});
    LookId m_steel = m_solid.look({.colour = Rgb(0xB9BEC9), .shine = 0.7f});
    LookId m_wood = m_solid.look({.colour = Rgb(0x6A4128)});
    Blade m_blade;
    Place m_pelvis;
    Place m_chest;
    Leg m_legs[2];
};

} // namespace

// Treats a pose as an array of floats, so a new float field is blended without a change here.
// Every field has to be a float: an int would pass the size check, but its bits would be blended
// as a float.
Pose Mix(const Pose& a, const Pose& b, float t) {
    constexpr auto count = sizeof(Pose) / sizeof(float);
    using Values = std::array<float, count>;
    static_assert(sizeof(Values) == sizeof(Pose));
    auto from = std::bit_cast<Values>(a);
    auto to = std::bit_cast<Values>(b);
    for (std::size_t i = 0; i < count; ++i) from[i] = Mix(from[i], to[i], t);
    return std::bit_cast<Pose>(from);
}

Blade BuildPerson(Solid& solid, const Costume& costume, const Pose& pose) {
    return Tailor{solid, costume, pose}.build();
}

} // namespace Art
