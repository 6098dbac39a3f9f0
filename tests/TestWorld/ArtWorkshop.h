#pragma once
// Helpers for drawing items. Items are built upright, about 40 high, with their middle at the origin, and are
// seen from the front.

#include "TestWorld/Art.h"
#include "TestWorld/ArtCanvas.h"
#include "TestWorld/ArtSolid.h"

#include <array>

namespace Art {

class Workshop {
public:
    Workshop(Solid& solid, const Item& item)
        : m_solid{solid}, m_colour{Rgb(item.colour)}, m_trim{Rgb(item.trim)} {}

protected:
    static Place tilted() { return TurnY(0.72f); }
    static Ring ring(const Place& place, float z, float width, float depth = -1) {
        return {place * Shift({0, 0, z}), width, depth < 0 ? width : depth};
    }

    Solid& m_solid;
    Vec m_colour;
    Vec m_trim;
    LookId m_main = m_solid.look({.colour = m_colour, .shine = 0.25f});
    LookId m_second = m_solid.look({.colour = m_trim, .shine = 0.35f});
    LookId m_gold = m_solid.look({.colour = Gold, .shine = 0.6f});
    LookId m_wood = m_solid.look({.colour = Rgb(0x7A4A2C)});
    LookId m_steel = m_solid.look({.colour = Rgb(0xC3C9D4), .shine = 0.8f});
    LookId m_red = m_solid.look({.colour = Rgb(0xC8352B)});
};

void BuildWear(Solid& solid, const Item& item);  // weapons, clothes and jewels, up to the pendant
void BuildGoods(Solid& solid, const Item& item); // all other items

} // namespace Art
