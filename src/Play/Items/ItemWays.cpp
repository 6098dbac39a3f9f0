// The ways between the hero's own containers.

#include "Play/Items/FallingPlace.h"
#include "Play/Items/ItemMoves.h"
#include "Play/Items/ShopFrontWin.h"
#include "World/Items/ItemKinds.h"
#include "World/Items/ItemRules.h"

namespace {

using enum ItemContainer;
using namespace Refusal;
using WhyNot = std::optional<TextId>;

constexpr ItemPlaces Bags{Bag1, Bag2, Bag3};
constexpr TextId BagIsOver{260, 12}, InTrade{259, 4}, NotFromThere{259, 3}, NotNow{259, 0},
    DropsNothingNow{259, 1};

// An empty result means that the move is allowed.
WhyNot Unless(bool right, TextId why) { return right ? std::nullopt : WhyNot{why}; }

// The item's type names the one spot where it can be worn; a different target is refused without a
// text. Only then do an open window and the rules for wearing count.
WhyNot CanWear(const World& world, const ItemMoves& moves, const ItemTransfer& transfer) {
    if (TypeOf(transfer.item.type).worn != transfer.to) return Silently;
    return moves.handsOver() ? NotNow : can_wear_item(world, transfer.item);
}

// A stackable item joins its stack. Otherwise the two items change places.
void PutOn(Items& items, const ItemTransfer& transfer) {
    // Taking the item out first frees its slot, which the item worn until now may need below.
    const equip_data item = items.Take(transfer.from);
    if (items.Join(transfer.to, item)) return;
    const equip_data before = items.Put(transfer.to, item);
    // What was worn goes to the slot that the new item left. If it is stackable and the inventory
    // already holds its number, it is given back instead, so that it doesn't occupy a slot beside
    // its own stack.
    if (IsStackableItemType(before.type) && items.FindSerial(Inventory, before.serial))
        items.GiveBack(before);
    else
        (void)items.Put(transfer.from, before);
}

WhyNot CanTakeOff(const World& world, const ItemTransfer& transfer) {
    constexpr int asHeIs = 387; // a zone in which clothes can't be changed
    // In this zone only clothing is refused; other worn items can still come off if the inventory
    // has room.
    if (world.zones.number() == asHeIs && IsClothing(transfer.item.type)) return Silently;
    return Unless(world.items.Fits(Inventory, transfer.item), NoRoom);
}

} // namespace

// The functions in the rows refer to the world, the requests and the moves, so all three must
// outlive the returned rows.
std::vector<ItemWay> OwnItemWays(World& world, ItemRequests& requests, const ItemMoves& moves) {
    Items& items = world.items;

    // Rows with this function have no `send`: the order within a container changes in the client
    // alone.
    const auto tidy = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); };
    const auto hasRoom = [&items](const ItemTransfer& t) {
        return Unless(items.Fits(t.to.container, t.item), NoRoom);
    };
    // The order of the checks decides which text the player sees: first the bag itself, then
    // whether the item may be put away, and room last.
    const auto mayLieInBag = [&world](const ItemTransfer& t) -> WhyNot {
        if (!world.bags.Has(BagNumber(t.to.container))) return BagIsOver;
        if (!(t.item.flags & ItemFlag::MayBePutAway)) return NotInThere;
        return Unless(world.items.Fits(t.to.container, t.item), NoRoom);
    };
    // There are two requests because an item from the inventory needs only the number of the
    // target bag, while one from another bag needs both numbers. The amount is the one chosen in
    // the count box.
    const auto putIntoBag = [&requests](const ItemTransfer& t) {
        const int bag = BagNumber(t.to.container);
        if (t.from.container == Inventory)
            requests.SendCharItemInvToTimedBag(t.item.id, t.item.amount, bag);
        else
            requests.SendCharItemTimedBagToBag(t.item.id, t.item.amount, BagNumber(t.from.container), bag);
    };
    const auto takeOutOfBag = [&requests](const ItemTransfer& t) {
        requests.SendCharItemTimedBagToInv(t.item.id, t.item.amount, BagNumber(t.from.container));
    };
    const auto canWear = [&](const ItemTransfer& t) { return CanWear(world, moves, t); };
    // The request gets the item and a direction, but no slot.
    const auto putOn = [&requests](const ItemTransfer& t) { requests.SendCharItemByType(t.item, Wears::On); };
    const auto canTakeOff = [&](const ItemTransfer& t) { return CanTakeOff(world, t); };
    const auto takeOff = [&requests](const ItemTransfer& t) {
        requests.SendCharItemByType(t.item, Wears::Off);
    };
    // An open window is the only obstacle that is explained to the player. An item that may not
    // lie on the ground, or a cell without footing, is refused silently.
    const auto mayLieOnGround = [&](const ItemTransfer& t) -> WhyNot {
        if (moves.handsOver()) return DropsNothingNow;
        return Unless((t.item.flags & ItemFlag::MayLieOnGround) && FootingAt(world, t.cell) != Footing::None,
                      Silently);
    };
    const auto drop = [&requests](const ItemTransfer& t) {
        requests.SendCharItemSub21(t.item.id, t.cell, t.item.amount);
    };

    // Rows overlap, so narrow ones stand before wide ones. Bag1 to Bag1 fits both its own row and
    // the general row for bags, and All() fits every source, including those that have a better
    // text above. Closed rows exist to give a reason. Wearing needs its own `move` because an
    // exchange can end in a stack, and dropping because the item has no target slot in the client:
    // of 10 pieces with 3 chosen, 3 are taken from the slot.
    return {
        {.from = Inventory, .to = Inventory, .move = tidy},
        {.from = Bag1, .to = Bag1, .move = tidy},
        {.from = Bag2, .to = Bag2, .move = tidy},
        {.from = Bag3, .to = Bag3, .move = tidy},

        {.from = {Inventory, Bag1, Bag2, Bag3},
         .to = Bags,
         .refuses = mayLieInBag,
         .countBox = CountBox::Bag,
         .send = putIntoBag},
        {.from = Worn, .to = Bags, .closed = WornThing},
        {.from = TradeOffer, .to = Bags, .closed = InTrade},
        {.from = ItemPlaces::All(), .to = Bags, .closed = NotInThere},

        {.from = Bags, .to = Inventory, .refuses = hasRoom, .countBox = CountBox::Bag, .send = takeOutOfBag},
        {.from = {Worn, Accessories}, .to = Inventory, .refuses = canTakeOff, .send = takeOff},

        {.from = Inventory,
         .to = {Worn, Accessories},
         .refuses = canWear,
         .send = putOn,
         .move = [&items](const ItemTransfer& t) { PutOn(items, t); }},
        {.from = {TradeOffer, Storage, SecondStorage, Materials},
         .to = {Worn, Accessories},
         .closed = NotFromThere},

        {.from = Inventory,
         .to = OnGround,
         .refuses = mayLieOnGround,
         .countBox = CountBox::Drop,
         .send = drop,
         .move = [&items](const ItemTransfer& t) { items.Take(t.from, t.item.amount); }},
    };
}
