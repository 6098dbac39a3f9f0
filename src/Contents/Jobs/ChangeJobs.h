#pragma once
// The choice of the hero's class, and nine rankings with the names of the best players.

#include "Interface/Window.h"
#include "World/World.h"

class Jobs;

class ChangeJobs final : public window {
public:
    static constexpr int Id = WindowId::ChangeJobs;
    enum Mode { Classes = 1, Rankings = 3 };

    ChangeJobs(Ui& ui, World& world, Jobs& jobs);

private:
    void AddClasses(Jobs& jobs);
    void AddRankings(Jobs& jobs);
    std::string RowStyle(int row) const;
    void OnOpen(int mode) override;

    World& m_world;
    int m_ranking = 0; // the visible one; 0: none yet
};
