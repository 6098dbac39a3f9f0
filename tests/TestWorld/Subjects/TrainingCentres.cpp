// Five training centres: one is open, one is for sale, one waits for its highest bidder, one belongs to a
// player who wants to sell it, and one has no mark. An hour in them lasts five seconds.

#include "Support/At.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Boards.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"
#include "TestWorld/Subject.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// It also times the auctions: a bid has to stand for one Hour, and a house that its owner puts up
// is sold after two, which makes ten seconds.
constexpr auto Hour = 5s;
constexpr int Main = 177, Auction = 176;
// Indexed with the house number minus one, so it needs an entry for each element of m_houses:
// centre 4 has its door in column 19.
constexpr int Doors[] = {3, 8, 15, 19, 24}; // columns of the lane in which the doors are
constexpr int DoorRow = 103;

// The values go to the client as they are, and text group 399 has the matching words at indices 1
// to 3, so they can't be renumbered. Win moves a house from ForBids to ToBePaid, Sell makes it
// Owned, and its owner can bring it back to ForBids with Auction message 14.
enum State { ForBids = 1, ToBePaid, Owned };

// The number has to be the index in m_houses plus one, as Find and Doors count on it. Timers keep
// pointers and references to houses, so a house must stay at its address while the game runs.
struct House {
    int number, level, state;
    std::uint64_t fee;
    const char* master; // the owner, one of the server's players; null: none
    const char* motto;
    std::uint16_t colour; // 0: no mark
    // At first the lowest bid that is accepted, then the latest accepted bid, and in the end the
    // sum that the winner pays.
    std::uint64_t price = 0;

    // The constructor fills both from master and motto. Ownership is decided by comparing owner
    // with a character's name; an empty owner means that the house belongs to nobody.
    std::string owner = {}, title = {};
    // Either empty or exactly 512 bytes, for 16 by 16 pixels of two bytes. ShowMark cuts it into
    // four pieces without checking the size again.
    std::vector<std::byte> mark = {};
    std::uint64_t balance = 250'000, savings = 120'000;
    // The key is the character's id, so somebody who joins twice is still listed once.
    std::map<std::uint32_t, std::string> members = {};
    int flowers = 3, bids = 0;
    bool blooms = false;
    // Name of whoever made the latest accepted bid. While it is empty, any player may pay for a
    // house that is ToBePaid.
    std::string bidder = {};
};

// Kept with each character. Setting seesPlates to false is the way to ask for the plates:
// LookAfter sends them on its next run in the village and sets the flag again.
struct CentreGuest {
    bool seesPlates = false, hasLoan = false;
    Spot place = {};
    int house = 0; // number of the centre in which the hero is
    // Time of the game's loop at which the paid lesson ends; it has a meaning only while house
    // isn't 0.
    Milliseconds until = 0;
};

class Lane {
public:
    // Prepares the houses before it registers any handler. The handlers and timers capture this,
    // so the Lane must not move or go away before the game does.
    explicit Lane(Game& game) : m_game{game} {
        for (House& house : m_houses) {
            if (house.master) house.owner = FromUtf8(house.master);
            house.title = FromUtf8(house.motto);
            // Without a colour the mark stays empty, and ShowMark then sends nothing for this
            // house.
            if (house.colour == 0) continue;
            ByteWriter mark;
            for (int i = 0; i < 256; ++i) {
                const int x = i % 16 - 8, y = i / 16 - 8;
                // Draws a chequered disc. Pixel 0 has x = y = -8, and 128 is more than 60, so it
                // lies outside and gets 0xF81F. Pixel 136 is the centre and gets the house's
                // colour. Pixel 139 has x = 3, y = 0, and the odd sum 1 makes it white. A sum of
                // -1 leaves the remainder -1, which isn't zero and so counts as odd too.
                mark.u16(x * x + y * y > 60 ? 0xF81F : (x / 3 + y / 3) % 2 ? 0xFFFF : house.colour);
            }
            house.mark = mark.data();
        }
        game.entered.push_back([this](Player& player) { Introduce(player); });
        game.moved.push_back([](Player& player) {
            constexpr int step = 2; // a player who comes from further away hasn't seen the centres yet
            auto& guest = player.character->Its<CentreGuest>();
            // The exchange stores the new place and hands back the earlier one, so each move is
            // measured from the move before.
            const Spot before = std::exchange(guest.place, player.character->place);
            if (before.DistanceTo(guest.place) > step) guest.seesPlates = false;
        });
        // Lessons are checked once a second, so one can last up to about a second longer than was
        // paid for.
        game.loop.Every(1s, [this] { LookAfter(); });
        game.loop.Every(12s, [this] { ReceiveGuests(); });
        ServeGuests();
        ServeOwners();
        ServeAuction();
    }

    // Gives the first house in order of number, even if the player owns several, and null if he
    // owns none.
    House* Of(const Player& player) {
        const auto found = std::ranges::find(m_houses, player.character->name, &House::owner);
        return found == m_houses.end() ? nullptr : &*found;
    }
    House& first() { return m_houses[0]; }

