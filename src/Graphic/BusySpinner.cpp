/*
 * Draws all eight dots dark and then three of them again, ever more opaque, starting one dot
 * further on after each beat.
 */
#include "Graphic/BusySpinner.h"

namespace {

constexpr Point Dots[] = {{16, 0}, {27, 5}, {32, 16}, {27, 28}, {16, 32}, {5, 28}, {0, 16}, {5, 5}};

} // namespace

void BusySpinner::Draw(const RenderTarget& target, Point at, const ImgRecord& dot, Milliseconds now) {
    auto draw = [&](Point place, Colour colour) {
        draw_texture_quad(target, Box::at(at + place, dot.size), dot, {.colour = colour});
    };
    for (Point place : Dots) draw(place, Argb(0xFF202020));

    if (m_step.Tick(now)) m_lit = (m_lit + 1) % 8;
    // The brightest dot leads. When m_lit is 6, the dots 6, 7 and 0 are lit.
    int lit = m_lit;
    for (auto colour : {0x40FFFFFFu, 0x80FFFFFFu, 0xFFFFFFFFu}) draw(Dots[lit++ % 8], Argb(colour));
}
