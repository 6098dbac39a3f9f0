// Wars between guilds, as they were before the sieges. "/challenge" starts one: another player's guild is
// asked, or a guild of the server challenges the player. Members of both guilds can then fight on the
// duelling ground until "/truce". "/owners" shows the owners of the old castles on the maps of the camp, the
// valley and the pass, to which "/valley" and "/pass" lead. It also opens the information about the eighth
// castle for a player who has clicked somebody.

#include "Support/TextCode.h"
#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

struct Challenge {
    std::uint16_t by = 0; // number of the guild that has challenged
};

class OldWars {
public:
    explicit OldWars(Game& game) : m_game{game}, m_guilds{GuildsOf(game)} {
        game.InWorld(75, 101, [this](Player& player, PacketReader) { Answer(player, true); });
        game.InWorld(75, 102, [this](Player& player, PacketReader) { Answer(player, false); });
        auto& locals = LocalsOf(game);
        locals.OnWish("/challenge", [this](Local&, Player& player) { Ask(player); });
        locals.OnWish("/truce", [this](Local&, Player&) {
            MarkEnemies(111);
            m_wars.clear();
        });
        // Clients forget the marks of those whom they no longer see.
        game.loop.Every(3s, [this] { MarkEnemies(110); });
        locals.OnWish("/owners", [this](Local&, Player& player) { TellOwners(player); });
        for (const auto& [word, spot] :
             {std::pair{"/valley", Spot{2, {9, 45}}}, {"/pass", Spot{3, {10, 46}}}})
            locals.OnWish(
                word, [this, to = spot](Local&, Player& player) { Bring(m_game, *player.character, to); });
    }

private:
    void Ask(Player& player) {
        auto& hero = *player.character;
        const auto* own = m_guilds.Of(hero);
        for (auto* other : m_game.players())
            if (const auto* guild = m_guilds.Of(*other->character); own && guild && guild != own)
                return Challenged(*other, *own);
        for (const auto& guild : m_guilds.all())
            if (&guild != own) return Challenged(player, guild);
    }
    static void Challenged(Player& player, const GuildBook& by) {
        player.character->Its<Challenge>().by = by.number;
        player.Send(PacketWriter{75, 100}.text(by.name, 128));
    }

    void Answer(Player& player, bool yes) {
        const auto by = std::exchange(player.character->Its<Challenge>().by, std::uint16_t{0});
        auto* guild = m_guilds.Find(by);
        auto* own = m_guilds.Of(*player.character);
        if (!guild) return;
        for (auto* other : m_game.players())
            TellLine(m_game, *other->character,
                     (own ? own->name : player.character->name) + FromUtf8(yes ? "应战了！" : "不愿应战。"));
        if (!yes || !own) return;
        m_wars.insert(std::minmax(own->number, guild->number));
        MarkEnemies(110);
    }

    void MarkEnemies(int sub) {
        for (const auto& [one, other] : m_wars) {
            GuildBook &a = *m_guilds.Find(one), &b = *m_guilds.Find(other);
            Mark(a, b, sub);
            Mark(b, a, sub);
        }
    }

    // Members of one guild see those of the other as enemies.
    void Mark(GuildBook& whose, const GuildBook& enemies, int sub) {
        const auto tell = [&](const Character& enemy) {
            if (m_guilds.Of(enemy) == &enemies)
                m_guilds.Tell(whose, PacketWriter{75, sub}.u32(enemy.id).u32(enemies.number));
        };
        for (const auto* player : m_game.players()) tell(*player->character);
        for (const auto& local : LocalsOf(m_game).all()) tell(local);
    }

    void TellOwners(Player& player) {
        constexpr int eighth = 8;
        PacketWriter owners{75, 116};
        for (const std::uint16_t number : {1, 2, 0, 3}) {
            const auto* guild = m_guilds.Find(number);
            owners.u32(guild ? guild->shown() : 0);
        }
        player.Send(owners);
        int corner = 0;
        for (const auto& guild : m_guilds.all())
            if (corner < 8) {
                const int power = 6 + 2 * corner;
                player.Send(PacketWriter{75, 160}
                                .u8(corner++)
                                .u16(guild.shown())
                                .u8(power)
                                .text(guild.name, guild.name.size() + 1));
            }
        const auto& first = m_guilds.all().front();
        player.Send(PacketWriter{75, 210}
                        .u8(eighth)
                        .u32(first.number)
                        .name(first.name)
                        .name(first.chief() ? first.chief()->name : "")
                        .u16(12)
                        .u16(345)
                        .upTo(71));
    }

    Game& m_game;
    GuildBooks& m_guilds;
    std::set<std::pair<std::uint16_t, std::uint16_t>> m_wars; // numbers of two guilds
};

} // namespace

void ServeOldWars(Game& game) { game.Its<OldWars>(game); }
