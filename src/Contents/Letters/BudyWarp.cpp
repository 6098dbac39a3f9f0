/*
 * Shows the buddies that BuddyVisits collected and hands the chosen name back to it. A click
 * stores the name and not the row, so the choice doesn't move to another buddy if the list
 * changes.
 */
#include "Letters/BudyWarp.h"

#include "Interface/OwnText.h"

BudyWarp::BudyWarp(Ui& ui, BuddyVisits& visits)
    : window{ui,
             {.id = Id, .images = {{"BudyWarp", "data\\inter\\BudyWarp.dat"}}, .background = {"BudyWarp"}}},
      m_visits{visits} {
    List({.scroll = m_scroll,
          .at = {40, 114},
          .step = 18,
          .columns = {{[this](int row) { return At(row); }, {6, 3}}},
          .row = {184, 18},
          .chosen = [this](int row) { return At(row) == m_chosen; },
          .onClick = [this](int row) { m_chosen = At(row); }});
    Texts({{OwnText("到好友身边去"), {143, 84}, Align::Centre, "$6"}});
    // GoTo takes a reference and closes this window while it runs, so it gets a copy of m_chosen.
    Buttons({
        {"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
        {"Ok",
         {85, 406},
         OkButton,
         [this] { m_visits.GoTo(std::string{m_chosen}); },
         {.enabled = [this] { return !m_chosen.empty(); }, .key = Key::Enter}},
        {"Cancel", {151, 406}, CancelButton, [this] { Hide(); }},
    });
}

std::string BudyWarp::At(int row) const {
    // A negative row becomes a huge number, so one comparison covers both ends; such rows are
    // blank.
    const auto i = static_cast<std::size_t>(row);
    return i < m_visits.buddies().size() ? m_visits.buddies()[i] : "";
}
