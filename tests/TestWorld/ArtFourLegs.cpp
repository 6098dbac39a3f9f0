/*
 * Builds a four-legged animal from tubes, limbs and balls, posed for one moment. BuildFourLegs
 * makes a Hunter for a single call: the constructor turns the moment into one placement for the
 * body, and build then adds the parts to the Solid. Trunk, legs, neck, head, mane and tail are all
 * placed through m_body, so pitch and roll carry the whole animal along. Forward is +y and up is
 * +z.
 */
#include "TestWorld/ArtBeasts.h"

namespace Art {
namespace {

class Hunter {
public:
    Hunter(Solid& solid, const FourLegs& build, const Moment& now) : m_solid{solid}, b{build}, m_now{now} {
        // The roll turns about a line on the ground, so the body is raised as it tips over. At a
        // quarter turn, 1.57, the lift is about 0.86 of thick, which keeps the flank from sinking
        // into the ground.
        auto ground = Shift({0, now.forward, now.rise + now.roll * b.thick * 0.55f}) * TurnY(now.roll);
        // Moves the pivot of the pitch to the hindquarters, at -0.7 of the length and at full
        // height, and back again. The chest rises or dips while the hips stay nearly still.
        m_body = ground * Shift({0, -b.length * 0.7f, b.height}) * TurnX(now.pitch) *
                 Shift({0, b.length * 0.7f, -b.height});
    }

    void build() {
        trunk();
        for (float side : {-1.f, 1.f})
            for (bool front : {false, true}) leg(side, front);
        head();
        if (b.mane) mane();
        tail();
    }

private:
    // The belly is lighter. In a ring u starts at the belly.
    static Vec fur(const FourLegs& b, const Spot& s) {
        auto tuft = 0.86f + 0.26f * Noise(s.u * 26, s.v * 13, 3);
        // Folds u so that both sides count their distance from the belly: 0.95 becomes -0.05 and
        // is treated like 0.05. The coat begins to show at 0.12 and has replaced the belly colour
        // by 0.21.
        auto back = Smooth(0.12f, 0.21f, std::abs(s.u > 0.5f ? s.u - 1 : s.u));
        bool stripe = b.stripes && back > 0.5f && std::sin(s.v * 46 + 2 * std::sin(s.u * 4 * Pi)) > 0.45f;
        return (stripe ? Rgb(0x33211B) : Mix(b.belly, b.coat, back)) * tuft;
    }

    void trunk() {
        auto ring = [&](float y, float z, float width, float height) {
            return Ring{m_body * Shift({0, y * b.length, b.height + z}) * TurnX(-Pi / 2), width * b.thick,
                        height * b.thick};
        };
        // The ring helper multiplies by thick again, so the belly ring grows by the plain breath
        // whatever the build.
        auto breath = m_now.breath / b.thick;
        const Ring rings[] = {ring(-1, 0, 0.6f, 0.7f),
                              ring(-0.75f, 0, 0.92f, 0.98f),
                              ring(-0.2f, -0.5f, 0.82f, 0.9f + breath),
                              ring(0.4f, 0, 1 + breath * 0.5f, 1.14f),
                              ring(0.8f, 2, 0.85f, 1),
                              ring(1, 4, 0.5f, 0.6f)};
        m_solid.tube(rings, m_fur);
    }

    void leg(float side, bool front) {
        // Trotting: diagonally opposite legs move together.
        auto phase = m_now.time * 2 * Pi + (front == (side > 0) ? 0 : Pi);
        auto swing = m_now.stride * 0.62f * std::sin(phase);
        // The cosine is positive while the sine above is growing, so a leg bends only as it swings
        // forward and stays straight as it pushes back.
        auto lift = m_now.stride * 0.9f * std::max(0.f, std::cos(phase));
        if (m_now.action == Attack && front) swing += 1.1f * m_now.bite;
        if (m_now.action == Die) swing += (front ? 0.35f : -0.35f) * m_now.roll;
        auto high = b.height - b.thick * 0.3f;
        auto hip = m_body * Shift({side * b.thick * 0.62f, (front ? 0.62f : -0.78f) * b.length, high}) *
                   TurnX(swing);
        // The upper part takes 0.52 of the leg and the lower part 0.48 less 1.5, so a straight leg
        // ends 1.5 above the ground. Hind knees keep a bend of 0.2 even at rest.
        auto knee = hip * Shift({0, front ? 0 : 2.5f, -high * 0.52f}) * TurnX(front ? -lift : -0.2f - lift);
        auto paw = knee * Shift({0, 0, 1.5f - high * 0.48f});
        m_solid.limb(hip.origin, knee.origin, b.thick * 0.46f, b.thick * 0.3f, m_plain);
        m_solid.limb(knee.origin, paw.origin, b.thick * 0.29f, b.thick * 0.22f, m_plain);
        m_solid.limb(paw({0, 0, 0.4f}), paw({0, 3, 0}), b.thick * 0.27f, b.thick * 0.23f, m_pale);
    }

