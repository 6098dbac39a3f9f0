/*
 * Draws a slot's icon and the amount over it. The kind of image decides how much of the state is
 * visible: only Argb icons get the tint, background and crack from the colour table, textures get
 * one colour per shade, and other images are drawn plain.
 */
#include "Interface/Slots.h"

#include "Graphic/Quads.h"
#include "Support/At.h"

#include <array>

namespace {

// A colour for each state: nearly or completely worn out, worn, good.
using ByEndurance = std::array<std::uint32_t, 3>;
struct Colours {
    std::uint32_t texture; // used when the icon is a texture, which can't be tinted
    ByEndurance icon;
    ByEndurance behind = {};
    std::uint32_t crack = 0; // drawn over an item that is completely worn out
};
// The rows follow the order of SlotShade, which is the index here, so a new shade needs its row at
// the same position.
constexpr std::array<Colours, 5> Shades{{
    {0xFFFFFFFF, {0xC8C80000, 0xC8C8C800, 0xFFFFFFFF}, {0x28C80000, 0x28C8C800, 0}, 0xDCFFFFFF},
    {0xFFA0A0A0, {0x8E780000, 0x8E787800, 0xA0A0A0A0}, {0x1E780000, 0x1E787800, 0}, 0x78FFFFFF},
    {0x80FFFFFF, {0x80FFFFFF, 0x80FFFFFF, 0x80FFFFFF}},
    {0xC0FFFFFF, {0xA0C80000, 0xA0C8C800, 0xC0FFFFFF}},
    {0x7F7F7F7F, {0x645A0000, 0x645A5A00, 0x7F7F7F7F}},
}};

} // namespace

void DrawSlotIcon(const Canvas& canvas, Point at, const SlotContent& content, SlotShade shade) {
    auto& icon = content.icon;
    if (icon.kind != ImageKind::Argb && icon.kind != ImageKind::Texture) return canvas.Picture(at, icon);
    auto& colours = At(Shades, shade);
    auto place = canvas.OnScreen(at);
    if (icon.kind == ImageKind::Texture)
        return draw_image32_quad(canvas.target(), place, icon, {.colour = Argb(colours.texture)});

    // Endurance 0 and 1 give state 0, 2 gives 1, 3 and 4 give 2. The clamp keeps other values
    // within the three colours.
    auto state = static_cast<std::size_t>(std::clamp(content.endurance, 1, 3) - 1);
    auto [width, height] = icon.size;
    // Filled before the icon is drawn, as it would cover it otherwise.
    if (auto behind = Argb(colours.behind[state]); behind.alpha > 0)
        canvas.Fill(Rect::at(at - Point{0, 1}, {width + 1, height + 2}), behind);
    draw_image32_quad(canvas.target(), place, icon, {.colour = Argb(colours.icon[state])});
    if (content.endurance <= 0)
        draw_texture_quad_rotated(canvas.target(), Box::at(place + Point{0, height / 2}, {width, 2}), {}, -45,
                                  {.colour = Argb(colours.crack)});
}

void DrawSlotAmount(const Canvas& canvas, Point at, Size slot, int amount) {
    // An amount of 1 or less shows nothing. In a slot of 36 by 36 the text ends at {36, 25} from
    // its corner.
    if (amount > 1)
        canvas.Text(at + Point{slot.width, slot.height - 11}, "$P$9" + std::to_string(amount), Align::Right);
}
