// The heroes' items, what is done with them, and items on the ground.

#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Fights.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Tables.h"

#include <algorithm>
#include <memory>

using namespace std::chrono_literals;

namespace {

constexpr std::uint32_t HomeCharm = 30017;
constexpr std::uint32_t StorageCharm = 42301, FriendScroll = 42303, FarFriendScroll = 45626;
constexpr std::uint32_t Whetstone = 42302, MeridianScroll = 42306;
// Items::Use answers for these wares before it takes anything from the books, which is why they
// are not used up.
struct Opener { // an item that opens a window and is never used up
    std::uint32_t ware;
    unsigned window;
};
constexpr Opener Openers[] = {{Whetstone, 175}, {MeridianScroll, 90}};

// A row that names only its ware gets the defaults below: one piece in the inventory with
// endurance 4.
struct Gift {
    std::uint32_t ware;
    int amount = 1;
    int place = Holding::Inventory;
    // Items::Describe multiplies this by 25, so 4 is shown as 100.
    int endurance = 4;
};
// At least one item of each type.
constexpr Gift Gifts[] = {
    {10051, 1, Holding::Worn},
    {10101, 1, Holding::Worn},
    {10501, 1, Holding::Worn},
    {31001, 30, Holding::Worn},
    {10052}, // needs level 10
    {14002},
    {24001},
    {30001, 20},
    {30004, 20},
    {30017, 3},
    {31001, 20},
    {31003, 10},
    {40007, 30},
    {42001, 5},
    {42101, 10},
    {42201, 3},
    {StorageCharm},
    {Whetstone},
    {FriendScroll, 5},
    {FarFriendScroll, 5},
    {43001, 4},
    {43002, 12},
    {43003, 2},
    {43004},
    {44001},
    {44002},
    {45001},
    {60001},
    {60002},
    {60005},
    {60008},
    {30002, 5, Holding::FirstBag},
    {31002, 3, Holding::FirstBag},
    {40009, 4, Holding::FirstBag + 1},
    {30005, 2, Holding::FirstBag + 1},
    // Clothes to change into, in the bags, so that the player sees what else the hero gets.
    {10201, 1, Holding::FirstBag},
    {10301, 1, Holding::FirstBag},
    {10401, 1, Holding::FirstBag},
    {10701, 1, Holding::FirstBag},
    {14001, 1, Holding::FirstBag},
    {14101, 1, Holding::FirstBag},
    {14201, 1, Holding::FirstBag},
    {14301, 1, Holding::FirstBag + 1},
};
constexpr std::uint32_t Weapons[] = {20001, 20051, 20101, 20151}; // by the hero's class

} // namespace

// The way to reach a hero's or a local's books. Each call copies the character's present level
// into them, so that level checks made through the books are up to date. Books that hold nothing
// are filled with the starting set first; a weapon is part of that set, so the next call returns
// early while anything is left.
Belongings& BelongingsOf(Game& game, Character& hero) {
    auto& books = hero.Its<Belongings>(game.Its<ItemNumbers>());
    books.level = hero.level;
    if (!books.all().empty()) return books;
    // The remainder keeps the index inside the table: with four weapons, kind 5 gives index 1 and
    // so weapon 20051.
    const auto weapon = Weapons[hero.kind % std::size(Weapons)];
    books.Give({.ware = &FindWare(weapon), .place = Holding::Worn});
    // A second copy of the same weapon, with endurance 0 and in the default place, beside the one
    // being worn.
    books.Give({.ware = &FindWare(weapon), .endurance = 0});
    for (const auto& [ware, amount, place, endurance] : Gifts)
        books.Give({.ware = &FindWare(ware), .amount = amount, .place = place, .endurance = endurance});
    return books;
}

void TellGain(Game& game, Character& to, const Ware& ware, int amount) {
    // One piece is told by name alone; three pieces add " ×3".
    const std::string some = amount > 1 ? Sprintf(" ×%d", amount) : "";
    TellLine(game, to, FromUtf8("得到") + ware.name + FromUtf8(some + "。"));
}

// To be called after the piece has been taken out of the books, as Items::Use does, since the
// weight sent at the end is read from them as they then stand.
void TellSpent(Game& game, Player& player, const Holding& spent) {
    Belongings& books = BelongingsOf(game, *player.character);
    books.TellSpent(spent, game.loop.Now(), [&](const auto& packet) { player.Send(packet); });
    TellWeight(player, books);
}

void TellWeight(Player& player, const Belongings& books) { player.Send(books.WeightNews()); }

