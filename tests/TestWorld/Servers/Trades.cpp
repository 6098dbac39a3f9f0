// Trades. Locals offer something and agree when the player does. One of them agrees before the
// player.

#include "TestWorld/Servers/Deals.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

#include "Support/TextCode.h"

namespace {

// Unnumbered names count on, so Ready is 2, MoveTo is 3, Ok is 6 and Cancel is 7.
enum Sub { Request = 1, Ready, MoveTo, MoveMoney = 5, Ok, Cancel, Asks = 9 };

// Connects players and locals to Deals. Both go through Hear, so a local trades by the same rules
// as a player.
class Trades {
public:
    explicit Trades(Game& game) : m_game{game} {
        game.InWorld(50, Asks, [this](Player& player, PacketReader in) {
            Character* other = FindPerson(m_game, in.u32());
            // A distance of exactly 12 is still near enough.
            if (!other || other->place.DistanceTo(player.character->place) > Reach)
                return player.Send({50, Cancel});
            if (!Allows(*other, Setting::Trades)) {
                TellLine(m_game, *player.character, FromUtf8("对方现在不想交易。"));
                return player.Send({50, Cancel});
            }
            Deals::Ask(TraderOf(*player.character), TraderOf(*other));
        });
        // These commands carry on a trade that was asked for, and Deals decides what they mean.
        for (const int sub : {2, 3, 4, 5, 6, 7, 10})
            game.InWorld(50, sub, [this](Player& player, PacketReader in) { Hear(*player.character, in); });

        auto& locals = LocalsOf(game);
        // Locals play the client's part: each packet that reaches them is answered as a player's
        // client would. They accept the request, lay down their offer when the trade is ready, and
        // agree once Ok arrives.
        locals.On(50, Request, [this](Local& local, PacketReader) { Say(local, {50, Ready}); });
        locals.On(50, Ready, [this](Local& local, PacketReader) { LayDown(local); });
        locals.On(50, Ok, [this](Local& local, PacketReader) { Say(local, {50, Ok}); });
        locals.OnWish("/trade", [this](Local& local, Player& player) {
            Deals::Ask(TraderOf(local), TraderOf(*player.character));
        });
    }

    // The tell function keeps a reference to the character, so the Trader must not outlive him; it
    // is kept with the character for that reason.
    Trader& TraderOf(Character& who) {
        return who.Its<Trader>(
            Trader{{.name = who.name,
                    .books = BelongingsOf(m_game, who),
                    .gold = who.Its<Wallet>().gold,
                    .tell = [this, &who](const PacketWriter& news) { SendTo(m_game, who, news); }}});
    }

private:
    static constexpr int Reach = 12;

    void Hear(Character& who, PacketReader in) { Deals::Hear(TraderOf(who), in, m_game.loop.Now()); }
    void Say(Character& who, const PacketWriter& packet) {
        // The reader works on this packet, so it needs a name and has to last until Hear returns.
        const stPacket said{packet.packet()};
        Hear(who, PacketReader{said});
    }

    void LayDown(Local& local) {
        constexpr std::uint32_t pill = 31003;
        Belongings& books = BelongingsOf(m_game, local);
        const bool hurries = local.name == FromUtf8("阿龙");
        // The pills go into the local's own bag first, because MoveTo names goods by an id that
        // the trader must own.
        const auto gift = books.Give({.ware = &FindWare(pill), .amount = 2});
        Say(local, PacketWriter{50, MoveTo}.u32(gift.id).u32(2));
        Say(local, PacketWriter{50, MoveMoney}.u64(hurries ? 0 : 150));
        // The local in a hurry asks for no change in money and agrees at once; the others put in
        // 150 and wait for the player's Ok.
        if (hurries) Say(local, {50, Ok});
    }

    Game& m_game;
};

} // namespace

void LeaveTrade(Game& game, Character& who) { Deals::End(game.Its<Trades>(game).TraderOf(who)); }

void ServeTrades(Game& game) { game.Its<Trades>(game); }
