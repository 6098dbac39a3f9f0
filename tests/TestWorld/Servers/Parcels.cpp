/*
 * Answers the letter packets of one player and moves items and gold between letters and
 * belongings. Hear picks a helper by the packet's sub-number; the helpers find letters by their
 * position in the box and answer through the player's tell function. Sending takes several steps
 * that share the draft: Text packets fill in its text, Send fills in the rest and tests it, and
 * Agree carries it out only after a successful test. Sent and returned letters reach the other box
 * through Deliver.
 */
#include "TestWorld/Servers/Parcels.h"

#include <algorithm>
#include <bit>

namespace {

// The entries count on from 1, so Send is 11 and Text is 23. Post.cpp registers its handlers by
// these numbers, so a new entry in the middle would break the match.
enum Sub {
    List = 1,
    ListAns,
    ListEnd,
    Detail,
    TakeThing,
    ThingTaken,
    ThingStays,
    TakeGold,
    GoldTaken,
    GoldStays,
    Send,
    MaySend,
    Refuse,
    Agree,
    Alarm,
    Delete,
    Deleted,
    NotDeleted,
    Return,
    Returned,
    NotReturned,
    DetailItem,
    Text
};
// Starts at 1 because Carry refuses with 0 when the draft wasn't examined.
enum Trouble { Nobody = 1, Poor, BoxFull, NotYours };

using Place = std::optional<PostParcel>;

// Clients count places from 1. A number of 0 becomes the largest std::size_t and fails the range
// test, like a number above 20. A returned place always holds a letter.
Place* At(Addressee& who, int number) {
    const auto i = static_cast<std::size_t>(number - 1);
    return i < who.box.size() && who.box[i] ? &who.box[i] : nullptr;
}
Place* Free(Addressee& who) {
    const auto free = std::ranges::find_if(who.box, [](const Place& place) { return !place; });
    return free == who.box.end() ? nullptr : &*free;
}
bool IsThere(const std::optional<Holding>& thing) { return thing.has_value(); }

void TellDetail(Addressee& who, int number) {
    constexpr double noon = 46'388.5; // days since the end of 1899: noon of 1 January 2027
    constexpr std::size_t piece = 80;
    const auto* parcel = At(who, number);
    if (!parcel) return;
    const auto& [from, title, text, gold, things, official] = **parcel;
    who.tell(PacketWriter{114, Detail}.u64(std::bit_cast<std::uint64_t>(noon)).u64(gold));
    // Empty slots are left out, but the others keep their own slot number, which GiveThing expects
    // back.
    for (std::size_t slot = 0; slot < things.size(); ++slot)
        if (const auto& thing = things[slot])
            who.tell(PacketWriter{114, DetailItem}
                         .u8(slot)
                         .u32(thing->ware->number)
                         .u32(thing->id)
                         .u8(static_cast<unsigned>(thing->ware->kind))
                         .u16(static_cast<unsigned>(thing->ware->weight))
                         .u32(static_cast<unsigned>(thing->amount))
                         .text(thing->ware->name, 25)
                         .u8(static_cast<unsigned>(thing->endurance)));
    for (std::size_t i = 0; i * piece < text.size(); ++i) {
        const auto part = std::string_view{text}.substr(i * piece, piece);
        who.tell(PacketWriter{114, Text}.u32(0).u8(i).bytes(std::as_bytes(std::span{part})).upTo(91));
    }
}

void GiveThing(Addressee& who, PacketReader in) {
    auto* parcel = At(who, in.u8());
    const std::size_t slot = in.u8();
    auto* thing = parcel && slot < PostParcel::Slots ? &(*parcel)->things[slot] : nullptr;
    // The id must match too, so that a request for something else than what lies in the slot takes
    // nothing.
    if (!thing || !*thing || (*thing)->id != in.u32() || !who.books.HasRoomFor({**thing}))
        return who.tell({114, ThingStays});
    // The slot is emptied before the item is given, so it never exists in both places.
    const auto given = *std::exchange(*thing, std::nullopt);
    who.tell(PacketWriter{114, ThingTaken}.u32(given.id));
    who.tell(who.books.Give(given).Record());
}

void GiveGold(Addressee& who, int number) {
    auto* parcel = At(who, number);
    if (!parcel || (*parcel)->gold == 0) return who.tell({114, GoldStays});
    who.gold += std::exchange((*parcel)->gold, 0);
    who.tell({114, GoldTaken});
}

// Empty when nothing stands in the way. The receiver comes first because the last test needs him.
// Items aren't tested here; Carry finds out when it takes them.
std::optional<Trouble> WhyNot(const Addressee& who, Addressee* to) {
    if (!to || to->name != who.draft.to) return Nobody;
    if (who.draft.gold > who.gold) return Poor;
    return Free(*to) ? std::nullopt : std::optional{BoxFull};
}

void Examine(Addressee& who, PacketReader in, const Parcels::Find& find) {
    auto& draft = who.draft;
    draft.to = in.name();
    draft.title = in.text(24);
    for (auto& [id, amount] : draft.things) id = in.u32();
    for (auto& [id, amount] : draft.things) amount = static_cast<int>(in.u32());
    draft.gold = in.u64();
    const auto trouble = WhyNot(who, find(draft.to));
    draft.examined = !trouble;
    who.tell(trouble ? PacketWriter{114, Refuse}.u8(*trouble) : PacketWriter{114, MaySend});
}

// Sends everything or nothing. The client removes the items when it is told that the letter was sent.
void Carry(Addressee& who, Milliseconds now, const Parcels::Find& find) {
    auto& draft = who.draft;
    auto* to = find(draft.to);
    const auto refuse = [&who](int why) {
        who.tell(PacketWriter{114, Refuse}.u8(static_cast<unsigned>(why)));
    };
    // Uses up the permission, so a second Agree for the same draft is refused.
    if (!std::exchange(draft.examined, false)) return refuse(0);
    // Tested again because the gold or the receiver's box may have changed since Examine.
    if (const auto trouble = WhyNot(who, to)) return refuse(*trouble);
    PostParcel parcel{.from = who.name, .title = draft.title, .text = draft.text, .gold = draft.gold};
    bool right = true;
    for (std::size_t slot = 0; slot < PostParcel::Slots; ++slot) {
        const auto& [id, amount] = draft.things[slot];
        if (id == 0 || amount == 0) continue;
        parcel.things[slot] = who.books.Take(id, Holding::Inventory, amount);
        // Once false, it stays false, but the loop goes on; the block below gives back whatever
        // was taken.
        right = right && parcel.things[slot] && !who.books.IsDisputed(*parcel.things[slot]->ware, now);
    }
    if (!right) {
        for (const auto& thing : parcel.things)
            if (thing) who.books.Give(*thing);
        refuse(NotYours);
        for (const auto& [id, amount] : draft.things)
            if (id != 0) who.books.PutRight(id, now, who.tell);
        return;
    }
    // When 4 of 10 pieces are sent, the other 6 keep the id in the books, so the sent ones need a
    // new one. A stack that leaves as a whole isn't found any more and keeps its id.
    for (auto& thing : parcel.things) // the part that stays keeps the id
        if (thing && who.books.Find(thing->id)) thing->id = who.numbers.next++;
    // Can't fall below zero, as WhyNot has just compared the two.
    who.gold -= draft.gold;
    who.tell({114, Agree});
    Parcels::Deliver(*to, std::move(parcel));
}

// Refuses while gold or items are inside. The place becomes empty, and later letters keep their
// numbers.
void Throw(Addressee& who, int number) {
    auto* parcel = At(who, number);
    if (!parcel || (*parcel)->gold > 0 || std::ranges::any_of((*parcel)->things, IsThere))
        return who.tell({114, NotDeleted});
    parcel->reset();
    who.tell({114, Deleted});
}

void SendBack(Addressee& who, int number, const Parcels::Find& find) {
    enum { HasNothing = 1, NoWay, IsOfficial };
    const auto refuse = [&who](int why) {
        who.tell(PacketWriter{114, NotReturned}.u8(static_cast<unsigned>(why)));
    };
    auto* parcel = At(who, number);
    if (!parcel) return refuse(HasNothing);
    if ((*parcel)->official) return refuse(IsOfficial);
    auto* sender = find((*parcel)->from);
    // Tested before the letter leaves the box, because Deliver would drop it if there were no
    // place.
    if (!sender || !Free(*sender)) return refuse(NoWay);
    auto back = *std::exchange(*parcel, std::nullopt);
    back.from = who.name;
    who.tell({114, Returned});
    Parcels::Deliver(*sender, std::move(back));
}

} // namespace

