// Faces, hair and hats.

#include "TestWorld/ArtPeople.h"

namespace Art {
namespace {

// Models a head from balls, limbs and tubes that it adds to a Solid owned by the caller. BuildHead
// creates a Barber for one call, and build adds the skull and face, then hair unless the head is
// bald, and finally the hat. The parts are given in the head's own space, where y points to the
// face and z to the crown, and m_head places them in the world. The pose's flow makes loose hair,
// ribbons and the plume trail behind.
class Barber {
public:
    Barber(Solid& solid, const Costume& costume, const Pose& pose, const Place& head)
        : m_solid{solid}, m_costume{costume}, m_pose{pose}, m_head{head} {}

    void build() {
        m_solid.ball(m_head, {8.3f, 8.6f, 9.2f}, m_skin);
        // A second ball, lower and further forward, forms the jaw and chin.
        m_solid.ball(m_head * Shift({0, 2.2f, -3.6f}), {6.1f, 6, 6.2f}, m_skin);
        face();
        if (m_costume.hair != Hair::Bald) hair();
        hat();
    }

private:
    void face() {
        auto dark = m_solid.look({.colour = Rgb(0x2A1815), .glow = 0.6f, .line = 0});
        auto white = m_solid.look({.colour = Rgb(0xFFF8EC), .glow = 0.3f, .line = 0});
        auto lip = m_solid.look(
            {.colour = m_costume.woman ? Rgb(0xC4463E) : Mix(m_costume.skin, Rgb(0x8A3A2A), 0.55f),
             .line = 0});
        for (float side : {-1.f, 1.f}) {
            // The eye must stick out of the skull to be seen. At this spot the skull's surface
            // lies at about y = 7.8, while the eye reaches 7.4 + 0.9 = 8.3.
            m_solid.ball(m_head * Shift({side * 3.3f, 7.4f, -1.3f}), {1.6f, 0.9f, 2.3f}, dark);
            // The offset of -0.5 is not mirrored, so the glints sit at -3.8 and 2.8, on the same
            // side of both eyes, as if from one light.
            m_solid.ball(m_head * Shift({side * 3.3f - 0.5f, 8.2f, -0.6f}), {0.5f, 0.3f, 0.6f}, white);
            // The outer end of the brow lies further back, 6.9 instead of 8.1, to follow the curve
            // of the forehead.
            m_solid.limb(m_head({side * 1.8f, 8.1f, 2.4f}), m_head({side * 5, 6.9f, 2.2f}), 0.55f, 0.45f,
                         dark);
            if (m_costume.woman)
                m_solid.ball(m_head * Shift({side * 4.6f, 6.3f, -4.4f}), {1.4f, 0.9f, 1},
                             m_solid.look({.colour = Mix(m_costume.skin, Rgb(0xE2705A), 0.45f), .line = 0}));
            m_solid.ball(m_head * Shift({side * 8.2f, -0.4f, -2}), {1.2f, 1.7f, 2.3f}, m_skin);
        }
        m_solid.ball(m_head * Shift({0, 8, -5.9f}), {1.4f, 0.8f, 0.55f}, lip);
        // The value scales the length: 0.5 lets the beard reach from -8 down to -12. At 0 the
        // moustache is left out as well.
        if (m_costume.beard > 0) {
            m_solid.limb(m_head({0, 7.6f, -8}), m_head({0, 8, -8 - 8 * m_costume.beard}), 2.4f, 0.7f, m_hair);
            for (float side : {-1.f, 1.f})
                m_solid.limb(m_head({side * 0.8f, 8.4f, -4.6f}), m_head({side * 3.4f, 7.6f, -6.6f}), 0.6f,
                             0.3f, m_hair);
        }
    }

