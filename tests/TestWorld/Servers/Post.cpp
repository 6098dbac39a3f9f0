// The post office. A local returns every letter with a word of thanks.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Locals.h"
#include "TestWorld/Servers/Parcels.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

namespace {

class PostOffice {
public:
    explicit PostOffice(Game& game) : m_game{game} {
        // The numbers that clients send, as counted in Parcels.cpp.
        for (const int sub : {1, 4, 5, 8, 11, 13, 14, 16, 19, 23})
            game.InWorld(114, sub, [this](Player& player, PacketReader in) { Hear(player, in); });
        auto& locals = LocalsOf(game);
        // 15 is the news of a new letter that Deliver sends, so a local answers as soon as one
        // reaches his box.
        locals.On(114, 15, [this](Local& local, PacketReader) { Thank(AddresseeOf(local)); });
        locals.OnWish("/post", [this](Local&, Player& player) { // opens the post box from anywhere
            Parcels::TellList(AddresseeOf(*player.character));
        });
        locals.OnWish("/parcel", [this](Local& local, Player& player) {
            PostParcel gift{.from = local.name,
                            .title = FromUtf8("一点心意"),
                            .text = FromUtf8("路上带着吃吧。"),
                            .gold = 88};
            auto& numbers = m_game.Its<ItemNumbers>();
            gift.things[0] = Holding{.ware = &FindWare(31002), .id = numbers.next++, .amount = 3};
            gift.things[1] = Holding{.ware = &FindWare(10702), .id = numbers.next++};
            Parcels::Deliver(AddresseeOf(*player.character), std::move(gift));
        });
    }

    // The argument is built on each call, but only the first call for a character stores it. Its
    // gold is a reference into the character's wallet, so letters and shops work on the same
    // money.
    Addressee& AddresseeOf(Character& who) {
        return who.Its<Addressee>(
            Addressee{.name = who.name,
                      .books = BelongingsOf(m_game, who),
                      .gold = who.Its<Wallet>().gold,
                      .numbers = m_game.Its<ItemNumbers>(),
                      .tell = [this, &who](const PacketWriter& news) { SendTo(m_game, who, news); }});
    }

private:
    // Also finds characters who aren't in the world.
    Addressee* Find(const std::string& name) {
        auto* who = FindPerson(m_game, name);
        if (!who) who = m_game.accounts.FindCharacter(name);
        return who ? &AddresseeOf(*who) : nullptr;
    }

    void Hear(Player& player, PacketReader in) {
        auto& who = AddresseeOf(*player.character);
        Parcels::Hear(who, in, m_game.loop.Now(), [this](const std::string& name) { return Find(name); });
        // Parcels changes gold and items without reporting the wallet or the weight, so both are
        // sent after every packet.
        TellWallet(player);
        TellWeight(player, who.books);
    }

    void Thank(Addressee& local) {
        for (auto& parcel : local.box) {
            auto* sender = parcel ? Find(parcel->from) : nullptr;
            // A letter whose sender isn't found stays in the box and is tried again with the next
            // one.
            if (!sender) continue;
            // Taken out whole, so gold and items go back with the new words.
            auto answer = *std::exchange(parcel, std::nullopt);
            answer.from = local.name;
            answer.title = FromUtf8("谢谢你");
            answer.text = FromUtf8("心意领了，东西你留着用吧。");
            Parcels::Deliver(*sender, std::move(answer));
        }
    }

    Game& m_game;
};

} // namespace

const Holding* FindInPost(Game& game, Character& owner, std::uint32_t id) {
    // Creates the post office if ServePost hasn't run yet.
    return Parcels::FindThing(game.Its<PostOffice>(game).AddresseeOf(owner), id);
}

// Creating the object registers its handlers; a second call would find it and register nothing
// again.
void ServePost(Game& game) { game.Its<PostOffice>(game); }
