// Two players move their items in a hurry, while the server answers late. In the end both clients and the
// server must agree about every item and every coin. The server uses the books of the test world.

#include "Evolution/Evolution.h"
#include "Inventory/Possessions.h"
#include "Letters/Mail.h"
#include "Market/Market.h"
#include "Play/Chat/Chat.h"
#include "Play/Invitations.h"
#include "Play/Items/ShopFrontWin.h"
#include "Shop/Shop.h"
#include "Siege/Siege.h"
#include "Storage/Storage.h"
#include "TestScreen/HeroWorld.h"
#include "TestWorld/Servers/Parcels.h"
#include "TestWorld/Servers/Stalls.h"
#include "Trade/Trade.h"
#include "World/HeroTravel.h"

#include <gmock/gmock.h>

#include <deque>

namespace {

using enum ItemContainer;

// What the two players share.
struct Fate {
    // The fixed seed makes every run choose the same, so a failure can be repeated. One more or
    // one less call of Below changes all choices after it.
    Random random{1011};
    // Holdings point to these wares. A deque leaves its elements in place when it grows at the
    // end, while a vector would move them and break the pointers.
    std::deque<Ware> wares; // all stacks are different, except for siege items
    std::array<Ware, 6> siegeItems;
    ItemNumbers numbers{.next = 1};

    // What both players are doing for a while. Without it each window would be closed at once by the next
    // one.
    enum Mood { Tidying, Storing, Forging, Besieging, Trading, Selling, Writing, Moods } mood = Tidying;

    Fate() {
        // The numbers run from 42'971 to 42'974 and then continue with 42'981 and 42'982.
        for (std::uint32_t number = 0; Ware & ware : siegeItems) {
            // The first two are for defenders, the others for attackers.
            ware.number = number < 4 ? 42'971 + number : 42'977 + number;
            ware.name = "Trap";
            ware.kind = WareKind::Goods;
            ware.subtype = 11;
            ++number;
        }
    }
    int Below(int n) { return random.Below(n); }
    bool IsForSieges(std::uint32_t ware) const {
        return std::ranges::count(siegeItems, ware, &Ware::number) > 0;
    }
    // A new stack can arrive while the old one of the same kind is leaving, so a stack's id isn't reliable.
    std::uint32_t NumberOf(std::uint32_t ware, std::uint32_t id) const { return IsForSieges(ware) ? 0 : id; }
};

constexpr int CastleField = 777;
// The order matters. Act opens or closes one of the first six, OpenSomething closes one of the
// next four (storage to shop), and Mail stands behind both ranges.
constexpr int Windows[] = {WindowId::Inventory,     WindowId::Bag1,
                           WindowId::Bag2,          WindowId::Bag3,
                           WindowId::AccessoryRing, WindowId::InventorySortUI,
                           WindowId::CStorageUI,    WindowId::UxEvolutionEquip,
                           WindowId::ItemTrade,     WindowId::Shop,
                           WindowId::Mail};

// One client together with the server's knowledge of its player. Act clicks, Pass hands the
// client's requests to Hear, Hear changes the books at once, and Tell queues the answers, which
// Pass delivers later. Until then client and books may differ, and that is what the test strains.
class HastyPlayer {
public:
    HastyPlayer(Fate& shared, std::uint32_t id) : fate{shared}, game{CastleField, {131, 129}, id}, m_id{id} {
        TestScreen words{{{321, {"/market on", "/market off"}}}};
        // The chat commands must be among the texts before the game starts.
        game.texts = words.texts;
        game.Start();
        game.server.Says(PacketWriter{212, 29}.u32(991231).u32(991231).u32(991231));
        game.world.own.max_hit = game.world.own.hit = 200;
        game.world.own.own_max_weight = 100'000;
        game.world.own.gold = gold;
        books.bagLasts = {true, true, true};
        // These gifts only wait in the queue. The fixture's first Settle delivers them.
        for (int gifts = 0; gifts < 40; ++gifts) Give();
    }
    void HearOfWar();

    // Null until the fixture's SetUp. The post and the deals use it without a check, so no player
    // may act before that.
    HastyPlayer* other = nullptr;
    // How often each request came, by main and sub number. Undone looks up what is absent here.
    std::map<std::pair<int, int>, int> heard;
    int laid = 0; // siege items that were put on the ground

