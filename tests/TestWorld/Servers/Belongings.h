#pragma once
// The items of a hero, as the server knows them. The client moves items itself and reports it,
// and these books follow. When something is impossible, the server sends the affected items
// again.
//
//     Belongings books{numbers};
//     books.Give({.ware = &FindWare(31001), .amount = 30});
//     books.Hear(in, now, [&](const PacketWriter& packet) { player.Send(packet); });

#include "Network/PacketReader.h"
#include "Network/PacketWriter.h"
#include "Support/Clock.h"
#include "TestWorld/Servers/Wares.h"

#include <array>
#include <functional>
#include <map>
#include <vector>

constexpr int MostWeight = 1'500; // that a hero can carry

struct ItemNumbers {
    std::uint32_t next = 100'001;
};

struct Holding {
    // As in packets.
    enum Place { Inventory = 0, Worn = 1, Viewed = 2, FirstBag = 11 };
    // Places that only the server knows: both tabs of the storage, the storage for bound items, the storeroom
    // of the guild's house, an offer in a trade, and the stall.
    enum Stored { Storage = 101, PaidStorage, OwnStorage, Storeroom, Offered, OnStall };

    const Ware* ware = nullptr;
    std::uint32_t id = 0; // 0: it gets a new one; the parts of a stack share theirs
    int amount = 1;
    int place = Inventory;
    int endurance = 4;
    std::uint64_t price = 0; // on a stall

    int flags() const; // what the hero may do with the item
    PacketWriter Record() const;
    PacketWriter Offer(int main, int sub, std::uint64_t price) const; // as a line in a list of goods
};

class Belongings {
public:
    using Tell = std::function<void(const PacketWriter&)>;

    explicit Belongings(ItemNumbers& numbers) : m_numbers{numbers} {}

    const std::vector<Holding>& all() const { return m_all; }
    const Holding* Find(std::uint32_t id) const;
    int Weight() const; // of what the hero carries, also of what he offers to others
    PacketWriter WeightNews() const;
    int Room() const { return 60 - Count(Holding::Inventory); }
    bool IsFull() const { return Room() <= 0; }
    bool HasRoomFor(const std::vector<Holding>& goods) const; // all of them; a stack joins its like

    // Returns the record to send. If its parts are missing, it has kept its id.
    Holding Give(Holding what);
    // Nothing when there aren't that many in this place.
    std::optional<Holding> Take(std::uint32_t id, int place, int amount);
    std::vector<Holding> TakeAll(int place);
    // Null when it isn't there. The client may still use the id that the stack had before it was joined.
    Holding* FindIn(int place, std::uint32_t id) { return At(id, place); }
    Holding* FindLike(int place, const Holding& what); // the same item, or the stack to which it belongs
    bool Shift(std::uint32_t id, int amount, int from, int to);
    void GiveBackAll(int from); // to the inventory, even when that is full

    // Handles packets for putting on, taking off, and moving between bags. False when the packet is about
    // something else.
    bool Hear(PacketReader in, Milliseconds now, const Tell& tell);
    // Putting into a storage or taking out. Unlike other moves, this has an answer.
    struct Storing {
        std::uint32_t id;
        int amount, from, to;
    };
    void Store(const Storing& what, Milliseconds now, const Tell& tell);
    void TellStored(int place, const Tell& tell); // sends the whole content
    void PutRight(std::uint32_t id, Milliseconds now, const Tell& tell);
    void TellSpent(const Holding& spent, Milliseconds now, const Tell& tell); // after it was taken
    // After a correction the client may still send packets about the old state, which have to be doubted.
    bool IsDisputed(const Ware& ware, Milliseconds now) const;

    std::array<bool, 3> bagLasts{true, false, false};
    std::array<int, 4> storageSizes{40, 20, 10, 30};
    int level = 1; // of the hero, who can't wear items for higher levels

private:
    Holding* At(std::uint32_t id, int place);
    int Count(int place) const;
    bool Wear(std::uint32_t id, int command);
    bool TakeOff(std::uint32_t id, int command);
    Holding& Join(const Holding& what);
    int SizeOf(int place) const;
    void Doubt(const Ware* ware, bool right, std::uint32_t id, Milliseconds now, const Tell& tell);

    ItemNumbers& m_numbers;
    int m_shown = Holding::Storage; // the storage that was opened last
    std::vector<Holding> m_all;
    std::map<std::uint32_t, const Ware*> m_joined; // ids that no longer exist because stacks were joined
    // Items that the hero has no longer, by id. His client may not know yet, and still put them on.
    std::map<std::uint32_t, const Ware*> m_gone;
    // When each kind of item was corrected. Packets from before may still be on their way.
    std::map<const Ware*, Milliseconds> m_disputed;
};