    void head() {
        auto h = b.head; // all sizes on the head depend on it
        auto nod = 0.05f * m_now.breath + 0.08f * std::sin(m_now.time * 4 * Pi) * m_now.stride;
        auto head = m_body * Shift({0, b.length + h * 0.9f, b.height + b.neck}) *
                    TurnX(nod - 0.12f + 0.25f * m_now.bite);
        m_solid.limb(m_body({0, b.length * 0.72f, b.height + 2}), head({0, -h * 0.3f, -1}), b.thick * 0.78f,
                     h * 0.85f, m_plain);
        m_solid.ball(head, {h * 0.95f, h, h * 0.9f}, m_plain);
        if (b.ruff > 0) ruff(head);
        snout(head * Shift({0, h * 0.5f, -h * 0.2f}));

        auto eye = m_solid.look({.colour = b.eye, .glow = 0.7f, .line = 0});
        for (float side : {-1.f, 1.f}) {
            auto place = head * Shift({side * h * 0.52f, h * 0.74f, h * 0.26f});
            m_solid.ball(place, {1.7f, 1.1f, 1.6f}, eye);
            m_solid.ball(place * Shift({0, 0.9f, 0}), {0.7f, 0.5f, 1.2f}, m_dark);
            Vec ear{side * h * 0.62f, -h * 0.2f, h * 0.72f};
            if (b.roundEars)
                m_solid.ball(head * Shift(ear), {b.ears * 0.5f, b.ears * 0.3f, b.ears * 0.55f}, m_plain);
            else
                m_solid.limb(head(ear), head(ear + Vec{side * 1.4f, -1, b.ears}), h * 0.3f, 0.4f, m_plain);
        }
    }

    void ruff(const Place& head) {
        auto h = b.head;
        m_solid.ball(m_body * Shift({0, b.length * 0.86f, b.height + b.neck * 0.45f}) * TurnX(0.5f),
                     {b.thick * 0.95f, b.ruff * 1.1f, b.thick * 1.12f}, m_fur);
        for (float side : {-1.f, 1.f})
            m_solid.limb(head({side * h * 0.5f, h * 0.1f, -h * 0.2f}),
                         head({side * h * 1.15f, -h * 0.25f, -h * 0.55f}), h * 0.55f, h * 0.12f, m_pale);
    }

    void snout(const Place& nose) {
        auto h = b.head;
        m_solid.limb(nose.origin, nose({0, b.snout, -1}), h * 0.55f, h * 0.38f, m_pale);
        m_solid.limb(nose({0, -1, -h * 0.3f}), nose({0, b.snout * 0.85f, -h * 0.4f - 5 * m_now.bite}),
                     h * 0.42f, h * 0.26f, m_pale);
        m_solid.ball(nose * Shift({0, b.snout + h * 0.3f, 0}), {h * 0.24f, h * 0.2f, h * 0.2f}, m_dark);
        // The inside of the mouth appears once the jaw has dropped by more than one unit, 5 * 0.2.
        if (m_now.bite > 0.2f)
            m_solid.ball(nose * Shift({0, b.snout * 0.5f, -h * 0.4f}), {h * 0.3f, b.snout * 0.5f, 1.6f},
                         m_solid.look({.colour = Rgb(0xB23A3A)}));
        if (!b.tusks) return;
        auto ivory = m_solid.look({.colour = Rgb(0xF5EBD2)});
        for (float side : {-1.f, 1.f})
            m_solid.limb(nose({side * h * 0.42f, b.snout * 0.7f, -h * 0.3f}),
                         nose({side * h * 0.62f, b.snout * 0.85f, h * 0.42f}), 1.3f, 0.4f, ivory);
    }

    void mane() {
        auto bristles = m_solid.look({.colour = b.coat * 0.55f});
        for (int i = 0; i < 9; ++i) {
            // Dividing by 8 puts the first of the nine bristles at one end of the line and the
            // last at the other; a new count needs a new divisor.
            auto root = Mix(Vec{0, b.length * 1.05f, b.height + b.neck + b.head * 0.6f},
                            Vec{0, -b.length * 0.5f, b.height + b.thick * 0.85f}, static_cast<float>(i) / 8);
            m_solid.limb(m_body(root), m_body(root + Vec{0, -4, 4.5f}), 2.4f, 0.5f, bristles);
        }
    }

    void tail() {
        auto wag = std::sin(m_now.time * 2 * Pi) * (m_now.action == Stand ? 0.3f : 0.15f);
        auto root = m_body * Shift({0, -b.length, b.height + b.thick * 0.3f}) * TurnZ(wag);
        auto middle = root({0, -b.tail * 0.5f, b.tail * 0.12f});
        m_solid.limb(root({0, 2, 0}), middle, b.tailThick * 0.7f, b.tailThick, m_plain);
        m_solid.limb(middle, root({0, -b.tail, b.tail * (b.stripes ? 0.5f : -0.1f)}), b.tailThick,
                     b.tailThick * 0.4f, b.stripes ? m_solid.look({.colour = Rgb(0x4A2C20)}) : m_plain);
    }

    // These references must stay above the looks: members are initialised in the order of
    // declaration, and the initialisers below already use m_solid and b.
    Solid& m_solid;
    const FourLegs& b;
    const Moment& m_now;
    LookId m_plain = m_solid.look({.colour = b.coat});
    LookId m_pale = m_solid.look({.colour = b.belly});
    LookId m_dark = m_solid.look({.colour = DarkEye, .shine = 0.4f});
    // The paint holds its own copy of the build, and fur is static, so painting does not depend on
    // this Hunter still being alive.
    LookId m_fur =
        m_solid.look({.colour = b.coat, .paint = [build = b](const Spot& s) { return fur(build, s); }});
    Place m_body;
};

} // namespace

void BuildFourLegs(Solid& solid, const FourLegs& beast, const Moment& now) {
    Hunter{solid, beast, now}.build();
}

} // namespace Art
