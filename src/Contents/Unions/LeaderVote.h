#pragma once
// Each union elects its leader. Its members read what the candidates pledge and vote for one of them; a candidate
// writes his own pledge.

#include "Network/CRecvRegistHandler.h"
#include "Play/GameTools.h"
#include "Play/LongText.h"
#include "Support/Awaited.h"

class LeaderVote {
public:
    static constexpr std::size_t Most = 200;

    enum Page { Candidates = 1, Writing, Voting, Reading };
    struct Candidate {
        std::uint32_t id = 0;
        std::string guild = {}, name = {};
        int figure = 0; // only the server knows what it counts
    };

    explicit LeaderVote(const GameTools& game);

    const std::vector<Candidate>& candidates() const { return m_candidates; }
    const Candidate& read() const { return m_read; } // whose pledge is shown
    const std::string& pledge() const { return m_pledge.text(); }

    void AskForCandidates();
    void AskForPledge(int row);
    void VoteFor(int row);
    bool Pledge(std::string_view text); // false for an empty one

private:
    void Elect(int leaderOf);
    void Show(int page);
    void Forget();
    void RecvCandidate(PacketReader in);
    void RecvCharUnionVoteCandiShowEnd(PacketReader in);
    void RecvCharUnionVoteCandipledgeModifyEnd();
    void RecvCharUnionCharType(PacketReader in);

    const GameTools& m_game;
    std::vector<Candidate> m_candidates;
    Awaited<> m_asked;       // for a list
    bool m_complete = false; // what comes next begins a new list
    bool m_votes = false;    // it is there to vote, not only to read
    int m_union = 0;         // whose list it is
    Candidate m_read;
    LongText m_pledge;

    CRecvRegistHandler<LeaderVote> m_packets;
    std::vector<Hook> m_hooks;
    PlaceHooks<LeaderVote> m_places;
};
