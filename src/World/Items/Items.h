#pragma once
// All items that the hero owns, and those of others that the player is shown.
//
//     if (auto spot = items.find_item_by_id(id)) Draw(items[*spot]); // in whichever container it lies
//     items.Move(*spot, ItemContainer::Bag1, 5);                         // moves five; false without room
//     items.GiveBack(items.Take({ItemContainer::TradeOffer, 3}));        // to the inventory; waits if full
//     m_hook = items.OnChange.Add([this] { CountWeight(); });
//
// Packets and sorting can move items at any time. So remember an item's container and `id`, and look it up
// again: never keep a reference or a slot. The parts of a stack share one `id`; any other item has its own.

#include "Places/Event.h"
#include "World/Items/ItemTypes.h"
#include "World/Items/equip_data.h"

#include <limits>
#include <span>

class Items {
public:
    static constexpr int All = std::numeric_limits<int>::max();

    Items();
    Items(const Items&) = delete;

    std::span<const equip_data> operator[](ItemContainer container) const { return List(container); }
    const equip_data& operator[](ItemSpot spot) const; // an empty item when there is no such slot

    // The first match, in the order of slots.
    std::optional<ItemSpot> Find(ItemContainer container, std::int32_t id) const;
    std::optional<ItemSpot> FindSerial(ItemContainer container, std::uint32_t serial) const;
    std::optional<ItemSpot> FindFree(ItemContainer container) const;
    int CountFree(ItemContainer container) const;
    std::int64_t CountSerial(ItemContainer container, std::uint32_t serial) const;
    // Searches all that the hero owns: first worn items, then the inventory, accessories, bags and the rest.
    std::optional<ItemSpot> find_item_by_id(std::int32_t id) const;

    // Whether Add would succeed.
    bool Fits(ItemContainer container, const equip_data& item) const;
    // A stackable item joins those with the same serial number; any other takes the first free slot. False
    // when there is no room; then nothing has changed.
    bool Add(ItemContainer container, const equip_data& item);
    // Adds to a stack of the same item.
    bool Join(ItemSpot spot, const equip_data& item);
    // Returns an item to the inventory or a bag. Without room it waits until there is some.
    void GiveBack(const equip_data& item, ItemContainer container = ItemContainer::Inventory);
    void GiveBackAll(ItemContainer from);

    // Takes out the given amount, or less when there isn't as much.
    equip_data Take(ItemSpot from, int amount = All);
    // Returns the item that was there before.
    [[nodiscard]] equip_data Put(ItemSpot to, const equip_data& item);
    void Swap(ItemSpot a, ItemSpot b);
    // False when there is no room; then nothing has changed.
    bool Move(ItemSpot from, ItemContainer to, int amount = All);
    // Uses up some of a stack. A stack with fewer items isn't changed.
    void consume_inventory_item(int amount, std::uint32_t serial);

    // Changes an item without moving it.
    template <typename Change>
    void Edit(ItemSpot spot, Change change) {
        if (equip_data* item = Record(spot)) {
            change(*item);
            if (item->amount <= 0) item->Clear();
            Changed();
        }
    }
    // Removes other copies of a single item, which can only be in one slot.
    void RemoveElsewhere(std::int32_t id, ItemSpot but);
    // Empty slots come last. Equal items keep their order.
    void Sort(ItemContainer container,
              const std::function<bool(const equip_data&, const equip_data&)>& before);
    void Clear(ItemContainer container);
    void Clear();

    // Creates a container for a feature's window, into which items of the hero can be put for a while.
    // Searches and packets find them there as in any other container.
    ItemContainer Lend(int slots);

    // The item that the player carries with the mouse or is asked about. It stays in its slot meanwhile.
    void Hold(ItemSpot spot);
    void LetGo() { m_held.reset(); }
    void Release();                       // ends it, whatever the player is doing
    std::optional<ItemSpot> held() const; // where the item is now

    Event<void()> OnChange;               // in any container
    Event<void(std::int32_t id)> OnSpent; // the server says that an item was used up
    Event<void()> OnHeldGone;             // the held item is gone, and nothing is held any more

    void LetWaitingIn(); // call it once a frame: items that wait for room come in

private:
    struct Held {
        ItemContainer container;
        std::int32_t id;
    };

    const std::vector<equip_data>& List(ItemContainer container) const;
    equip_data* Record(ItemSpot spot);
    std::optional<ItemSpot> FindStack(ItemContainer container, const equip_data& item) const;
    template <typename Match>
    std::optional<ItemSpot> FindIf(ItemContainer container, Match match) const;
    void Empty(ItemContainer container);
    void Changed();

    std::vector<std::vector<equip_data>> m_containers;
    std::vector<ItemContainer> m_waitFor; // the container for which each waiting item waits
    std::optional<Held> m_held;
};
