// Weapons, clothes and jewels.

#include "TestWorld/ArtWorkshop.h"

namespace Art {
namespace {

// The base class adds six common looks to the solid, and the parts go there too, so an Armourer is
// needed only until make() returns.
class Armourer : Workshop {
public:
    using Workshop::Workshop;

    // The table is indexed by the distance from ItemShape::Sword, so it must follow the enum
    // without gaps, and the shape must be one of these fifteen.
    void make(ItemShape shape) {
        // In the order of ItemShape.
        constexpr void (Armourer::*steps[])() = {
            &Armourer::sword,  &Armourer::sabre, &Armourer::spear,  &Armourer::fists,    &Armourer::cap,
            &Armourer::helmet, &Armourer::robe,  &Armourer::armour, &Armourer::gloves,   &Armourer::boots,
            &Armourer::belt,   &Armourer::cape,  &Armourer::band,   &Armourer::necklace, &Armourer::pendant};
        (this->*steps[static_cast<std::size_t>(shape) - static_cast<std::size_t>(ItemShape::Sword)])();
    }

private:
    // A flat, curved blade with two edges.
    void blade(const Place& place, float from, float to, float width, float curve, LookId look) {
        // Two sheets meet in a ridge 2.2 in front of the edges, so that the halves catch the light
        // differently.
        for (float side : {-1.f, 1.f})
            m_solid.sheet(
                1, 14,
                [&](float u, float v) {
                    // The width is full up to v = 0.8 and then shrinks evenly to the tip, with
                    // half of it left at 0.9. The curve grows with the square of v: the sabre's -6
                    // is only -1.5 halfway up.
                    auto taper = std::min(1.f, (1 - v) * 5);
                    return place({(side * u * 0.5f) * width * taper + curve * v * v, -2.2f * (1 - u),
                                  Mix(from, to, v)});
                },
                look);
    }
    // Expects a blade that starts at -11: the guard at -12 has a radius of 2.2 and hides the
    // blade's lower end.
    void hilt(const Place& place, float width) {
        m_solid.limb(place({0, 0, -24}), place({0, 0, -13}), 2, 2, m_second);
        m_solid.limb(place({-width, 0, -12}), place({width, 0, -12}), 2.2f, 2.2f, m_gold);
        m_solid.ball(place * Shift({0, 0, -25.5f}), {2.8f, 2.8f, 2.8f}, m_gold);
        m_solid.limb(place({0, 0, -27}), place({-5, 0, -32}), 1, 1.7f, m_red);
    }
    void sword() {
        auto place = tilted();
        blade(place, -11, 27, 7.5f, 0, m_main);
        hilt(place, 6.5f);
    }
    void sabre() {
        auto place = tilted();
        blade(place, -11, 26, 12, -6, m_main);
        hilt(place, 5.5f);
    }
    void spear() {
        auto place = tilted();
        m_solid.limb(place({0, 0, -30}), place({0, 0, 14}), 1.8f, 1.8f, m_second);
        // The ball reaches from 7.6 to 16.4 and so covers the joint at 14, where the shaft ends
        // and the blade begins.
        m_solid.ball(place * Shift({0, 0, 12}), {4, 4, 4.4f}, m_red);
        blade(place, 14, 30, 9, 0, m_main);
    }
    void fists() {
        for (float side : {-1.f, 1.f}) {
            auto place = Shift({side * 9, side * 3, side * -3}) * TurnY(side * 0.2f);
            m_solid.ball(place, {8, 7, 8.5f}, m_main);
            m_solid.tube(std::array{ring(place, -14, 6.5f), ring(place, -7, 6)}, m_second);
            // The spikes get thinner towards the viewer and spread a little: the outer ones go
            // from 4.5 to about 5.2.
            for (float i : {-4.5f, -1.5f, 1.5f, 4.5f})
                m_solid.limb(place({i, -5, 5}), place({i * 1.15f, -8, 13}), 1.7f, 0.4f, m_steel);
        }
    }
    void cap() {
        Place place = Shift({0, 0, -8});
        m_solid.tube(std::array{ring(place, 0, 16), ring(place, 5, 16.5f), ring(place, 14, 14),
                                ring(place, 20, 8), ring(place, 22, 2)},
                     m_main);
        // The band has to be wider than the cap at the same height, or it would vanish inside of
        // it.
        m_solid.tube(std::array{ring(place, -1, 16.6f), ring(place, 4, 17)}, m_second);
        m_solid.ball(place * Shift({0, -17, 2}), {2.6f, 1.6f, 2.6f}, m_gold);
    }
    void helmet() {
        Place place = Shift({0, 0, -7});
        m_solid.tube(std::array{ring(place, 0, 17), ring(place, 8, 16), ring(place, 17, 9),
                                ring(place, 22, 2), ring(place, 27, 0.8f)},
                     m_main);
        m_solid.tube(std::array{ring(place, -1, 19), ring(place, 3, 17.4f)}, m_second);
        for (float side : {-1.f, 1.f}) m_solid.ball(place * Shift({side * 15, 0, -6}), {4, 8, 8}, m_main);
        m_solid.limb(place({0, 0, 27}), place({7, 0, 22}), 1.5f, 3, m_red);
    }
    void robe() { coat(false); }
    void armour() { coat(true); }
    void coat(bool armour) {
        // The solid keeps the paint for longer than this object lives, so the paint copies the
        // colours and the flag instead of holding `this`.
        auto cloth =
            m_solid.look({.colour = m_colour,
                          .shine = armour ? 0.4f : 0.f,
                          .paint = [c = m_colour, t = m_trim, armour](const Spot& s) {
                              // The sine takes its values twice around the coat, and this half of
                              // u leaves a single stripe of trim. It is slanted: its middle is at
                              // a sine of 0 for v = 0.5 and of 0.55 for v = 1.
                              auto front = std::abs(s.u - 0.5f) < 0.25f;
                              auto x = std::sin(2 * Pi * s.u);
                              if (front && std::abs(x - 0.55f * (s.v - 0.5f) * 2) < 0.13f && s.v > 0.45f)
                                  return t;
                              if (s.v < 0.12f) return t;
                              // Nine rows of plates, with a dark line at the start of each. The
                              // trim was chosen before, so the lines don't cut through it.
                              if (armour && std::fmod(s.v * 9, 1.f) < 0.22f) return c * 0.55f;
                              // Half a plate is added for each row, which shifts every other one
                              // as in a brick wall: 0 for the first, 0.5 for the second, and 1 for
                              // the third, which fmod makes 0 again.
                              if (armour && std::fmod(s.u * 22 + std::floor(s.v * 9) * 0.5f, 1.f) < 0.12f)
                                  return c * 0.7f;
                              return c * (0.95f + 0.06f * std::sin(s.u * 50));
                          }});
        Place place = Shift({0, 0, -4});
        m_solid.tube(std::array{ring(place, -18, 14, 7), ring(place, -4, 9.5f, 6),
                                ring(place, 4, 10.5f, 6.5f), ring(place, 14, 12, 6), ring(place, 19, 5, 4)},
                     cloth);
        m_solid.tube(std::array{ring(place, -6, 10.4f, 6.8f), ring(place, -2, 10, 6.6f)}, m_second);
        for (float side : {-1.f, 1.f}) {
            // The sleeves begin inside of the body, so that no gap shows at the shoulders. The
            // cloth's pattern follows their own u and v.
            m_solid.limb(place({side * 10, 0, 13}), place({side * 19, -1, -3}), 4.8f, 6, cloth);
            if (armour) m_solid.ball(place * Shift({side * 13, -1, 13}), {6, 6.4f, 4.6f}, m_second);
        }
    }
    void gloves() {
        for (float side : {-1.f, 1.f}) {
            auto place = Shift({side * 9, 0, 0}) * TurnY(side * 0.15f);
            m_solid.tube(std::array{ring(place, -16, 7.5f, 5), ring(place, -7, 5.5f, 4.4f),
                                    ring(place, -6, 5.5f, 4.4f)},
                         m_second);
            m_solid.ball(place * Shift({0, 0, 0}), {6.6f, 4.2f, 8}, m_main);
            // The middle finger ends at 13 and the other two at 11.
            for (float i : {-1.f, 0.f, 1.f})
                m_solid.limb(place({i * 3.8f, 0, 5}), place({i * 4.4f, 0, 13 - 2 * std::abs(i)}), 2.1f, 1.8f,
                             m_main);
            // With -side, the thumbs are on the inner sides and point to each other.
            m_solid.limb(place({-side * 5, 0, 0}), place({-side * 9, 0, 6}), 2.2f, 1.8f, m_main);
        }
    }
    void boots() {
        for (float side : {-1.f, 1.f}) {
            auto place = Shift({side * 8 - 3, side * 5, side * -3 - 2}) * TurnZ(0.9f);
            m_solid.tube(std::array{ring(place, -12, 5.4f), ring(place, 2, 5.4f), ring(place, 12, 6.6f)},
                         m_main);
            m_solid.tube(std::array{ring(place, 10, 7), ring(place, 14, 7.2f)}, m_second);
            m_solid.limb(place({0, 0, -11}), place({0, -13, -13}), 5.4f, 4.4f, m_main);
            m_solid.box(place * Shift({0, -6, -18}), {4.6f, 11, 1.3f}, m_wood);
        }
    }
    void belt() {
        auto place = TurnX(-0.5f);
        // Without caps the belt stays an open loop, so its inner side can be seen.
        m_solid.tube(std::array{ring(place, -4, 20, 14), ring(place, 4, 20, 14)}, m_main, false);
        m_solid.box(place * Shift({0, -14.5f, 0}), {6, 1.4f, 6}, m_gold);
        m_solid.ball(place * Shift({0, -16.5f, 0}), {3, 1.6f, 3}, m_second);
    }
    void cape() {
        m_solid.sheet(
            12, 8,
            [](float u, float v) {
                // The cape widens from 10 to 19 on each side. Its two folds grow with v, so they
                // are flat at the collar and deepest at the hem, and the side edges hang 3 lower
                // than the middle.
                auto x = (u * 2 - 1) * Mix(10, 19, v);
                return Vec{x, -5 * std::cos(u * 2 * Pi * 2) * v - 3,
                           Mix(19, -20, v) - 3 * std::abs(u * 2 - 1)};
            },
            m_main);
        m_solid.limb({-10, -5, 18}, {10, -5, 18}, 3, 3, m_second);
        m_solid.ball(Shift({0, -9, 17}), {3, 2, 3}, m_gold);
    }
    void band() {
        auto place = TurnX(0.35f);
        for (int i = 0; i < 24; ++i) {
            // A step is 15 degrees, so at(24) meets at(0) and the ring closes.
            auto at = [&](int n) {
                auto a = static_cast<float>(n) * Pi / 12;
                return place({std::cos(a) * 12, 0, std::sin(a) * 12 - 4});
            };
            m_solid.limb(at(i), at(i + 1), 2.6f, 2.6f, m_main);
        }
        m_solid.ball(place * Shift({0, 0, 11}), {6, 5, 5},
                     m_solid.look({.colour = m_trim, .shine = 0.9f, .glow = 0.25f}));
        m_solid.tube(std::array{ring(place, 7, 5), ring(place, 9.5f, 6.4f)}, m_main);
    }
    void beads(float size, LookId look) {
        for (int i = 0; i < 17; ++i) {
            // Runs from 0.72 Pi to 2.28 Pi. The ninth bead is at the top, at 18, and the first and
            // last are about 9.6 to the sides at -10.3. This leaves a gap at the bottom, where
            // necklace() and pendant() put their main piece.
            auto a = (static_cast<float>(i) / 16 * 1.56f + 0.72f) * Pi;
            m_solid.ball(Shift({std::cos(a) * 15, 0, std::sin(a) * -16 + 2}), {size, size, size}, look);
        }
    }
    void necklace() {
        beads(2.9f, m_main);
        m_solid.ball(Shift({0, -1, -16}), {5, 4, 5.4f}, m_second);
        m_solid.limb({0, -1, -21}, {0, -1, -27}, 1, 2, m_red);
    }
    void pendant() {
        beads(1.1f, m_second);
        auto jade = m_solid.look({.colour = m_colour, .shine = 0.8f, .glow = 0.15f});
        for (int i = 0; i < 20; ++i) {
            // The ring's middle line has a radius of 6.5 and its limbs one of 3.2, so its outer
            // edge at 9.7 touches the end beads of the chain.
            auto at = [&](int n) {
                auto a = static_cast<float>(n) * Pi / 10;
                return Vec{std::cos(a) * 6.5f, -1, std::sin(a) * 6.5f - 14};
            };
            m_solid.limb(at(i), at(i + 1), 3.2f, 3.2f, jade);
        }
        m_solid.limb({0, -1, -23}, {0, -1, -30}, 1, 2, m_red);
    }
};

} // namespace

void BuildWear(Solid& solid, const Item& item) { Armourer{solid, item}.make(item.shape); }

} // namespace Art
