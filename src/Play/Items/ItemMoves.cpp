/*
 * Moves items between containers by finding an ItemWay that leads from one to the other. Drops on
 * the rows from SlotsOf go straight to Move, while Use first chooses a destination. Move then
 * refuses with a text, asks for an amount, or carries the transfer out through Go. Other code
 * lends further ways through Add, and these are found before the built-in ones. While the hook
 * from HoldStill lives, Move and Use do nothing.
 */
#include "Play/Items/ItemMoves.h"

#include "Play/Items/ShopFrontWin.h"

#include <ranges>

namespace {

// Carried::source identifies the container; 0 means none.
constexpr int SourceOf(ItemContainer place) { return 1 + static_cast<int>(place); }

} // namespace

ItemMoves::ItemMoves(const ItemMoveServices& services)
    : ItemMoveServices{services}, m_ways{OwnItemWays(world, requests, *this)},
      m_hooks{ui.windows.Provide<ShopFrontWin>(),
              world.items.OnHeldGone.Add([this] { ui.windows.ShowWindow(0, ShopFrontWin::Id); })} {}

// The returned hook owns the ways and m_added only watches them, so they vanish when the hook is
// dropped. New ways go in front and are found before older ones.
Hook ItemMoves::Add(std::vector<ItemWay> ways) {
    std::erase_if(m_added, [](const auto& old) { return old.expired(); });
    auto added = std::make_shared<const std::vector<ItemWay>>(std::move(ways));
    m_added.insert(m_added.begin(), added);
    return added;
}

// m_still watches only the hook that was given out last.
Hook ItemMoves::HoldStill() {
    auto hook = std::make_shared<const char>();
    m_still = hook;
    return hook;
}

// The reverse of SourceOf: sources 1 to 64 give containers 0 to 63, and anything else gives
// nothing.
std::optional<ItemContainer> ItemMoves::PlaceOf(const Carried& what) {
    constexpr int places = 64;
    if (what.source < SourceOf({}) || what.source >= SourceOf({}) + places) return {};
    return static_cast<ItemContainer>(what.source - SourceOf({}));
}

// The result may point into ways that only their hook keeps alive, so it is for use at once and
// not for storing. MoveAsked looks its way up again.
const ItemWay* ItemMoves::FindWay(ItemContainer from, ItemContainer to) const {
    const auto leads = [=](const ItemWay& way) { return way.from.Has(from) && way.to.Has(to); };
    for (const auto& added : m_added)
        if (const auto ways = added.lock())
            if (const auto found = std::ranges::find_if(*ways, leads); found != ways->end()) return &*found;
    const auto found = std::ranges::find_if(m_ways, leads);
    return found == m_ways.end() ? nullptr : &*found;
}

// Considers added ways only, not the built-in ones. IsGrey uses it to grey out what the hero
// wears.
bool ItemMoves::handsOver() const {
    const auto open = [](const ItemWay& way) { return !way.handsFree && way.open && way.open(); };
    return std::ranges::any_of(m_added, [&](const auto& added) {
        const auto ways = added.lock();
        return ways && std::ranges::any_of(*ways, open);
    });
}

// An empty result means that the item may go. `refuses` isn't called when the way is closed.
std::optional<TextId> ItemMoves::WhyNot(const ItemWay& way, const ItemTransfer& transfer) {
    return way.closed ? way.closed : way.refuses ? way.refuses(transfer) : std::nullopt;
}

// Makes the same checks of the way as Move, but changes nothing and tells the player nothing. It
// doesn't consider HoldStill.
std::optional<ItemTransfer> ItemMoves::Plan(ItemContainer from, std::int32_t id, ItemSpot to,
                                            Cell cell) const {
    const auto spot = world.items.Find(from, id);
    const ItemWay* way = FindWay(from, to.container);
    if (!spot || !way) return {};
    const ItemTransfer transfer{*spot, to, cell, world.items[*spot]};
    return WhyNot(*way, transfer) ? std::nullopt : std::optional{transfer};
}

// True means that the request was dealt with, not that the item has moved: it may have been
// refused, or an amount may still be asked for. A price is asked for even with a single item, but
// other boxes need a stack of at least two.
bool ItemMoves::Move(ItemContainer from, std::int32_t id, ItemSpot to, Cell cell) {
    const auto spot = world.items.Find(from, id);
    const ItemWay* way = FindWay(from, to.container);
    if (!spot || !way || !m_still.expired()) return false;
    const ItemTransfer transfer{*spot, to, cell, world.items[*spot]};
    if (const auto why = WhyNot(*way, transfer))
        world.Tell(*why);
    else if (way->countBox && (way->countBox == CountBox::Price ||
                               (IsStackableItemType(transfer.item.type) && transfer.item.amount > 1)))
        AskHowMany(*way->countBox, transfer);
    else
        Go(*way, transfer);
    return true;
}

void ItemMoves::AskHowMany(int countBox, const ItemTransfer& transfer) {
    const auto box = ui.windows.Find<ShopFrontWin>(ShopFrontWin::Id);
    if (!box) return;
    Items& items = world.items;
    // Holding the item lets `most` follow its current amount and lets MoveAsked find it again.
    // Closing the box releases it.
    items.Hold(transfer.from);
    m_asked = transfer;
    box->Ask(countBox, {.most = [&items] { return items.held() ? items[*items.held()].amount : 0; },
                        .onAnswer = [this](const CountAnswer& answer) { MoveAsked(answer); },
                        .onClose =
                            [this] {
                                world.items.LetGo();
                                m_asked.reset();
                            }});
}