    void Act();
    void Pass(Milliseconds time);
    void HangUp();
    bool waits() const { return !m_answers.empty(); }
    // Coins in unopened parcels have left the sender and haven't reached this player, so the final
    // sum must add them. Empty places in the box count as 0.
    std::uint64_t goldOnItsWay() const {
        std::uint64_t sum = 0;
        for (const auto& parcel : m_addressee.box) sum += parcel ? parcel->gold : 0;
        return sum;
    }

    using Line = std::tuple<int, std::uint32_t, std::uint32_t, int>; // container, id, serial number, amount
    std::vector<Line> InBooks() const;
    std::vector<Line> OnClient() const;
    void CompareStored();
    // The server's count. The trader, the addressee and the merchant are built with it, so it must
    // be declared before them.
    std::uint64_t gold = 1'000'000;
    std::uint64_t goldOnClient() const { return game.world.own.gold; }
    void CloseAll() {
        for (const int id : Windows) game.ui.windows.ShowWindow(0, id);
    }

private:
    void Give();
    void Tell(const PacketWriter& packet);
    void Hear(const PacketWriter& packet);
    void Evolve(PacketReader in);
    Point Anywhere();
    void OpenSomething();
    void Deal();
    // This is the game's own Pass, not the player's: time goes by, but no queued answer is
    // delivered meanwhile.
    void Look() { game.Pass(600); } // before agreeing, the player looks at the offer
    void UsePost();
    void Besiege();
    void Lay(const Holding& what);

    struct Answer {
        PacketWriter packet;
        Milliseconds due;
    };

    Fate& fate;
    // Everything below that uses the game's tools needs the game to exist first, so it must stay
    // above them.
    HeroWorld game;
    Possessions possessions{game.tools};
    ::Storage storage{game.tools};
    Evolution evolution{game.tools};
    Shopping shopping{game.tools};
    Market market{game.tools, shopping};
    ::Trade trade{game.tools};
    PostBox post{game.tools};
    Minimap minimap{game.tools};
    Talk talk{game.tools};
    FightItems fightItems{game.tools};
    Siege siege{game.tools, minimap, talk, fightItems};