    void MakeCurrent(Player& player, const House& house) {
        player.Send(PacketWriter{Main, 24}.u8(house.number));
    }
    // Only an owner gets the offer. His consent arrives as message 39, whose handler uses Fortune
    // again and doesn't read a price from the packet.
    void OfferToBuy(Player& player) {
        if (Of(player)) player.Send(PacketWriter{Main, 38}.text(FromUtf8("老钱"), 13).u64(Fortune));
    }
    // The answer arrives as message 41. Its handler asks ForSale once more, because the house may
    // have been sold while the player was thinking.
    void OfferToSell(Player& player) {
        if (const House* house = ForSale())
            player.Send(PacketWriter{Main, 40}.u8(house->number).u64(Fortune));
    }

private:
    // The price in both offers. Lend hands out twice as much, 60 million, so one such house still
    // leaves money for lessons and bids.
    static constexpr std::uint64_t Fortune = 30'000'000;
    static constexpr std::uint64_t CharmPrice = 500; // of the first one; each of the others costs more

    // House numbers come from packets, so they are checked here before they become an index: 1 to
    // 5 give a house, 0 and 6 give null. Callers have to test the result.
    House* Find(int number) {
        return number >= 1 && number <= static_cast<int>(m_houses.size()) ? &At(m_houses, number - 1)
                                                                          : nullptr;
    }
    // Tied to the fourth element and to its first owner. As soon as Sell has changed the owner,
    // this gives null and the offer is over.
    House* ForSale() { return m_houses[3].owner == FromUtf8("阿龙") ? &m_houses[3] : nullptr; }
    // Gives null both for a number that doesn't exist and for somebody else's house, so one test
    // is enough for the handlers of owners.
    House* Own(const Player& player, int number) {
        House* house = Find(number);
        return house && house->owner == player.character->name ? house : nullptr;
    }
    void TellAll(const PacketWriter& news) {
        for (auto* player : m_game.players()) player->Send(news);
    }
    // Gives the player money, as nobody could afford these houses at first.
    void Lend(Player& player) {
        // The exchange returns the old flag while setting it, so a character is paid once, however
        // often Train or the auction list calls this.
        if (!std::exchange(player.character->Its<CentreGuest>().hasLoan, true))
            Pay(player.character->name, 2 * Fortune);
    }
    // Takes the whole price or nothing, and a price of 0 succeeds. Since success has already
    // changed the wallet, callers put this last in their conditions, after all the other checks.
    static bool Charge(Player& player, std::uint64_t price) {
        auto& gold = player.character->Its<Wallet>().gold;
        if (gold < price) return false;
        gold -= price;
        TellWallet(player);
        return true;
    }
    // Does nothing if nobody of that name is found. A character for whom PlayerOf gives no player
    // still gets the gold, and only the message about the wallet is left out.
    void Pay(const std::string& whom, std::uint64_t price) {
        Character* person = FindPerson(m_game, whom);
        if (!person) return;
        person->Its<Wallet>().gold += price;
        if (Player* player = PlayerOf(m_game, *person)) TellWallet(*player);
    }

    PacketWriter Basics(const House& house) const {
        return PacketWriter{Main, 1}.u8(house.number).u8(house.state).u64(house.balance).u64(house.savings);
    }
    PacketWriter Entry(const House& house) const {
        return PacketWriter{Main, 28}
            .u8(house.number)
            .u8(house.level)
            .u64(house.fee)
            .text(house.owner, 13)
            .u8(house.blooms);
    }
    // The caller's function decides who gets the packets: Introduce passes one player, HangMark
    // everybody. The size goes first, then the pieces in order, then the closing message 18. Piece
    // 3 holds bytes 384 to 511.
    template <typename Tell>
    void ShowMark(const House& house, Tell tell) const {
        if (house.mark.empty()) return;
        tell(PacketWriter{Main, 16}.u8(house.number).u32(16).u32(16).u32(0));
        for (std::size_t piece = 0; piece < 4; ++piece)
            tell(PacketWriter{Main, 17}
                     .u8(house.number)
                     .u8(piece)
                     .bytes(std::span{house.mark}.subspan(128 * piece, 128)));
        tell(PacketWriter{Main, 18}.u8(house.number));
    }

