#pragma once
// The window in which the player chooses the buddy.

#include "Interface/Window.h"
#include "Letters/BuddyWarp.h"

class BudyWarp final : public window {
public:
    static constexpr int Id = WindowId::BudyWarp;

    BudyWarp(Ui& ui, BuddyWarp& warp);

private:
    void OnOpen(int) override { m_chosen.clear(); }
    void OnClose() override { m_warp.Leave(); }
    void DrawContent(const Canvas&) override { m_scroll.SetCount(static_cast<int>(m_warp.buddies().size())); }
    std::string At(int row) const;

    BuddyWarp& m_warp;
    std::string m_chosen;
    ScrollModel m_scroll{.visible = BuddyWarp::Most};
};
