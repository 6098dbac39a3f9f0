#pragma once
// The window of the election: the list of candidates, and their pledges.

#include "Interface/Window.h"

class LeaderVote;

class TheLeaderCandidate final : public window {
public:
    static constexpr int Id = WindowId::TheLeaderCandidate;

    TheLeaderCandidate(Ui& ui, LeaderVote& vote);

private:
    void AddLists();
    void AddPledges();
    void OnOpen(int page) override;
    void OnClose() override { m_chosen.reset(); }
    void DrawContent(const Canvas&) override;

    LeaderVote& m_vote;
    ScrollModel m_rows{.visible = 15};
    std::optional<std::uint32_t> m_chosen; // a candidate's id, as a second list can have other rows
};