// The item may have changed while the player was choosing the amount.
void ItemMoves::MoveAsked(const CountAnswer& answer) {
    const auto spot = world.items.held();
    const ItemWay* way = spot && m_asked ? FindWay(spot->container, m_asked->to.container) : nullptr;
    if (!way) return;
    ItemTransfer transfer{*spot, m_asked->to, m_asked->cell, world.items[*spot]};
    // If the player asks for 50 and 30 are left, 30 move.
    transfer.item.amount = std::min(answer.count, transfer.item.amount);
    transfer.item.value64 = static_cast<std::int64_t>(answer.price);
    if (const auto why = WhyNot(*way, transfer))
        world.Tell(*why);
    else
        Go(*way, transfer);
}

// The request is sent while the item is still in its old slot; the containers change only
// afterwards.
void ItemMoves::Go(const ItemWay& way, const ItemTransfer& transfer) {
    if (way.send) way.send(transfer);
    if (way.move)
        way.move(transfer);
    else
        Lay(transfer);
}

// Uses the slot that the player has chosen, unless it is occupied or the item joins a stack.
void ItemMoves::Lay(const ItemTransfer& transfer) {
    Items& items = world.items;
    // Taken out first, so that the checks below see the containers without it: a whole stack moved
    // within its own container doesn't find itself as a stack to join. From here on the item has
    // to end up somewhere, hence GiveBack when Add fails.
    const equip_data moved = items.Take(transfer.from, transfer.item.amount);
    const auto [place, slot] = transfer.to;
    const bool free = slot >= 0 && slot < static_cast<int>(items[place].size()) && items[transfer.to].empty();
    const bool joins = IsStackableItemType(moved.type) && items.FindSerial(place, moved.serial);
    if (free && !joins)
        (void)items.Put(transfer.to, moved);
    else if (!items.Add(place, moved))
        items.GiveBack(moved);
}

// The first window that accepts the item, or else the first that can say why it doesn't.
std::optional<ItemContainer> ItemMoves::OpenFor(ItemSpot spot) const {
    std::optional<ItemContainer> refused;
    for (const auto& added : m_added)
        if (const auto ways = added.lock())
            for (const ItemWay& way : *ways) {
                if (!way.open || !way.open() || !way.from.Has(spot.container)) continue;
                const ItemContainer to = way.to.first();
                if (!WhyNot(way, {spot, {to, -1}, {}, world.items[spot]})) return to;
                // Use passes a refused destination on to Move, which then tells the player the
                // reason.
                if (!refused) refused = to;
            }
    return refused;
}

void ItemMoves::Use(ItemSpot spot) {
    const equip_data& item = world.items[spot];
    if (item.empty() || ui.hand.carried() || !m_still.expired()) return;
    if (const auto to = OpenFor(spot)) {
        Move(spot.container, item.id, {*to, -1});
        return;
    }
    // No open window takes the item, so a wearable one from the inventory is put on, and a worn
    // one goes back there unless UseWorn returns true.
    const auto worn = TypeOf(item.type).worn;
    if (spot.container == ItemContainer::Inventory && worn)
        Move(spot.container, item.id, *worn);
    else if ((spot.container == ItemContainer::Worn && !UseWorn(spot)) ||
             spot.container == ItemContainer::Accessories)
        Move(spot.container, item.id, {ItemContainer::Inventory, -1});
}

bool ItemMoves::IsGrey(ItemContainer place) const {
    if (IsBag(place)) return !world.bags.Has(BagNumber(place));
    return (place == ItemContainer::Worn || place == ItemContainer::Accessories) && handsOver();
}

std::optional<SlotContent> ItemMoves::LookOf(ItemSpot spot) const {
    const equip_data& item = world.items[spot];
    if (item.empty()) return {};
    // True for each container except the inventory, where only food is marked as a stack.
    const bool isBag = spot.container != ItemContainer::Inventory;
    const bool isFood = IsFood(item.type);
    return SlotContent{.id = item.id,
                       .icon = world.data.itemPictures.Icon(item.icon_index),
                       .name = item.name,
                       .amount = item.amount,
                       .endurance = item.endurance,
                       .grey = IsGrey(spot.container),
                       .stack = isBag ? IsStackableItemType(item.type) : isFood,
                       .indoors = spot.container == ItemContainer::Worn};
}

// The callbacks keep `this`, so the row must not be used after this object is gone.
SlotRow ItemMoves::SlotsOf(ItemContainer place, const ItemSlots& slots) {
    const auto at = [place](int slot) { return ItemSpot{place, slot}; };
    SlotRow row{.at = slots.at,
                .content = [this, at](int slot) { return LookOf(at(slot)); },
                .source = SourceOf(place),
                .onClick = [this, at, where = slots.where](int slot) { Read(at(slot), where ? where() : 0); },
                .onUse = [this, at](int slot) { Use(at(slot)); },
                .onDrop =
                    [this, at](const Carried& what, int slot) {
                        if (const auto from = PlaceOf(what))
                            Move(*from, static_cast<std::int32_t>(what.id), at(slot));
                    },
                .scroll = slots.scroll,
                .options = slots.options};
    // A double click takes a thing out of a storage. Elsewhere the second click only begins a pull.
    const bool isStored = place == ItemContainer::Storage || place == ItemContainer::SecondStorage;
    row.options.onTwice = isStored ? row.onUse : [] {};
    // The condition from the caller's options is kept inside the new one, so both have to hold.
    row.options.enabled = [this, also = slots.options.enabled](int slot) {
        // The player isn't being asked a question.
        const bool free = m_still.expired() && !ui.windows.IsPopupActive();
        return free && (!also || also(slot));
    };
    return row;
}