// Asks whether all the goods fit together, and on refusal also tells the hero why, so a caller
// needs no message of its own. Weight is checked first: a load of exactly MostWeight still passes,
// and one that is too heavy gets the weight message whether or not there is room.
bool CanCarry(Game& game, const Player& player, const std::vector<Holding>& goods) {
    const Belongings& books = BelongingsOf(game, *player.character);
    int weight = books.Weight();
    for (const Holding& what : goods) weight += what.ware->weight * what.amount;
    const bool isTooHeavy = weight > MostWeight;
    if (!isTooHeavy && books.HasRoomFor(goods)) return true;
    TellLine(game, *player.character, FromUtf8(isTooHeavy ? "你背不动这么多。" : "包裹装不下了。"));
    return false;
}

// Gives goods without asking CanCarry, so weight does not hold them back; what finds no room is
// laid at the hero's feet. An amount of zero or less gives nothing and only sends the weight.
void HandOver(Game& game, Player& player, const Ware& ware, int amount) {
    Belongings& books = BelongingsOf(game, *player.character);
    // A counted ware goes over as one stack in a single pass, while three pieces of an uncounted
    // one take three passes of one.
    const int each = ware.counted() ? amount : 1;
    for (int left = amount; left > 0; left -= each) {
        const Holding what{.ware = &ware, .amount = each};
        // Asked again in each pass, because the piece given before may have taken the last room.
        if (books.HasRoomFor({what}))
            player.Send(books.Give(what).Record());
        else
            LayDown(game, ware.number, each, player.character->place);
    }
    TellWeight(player, books);
}

namespace {

// When the hero drinks automatically, in per cent of health and mana.
struct PotionRates {
    // From the gauge's number to its rate, both as the client sent them in Items::ChooseRate.
    std::map<int, int> of;
};

// An item on the ground. Characters can stand on it.
struct Thing : Being {
    Holding what;
    // Set only while Field::Lay brings the thing into the world. Appears writes it into the
    // packet, so whoever comes by later is told of a thing that already lies there.
    bool falls = false;
    // Stays 0 for the things in Finds, for which no timer is started.
    Milliseconds goes = 0; // when a dropped thing disappears

    bool TakesRoom() const override { return false; }
    PacketWriter Appears() const override {
        constexpr int Meal = 9, Drink = 8, Quick = 13, Plain = 12, Lantern = 20;
        const Ware& ware = *what.ware;
        // The subtype stands unless one of the cases below replaces it. Food of subtype 1 becomes
        // 9 and other food 8; goods and single items are told apart by whether they have a slot.
        int kind = ware.subtype;
        if (ware.kind == WareKind::Food) kind = kind == 1 ? Meal : Drink;
        if (ware.kind == WareKind::Goods) kind = ware.slot() ? Quick : Plain;
        if (ware.kind == WareKind::Single) kind = ware.slot() ? 18 : 17;
        if (ware.kind == WareKind::Tool) kind = Lantern;
        // The ware's kind serves as the packet's second number, with every kind above 6 sent as 6.
        return PacketWriter{87, std::min(static_cast<int>(ware.kind), 6)}
            .u32(ware.number)
            .u32(id)
            .u16(ware.weight)
            .u16(place.cell.x)
            .u16(place.cell.y)
            .u32(what.amount)
            .u8(falls)
            .upTo(28)
            .u8(kind)
            .text(ware.name, 24);
    }
    PacketWriter Steps() const override { return Appears(); } // it never moves
    PacketWriter Turns() const override { return Appears(); }
    PacketWriter Disappears() const override { return PacketWriter{130, 100}.u32(0).u32(id); }
};

// Items that appear again some time after they were picked up.
struct Found {
    std::uint32_t ware;
    int amount;
    int zone;
    Point cell;
};
// The values 0 and 1 are used as zone numbers in the world, so the order of the names matters.
enum Zone { Village, Forest };
constexpr Found Finds[] = {
    {31001, 3, Village, {14, 47}}, {40006, 5, Village, {18, 49}}, {30001, 2, Village, {12, 50}},
    {43010, 1, Village, {25, 40}}, // the millstone, which nobody can carry
    {10201, 1, Village, {11, 42}}, {60009, 1, Village, {22, 36}}, {40001, 2, Forest, {45, 31}},
    {40002, 3, Forest, {41, 28}},  {40010, 1, Forest, {23, 60}},  {40010, 1, Forest, {30, 80}},
    {40007, 4, Forest, {13, 68}},  {20002, 1, Forest, {18, 33}},  {40011, 1, Forest, {16, 35}},
};

// Owns everything that lies on the ground, by item id. Things from Finds are also listed in
// m_grown, which is how Remove knows what has to come back. The timers hold a pointer to this
// object, so it must stay where it is while they are pending.
class Field {
public:
    explicit Field(Game& game) : m_game{game} {
        for (const auto& find : Finds) Grow(find);
    }

