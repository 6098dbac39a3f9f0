/*
 * Handles both directions between the inventory and the ground, through three place hooks. PickUp
 * checks the limits and asks the server for the item, while Drop turns a screen point into a cell
 * and starts a move. Falling works out the same move in advance, and the preview draws its item on
 * that cell in every frame.
 */
#include "Inventory/FieldItems.h"

#include "Graphic/Quads.h"
#include "Play/Items/FallingPlace.h"
#include "World/Items/GroundItems.h"

static constexpr TextId CantTake{8, 0};

FieldItems::FieldItems(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_places.Attach({
        {DropPlace::Ground, &FieldItems::Drop},
        {ReachedPlace::Item, &FieldItems::PickUp},
        {DrawPlace::PointerShape, &FieldItems::draw_placement_preview},
    });
}

void FieldItems::PickUp(char_type& thing) {
    World& world = m_game.world;
    const char_type& hero = world.hero();
    // A copy, because `thing` is reset below before the request is sent.
    const equip_data item = thing.item;
    // Calculated in 64 bits, so a heavy item in a large amount doesn't overflow. Reaching the
    // maximum exactly is still allowed.
    const std::uint64_t weight = std::uint64_t{item.weight} * static_cast<std::uint32_t>(item.amount);
    if (hero.identity.pk_level > 1 || weight + world.own.own_weight > world.own.own_max_weight ||
        !world.items.FindFree(ItemContainer::Inventory))
        return world.Tell(CantTake);
    world.characters.reset_char(thing);
    m_game.itemRequests.SendCharItemPickUp(item, hero.motion.target);
}

// Returns false if the carried thing has no item place or there is no cell to fall on. The slot -1
// stands for no particular slot, as the ground is addressed by the cell.
bool FieldItems::Drop(const Carried& what, Point at) {
    const auto place = ItemMoves::PlaceOf(what);
    const auto cell = FindFallingPlace(m_game.world, at);
    return place && cell &&
           m_game.moves.Move(*place, static_cast<std::int32_t>(what.id), {ItemContainer::OnGround, -1},
                             *cell);
}

// The item that would fall if the player let go now, or for which the player is choosing an amount.
std::optional<ItemTransfer> FieldItems::Falling() const {
    // A pending question about the amount comes first, so the preview stays on the chosen cell
    // while the pointer moves to the dialog.
    const auto& asked = m_game.moves.asked();
    if (asked && asked->to.container == ItemContainer::OnGround) return asked;
    const auto carried = m_game.ui.hand.carried();
    // `place` is only set if something is carried, so the check below also covers the use of
    // carried->id.
    const auto place = carried ? ItemMoves::PlaceOf(*carried) : std::nullopt;
    const auto cell = FindFallingPlace(m_game.world, m_game.ui.pointer.at);
    if (!place || !cell || !m_game.ui.pointer.onField) return {};
    return m_game.moves.Plan(*place, static_cast<std::int32_t>(carried->id), {ItemContainer::OnGround, -1},
                             *cell);
}

void FieldItems::draw_placement_preview(const RenderTarget& view) const {
    struct Step {
        int alpha;
        float scale;
    };
    // Fifteen steps of 30 ms make a pulse of 450 ms that grows, holds and shrinks. At time 1000
    // the step is 33 % 15 = 3, which gives alpha 160 and scale 0.8.
    constexpr Step pulse[] = {{120, 0.5f}, {130, 0.6f}, {140, 0.7f}, {160, 0.8f}, {180, 0.9f},
                              {200, 1},    {220, 1.1f}, {250, 1.2f}, {250, 1.2f}, {220, 1.1f},
                              {200, 1},    {180, 0.9f}, {160, 0.8f}, {140, 0.7f}, {130, 0.6f}};
    constexpr Milliseconds stepTime = 30;
    constexpr Colour asked = Argb(0x40A00000), good = Argb(0x400000FF), poor = Argb(0x40404040);

    const World& world = m_game.world;
    const auto falling = Falling();
    const Footing footing = falling ? FootingAt(world, falling->cell) : Footing::None;
    if (footing == Footing::None) return;
    const Point corner = CellOrigin(falling->cell) - world.view.camera;
    // A pending question decides the colour before the footing does. Without one, good footing is
    // blue and any other grey.
    draw_solid_quad(view, Box::at(corner - Point{2, 1}, {64, 32}),
                    m_game.moves.asked()       ? asked
                    : footing == Footing::Good ? good
                                               : poor);

    const auto [alpha, scale] = pulse[world.now() / stepTime % std::size(pulse)];
    const equip_data& item = falling->item;
    const ImgRecord icon = get_item_icon(world.data, item.serial, item.type, 0);
    const Point middle = corner + Point{CellSize.width / 2, CellSize.height / 2};
    draw_texture_quad(view, Box::around(Exact(middle), icon.size, scale), icon,
                      {.colour = {255, 255, 255, static_cast<std::uint8_t>(alpha)}});
}
