/*
 * Keeps the client's tables of items, one list of slots for each container, and moves items
 * between them. The methods that change a slot end in Changed, which lets go of a held item that
 * has left its container and then tells the listeners. The held item is remembered by container
 * and id instead of slot, so sorting doesn't lose it. Items without room go to Waiting, while
 * m_waitFor notes at the same position where each belongs, until LetWaitingIn finds room.
 */
#include "World/Items/Items.h"

#include "Support/At.h"

#include <algorithm>
#include <utility>

namespace {

// Waiting isn't listed, so it starts without slots and grows with each item that GiveBack puts
// there.
constexpr std::pair<ItemContainer, int> Sizes[] = {
    {ItemContainer::Inventory, 60}, {ItemContainer::Worn, 16},           {ItemContainer::Accessories, 10},
    {ItemContainer::Bag1, 10},      {ItemContainer::Bag2, 10},           {ItemContainer::Bag3, 10},
    {ItemContainer::Storage, 100},  {ItemContainer::SecondStorage, 100}, {ItemContainer::TradeOffer, 10},
    {ItemContainer::Materials, 9},  {ItemContainer::Viewed, 16},         {ItemContainer::PartnerOffer, 10},
    {ItemContainer::Letter, 5},
};

constexpr std::size_t Index(ItemContainer container) { return static_cast<std::size_t>(container); }
// Relies on the order of the enumeration: what stands before Viewed is the hero's own, and so are
// lent containers, which are numbered from Count.
constexpr bool IsOwn(std::size_t container) {
    return container < Index(ItemContainer::Viewed) || container >= Index(ItemContainer::Count);
}

// The id of the item that existed first, as ids only grow.
std::int32_t Older(std::int32_t a, std::int32_t b) {
    // Compared without sign, so an id that has grown past 2147483647 and reads as negative still
    // counts as the younger one.
    return static_cast<std::uint32_t>(a) < static_cast<std::uint32_t>(b) ? a : b;
}

} // namespace

Items::Items() : m_containers(Index(ItemContainer::Count)) {
    for (auto [container, slots] : Sizes) At(m_containers, container).resize(static_cast<std::size_t>(slots));
}

// The first lent container gets the number Count, the next one Count + 1.
ItemContainer Items::Lend(int slots) {
    m_containers.emplace_back(static_cast<std::size_t>(slots));
    return static_cast<ItemContainer>(m_containers.size() - 1);
}

const std::vector<equip_data>& Items::List(ItemContainer container) const {
    return At(m_containers, container);
}

const equip_data& Items::operator[](ItemSpot spot) const {
    static const equip_data nothing;
    const auto& list = List(spot.container);
    // A slot of -1, the default in ItemSpot, becomes a huge number here and so fails the test of
    // the size like any slot past the end.
    const auto slot = static_cast<std::size_t>(spot.slot);
    return slot < list.size() ? list[slot] : nothing;
}

// Null for a slot that doesn't exist, so callers must test it. Whoever writes through the pointer
// must call Changed afterwards.
equip_data* Items::Record(ItemSpot spot) {
    auto& list = At(m_containers, spot.container);
    const auto slot = static_cast<std::size_t>(spot.slot);
    return slot < list.size() ? &list[slot] : nullptr;
}

template <typename Match>
std::optional<ItemSpot> Items::FindIf(ItemContainer container, Match match) const {
    const auto& list = List(container);
    const auto found = std::ranges::find_if(list, match);
    return found == list.end() ? std::nullopt
                               : std::optional{ItemSpot{container, static_cast<int>(found - list.begin())}};
}

std::optional<ItemSpot> Items::Find(ItemContainer container, std::int32_t id) const {
    return FindIf(container, [id](const equip_data& item) { return item.id == id && !item.empty(); });
}

std::optional<ItemSpot> Items::FindSerial(ItemContainer container, std::uint32_t serial) const {
    return FindIf(container,
                  [serial](const equip_data& item) { return item.serial == serial && !item.empty(); });
}

std::optional<ItemSpot> Items::FindFree(ItemContainer container) const {
    return FindIf(container, &equip_data::empty);
}