    // The id in the holding must not belong to another thing on the ground, since storing under
    // the same id would destroy that one. With falls set, the thing also gets a time at which it
    // disappears.
    void Lay(const Holding& what, const Spot& at, bool falls) {
        auto thing = std::make_unique<Thing>();
        thing->what = what;
        thing->id = what.id;
        thing->place = at;
        thing->falls = falls;
        // The world is given the object itself. Moving the unique_ptr into the map below does not
        // move that object, so the reference stays good.
        m_game.Enter(*thing);
        thing->falls = false;
        if (falls) {
            constexpr Milliseconds stay = 5 * 60'000;
            thing->goes = m_game.loop.Now() + stay;
            // The timer keeps the id and not the thing, which may be gone before the five minutes
            // are over.
            m_game.loop.After(std::chrono::milliseconds{stay}, [this, id = what.id] { Clear(id); });
        }
        m_things[what.id] = std::move(thing);
    }

    const Thing* Find(std::uint32_t id) const {
        const auto found = m_things.find(id);
        return found == m_things.end() ? nullptr : found->second.get();
    }

    // The reference is to an object that m_things owns, so it is dead once this returns. Callers
    // must copy what they still need beforehand, as PickUp does.
    void Remove(const Thing& thing) {
        // Copied because the erase below destroys the thing, and the id is needed after that.
        const auto id = thing.id;
        m_game.Leave(*m_things.at(id), thing.Disappears());
        m_things.erase(id);
        const auto grown = m_grown.find(id);
        // Dropped things are not in m_grown and end here; only those from Finds go on to grow
        // again.
        if (grown == m_grown.end()) return;
        const Found* find = grown->second;
        m_grown.erase(grown);
        // The pointer leads into the constant table Finds, so it is still good when the timer
        // runs.
        m_game.loop.After(30s, [this, find] { Grow(*find); });
    }

private:
    void Clear(std::uint32_t id) {
        const Thing* thing = Find(id); // it may have been picked up, and dropped again
        // Say an item is dropped at minute 0 and, under the same id, again at minute 2. The first
        // timer runs at minute 5, sees that the thing goes at minute 7 and leaves it; the second
        // timer removes it.
        if (thing && thing->goes <= m_game.loop.Now()) Remove(*thing);
    }
    void Grow(const Found& find) {
        if (!m_game.ground.HasRoom(find.zone, find.cell)) return;
        // A new number each time, from the counter that also serves the heroes' belongings, so
        // that ids on the ground and in the books do not clash.
        const auto id = m_game.Its<ItemNumbers>().next++;
        // Keeps the address of the table's entry, so find must be an element of Finds and not a
        // temporary.
        m_grown[id] = &find;
        Lay({.ware = &FindWare(find.ware), .id = id, .amount = find.amount}, {find.zone, find.cell}, false);
    }

    Game& m_game;
    std::map<std::uint32_t, std::unique_ptr<Thing>> m_things;
    std::map<std::uint32_t, const Found*> m_grown;
};

// Answers the item packets. The constructor ties each packet number to a method, and those methods
// work on the player's Belongings and on the one Field kept here. A refused action usually ends in
// PutRight or in sending the thing again, because the client may already have shown it as done.
class Items {
public:
    explicit Items(Game& game) : m_game{game}, m_field{game} {
        On(120, 0, &Items::Eat);
        On(121, 0, &Items::Eat);
        // All of these share one method, as Belongings::Hear gets the whole packet and can tell
        // them apart by its second number.
        for (int sub : {1, 2, 3, 4, 5, 6, 15, 16, 17, 18, 51, 52, 53}) On(130, sub, &Items::Move);
        for (int sub : {0, 7, 9, 11, 13, 19}) On(130, sub, &Items::PickUp);
        On(130, 21, &Items::Drop);
        On(130, 31, &Items::Use);
        On(187, 0, &Items::ChooseRate);
        On(189, 0, &Items::Describe);
        On(62, 3, &Items::ShowOther);
    }

