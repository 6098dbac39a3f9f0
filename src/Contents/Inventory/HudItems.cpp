/*
 * Draws two kinds of equipment information on the main screen. AddQuickItem adds rows to an
 * existing window that look up the worn item whenever they are drawn, and DrawWornOut paints a row
 * of warning icons in each frame. The warnings share one start time, m_warns, which controls how
 * they fade in.
 */
#include "Inventory/HudItems.h"

#include "Graphic/Quads.h"

namespace {

// Above the main bar. Older sets of pictures don't have the sign; they are known by another item's icon.
void AddQuickItem(Controls& rows, const World& world) {
    constexpr Point at{750, -99};
    constexpr int quickSlot = 10;
    constexpr std::uint32_t sign = 41'250, other = 40'005;
    constexpr int newIcon = 590;
    const auto& images = world.data.itemImages;
    const auto item = [&world]() -> const equip_data& {
        return world.items[{ItemContainer::Worn, quickSlot}];
    };
    // All three rows share this condition, so picture, amount and hover text appear and vanish
    // together.
    const RowOptions options{
        .when = [item, &images] { return !item().empty() && images.IconOf(other) == newIcon; }};
    rows.Pictures({{[&] { return world.data.itemPictures.Icon(images.IconOf(sign)); }, at, options}});
    rows.Texts({{[item] { return std::to_string(item().amount); }, at + Point{35, 24}, Align::Right, "$P$9",
                 options}});
    rows.HoverTexts({{Rect::at(at, {35, 35}), [item] { return item().name; }, options}});
}

} // namespace

HudItems::HudItems(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_places.Attach({
        {DrawPlace::ClassicHud, &HudItems::DrawWornOut},
    });
    m_quickItem = game.ui.windows.AddRows(WindowId::WellPaper, "QuickItem",
                                          [&game](Controls& rows) { AddQuickItem(rows, game.world); });
}

namespace {

constexpr int StillGood = 3;
constexpr int Shown[] = {11, 7, 6, 5, 3, 2, 1, 0, 4}; // slots in the order of their icons; the weapon is last

void DrawWarning(const RenderTarget& screen, Point at, const ImgRecord& icon, int endurance, float shown) {
    // Scales the alpha by the progress of the fade: a most of 156 at half progress gives 78.
    const auto fading = [shown](Colour colour, float most) {
        colour.alpha = static_cast<std::uint8_t>(most * shown);
        return colour;
    };
    constexpr Size box{30, 30};
    const Colour border = fading(White, 156);
    draw_solid_quad(screen, Box::at(at, box), fading({0, 0, 0}, 156));
    // The rectangles give left, top, right and bottom. The side lines leave out the first and last
    // pixel, because the translucent corners would otherwise be drawn twice and look brighter.
    for (const Rect& line : {Rect{0, 0, 30, 1}, Rect{0, 29, 30, 30}, Rect{0, 1, 1, 29}, Rect{29, 1, 30, 29}})
        draw_solid_quad(screen, Box::at(at + line.origin(), line.size()), border);
    // Endurance 2 is yellow, 1 or less is red, and exactly 0 also gets a diagonal stroke.
    const Colour tint = endurance <= 1 ? Colour{255, 0, 0} : Colour{255, 255, 0};
    draw_texture_quad(screen, Box::at(at + Point{2, 2}, {26, 26}), icon, {.colour = fading(tint, 255)});
    if (endurance == 0)
        draw_texture_quad_rotated(screen, Box::at(at + Point{0, 14}, {30, 2}), {}, -45,
                                  {.colour = fading(White, 220)});
}

} // namespace

void HudItems::DrawWornOut(const RenderTarget& screen) {
    constexpr Milliseconds fadeIn = 280;
    const World& world = m_game.world;
    Point at{768, 6};
    for (const int slot : Shown) {
        const equip_data& item = world.items[{ItemContainer::Worn, slot}];
        if (item.empty() || item.endurance >= StillGood) continue;
        // Set by the first worn item and kept while any warning is shown. An item that joins later
        // therefore appears at full strength once the 280 ms are over.
        if (!m_warns) m_warns = world.now();
        const float shown =
            std::min(1.f, static_cast<float>(world.now() - *m_warns) / static_cast<float>(fadeIn));
        DrawWarning(screen, at, world.data.itemPictures.Icon(item.icon_index), item.endurance, shown);
        // Only moves when an icon was drawn, so the warnings line up from right to left without
        // gaps.
        at.x -= 30;
    }
    // An unmoved position means that nothing was drawn. The start time is cleared so that the next
    // warning fades in again.
    if (at.x == 768) m_warns.reset();
}
