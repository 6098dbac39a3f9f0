/*
 * Keeps market stalls: an owner puts goods out and opens for sale, and visitors look and buy. A
 * merchant's state goes from Away to SettingUp in Begin, to Selling when Hear gets Open, and back
 * to Away in End. Goods on a stall stay in the owner's books under another place, so a sale takes
 * them from there. A visit is a pair of links, visits on the guest and visitors on the host, which
 * Visit sets and LeaveStall removes together.
 */
#include "TestWorld/Servers/Stalls.h"

#include <algorithm>

namespace {

// Names without a number count on from the one before, so Move is 2, MayOpen is 5 and GoneOut is
// 38. A new name in the middle would shift the packet numbers after it.
enum Sub {
    Made = 1,
    Move,
    AskToOpen = 4,
    MayOpen,
    Open,
    Opened,
    Title,
    Deleted,
    TitleGone,
    Joined = 31,
    List,
    Item,
    ListEnd,
    Buy,
    Bought,
    Out,
    GoneOut
};

using Is = Merchant::Is;

PacketWriter Record(Holding what, int amount) {
    what.amount = amount;
    return what.Offer(23, Item, what.price);
}

void TellStock(Merchant& of, const Holding& what, int amount) {
    of.tell(Record(what, amount));
    for (Merchant* visitor : of.visitors) visitor->tell(Record(what, amount));
}

void MoveGoods(Merchant& who, PacketReader in) {
    constexpr int mayBeGivenAway = 0x08;
    const auto id = in.u32();
    const auto price = in.u64();
    const int amount = in.i32();
    const bool back = in.u8() != 0;
    int from = Holding::Inventory, to = Holding::OnStall;
    if (back) std::swap(from, to);
    const Holding* there = who.books.FindIn(from, id);
    if (who.state != Is::SettingUp || !there || !(there->flags() & mayBeGivenAway)) return;
    // Shift changes the books, so a copy is kept to find the goods afterwards and to describe them
    // when none are left.
    const Holding moved = *there;
    if (!who.books.Shift(id, amount, from, to)) return;
    Holding* left = who.books.FindLike(Holding::OnStall, moved);
    // The price belongs to the whole pile: adding 2 pieces at 70 to 3 at 50 offers all 5 at 70.
    // Taking goods back leaves the price alone.
    if (left && !back) left->price = price;
    TellStock(who, left ? *left : moved, left ? left->amount : 0);
}

void Sell(Merchant& buyer, PacketReader in) {
    Merchant* seller = buyer.visits;
    const auto id = in.skip(4).u32();
    const int amount = in.i32();
    Holding* there = seller ? seller->books.FindIn(Holding::OnStall, id) : nullptr;
    if (!there || amount <= 0) return;
    // Take changes the pile, but the price and the old amount are still needed for the last
    // message.
    const Holding offered = *there;
    const std::uint64_t price = offered.price * static_cast<std::uint64_t>(amount);
    if (amount > offered.amount || price > buyer.gold || !buyer.books.HasRoomFor({offered})) return;
    Holding sold = *seller->books.Take(id, Holding::OnStall, amount);
    buyer.gold -= price;
    seller->gold += price;
    sold.place = Holding::Inventory;
    if (seller->books.Find(sold.id)) sold.id = 0; // the part that stays keeps the id
    buyer.tell({23, Bought});
    buyer.tell(buyer.books.Give(sold).Record());
    for (Merchant* side : {&buyer, seller}) {
        side->tell(PacketWriter{141, 0}.u64(side->gold));
        side->tell(side->books.WeightNews());
    }
    // After 4 of 10 are sold everybody at the stall hears 6; after all 10 it is 0.
    TellStock(*seller, offered, offered.amount - amount);
}

void LeaveStall(Merchant& who) {
    if (!who.visits) return;
    std::erase(who.visits->visitors, &who);
    who.visits = nullptr;
    who.tell({23, GoneOut});
}

} // namespace

void Stalls::Begin(Merchant& who) {
    if (who.state != Is::Away || who.visits) return;
    who.state = Is::SettingUp;
    who.tell({23, Made});
}

// LeaveStall erases the guest from visitors, so the loop takes the last one until none is left
// instead of iterating over a list that shrinks.
void Stalls::End(Merchant& who) {
    if (who.state == Is::Away) return;
    while (!who.visitors.empty()) LeaveStall(*who.visitors.back());
    who.books.GiveBackAll(Holding::OnStall);
    // Others have seen a title only if the stall was open, so the old state decides whether they
    // are told.
    if (std::exchange(who.state, Is::Away) == Is::Selling)
        who.tellAll(PacketWriter{23, TitleGone}.u32(who.id));
    who.tell({23, Deleted});
}

void Stalls::Leave(Merchant& who) {
    LeaveStall(who);
    End(who);
}

void Stalls::Visit(Merchant& who, Merchant* whom) {
    const bool open =
        whom && whom != &who && whom->state == Is::Selling && who.state == Is::Away && !who.visits;
    if (open) {
        who.visits = whom;
        whom->visitors.push_back(&who);
    }
    // The last byte is 0 when the visit begins and 1 when it is refused.
    who.tell(PacketWriter{23, Joined}.u32(whom ? whom->id : 0).u8(!open));
}

PacketWriter Stalls::Board(const Merchant& of) {
    return PacketWriter{23, Title}.u32(of.id).text(of.board, of.board.size() + 1);
}

void Stalls::Hear(Merchant& who, PacketReader in) {
    const auto goods = [](const Merchant& of) {
        std::vector<Holding> all;
        for (const Holding& what : of.books.all())
            if (what.place == Holding::OnStall) all.push_back(what);
        return all;
    };
    switch (in.sub()) {
    case Move:
        return MoveGoods(who, in);
    case AskToOpen:
        if (who.state == Is::SettingUp)
            who.tell(PacketWriter{23, MayOpen}.u32(who.id).u8(goods(who).empty()));
        return;
    case Open:
        // Goods can be moved only while setting up, so from here on the stock changes only by
        // sales, until End.
        if (who.state != Is::SettingUp) return;
        who.board = in.text(40);
        who.state = Is::Selling;
        who.tell(PacketWriter{23, Opened}.upTo(48));
        return who.tellAll(Board(who));
    case List:
        if (!who.visits) return;
        for (const Holding& what : goods(*who.visits)) who.tell(Record(what, what.amount));
        return who.tell({23, ListEnd});
    case Buy:
        return Sell(who, in);
    case Out:
        return LeaveStall(who);
    default:
        return;
    }
}
