/*
 * Turns an item into a square picture, either as a plain icon or as a framed portrait on a dark,
 * silk-like ground. Both build a solid for the item's shape, render it at a scale tied to the
 * picture size and centre the result. The portrait divides by 62 instead of 51, which leaves more
 * room around the item.
 */
#include "TestWorld/ArtWorkshop.h"

namespace Art {
namespace {

Picture Render(const Item& item, float scale) {
    Solid solid;
    // The order of ItemShape matters: values up to Pendant are built as wear, later ones as goods.
    item.shape <= ItemShape::Pendant ? BuildWear(solid, item) : BuildGoods(solid, item);
    return solid.draw(
        {.scale = scale, .tilt = 0.42f, .shadow = false, .outline = 1, .light = {-0.5f, -0.7f, 0.75f}});
}

// Draws a picture in the middle of the canvas.
void Centre(Canvas& canvas, const Picture& picture) {
    auto size = canvas.size();
    canvas.draw(picture,
                Point{(size.width - picture.size.width) / 2, (size.height - picture.size.height) / 2} -
                    picture.place);
}

} // namespace

Picture DrawItem(const Item& item, int size) {
    Canvas canvas{{size, size}};
    Centre(canvas, Render(item, static_cast<float>(size) / 51));
    return canvas.picture();
}

Picture DrawItemPortrait(const Item& item, int size) {
    Canvas canvas{{size, size}};
    auto s = static_cast<float>(size);
    canvas.fill(Everywhere(), [=](float x, float y) {
        auto middle = std::hypot(x / s - 0.5f, y / s - 0.46f);
        auto silk = 0.9f + 0.2f * Clouds(x / 22, y / 22, 3, 12);
        return Mix(Rgb(0x8A5A3A), Rgb(0x24140F), Smooth(0.05f, 0.68f, middle)) * silk;
    });
    // An ellipse of shade beneath the item, since Render turns the solid's own shadow off. It must
    // be painted before the item.
    canvas.fill([=](float x, float y) { return std::hypot((x - s / 2) / 1.9f, y - s * 0.8f) - s * 0.1f; },
                Ink{{0, 0, 0}, 0.45f}, s * 0.12f);
    Centre(canvas, Render(item, s / 62));
    canvas.fill(Edge(Block(0, 0, s, s), 1), Ink{DarkGold, 0.9f});
    return canvas.picture();
}

} // namespace Art
