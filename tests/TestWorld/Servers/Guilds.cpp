// Guilds: founding, joining, grades, chat and marks. The server asks for confirmation before it does
// something that can't be undone.

#include "Support/At.h"
#include "Support/Format.h"
#include "Support/TextCode.h"
#include "TestWorld/Servers/GuildBooks.h"
#include "TestWorld/Servers/Subjects.h"

#include <algorithm>

using namespace std::chrono_literals;

namespace {

// Serves the guild packets of family 75 and the guild commands typed into the chat. GuildTalk
// registers its handlers when it is built; they look up guilds in the shared GuildBooks, change
// them there and tell the members. Typed commands about members only make Hear send a question,
// and the confirmation comes back under the same number to Change, which checks the ranks. What
// has to last between two packets, an invitation or a half-sent mark, is kept with the character
// in GuildDealings.
enum Sub {
    Make = 1,
    MakeOk = 6,
    Join = 9,
    NoJoin,
    Dissolve,
    Quit = 20,
    Ban = 30,
    SetSubChief = 40,
    SetOfficer,
    Unset = 50,
    HandOver = 60,
    Says = 70,
    AskMark = 81,
    MayMark,
    AllyAsk = 180,
    AllyAnswer,
    Line = 200
};

struct Word {
    std::string_view word;
    int asks;
};
// Each word ends with a space, so that the rest of the line is exactly the name, and a command
// typed without the space isn't matched here.
constexpr Word Words[] = {{"/gleave ", Quit},           {"/gban ", Ban},
                          {"/gsetchief ", SetSubChief}, {"/gsetofficer ", SetOfficer},
                          {"/gunset ", Unset},          {"/gchief ", HandOver}};

// The length is taken after the conversion, because the converted text can have another number of
// bytes than the UTF-8 text.
void Say(Player& player, std::string_view utf8) {
    const auto text = FromUtf8(utf8);
    player.Send(PacketWriter{75, Says}.text(text, text.size() + 1));
}

// The last question to the player, and a mark that is still being sent.
struct GuildDealings {
    // Number of the inviting guild, 0 for none. A later invitation replaces an earlier one.
    std::uint16_t invitedBy = 0;
    std::array<GuildBook::Piece, 4> mark{};
};

class GuildTalk {
public:
    explicit GuildTalk(Game& game) : m_game{game}, m_books{GuildsOf(game)} {
        On(Make, [this](Player& player, PacketReader in) { Found(player, in.name()); });
        On(Join, [this](Player& player, PacketReader) { Accept(*player.character); });
        On(NoJoin,
           [](Player& player, PacketReader) { player.character->Its<GuildDealings>().invitedBy = 0; });
        On(Dissolve, [this](Player& player, PacketReader) {
            if (const auto* seat = SeatOf(player); seat && seat->rank == GuildBook::Chief)
                m_books.Dissolve(*m_books.Of(*player.character));
        });
        for (const int sub : {Quit, Ban, SetSubChief, SetOfficer, Unset, HandOver})
            On(sub, [this, sub](Player& player, PacketReader in) { Change(player, sub, in.name()); });
        On(AskMark, [this](Player& player, PacketReader) {
            const auto* seat = SeatOf(player);
            player.Send(PacketWriter{75, MayMark}.u8(seat && seat->rank == GuildBook::Chief));
        });
        for (int piece = 0; piece < 4; ++piece)
            On(83 + piece, [this, piece](Player& player, PacketReader in) { TakeMark(player, piece, in); });
        On(87, [this](Player& player, PacketReader in) { ShowMark(player, in.u16()); });
        On(AllyAnswer, [this](Player& player, PacketReader in) {
            const auto asking = in.u32();
            Ally(*player.character, static_cast<std::uint16_t>(asking), in.u8() != 0);
        });
        On(240, [this](Player& player, PacketReader) { ListGuilds(player); });
        On(242, [this](Player& player, PacketReader in) { ListMembers(player, in.u16()); });
        On(248, [this](Player& player, PacketReader in) {
            auto* guild = m_books.Of(*player.character);
            if (!guild) return;
            guild->notice = in.text(120);
            m_books.Tell(*guild, PacketWriter{75, 249}.text(guild->notice, guild->notice.size() + 1));
        });
        On(250, [this](Player& player, PacketReader) { ShowChronicle(player); });

        auto& locals = LocalsOf(game);
        locals.On(75, Join, [this](Local& local, PacketReader) { Accept(local); });
        locals.On(75, Line, [this](Local& local, PacketReader in) { // answers players, but no other locals
            const auto speaker = in.u32();
            const auto* who = FindPerson(m_game, speaker);
            // Without the check for a player, two locals in one guild would answer each other
            // without end, because the answer is itself a line for the whole guild.
            if (who && PlayerOf(m_game, *who)) SayInGuild(local, FromUtf8("来了来了！"));
        });
    }