    void hair() {
        // This ball is wider than the skull but moved back. Its front ends at 7.2, behind the
        // skull's 8.6, which leaves the face free.
        m_solid.ball(m_head * Shift({0, -1.7f, 1.9f}), {9.1f, 8.9f, 9.1f}, m_hair);
        // Hair with a parting.
        for (float side : {-1.f, 1.f}) {
            m_solid.limb(m_head({side * 1.2f, 6.2f, 7.4f}), m_head({side * 7, 5, 3.2f}), 2.1f, 1.5f, m_hair);
            // The lock beside the ear hangs down to -8 for a woman and ends at -3 for a man.
            m_solid.limb(m_head({side * 7.6f, 3.2f, 2.5f}),
                         m_costume.woman ? m_head({side * 8.6f, -1, -8}) : m_head({side * 8, 2.8f, -3}), 1.5f,
                         0.8f, m_hair);
        }
        auto back = m_pose.flow;
        // A strand consists of two limbs that share the radius at their joint, so no step shows
        // there. Flow moves its end back and up: a length of 25 ends 3 behind and 25 below its
        // root at flow 0, but 19.25 behind and 20 below at flow 0.5.
        auto strand = [&](Vec from, float length, float radius) {
            auto sway = Vec{0, -length * (0.12f + back), -length * (1 - 0.4f * back)};
            m_solid.limb(m_head(from), m_head(from + sway * 0.5f), radius, radius * 1.15f, m_hair);
            m_solid.limb(m_head(from + sway * 0.5f), m_head(from + sway + Vec{0, -length * 0.3f * back, 0}),
                         radius * 1.15f, radius * 0.3f, m_hair);
        };
        // Adds what sets a style apart; the cap, parting and side locks above belong to all of
        // them. Short hair needs nothing more, and build does not come here for a bald head.
        switch (m_costume.hair) {
        case Hair::Topknot:
            m_solid.limb(m_head({0, -2, 9.5f}), m_head({0, -2.4f, 12}), 2.3f, 2.3f, m_trim);
            m_solid.ball(m_head * Shift({0, -2.8f, 14}), {3.4f, 3.4f, 3.2f}, m_hair);
            break;
        case Hair::Ponytail:
            m_solid.ball(m_head * Shift({0, -7.4f, 8}), {2.6f, 2.6f, 2.6f}, m_trim);
            strand({0, -8.6f, 8}, 25, 3);
            break;
        case Hair::Buns:
            for (float side : {-1.f, 1.f}) {
                m_solid.ball(m_head * Shift({side * 7.2f, -2.4f, 8}), {3.7f, 3.7f, 3.7f}, m_hair);
                m_solid.ball(m_head * Shift({side * 5.6f, -1.8f, 6.6f}), {3, 3.2f, 3}, m_trim);
            }
            break;
        case Hair::Long:
            for (float side : {-1.f, 0.f, 1.f}) strand({side * 4.6f, -5.6f, 1}, 26, 4);
            m_solid.ball(m_head * Shift({0, -4, 9.6f}), {3.6f, 3.4f, 2.8f}, m_hair);
            break;
        case Hair::Short:
        case Hair::Bald:
            break;
        }
    }