void Parcels::Hear(Addressee& who, PacketReader in, Milliseconds now, const Find& find) {
    constexpr std::size_t mostText = 240;
    switch (in.sub()) {
    case List:
        return TellList(who);
    case Detail:
        return TellDetail(who, in.u8());
    case TakeThing:
        return GiveThing(who, in);
    case TakeGold:
        return GiveGold(who, in.u8());
    case Text:
        if (in.skip(4).u8() == 1) who.draft.text.clear();
        // Tested before adding: three full pieces make 240 bytes, and a fourth is ignored.
        if (who.draft.text.size() < mostText) who.draft.text += in.text(80);
        return;
    case Send:
        return Examine(who, in, find);
    case Agree:
        return Carry(who, now, find);
    case Refuse:
        who.draft.examined = false;
        return;
    case Delete:
        return Throw(who, in.u8());
    case Return:
        return SendBack(who, in.u8(), find);
    default:
        return;
    }
}

void Parcels::TellList(const Addressee& who) {
    constexpr int days = 30;
    unsigned number = 0;
    for (const auto& parcel : who.box) {
        // Empty places count too, so the number fits what At expects.
        ++number;
        if (!parcel) continue;
        const auto thing = std::ranges::find_if(parcel->things, IsThere);
        who.tell(PacketWriter{114, ListAns}
                     .u8(number)
                     .name(parcel->from)
                     .chars(parcel->title, 24)
                     .u32(thing == parcel->things.end() ? 0 : (*thing)->ware->number)
                     .u8(days)
                     .u8(0)
                     .u8(parcel->official));
    }
    who.tell({114, ListEnd});
}

bool Parcels::Deliver(Addressee& to, PostParcel parcel) {
    auto* place = Free(to);
    if (!place) return false;
    *place = std::move(parcel);
    to.tell({114, Alarm});
    return true;
}

const Holding* Parcels::FindThing(const Addressee& who, std::uint32_t id) {
    for (const auto& parcel : who.box)
        if (parcel)
            for (const auto& thing : parcel->things)
                if (thing && thing->id == id) return &*thing;
    return nullptr;
}