    // Returns whether the line was dealt with here. A leading ] marks talk for the guild, but
    // commands work behind it too: "]/gban Mei" loses the bracket, matches "/gban " and asks
    // question 30 about "Mei". A line with the bracket counts as dealt with even if the speaker
    // has no guild.
    bool Hear(Player& player, std::string_view line) {
        const bool inGuild = line.starts_with(']');
        if (inGuild) line.remove_prefix(1);
        for (const auto& [word, asks] : Words)
            if (line.starts_with(word)) return Ask(player, asks, line.substr(word.size())), true;
        constexpr std::string_view invite = "/ginvite", ally = "/gally";
        // Skips the word and one separator. The minimum keeps substr from throwing when nothing
        // follows: "/ginvite" has 8 characters, so 9 becomes 8 and the name is empty, which Invite
        // takes as a wish for anybody without a guild.
        const auto name = [line](std::string_view word) {
            return line.substr(std::min(word.size() + 1, line.size()));
        };
        // Opens the guild's window from anywhere.
        if (constexpr std::string_view hall = "/hall"; line.starts_with(hall)) {
            // "/hall 3" becomes errand 1713, and "/hall" alone 1710, because atoi gives 0 for an
            // empty text. The name is copied into a string first, since atoi needs a closing zero.
            constexpr std::uint32_t before = 1710;
            return TakeGuildErrand(
                player, before + static_cast<std::uint32_t>(std::atoi(std::string{name(hall)}.c_str())));
        }
        if (line.starts_with(invite)) return Invite(player, name(invite)), true;
        if (line.starts_with(ally)) return AskAlly(player, name(ally)), true;
        if (inGuild) SayInGuild(*player.character, line);
        return inGuild;
    }

    // The number is written down before the packet goes out, since Accept finds the guild by it
    // alone.
    void Invite(GuildBook& guild, Character& whom) {
        whom.Its<GuildDealings>().invitedBy = guild.number;
        SendTo(m_game, whom, PacketWriter{75, Join}.text(guild.name, guild.name.size() + 1));
    }

private:
    void On(int sub, Game::Handler handler) { m_game.InWorld(75, sub, std::move(handler)); }

    // The result points into the seats of the guild, so it mustn't be kept across anything that
    // adds, removes or reorders them. Null if the player has no guild.
    GuildBook::Seat* SeatOf(const Player& player) {
        auto* guild = m_books.Of(*player.character);
        return guild ? guild->Find(player.character->name) : nullptr;
    }

    void Found(Player& player, const std::string& name) {
        if (m_books.Of(*player.character)) return Say(player, "你已经有门派了。");
        if (name.empty() || m_books.Find(name)) return Say(player, "这个名字已经有人用了。");
        m_books.Found(name, *player.character);
        player.Send(PacketWriter{75, MakeOk}.text(name, name.size() + 1));
        Announce(m_game, player.character->name + FromUtf8("创立了") + name + FromUtf8("！"));
    }

    // Nothing happens before the player has confirmed it.
    void Ask(Player& player, int what, std::string_view name) {
        const auto* guild = m_books.Of(*player.character);
        if (!guild || !const_cast<GuildBook*>(guild)->Find(name)) return Say(player, "门派里没有这个人。");
        // Sends the command's own number. Only the name has been checked so far; whether the
        // player may do it is decided in Change when the confirmation arrives, since ranks can
        // change in the meantime.
        player.Send(PacketWriter{75, what}.text(name, name.size() + 1));
    }

    // Carries out a confirmed request. Both seats are looked up in the player's own guild, so
    // members of other guilds can't be reached, and comparing the two addresses tells whether the
    // player means himself.
    void Change(Player& player, int what, const std::string& name) {
        auto* guild = m_books.Of(*player.character);
        const auto* own = SeatOf(player);
        auto* seat = guild ? guild->Find(name) : nullptr;
        if (!own || !seat) return;
        const bool himself = own == seat;
        const int rank = own->rank;
        if (what == Quit) {
            // Quitting works only with the player's own name. A chief is refused and first has to
            // hand over the guild.
            if (!himself || rank == GuildBook::Chief) return Say(player, "掌门不能离开自己的门派。");
            return m_books.Leave(*guild, name);
        }
        // A sub-chief who sends Unset for an officer gets true here and may go on. For another
        // sub-chief it is false, and then only the chief may do it.
        const bool ofOfficers = what == SetOfficer || (what == Unset && seat->rank == GuildBook::Officer);
        if (himself || !(rank == GuildBook::Chief || (rank == GuildBook::SubChief && ofOfficers)))
            return Say(player, "你不能这样做。");
        if (what == Ban) return m_books.Leave(*guild, name);
        if (what == HandOver) {
            // The chief sits on the first seat. With A, B, C and C as the heir, self is 0 and
            // place is 2: A becomes a member, C the chief, and the swap gives C, B, A. The ranks
            // have to be set before the swap, because own and seat then point at other people.
            const auto place = seat - guild->seats.data();
            const auto self = own - guild->seats.data();
            At(guild->seats, self).rank = GuildBook::Member;
            seat->rank = GuildBook::Chief;
            std::swap(guild->seats[0], At(guild->seats, place));
            m_books.Show(*player.character);
        } else {
            seat->rank = what == SetSubChief  ? GuildBook::SubChief
                         : what == SetOfficer ? GuildBook::Officer
                                              : GuildBook::Member;
            // Noted after the change, so that the chronicle gets the new rank.
            guild->deeds.push_back({true, what == Unset ? 3u : 2u, name, seat->rank});
        }
        // Looked up by name and not through seat, which points at the former chief after a
        // hand-over. Members who aren't found are skipped.
        if (auto* member = FindPerson(m_game, name)) m_books.Show(*member);
    }

