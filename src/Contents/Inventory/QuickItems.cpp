/*
 * Lets the hero use a worn quick item, either by releasing a key or through the UseWorn callback
 * that the constructor puts into game.moves. Both ways end in Use, which sorts items by type,
 * holds goods back while a window or the hero's movement forbids them, checks the zone or the
 * lock, and then sends one of two requests. Its result says whether the item is of a usable kind,
 * not whether a request went out: a refused item also gives true.
 */
#include "Inventory/QuickItems.h"

#include "Play/Invitations.h"
#include "Play/Items/ItemMoves.h"
#include "World/Items/ItemRules.h"

QuickItems::QuickItems(const GameTools& game) : m_game{game}, m_places{game.places, *this} {
    m_places.Attach({{KeyPlace::QuickSlots, &QuickItems::OnKey}});
    game.moves.UseWorn = [this](ItemSpot spot) { return Use(m_game.world.items[spot]); };
}

bool QuickItems::OnKey(const KeyEvent& key) {
    constexpr std::pair<Key, int> slots[] = {{Key::F5, 9}, {Key::F6, 8}, {Key::F7, 10}};
    // The slots don't follow the order of the keys: releasing F5 uses worn slot 9, F6 slot 8. A
    // press matches nothing and returns false.
    for (const auto& [slotKey, slot] : slots)
        if (key.key == slotKey && !key.pressed) return Use(m_game.world.items[{ItemContainer::Worn, slot}]);
    return false;
}

bool QuickItems::MakeReady(const equip_data& goods) const {
    constexpr std::uint32_t onlyStanding = 42611;
    const int action = m_game.world.hero().animation.action;
    if (goods.serial == onlyStanding && (action == Action::Walking || action == Action::Dashing))
        return false;
    if (m_game.ui.windows.IsShown(WindowId::ItemTradeAgree)) {
        m_game.invitations.cancel_pending_requests(); // instead of using the item
        return false;
    }
    constexpr int busy[] = {
        WindowId::Shop,       WindowId::Fabrication,     WindowId::ItemTrade,
        WindowId::CStorageUI, WindowId::StoragePassword, WindowId::CharmsEffectManagementUI,
        WindowId::Story};
    return std::ranges::none_of(busy, [this](int id) { return m_game.ui.windows.IsShown(id); });
}

bool QuickItems::Use(const equip_data& item) {
    const bool food = IsFood(item.type);
    constexpr std::uint32_t single = 18; // a quick item that doesn't lie in stacks
    const bool goods = item.type == ItemType::QuickItem || item.type == ItemType::Tool || item.type == single;
    if (item.empty() || (!food && !goods)) return false;
    if (goods && !MakeReady(item)) return true;
    World& world = m_game.world;
    // An exempt item is tested against the zone rule instead of the lock rule, not against both.
    const auto why =
        IsZoneExemptItem(item) ? IsItemUseBlockedInZone(world, item) : is_equip_locked(world, item.type);
    if (why)
        world.Tell(*why);
    else if (m_game.moves.refuseHaste(item.serial))
        return true;
    else if (food)
        m_game.itemRequests.SendCharUseFood(item);
    else
        m_game.itemRequests.SendCharItemSub31(item);
    return true;
}