    void hat() {
        switch (m_costume.hat) {
        case Hat::None:
            break;
        case Hat::Straw: {
            // Two waves of brightness imitate plaiting, one along v and one along u. The 24 whole
            // waves give the same shade at u = 0 and u = 1, so no seam shows there.
            auto straw = m_solid.look({.colour = Rgb(0xD9B36A), .paint = [](const Spot& s) {
                                           return Rgb(0xD9B36A) * (0.9f + 0.1f * std::sin(s.v * 38)) *
                                                  (0.95f + 0.05f * std::sin(s.u * 2 * Pi * 24));
                                       }});
            // The radius shrinks from 16 at the brim to 0.6 at the tip, which gives a flat cone.
            const Ring rings[] = {{m_head * Shift({0, -1, 4.5f}), 16, 16},
                                  {m_head * Shift({0, -1, 7}), 11, 11},
                                  {m_head * Shift({0, -1, 14}), 0.6f, 0.6f}};
            m_solid.tube(rings, straw, false);
            break;
        }
        case Hat::Scholar: {
            auto cloth = m_solid.look({.colour = m_costume.sash});
            const Ring rings[] = {{m_head * Shift({0, -1.4f, 5.4f}), 8.9f, 8.8f},
                                  {m_head * Shift({0, -1.6f, 8}), 8.6f, 8.4f},
                                  {m_head * Shift({0, -3, 15}), 7, 5}};
            m_solid.tube(rings, cloth);
            for (float side : {-1.f, 1.f})
                m_solid.limb(m_head({side * 3, -8, 6}), m_head({side * 5, -11 - 8 * m_pose.flow, -8}), 1.3f,
                             1.6f, cloth);
            break;
        }
        case Hat::Band: {
            auto cloth = m_solid.look({.colour = m_costume.sash});
            // The band's front lies at 9.5 - 0.9 = 8.6, in front of the forehead and the hair.
            const Ring rings[] = {{m_head * Shift({0, -0.9f, 3.6f}), 9.2f, 9.5f},
                                  {m_head * Shift({0, -1, 6}), 8.9f, 9}};
            m_solid.tube(rings, cloth, false);
            // The two loose ends start at the back. At flow 1 they reach back to -25 instead of
            // -13 and rise from -4 to 1.
            for (float side : {-1.f, 1.f})
                m_solid.limb(m_head({side, -9.6f, 5}),
                             m_head({side * 3, -13 - 12 * m_pose.flow, -4 + 5 * m_pose.flow}), 1, 1.3f,
                             cloth);
            break;
        }
        case Hat::Helmet: {
            auto plate = m_solid.look({.colour = Mix(m_costume.trim, Rgb(0x8A6A4A), 0.4f), .shine = 0.5f});
            // Four rings narrow from the rim to a small knob, where the plume starts.
            const Ring rings[] = {{m_head * Shift({0, -1, 3}), 10, 10.2f},
                                  {m_head * Shift({0, -1.2f, 7}), 8.8f, 9},
                                  {m_head * Shift({0, -1.2f, 11.4f}), 4.6f, 4.6f},
                                  {m_head * Shift({0, -1.2f, 15}), 0.7f, 0.7f}};
            m_solid.tube(rings, plate, false);
            m_solid.limb(m_head({0, -1.4f, 15}), m_head({0, -6 - 6 * m_pose.flow, 19}), 1.4f, 2.2f,
                         m_solid.look({.colour = Rgb(0xB8322A)}));
            break;
        }
        case Hat::Pin:
            m_solid.limb(m_head({-6.4f, -4, 9}), m_head({7, -4, 11}), 0.6f, 0.6f, m_trim);
            m_solid.ball(m_head * Shift({7.6f, -3, 10.4f}), {2.4f, 2.2f, 2.4f},
                         m_solid.look({.colour = Rgb(0xE58A9A)}));
            break;
        case Hat::Scarf: {
            auto cloth = m_solid.look({.colour = m_costume.sash});
            // Larger than the ball of hair at the top, sides and back, so the cloth covers it.
            m_solid.ball(m_head * Shift({0, -1.8f, 2.8f}), {9.5f, 9.2f, 9}, cloth);
            m_solid.limb(m_head({0, -9.8f, 3}), m_head({2, -14, -5}), 2, 1, cloth);
            break;
        }
        }
    }

    Solid& m_solid;
    const Costume& m_costume;
    const Pose& m_pose;
    Place m_head;
    // These initialisers use m_solid and m_costume, which must therefore stay declared above them:
    // members are initialised in the order of their declaration.
    LookId m_skin = m_solid.look({.colour = m_costume.skin});
    LookId m_hair = m_solid.look({.colour = m_costume.hairColour, .shine = 0.12f});
    LookId m_trim = m_solid.look({.colour = m_costume.trim, .shine = 0.25f});
};

} // namespace

void BuildHead(Solid& solid, const Costume& costume, const Pose& pose, const Place& head) {
    Barber{solid, costume, pose, head}.build();
}

} // namespace Art
