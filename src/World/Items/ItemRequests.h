#pragma once
// What the client tells the server of the hero's items. It tells once the client's own tables have changed,
// or are about to: nobody waits for an answer, and the server speaks up when it disagrees.
//
//     requests.SendCharItemByType(items[spot], Wears::On);
//     requests.SendCharItemSub21(item.id, cell, 5); // five of them lie on the ground now

#include "Network/CFenNetMngr.h"
#include "Support/Awaited.h"
#include "World/World.h"

enum class Wears { Off, On };

class ItemRequests {
public:
    ItemRequests(World& world, CFenNetMngr& net);

    void SendCharItemByType(const equip_data& item, Wears wears);
    void SendCharItemPickUp(const equip_data& item, Cell hero);
    void SendCharItemSub21(std::int32_t id, Cell at, int amount); // he drops it

    // What he wears ready to hand. Of one potion he can't drink two within ten seconds.
    void SendCharUseFood(const equip_data& food);
    void SendCharItemSub31(const equip_data& item);
    std::uint32_t lastUsed = 0; // the thing that the player has used last, by its serial
    // By itself, when he needs it: never while he may be eating already.
    void SendItemAutoFood(const equip_data& food);

    void SendCharItemInvToTimedBag(std::int32_t id, int amount, int bag);
    void SendCharItemTimedBagToInv(std::int32_t id, int amount, int bag);
    void SendCharItemTimedBagToBag(std::int32_t id, int amount, int from, int to);

    // When he eats and drinks by himself, in percent.
    enum class Gauge { Hit = 1, Mana = 2 };
    void SendAutoHpmp(Gauge gauge, int rate);

    // What can be read about an item. `where` tells in which window it lies; 0 is the hero's own.
    void SendItemDataViewEx(int where, std::int32_t id);
    void SendItemDataViewExTarget(std::uint32_t character, std::int32_t id); // worn by somebody else
    void SendItemDataViewExSoldier(int where, std::int32_t id);

    // A single thing that the client shows already: the server's record of it, which is on its way, changes it
    // where it lies by then.
    void Await(std::int32_t id);
    bool WasAwaited(std::int32_t id); // only once

private:
    using Sent = std::optional<Milliseconds>;
    bool IsTooSoon(Sent& last, const equip_data& item) const;
    Awaited<>& Eating(Meal meal) { return m_eating[meal == Meal::Hit ? 0 : 1]; }

    World& m_world;
    CFenNetMngr& m_net;
    Sent m_food, m_quickItem;
    Awaited<std::int32_t> m_records; // of things, by their id
    std::array<Awaited<>, 2> m_eating{Awaited<>{2000}, Awaited<>{2000}};
    std::vector<Hook> m_hooks;
};