    // Sends a new player all that he needs to know about the centres: the tables for the levels,
    // the charms, and then each house with its title, entry and mark. Only the plates wait for
    // LookAfter.
    void Introduce(Player& player) {
        player.character->Its<CentreGuest>().seesPlates = false;
        PacketWriter levels{Main, 19};
        // Three columns of ten values follow each other, not ten rows. The first falls from 47 to
        // 20, the second grows with the square of the level from 100,000 to 10 million, the third
        // evenly from 30,000 to 300,000.
        for (int level = 1; level <= 10; ++level) levels.u8(50 - 3 * level);
        for (std::uint64_t level = 1; level <= 10; ++level) levels.u64(level * level * 100'000);
        for (std::uint64_t level = 1; level <= 10; ++level) levels.u64(level * 30'000);
        player.Send(levels);
        // The price has to follow the same formula as in BuyCharm, which refuses any other sum:
        // charm 13 costs 13 * 500 = 6,500.
        for (std::uint64_t charm = 1; charm <= 13; ++charm)
            player.Send(
                PacketWriter{Main, 2}.u8(charm).u8(2).u8(20).u8(1).u8(12).u64(charm * CharmPrice).u64(0));
        for (const House& house : m_houses) {
            player.Send(Basics(house));
            player.Send(PacketWriter{Main, 27}.u8(house.number).chars(house.title, 120));
            player.Send(Entry(house));
            player.Send(PacketWriter{Main, 30}.u8(house.number).u16(0).u8(7));
            ShowMark(house, [&player](const PacketWriter& news) { player.Send(news); });
        }
    }

    // Sends the plates to players who enter the village. Those whose time is over can extend it.
    void LookAfter() {
        for (auto* player : m_game.players()) {
            auto& guest = player->character->Its<CentreGuest>();
            // The exchange stands last on purpose. It runs only for a player who is in zone 0 and
            // not travelling, so the flag isn't used up before the plates can be sent.
            if (player->character->place.zone == 0 && player->travels == 0 &&
                !std::exchange(guest.seesPlates, true))
                for (const House& house : m_houses)
                    player->Send(PacketWriter{Main, 22}
                                     .u8(house.number)
                                     .u16(0)
                                     .u16(Doors[house.number - 1])
                                     .u16(DoorRow));
            // Clearing the house within the exchange makes sure that the end of a lesson is
            // reported once and not every second.
            if (guest.house != 0 && m_game.loop.Now() > guest.until)
                player->Send(PacketWriter{Main, 46}.u8(std::exchange(guest.house, 0)));
        }
    }

    // Credits each owned house with one fee, as if a guest had paid for an hour. House 4 goes from
    // 250,000 to 950,000 in the first round. Houses that are up for bids or wait for payment earn
    // nothing.
    void ReceiveGuests() {
        for (House& house : m_houses) {
            if (house.state != Owned || house.owner.empty()) continue;
            house.balance += house.fee;
            TellAll(Basics(house));
        }
    }

    // Serves both the first visit and the extension. The loan comes before the charge, so that
    // even the first lesson can be paid.
    void Train(Player& player, int number, int hours) {
        House* house = Find(number);
        Lend(player);
        // Charge comes last, after the house and the range of hours have been checked, so a wrong
        // request costs nothing. Three hours in centre 1 cost 3 * 20,000 = 60,000.
        const bool pays =
            house && hours >= 1 && hours <= 12 && Charge(player, house->fee * static_cast<unsigned>(hours));
        player.Send(PacketWriter{Main, 4}.u8(!pays));
        if (!pays) return TellLine(m_game, *player.character, FromUtf8("钱不够，不能进道馆。"));
        house->balance += house->fee * static_cast<unsigned>(hours);
        auto& guest = player.character->Its<CentreGuest>();
        const Milliseconds now = m_game.loop.Now();
        // In the same centre new hours are added to what is left: with 4 seconds left, three hours
        // give 4 + 15 = 19 seconds. The maximum covers a lesson that has run out but that
        // LookAfter hasn't cleared yet. A change to another centre starts from now and drops the
        // rest.
        const Milliseconds paidUntil = guest.house == number ? std::max(guest.until, now) : now;
        guest.house = number;
        guest.until = paidUntil + static_cast<Milliseconds>(hours) *
                                      std::chrono::duration_cast<std::chrono::milliseconds>(Hour).count();
        TellLine(m_game, *player.character, Sprintf(FromUtf8("你在道馆练功%d小时，神清气爽。"), hours));
    }

    // Registers a message that only the owner of the house may send. The first byte is the house
    // number; the method gets the reader behind it, with the rest of the packet. Messages from
    // anybody else are dropped without an answer.
    void Hear(int sub, void (Lane::*does)(Player&, House&, PacketReader)) {
        m_game.InWorld(Main, sub, [this, does](Player& player, PacketReader in) {
            if (House* house = Own(player, in.u8())) (this->*does)(player, *house, in);
        });
    }

    void ServeGuests() {
        m_game.InWorld(Main, 3, [this](Player& player, PacketReader in) {
            // Message 3 has one more byte between the number and the hours, message 47 hasn't.
            // Apart from that, both do the same.
            const int number = in.u8(), hours = in.skip(1).u8();
            Train(player, number, hours);
        });
        m_game.InWorld(Main, 47, [this](Player& player, PacketReader in) {
            const int number = in.u8(), hours = in.u8();
            Train(player, number, hours);
        });
        m_game.InWorld(Main, 25, [](Player& player, PacketReader in) {
            player.Send(PacketWriter{Main, 20}.u8(in.u8()));
        });
        m_game.InWorld(Main, 26, [this](Player& player, PacketReader) {
            for (const House& house : m_houses) player.Send(Entry(house));
        });
        m_game.InWorld(Main, 29, [](Player& player, PacketReader) {
            player.character->Its<CentreGuest>().seesPlates = false;
        });
        m_game.InWorld(Main, 43, [this](Player& player, PacketReader in) {
            House* house = Find(in.u8());
            // One flower at a time for each house. A house starts with 3, so a fourth request ends
            // here without an answer.
            if (!house || house->blooms || house->flowers == 0) return;
            --house->flowers;
            house->blooms = true;
            player.Send(PacketWriter{Main, 44}.u8(house->number).u8(0));
            TellAll(Entry(*house));
            // The pointer stays valid for the ten seconds because the houses live in a fixed array
            // in the Lane. Until then blooms keeps a second flower from being used.
            m_game.loop.After(10s, [this, house] {
                house->blooms = false;
                TellAll(PacketWriter{Main, 45}.u8(house->number));
            });
        });
        // The answer of a player to the invitation from Invite; any value other than 1 declines.
        m_game.InWorld(Main, 36, [this](Player& player, PacketReader in) {
            const int number = in.u8();
            if (in.u8() == 1) Join(number, *player.character);
        });
        // One of the server's own people accepts an invitation at once: the message that asks a
        // player is handled here as consent.
        LocalsOf(m_game).On(Main, 35, [this](Local& local, PacketReader in) { Join(in.u8(), local); });
    }

    // Takes a Character, so that players and the server's people can both join. The owner sees the
    // new list at once if he is a player.
    void Join(int number, const Character& who) {
        House* house = Find(number);
        if (!house) return;
        house->members[who.id] = who.name;
        if (Character* owner = FindPerson(m_game, house->owner))
            if (Player* player = PlayerOf(m_game, *owner)) ShowMembers(*player, *house);
    }

    // The message with the numbers goes first, then one message for each member, in order of id
    // because the map is sorted.
    void ShowMembers(Player& player, const House& house) {
        const auto count = house.members.size();
        player.Send(PacketWriter{Main, 31}.u8(house.number).u8(count).u8(20).u8(count).u8(10));
        for (const auto& [id, name] : house.members)
            player.Send(PacketWriter{Main, 33}.u8(house.number).u32(id).text(name, 13));
    }

    void ServeOwners() {
        Hear(5, &Lane::BuyCharm);
        Hear(7, &Lane::ChangeTitle);
        Hear(9, &Lane::ChangeFee);
        Hear(11, &Lane::MoveMoney);
        Hear(14, &Lane::AllowMark);
        Hear(17, &Lane::TakeMark);
        Hear(18, &Lane::HangMark);
        Hear(32, &Lane::ListMembers);
        Hear(34, &Lane::Invite);
        Hear(37, &Lane::Expel);
        // This packet carries no house number, so the house is looked up by its owner.
        m_game.InWorld(Main, 39, [this](Player& player, PacketReader in) {
            House* house = Of(player);
            if (in.u32() == 1 && house) Sell(*house, FromUtf8("老钱"), Fortune);
        });
        m_game.InWorld(Main, 41, [this](Player& player, PacketReader in) {
            House* house = Find(in.u8());
            // The sender must agree, the house must still be the one for sale, and only then is
            // the money taken. If any of this fails, nothing changes.
            if (in.u32() == 1 && house && house == ForSale() && Charge(player, Fortune))
                Sell(*house, player.character->name, Fortune);
        });
    }

    // Pays the former owner but takes nothing from the buyer, so handlers that sell to a player
    // have to call Charge first.
    void Sell(House& house, const std::string& to, std::uint64_t price) {
        // Has to come before the next line, which overwrites the name of the person to be paid.
        Pay(house.owner, price);
        house.owner = to;
        house.state = Owned;
        house.members.clear();
        TellAll(Basics(house));
        TellAll(Entry(house));
    }

    // Works out the price itself and compares it with the sum in the packet: charm 2 with strength
    // 3 for 4 hours costs 2 * 500 * 3 * 4 = 12,000. The largest bytes give more than 32 bits can
    // hold, so the factors are 64 bits wide.
    void BuyCharm(Player& player, House&, PacketReader in) {
        const std::uint64_t charm = in.skip(1).u8(), strength = in.u8(), hours = in.u8();
        const std::uint64_t price = charm * CharmPrice * strength * hours;
        const bool pays = price == in.u64() && Charge(player, price);
        player.Send(PacketWriter{Main, 6}.u8(!pays));
        TellLine(m_game, *player.character, FromUtf8(pays ? "客人们会感谢你的符咒。" : "钱不够。"));
    }
    void ChangeTitle(Player& player, House& house, PacketReader in) {
        house.title = in.text(120);
        player.Send(PacketWriter{Main, 8}.u32(0));
        TellAll(PacketWriter{Main, 27}.u8(house.number).chars(house.title, 120));
    }
    // The new fee counts for later lessons and for the next round of ReceiveGuests; lessons
    // already paid keep their time.
    void ChangeFee(Player& player, House& house, PacketReader in) {
        house.fee = in.u64();
        player.Send(PacketWriter{Main, 10}.u8(0).u64(house.fee));
        TellAll(Entry(house));
    }
    void MoveMoney(Player& player, House& house, PacketReader in) {
        const bool putsIn = in.u8() == 1;
        const auto amount = in.u64();
        // Paying in already takes the gold here, while for taking out only the balance is checked
        // and Pay follows below.
        const bool can = putsIn ? Charge(player, amount) : house.balance >= amount;
        if (can && !putsIn) Pay(player.character->name, amount);
        // The numbers are unsigned, so 0 - amount wraps round and the sum wraps back: 250,000 with
        // 50,000 taken out gives 200,000. This holds because the check above ensures that the
        // balance covers the amount.
        if (can) house.balance += putsIn ? amount : 0 - amount;
        player.Send(PacketWriter{Main, 12}.u8(!can).u64(house.balance));
    }
    // First of three steps to a new mark. It makes room for 512 bytes, TakeMark fills them piece
    // by piece, and HangMark shows the result to everybody.
    void AllowMark(Player& player, House& house, PacketReader) {
        house.mark.assign(512, {});
        player.Send(PacketWriter{Main, 15}.u32(0));
    }
    void TakeMark(Player&, House& house, PacketReader in) {
        const std::size_t piece = in.u8();
        const auto pixels = in.bytes(128);
        // Both checks keep the copy inside the mark: piece 3 starts at byte 384 and ends at the
        // last one. A house without a mark ignores the pieces until AllowMark has made room.
        if (piece < 4 && house.mark.size() == 512)
            std::ranges::copy(pixels, house.mark.begin() + static_cast<std::ptrdiff_t>(128 * piece));
    }
    void HangMark(Player&, House& house, PacketReader) {
        ShowMark(house, [this](const PacketWriter& news) { TellAll(news); });
    }
    void ListMembers(Player& player, House& house, PacketReader) { ShowMembers(player, house); }
    // Nobody becomes a member here; that happens in Join, once the guest has agreed.
    void Invite(Player& player, House& house, PacketReader in) {
        if (Character* guest = FindPerson(m_game, in.name()))
            SendTo(m_game, *guest, PacketWriter{Main, 35}.u8(house.number).text(player.character->name, 13));
    }
    void Expel(Player& player, House& house, PacketReader in) {
        // An id that isn't in the list removes nothing, and the owner still gets the current list.
        house.members.erase(in.u32());
        ShowMembers(player, house);
    }

    void ServeAuction() {
        m_game.InWorld(Auction, 1, [this](Player& player, PacketReader) {
            // Whoever opens the list gets the loan, so he has money before he can bid or pay.
            Lend(player);
            for (const House& house : m_houses)
                player.Send(PacketWriter{Auction, 2}.u8(house.number).u8(0).u8(house.state).u8(house.bids));
            player.Send({Auction, 3});
        });
        m_game.InWorld(Auction, 4, [this](Player& player, PacketReader in) {
            if (const House* house = Find(in.u8()))
                player.Send(PacketWriter{Auction, 5}
                                .u8(house->number)
                                .u8(0)
                                .u8(house->level)
                                .u16(0)
                                .name(house->owner));
        });
        // Two questions with the same answer, the current price; the reply has the number after
        // the question, 7 or 10.
        for (const int asks : {6, 9})
            m_game.InWorld(Auction, asks, [this, asks](Player& player, PacketReader in) {
                if (const House* house = Find(in.u8()))
                    player.Send(PacketWriter{Auction, asks + 1}.u64(house->price));
            });
        m_game.InWorld(Auction, 8, [this](Player& player, PacketReader in) {
            House* house = Find(in.u8());
            const auto bid = in.u64();
            // A bid equal to the price is enough, so 50,000 wins the first round for house 2. No
            // gold is taken here; the winner pays with message 11.
            if (house && house->state == ForBids && bid >= house->price)
                Win(*house, player.character->name, bid);
        });
        m_game.InWorld(Auction, 11, [this](Player& player, PacketReader in) {
            House* house = Find(in.u8());
            if (!house || house->state != ToBePaid) return;
            // House 3 starts as ToBePaid without a bidder, so anybody who has the 120,000 can buy
            // it. After an auction only the winner gets past this line.
            if (!house->bidder.empty() && house->bidder != player.character->name)
                return TellLine(m_game, *player.character, FromUtf8("别人的出价更高。"));
            if (!Charge(player, house->price)) return;
            Sell(*house, player.character->name, house->price);
            TellLine(m_game, *player.character, FromUtf8("恭喜！道馆是你的了，去找道馆总管吧。"));
        });
        m_game.InWorld(Auction, 14, [this](Player& player, PacketReader in) {
            House* house = Own(player, in.u8());
            if (!house) return;
            house->price = in.u64();
            house->state = ForBids;
            TellAll(Basics(*house));
            // If the house still takes bids when the time is up, it goes to 小梅 at the price it has
            // by then. If Win has already closed the auction, the state differs and this does
            // nothing.
            m_game.loop.After(2 * Hour, [this, house] {
                if (house->state == ForBids) Sell(*house, FromUtf8("小梅"), house->price);
            });
        });
    }

    // The bid has stayed the highest for an hour.
    void Win(House& house, const std::string& who, std::uint64_t bid) {
        house.price = bid;
        house.bidder = who;
        ++house.bids;
        // The timer keeps its own copy of the bid to recognise a higher one. With 50,000 at second
        // 0 and 60,000 at second 3, the first timer finds another price at second 5 and gives up,
        // and the second closes the auction at second 8.
        m_game.loop.After(Hour, [this, &house, bid] {
            if (house.price != bid || house.state != ForBids) return;
            house.state = ToBePaid;
            TellAll(Basics(house));
            if (Character* winner = FindPerson(m_game, house.bidder))
                TellLine(m_game, *winner, FromUtf8("你的出价最高，请到告示前付款。"));
        });
    }

    Game& m_game;
    // The order matters: each number is the index plus one, and ForSale expects the house of 阿龙 in
    // fourth place.
    std::array<House, 5> m_houses{{
        {1, 3, Owned, 20'000, "小梅", "练功十载，不如来此一日。\n热水免费。", 0xC986},
        {2, 2, ForBids, 10'000, nullptr, "", 0x34F9, 50'000},
        {3, 5, ToBePaid, 50'000, nullptr, "空房，三进院子。", 0x4D4B, 120'000},
        {4, 7, Owned, 700'000, "阿龙", "只收高手。", 0xE5A6},
        {5, 1, Owned, 10'000, "老钱", "便宜！", 0},
    }};
};

Lane& LaneOf(Game& game) { return game.Its<Lane>(game); }

void OpenFirst(Game& game, Player& player, int sub) {
    player.Send(PacketWriter{Main, sub}.u8(LaneOf(game).first().number));
}

// Each of the four balls costs points, and a hundred times as much money.
constexpr std::uint32_t BallPoints[] = {5, 10, 20, 1};

void ShowBalls(Game&, Player& player) {
    PacketWriter balls{140, 49};
    balls.u8(1).u16(3);
    // The price for one ball is 500, 1,000, 2,000 or 100. SellBalls uses the same factor of 100,
    // so the two must change together.
    for (const auto points : BallPoints) balls.u8(0).u32(points).u64(points * 100);
    player.Send(balls.u32(4).u32(30));
}

void SellBalls(Game& game, Player& player, PacketReader in) {
    constexpr std::uint32_t wares[] = {30001, 30002, 30003, 30004};
    for (std::size_t ball = 0; ball < std::size(wares); ++ball) {
        // Read before any check, because the counts of all four balls are in the packet, and
        // skipping one must not shift the others.
        const auto count = in.skip(1).u32();
        // Multiplied in 64 bits, so even the largest count can't overflow: three of the second
        // ball cost 3 * 10 * 100 = 3,000.
        const std::uint64_t price = std::uint64_t{count} * BallPoints[ball] * 100;
        auto& gold = player.character->Its<Wallet>().gold;
        const Holding balls{.ware = &FindWare(wares[ball]), .amount = static_cast<int>(count)};
        // Each ball is bought or left out on its own. As gold is a reference, later balls are
        // checked against what the earlier ones have left.
        if (count == 0 || count > 9999 || gold < price || !CanCarry(game, player, {balls})) continue;
        gold -= price;
        HandOver(game, player, *balls.ware, balls.amount);
    }
    TellWallet(player);
}

void ShowGarden(Player& player, PacketReader in) {
    const bool second = in.u8() == 3;
    PacketWriter rooms{226, 31};
    // Rooms 6 and 13 get -1, the others a made-up number below 90: room 3 has 111 % 90 = 21.
    for (int room = 0; room < 15; ++room)
        rooms.u16(static_cast<unsigned>(room % 7 == 6 ? -1 : (room * 37) % 90));
    // The second garden shifts the values by three, so that the two differ: room 12 gets 12 in one
    // and 15 % 13 = 2 in the other.
    for (int room = 0; room < 15; ++room) rooms.u8(static_cast<unsigned>((room + 3 * second) % 13));
    player.Send(rooms);
}

void Serve(Game& game) {
    // Called for its effect: creating the Lane registers its handlers and timers, which have to be
    // there before the first player comes.
    LaneOf(game);
    // For players who don't want to walk there.
    LocalsOf(game).OnWish("/centres", [&game](Local&, Player& player) {
        player.character->Its<CentreGuest>().seesPlates = false;
        Bring(game, *player.character, {0, {10, 107}});
    });
    game.InWorld(140, 50, [&game](Player& player, PacketReader in) { SellBalls(game, player, in); });
    game.InWorld(226, 30, [](Player& player, PacketReader in) { ShowGarden(player, in); });
}

constexpr Size Sheet{285, 460}, Page{346, 460}, Dialog{285, 276}, SmallDialog{285, 240};

ByteWriter CentreBoards() {
    const auto page = [](std::vector<Rect> hollows) {
        // Adds the five tabs that these pages share, at x = 18, 81, 144, 207 and 270. The list is
        // a copy, so the caller's hollows stay as they are.
        for (int tab = 0; tab < 5; ++tab) hollows.push_back(Rect::at({18 + 63 * tab, 37}, {59, 21}));
        return Board(Page, hollows, {});
    };
    const std::vector<Rect> stay{{44, 66, 82, 104}, {22, 156, 264, 256}, {122, 326, 204, 348}};
    std::vector<Rect> columns;
    for (const int x : {20, 315}) columns.push_back(Rect::at({x, 64}, {294, 328}));
    // The images have no numbers of their own, so one inserted in the middle shifts the position
    // of all that follow.
    return GroupedImages(std::array{ImageGroup{
        Board(Sheet, stay, {}),
        Board(Sheet, {{128, 112, 244, 140}, {150, 150, 214, 172}, {150, 188, 214, 210}, {12, 276, 272, 396}},
              {}),
        page({{22, 98, 324, 186}, {22, 218, 324, 292}, {22, 332, 324, 392}}),
        page({{44, 127, 82, 165}, {58, 212, 326, 310}}),
        Board(Dialog, {{105, 122, 253, 150}}, {}),
        page({{94, 124, 238, 150}, {60, 198, 290, 284}}),
        page({{190, 110, 326, 132}, {190, 165, 326, 187}}),
        Board(SmallDialog, {{106, 146, 244, 172}}, {}),
        Board(SmallDialog, {{20, 70, 264, 140}}, {}),
        page({{190, 128, 226, 148}, {40, 216, 310, 372}}),
        Board({650, 460}, columns, {}),
        Board(Sheet, {{28, 77, 128, 101}, {22, 166, 254, 262}, {170, 283, 246, 327}}, {}),
        Board({265, 366}, {{20, 76, 245, 118}, {20, 204, 245, 322}}, {}),
        {Art::DrawFlag(Art::Rgb(0xE06A9A)), Stored::Blended}}});
}

ByteWriter AuctionBoards() {
    const Rect face = Rect::at({16, 32}, {69, 75});
    return GroupedImages(std::array{ImageGroup{
        Board({286, 430}, {face, {5, 152, 255, 390}}, {}),
        Board({286, 330}, {face, {20, 132, 140, 156}, {112, 168, 258, 190}, {112, 206, 186, 228}}, {}),
        Board({286, 300}, {face, {116, 134, 254, 156}}, {}),
        Board({286, 236}, {{116, 44, 254, 64}, {116, 74, 254, 100}}, {}),
        Board({286, 236}, {{116, 59, 254, 79}}, {})}});
}

ByteWriter GardenBoards() {
    constexpr Size whole{282, 440};
    const auto button = [](Size size, std::size_t face) {
        // DrawButton gives several faces of one button, and the index picks one. The lettered
        // button below is drawn once and used with faces 0 and 2.
        return Image{Art::DrawButton(size)[face], Stored::Blended};
    };
    const Rect face = Rect::at({16, 29}, {69, 75});
    const auto frame = [](Size size) { return Image{Art::DrawPanel(size), Stored::Blended}; };
    Art::Lettering letters;
    const auto ask = Art::DrawButton({102, 20}, letters.draw(U"查看房间", 12));
    return GroupedImages(std::array{ImageGroup{frame({8, 8}),
                                               frame({72, 24}),
                                               {ask[0], Stored::Blended},
                                               button({44, 26}, 0),
                                               frame({160, 24}),
                                               Board(whole, {face, {14, 132, 268, 256}}, {}),
                                               Board(whole, {face, {22, 106, 260, 300}}, {}),
                                               {ask[2], Stored::Blended},
                                               button({44, 26}, 1)}});
}

// clang-format off
const std::vector<TextGroup> Texts = {
    {308, {"", "", "", "", "", "", "", "没有那么多钱，或者出价太低。"}},
    {399, {"", "竞拍中", "待付款", "有主人"}},
    {400, {"", "写下你要的价钱，", "一小时后成交。", "卖掉以后不能反悔。", "", "", "", "", "出价要比底价高。", "一小时没人加价，",
           "道馆就归你。", "确定要出这个价吗？", "钱要随身带着，", "付款的时候才收。", "", "现在就付款吗？", "付了款，", "", "明天就能开张。",
           "", "", "", "", "想要自己的道馆吗？", "点一间看看吧。", "价高者得。", "", "想清楚再出价，", "道馆可不便宜。"}},
    {401, {"", "", "", "", "", "", "底价", "出价", "应付", "道馆", "状态", "出价", "主人", "等级", "%d级", "%d人出价"}},
    {430, {"", "", "斗魂", "宝珠", "%d个", "%d点", "共%d文", "共%d个"}},
    {462, {"生命", "内力", "攻击", "防御", "速度", "符咒", "青龙", "白虎", "朱雀", "玄武", "麒麟"}},
    {463, {"道馆", "等级", "每小时", "文", "小时", "合计", "开始", "", "", "", "办理", "清除", "", "效果", "数量", "道馆总管的话", "主人的本分",
           "说明", "门匾", "费用", "钱箱", "等级", "门匾上写什么", "", "", "进馆费", "钱箱所得", "存款", "钱箱", "存入", "取出", "", "身上的",
           "花费", "", "多少", "存入", "取出", "延长"}},
    {464, {"%s保佑客人。", "效果越多，客人越喜欢。", "数量和小时由你决定。", "符咒用完就没有了。", "客人不用另外付钱。", "%s，%s，", "大家都来练功！",
           "这里是你的道馆。", "门匾告诉别人你是谁。", "费用不能太低，", "等级越高越贵。", "钱箱里是客人付的钱。", "常来看看钱箱。", "善待客人和弟子。",
           "符咒让客人高兴。", "不想要了可以拍卖。", "等级越高，", "客人越多，", "花费也越多。", "门匾和徽章，", "街上的人都看得见。", "徽章是小图片，",
           "大小十六乘十六。", "", "", "", "", "", "客人付的钱在钱箱里，", "存款由总管保管。", "把身上的钱放进去", "把钱拿到身上", "真的要取出来吗？",
           "", "钱箱空了，", "道馆就不好看了。", "各级道馆的花费和收入", "%d级 : %s$0，%s $0%s", "客人多了，等级就会提高。", "", "", "", "", "", "", "",
           "", "", "", "", "", "", "", "%s想买你的道馆，\n出价%d千万文。", "%s要出售，\n只要%d千万文。买吗？", "道馆弟子", "弟子进馆不用付钱。", "",
           "名字", "弟子名单", "弟子人数", "今天来过", "弟子要守规矩，", "不来的可以请他走。", "名字", "逐出", "%s请你做道馆弟子。", "弟子进馆不用付钱。",
           "", "要加入吗？", "真的请他走吗？", "", "%d级 : %d%%"}},
    {465, {"道馆总管", "道馆拍卖告示", "这间道馆", "", "", "", "出售道馆", "道馆就是你的，"}},
    {466, {"清心馆", "听风馆", "松涛馆", "龙门馆", "便宜馆"}},
    {483, {"道馆告示", "主人", "每小时", "等级", "", "关闭"}},
    {488, {"秘密花园", "", "花园里有十五个房间。", "每个房间都很安静，", "适合练功。", "", "房间的等级不同，", "等级高的房间更好。", "", "先看看哪一间", "合你的心意。", "",
           "", "", "", "后山花园更大，", "也更危险。", "", "结伴的人", "才能进去。", "", "先看看房间吧。", "", "", "", "", "", "%s的房间", "前山花园",
           "后山花园", "%d号", "等级", "人数", "%d人", "%s%d号房"}},
    {575, {"三花聚顶", "剩余", "%d次", "使用", "所有的客人都得到帮助。", "道馆等级", "效果", "%d级 : 经验增加%d%%", "关闭", "三花还在，不用再用。"}},
};
// clang-format on

std::string FlowerTable() {
    // A heading and ten rows of level and effect, from "1 2" to "10 20". The ten levels match the
    // tables in Introduce.
    std::string rows = "#ptc_3flower_use\n";
    for (int level = 1; level <= 10; ++level) rows += Sprintf("%d %d\n", level, 2 * level);
    return rows;
}

} // namespace

Subject TrainingCentres() {
    using enum Art::Dweller;
    const auto nothing = [](Game&, Player&) {};
    // Runs when a player meets the manager and tells the client which house is his. Players
    // without a house get nothing.
    const auto owns = [](Game& game, Player& player) {
        if (const House* house = LaneOf(game).Of(player)) LaneOf(game).MakeCurrent(player, *house);
    };
    // Only opens the sale for the owner's house. The price comes with Auction message 14, whose
    // handler checks the ownership again.
    const auto sells = [](Game& game, Player& player) {
        if (const House* house = LaneOf(game).Of(player))
            player.Send(PacketWriter{Auction, 13}.u8(house->number));
    };
    return {.ground = Corner::TrainingCentres,
            .people =
                {{.looks = {870, 870, Guard, "道馆门房"},
                  .greeting = "来练功吗？里面请。",
                  .errands =
                      {{2001, "进道馆", [](Game& game, Player& player) { OpenFirst(game, player, 20); }},
                       {2002, "多练一会儿", [](Game& game, Player& player) { OpenFirst(game, player, 46); }},
                       {2003, "三花聚顶",
                        [](Game& game, Player& player) {
                            OpenFirst(game, player, 24);
                            player.Send(PacketWriter{Main, 42}.u8(0).u8(LaneOf(game).first().flowers).u8(0));
                        }},
                       {2004, "有人卖道馆吗",
                        [](Game& game, Player& player) { LaneOf(game).OfferToSell(player); }}}},
                 {.looks = {883, 883, Elder, "拍卖告示"}, .at = {{3, 0}}},
                 {.looks = {884, 884, Lady, "道馆告示"}, .at = {{6, 0}}},
                 {.looks = {871, 871, Merchant, "道馆总管"},
                  .at = {{9, 0}},
                  .greeting = "主人，里面都好。",
                  .errands = {{1434, "青龙符", nothing},
                              {1435, "白虎符", nothing},
                              {1436, "朱雀符", nothing},
                              {1437, "玄武符", nothing},
                              {1438, "麒麟符", nothing},
                              {1439, "管理道馆", nothing},
                              {2005, "拍卖道馆", sells},
                              {2006, "有人想买吗",
                               [](Game& game, Player& player) { LaneOf(game).OfferToBuy(player); }}},
                  .meet = owns},
                 {.looks = {894, 894, Herbalist, "前山园丁"}, .at = {{12, 0}}},
                 {.looks = {895, 895, Monk, "后山园丁"}, .at = {{15, 0}}},
                 {.looks = {872, 872, Villager, "卖珠人"},
                  .at = {{18, 0}},
                  .greeting = "黑血珠，只有我有。",
                  .errands = {{2007, "看看黑血珠", ShowBalls}}}},
            .texts = Texts,
            .tables = FlowerTable(),
            .pictures = {{"data\\inter\\PrivateTrainingCenterInter.dat", CentreBoards},
                         {"data\\inter\\HouseUI.dat", AuctionBoards},
                         {"data\\inter\\SecretGarden.dat", GardenBoards}},
            .serve = Serve};
}