    // Goods laid here have not been in anyone's books, so they need a fresh id. They fall, and so
    // disappear after five minutes.
    void LayDown(std::uint32_t ware, int amount, const Spot& at) {
        const auto id = m_game.Its<ItemNumbers>().next++;
        m_field.Lay({.ware = &FindWare(ware), .id = id, .amount = amount}, at, true);
    }

private:
    // The stored answer keeps a pointer to this object, which therefore must not move or be
    // destroyed while packets can still arrive.
    void On(int main, int sub, void (Items::*answer)(Player&, PacketReader)) {
        m_game.InWorld(main, sub,
                       [this, answer](Player& player, PacketReader in) { (this->*answer)(player, in); });
    }
    Belongings& BooksOf(Player& player) { return BelongingsOf(m_game, *player.character); }
    void PutRight(Player& player, std::uint32_t id) {
        BooksOf(player).PutRight(id, m_game.loop.Now(), [&](const auto& packet) { player.Send(packet); });
    }

    void Move(Player& player, PacketReader in) {
        auto& books = BooksOf(player);
        // Reads from a copy, so that Hear below still finds the packet at its beginning.
        const Holding* what = books.Find(PacketReader{in}.u32());
        // This only explains: the message goes out when a hero of level 9 tries to wear a ware of
        // level 10, but the packet is passed on to Hear in either case.
        if (what && what->ware->wearCommand() == in.sub() && what->ware->level > books.level)
            TellLine(m_game, *player.character, Sprintf(FromUtf8("要到 %d 级才能用。"), what->ware->level));
        books.Hear(in, m_game.loop.Now(), [&](const auto& packet) { player.Send(packet); });
    }

    void Drop(Player& player, PacketReader in) {
        const auto id = in.u32();
        const int x = in.u16(), y = in.u16();
        const auto amount = static_cast<int>(in.u32());
        auto& books = BooksOf(player);
        // Others get the first say about where the item was dropped. The first one that returns
        // true has dealt with it, and then nothing is laid on the ground here.
        if (std::ranges::any_of(m_game.laid, [&](auto& takes) { return takes(player, id, {x, y}); }))
            return TellWeight(player, books);
        // The client sends only a cell; the zone is the hero's own.
        const Spot at{player.character->place.zone, {x, y}};
        const bool near =
            at.DistanceTo(player.character->place) <= 16 && m_game.ground.HasRoom(at.zone, at.cell);
        // Nothing is taken unless the spot is good, so a refusal leaves the books as they were.
        auto dropped = near ? books.Take(id, Holding::Inventory, amount) : std::nullopt;
        if (!dropped) return PutRight(player, id);
        // The rest of the stack keeps the id.
        if (books.Find(id)) dropped->id = m_game.Its<ItemNumbers>().next++;
        // PickUp hands the holding to Give just as it lies here, place included.
        dropped->place = Holding::Inventory;
        m_field.Lay(*dropped, at, true);
        TellWeight(player, books);
    }

    void PickUp(Player& player, PacketReader in) {
        const Thing* thing = m_field.Find(in.u32());
        if (!thing) return; // another player has already picked it up
        auto& books = BooksOf(player);
        // Coins go to the wallet and not into the books, so neither weight nor room is asked
        // about. Coins that are too far away fail this test and are refused by the next one.
        if (thing->what.ware->number == CoinWare && thing->place.DistanceTo(player.character->place) <= 3) {
            // Copied first, since Remove destroys the thing.
            const int coins = thing->what.amount;
            m_field.Remove(*thing);
            player.character->Its<Wallet>().gold += static_cast<std::uint64_t>(coins);
            TellWallet(player);
            return TellLine(m_game, *player.character, Sprintf(FromUtf8("捡到 %d 文钱。"), coins));
        }
        // Distance comes first, so a hero who is too far away gets no message about weight or room
        // from CanCarry.
        if (thing->place.DistanceTo(player.character->place) > 3 || !CanCarry(m_game, player, {thing->what}))
            return player.Send(thing->Appears()); // the client has already removed it from the ground
        // A copy, because the thing is gone after Remove and its holding is still needed for the
        // books and the message.
        const Holding what = thing->what;
        m_field.Remove(*thing);
        player.Send(books.Give(what).Record());
        TellWeight(player, books);
        TellGain(m_game, *player.character, *what.ware, what.amount);
    }

