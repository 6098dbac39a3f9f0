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
    void OnClose() override { m_chosen = 0; }
    void DrawContent(const Canvas&) override;

    LeaderVote& m_vote;
    ScrollModel m_rows{.visible = 15};
    int m_chosen = 0;
};
