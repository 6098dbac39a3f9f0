#include "World/Items/Items.h"

#include <algorithm>
#include <utility>

namespace {

constexpr std::pair<ItemPlace, int> Sizes[] = {
    {ItemPlace::Inventory, 60}, {ItemPlace::Worn, 16},           {ItemPlace::Accessories, 10},
    {ItemPlace::Bag1, 10},      {ItemPlace::Bag2, 10},           {ItemPlace::Bag3, 10},
    {ItemPlace::Storage, 100},  {ItemPlace::SecondStorage, 100}, {ItemPlace::TradeOffer, 10},
    {ItemPlace::Materials, 9},  {ItemPlace::Viewed, 16},         {ItemPlace::PartnerOffer, 10},
    {ItemPlace::Letter, 5},
};

constexpr std::size_t Index(ItemPlace place) { return static_cast<std::size_t>(place); }
constexpr bool IsOwn(std::size_t place) {
    return place < Index(ItemPlace::Viewed) || place >= Index(ItemPlace::Count);
}

// Numbers of items grow: of two, the one that was there first.
std::int32_t Older(std::int32_t a, std::int32_t b) {
    return static_cast<std::uint32_t>(a) < static_cast<std::uint32_t>(b) ? a : b;
}

} // namespace

Items::Items() : m_places(Index(ItemPlace::Count)) {
    for (auto [place, slots] : Sizes) m_places[Index(place)].resize(static_cast<std::size_t>(slots));
}

ItemPlace Items::Lend(int slots) {
    m_places.emplace_back(static_cast<std::size_t>(slots));
    return static_cast<ItemPlace>(m_places.size() - 1);
}

const std::vector<equip_data>& Items::List(ItemPlace place) const { return m_places.at(Index(place)); }

const equip_data& Items::operator[](ItemSpot spot) const {
    static const equip_data nothing;
    const auto& list = List(spot.place);
    const auto slot = static_cast<std::size_t>(spot.slot);
    return slot < list.size() ? list[slot] : nothing;
}

equip_data* Items::Record(ItemSpot spot) {
    auto& list = m_places.at(Index(spot.place));
    const auto slot = static_cast<std::size_t>(spot.slot);
    return slot < list.size() ? &list[slot] : nullptr;
}

template <typename Match>
std::optional<ItemSpot> Items::FindIf(ItemPlace place, Match match) const {
    const auto& list = List(place);
    const auto found = std::ranges::find_if(list, match);
    return found == list.end() ? std::nullopt
                               : std::optional{ItemSpot{place, static_cast<int>(found - list.begin())}};
}

std::optional<ItemSpot> Items::Find(ItemPlace place, std::int32_t id) const {
    return FindIf(place, [id](const equip_data& item) { return item.id == id && !item.empty(); });
}

std::optional<ItemSpot> Items::FindSerial(ItemPlace place, std::uint32_t serial) const {
    return FindIf(place, [serial](const equip_data& item) { return item.serial == serial && !item.empty(); });
}

std::optional<ItemSpot> Items::FindFree(ItemPlace place) const { return FindIf(place, &equip_data::empty); }

std::optional<ItemSpot> Items::FindStack(ItemPlace place, const equip_data& item) const {
    if (!IsStackableItemType(item.type)) return std::nullopt;
    return FindIf(place, [&item](const equip_data& other) {
        return other.serial == item.serial && !other.empty() && IsStackableItemType(other.type);
    });
}

int Items::CountFree(ItemPlace place) const {
    return static_cast<int>(std::ranges::count_if(List(place), &equip_data::empty));
}

std::int64_t Items::CountSerial(ItemPlace place, std::uint32_t serial) const {
    std::int64_t count = 0;
    for (const equip_data& item : List(place))
        if (item.serial == serial) count += item.amount;
    return count;
}

std::optional<ItemSpot> Items::find_item_by_id(std::int32_t id) const {
    if (auto worn = Find(ItemPlace::Worn, id)) return worn;
    for (std::size_t place = 0; place < m_places.size(); ++place)
        if (IsOwn(place))
            if (auto spot = Find(static_cast<ItemPlace>(place), id)) return spot;
    return std::nullopt;
}

bool Items::Fits(ItemPlace place, const equip_data& item) const {
    return FindStack(place, item) || FindFree(place);
}