    void Eat(Player& player, PacketReader in) {
        const auto id = in.u32();
        auto& books = BooksOf(player);
        const Holding* known = books.Find(id);
        if (!known || known->ware->kind != WareKind::Food) return;
        // Refers to the ware and not to the holding, which may be gone once its last piece is
        // taken.
        const Ware& food = *known->ware;
        Fighter& vigour = *player.character->fighter;
        if (vigour.dead()) return;
        // The second Take runs only if the first got nothing, so one piece is eaten at most. Food
        // in any other place, such as a bag, is refused.
        if (!books.Take(id, Holding::Worn, 1) && !books.Take(id, Holding::Inventory, 1))
            return PutRight(player, id);
        // At 90 of 100, food worth 30 brings the hero to 100 and not to 120. The same holds for
        // mana.
        vigour.hit = std::min(vigour.hit + food.health, vigour.mostHit);
        vigour.mana = std::min(vigour.mana + food.mana, vigour.mostMana);
        const bool meal = food.subtype == 1;
        player.Send(PacketWriter{120, 1}
                        .u32(food.number)
                        .u32(vigour.hit)
                        .u32(vigour.mostHit)
                        .u32(vigour.mana)
                        .u32(vigour.mostMana)
                        .u8(meal)
                        .u32(id));
        // Carries the food's full values, so in such a case it says 30 although the hero gained
        // 10.
        m_game.Tell(*player.character,
                    PacketWriter{120, 11}.u32(player.character->id).u16(food.health).u16(food.mana).u8(meal));
        TellWeight(player, books);
    }

    // Wares that open something are answered first and return without being taken, wherever they
    // lie. Anything else must be in a worn place and loses one piece.
    void Use(Player& player, PacketReader in) {
        const auto id = in.u32();
        auto& books = BooksOf(player);
        const Holding* known = books.Find(id);
        if (known && known->ware->number == StorageCharm) return player.Send({253, 1});
        if (known && (known->ware->number == FriendScroll || known->ware->number == FarFriendScroll))
            return OpenWarpScroll(player, id);
        for (const auto& [ware, window] : Openers)
            if (known && known->ware->number == ware)
                return player.Send(PacketWriter{175, 2}.u16(window).u16(1));
        // From here on only the taken piece is used, since known may point to a holding that no
        // longer exists.
        const auto used = books.Take(id, Holding::Worn, 1);
        if (!used) return PutRight(player, id);
        TellSpent(m_game, player, *used);
        if (used->ware->number == HomeCharm) Bring(m_game, *player.character, Home);
        // Runs for each ware used up here, the home charm included, and after the hero has been
        // brought home.
        for (const auto& follows : m_game.used) follows(player, *used->ware);
    }

    void ChooseRate(Player& player, PacketReader in) {
        const int gauge = in.u8(), rate = in.u8();
        // A later choice for the same gauge replaces the earlier one.
        player.character->Its<PotionRates>().of[gauge] = rate;
    }

    void Describe(Player& player, PacketReader in);

    // An item in a trade's offer or on a stall.
    const Holding* FindOffer(std::uint32_t id) {
        // Either a player's hero or a local may be the owner, so both are searched.
        std::vector<Character*> all;
        for (auto* player : m_game.players()) all.push_back(player->character);
        for (auto& local : LocalsOf(m_game).all()) all.push_back(&local);
        for (auto* owner : all)
            for (const Holding& what : BelongingsOf(m_game, *owner).all())
                if (what.id == id && what.place > Holding::Storeroom) return &what;
        return nullptr;
    }

    // A hero or a local whom the player sees.
    Character* FindNear(Player& player, std::uint32_t id) {
        Character* other = FindPerson(m_game, id);
        // The player's own hero is accepted without being in sees. For an unknown id the result is
        // null by either branch.
        return other == player.character || player.sees.contains(other) ? other : nullptr;
    }

    void ShowOther(Player& player, PacketReader in) {
        Character* other = FindNear(player, in.u32());
        if (!other) return;
        // A hero may look at himself whatever his setting says.
        if (other != player.character && !Allows(*other, Setting::Looks))
            return TellLine(m_game, *player.character, FromUtf8("他不让别人看他的装备。"));
        const std::string title = FromUtf8("青溪侠客"), home = FromUtf8("青溪村");
        const std::string level = std::to_string(other->level), fame = std::to_string(other->grade);
        player.Send(PacketWriter{212, 10}
                        .u8(other->gender)
                        .u8(other->kind)
                        .text(other->name, 13)
                        .text(title, 13)
                        .text(level, 5)
                        .text(fame, 5)
                        .text("0", 5)
                        .text("0", 5)
                        .text(home, 13));
        // Each holding is copied on purpose: its place is changed below, and with a reference that
        // would change the owner's books.
        for (Holding worn : BelongingsOf(m_game, *other).all()) {
            const bool shown = worn.ware->kind == WareKind::Worn || worn.ware->kind == WareKind::Weapon;
            if (worn.place != Holding::Worn || !shown) continue;
            worn.place = Holding::Viewed;
            player.Send(worn.Record());
        }
    }

