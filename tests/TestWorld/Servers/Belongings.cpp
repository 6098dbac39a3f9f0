/*
 * Keeps a hero's items as one flat list of holdings, each with a place, and repeats there the
 * moves that the client reports. Moves go through Take and Join: one cuts pieces out of a holding,
 * the other adds them to a stack of the same ware in the new place. Hear and Store try a move and
 * pass the outcome to Doubt, which calls PutRight when the move failed or the ware was corrected a
 * short while ago. PutRight makes the client forget the items concerned and sends them again. Ids
 * lost by joining or taking are remembered for clients that still use them.
 */
#include "TestWorld/Servers/Belongings.h"

#include "Support/At.h"

#include <algorithm>
#include <limits>
#include <set>

// How long a packet from before a correction can still be on its way.
static constexpr Milliseconds LongestWay = 13'000;

// Store also reads these flags, to decide which storage accepts the item.
int Holding::flags() const {
    constexpr int mayBeDropped = 0x02, mayLieInBags = 0x04, mayBeSent = 0x08;
    constexpr std::uint32_t banditsToken = 40011; // can't be given away
    return ware->number == banditsToken ? 0 : mayBeDropped | mayLieInBags | mayBeSent;
}

// The four storage places, 101 to 104, have packets of their own, without the place and the flags.
// Everything else goes out as 70 with the place in it, so an offered item or one on a stall should
// be moved to the inventory first, as PutRight does.
PacketWriter Holding::Record() const {
    if (place >= Storage && place <= Storeroom)
        return PacketWriter{place == OwnStorage ? 251 : 125, place == PaidStorage ? 6 : 3}
            .u8(static_cast<int>(ware->kind))
            .u32(ware->number)
            .u32(id)
            .u16(ware->weight)
            .u16(100)
            .u32(amount)
            .u32(0)
            .text(ware->name, 25)
            .u8(ware->subtype)
            .u8(endurance)
            .u16(0)
            .u16(0xFFFF)
            .upTo(62);
    return PacketWriter{70, static_cast<int>(ware->kind)}
        .u32(ware->number)
        .u32(id)
        .u8(place)
        .u16(ware->weight)
        .u16(100)
        .u32(amount)
        .u32(0)
        .u8(ware->subtype)
        .text(ware->name, 25)
        .u8(flags())
        .u8(0)
        .u8(endurance)
        .u16(0)
        .u16(0xFFFF)
        .upTo(64);
}

PacketWriter Holding::Offer(int main, int sub, std::uint64_t of) const {
    const auto [first, defence, strength] = ware->values();
    return PacketWriter{main, sub}
        .u32(ware->number)
        .u32(id)
        .u8(static_cast<unsigned>(ware->kind))
        .u8(static_cast<unsigned>(ware->subtype))
        .u64(of)
        .u32(static_cast<unsigned>(amount))
        .u16(static_cast<unsigned>(ware->weight))
        .u32(first)
        .u32(defence)
        .u16(strength)
        .u32(0)
        .text(ware->name, 25)
        .u8(static_cast<unsigned>(endurance))
        .u16(0)
        .u16(0xFFFF)
        .u16(0xFFFF)
        .upTo(85);
}

// The parts of a stack share an id, so this returns whichever part comes first in the list, in any
// place. The pointer is good until the list changes.
const Holding* Belongings::Find(std::uint32_t id) const {
    const auto found = std::ranges::find(m_all, id, &Holding::id);
    return found == m_all.end() ? nullptr : &*found;
}

int Belongings::Weight() const {
    int weight = 0;
    // Leaves out the places 101 to 104. Offers and the stall have higher numbers and still count.
    for (const auto& what : m_all)
        if (what.place < Holding::Storage || what.place > Holding::Storeroom)
            weight += what.ware->weight * what.amount;
    return weight;
}

PacketWriter Belongings::WeightNews() const {
    return PacketWriter{95, 0}.u32(static_cast<unsigned>(Weight())).u32(MostWeight);
}

// Counts holdings, not pieces: a stack of 30 takes one slot.
int Belongings::Count(int place) const {
    return static_cast<int>(std::ranges::count(m_all, place, &Holding::place));
}

// Counted wares need a slot only if the inventory has no such stack yet, and insert reports that
// as 1 or 0. Two entries of the same new ware therefore need one slot together, while an uncounted
// item needs one per piece. With 30 pieces of a new counted ware and two single swords, 3 slots
// are needed.
bool Belongings::HasRoomFor(const std::vector<Holding>& goods) const {
    std::set<const Ware*> stacks;
    for (const Holding& what : m_all)
        if (what.place == Holding::Inventory && what.ware->counted()) stacks.insert(what.ware);
    int slots = 0;
    for (const Holding& what : goods)
        slots += what.ware->counted() ? stacks.insert(what.ware).second : what.amount;
    // Goods that only join stacks fit even if the inventory is fuller than its 60 slots, when Room
    // is negative.
    return slots == 0 || slots <= Room();
}

