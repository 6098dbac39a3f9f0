#pragma once
// Tells the server what the hero does with items. The client changes its own tables at the same time and
// doesn't wait for an answer; the server sends a correction when it disagrees.
//
//     requests.SendCharItemByType(items[spot], Wears::On);
//     requests.SendCharItemSub21(item.id, cell, 5); // drops five of them

#include "Network/CFenNetMngr.h"
#include "Support/Awaited.h"
#include "World/World.h"

enum class Wears { Off, On };

class ItemRequests {
public:
    ItemRequests(World& world, CFenNetMngr& net);

    void SendCharItemByType(const equip_data& item, Wears wears);
    void SendCharItemPickUp(const equip_data& item, Cell hero);
    void SendCharItemSub21(std::int32_t id, Cell at, int amount); // drops an item

    // Uses an item that is worn ready for use. One strong potion can only be used ten seconds after the last item.
    void SendCharUseFood(const equip_data& food);
    void SendCharItemSub31(const equip_data& item);
    std::uint32_t lastUsed = 0; // serial number of the item that the player has used last
    // Eats automatically when the hero needs it, but not while an earlier request is open.
    void SendItemAutoFood(const equip_data& food);

    void SendCharItemInvToTimedBag(std::int32_t id, int amount, int bag);
    void SendCharItemTimedBagToInv(std::int32_t id, int amount, int bag);
    void SendCharItemTimedBagToBag(std::int32_t id, int amount, int from, int to);

    // Below which percentage the hero eats or drinks automatically.
    void SendAutoHpmp(Meal meal, int rate);

    // Asks for an item's description. `where` is the window in which it lies; 0: among the hero's own items.
    void SendItemDataViewEx(int where, std::int32_t id);
    void SendItemDataViewExTarget(std::uint32_t character, std::int32_t id); // worn by another player
    void SendItemDataViewExSoldier(int where, std::int32_t id);              // nothing in the game uses it

    // The client already shows this single item, and the server's record of it is on its way. That record
    // then updates the item, wherever it lies by then.
    void Await(std::int32_t id);
    bool TakeAwaited(std::int32_t id); // true only once

private:
    using Sent = std::optional<Milliseconds>;
    bool RefuseHaste(Sent& last, const equip_data& item) const;
    Awaited<>& Eating(Meal meal) { return m_eating[meal == Meal::Hit ? 0 : 1]; }

    World& m_world;
    CFenNetMngr& m_net;
    Sent m_food, m_quickItem;
    Awaited<std::int32_t> m_records{13'000}; // ids of items; a late record is still about the same item
    std::array<Awaited<>, 2> m_eating{Awaited<>{2000}, Awaited<>{2000}};
    std::vector<Hook> m_hooks;
};