    std::uint32_t m_id;
    // Set by HangUp. The player does nothing until the queue has run empty once.
    bool m_returns = false;
    Belongings books{fate.numbers};
    // The due times never decrease from front to back, so it is enough to look at the first one.
    std::deque<Answer> m_answers;
    Milliseconds m_late = 0; // when the last packet will arrive
    // It holds a pointer to this player, who therefore must not be copied or moved. The three
    // members below receive it, so it comes before them.
    const Belongings::Tell m_tell = [this](const PacketWriter& packet) { Tell(packet); };
    Trader m_trader{{"Somebody", books, gold, m_tell}};
    Addressee m_addressee{"Somebody", books, gold, fate.numbers, m_tell};
    Merchant m_merchant{{"Somebody", books, gold, m_tell}, m_id, [](const PacketWriter&) {}};
};

void HastyPlayer::Give() {
    // About one gift in eight is a siege item, in a stack of one to six. These wares are shared,
    // so several stacks can have the same number.
    if (fate.Below(8) == 0)
        return Tell(
            books.Give({.ware = &At(fate.siegeItems, fate.Below(6)), .amount = 1 + fate.Below(6)}).Record());
    constexpr std::pair<WareKind, int> kinds[] = {
        {WareKind::Worn, 1}, {WareKind::Weapon, 1}, {WareKind::Goods, 11}, {WareKind::Accessory, 4}};
    const auto [kind, subtype] = kinds[fate.Below(4)];
    const bool counted = kind == WareKind::Goods;
    Ware& ware = fate.wares.emplace_back();
    // All classes can hold the tools that have these numbers.
    const std::uint32_t first = kind == WareKind::Weapon ? 24'000 : 50'000;
    // The size already includes the new ware, and all kinds share the count: if the third ware is
    // a weapon, it gets 24'003, and a fourth that is worn gets 50'004. So no two wares have the
    // same number.
    ware.number = first + static_cast<std::uint32_t>(fate.wares.size());
    ware.name = "Thing";
    ware.kind = kind;
    ware.subtype = subtype;
    Tell(books.Give({.ware = &ware, .amount = counted ? 1 + fate.Below(30) : 1}).Record());
}

// The server's packets reach the client half a second late, and sometimes two seconds.
void HastyPlayer::Tell(const PacketWriter& packet) {
    // A packet can't overtake an earlier one. If the last is due at 5000 and a new one at 4200
    // draws a delay of 300, it is also due at 5000, not at 4500.
    m_late = std::max(m_late, game.world.now() +
                                  static_cast<Milliseconds>(fate.Below(fate.Below(100) == 0 ? 2000 : 500)));
    m_answers.push_back({packet, m_late});
}

// The server's side of each request. The books change immediately and the client learns of it
// through Tell, so it may already have sent further requests based on the old state.
void HastyPlayer::Hear(const PacketWriter& packet) {
    const stPacket said{packet.packet()};
    PacketReader in{said};
    const int main = in.main(), sub = in.sub();
    const auto now = game.world.now();
    ++heard[{main, sub}];
    if (main == 50) return Deals::Hear(m_trader, in, now);
    if (main == 23) return Stalls::Hear(m_merchant, in);
    if (main == 114) {
        // The post works on the player's gold directly. The client is told the new total, not the
        // difference, and only if something changed.
        const auto before = gold;
        // Whatever name is on the parcel, it goes to the other player.
        Parcels::Hear(m_addressee, in, now, [this](const std::string&) { return &other->m_addressee; });
        if (gold != before) Tell(PacketWriter{141, 0}.u64(gold));
        return;
    }
    if (main == 100) {
        const auto line = in.rest();
        if (line == "/market on") Stalls::Begin(m_merchant);
        if (line == "/market off") Stalls::End(m_merchant);
    } else if (main == 130 && sub == 21) {
        // A siege item in the bag is laid on the ground instead of being dropped, and Lay then
        // decides what the books lose.
        const auto id = in.u32();
        if (const Holding* what = books.FindIn(Holding::Inventory, id);
            what && fate.IsForSieges(what->ware->number))
            return Lay(*what);
        const auto dropped = books.Take(id, Holding::Inventory, static_cast<int>(in.skip(4).u32()));
        // If the books can't take the item, or its ware is disputed, the client's view may be
        // wrong and is put right.
        if (!dropped || books.IsDisputed(*dropped->ware, now)) books.PutRight(id, now, m_tell);
    } else if (main == 130) {
        // Reads from a copy, because the books must still find the id at the start of the request.
        const auto id = PacketReader{in}.u32();
        ASSERT_TRUE(books.Hear(in, now, m_tell)) << "130/" << sub;
        // The server corrects an item without a reason.
        if (fate.Below(30) == 0) books.PutRight(id, now, m_tell);
    } else if (main == 45 && sub == 4) {
        Tell(PacketWriter{45, 4}.u16(30).u8(0).u8(fate.Below(6) > 0).u8(0)); // whether an item can be put in
    } else if (main == 45 || main == 125 || main == 126 || main == 251 || main == 252) {
        // The main number chooses the storage, and for 125 and 126 the sub number does too: 1 to 3
        // mean the normal one, higher ones the paid one. 45/4 was answered above and doesn't get
        // here.
        const int tab = main == 45   ? Holding::Storeroom
                        : main > 200 ? Holding::OwnStorage
                        : sub > 3    ? Holding::PaidStorage
                                     : Holding::Storage;
        // The remainder tells the action: 0 asks for the contents, 1 puts in, 2 takes out. So
        // 125/5 takes something out of the paid storage.
        if (sub % 3 == 0) {
            if (fate.Below(20) == 0) return; // the player may ask again
            if (fate.Below(20) == 0) return Tell({125, 15});
            return books.TellStored(tab, m_tell);
        }
        const auto id = in.u32();
        const int amount = static_cast<int>(in.u32());
        const bool into = sub % 3 == 1;
        books.Store({id, amount, into ? Holding::Inventory : tab, into ? tab : Holding::Inventory}, now,
                    m_tell);
        if (fate.Below(30) == 0) books.PutRight(id, now, m_tell);
    } else if (main == 135) {
        Evolve(in);
    }
}

// An item on the ground stays the player's until the server says otherwise. There is no answer when it is
// allowed.
void HastyPlayer::Lay(const Holding& what) {
    // Read before Take, which can remove the holding that the reference points to.
    const std::uint32_t number = what.ware->number;
    // In one case of five, or if the books can't give the item, nothing is taken and nothing is
    // told.
    if (fate.Below(5) == 0 || !books.Take(what.id, Holding::Inventory, 1)) return;
    ++laid;
    Tell(PacketWriter{86, 1}.u32(m_id).u32(number).upTo(18).u8(1).u8(0).u16(5).u16(5));
    Tell(PacketWriter{86, 3}.u32(fate.Below(2)).u8(1 + fate.Below(8)));
}

void HastyPlayer::Evolve(PacketReader in) {
    constexpr int asks = 10, gone = 5;
    // In the first request four other bytes precede the id. In the later one the id comes first.
    const auto id = in.sub() == asks ? in.skip(4).u32() : in.u32();
    const Holding* what = books.Find(id);
    // The item may have left the bag since the client asked, so the books decide, not the request.
    const bool may = what && what->place == Holding::Inventory;
    if (in.sub() == asks) {
        Tell(PacketWriter{135, 14}.u16(1).u16(may));
        Tell(PacketWriter{135, 11}.u32(id).u16(1).u16(1));
        return Tell({135, 15});
    }
    if (!may) return;
    // Results 1 to 4 leave the books as they are. With 5 the item is lost, and the books must lose
    // it too.
    const int result = 1 + fate.Below(gone);
    if (result == gone) books.Take(id, Holding::Inventory, 1);
    Tell(PacketWriter{135, 14}.u16(2).u16(result));
}

// The client moves first, then the server hears it, then the due answers arrive. An answer to a
// request of this frame can arrive in the same frame if its delay is 0 and nothing is queued
// before it.
void HastyPlayer::Pass(Milliseconds time) {
    game.Frame(time);
    for (const PacketWriter& packet : game.server.Heard()) Hear(packet);
    while (!m_answers.empty() && m_answers.front().due <= game.world.now()) {
        // A copy, since pop_front destroys the element.
        const PacketWriter packet = m_answers.front().packet;
        m_answers.pop_front();
        game.server.Says(packet);
    }
    for (const int id : Windows)
        if (game.ui.windows.IsShown(id)) game.ui.windows.GetWindow(id)->UpdateControls();
    game.ui.windows.GetWindow(ShopFrontWin::Id)->UpdateControls();
}

// The connection breaks, and the player logs in again.
void HastyPlayer::HangUp() {
    // The trade and the stall end before the queue is cleared, so whatever they tell this player
    // is lost with the connection.
    Deals::End(m_trader);
    Stalls::Leave(m_merchant);
    m_answers.clear();
    game.places.reset.Run(ResetPlace::StorageData);
    game.places.reset.Run(Stretch{ResetPlace::Letters, ResetPlace::Storage});
    game.places.reset.Run(ResetPlace::Siege);
    CloseAll();
    // Drops what the client sent while it was closing its windows. The books never hear of it.
    game.server.Heard();
    game.world.items.Clear();
    game.world.OnIntroduced();
    game.world.own.gold = gold;
    // Only what the player carries is sent again. Stored items come when a storage asks for its
    // contents.
    for (const Holding& what : books.all())
        if (what.place < Holding::Storage) Tell(what.Record());
    HearOfWar();
    m_returns = true;
}

// The player defends the castle or attacks it.
void HastyPlayer::HearOfWar() {
    constexpr int defender = 7, attacker = 11;
    // Outside the sieges this packet takes the place of the war news, so a change of mood must be
    // followed by a call of HearOfWar.
    if (fate.mood != Fate::Besieging) return Tell({75, 119});
    // Mei has the id 101 and defends, Li has 102 and attacks.
    game.hero().identity.guild = m_id % 2 == 1 ? defender : attacker;
    Tell(PacketWriter{75, 113}.u16(1).u16(600));
    Tell(PacketWriter{75, 220}.u32(1).u32(defender).u32(attacker).upTo(94));
}

// Mostly a visible slot, sometimes the ground beside the hero or any other point.
Point HastyPlayer::Anywhere() {
    struct Slots {
        int shown;
        Point first;
        Size grid;
    };
    // The first line stands here twice, so that the main part of the bag is chosen twice as often.
    constexpr Slots all[] = {{WindowId::Inventory, {597, 202}, {5, 6}},
                             {WindowId::Inventory, {597, 202}, {5, 6}},
                             {WindowId::Inventory, {599, 29}, {3, 4}},
                             {WindowId::AccessoryRing, {368, 231}, {2, 2}},
                             {WindowId::Bag1, {388, 190}, {5, 2}},
                             {WindowId::Bag2, {388, 290}, {5, 2}},
                             {WindowId::Bag3, {388, 390}, {5, 2}},
                             {WindowId::CStorageUI, {28, 131}, {5, 3}},
                             {WindowId::UxEvolutionEquip, {144, 209}, {1, 1}},
                             {WindowId::UxEvolutionEquip, {67, 526}, {5, 1}},
                             {WindowId::ItemTrade, {26, 166}, {5, 2}},
                             {WindowId::Shop, {32, 120}, {4, 7}},
                             {WindowId::Mail, {44, 355}, {5, 1}},
                             {WindowId::Mail, {45, 378}, {5, 1}}};
    constexpr Point beside{330, 255}, anvil{144, 209};
    if (fate.Below(6) == 0 && game.ui.windows.IsShown(WindowId::UxEvolutionEquip)) return anvil;
    const int seldom = fate.mood < Fate::Trading ? 1 : 10; // each step would end a trade
    if (fate.Below(40 * seldom) == 0) return beside;
    if (fate.Below(60 * seldom) == 0) {
        const int x = fate.Below(800);
        return {x, fate.Below(459)};
    }
    // Draws again while the chosen window is closed. One such draw in 30, or in 300 during deals
    // and letters, is accepted all the same, so the loop ends even when all windows are closed.
    for (;;) {
        const auto& [shown, first, grid] = all[fate.Below(static_cast<int>(std::size(all)))];
        if (!game.ui.windows.IsShown(shown) && fate.Below(30 * seldom) > 0) continue;
        const int wide = shown == WindowId::AccessoryRing ? 176 : shown == WindowId::Mail ? 45 : 38;
        const int column = fate.Below(grid.width);
        // The third column and second row of Bag1 give {388 + 2 * 38, 190 + 38}, which is {464,
        // 228}.
        return first + Point{wide * column, 38 * fate.Below(grid.height)};
    }
}

// Makes at most one move and returns. The checks come from the most urgent to the least, and the
// switch holds the ordinary moves.
void HastyPlayer::Act() {
    auto& screen = game.screen;
    m_returns = m_returns && waits();
    if (m_returns) return; // the items haven't arrived yet after the login
    // The player mostly watches the fire.
    if (evolution.fire() == Evolution::Fire::Burns && fate.Below(20) > 0) return;
    if (evolution.ready() && fate.Below(4) == 0) return evolution.Evolve();
    // Most moves need the bag, so a closed one is opened again in three cases of four.
    if (!game.ui.windows.IsShown(WindowId::Inventory) && fate.Below(4) > 0)
        return game.ui.windows.ShowWindow(1, WindowId::Inventory), void();
    // Two times out of three the player ignores the open question and goes on, as the requests
    // behind it must survive that.
    if (game.ui.windows.IsPopupActive() && fate.Below(3) == 0) {
        constexpr Point ok{350, 443}, yes{350, 420};
        if (game.ui.windows.IsShown(WindowId::ItemTradeAgree)) return Look(), void(screen.Click(yes));
        return game.ui.edits.focused() == &game.ui.edits[21] ? void(screen.Click(ok))
                                                             : screen.Press(Key::Enter);
    }
    if (fate.mood == Fate::Writing && fate.Below(2) == 0) return UsePost();
    if (fate.mood == Fate::Besieging && fate.Below(3) == 0) return Besiege();
    // Four of the fifteen numbers, 11 to 14, fall to the default, so dragging is the most frequent
    // move.
    switch (fate.Below(15)) {
    case 0: {
        const bool opens = fate.Below(6) > 0;
        return game.ui.windows.ShowWindow(opens, Windows[fate.Below(6)]), void();
    }
    case 1:
        if (game.ui.windows.IsShown(WindowId::InventorySortUI)) screen.Click({500, 445 - 21 * fate.Below(4)});
        return;
    case 2:
    case 3:
        return screen.RightClick(Anywhere());
    case 4:
        // Normally gives only while more than 12 slots are free. The exceptions let the bag fill
        // up sometimes.
        if (game.world.items.CountFree(Inventory) > 12 || fate.Below(20) == 0) Give();
        return;
    case 5: // starts typing a number that may never be confirmed
        return screen.Type(std::to_string(fate.Below(40)));
    case 6:
        return screen.Press(fate.Below(8) == 0 ? Key::Escape : Key::Enter);
    case 7:
        // Lets go without having pressed in this move, which also ends whatever an earlier move
        // has left in the hand.
        return screen.Release(Anywhere());
    case 8:
    case 9:
    case 10:
        return fate.mood == Fate::Trading || fate.mood == Fate::Selling ? Deal() : OpenSomething();
    default: {
        // Two statements, so that every compiler calls them in the same order.
        const Point from = Anywhere(), to = Anywhere();
        return screen.Drag(from, to);
    }
    }
}

// Opens a storage or the anvil, beside the bag from which it takes items.
void HastyPlayer::OpenSomething() {
    constexpr StorageMode modes[] = {StorageMode::AtKeeper, StorageMode::ByCharm, StorageMode::Belonging,
                                     StorageMode::ByTalisman};
    auto& windows = game.ui.windows;
    if (fate.Below(8) == 0) {
        windows.ShowWindow(0, Windows[6 + fate.Below(4)]);
    } else if (fate.mood == Fate::Storing) {
        if (fate.Below(6) == 0) return storage.ShowTab(fate.Below(2) == 0);
        if (fate.Below(3) == 0) storage.OpenManor(1);
        // Two times out of three the choice is among the first two modes only. Each of these gets
        // 1/3 + 1/12 = 5/12, and each of the others 1/12.
        storage.Open(modes[fate.Below(fate.Below(3) > 0 ? 2 : 4)]);
    } else if (fate.mood == Fate::Forging) {
        if (windows.IsShown(WindowId::UxEvolutionEquip)) return evolution.Evolve();
        windows.ShowWindow(1 + fate.Below(2), WindowId::UxEvolutionEquip);
    }
    windows.ShowWindow(1, WindowId::Inventory);
}

// Takes an item from the panel at the right edge, which the open bag would cover, and puts it on the ground
// with the next click.
void HastyPlayer::Besiege() {
    constexpr Point panel{765, 150}, beside{330, 255};
    constexpr Cell free{69, 132};
    set_char_position(game.hero(), free); // back to free ground, as items can't be put on a wall
    // In one case of four the windows stay, and the click may hit the bag instead of the panel.
    if (fate.Below(4) > 0) CloseAll();
    game.screen.Click(panel + Point{0, 37 * fate.Below(4)});
    // Sometimes the second click is left out, and a later move meets the chosen item.
    if (fate.Below(8) > 0) game.screen.Click(beside);
}

// The two players trade, or one visits the other's stall.
void HastyPlayer::Deal() {
    constexpr Point agree{45, 126}, plus{187, 130}, openOrBuy{145, 443};
    auto& windows = game.ui.windows;
    auto& screen = game.screen;
    // Read once, so the branches below judge the state from before this move's clicks.
    const auto mode = market.state().mode;
    if (windows.IsShown(WindowId::ItemTrade)) {
        if (fate.Below(2) == 0) Look();
        screen.Click(agree);
    } else if (mode == CPrivateMarket::Visiting) {
        screen.Click(plus + Point{0, 38 * fate.Below(3)});
        if (fate.Below(2) == 0) screen.Click(openOrBuy);
    } else if (mode == CPrivateMarket::SettingUp && fate.Below(3) > 0) {
        if (fate.Below(2) == 0) screen.Click(openOrBuy);
    } else if (fate.mood == Fate::Trading) {
        // Asks on the server's side directly, without a click in this client. Visiting a stall
        // works the same way.
        Deals::Ask(m_trader, other->m_trader);
    } else if (mode != CPrivateMarket::Closed) {
        game.chat.SubmitChatLine(fate.Below(5) == 0 ? "/market off" : "/market on");
    } else if (other->market.state().selling) {
        Stalls::Visit(m_merchant, &other->m_merchant);
    } else if (other->market.state().mode == CPrivateMarket::Closed) {
        // Begins a stall only if the other has none. While the other is still setting one up, this
        // player waits.
        game.chat.SubmitChatLine("/market on");
    }
    if (fate.Below(4) == 0) windows.ShowWindow(1, WindowId::Inventory);
}

// The player sends parcels to the other one, and opens those received.
void HastyPlayer::UsePost() {
    auto& windows = game.ui.windows;
    const int row = fate.Below(3);
    // True as soon as one item lies in the parcel.
    const bool isFilled = !std::ranges::all_of(game.world.items[post.parcel.place()], &equip_data::empty);
    if (windows.IsShown(WindowId::MailFrontWin))
        return game.screen.Press(fate.Below(5) == 0 ? Key::Escape : Key::Enter);
    if (isFilled && !post.parcel.isOpen() && fate.Below(20) > 0) return; // the server is checking the parcel
    // A title means that a letter is open. It is mostly emptied first: one time in five the gold
    // is taken, otherwise a random slot is tried, even an empty one.
    if (!post.content().title.empty() && fate.Below(40) > 0)
        return fate.Below(5) == 0 ? post.TakeGold() : game.moves.Use({Letter, fate.Below(Parcel::Slots)});
    if (post.parcel.isOpen() && fate.Below(3) > 0) return game.moves.Use({Inventory, fate.Below(30)});
    switch (fate.Below(6)) {
    case 0:
        // 0 closes the window, 1 to 3 open it.
        windows.ShowWindow(fate.Below(4), WindowId::Mail);
        break;
    case 1:
        windows.ShowWindow(0, WindowId::Mail);
        return void(game.services.Serve(NpcService::PostBox, {}));
    case 2:
        post.Choose(row);
        return fate.Below(4) == 0 ? post.ReturnChosen() : post.DeleteChosen();
    case 3:
        return post.Read(row);
    default:
        if (isFilled)
            post.parcel.Send({"Somebody", "Things", "For later", static_cast<std::uint64_t>(fate.Below(50))});
        else
            windows.ShowWindow(Mail::Writing, WindowId::Mail);
    }
    windows.ShowWindow(1, WindowId::Inventory);
}

// Must give the same kind of sorted lines as OnClient, or the comparison would report every item.
std::vector<HastyPlayer::Line> HastyPlayer::InBooks() const {
    std::vector<Line> lines;
    for (const Holding& what : books.all())
        if (what.place < Holding::Storage)
            lines.emplace_back(what.place, fate.NumberOf(what.ware->number, what.id), what.ware->number,
                               what.amount);
    std::ranges::sort(lines);
    return lines;
}

std::vector<HastyPlayer::Line> HastyPlayer::OnClient() const {
    // The numbers are the places in the books. Some containers share one, such as Worn and
    // Accessories, so a thing that lies in the wrong one of the two isn't noticed.
    constexpr std::pair<ItemContainer, int> places[] = {
        {Inventory, 0}, {Waiting, 0}, {Worn, 1}, {Accessories, 1}, {Bag1, 11}, {Bag2, 12}, {Bag3, 13}};
    std::vector<Line> lines;
    for (const auto& [place, number] : places)
        for (const equip_data& item : game.world.items[place])
            if (!item.empty())
                lines.emplace_back(number, fate.NumberOf(item.serial, static_cast<std::uint32_t>(item.id)),
                                   item.serial, item.amount);
    std::ranges::sort(lines);
    return lines;
}

// Compares the storage that is open at the moment, so it has to run before CloseAll. A closed one
// is skipped.
void HastyPlayer::CompareStored() {
    if (!storage.isOpen()) return;
    const int tab = storage.kind().mode == StorageMode::Manor ? Holding::Storeroom
                    : !storage.kind().ofCharacter             ? Holding::OwnStorage
                    : storage.paying()                        ? Holding::PaidStorage
                                                              : Holding::Storage;
    // Adds up amounts by ware, because the stacks may be divided differently: 5 and 7 on one side
    // equal 12 on the other.
    std::map<std::uint32_t, int> known, shown;
    for (const Holding& what : books.all())
        if (what.place == tab) known[what.ware->number] += what.amount;
    for (const equip_data& item : game.world.items[storage.place()])
        if (!item.empty()) shown[item.serial] += item.amount;
    EXPECT_EQ(shown, known) << "tab " << tab;
}

struct InventoryBooksTest : testing::Test {
    Fate fate;
    // Both players draw from fate while they are built, so it is declared first, and their order
    // decides who gets which gifts.
    HastyPlayer mei{fate, 101}, li{fate, 102};
    std::array<HastyPlayer*, 2> both{&mei, &li};

