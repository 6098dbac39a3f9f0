#pragma once
// Where everything lies that the hero owns, and what he is shown of others.
//
//     if (auto spot = items.find_item_by_id(id)) Draw(items[*spot]); // wherever it lies
//     items.Move(*spot, ItemContainer::Bag1, 5);                         // five of them; false without room
//     items.GiveBack(items.Take({ItemContainer::TradeOffer, 3}));        // into the inventory, sooner or later
//     m_hook = items.OnChange.Add([this] { CountWeight(); });
//
// Packets and sorting change places at any time. Remember an item by its place and its `id`, and look it up
// again: never keep a reference or a slot. A counted item's parts share one `id`; any other has its own.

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
    const equip_data& operator[](ItemSpot spot) const; // an empty one where there is no such slot

    // The first that is there, from the first slot on.
    std::optional<ItemSpot> Find(ItemContainer container, std::int32_t id) const;
    std::optional<ItemSpot> FindSerial(ItemContainer container, std::uint32_t serial) const;
    std::optional<ItemSpot> FindFree(ItemContainer container) const;
    int CountFree(ItemContainer container) const;
    std::int64_t CountSerial(ItemContainer container, std::uint32_t serial) const;
    // Among all that is the hero's: what he wears first, then his inventory, accessories, bags and the rest.
    std::optional<ItemSpot> find_item_by_id(std::int32_t id) const;

    // Whether Add would find room.
    bool Fits(ItemContainer container, const equip_data& item) const;
    // A counted item joins its serial, any other takes the first free slot. False without room: then nothing
    // has changed.
    bool Add(ItemContainer container, const equip_data& item);
    // More of the same for a counted item that lies there already.
    bool Join(ItemSpot spot, const equip_data& item);
    // The way back into the inventory, or into a bag. What finds no room there waits until there is some.
    void GiveBack(const equip_data& item, ItemContainer container = ItemContainer::Inventory);
    void GiveBackAll(ItemContainer from);

    // Takes so many, or as many as there are.
    equip_data Take(ItemSpot from, int amount = All);
    // What lay there before comes back.
    [[nodiscard]] equip_data Put(ItemSpot to, const equip_data& item);
    void Swap(ItemSpot a, ItemSpot b);
    bool Move(ItemSpot from, ItemContainer to,
              int amount = All); // false without room: then nothing has changed
    // So many are used up; a stack that has fewer stays as it is.
    void consume_inventory_item(int amount, std::uint32_t serial);

    // Anything else that happens to an item where it lies.
    template <typename Change>
    void Edit(ItemSpot spot, Change change) {
        if (equip_data* item = Record(spot)) {
            change(*item);
            if (item->amount <= 0) item->Clear();
            Changed();
        }
    }
    // A single item lies in one slot.
    void RemoveElsewhere(std::int32_t id, ItemSpot but);
    // Empty slots come last. What is equal keeps its order.
    void Sort(ItemContainer container,
              const std::function<bool(const equip_data&, const equip_data&)>& before);
    void Clear(ItemContainer container);
    void Clear();

    // A place of a feature's own, for what its window borrows from the hero. It is found there like
    // everywhere else, and packets change it there.
    ItemContainer Lend(int slots);

    // What the player carries or is asked about. It stays where it lies until he lets go.
    void Hold(ItemSpot spot);
    void LetGo() { m_held.reset(); }
    void Release();                       // the game takes it from his hand
    std::optional<ItemSpot> held() const; // where it lies now

    Event<void()> OnChange;               // anywhere
    Event<void(std::int32_t id)> OnSpent; // as the server says
    Event<void()> OnHeldGone;             // what he holds isn't there any more; he holds nothing now

    void LetWaitingIn(); // with each frame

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
    std::vector<ItemContainer> m_waitFor; // what waits, for room there
    std::optional<Held> m_held;
};