std::optional<ItemSpot> Items::FindStack(ItemContainer container, const equip_data& item) const {
    if (!IsStackableItemType(item.type)) return std::nullopt;
    return FindIf(container, [&item](const equip_data& other) {
        return other.serial == item.serial && !other.empty() && IsStackableItemType(other.type);
    });
}

int Items::CountFree(ItemContainer container) const {
    return static_cast<int>(std::ranges::count_if(List(container), &equip_data::empty));
}

// Adds up in 64 bits, as several stacks together can exceed the range of one amount.
std::int64_t Items::CountSerial(ItemContainer container, std::uint32_t serial) const {
    std::int64_t count = 0;
    for (const equip_data& item : List(container))
        if (item.serial == serial) count += item.amount;
    return count;
}

std::optional<ItemSpot> Items::find_item_by_id(std::int32_t id) const {
    if (auto worn = Find(ItemContainer::Worn, id)) return worn;
    for (std::size_t container = 0; container < m_containers.size(); ++container)
        if (IsOwn(container))
            if (auto spot = Find(static_cast<ItemContainer>(container), id)) return spot;
    return std::nullopt;
}

// A full container still fits a counted item if a stack with its serial lies there, because Add
// joins the two.
bool Items::Fits(ItemContainer container, const equip_data& item) const {
    return FindStack(container, item) || FindFree(container);
}

// The joined stack keeps the older id: 3 pieces with id 500 and 4 with id 420 become 7 with id
// 420.
bool Items::Join(ItemSpot spot, const equip_data& item) {
    equip_data* there = Record(spot);
    if (!there || there->empty() || there->serial != item.serial || !IsStackableItemType(there->type) ||
        !IsStackableItemType(item.type))
        return false;
    const std::int32_t id = Older(there->id, item.id);
    // A held stack must follow its new id before Changed runs, or it would no longer be found and
    // would be released.
    if (m_held && m_held->container == spot.container && m_held->id == there->id) m_held->id = id;
    there->id = id;
    there->amount = static_cast<std::int32_t>(std::min<std::int64_t>(
        std::int64_t{there->amount} + item.amount, std::numeric_limits<std::int32_t>::max()));
    Changed();
    return true;
}

// An empty item counts as stored. After false nothing has changed, and the caller still has to
// find a place for the item.
bool Items::Add(ItemContainer container, const equip_data& item) {
    if (item.empty()) return true;
    if (const auto stack = FindStack(container, item)) return Join(*stack, item);
    const auto free = FindFree(container);
    if (!free) return false;
    *Record(*free) = item;
    Changed();
    return true;
}

void Items::GiveBack(const equip_data& item, ItemContainer container) {
    if (Add(container, item)) return;
    // Both lists grow before Changed, so listeners find them in step.
    At(m_containers, ItemContainer::Waiting).push_back(item);
    m_waitFor.push_back(container);
    Changed();
}

void Items::GiveBackAll(ItemContainer from) {
    for (int slot = 0; slot < static_cast<int>(List(from).size()); ++slot) GiveBack(Take({from, slot}));
}

// An item without room doesn't hold up those behind it. With A, B and C waiting and no room for A,
// B goes in, C moves up to B's index and is tested next.
void Items::LetWaitingIn() {
    auto& waiting = At(m_containers, ItemContainer::Waiting);
    for (std::size_t i = 0; i < waiting.size();) {
        const ItemContainer container = m_waitFor[i];
        if (Fits(container, waiting[i])) {
            // The item leaves both lists before GiveBack stores it, so listeners don't see it
            // twice.
            const equip_data item = std::exchange(waiting[i], {});
            waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i));
            m_waitFor.erase(m_waitFor.begin() + static_cast<std::ptrdiff_t>(i));
            GiveBack(item, container);
        } else {
            ++i;
        }
    }
}

