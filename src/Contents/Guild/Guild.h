#pragma once
// The hero's guild and all others: members, achievements, and the guild's chat. All data belong
// to the server; the player changes them with commands in the chat and with answers to
// questions.

#include "Guild/GuildCommands.h"
#include "Guild/GuildRecords.h"
#include "Guild/MarkUpload.h"
#include "Guild/Merits.h"
#include "Guild/Recruiting.h"
#include "Network/CRecvRegistHandler.h"
#include "Places/PlaceHooks.h"
#include "Play/Chat/Chat.h"
#include "Play/GameTools.h"
#include "Support/At.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

#include <map>

class Guild {
    const GameTools& m_game;

public:
    static constexpr std::size_t Most = 1024; // limit for the lines of any list

    explicit Guild(const GameTools& game);

    // The hero's own guild.
    std::uint16_t number() const { return m_game.world.hero().identity.guild; }
    bool hasGuild() const { return GuildNumber::Bare(number()) != 0; }
    const GuildSeat& seat() const { return m_seat; }
    const std::string& heroName() const { return m_game.world.hero().identity.plain_name; }

    // The guild that the player is looking at.
    const GuildHeader& header() const { return m_header; }
    const std::vector<GuildMember>& members() const { return m_members; }
    const GuildMember* FindMember(std::string_view name) const;

    const std::vector<GuildEntry>& guilds() const { return m_guilds; }
    const MeritList& merits(MeritKind kind) const { return At(m_merits, kind); }
    const std::vector<GuildDeed>& chronicle(Chronicle kind) const { return At(m_chronicles, kind).rows; }
    GuildMarks& marks() const { return m_game.marks; }

    // What the player can do.
    void ToggleGuildMainWindow();
    void Turn(int from, int to); // changes from one page to another
    void Leave(int page);
    void AskForGuilds();
    void ShowMembers(std::uint16_t guild);
    void AskForMembers(std::uint16_t guild);
    // Sends a command as if the player had typed it.
    void Say(const std::string& command, const std::string& name);
    void WhisperTo(const std::string& name);
    void ChangeNotice(std::string_view text);
    bool TalksHere() const { return m_game.chat.channel() == Channel::Guild; }
    void ToggleChannel() { m_game.chat.SwitchChannel(Channel::Guild, !TalksHere()); }
    bool IsName(const std::string& text) const { return m_game.world.data.words.check_char_name(text); }
    void Found(const std::string& name);
    void Dissolve();
    void Summon(const std::string& name);

    std::string newName; // for a guild that the hero founds

    MarkUpload upload{m_game};
    Recruiting recruiting{m_game};

private:
    Listing<GuildDeed, Most>& Deeds(Chronicle kind) { return At(m_chronicles, kind); }
    MeritList& Merits(MeritKind kind) { return At(m_merits, kind); }
    void Add(GuildMember member);
    void AddToMainBar(Controls& bar);
    void Reset();
    void Expect(int page) { m_expected[page].Ask(m_game.world.now()); }
    void ShowIfExpected(int page);

    void Log(PacketReader in);
    void RecvText(PacketReader in);
    void RecvMakeOk(PacketReader in);
    void RecvQuestion(PacketReader in);
    void RecvCharDetail(PacketReader in);
    void RecvAllyAsk(PacketReader in);
    void RecvChat(PacketReader in);
    void RecvAllList(PacketReader in);
    void RecvAllListNum();
    void RecvMemberListNum(PacketReader in);
    void RecvNotice(PacketReader in);
    void RecvHistory(PacketReader in);
    void RecvHistoryEnd();
    void RecvBaseMeritNum(PacketReader in);
    void RecvMerit(PacketReader in);

    Invitation m_joining, m_ownWish, m_alliance;
    GuildSeat m_seat;
    std::uint16_t m_shown = 0;
    GuildHeader m_header;
    std::vector<GuildMember> m_members;
    std::vector<GuildEntry> m_guilds;
    std::array<MeritList, 2> m_merits;
    std::array<Listing<GuildDeed, Most>, 2> m_chronicles;
    std::map<int, Awaited<>> m_expected; // the data of each page that are still to come
    struct {
        std::uint32_t arrived = 0, announced = 0;
    } m_goods; // of a guild's market, which the feature Shop shows

    GuildCommands m_commands{m_game};
    CRecvRegistHandler<Guild> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<Guild> m_places;
};
