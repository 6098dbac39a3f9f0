/*
 * Fills a rectangle given relative to the window, using fill_rect for opaque colours and a drawn
 * quad for those that let the background through.
 */
#include "Interface/Canvas.h"

#include "Graphic/Blocks.h"
#include "Graphic/Quads.h"

void Canvas::Fill(Rect area, Colour colour) const {
    auto place = area + m_origin;
    if (colour.alpha == 255) return fill_rect(target(), place, colour);
    draw_solid_quad(target(),
                    {static_cast<float>(place.left), static_cast<float>(place.top),
                     static_cast<float>(place.width()), static_cast<float>(place.height())},
                    colour);
}