    void SetUp() override {
        mei.other = &li;
        li.other = &mei;
        Settle();
    }
    void Settle() {
        // 60 frames of 50 make 3000, more than the longest delay of just under 2000. This leaves
        // time for answers to requests that arise at the beginning.
        for (int frame = 0; frame < 60; ++frame)
            for (HastyPlayer* player : both) player->Pass(50);
        for (HastyPlayer* player : both) ASSERT_FALSE(player->waits());
    }
    // Everything that chance hasn't let the players do yet.
    std::vector<std::pair<int, int>> Undone() const {
        // Each of these requests must come from at least one of the players, or the test would
        // pass without having tried it.
        constexpr std::pair<int, int> all[] = {
            {130, 1},  {130, 2}, {130, 3}, {130, 4}, {130, 17}, {130, 18}, {130, 21}, {130, 51}, {130, 52},
            {130, 53}, {125, 1}, {125, 2}, {45, 1},  {45, 2},   {135, 10}, {135, 13}, {50, 2},   {50, 3},
            {50, 4},   {50, 5},  {50, 6},  {50, 7},  {23, 2},   {23, 6},   {23, 35},  {114, 5},  {114, 14}};
        std::vector<std::pair<int, int>> undone;
        for (const auto& request : all)
            if (!mei.heard.contains(request) && !li.heard.contains(request)) undone.push_back(request);
        // Number of siege items put on the ground.
        if (std::min(mei.laid, li.laid) <= 5) undone.emplace_back(86, 1);
        return undone;
    }
};

TEST_F(InventoryBooksTest, AgreeAfterThousandsOfHastyMoves) {
    constexpr int least = 2 * Fate::Moods, most = 10 * Fate::Moods;
    // There are seven moods, so at least 14 rounds are played and at most 70. After the 14th the
    // test stops as soon as nothing is undone.
    for (int round = 0; (round < least || (round < most && !Undone().empty())) && !HasFailure(); ++round) {
        fate.mood = static_cast<Fate::Mood>(round % Fate::Moods);
        for (HastyPlayer* player : both) player->HearOfWar();
        for (int move = 0; move < 400 && !HasFailure(); ++move) {
            const Milliseconds pause = fate.Below(4) == 0 ? 200 : 17;
            for (HastyPlayer* player : both) {
                // With 800 turns in a round, a connection breaks a little less than once per round
                // on average.
                if (fate.Below(1000) == 0)
                    player->HangUp();
                else
                    player->Act();
                player->Pass(pause);
            }
        }
        // The late answers must arrive while the storages are still open, or CompareStored would
        // see an old state.
        Settle();
        std::uint64_t coins = 0;
        for (HastyPlayer* player : both) {
            player->CompareStored();
            player->CloseAll();
        }
        // Closing windows can send further requests, which need their answers before the bags are
        // compared.
        Settle();
        for (HastyPlayer* player : both) {
            const auto client = player->OnClient(), known = player->InBooks();
            std::vector<HastyPlayer::Line> wrong;
            // Needs both lists sorted. It keeps the lines that one side has and the other lacks,
            // including a line that one side has once too often.
            std::ranges::set_symmetric_difference(client, known, std::back_inserter(wrong));
            EXPECT_THAT(wrong, testing::IsEmpty()) << "after round " << round;
            EXPECT_EQ(player->goldOnClient(), player->gold);
            coins += player->gold + player->goldOnItsWay();
        }
        // Each player started with 1'000'000. A trade or parcel that paid twice or lost coins
        // would change the sum, even if client and books agreed.
        EXPECT_EQ(coins, 2'000'000u);
    }
    EXPECT_THAT(Undone(), testing::IsEmpty());
}

} // namespace
