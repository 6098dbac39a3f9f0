// Moves items into the open storage and out of it.

#include "Play/Items/ShopFrontWin.h"
#include "Storage/Storage.h"

namespace {

using WhyNot = std::optional<TextId>;
constexpr ItemPlaces Tabs{ItemContainer::Storage, ItemContainer::SecondStorage};
using namespace Refusal;
constexpr TextId TooHeavy{260, 6}, Full{260, 8}, OnlyItsHosts{366, 0};

} // namespace

// Describes each way an item can go as a row: from where, to where, when it is open, what refuses
// it and what carries it out. Putting in needs the tab that is showing, while one row serves
// taking out of both. Moves within a tab stay in the client and send nothing.
std::vector<ItemWay> Storage::Ways() {
    Items& items = m_game.world.items;
    const auto shows = [this](bool paying) {
        return [this, paying] { return isOpen() && m_paying == paying; };
    };
    const auto whyNotIn = [this](const ItemTransfer& t) { return WhyNotIn(t); };
    const auto whyNotOut = [this](const ItemTransfer& t) { return WhyNotOut(t); };
    const auto tidy = [&items](const ItemTransfer& t) { items.Swap(t.from, t.to); };
    // Only an empty place is accepted, so the swap in `tidy` amounts to a plain move.
    const auto isTaken = [this, &items](const ItemTransfer& t) -> WhyNot {
        if (waits()) return Silently;
        return items[t.to].empty() ? WhyNot{} : WhyNot{Taken};
    };
    const auto putIn = [this](const ItemTransfer& t) { PutIn(t); };
    // Nothing is removed from the storage here; only the request goes out. Items that can't be
    // stacked are also awaited by their id.
    const auto takeOut = [this](const ItemTransfer& t) {
        SendMove(Withdraw, t);
        m_game.itemDetail.Close(); // the first click of a double click has opened it
        if (!IsStackableItemType(t.item.type)) m_game.itemRequests.Await(t.item.id);
    };
    // Capturing by reference is enough here, as this helper runs only inside Ways. The functions
    // that it puts into a row are copies and outlive the call, so they must not refer to locals.
    const auto in = [&](ItemContainer tab, bool paying) {
        return ItemWay{.from = ItemContainer::Inventory,
                       .to = tab,
                       .open = shows(paying),
                       .handsFree = true,
                       .refuses = whyNotIn,
                       .countBox = CountBox::Deposit,
                       .move = putIn};
    };
    return {
        in(ItemContainer::Storage, false),
        in(ItemContainer::SecondStorage, true),
        {.from = ItemContainer::Worn, .to = Tabs, .closed = WornThing},
        {.from = Tabs,
         .to = ItemContainer::Inventory,
         .open = [this] { return isOpen(); },
         .handsFree = true,
         .refuses = whyNotOut,
         .countBox = CountBox::Withdraw,
         .send = takeOut},
        {.from = ItemContainer::Storage, .to = ItemContainer::Storage, .refuses = isTaken, .move = tidy},
        {.from = ItemContainer::SecondStorage,
         .to = ItemContainer::SecondStorage,
         .refuses = isTaken,
         .move = tidy},
    };
}

void Storage::SendMove(Request request, const ItemTransfer& transfer) {
    m_list.reset(); // an incomplete list is dropped
    ++m_moves;
    PacketWriter packet{m_kind->main, SubOf(request, m_paying)};
    packet.u32(static_cast<std::uint32_t>(transfer.item.id))
        .u32(static_cast<std::uint32_t>(transfer.item.amount));
    // Only requests for a manor's storage end with the number of the house.
    if (m_kind->mode == StorageMode::Manor) packet.u16(m_manor.house);
    m_game.net.game().Send(packet);
}

// The first reason found is the one reported, so the order of the checks decides what the player
// reads.
std::optional<TextId> Storage::WhyNotIn(const ItemTransfer& t) const {
    const Items& items = m_game.world.items;
    if (waits()) return Silently;
    if (m_kind->mode == StorageMode::Manor && !m_manor.mayPutIn) return OnlyItsHosts;
    // Most less the free places gives the taken ones: with 30 taken and a size of 30 there is no
    // room.
    if (Most - items.CountFree(place()) >= size()) return Full;
    // All flags of `must` are needed, but a single one of `mustNot` is enough to refuse. Where
    // `must` is 0, as for Belonging, the first test lets everything pass.
    if ((t.item.flags & m_kind->must) != m_kind->must || (t.item.flags & m_kind->mustNot)) return NotInThere;
    const equip_data& there = items[t.to];
    const bool joins = there.serial == t.item.serial && IsStackableItemType(t.item.type);
    return there.empty() || joins ? WhyNot{} : WhyNot{Taken};
}

std::optional<TextId> Storage::WhyNotOut(const ItemTransfer& t) const {
    const World& world = m_game.world;
    // Multiplied in 64 bits: a weight of 70,000 times an amount of 100,000 is 7,000,000,000, which
    // 32 bits can't hold.
    const std::uint64_t weight = std::uint64_t{t.item.weight} * static_cast<std::uint32_t>(t.item.amount);
    if (waits()) return Silently;
    // Reaching the limit exactly is still allowed.
    if (weight + world.own.own_weight > world.own.own_max_weight) return TooHeavy;
    return world.items.Fits(ItemContainer::Inventory, t.item) ? WhyNot{} : WhyNot{NoRoom};
}

// The server answers with the item's new record. A stack is removed until then, as the record replaces it.
void Storage::PutIn(const ItemTransfer& t) {
    Items& items = m_game.world.items;
    SendMove(Deposit, t);
    items.Take(t.from, t.item.amount);
    if (!IsStackableItemType(t.item.type)) return;
    // Finds how many the stack had before this deposit. With 20 in the storage, putting in 5
    // removes the 20 and notes a whole of 25. Another 3 before the answer find no stack there, but
    // the noted 25, and make it 28. The last match counts, since it includes the earlier ones.
    int before = 0;
    for (const auto& other : m_joining)
        if (other.question()->serial == t.item.serial) before = other.question()->whole;
    if (const auto old = items.FindSerial(place(), t.item.serial)) before = items.Take(*old).amount;
    m_joining.emplace_back(Joining::LongestAnswer)
        .Ask(m_game.world.now(), {t.item.serial, t.item.amount, before + t.item.amount});
}
