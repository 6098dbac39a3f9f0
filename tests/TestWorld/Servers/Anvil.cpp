// The anvil for equipment. All five possible results come one after the other.

#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

namespace {

constexpr std::uint32_t Ore = 40007, Stone = 43002;
constexpr std::pair<std::uint32_t, int> Materials[] = {{Ore, 2}, {Stone, 1}};
constexpr int Price = 100;
// The values go out in the answer to a strike. Gone, the last one, is 5 and so also the number of
// results that Strike cycles through.
enum Result { Risen = 1, Same, Fallen, Improved, Gone };

struct Levels {
    std::map<std::uint32_t, int> of; // by the item's serial number
    int tries = 0;
};

// Both handlers capture this object, so it has to live as long as the game can call them.
class Anvil {
public:
    explicit Anvil(Game& game) : m_game{game} {
        game.InWorld(135, 10, [this](Player& player, PacketReader in) { Look(player, in.skip(4).u32()); });
        game.InWorld(135, 13, [this](Player& player, PacketReader in) { Strike(player, in.u32()); });
    }

private:
    // Answers 135, 14 with 1 for a look, where Strike sends 2. Anything missing, counted or
    // outside the inventory gets just this refusal.
    void Look(Player& player, std::uint32_t id) {
        const Holding* what = BelongingsOf(m_game, *player.character).Find(id);
        const bool may = what && what->place == Holding::Inventory && !what->ware->counted();
        player.Send(PacketWriter{135, 14}.u16(1).u16(may));
        if (!may) return;
        const int level = player.character->Its<Levels>().of[id];
        player.Send(PacketWriter{135, 11}.u32(id).u16(level).u16(level));
        const auto needs = [&](std::uint32_t ware, const std::string& name, int count) {
            player.Send(PacketWriter{135, 12}.u32(ware).text(name, 24).u32(count));
        };
        // The price travels as a line for ware 0, ahead of the materials.
        needs(0, "", Price);
        for (const auto& [ware, count] : Materials) needs(ware, FindWare(ware).name, count);
        player.Send({135, 15});
    }

    void Strike(Player& player, std::uint32_t id) {
        auto& books = BelongingsOf(m_game, *player.character);
        auto& levels = player.character->Its<Levels>();
        const Holding* what = books.Find(id);
        auto& gold = player.character->Its<Wallet>().gold;
        // All refusals come before the gold is touched, so a refused strike costs nothing.
        if (!what || what->place != Holding::Inventory || gold < Price) return;
        gold -= Price;
        TellWallet(player);
        // A material that isn't in the inventory is skipped, and the strike goes on without it.
        for (const auto& [ware, count] : Materials) {
            const auto held = std::ranges::find_if(books.all(), [&ware](const Holding& holding) {
                return holding.place == Holding::Inventory && holding.ware->number == ware;
            });
            if (held == books.all().end()) continue;
            if (const auto spent = books.Take(held->id, Holding::Inventory, count))
                TellSpent(m_game, player, *spent);
        }
        // The tries are counted per hero, not per item: tries 0 to 4 give the results 1 to 5, and
        // the sixth strike is Risen again.
        const int result = Risen + levels.tries++ % Gone;
        int& level = levels.of[id];
        if (result == Risen) ++level;
        // A level of 0 can't fall any further.
        if (result == Fallen) level = std::max(0, level - 1);
        if (result == Gone) books.Take(id, Holding::Inventory, 1);
        player.Send(PacketWriter{135, 14}.u16(2).u16(result));
        // After Gone the item is usually no longer found, and then no record follows.
        if (const Holding* evolved = books.Find(id)) player.Send(evolved->Record());
        TellWeight(player, books);
    }

    Game& m_game;
};

} // namespace

void ServeAnvil(Game& game) { game.Its<Anvil>(game); }