// Looks for the id in this place, and then for a stack of the ware that the id had before it was
// joined. This can change the id of the stack it finds.
Holding* Belongings::At(std::uint32_t id, int place) {
    const auto here = [&](const Holding& what) { return what.place == place && what.id == id; };
    auto found = std::ranges::find_if(m_all, here);
    if (found != m_all.end()) return &*found;
    // Here two stacks were joined, but on the client one of them had already been moved.
    const auto joined = m_joined.find(id);
    if (joined == m_joined.end()) return nullptr;
    found = std::ranges::find_if(
        m_all, [&](const Holding& what) { return what.place == place && what.ware == joined->second; });
    if (found == m_all.end()) return nullptr;
    // The stack takes the id that the client uses, and its former id is remembered in turn. If
    // 100005 was joined into 100002 and the client asks for 100005, the stack becomes 100005 and
    // 100002 still leads to its ware.
    m_joined[std::exchange(found->id, id)] = found->ware;
    return &*found;
}

Holding* Belongings::FindLike(int place, const Holding& what) {
    const auto found = std::ranges::find_if(m_all, [&](const Holding& other) {
        return other.place == place && (what.ware->counted() ? other.ware == what.ware : other.id == what.id);
    });
    return found == m_all.end() ? nullptr : &*found;
}

// Adds to a stack of the same ware in the same place, or else makes a new entry, as for every
// uncounted item. It doesn't check for room; callers that care do so before.
Holding& Belongings::Join(const Holding& what) {
    const auto like = std::ranges::find_if(m_all, [&](const Holding& other) {
        return what.ware->counted() && other.ware == what.ware && other.place == what.place;
    });
    if (like == m_all.end()) return m_all.emplace_back(what);
    // The smaller id survives and the larger one is remembered for At. When 100005 joins 100002,
    // the stack is 100002 and 100005 goes into m_joined.
    if (like->id != what.id) m_joined[std::max(like->id, what.id)] = what.ware;
    like->id = std::min(like->id, what.id);
    like->amount += what.amount;
    return *like;
}

// An id that is already in the books is replaced by a new number. The result has the id and the
// amount of what was given, even when it went into a larger stack with another id.
Holding Belongings::Give(Holding what) {
    if (what.id == 0 || Find(what.id)) what.id = m_numbers.next++;
    Join(what);
    return what;
}

std::optional<Holding> Belongings::Take(std::uint32_t id, int place, int amount) {
    Holding* there = At(id, place);
    // Rejects zero and negative amounts too, which covers numbers from packets that become
    // negative as int.
    if (!there || amount <= 0 || there->amount < amount) return {};
    // The copy has to be made before the erasure below, after which the pointer may no longer be
    // valid.
    Holding taken = *there;
    taken.amount = amount;
    there->amount -= amount;
    std::erase_if(m_all, [](const Holding& what) { return what.amount == 0; });
    // An id counts as gone only when no part of the stack is left in any place.
    if (!Find(taken.id)) m_gone[taken.id] = taken.ware;
    return taken;
}

std::vector<Holding> Belongings::TakeAll(int place) {
    std::vector<Holding> taken;
    for (const Holding& what : m_all)
        if (what.place == place) taken.push_back(what);
    std::erase_if(m_all, [place](const Holding& what) { return what.place == place; });
    return taken;
}

void Belongings::GiveBackAll(int from) {
    // TakeAll hands over copies, so Join can change the list during the loop.
    for (Holding what : TakeAll(from)) {
        what.place = Holding::Inventory;
        Join(what);
    }
}

// Takes the whole stack out of the inventory first, which frees a slot for whatever was worn there
// before. That is why the exchange needs no check for room.
bool Belongings::Wear(std::uint32_t id, int command) {
    const Holding* what = At(id, Holding::Inventory);
    if (!what || !what->ware->slot() || what->ware->wearCommand() != command || what->ware->level > level)
        return false;
    Holding worn = *Take(id, Holding::Inventory, what->amount);
    const auto before = std::ranges::find_if(m_all, [&](const Holding& other) {
        return other.place == Holding::Worn && other.ware->slot() == worn.ware->slot();
    });
    // A worn stack of the same counted ware stays on, and the new pieces join it. Anything else in
    // the slot goes back to the inventory.
    if (before != m_all.end() && (before->ware != worn.ware || !worn.ware->counted())) {
        Holding off = *before;
        m_all.erase(before);
        off.place = Holding::Inventory;
        Join(off);
    }
    worn.place = Holding::Worn;
    Join(worn);
    return true;
}

