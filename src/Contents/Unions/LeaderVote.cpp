/*
 * Runs the player's side of the election of a union's leader with packets of group 76. The
 * services of the NPCs send requests, and the answers open the pages of TheLeaderCandidate, which
 * reads the candidates and the pledge from here. Lists are awaited through m_asked, single pages
 * through the world's choice, so a late or unasked answer opens no page. Whether a list opens for
 * voting or only for reading depends on m_votes, which is set after the request is sent.
 */
#include "Unions/LeaderVote.h"

#include "Play/NpcServices.h"
#include "Unions/Membership.h"
#include "Unions/TheLeaderCandidate.h"

namespace {

constexpr TextId WritePledgeFirst{329, 4};

// Entries without a value count on from the one above: PledgePiece is 9 and EndPledge is 10.
enum Request {
    AskCandidatesOfFirst = 1,
    AskCandidatesOfSecond = 3,
    AskPledge = 6,
    BeginPledge = 8,
    PledgePiece,
    EndPledge,
    Vote = 12,
    AskToWrite = 21
};

} // namespace

LeaderVote::LeaderVote(const GameTools& game)
    : m_game{game}, m_packets{game.net.game(), *this}, m_places{game.places, *this} {
    // Subs 2 and 4 carry a candidate in the same form. Sub 7 is accepted without any effect.
    m_packets.Attach({
        {76, {2, 4}, &LeaderVote::RecvCandidate},
        {76, 5, &LeaderVote::RecvCharUnionVoteCandiShowEnd},
        {76, 7, [](LeaderVote&) {}},
        {76, 8, [](LeaderVote& vote) { vote.m_pledge.Begin(); }},
        {76, 9, [](LeaderVote& vote, PacketReader in) { vote.m_pledge.Add(in); }},
        {76, 10, &LeaderVote::RecvCharUnionVoteCandipledgeModifyEnd},
        {76, 22, &LeaderVote::RecvCharUnionCharType},
    });
    m_places.Attach(
        {{TransientPlace::UnionPanels,
          [](LeaderVote& vote) { return vote.m_game.ui.windows.ShowWindow(0, TheLeaderCandidate::Id); }},
         {ResetPlace::GuildWindows, &LeaderVote::Forget}});
    auto& services = game.services;
    m_hooks = {
        game.ui.windows.Provide<TheLeaderCandidate>(*this),
        services.Provide(NpcService::UnionVote, [this](const NpcCall& call) { Elect(call.argument); }),
        services.Provide(NpcService::UnionCandidates, [this](const NpcCall&) { AskForCandidates(); }),
        services.Provide(NpcService::UnionPledge,
                         [this](const NpcCall&) {
                             AskForPage({76, AskToWrite});
                         }),
    };
}

void LeaderVote::Show(int page) { m_game.ui.windows.ShowWindow(page, TheLeaderCandidate::Id); }

void LeaderVote::Forget() {
    Show(0);
    m_candidates.Clear();
    m_asked.Forget();
    m_votes = false;
    m_read = {};
    m_pledge.Begin();
}

void LeaderVote::Elect(int leaderOf) {
    // The text depends on the union that votes: index 5 for union 0, index 6 for union 1.
    if (!RequireUnion(m_game.world, leaderOf, {329, 5})) return;
    AskForCandidates();
    // This has to follow the request, because AskForCandidates sets the flag to false.
    m_votes = true;
}

void LeaderVote::AskForCandidates() {
    m_asked.Ask(m_game.world.now());
    m_votes = false;
    m_game.net.game().Send(
        {76, UnionOf(m_game.world.hero()) == 0 ? AskCandidatesOfFirst : AskCandidatesOfSecond});
}

void LeaderVote::RecvCandidate(PacketReader in) {
    Candidate who{.id = in.u8()};
    who.guild = in.text(16);
    who.name = in.skip(3).name();
    who.figure = in.u16();
    m_candidates.Add(std::move(who));
}

// An empty list is a valid answer, too. After two requests two lists arrive.
void LeaderVote::RecvCharUnionVoteCandiShowEnd(PacketReader in) {
    // An end that nobody asked for and that brings no candidates is ignored, so it cannot empty
    // the list on display.
    if (!m_asked.question() && m_candidates.arriving.empty()) return;
    // A list without a pending question is still taken over, but it opens no window.
    const bool opens = m_asked.Arrives(m_game.world.now());
    // The list must be complete before Show, since the window counts its rows and picks a first
    // candidate as it opens.
    m_candidates.End();
    const int whose = in.u8();
    // Only 0 and 1 are unions. With any other number the window stays as it is.
    if (whose > 1) return void(m_votes = false);
    m_union = whose;
    if (opens) Show(m_votes ? Voting : Candidates);
}

// All pages belong to the person at whom the hero stands.
void LeaderVote::AskForPage(const PacketWriter& request) {
    const World::Offer offer{m_game.world};
    m_game.world.choice.Await();
    m_game.net.game().Send(request);
}

void LeaderVote::AskForPledge(int row) {
    // A negative row becomes a huge number, so one comparison rejects it together with rows past
    // the end.
    const auto number = static_cast<std::size_t>(row);
    if (number >= candidates().size()) return;
    // A copy, so the name above the pledge stays right when the list changes.
    m_read = candidates()[number];
    AskForPage(PacketWriter{76, AskPledge}.u32(m_read.id).u8(m_union));
}

void LeaderVote::RecvCharUnionVoteCandipledgeModifyEnd() {
    m_pledge.End();
    // The text is finished in any case, but the page opens only for a pledge that is awaited.
    if (m_game.world.choice.Arrives()) Show(Reading);
}

bool LeaderVote::VoteFor(std::uint32_t candidate) {
    // The choice may be older than the list, so the id is looked up again before the vote is sent.
    if (std::ranges::count(candidates(), candidate, &Candidate::id) == 0) return false;
    m_game.net.game().Send(PacketWriter{76, Vote}.u32(candidate));
    return true;
}

void LeaderVote::RecvCharUnionCharType(PacketReader in) {
    if (m_game.world.choice.Arrives() && in.u8() == 1) Show(Writing);
}

bool LeaderVote::Pledge(std::string_view text) {
    if (text.empty()) return m_game.world.Tell(WritePledgeFirst), false;
    // A candidate's own pledge is sent under the hero's serial number, which each of the three
    // kinds of packet carries.
    const auto packet = [hero = m_game.world.hero().identity.serial](int sub) {
        return PacketWriter{76, sub}.u32(hero);
    };
    LongText::Send(m_game.net.game(), packet(BeginPledge), packet(PledgePiece), packet(EndPledge), text);
    return true;
}
