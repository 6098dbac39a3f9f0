/*
 * Paints the given ground first, then the recessed areas and the captions last, so that each layer
 * lies on top of the one before.
 */
#include "TestWorld/Boards.h"

#include "TestWorld/ArtCanvas.h"

Image Board(Size size, const std::vector<Rect>& hollows, const std::vector<Caption>& captions,
            Art::Picture (*ground)(Size)) {
    Art::Canvas canvas{size};
    Art::Lettering letters;
    canvas.draw(ground(size), {});
    for (const Rect& hollow : hollows) canvas.draw(Art::DrawSlot(hollow.size()), hollow.origin());
    for (const auto& [text, at, height] : captions) canvas.draw(letters.draw(text, height), at);
    return {canvas.picture(), Stored::Blended};
}
