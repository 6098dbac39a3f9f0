#pragma once
// The election of a union's leader. Members read the candidates' pledges and vote for one of them. A
// candidate writes a pledge.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/LongText.h"
#include "Support/Awaited.h"
#include "Support/Listing.h"

class LeaderVote {
public:
    static constexpr std::size_t Most = 200;

    enum Page { Candidates = 1, Writing, Voting, Reading };
    struct Candidate {
        std::uint32_t id = 0;
        std::string guild = {}, name = {};
        int figure = 0; // a number whose meaning only the server knows
    };

    explicit LeaderVote(const GameTools& game);

    const std::vector<Candidate>& candidates() const { return m_candidates.rows; }
    const Candidate& read() const { return m_read; } // the candidate whose pledge is shown
    const std::string& pledge() const { return m_pledge.text(); }

    void AskForCandidates();
    void AskForPledge(int row);
    bool VoteFor(std::uint32_t candidate); // false when the candidate has withdrawn
    bool Pledge(std::string_view text);    // false for an empty text

private:
    void Elect(int leaderOf);
    void Show(int page);
    void AskForPage(const PacketWriter& request);
    void Forget();
    void RecvCandidate(PacketReader in);
    void RecvCharUnionVoteCandiShowEnd(PacketReader in);
    void RecvCharUnionVoteCandipledgeModifyEnd();
    void RecvCharUnionCharType(PacketReader in);

    const GameTools& m_game;
    Listing<Candidate, Most> m_candidates;
    Awaited<> m_asked;    // the request for a list
    bool m_votes = false; // the player can vote, not only read
    int m_union = 0;      // the union of the candidates
    Candidate m_read;
    LongText m_pledge;

    CRecvRegistHandler<LeaderVote> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<LeaderVote> m_places;
};
