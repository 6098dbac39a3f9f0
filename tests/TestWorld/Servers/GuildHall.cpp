// The guilds' herald and recruiter: merits for a guild's level and achievements, goods and licences that only
// members can buy, and new members.

#include "Support/TextCode.h"
#include "TestWorld/Servers/Belongings.h"
#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/Subjects.h"
#include "TestWorld/Servers/Wallet.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// What the herald offers: the window that opens, and the message that it shows.
struct Errand {
    // The code that TakeGuildErrand looks for.
    std::uint32_t code;
    unsigned window, mode, message;
};
constexpr Errand Errands[] = {
    {1711, 143, 1, 0}, {1712, 144, 2, 3}, {1713, 163, 1, 0}, {1714, 165, 1, 0}, {1715, 167, 1, 0}};

// Clients name an offer by its position in its table, counted from 1.
struct Offer {
    std::uint32_t ware, price;
};
constexpr Offer Market[] = {{30003, 25}, {30006, 4},  {10302, 900}, {10702, 1'100}, {20153, 700},
                            {42001, 60}, {42101, 80}, {60005, 40},  {31002, 5}};
// A guild remembers its licences by position, so a new order of these rows would change what its
// stored numbers mean.
constexpr Offer Licences[] = {{43001, 1'500}, {43002, 1'500}, {60007, 3'000}, {60008, 4'500}};

struct Level {
    std::uint32_t level, hit, mana, experience, gold;
};
constexpr Level Levels[] = {{1, 50, 0, 0, 0},    {3, 100, 50, 0, 0},   {5, 150, 80, 2, 0},
                            {7, 200, 120, 3, 1}, {10, 300, 150, 5, 2}, {12, 400, 200, 7, 3}};
// `done` is fixed here, so every guild sees the same progress.
struct Feat {
    std::uint32_t id, wanted, value;
    int level;
    std::uint32_t done;
};
constexpr Feat Feats[] = {{1, 1'000, 10, 2, 1'280},
                          {2, 50, 1, 3, 12},
                          {3, 0, 5, 4, 1},
                          {4, 20'000, 20, 8, 3'500},
                          {5, 10, 3, 11, 0}};

// Answers the packets of the herald (76) and the recruiter (74). It keeps no state except
// references: applicants, offers and licences are in the GuildBook, gold is in the character's
// Wallet.
class GuildHall {
public:
    explicit GuildHall(Game& game) : m_game{game}, m_books{GuildsOf(game)} {
        On(76, 95, [](Player& player, PacketReader) { ShowLevels(player); });
        On(76, 98, [](Player& player, PacketReader) { ShowFeats(player); });
        On(76, 104, [](Player& player, PacketReader) { ShowOffers(player, 106, 105, Market); });
        On(76, 109, [](Player& player, PacketReader) { ShowOffers(player, 111, 110, Licences); });
        On(76, 107, [this](Player& player, PacketReader in) {
            // Read into a variable first, because C++ doesn't fix the order in which arguments are
            // evaluated, and the id comes before the units in the packet.
            const auto id = in.u32();
            Sell(player, Market, id, in.u32());
        });
        On(76, 100, [this](Player& player, PacketReader in) { License(player, in.u32()); });
        On(76, 108, [this](Player& player, PacketReader in) { Summon(player, in.name()); });

        On(74, 1, [this](Player& player, PacketReader) { Receive(player); });
        On(74, 11, [this](Player& player, PacketReader) { ShowOffers(player); });
        On(74, 10, [this](Player& player, PacketReader in) { Advertise(player, in.text(81)); });
        On(74, 12, [this](Player& player, PacketReader in) { Answer(player, in.text(32), true); });
        On(74, 13, [this](Player& player, PacketReader in) { Answer(player, in.text(32), false); });
        On(74, 14, [this](Player& player, PacketReader in) { Apply(*player.character, in.text(128)); });
        On(74, 15, [this](Player& player, PacketReader in) {
            // The view refers to a temporary string that lives until Find has returned; only the
            // pointer to the guild is kept.
            if (auto* guild = m_books.Find(std::string_view{in.text(128)}))
                std::erase(guild->applicants, player.character->name);
        });
        On(74, 16, [this](Player& player, PacketReader) {
            // Sends one packet for each guild that has an application from this player, and
            // nothing when there is none.
            for (const auto& guild : m_books.all())
                if (std::ranges::count(guild.applicants, player.character->name) > 0)
                    player.Send(PacketWriter{74, 17}.text(guild.name, guild.name.size() + 1));
        });
    }

private:
    // Everything is registered with InWorld, which is why the handlers use player.character
    // without a check for null.
    void On(int main, int sub, Game::Handler handler) { m_game.InWorld(main, sub, std::move(handler)); }

    static void ShowLevels(Player& player) {
        player.Send(PacketWriter{76, 96}.u32(std::size(Levels)));
        for (const auto& [level, hit, mana, experience, gold] : Levels)
            player.Send(PacketWriter{76, 97}
                            .u32(level)
                            .u32(hit)
                            .u32(0)
                            .u32(mana)
                            .u32(0)
                            .u32(experience)
                            .u32(1)
                            .u32(gold)
                            .u32(2)
                            .upTo(66));
    }

    // Sends the descriptions first and then the progress; the id connects the two lists.
    static void ShowFeats(Player& player) {
        player.Send(PacketWriter{76, 101}.u32(std::size(Feats)));
        for (const auto& feat : Feats)
            player.Send(PacketWriter{76, 102}
                            .u32(feat.id)
                            .u32(feat.wanted)
                            .u32(feat.value)
                            .u8(static_cast<unsigned>(feat.level))
                            .u8(0)
                            .u32(0)
                            .u8(feat.id % 3));
        player.Send(PacketWriter{76, 103}.u32(std::size(Feats)));
        for (const auto& feat : Feats) player.Send(PacketWriter{76, 99}.u32(feat.id).u32(feat.done));
    }

    // `count` and `record` are packet numbers: the first announces how many offers follow, the
    // second carries one of them.
    static void ShowOffers(Player& player, int count, int record, std::span<const Offer> offers) {
        player.Send(PacketWriter{76, count}.u32(offers.size()));
        for (std::size_t i = 0; i < offers.size(); ++i) {
            PacketWriter packet{76, record};
            // This is the number that Sell and License expect back, one more than the index.
            packet.u32(i + 1);
            player.Send(DescribeWare(packet, FindWare(offers[i].ware), offers[i].price));
        }
    }

    // Only sells to members, and nothing that they can't pay for or carry.
    bool Sell(Player& player, std::span<const Offer> offers, std::uint32_t id, std::uint32_t units) {
        // The range of the id has to be checked before it is used as an index. The limit for units
        // also makes the conversion to int below harmless.
        if (!m_books.Of(*player.character) || id == 0 || id > offers.size() || units == 0 || units > 9999)
            return false;
        const auto& [number, price] = offers[id - 1];
        const Ware& ware = FindWare(number);
        auto& wallet = player.character->Its<Wallet>();
        // The dearest order in Market is 1'100 * 9'999 = 10'998'900. With 64 bits the product
        // can't overflow at higher prices either.
        const std::uint64_t sum = std::uint64_t{price} * units;
        const int count = static_cast<int>(units);
        // Both conditions are tested before anything changes, so a refused purchase costs nothing.
        if (sum > wallet.gold || !CanCarry(m_game, player, {{.ware = &ware, .amount = count}})) return false;
        wallet.gold -= sum;
        TellWallet(player);
        HandOver(m_game, player, ware, count);
        return true;
    }

    void License(Player& player, std::uint32_t id) {
        auto* guild = m_books.Of(*player.character);
        // Sell comes last because it takes the gold: a licence that the guild already has isn't
        // paid for again. An unknown id fails in Sell and is never stored.
        if (guild && !guild->licences.contains(id) && Sell(player, Licences, id, 1))
            guild->licences.insert(id);
    }

    // The called member appears beside the player after a moment.
    void Summon(Player& player, const std::string& name) {
        auto* guild = m_books.Of(*player.character);
        // The name must have a seat in the player's own guild and be found in the world, otherwise
        // nothing happens.
        auto* member = guild && guild->Find(name) ? FindPerson(m_game, name) : nullptr;
        if (!member || member == player.character) return;
        Bring(m_game, *member, player.character->place);
    }

    // The values go to the client as 0, 1 and 2, so their order matters.
    enum View { OwnText, Applicants, Guilds };
    static PacketWriter Shows(View view) { return PacketWriter{74, 2}.u8(view); }

    // What the recruiter shows depends on the visitor: without a guild he sees the guilds' offers,
    // an ordinary member gets only packet 74/19, and officers and above see their text or their
    // applicants.
    void Receive(Player& player) {
        auto* guild = m_books.Of(*player.character);
        if (!guild) return ShowOffers(player);
        const auto* seat = guild->Find(player.character->name);
        // Smaller numbers are higher ranks: Chief is 1 and Officer 3, so Member, 4, is turned
        // away.
        if (!seat || seat->rank > GuildBook::Officer) return player.Send(PacketWriter{74, 19}.u8(1));
        // The applicants appear only when there is a text too; otherwise the guild's text is
        // shown, even if it is empty.
        if (guild->offer.empty() || guild->applicants.empty()) {
            player.Send(Shows(OwnText));
            return player.Send(PacketWriter{74, 3}.u8(1).text(guild->offer, 80));
        }
        player.Send(Shows(Applicants));
        player.Send(PacketWriter{74, 4}.u8(guild->applicants.size()));
        for (const auto& name : guild->applicants) {
            const auto* who = FindPerson(m_game, name);
            // Applicants who aren't in the world are shown with level 12, the level that Join
            // gives them.
            player.Send(PacketWriter{74, 6}.u8(1).name(name).u16(who ? who->level : 12));
        }
        player.Send({74, 5});
    }

    void ShowOffers(Player& player) {
        player.Send(Shows(Guilds));
        player.Send(PacketWriter{74, 7}.u8(m_books.all().size()));
        for (int row = 0; const auto& guild : m_books.all()) {
            // Guilds without a text and dissolved ones are passed over without using up a row, so
            // the rows sent have no gaps. Both packets of a guild carry the same row.
            if (guild.offer.empty() || guild.seats.empty()) continue;
            const auto line = [row](int isText) {
                return PacketWriter{74, 9}
                    .u8(static_cast<unsigned>(row))
                    .u8(0)
                    .u8(static_cast<unsigned>(isText));
            };
            player.Send(line(0).name(guild.name).name(guild.chief()->name));
            player.Send(line(1).text(guild.offer, guild.offer.size() + 1));
            ++row;
        }
        player.Send({74, 8});
    }

    // After a guild has published its text, some players apply.
    void Advertise(Player& player, const std::string& text) {
        auto* guild = m_books.Of(*player.character);
        if (!guild) return;
        guild->offer = text;
        // Keeps the number instead of a pointer and looks the guild up again when the time is
        // over.
        m_game.loop.After(2s, [this, number = guild->number] {
            auto* hiring = m_books.Find(number);
            if (!hiring) return;
            // Members are left out here, and Note leaves out those who are already waiting, so
            // publishing again adds only the missing ones. Somebody who was refused applies again.
            for (const char* name : {"石头", "小翠", "老黑", "阿牛", "秀才", "木匠", "船夫", "小二"})
                if (!hiring->Find(FromUtf8(name))) Note(*hiring, FromUtf8(name));
        });
    }

    void Note(GuildBook& guild, const std::string& name) {
        if (std::ranges::count(guild.applicants, name) == 0) guild.applicants.push_back(name);
    }

    void Answer(Player& player, const std::string& name, bool yes) {
        auto* guild = m_books.Of(*player.character);
        // Only a name that was on the list goes further, so nobody can be admitted without having
        // applied. A refusal is finished with the removal.
        if (!guild || std::erase(guild->applicants, name) == 0) return;
        if (yes) m_books.Join(*guild, name);
    }

    // The server's own guilds accept everybody, but ask for confirmation.
    void Apply(Character& who, const std::string& name) {
        auto* guild = m_books.Find(std::string_view{name});
        // The test for seats also protects the next line, since chief() is null in a dissolved
        // guild.
        if (!guild || m_books.Of(who) || guild->seats.empty()) return;
        // When the chief is a player's character, the members are told and the application waits
        // for Answer. Otherwise nobody could answer, and an invitation follows by itself.
        if (m_game.accounts.FindCharacter(guild->chief()->name)) {
            const auto text = who.name + FromUtf8("想加入你们。");
            Note(*guild, who.name);
            return m_books.Tell(*guild, PacketWriter{75, 70}.text(text, text.size() + 1));
        }
        // The applicant is kept by name, because he may leave the world within the two seconds;
        // then there is no invitation.
        m_game.loop.After(2s, [this, number = guild->number, applicant = who.name] {
            auto* hiring = m_books.Find(number);
            if (auto* person = FindPerson(m_game, applicant); hiring && person)
                InviteIntoGuild(m_game, *hiring, *person);
        });
    }

    Game& m_game;
    GuildBooks& m_books;
};

} // namespace

// False when the code isn't in Errands, and then nothing is sent. Code 1712, for example, opens
// window 144 with mode 2 and message 3.
bool TakeGuildErrand(Player& player, std::uint32_t code) {
    const auto errand = std::ranges::find(Errands, code, &Errand::code);
    if (errand == std::end(Errands)) return false;
    player.Send(PacketWriter{175, 1}.u16(errand->window).u16(errand->mode).u32(errand->message));
    return true;
}

// The handlers keep a pointer to the GuildHall, so it is stored in the game instead of being a
// local variable here.
void ServeGuildHall(Game& game) { game.Its<GuildHall>(game); }
