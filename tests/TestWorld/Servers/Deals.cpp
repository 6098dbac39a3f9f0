/*
 * Leads two traders from a request through their offers to the exchange. Ask ties two free traders
 * to each other, the asked one's Ready begins the trade, and Hear turns later packets into changes
 * of the offers, the money or the consent. Offered items stay in their owner's books under another
 * place, from which Clear gives them back. Every change withdraws the consent of both, and only
 * when both have agreed does Exchange check the two offers and swap them.
 */
#include "TestWorld/Servers/Deals.h"

#include <algorithm>

namespace {

enum Sub { Wait, Request, Ready, MoveTo, MoveFrom, Money, Ok, Cancel, Done, OverCancel = 10 };

using Is = Trader::Is;

// An Ok that comes sooner than this after the partner's last change doesn't count.
constexpr Milliseconds Glance = 400;

void Clear(Trader& who) {
    who.books.GiveBackAll(Holding::Offered);
    who.state = Is::Free;
    who.partner = nullptr;
    who.shown.clear();
    who.money = 0;
    who.agrees = false;
}

// Tells only the partner, so a caller whose own client must know as well has to tell it first, as
// Exchange does. The partner is looked up before Clear forgets him.
void Part(Trader& who, int news) {
    Trader& other = *who.partner;
    Clear(who);
    Clear(other);
    other.tell({50, news});
}

void Begin(Trader& a, Trader& b) {
    a.state = b.state = Is::Trading;
    a.tell(PacketWriter{50, Ready}.chars(b.name, b.name.size()));
    b.tell(PacketWriter{50, Ready}.chars(a.name, a.name.size()));
}

// Without a time the moment of the last change is kept, but both consents are withdrawn all the
// same.
void Change(Trader& who, const PacketWriter& news, std::optional<Milliseconds> now) {
    who.changed = now.value_or(who.changed);
    who.agrees = who.partner->agrees = false;
    who.partner->tell(news);
}

bool LayDown(Trader& who, std::uint32_t id, int amount, Milliseconds now) {
    constexpr int mayBeGivenAway = 0x08;
    const Holding* there = who.books.FindIn(Holding::Inventory, id);
    if (!there || !(there->flags() & mayBeGivenAway) || who.books.IsDisputed(*there->ware, now)) return false;
    // A copy, because Shift changes the books into which the pointer leads.
    const Holding what = *there;
    if (!who.books.Shift(id, amount, Holding::Inventory, Holding::Offered)) return false;
    who.shown[what.ware] += amount;
    Change(who,
           PacketWriter{50, MoveTo}
               .u32(what.ware->number)
               .u32(id)
               .u8(static_cast<int>(what.ware->kind))
               .u16(what.ware->weight)
               .u32(amount)
               .text(what.ware->name, 25)
               .u8(what.endurance),
           now);
    return true;
}

bool TakeBack(Trader& who, std::uint32_t id, Milliseconds now) {
    const Holding* there = who.books.FindIn(Holding::Offered, id);
    if (!there) return false;
    const auto [ware, amount] = std::pair{there->ware, there->amount};
    if (!who.books.Shift(id, amount, Holding::Offered, Holding::Inventory)) return false;
    who.shown[ware] -= amount;
    Change(who, PacketWriter{50, MoveFrom}.u32(ware->number), now);
    // The item is back and the partner has been told by now. False only makes Hear correct the
    // client about a disputed item.
    return !who.books.IsDisputed(*ware, now);
}

// Whether the offer matches what the partner sees, and can be paid and stored.
bool KeepsHisWord(const Trader& who, Milliseconds now) {
    // Counts down from what the partner sees to what is really offered. Five shown and stacks of 3
    // and 2 leave 0; anything else, also below zero, breaks the deal.
    auto missing = who.shown;
    std::vector<Holding> offer;
    for (const Holding& what : who.books.all())
        if (what.place == Holding::Offered) {
            if (who.books.IsDisputed(*what.ware, now)) return false;
            missing[what.ware] -= what.amount;
            offer.push_back(what);
        }
    return std::ranges::all_of(missing, [](const auto& ware) { return ware.second == 0; }) &&
           who.money <= who.gold && who.partner->books.HasRoomFor(offer);
}

void Exchange(Trader& a, Trader& b, Milliseconds now) {
    if (!KeepsHisWord(a, now) || !KeepsHisWord(b, now)) {
        a.tell({50, Cancel});
        return Part(a, Cancel);
    }
    // If a pays 100 and b pays 30, a loses 70 and b gains 70. The unsigned difference may wrap,
    // but the sum wraps back.
    a.gold += b.money - a.money;
    b.gold += a.money - b.money;
    // Must come before Clear, which would give the offered items back to their owners.
    const auto fromA = a.books.TakeAll(Holding::Offered), fromB = b.books.TakeAll(Holding::Offered);
    Clear(a);
    Clear(b);
    const auto give = [](Trader& from, Trader& to, const std::vector<Holding>& things) {
        to.tell({50, Done});
        for (Holding what : things) {
            what.place = Holding::Inventory;
            if (from.books.Find(what.id)) what.id = 0; // the part that stays keeps the id
            to.tell(to.books.Give(what).Record());
        }
        to.tell(PacketWriter{141, 0}.u64(to.gold));
        to.tell(to.books.WeightNews());
    };
    give(a, b, fromA);
    give(b, a, fromB);
}

} // namespace

void Deals::Ask(Trader& from, Trader& to) {
    if (from.state != Is::Free) return;
    if (&from == &to || to.state != Is::Free) return from.tell({50, Cancel});
    from.state = Is::Asking;
    to.state = Is::Asked;
    from.partner = &to;
    to.partner = &from;
    from.tell({50, Wait});
    to.tell(PacketWriter{50, Request}.chars(from.name, from.name.size()));
}

void Deals::End(Trader& who) {
    // The partner is set from the request on, so this also ends a request that nobody has
    // answered.
    if (who.partner) Part(who, Cancel);
}

// Corrects a client whose packet is too late, since it has already moved the items.
void Deals::Hear(Trader& who, PacketReader in, Milliseconds now) {
    const bool trades = who.state == Is::Trading;
    switch (in.sub()) {
    case Ready:
        if (who.state == Is::Asked) return Begin(who, *who.partner);
        if (!trades) who.tell({50, Cancel});
        return;
    case MoveTo: {
        const auto id = in.u32();
        if (!trades || !LayDown(who, id, in.i32(), now)) who.books.PutRight(id, now, who.tell);
        return;
    }
    case MoveFrom: {
        const auto id = in.u32();
        if (!trades || !TakeBack(who, id, now)) who.books.PutRight(id, now, who.tell);
        return;
    }
    case Money:
        if (!trades) return;
        // The same amount sent again doesn't restart the partner's wait, a new one does. Whether
        // the gold suffices is checked only at the exchange.
        if (const auto before = std::exchange(who.money, in.u64()); before == who.money)
            return Change(who, PacketWriter{50, Money}.u64(who.money), {});
        return Change(who, PacketWriter{50, Money}.u64(who.money), now);
    case Ok:
        if (!trades) return;
        // The player can't have seen the partner's last change, so the button is enabled again.
        if (now < who.partner->changed + Glance) {
            who.tell(PacketWriter{50, Money}.u64(who.partner->money));
            if (who.partner->agrees) who.tell({50, Ok});
            return;
        }
        who.agrees = true;
        if (who.partner->agrees) return Exchange(who, *who.partner, now);
        return who.partner->tell({50, Ok});
    case OverCancel:
        if (trades) Part(who, OverCancel);
        return;
    default:
        return End(who);
    }
}
