// The house for guilds. The highest bidder's guild lives there until the next auction, and its members can
// use the storeroom.

#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/LongTexts.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Runs the auction of the house and answers the packets of family 45 about it. Watch starts an
// auction with a few rival bids, Offer raises the bid of a player's guild, and Pass, called once a
// second, counts down and makes the best bidder the host. From then on IsHost decides who may
// change the notice and fill the storeroom. Bids and host are kept by guild name, watchers by
// character id.
class HouseBook {
public:
    explicit HouseBook(Game& game) : m_game{game} {
        // Each request begins with two bytes that aren't used here, so they are skipped in one
        // place for all handlers.
        const auto on = [&game](int sub, auto does) {
            game.InWorld(45, sub, [does](Player& player, PacketReader in) { does(player, in.skip(2)); });
        };
        on(109, [this](Player& player, PacketReader) { Watch(player); });
        on(110, [this](Player& player, PacketReader) { std::erase(m_watchers, player.character->id); });
        on(105, [this](Player& player, PacketReader in) { Offer(player, in.u32()); });
        on(107, [this](Player&, PacketReader) { ShowBids(); });
        on(111, [this](Player& player, PacketReader) {
            m_bids.erase(player.character->guildName);
            ShowBids();
        });
        on(114, [this](Player& player, PacketReader) { ShowFacts(player); });
        on(115, [this](Player& player, PacketReader) { Say(player, "管家记下了你的名字。"); });
        on(99, [this](Player& player, PacketReader) {
            player.Send(PacketWriter{45, 99}.u8(IsHost(player)));
            if (!IsHost(player)) Say(player, "只有庄园的主人可以写告示。");
        });
        on(118, [](Player& player, PacketReader) { player.Send(PacketWriter{45, 118}.u8(1)); });
        on(100, [this](Player& player, PacketReader) { TellLongText(player, 45, 96, m_notice); });
        // 96 empties the draft, 97 adds a piece and 98 publishes the whole, so they have to come
        // in this order. Each character has his own draft, and only the host's is taken over.
        on(96, [](Player& player, PacketReader) { player.character->Its<Notice>().text.clear(); });
        on(97, [](Player& player, PacketReader in) { AddPiece(player.character->Its<Notice>().text, in); });
        on(98, [this](Player& player, PacketReader) {
            if (IsHost(player)) m_notice = player.character->Its<Notice>().text;
        });
        game.loop.Every(1s, [this] { Pass(); });
    }

    bool IsHost(const Player& player) const {
        // Without the first check, players without a guild would be hosts before the first auction
        // is decided, since both names are empty then.
        return !player.character->guildName.empty() && player.character->guildName == m_host;
    }

private:
    struct Notice {
        std::string text;
    };
    void Say(Player& player, std::string_view text) { TellLine(m_game, *player.character, FromUtf8(text)); }
    bool runs() const { return m_left > 0; }

    // An auction starts when a player visits the hall and none is running.
    void Watch(Player& player) {
        constexpr int duration = 60;
        if (!runs()) {
            m_left = duration;
            m_bids.clear();
            // Up to three other guilds bid 30'000, 50'000 and 70'000. The size on the right is
            // read before the entry on the left is made, as C++17 guarantees for an assignment.
            for (const auto& guild : GuildsOf(m_game).all())
                if (m_bids.size() < 3 && guild.name != player.character->guildName)
                    m_bids[guild.name] = 30'000 + 20'000 * static_cast<std::uint32_t>(m_bids.size());
        }
        if (!std::ranges::count(m_watchers, player.character->id)) m_watchers.push_back(player.character->id);
        ShowStatus(player);
        Show(player);
    }

    void Offer(Player& player, std::uint32_t bid) {
        const auto& guild = player.character->guildName;
        if (guild.empty()) return Say(player, "只有门派可以出价。");
        if (!runs()) return Say(player, "竞拍已经结束。");
        // A first bid is compared with 0, the value of a new entry, and a lower bid later changes
        // nothing: 40'000 after 60'000 leaves 60'000.
        m_bids[guild] = std::max(m_bids[guild], bid);
    }

    void Pass() {
        // runs() has to be asked first, because m_left is unsigned and would wrap around below 0.
        if (!runs() || --m_left > 0) return;
        // Of equal bids the first in the map wins, which is the guild whose name sorts first.
        // Without bids the old host stays.
        const auto best = std::ranges::max_element(m_bids, {}, [](auto& bid) { return bid.second; });
        if (best != m_bids.end()) m_host = best->first;
        for (auto* player : Watchers()) {
            player->Send({45, 112});
            ShowStatus(*player);
            Say(*player, "竞拍结束了。");
        }
    }

    // Starts from the players in the world and not from the ids, so a watcher who has left is
    // passed over though his id remains.
    std::vector<Player*> Watchers() {
        auto all = m_game.players();
        std::erase_if(all,
                      [this](Player* one) { return !std::ranges::count(m_watchers, one->character->id); });
        return all;
    }
    void ShowBids() {
        for (auto* player : Watchers()) Show(*player);
    }
    void ShowStatus(Player& player) const {
        enum { Running = 2, Over };
        const auto message = FromUtf8(runs() ? "价高者得。时间一到，出价最多的门派入住听雨庄。"
                                             : "竞拍结束，新的主人已经入住。");
        player.Send(PacketWriter{45, 113}.u8(runs() ? Running : Over).u32(m_left).chars(message, 80));
    }
    // Sent from the lowest bid on, because the client shows them in reverse order.
    void Show(Player& player) const {
        // The bid stands first in the pair, so that sorting goes by it and only equal bids are
        // sorted by name.
        std::vector<std::pair<std::uint32_t, std::string>> sorted;
        for (const auto& [guild, bid] : m_bids) sorted.emplace_back(bid, guild);
        std::ranges::sort(sorted);
        player.Send(PacketWriter{45, 102}.u16(sorted.size()).u8(0).u32(m_left));
        for (const auto& [bid, guild] : sorted)
            player.Send(PacketWriter{45, 103}.upTo(12).text(guild, 13).u32(bid));
        player.Send({45, 104});
    }
    void ShowFacts(Player& player) {
        const auto* host = GuildsOf(m_game).Find(std::string_view{m_host});
        player.Send(PacketWriter{45, 114}
                        .text(m_host, 13)
                        .u16(8)
                        .text(host && host->chief() ? host->chief()->name : "", 13)
                        .u8(12)
                        .u8(3)
                        .u8(0)
                        .u8(2));
    }

    Game& m_game;
    std::uint32_t m_left = 0; // in seconds
    std::map<std::string, std::uint32_t> m_bids;
    std::vector<std::uint32_t> m_watchers;
    std::string m_host;
    std::string m_notice = FromUtf8("欢迎来到听雨庄。请脱鞋，请勿喂鱼。夜里会下雨，窗边的人请把窗关好。");
};

} // namespace

bool MayFillStoreroom(Game& game, const Player& player) { return game.Its<HouseBook>(game).IsHost(player); }

void ServeHouses(Game& game) { game.Its<HouseBook>(game); }
