// The market with the players' stalls. One of the locals has a stall, too, and the others buy something from
// everybody.

#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Stalls.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

#include "Support/At.h"
#include "Support/TextCode.h"

using namespace std::chrono_literals;

namespace {

class MarketPlace {
public:
    explicit MarketPlace(Game& game) : m_game{game} {
        // Somebody who isn't found, or who is more than 12 away, is passed on as null instead of a
        // merchant.
        game.InWorld(23, 30, [this](Player& player, PacketReader in) {
            Character* whom = FindPerson(m_game, in.u32());
            Stalls::Visit(MerchantOf(*player.character),
                          whom && IsNear(*player.character, *whom) ? &MerchantOf(*whom) : nullptr);
        });
        for (const int sub : {2, 4, 6, 32, 35, 37})
            game.InWorld(23, sub, [this](Player& player, PacketReader in) {
                Stalls::Hear(MerchantOf(*player.character), in);
            });
        for (Local& local : LocalsOf(game).all())
            if (local.life.sells) SetUp(local);
        LocalsOf(game).OnWish("/rich", [](Local&, Player& player) { // gives money for expensive things
            player.character->Its<Wallet>().gold += 2'000'000;
            TellWallet(player);
        });
        game.loop.Every(2s, [this] { ShowBoards(); });
        game.loop.Every(9s, [this] { BuySomething(); });
    }

    // The Merchant in the argument is built at every call but is just the starting value: what is
    // stored with the character, such as the state Selling, lasts from call to call. Both
    // functions refer to who, so the character must outlive its merchant.
    Merchant& MerchantOf(Character& who) {
        return who.Its<Merchant>(
            Merchant{{.name = who.name,
                      .books = BelongingsOf(m_game, who),
                      .gold = who.Its<Wallet>().gold,
                      .tell = [this, &who](const PacketWriter& news) { SendTo(m_game, who, news); }},
                     who.id,
                     [this, &who](const PacketWriter& news) {
                         // This news is for those around, and who is sent it separately. The
                         // function tell above reaches who alone.
                         m_game.Tell(who, news);
                         SendTo(m_game, who, news);
                     }});
    }

private:
    static bool IsNear(const Character& a, const Character& b) {
        constexpr int earshot = 12;
        return a.place.DistanceTo(b.place) <= earshot;
    }
    // Lets a local act by the packets that a player's client would send, so that both go through
    // the same Stalls::Hear.
    void Say(Character& who, const PacketWriter& packet) {
        // Needs a name, because the reader works on it during the call.
        const stPacket said{packet.packet()};
        Stalls::Hear(MerchantOf(who), PacketReader{said});
    }

    void SetUp(Local& local) {
        struct Goods {
            std::uint32_t ware;
            int amount;
            std::uint64_t price;
        };
        constexpr Goods stock[] = {{31001, 30, 25}, {30001, 40, 12},       {20051, 1, 900},
                                   {14101, 1, 450}, {10301, 1, 1'200'000}, {42001, 9, 80},
                                   {40007, 50, 7},  {60001, 1, 300},       {10701, 1, 640}};
        Belongings& books = BelongingsOf(m_game, local);
        // The stall is begun before any goods are put on it, and the sign comes last.
        Stalls::Begin(MerchantOf(local));
        for (const auto& [ware, amount, price] : stock) {
            const auto what = books.Give({.ware = &FindWare(ware), .amount = amount});
            // The packet has the price before the amount, unlike Goods. For ware 30001 it carries
            // the id that Give has returned, then 12, then 40.
            Say(local, PacketWriter{23, 2}.u32(what.id).u64(price).u32(amount).u8(0));
        }
        Say(local, PacketWriter{23, 6}.text(FromUtf8(local.life.sells), 40).u8(0));
    }

    // Sends the signs to players who come near.
    void ShowBoards() {
        // Nobody keeps a record of who has seen a sign, so it is sent again in each round to all
        // players who see the merchant at that time.
        const auto show = [this](Character& of) {
            const Merchant& merchant = MerchantOf(of);
            if (merchant.state != Merchant::Is::Selling) return;
            for (Player* player : m_game.players())
                if (player->sees.contains(&of)) player->Send(Stalls::Board(merchant));
        };
        for (Local& local : LocalsOf(m_game).all()) show(local);
        for (Player* player : m_game.players()) show(*player->character);
    }

    void BuySomething() {
        auto& locals = LocalsOf(m_game).all();
        Local& buyer = At(locals, m_game.chance.Below(static_cast<int>(locals.size())));
        // A local with a stall doesn't buy. When one is drawn, the whole round passes without a
        // purchase.
        if (buyer.life.sells) return;
        // The same buyer goes to each player who is selling, and takes one thing at random from
        // each.
        for (Player* player : m_game.players()) {
            Merchant& seller = MerchantOf(*player->character);
            if (seller.state != Merchant::Is::Selling) continue;
            // Ids are collected instead of pointers, so nothing leads into the seller's belongings
            // when the purchase changes them.
            std::vector<std::uint32_t> goods;
            for (const Holding& what : seller.books.all())
                if (what.place == Holding::OnStall) goods.push_back(what.id);
            if (goods.empty()) continue;
            const auto id = At(goods, m_game.chance.Below(static_cast<int>(goods.size())));
            // The visit comes before the packets, which then name the seller by id as a client's
            // would.
            Stalls::Visit(MerchantOf(buyer), &seller);
            Say(buyer, PacketWriter{23, 35}.u32(seller.id).u32(id).u32(1));
            Say(buyer, PacketWriter{23, 37}.u32(seller.id));
        }
    }

    Game& m_game;
};

} // namespace

void LeaveMarket(Game& game, Character& who) { Stalls::Leave(game.Its<MarketPlace>(game).MerchantOf(who)); }

bool HearMarketWord(Game& game, Player& player, std::string_view line) {
    // Drops a single leading sign, so ";/market on" is understood as "/market on". A second one
    // would stay and make the command unknown.
    if (!line.empty() && std::string_view{";]`"}.find(line.front()) != line.npos) line.remove_prefix(1);
    Merchant& merchant = game.Its<MarketPlace>(game).MerchantOf(*player.character);
    if (line == "/market on")
        Stalls::Begin(merchant);
    else if (line == "/market off" || line == "/market del")
        Stalls::End(merchant);
    else
        return false;
    return true;
}

// The first call constructs the MarketPlace, which registers its packets and timers and sets up
// the locals' stalls.
void ServeMarkets(Game& game) { game.Its<MarketPlace>(game); }