    void Invite(Player& player, std::string_view name) {
        auto* guild = m_books.Of(*player.character);
        auto* whom = name.empty() ? FindStranger(*player.character) : FindPerson(m_game, name);
        if (!guild || !whom) return Say(player, guild ? "这里没有这个人。" : "你还没有门派。");
        if (m_books.Of(*whom)) return Say(player, "他已经有门派了。");
        Invite(*guild, *whom);
    }

    // Finds somebody without a guild: another player or a local.
    Character* FindStranger(const Character& to) {
        for (const auto* other : m_game.players())
            if (other->character != &to && !m_books.Of(*other->character)) return other->character;
        for (auto& local : LocalsOf(m_game).all())
            if (!m_books.Of(local)) return &local;
        return nullptr;
    }

    void Accept(Character& whom) {
        // The exchange uses up the invitation, so accepting twice joins only once.
        auto* guild = m_books.Find(std::exchange(whom.Its<GuildDealings>().invitedBy, std::uint16_t{0}));
        // A guild without seats is treated as gone, here as in FindOther and ListGuilds. It may
        // have lost them since the invitation.
        if (guild && !guild->seats.empty()) m_books.Join(*guild, whom.name);
    }

    // The leader of the other guild answers. In the server's own guilds a local does.
    void AskAlly(Player& player, std::string_view name) {
        const auto* own = m_books.Of(*player.character);
        auto* other = name.empty() ? FindOther(own) : m_books.Find(name);
        if (!own || !other || own == other || !other->chief()) return Say(player, "没有这个门派。");
        if (auto* chief = FindPerson(m_game, other->chief()->name))
            return SendTo(m_game, *chief, PacketWriter{75, AllyAsk}.u32(own->number).text(own->name, 13));
        // The other chief can't be asked, so the answer is yes after one and a half seconds. The
        // timer keeps numbers instead of pointers, because either guild may be gone by then, and
        // both are looked up again.
        m_game.loop.After(1500ms, [this, number = other->number, asking = own->number] {
            if (auto* guild = m_books.Find(number)) Befriend(*guild, asking);
        });
    }

    // The newest guild other than the player's own.
    GuildBook* FindOther(const GuildBook* own) {
        GuildBook* found = nullptr;
        for (auto& guild : m_books.all())
            if (&guild != own && !guild.seats.empty()) found = &guild;
        return found;
    }

    void Ally(const Character& chief, std::uint16_t asking, bool yes) {
        auto* guild = m_books.Of(chief);
        auto* other = m_books.Find(asking);
        if (!guild || !other) return;
        if (yes) return Befriend(*guild, asking);
        const auto text = FromUtf8("他们不想结盟。");
        m_books.Tell(*other, PacketWriter{75, Says}.text(text, text.size() + 1));
    }

    // An alliance has to be entered on both sides, since each guild keeps its own allies.
    void Befriend(GuildBook& guild, std::uint16_t asking) {
        auto* other = m_books.Find(asking);
        if (!other) return;
        guild.allies.insert(asking);
        other->allies.insert(guild.number);
        const auto tell = [this](GuildBook& to, const GuildBook& ally) {
            const auto text = Sprintf(FromUtf8("从今天起，%s是我们的盟友。"), ally.name);
            m_books.Tell(to, PacketWriter{75, Says}.text(text, text.size() + 1));
        };
        tell(guild, *other);
        tell(*other, guild);
    }

    // The speaker's id must stay the first field, because the handler for locals reads it from
    // there.
    void SayInGuild(const Character& speaker, std::string_view text) {
        if (auto* guild = m_books.Of(speaker))
            m_books.Tell(*guild, PacketWriter{75, Line}
                                     .u32(speaker.id)
                                     .u8(0)
                                     .u16(0)
                                     .name(speaker.name)
                                     .chars(text, text.size()));
    }