bool Items::Join(ItemSpot spot, const equip_data& item) {
    equip_data* there = Record(spot);
    if (!there || there->empty() || there->serial != item.serial || !IsStackableItemType(there->type) ||
        !IsStackableItemType(item.type))
        return false;
    const std::int32_t id = Older(there->id, item.id);
    if (m_held && m_held->place == spot.place && m_held->id == there->id) m_held->id = id;
    there->id = id;
    there->amount = static_cast<std::int32_t>(std::min<std::int64_t>(
        std::int64_t{there->amount} + item.amount, std::numeric_limits<std::int32_t>::max()));
    Changed();
    return true;
}

bool Items::Add(ItemPlace place, const equip_data& item) {
    if (item.empty()) return true;
    if (const auto stack = FindStack(place, item)) return Join(*stack, item);
    const auto free = FindFree(place);
    if (!free) return false;
    *Record(*free) = item;
    Changed();
    return true;
}

void Items::GiveBack(const equip_data& item, ItemPlace place) {
    if (Add(place, item)) return;
    m_places[Index(ItemPlace::Waiting)].push_back(item);
    m_waitFor.push_back(place);
    Changed();
}

void Items::GiveBackAll(ItemPlace from) {
    for (int slot = 0; slot < static_cast<int>(List(from).size()); ++slot) GiveBack(Take({from, slot}));
}

void Items::LetWaitingIn() {
    auto& waiting = m_places[Index(ItemPlace::Waiting)];
    for (std::size_t i = 0; i < waiting.size();) {
        const ItemPlace place = m_waitFor[i];
        if (Fits(place, waiting[i])) {
            const equip_data item = std::exchange(waiting[i], {});
            waiting.erase(waiting.begin() + static_cast<std::ptrdiff_t>(i));
            m_waitFor.erase(m_waitFor.begin() + static_cast<std::ptrdiff_t>(i));
            GiveBack(item, place);
        } else {
            ++i;
        }
    }
}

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

equip_data Items::Put(ItemSpot to, const equip_data& item) {
    equip_data* there = Record(to);
    if (!there) return item;
    equip_data before = std::exchange(*there, item);
    Changed();
    return before;
}

void Items::Swap(ItemSpot a, ItemSpot b) {
    equip_data *first = Record(a), *second = Record(b);
    if (!first || !second) return;
    std::swap(*first, *second);
    Changed();
}

bool Items::Move(ItemSpot from, ItemPlace to, int amount) {
    equip_data moved = (*this)[from];
    moved.amount = std::min(amount, moved.amount);
    if (moved.amount <= 0 || from.place == to || !Fits(to, moved)) return false;
    return Add(to, Take(from, amount));
}

void Items::consume_inventory_item(int amount, std::uint32_t serial) {
    if (auto spot = FindSerial(ItemPlace::Inventory, serial); spot && (*this)[*spot].amount >= amount)
        Take(*spot, amount);
}

void Items::RemoveElsewhere(std::int32_t id, ItemSpot but) {
    for (std::size_t place = 0; place < m_places.size(); ++place)
        for (std::size_t slot = 0; IsOwn(place) && slot < m_places[place].size(); ++slot) {
            const ItemSpot spot{static_cast<ItemPlace>(place), static_cast<int>(slot)};
            if (m_places[place][slot].id == id && spot != but) Take(spot);
        }
}

void Items::Sort(ItemPlace place, const std::function<bool(const equip_data&, const equip_data&)>& before) {
    auto& list = m_places.at(Index(place));
    const auto empties = std::stable_partition(list.begin(), list.end(), std::not_fn(&equip_data::empty));
    std::stable_sort(list.begin(), empties, before);
    Changed();
}

void Items::Clear(ItemPlace place) {
    Empty(place);
    Changed();
}

void Items::Clear() {
    for (std::size_t place = 0; place < m_places.size(); ++place) Empty(static_cast<ItemPlace>(place));
    Changed();
}

void Items::Empty(ItemPlace place) {
    auto& list = m_places.at(Index(place));
    if (place == ItemPlace::Waiting) {
        list.clear();
        m_waitFor.clear();
    } else {
        std::ranges::fill(list, equip_data{});
    }
}

void Items::Hold(ItemSpot spot) {
    const equip_data& item = (*this)[spot];
    m_held = item.empty() ? std::nullopt : std::optional{Held{spot.place, item.id}};
}

std::optional<ItemSpot> Items::held() const {
    return m_held ? Find(m_held->place, m_held->id) : std::nullopt;
}

void Items::Release() {
    if (!std::exchange(m_held, std::nullopt)) return;
    OnHeldGone();
}

void Items::Changed() {
    if (m_held && !held()) Release();
    OnChange();
}
