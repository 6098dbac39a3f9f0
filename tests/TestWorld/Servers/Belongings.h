#pragma once
// The server's books of what one hero has. His client moves things by itself and tells; the books follow. The
// server only speaks up when something can't be: then it takes those things from the client and gives them
// anew.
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

struct ItemNumbers {
    std::uint32_t next = 100'001;
};

struct Holding {
    // As the client is told.
    enum Place { Inventory = 0, Worn = 1, Viewed = 2, FirstBag = 11 };
    // As the server alone knows: the two tabs of his storage, and the one that he shares with nobody else;
    // and the storeroom of his guild's house; what he has laid before a partner, or on his stall.
    enum Stored { Storage = 101, PaidStorage, OwnStorage, Storeroom, Offered, OnStall };

    const Ware* ware = nullptr;
    std::uint32_t id = 0; // 0: it gets a new one. Parts of a stack share theirs
    int amount = 1;
    int place = Inventory;
    int endurance = 4;
    std::uint64_t price = 0; // on a stall

    int flags() const; // what may happen to it
    PacketWriter Record() const;
    PacketWriter Offer(int main, int sub, std::uint64_t price) const; // in a list of goods
};

class Belongings {
public:
    using Tell = std::function<void(const PacketWriter&)>;

    explicit Belongings(ItemNumbers& numbers) : m_numbers{numbers} {}

    const std::vector<Holding>& all() const { return m_all; }
    const Holding* Find(std::uint32_t id) const;
    int Weight() const;
    int Room() const { return 60 - Count(Holding::Inventory); }
    bool IsFull() const { return Room() <= 0; }

    // Returns what the client is to hear of it: without parts of it, it has kept its number.
    Holding Give(Holding what);
    // Nothing when there aren't as many in that place.
    std::optional<Holding> Take(std::uint32_t id, int place, int amount);
    std::vector<Holding> TakeAll(int place);
    // Nothing when it isn't there. The client may call a stack by a number that it has lost since.
    Holding* FindIn(int place, std::uint32_t id) { return At(id, place); }
    Holding* FindLike(int place, const Holding& what); // the same, or the stack that it lies on
    bool Shift(std::uint32_t id, int amount, int from, int to);
    void GiveBackAll(int from); // into the inventory, however full it is

    // Puts on, takes off, and moves between the bags. False when the packet is about something else.
    bool Hear(PacketReader in, Milliseconds now, const Tell& tell);
    // Into a storage or out of it. Unlike the others this has an answer.
    struct Storing {
        std::uint32_t id;
        int amount, from, to;
    };
    void Store(const Storing& what, Milliseconds now, const Tell& tell);
    void TellStored(int place, const Tell& tell); // all that lies there
    void PutRight(std::uint32_t id, Milliseconds now, const Tell& tell);
    // The client may not have heard yet how it was put right, so what it says of such a thing has to be doubted.
    bool IsDisputed(const Ware& ware, Milliseconds now) const;

    std::array<bool, 3> bagLasts{true, false, false};
    std::array<int, 4> storageSizes{40, 20, 10, 30};
    int level = 1; // of the hero; he can't wear what is for higher ones

private:
    Holding* At(std::uint32_t id, int place);
    int Count(int place) const;
    bool Wear(std::uint32_t id, int command);
    bool TakeOff(std::uint32_t id, int command);
    Holding& Join(const Holding& what);
    int SizeOf(int place) const;
    void Doubt(const Ware* ware, bool right, std::uint32_t id, Milliseconds now, const Tell& tell);

    ItemNumbers& m_numbers;
    int m_shown = Holding::Storage; // the storage that he has looked into last
    std::vector<Holding> m_all;
    std::map<std::uint32_t, const Ware*> m_joined; // numbers that were lost when stacks met
    // What the client did before it was put right may still be on its way.
    std::map<const Ware*, Milliseconds> m_disputed;
};