    Game& m_game;
    Field m_field;
};

// The description of an item: numbered properties, for which the client has the texts.
void Items::Describe(Player& player, PacketReader in) {
    // The numbers double as bit positions in the mask built below, so they must stay between 0 and
    // 31. Worn follows Whole and is 21.
    enum Property {
        Kind,
        Health = 2,
        Attack = 4,
        Mana = 6,
        Defence = 7,
        Level = 8,
        Weight = 9,
        Whole = 20,
        Worn
    };
    constexpr int others = 4;
    const auto id = in.u32();
    const int where = in.u8();
    // The owner's id is in the packet only when the item is someone else's, so it must not be read
    // in other cases.
    Character* owner = where == others ? FindNear(player, in.u32()) : player.character;
    // The post is searched first, then the owner's books, then the offers of everyone in the
    // world. An item found nowhere gets no answer.
    const Holding* what = FindInPost(m_game, *player.character, id);
    if (!what && owner) what = BelongingsOf(m_game, *owner).Find(id);
    if (!what) what = FindOffer(id);
    if (!what) return;
    const Ware& ware = *what->ware;

    std::vector<std::pair<int, int>> properties{{Kind, static_cast<int>(ware.kind)}};
    for (const auto& [property, value] : {std::pair{Health, ware.health},
                                          {Attack, ware.attack},
                                          {Mana, ware.mana},
                                          {Defence, ware.defence},
                                          {Level, ware.level},
                                          {Weight, ware.weight}})
        if (value != 0) properties.emplace_back(property, value);

    // Accessories have a packet of their own, in which each value stands beside its property's
    // number, so no mask is needed.
    if (ware.kind == WareKind::Accessory) {
        PacketWriter packet{189, 12};
        packet.u32(ware.number).u32(id).u8(properties.size());
        for (const auto& [property, value] : properties) packet.u8(property).u32(value);
        return player.Send(packet);
    }
    if (!ware.counted()) {
        // Endurance 4 gives 100 and endurance 2 gives 50, against the fixed 100 that follows.
        properties.emplace_back(Whole, what->endurance * 25);
        properties.emplace_back(Worn, 100);
    }
    std::uint32_t present = 0;
    PacketWriter values{189, 8};
    for (const auto& [property, value] : properties) {
        // Property 0 is the highest bit. Kind and Health together give 0x80000000 | 0x20000000 =
        // 0xA0000000. The values carry no numbers, so only the mask tells which they are; the list
        // must therefore stay in rising order of property.
        present |= 0x80000000u >> property;
        values.u32(value);
    }
    // The mask goes first and the values follow in a second packet, which means nothing without
    // it.
    player.Send(
        PacketWriter{189, 1}.u32(ware.number).u32(id).text(ware.name, 25).u8(0).u32(present).upTo(62));
    player.Send(values.upTo(134));
}

} // namespace

// Sends a player all that the client has to know about the hero's things: every holding, the
// weight, the storages and the potion rates.
void ShowBelongings(Game& game, Player& player) {
    auto& books = BelongingsOf(game, *player.character);
    for (const auto& what : books.all()) player.Send(what.Record());
    constexpr int expired = 200101, days = 30;
    player.Send(PacketWriter{212, 29}.u32(0).u32(expired).u32(0));
    player.Send(PacketWriter{212, 30}.u32(days).u8(0));
    TellWeight(player, books);
    TellStorages(player);
    // The rates go back in the form in which ChooseRate reads them, gauge and then rate, one byte
    // each.
    for (const auto& [gauge, rate] : player.character->Its<PotionRates>().of)
        player.Send(PacketWriter{187, 0}.u8(gauge).u8(rate));
}

// Lets code outside the class, HandOver among it, lay goods on the same Field from which players
// pick things up.
void LayDown(Game& game, std::uint32_t ware, int amount, const Spot& at) {
    game.Its<Items>(game).LayDown(ware, amount, at);
}

// Asking for Items is enough: its constructor registers the answers and lays out the things in
// Finds.
void ServeItems(Game& game) { game.Its<Items>(game); }