    // Only piece 3 publishes the mark, so the client has to send it last. Until then the pieces
    // wait with the character.
    void TakeMark(Player& player, int number, PacketReader in) {
        auto& pieces = player.character->Its<GuildDealings>().mark;
        auto& piece = At(pieces, number);
        std::ranges::copy(in.bytes(piece.size()), piece.begin());
        auto* guild = m_books.Of(*player.character);
        if (number != 3 || !guild) return;
        guild->mark = pieces;
        for (auto* other : m_game.players()) other->Send(PacketWriter{75, 93}.u16(guild->number));
        for (const auto& seat : guild->seats)
            if (auto* member = FindPerson(m_game, seat.name)) member->guild = guild->shown();
    }

    void ShowMark(Player& player, std::uint16_t number) {
        const auto* guild = m_books.Find(number);
        // 92 says that there is no mark. It follows 88 to 91, the numbers under which pieces 0 to
        // 3 are sent.
        if (!guild || !guild->mark) return player.Send({75, 92});
        for (std::size_t piece = 0; piece < guild->mark->size(); ++piece)
            player.Send(
                PacketWriter{75, 88 + static_cast<int>(piece)}.u16(number).bytes((*guild->mark)[piece]));
    }

    std::size_t CountPresent(const GuildBook& guild) const {
        return static_cast<std::size_t>(
            std::ranges::count_if(guild.seats, [this](const auto& seat) { return m_books.IsPresent(seat); }));
    }

    void ListGuilds(Player& player) {
        const auto& all = m_books.all();
        player.Send(PacketWriter{75, 241}.u16(all.size()));
        // The number rises only for guilds that are sent, because empty ones are skipped before
        // it: if the second of three is empty, the others get 1 and 2.
        for (int number = 1; const auto& guild : all) {
            if (guild.seats.empty()) continue;
            player.Send(PacketWriter{75, 240}
                            .name(guild.name)
                            .u8(guild.number % 4)
                            .u16(CountPresent(guild))
                            .u16(guild.seats.size())
                            .u16(guild.shown())
                            .u8(static_cast<unsigned>(guild.icon))
                            .u16(static_cast<unsigned>(number++))
                            .u32(guild.level));
        }
    }

    void ListMembers(Player& player, std::uint16_t number) {
        const auto* guild = m_books.Find(number);
        if (!guild) return;
        player.Send(PacketWriter{75, 243}
                        .name(guild->name)
                        .u16(CountPresent(*guild))
                        .u16(guild->seats.size())
                        .u32(guild->level)
                        .u8(static_cast<unsigned>(guild->icon))
                        .u32(guild->experience)
                        .u32(guild->level * 1'000)
                        .text(guild->notice, guild->notice.size() + 1));
        for (const auto& seat : guild->seats)
            if (m_books.IsPresent(seat))
                player.Send(PacketWriter{75, 242}
                                .u8(static_cast<unsigned>(seat.rank))
                                .name(seat.name)
                                .u8(0)
                                .u16(static_cast<unsigned>(seat.level))
                                .u16(static_cast<unsigned>(seat.honour))
                                .u32(seat.given)
                                .u16(static_cast<unsigned>(seat.job)));
            else
                player.Send(PacketWriter{75, 245}.name(seat.name).u32(seat.given));
    }

    void ShowChronicle(Player& player) {
        constexpr std::uint32_t today = 2027'01'01;
        const auto* guild = m_books.Of(*player.character);
        if (!guild) return;
        for (const bool ofMembers : {false, true}) {
            player.Send(ofMembers ? PacketWriter{75, 253} : PacketWriter{75, 251}.u32(guild->deeds.size()));
            for (const auto& deed : guild->deeds)
                if (deed.ofMembers == ofMembers)
                    player.Send(PacketWriter{75, ofMembers ? 255 : 252}
                                    .u32(deed.type)
                                    .name(deed.name)
                                    .u32(static_cast<std::uint32_t>(deed.value))
                                    .u32(today));
        }
        player.Send({75, 254});
    }

    Game& m_game;
    GuildBooks& m_books;
};

} // namespace

void TellGuild(Game& game, Player& player) { GuildsOf(game).Show(*player.character); }

bool HearGuildWord(Game& game, Player& player, std::string_view line) {
    return game.Its<GuildTalk>(game).Hear(player, line);
}

void InviteIntoGuild(Game& game, GuildBook& guild, Character& whom) {
    game.Its<GuildTalk>(game).Invite(guild, whom);
}

// Asking for the object is enough, since building it registers the handlers.
void ServeGuilds(Game& game) { game.Its<GuildTalk>(game); }