// Taking 5 from a stack of 3 gives 3 and clears the slot. Taking 2 from a stack of 5 leaves 3, and
// both parts carry the same id.
equip_data Items::Take(ItemSpot from, int amount) {
    equip_data* item = Record(from);
    if (!item || item->empty() || amount <= 0) return {};
    equip_data taken = *item;
    taken.amount = std::min(amount, item->amount);
    item->amount -= taken.amount;
    if (item->empty()) item->Clear();
    Changed();
    return taken;
}

// Returns what lay there before, or the item itself when the slot doesn't exist. A caller who
// ignores the result may lose an item.
equip_data Items::Put(ItemSpot to, const equip_data& item) {
    equip_data* there = Record(to);
    if (!there) return item;
    equip_data before = std::exchange(*there, item);
    Changed();
    return before;
}

// A held item that ends up in another container is released.
void Items::Swap(ItemSpot a, ItemSpot b) {
    equip_data *first = Record(a), *second = Record(b);
    if (!first || !second) return;
    std::swap(*first, *second);
    Changed();
}

bool Items::Move(ItemSpot from, ItemContainer to, int amount) {
    equip_data moved = (*this)[from];
    moved.amount = std::min(amount, moved.amount);
    // Room is tested before Take, because an item that was taken and then refused by Add would be
    // gone.
    if (moved.amount <= 0 || from.container == to || !Fits(to, moved)) return false;
    return Add(to, Take(from, amount));
}

void Items::consume_inventory_item(int amount, std::uint32_t serial) {
    // Looks only at the first stack with this serial: with stacks of 3 and 4, a request for 5
    // takes nothing.
    if (auto spot = FindSerial(ItemContainer::Inventory, serial); spot && (*this)[*spot].amount >= amount)
        Take(*spot, amount);
}

// Take clears slots without shortening the list, so the indices stay right, and entries of Waiting
// stay in step with m_waitFor.
void Items::RemoveElsewhere(std::int32_t id, ItemSpot but) {
    for (std::size_t container = 0; container < m_containers.size(); ++container)
        for (std::size_t slot = 0; IsOwn(container) && slot < m_containers[container].size(); ++slot) {
            const ItemSpot spot{static_cast<ItemContainer>(container), static_cast<int>(slot)};
            if (m_containers[container][slot].id == id && spot != but) Take(spot);
        }
}

// Empty slots move to the end and never reach `before`; equal items keep their order. Not meant
// for Waiting, as m_waitFor isn't sorted along with it.
void Items::Sort(ItemContainer container,
                 const std::function<bool(const equip_data&, const equip_data&)>& before) {
    auto& list = At(m_containers, container);
    const auto empties = std::stable_partition(list.begin(), list.end(), std::not_fn(&equip_data::empty));
    std::stable_sort(list.begin(), empties, before);
    Changed();
}

void Items::Clear(ItemContainer container) {
    Empty(container);
    Changed();
}

void Items::Clear() {
    for (std::size_t container = 0; container < m_containers.size(); ++container)
        Empty(static_cast<ItemContainer>(container));
    Changed();
}

// Leaves Changed to the callers, so that clearing all containers tells the listeners once. Other
// containers than Waiting keep their number of slots.
void Items::Empty(ItemContainer container) {
    auto& list = At(m_containers, container);
    if (container == ItemContainer::Waiting) {
        list.clear();
        m_waitFor.clear();
    } else {
        std::ranges::fill(list, equip_data{});
    }
}

// Holding an empty slot holds nothing, and an item held before is dropped without OnHeldGone.
void Items::Hold(ItemSpot spot) {
    const equip_data& item = (*this)[spot];
    m_held = item.empty() ? std::nullopt : std::optional{Held{spot.container, item.id}};
}

std::optional<ItemSpot> Items::held() const {
    return m_held ? Find(m_held->container, m_held->id) : std::nullopt;
}

void Items::Release() {
    // Cleared before OnHeldGone, so listeners already see that nothing is held, and a nested call
    // returns at once.
    if (!std::exchange(m_held, std::nullopt)) return;
    OnHeldGone();
}

void Items::Changed() {
    // Comes before OnChange, so its listeners don't meet a held item that is gone.
    if (m_held && !held()) Release();
    OnChange();
}
