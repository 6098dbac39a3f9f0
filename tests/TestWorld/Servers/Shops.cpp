// The shops. The server knows all prices and the player's money, and only sells what can be paid, carried and
// stored.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <algorithm>

namespace {

struct CounterOf {
    int inhabitant;
    Counter counter;
};
// Wood starts a row, so Fire is 46148 and Water is 46151.
enum : std::uint32_t { Tickets = 45186, Coins = 46124, Wood = 46147, Fire, Earth, Metal, Water };
// Each entry gives the inhabitant, the shop number, the means of payment and the goods. A third
// number in the goods is the item to pay with: {30002, 2, 40007} costs two pieces of 40007.
// Inhabitant 37 has one counter for each of the shop numbers 17 to 23.
const CounterOf Counters[] = {
    // The smith.
    {11,
     {0,
      Pays::Gold,
      {{20001, 20},
       {20002, 80},
       {20003, 320},
       {20004, 1'280},
       {20051, 20},
       {20052, 80},
       {20053, 320},
       {20101, 20},
       {20102, 80},
       {20151, 20},
       {10052, 90},
       {10102, 120},
       {10103, 480}}}},
    // The herbalist.
    {12,
     {0,
      Pays::Gold,
      {{30001, 3}, {30002, 10}, {30003, 32}, {30004, 4}, {30005, 13}, {30006, 5}, {30017, 20}, {43010, 1}}}},
    // The general store.
    {13,
     {0,
      Pays::Gold,
      {{31001, 1}, {31002, 6}, {31003, 1}, {10501, 10}, {10201, 10}, {24001, 30}, {25001, 30}}}},
    {32, {0, Pays::Points, {{14001, 500}, {14002, 500}, {60001, 200}, {30003, 20}}}},
    {33, {0, Pays::Merit, {{10302, 120}, {10702, 150}, {30003, 5}}}},
    {34, {0, Pays::Spirit, {{20003, 120}, {20153, 120}, {42001, 10}}}},
    {35, {0, Pays::Medals, {{60008, 25}, {10601, 30}, {42201, 2}}}},
    // Each of this merchant's goods is paid with another item.
    {36, {0, Pays::Things, {{30002, 2, 40007}, {42001, 3, 40007}, {10302, 4, 40009}, {42101, 1, 43001}}}},
    {37, {17, Pays::Things, {{31002, 1, Tickets}, {30003, 2, Tickets}}}},
    {37, {18, Pays::Things, {{42101, 1, Coins}, {60005, 8, Coins}}}},
    {37, {19, Pays::Things, {{43001, 1, Wood}, {40006, 1, Wood}}}},
    {37, {20, Pays::Things, {{42101, 1, Fire}, {45001, 3, Fire}}}},
    {37, {21, Pays::Things, {{43002, 1, Earth}, {40009, 4, Earth}}}},
    {37, {22, Pays::Things, {{40007, 1, Metal}, {60007, 9, Metal}}}},
    {37, {23, Pays::Things, {{31003, 1, Water}, {40004, 2, Water}}}},
};

// The table above wins over what the person himself sells. Null when neither has this shop number.
const Counter* FindCounter(int inhabitant, int shop) {
    for (const auto& [who, counter] : Counters)
        if (who == inhabitant && counter.shop == shop) return &counter;
    if (const Person* person = FindPerson(inhabitant))
        for (const Counter& counter : person->sells)
            if (counter.shop == shop) return &counter;
    return nullptr;
}

// The player's current shop, and the total price that the client has announced.
struct Bargain {
    // Null until ShowGoods has found a counter; requests to buy are ignored until then.
    const Counter* counter = nullptr;
    std::uint64_t promised = 0;
    bool hasTokens = false;
};

PacketWriter& Describe(PacketWriter& packet, const Ware& ware, std::uint32_t price, std::uint32_t currency) {
    packet.u32(ware.number).u8(static_cast<unsigned>(ware.kind)).u8(static_cast<unsigned>(ware.subtype));
    // The field is left out entirely when there is no currency, so the two forms differ in length.
    // DescribeWare passes 0 to get the short one.
    if (currency != 0) packet.u32(currency);
    const auto [first, defence, strength] = ware.values();
    packet.u32(price).u16(static_cast<unsigned>(ware.weight)).u32(first).u32(defence).u32(strength);
    return packet.u32(0).text(ware.name, 24);
}

Bargain& BargainOf(Player& player) { return player.character->Its<Bargain>(); }

void SendWare(Player& player, const Ware& ware, const Price& price) {
    // Only shop 0 uses the long form with the currency. Shops 17 to 23 also take items, but get
    // the short one. The counter is looked at here, so ShowGoods must have set it before.
    const bool exchange = price.currency != 0 && BargainOf(player).counter->shop == 0;
    PacketWriter packet{140, exchange ? 57 : 2};
    if (!exchange) return player.Send(DescribeWare(packet, ware, price.price));
    Describe(packet, ware, price.price, price.currency);
    player.Send(packet.u8(0).text(FindWare(price.currency).name, 24));
}

class Shops {
public:
    explicit Shops(Game& game) : m_game{game} {
        game.entered.push_back(TellWallet);
        game.InWorld(112, 0, [](Player& player, PacketReader) { // the hero was here for another ten minutes
            player.character->Its<Wallet>().ki += 100;
            TellWallet(player);
        });
        On(1, [this](Player& player, PacketReader in) {
            if (const int who = InhabitantNear(m_game, player, in.u16())) ShowGoods(player, who, 0);
        });
        On(21, [this](Player& player, PacketReader) { ShowOffers(player); });
        On(24, [this](Player& player, PacketReader in) { Buy(player, in); });
        // These packets announce the sum in 64 bits and get no answer; the ones below use 32 bits
        // and are answered by Promise.
        for (const int whole : {4, 28})
            On(whole, [](Player& player, PacketReader in) { BargainOf(player).promised = in.skip(2).u64(); });
        for (const int half : {37, 41, 45})
            On(half, [this](Player& player, PacketReader in) { Promise(player, in); });
        // Many sub-numbers lead to the same handler; what is paid with depends on the counter
        // shown last, not on the packet.
        for (const int line : {7, 29, 38, 42, 46, 33, 51, 52, 53, 54, 55, 56, 58})
            On(line, [this](Player& player, PacketReader in) { Sell(player, in); });
    }

private:
    void On(int sub, Game::Handler handler) { m_game.InWorld(140, sub, std::move(handler)); }
    Belongings& BooksOf(Player& player) { return BelongingsOf(m_game, *player.character); }

    static std::uint64_t InPurse(const Belongings& books, const Wallet& wallet, const Counter& counter,
                                 const Price& price) {
        switch (counter.pays) {
        case Pays::Gold:
            return wallet.gold;
        case Pays::Points:
            return wallet.points;
        case Pays::Merit:
            return static_cast<std::uint64_t>(wallet.merit);
        case Pays::Spirit:
            return wallet.spirit;
        case Pays::Medals:
            return wallet.medals;
        case Pays::Arena:
            return wallet.arena;
        case Pays::Things:
            break;
        }
        // Items can lie in several stacks, so all in the inventory are added up.
        std::uint64_t things = 0;
        for (const Holding& what : books.all())
            if (what.place == Holding::Inventory && what.ware->number == price.currency)
                things += static_cast<std::uint64_t>(what.amount);
        return things;
    }

    void TakeFrom(Player& player, const Counter& counter, const Price& price, std::uint64_t sum) {
        Wallet& wallet = player.character->Its<Wallet>();
        // The purses have different types, so the result is cast back to the type of each. The
        // caller must have tested that the sum is there, or an unsigned purse would wrap around.
        const auto take = [sum](auto& purse) {
            purse = static_cast<std::decay_t<decltype(purse)>>(purse - sum);
        };
        if (counter.pays == Pays::Gold) take(wallet.gold);
        if (counter.pays == Pays::Points) take(wallet.points);
        if (counter.pays == Pays::Merit) take(wallet.merit);
        if (counter.pays == Pays::Spirit) take(wallet.spirit);
        if (counter.pays == Pays::Medals) take(wallet.medals);
        if (counter.pays == Pays::Arena) take(wallet.arena);
        // Purses are reported together by TellWallet; items are reported stack by stack below.
        if (counter.pays != Pays::Things) return TellWallet(player);
        Belongings& books = BooksOf(player);
        // Walks over a copy because Take changes the books. To pay 7 from stacks of 5 and 4, it
        // takes 5 and then 2.
        for (const Holding what : std::vector{books.all()}) {
            if (sum == 0 || what.place != Holding::Inventory || what.ware->number != price.currency) continue;
            const int part = static_cast<int>(std::min(sum, static_cast<std::uint64_t>(what.amount)));
            const auto spent = books.Take(what.id, Holding::Inventory, part);
            if (!spent) continue;
            sum -= static_cast<std::uint64_t>(part);
            TellSpent(m_game, player, *spent);
        }
    }

    void Promise(Player& player, PacketReader in) {
        const Counter* counter = BargainOf(player).counter;
        if (!counter) return;
        const auto sum = in.skip(2).u32();
        const bool enough = InPurse(BooksOf(player), player.character->Its<Wallet>(), *counter, {}) >= sum;
        BargainOf(player).promised = sum;
        // The answer's number follows the question's: 37 gets 40 when the money is enough and 39
        // when it isn't.
        player.Send({140, in.sub() + (enough ? 3 : 2)});
    }

    // The shop sells to the player here. The client names only the ware, its place and the number
    // of units; the price comes from the current counter, so a ware that isn't on it is ignored.
    void Sell(Player& player, PacketReader in) {
        const Counter* counter = BargainOf(player).counter;
        const auto number = in.skip(2).u32();
        const int place = in.u8();
        const auto units = in.u32();
        // The limit also keeps the cast to int below in range.
        if (!counter || units == 0 || units > 9999) return;
        const auto price = std::ranges::find(counter->goods, number, &Price::ware);
        if (price == counter->goods.end()) return;
        const Ware& ware = FindWare(number);
        // The place must fit the kind of the ware: 1 for worn things, 2 for weapons, 3 for the
        // rest. Otherwise the request is dropped without an answer.
        const int right = ware.kind == WareKind::Worn ? 1 : ware.kind == WareKind::Weapon ? 2 : 3;
        // Widened before multiplying: 9'999 units at 500'000 make 4'999'500'000, which doesn't fit
        // in 32 bits.
        const std::uint64_t sum = std::uint64_t{price->price} * units;
        const bool payable =
            InPurse(BooksOf(player), player.character->Its<Wallet>(), *counter, *price) >= sum;
        const int count = static_cast<int>(units);
        if (place != right) return;
        if (!payable) return TellLine(m_game, *player.character, FromUtf8("钱不够。"));
        // Must come before the payment, or the player would pay for goods that he can't take.
        if (!CanCarry(m_game, player, {{.ware = &ware, .amount = count}})) return;
        TakeFrom(player, *counter, *price, sum);
        HandOver(m_game, player, ware, count);
    }

    // The items that the hero could sell.
    void ShowOffers(Player& player) {
        for (const Holding& what : BooksOf(player).all()) {
            const Ware& ware = *what.ware;
            if (what.place != Holding::Inventory) continue;
            player.Send(what.Offer(140, 22, static_cast<std::uint64_t>(Half(ware))));
        }
        // Ends the list, even an empty one.
        player.Send({140, 23});
    }
    // A price of 7 gives 3. A price of 1 would give 0 and is raised to 1.
    static int Half(const Ware& ware) { return std::max(ware.price / 2, 1); }

    // The shop buys from the player, for gold and without regard to the current counter.
    void Buy(Player& player, PacketReader in) {
        const auto id = in.skip(2).u32();
        const auto units = static_cast<int>(in.u32());
        Belongings& books = BooksOf(player);
        const auto sold = books.Take(id, Holding::Inventory, units);
        if (!sold)
            return books.PutRight(id, m_game.loop.Now(), [&](const auto& packet) { player.Send(packet); });
        // Pays for what Take handed over: 3 pieces with a price of 10 bring 15.
        player.character->Its<Wallet>().gold += static_cast<std::uint64_t>(Half(*sold->ware)) * sold->amount;
        TellWallet(player);
        TellWeight(player, books);
    }

    Game& m_game;
};

} // namespace

PacketWriter& DescribeWare(PacketWriter& packet, const Ware& ware, std::uint32_t price) {
    return Describe(packet, ware, price, 0);
}

// Sends the whole wallet, whatever has changed, so callers needn't know which packet belongs to
// which purse.
void TellWallet(Player& player) {
    const Wallet& wallet = player.character->Its<Wallet>();
    player.Send(PacketWriter{141, 0}.u64(wallet.gold).u32(wallet.arena));
    player.Send(PacketWriter{142, 0}.u64(wallet.points));
    player.Send(PacketWriter{212, 24}.u32(static_cast<unsigned>(wallet.merit)));
    player.Send(PacketWriter{212, 27}.u32(wallet.spirit));
    player.Send(PacketWriter{212, 31}.u32(wallet.medals));
    player.Send(PacketWriter{112, 0}.u32(wallet.ki));
}

void GiveTokens(Game& game, Player& player) {
    // Sets the mark and reads the old one in one step, so a character gets the tokens once.
    if (std::exchange(BargainOf(player).hasTokens, true)) return;
    for (const std::uint32_t token : {Tickets, Coins, Wood, Fire, Earth, Metal, Water})
        HandOver(game, player, FindWare(token), 10);
}

void ShowGoods(Player& player, int inhabitant, int shop) {
    const Counter* counter = FindCounter(inhabitant, shop);
    // An unknown shop leaves the current counter as it was.
    if (!counter) return;
    // Set before the goods are sent, because SendWare reads it; Promise and Sell use it later.
    BargainOf(player).counter = counter;
    TellWallet(player);
    for (const Price& price : counter->goods) SendWare(player, FindWare(price.ware), price);
    player.Send({140, 3});
}

// Creating the object registers the handlers, so further calls do nothing.
void ServeShops(Game& game) { game.Its<Shops>(game); }
