/*
 * Shows the election in one window with four pages: two lists of candidates, one to read and one
 * to vote, and two pages for writing and reading a pledge. Its callbacks take their data from
 * LeaderVote and hand clicks back to it, and the answers from the server open the next page. The
 * window itself holds only the scroll position, shared by both lists, and the id of the chosen
 * candidate.
 */
#include "Unions/TheLeaderCandidate.h"

#include "Support/At.h"
#include "Unions/LeaderVote.h"

namespace {

using enum LeaderVote::Page;
constexpr int PledgeBox = 24, TextGroup = 329, PledgeColumns = 28, PledgeLines = 15;
constexpr TextId HisPledge{TextGroup, 9};

} // namespace

TheLeaderCandidate::TheLeaderCandidate(Ui& ui, LeaderVote& vote)
    : window{ui, {.id = Id, .size = {286, 460}}}, m_vote{vote} {
    Pictures({{{"gamein", 1, 2}, {0, 0}, {.modes = {Candidates, Voting}}},
              {{"gamein", 1, 3}, {0, 0}, {.modes = {Writing, Reading}}}});
    GameButtons({
        {58, [this] { Hide(); }, {.key = Key::Escape}},
        {59, [this] { Hide(); }},
        {60,
         [this] {
             // Without a choice the button just closes the window. If the chosen candidate has
             // withdrawn, VoteFor returns false and the window stays open for another choice.
             if (!m_chosen || m_vote.VoteFor(*m_chosen)) Hide();
         },
         {.modes = {Voting}}},
        {61,
         [this] {
             // An empty pledge is refused, and the player can go on writing.
             if (m_vote.Pledge(m_ui.edits[PledgeBox].text())) Hide();
         },
         {.modes = {Writing}}},
        {62, [this] { m_vote.AskForCandidates(); }, {.modes = {Reading}}},
    });
    GameScroll(m_rows, {63, 64, 65}, {}, {.modes = {Candidates, Voting}});
    AddLists();
    AddPledges();
}

void TheLeaderCandidate::AddLists() {
    // Makes a column's callback from a function of one candidate. The row is looked up at each
    // call, so the text follows the current list.
    const auto column = [this](auto part) {
        return [this, part](int row) { return part(At(m_vote.candidates(), row)); };
    };
    const auto name = column([](auto& who) { return who.name; });
    const auto guild = column([](auto& who) { return who.guild; });
    const auto figure = column([](auto& who) { return std::to_string(who.figure); });
    // Columns are placed relative to their list, so its corner is subtracted. The name is at -34,
    // 2 in the first list and at 30, 2 in the second, and both end up at 44, 90 in the window.
    const auto shown = [&](Point corner, std::string guildStyle) {
        return std::vector<ListData::Column>{
            {name, Point{44, 90} - corner, Align::Centre, "$P$9"},
            {guild, Point{118, 90} - corner, Align::Centre, std::move(guildStyle)},
            {figure, Point{179, 90} - corner, Align::Centre, "$P$9"}};
    };
    // A click on a candidate's guild opens the pledge.
    constexpr Point guilds{78, 88}, rows{14, 88};
    // The list starts at the guild's column and its rows are only 80 wide, so the names and
    // figures around it take no clicks.
    List({.scroll = m_rows,
          .at = guilds,
          .step = 20,
          .columns = shown(guilds, "$Y$8"),
          .row = {80, 18},
          .onClick = [this](int row) { m_vote.AskForPledge(row); },
          .options = {.modes = {Candidates}}});
    // Here the whole row can be clicked. The choice is kept as an id, not as a row, so it stays
    // with the same candidate when the list changes order.
    List({.scroll = m_rows,
          .at = rows,
          .step = 20,
          .columns = shown(rows, "$C"),
          .row = {194, 18},
          .chosen = [this](int row) { return At(m_vote.candidates(), row).id == m_chosen; },
          .onClick = [this](int row) { m_chosen = At(m_vote.candidates(), row).id; },
          .lights = {Argb(0x60FF8000), Argb(0x600080FF)},
          .options = {.modes = {Voting}}});
}

void TheLeaderCandidate::AddPledges() {
    Edits({{PledgeBox, {}, {}, {}, {Writing}}});
    // The two lines with a name of variable length get a width, the others a line height.
    const RowOptions reading{.modes = {Reading}, .line = 16}, named{.modes = {Reading}, .width = 200};
    Texts({{[this] { return Text(TextGroup, 7, m_vote.read().name); }, {104, 70}, Align::Centre, "", named},
           {[this] { return Text(TextGroup, 8, m_vote.read().guild); }, {104, 90}, Align::Centre, "", named},
           {HisPledge, {104, 110}, Align::Centre, "", reading},
           {[this] { return InLines(m_vote.pledge(), PledgeColumns, PledgeLines); },
            {20, 160},
            Align::Left,
            "",
            reading}});
}

void TheLeaderCandidate::OnOpen(int page) {
    m_ui.windows.close_all_windows(0, Id);
    const auto& candidates = m_vote.candidates();
    // The list is complete before the page opens, so the count is right before the scroll moves to
    // the top.
    m_rows.SetCount(static_cast<int>(candidates.size()));
    m_rows.MoveTo(0);
    // Marks the first candidate in advance, but keeps an earlier choice. An empty list leaves
    // nothing chosen.
    if (page == Voting && !m_chosen && !candidates.empty()) m_chosen = candidates.front().id;
    if (page == Writing) m_ui.edits.focus_edit(PledgeBox);
}

void TheLeaderCandidate::DrawContent(const Canvas&) {
    // A new list can arrive while the window is open, and the scroll has to follow its length.
    m_rows.SetCount(static_cast<int>(m_vote.candidates().size()));
}
