/*
 * Holds the player's choice while the window is open and reports each closing to BuddyVisits,
 * which decides whether that means giving up.
 */
#pragma once
// The window in which the player chooses the buddy.

#include "Interface/Window.h"
#include "Letters/BuddyVisits.h"

class BudyWarp final : public window {
public:
    static constexpr int Id = WindowId::BudyWarp;

    BudyWarp(Ui& ui, BuddyVisits& visits);

private:
    void OnOpen(int) override { m_chosen.clear(); }
    void OnClose() override { m_visits.Leave(); }
    // The count is taken anew with each drawing, so the scroll follows the list.
    void DrawContent(const Canvas&) override {
        m_scroll.SetCount(static_cast<int>(m_visits.buddies().size()));
    }
    std::string At(int row) const;

    BuddyVisits& m_visits;
    std::string m_chosen;
    ScrollModel m_scroll{.visible = BuddyVisits::Most};
};