// The command for taking off is one higher than the one for putting on: what is worn with 3 comes
// off with 4. It fails when the inventory is full and has no stack to join.
bool Belongings::TakeOff(std::uint32_t id, int command) {
    const Holding* what = At(id, Holding::Worn);
    return what && what->ware->wearCommand() + 1 == command &&
           Shift(id, what->amount, Holding::Worn, Holding::Inventory);
}

int Belongings::SizeOf(int place) const {
    // Offers and the stall must be tested before the storages, because their numbers are higher
    // than Storage and would lead past the end of storageSizes. There, OwnStorage is 103 - 101 =
    // 2, which gives 10 slots by default.
    if (place == Holding::Offered) return 10;
    if (place == Holding::OnStall) return 260;
    if (place >= Holding::Storage) return ::At(storageSizes, place - Holding::Storage);
    return place == Holding::Inventory ? 60 : 10;
}

// Moving a part leaves two holdings with the same id: 10 out of 30 into a bag leave 20 in the
// inventory. A full place still accepts pieces that join a stack. Nothing changes when the move
// fails.
bool Belongings::Shift(std::uint32_t id, int amount, int from, int to) {
    const Holding* what = At(id, from);
    const bool joins = what && what->ware->counted() && std::ranges::any_of(m_all, [&](const Holding& other) {
                           return other.ware == what->ware && other.place == to;
                       });
    if (from == to || (!joins && Count(to) >= SizeOf(to))) return false;
    auto moved = Take(id, from, amount);
    if (!moved) return false;
    moved->place = to;
    Join(*moved);
    return true;
}

bool Belongings::Hear(PacketReader in, Milliseconds now, const Tell& tell) {
    const int command = in.sub();
    const auto id = in.u32();
    const Holding* known = Find(id);
    // Only the ware is kept for later, since the move can make the pointer to the holding invalid.
    const Ware* ware = known ? known->ware : nullptr;
    const auto bag = [&](int number) {
        // No holding lies in the place for a wrong bag number, so moves out of it fail.
        return number < 3 ? Holding::FirstBag + number : std::numeric_limits<int>::max();
    };
    const auto lasts = [&](int number) { return number < 3 && ::At(bagLasts, number); };
    bool right = false;
    switch (command) {
    case 1:
    case 3:
    case 5:
    case 15:
    case 17:
        // A stack is put on whole. If its id has changed, the client didn't know yet how much was in it.
        right = Wear(id, command) && ware;
        break;
    case 2:
    case 4:
    case 6:
    case 16:
    case 18:
        right = TakeOff(id, command);
        break;
    case 51:
    case 52:
    case 53: {
        const auto amount = static_cast<int>(in.u32());
        const int first = in.u8(), second = in.u8();
        // A bag that has run out accepts nothing more, but items can still be taken out of it. The
        // check also comes before Shift, so that a wrong number never reaches SizeOf.
        if (command == 51) right = lasts(first) && Shift(id, amount, Holding::Inventory, bag(first));
        if (command == 52) right = Shift(id, amount, bag(first), Holding::Inventory);
        if (command == 53) right = lasts(second) && Shift(id, amount, bag(first), bag(second));
        break;
    }
    default:
        return false;
    }
    Doubt(ware, right, id, now, tell);
    return true;
}

// A correction of one item also casts doubt on other wares for the same slot. Old entries stay in
// the map and just stop counting once their time has passed.
bool Belongings::IsDisputed(const Ware& ware, Milliseconds now) const {
    return std::ranges::any_of(m_disputed, [&](const auto& dispute) {
        const auto& [other, until] = dispute;
        return now < until && (other == &ware || (ware.slot() && other->slot() == ware.slot()));
    });
}

// Even a move that worked is corrected while its ware is disputed, because the client may have
// made it from an outdated state.
void Belongings::Doubt(const Ware* ware, bool right, std::uint32_t id, Milliseconds now, const Tell& tell) {
    if (!right || (ware && IsDisputed(*ware, now))) PutRight(id, now, tell);
}

