/*
 * Finds differences between the client's view of a hero and the server's record, and describes
 * each in a line of text. Things are added up by ware number within a place, while money is
 * compared sum by sum. An empty result means that no difference was found, or that the storage
 * couldn't be compared at the moment. The caller has to choose a quiet moment, because packets
 * still on their way would count as differences.
 */
#pragma once
// Compares what a client shows of its hero's things and money with what the server has written down.

#include "Framework/Client.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

// The order is shared with MoneyOf and MoneyShown: all three are matched by index alone, so a new
// kind of money needs the same position in each.
inline constexpr std::array MoneyNames{"gold", "points", "merit", "spirit", "medals"};
using Sums = std::array<std::int64_t, MoneyNames.size()>;

inline Sums MoneyOf(Character& hero) {
    const Wallet& wallet = hero.Its<Wallet>();
    return {static_cast<std::int64_t>(wallet.gold), static_cast<std::int64_t>(wallet.points), wallet.merit,
            wallet.spirit, wallet.medals};
}
inline Sums MoneyShown(const OwnCharData& own) {
    return {static_cast<std::int64_t>(own.gold), static_cast<std::int64_t>(own.points), own.merit,
            own.fighting_spirit, own.medal_points};
}

// A place where things lie, as both sides call it.
struct ComparedPlace {
    const char* name;
    // The two sides divide a place differently, so each has its own list, and amounts are added up
    // over the whole list before they are compared.
    std::vector<ItemContainer> shown;
    std::vector<int> written;
};

// One line for each difference.
inline std::vector<std::string> Compare(const Items& shown, const Belongings& written,
                                        const ComparedPlace& place) {
    struct Amounts {
        int shown = 0, written = 0;
    };
    // Only the total for each ware counts, not how it is stacked: 3 and 2 pieces on the client
    // equal 5 on the server. A ware that just one side knows keeps 0 for the other and is reported
    // too.
    std::map<std::uint32_t, Amounts> wares;
    for (const ItemContainer container : place.shown)
        for (const equip_data& item : shown[container])
            if (!item.empty()) wares[item.serial].shown += item.amount;
    for (const Holding& what : written.all())
        if (std::ranges::count(place.written, what.place) > 0)
            wares[what.ware->number].written += what.amount;
    std::vector<std::string> wrong;
    for (const auto& [ware, amounts] : wares)
        if (amounts.shown != amounts.written)
            wrong.push_back(Sprintf("%s: the client shows %d of ware %d, the server has %d", place.name,
                                    amounts.shown, ware, amounts.written));
    return wrong;
}

// While the storage is open. It is empty on the client when it is closed.
inline std::vector<std::string> CompareStorage(const Client& client, const Belongings& written) {
    const Storage& storage = client.contents.storage;
    // Before the content has arrived, an empty storage on the client would look like a loss of
    // everything.
    if (!storage.isOpen() || storage.waits()) return {};
    // The server keeps the storages apart, while the client shows the open one in a single place.
    // The mode, and for the ordinary storage whether it is the paid one, tells which record
    // belongs to it.
    const auto place = [&] {
        switch (storage.kind().mode) {
        case StorageMode::Manor:
            return Holding::Storeroom;
        case StorageMode::Belonging:
        case StorageMode::ByTalisman:
            return Holding::OwnStorage;
        default:
            return storage.paying() ? Holding::PaidStorage : Holding::Storage;
        }
    };
    return Compare(client.world.items, written, {"storage", {storage.place()}, {place()}});
}

// When no window borrows anything.
inline std::vector<std::string> CompareAll(const Client& client, const Belongings& written, Character& hero) {
    using enum ItemContainer;
    // Things that are being offered or sold leave the inventory on one side before or after the
    // other. Counting these places as one bag keeps such a move from looking like a difference.
    static const ComparedPlace places[] = {{"bag",
                                            {Inventory, Waiting, TradeOffer, Materials},
                                            {Holding::Inventory, Holding::Offered, Holding::OnStall}},
                                           {"worn", {Worn, Accessories}, {Holding::Worn}},
                                           {"first bag", {Bag1}, {Holding::FirstBag}},
                                           {"second bag", {Bag2}, {Holding::FirstBag + 1}},
                                           {"third bag", {Bag3}, {Holding::FirstBag + 2}}};
    std::vector<std::string> wrong;
    for (const ComparedPlace& place : places)
        for (auto& line : Compare(client.world.items, written, place)) wrong.push_back(std::move(line));
    // Both arrays have the length of MoneyNames, so one index serves the two sums and the name.
    const Sums shownMoney = MoneyShown(client.world.own), money = MoneyOf(hero);
    for (std::size_t i = 0; i < money.size(); ++i)
        if (shownMoney[i] != money[i])
            wrong.push_back(Sprintf("%s: the client shows %d, the server has %d", MoneyNames[i],
                                    shownMoney[i], money[i]));
    return wrong;
}