void Belongings::Store(const Storing& what, Milliseconds now, const Tell& tell) {
    constexpr int mayBeGivenAway = 0x04;
    const Holding* known = At(what.id, what.from);
    const Ware* ware = known ? known->ware : nullptr;
    // The inventory accepts everything. Otherwise, items that may be given away go anywhere but to
    // OwnStorage, and the others only there: 40011 has no flags, so OwnStorage is its only
    // storage.
    const bool fits = known && (what.to == Holding::Inventory ||
                                ((known->flags() & mayBeGivenAway) != 0) == (what.to != Holding::OwnStorage));
    const bool right = fits && Shift(what.id, what.amount, what.from, what.to);
    // A part that is taken out of a storage needs no packet.
    if (right && (what.to != Holding::Inventory || !ware->counted()))
        for (Holding there : m_all)
            if (there.place == what.to && (ware->counted() ? there.ware == ware : there.id == what.id)) {
                // Clients add food to the stack that they know, but forget it when only one piece is put in.
                if (ware->kind == WareKind::Food && what.amount > 1) there.amount = what.amount;
                tell(there.Record());
            }
    Doubt(ware, right, what.id, now, tell);
}

void Belongings::TellStored(int place, const Tell& tell) {
    enum { PayTime = 7, Start = 11, End, PaidStart, PaidEnd };
    constexpr int month = 30 * 86'400; // in seconds
    const int main = place == Holding::OwnStorage ? 251 : 125;
    const bool paid = place == Holding::PaidStorage;
    // PutRight uses this to tell which storage records the client can place correctly.
    m_shown = place;
    tell({main, paid ? PaidStart : Start});
    for (const Holding& what : m_all)
        if (what.place == place) tell(what.Record());
    // The paid storage's time and size follow for every place that uses 125, not just for the paid
    // one.
    if (main == 125) tell(PacketWriter{125, PayTime}.u32(month).u16(SizeOf(Holding::PaidStorage)).u8(0));
    tell(paid ? PacketWriter{125, PaidEnd} : PacketWriter{main, End}.u32(SizeOf(place)));
}

// Expects that the pieces have already left the books, so that the search finds only what remains.
void Belongings::TellSpent(const Holding& spent, Milliseconds now, const Tell& tell) {
    // Clients take as many from the stack's part in a bag, too, even from one of which they haven't told yet.
    const auto elsewhere = [&](const Holding& what) {
        return what.id == spent.id && what.place != spent.place;
    };
    if (std::ranges::any_of(m_all, elsewhere)) return PutRight(spent.id, now, tell);
    m_disputed[spent.ware] = now + LongestWay;
    tell(PacketWriter{130, 14}.u32(spent.ware->number).u32(spent.id).u32(spent.amount));
}

void Belongings::PutRight(std::uint32_t id, Milliseconds now, const Tell& tell) {
    constexpr std::uint32_t all = 0x7FFFFFFF;
    constexpr int accessory = 20, other = 14;
    const Holding* known = Find(id);
    const auto joined = m_joined.find(id), gone = m_gone.find(id);
    // The id may be unknown by now, so the ware is looked up among joined and then among gone ids.
    // If all fail, the packets name ware 0.
    const Ware* ware = known                      ? known->ware
                       : joined != m_joined.end() ? joined->second
                       : gone != m_gone.end()     ? gone->second
                                                  : nullptr;
    if (ware) m_disputed[ware] = now + LongestWay;

    // Corrects also the item that uses the same slot on the hero, and all stacks of the same kind.
    const auto concerned = [&](const Holding& what) {
        const bool worn = what.place == Holding::Worn && ware && what.ware->slot() == ware->slot();
        return what.id == id || worn || (ware && ware->counted() && what.ware == ware);
    };
    std::map<std::uint32_t, const Ware*> taken{{id, ware}};
    for (const auto& what : m_all)
        if (concerned(what)) taken[what.id] = what.ware;
    for (const auto& [lost, of] : m_joined) // the client may still use the old id
        if (ware && of == ware) taken[lost] = of;
    // Everything is removed first and sent again afterwards. In the other order, the client would
    // lose the records that it has just received.
    for (const auto& [number, of] : taken) {
        // Each packet removes one part from the inventory or the hero, one from a bag, and then those in
        // storages.
        const int parts = of && of->counted() ? 5 : 1;
        const int command = of && of->kind == WareKind::Accessory ? accessory : other;
        for (int part = 0; part < parts; ++part)
            tell(PacketWriter{130, command}.u32(of ? of->number : 0).u32(number).u32(all));
    }
    for (auto& what : m_all) {
        if (!taken.contains(what.id)) continue; // also another part of a stack
        const bool single = what.ware->kind == WareKind::Single && what.place == Holding::Worn;
        // Worn items of the kind Single, offers and goods on a stall end up in the inventory, so
        // the record below shows them there.
        if (single || what.place > Holding::Storeroom) what.place = Holding::Inventory;
        // The client couldn't distinguish the storeroom's items from those in its own storage.
        const bool hidden = what.place >= Holding::Storage && what.place <= Holding::Storeroom &&
                            (what.place == Holding::Storeroom) != (m_shown == Holding::Storeroom);
        if (!hidden) tell(what.Record());
    }
}
