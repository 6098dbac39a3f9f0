/*
 * Shows two lists in one window, the winners of the season and the history of prizes taken. The
 * mode given on opening chooses the background, and the modes in the options of texts and lists
 * decide which of them appear. Both lists share the scroll model m_rows, so its position is reset
 * on opening and its count is set on each draw. The rows are read from the board whenever they are
 * needed.
 */
#include "PointReward/CTotalPointReward_UIList.h"

#include "PointReward/SeasonLook.h"

namespace {

using Season::Sheet, Season::Words;

constexpr int Winners = static_cast<int>(PointReward::List::Winners),
              History = static_cast<int>(PointReward::List::History);
constexpr int HistoryBoard = 14, WinnersBoard = 15; // pictures
constexpr TextId GradeName{Words, 24}, HistoryTitle{Words, 35}, WinnersTitle{Words, 36};
constexpr TextId RankHeading{Words, 37}, LevelHeading{Words, 38}, ServerHeading{Words, 39},
    NameHeading{Words, 40}, GroupHeading{Words, 41}, GradeHeading{Words, 42}, PrizeHeading{Words, 44};
// Both are added to a number from the board: group 3 gives text 48 and server 2 gives text 59.
// Groups from 12 on would run into the texts of the servers.
constexpr int FirstGroup = 45, FirstServer = 57; // texts

constexpr int Titles = 63, FirstRow = 88, Step = 22;

} // namespace

CTotalPointReward_UIList::CTotalPointReward_UIList(Ui& ui, PointReward& board)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, Season::File}},
              .background = {Sheet, 0, HistoryBoard},
              .at = TopMiddle(0, 0),
              .titleBar = {.height = 50, .rightMargin = 21, .eased = true}}},
      m_board{board} {
    Buttons({{"cancle", TopRight(0, 0), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    Texts({{WinnersTitle, {155, 22}, Align::Centre, "", {.modes = {Winners}}},
           {HistoryTitle, {155, 22}, Align::Centre, "", {.modes = {History}}}});
    // One scroll bar serves both lists, as only one of them is shown at a time.
    Season::Scroll(*this, m_rows, {278, 84}, {278, 425});
    AddWinners();
    AddHistory();
}

void CTotalPointReward_UIList::AddWinners() {
    // The row is the grade counted from 0, so row 0 shows rank 1 and takes the first text after
    // GradeName's group start.
    const auto row = [this](int grade) -> const PointReward::Winner& { return At(m_board.winners(), grade); };
    // Blanks a column while the grade has no winner. Otherwise the rank, level and server of an
    // empty entry would appear beside a missing name. The callback holds copies of row and text,
    // since it outlives this method.
    const auto whenWon = [row](auto text) {
        return [row, text](int grade) { return row(grade).name.empty() ? std::string{} : text(grade); };
    };
    const RowOptions here{.modes = {Winners}};
    Texts({{RankHeading, {38, Titles}, Align::Centre, "", here},
           {LevelHeading, {87, Titles}, Align::Centre, "", here},
           {ServerHeading, {152, Titles}, Align::Centre, "", here},
           {NameHeading, {229, Titles}, Align::Centre, "", here}});
    List(
        {.scroll = m_rows,
         .at = {0, FirstRow},
         .step = Step,
         .columns =
             {{whenWon([](int grade) { return "$P$9" + std::to_string(grade + 1); }), {38, 0}, Align::Centre},
              {whenWon([this](int grade) { return Text(GradeName, grade + 1); }), {87, 0}, Align::Centre},
              {whenWon([this, row](int grade) { return Text(Words, FirstServer + row(grade).server); }),
               {152, 0},
               Align::Centre},
              {[row](int grade) { return row(grade).name; }, {229, 0}, Align::Centre}},
         .options = here});
}

// Unlike the winners' rows, a row here is just a position in the history. The grade comes from the
// entry itself and is shown without adding 1.
void CTotalPointReward_UIList::AddHistory() {
    const auto row = [this](int number) -> const PointReward::Taken& {
        return At(m_board.history(), number);
    };
    const RowOptions here{.modes = {History}};
    Texts({{GroupHeading, {53, Titles}, Align::Centre, "", here},
           {GradeHeading, {114, Titles}, Align::Centre, "", here},
           {PrizeHeading, {206, Titles}, Align::Centre, "", here}});
    List({.scroll = m_rows,
          .at = {0, FirstRow},
          .step = Step,
          .columns = {{[this, row](int number) { return Text(Words, FirstGroup + row(number).group); },
                       {53, 0},
                       Align::Centre},
                      {[row](int number) { return "$P$9" + std::to_string(row(number).grade); },
                       {114, 0},
                       Align::Centre},
                      {[row](int number) { return row(number).item; }, {206, 0}, Align::Centre}},
          .options = here});
}

void CTotalPointReward_UIList::OnOpen(int mode) {
    m_ui.collapse_main_hud();
    SetBackground({Sheet, 0, mode == Winners ? WinnersBoard : HistoryBoard});
    // A position left from the other, perhaps longer list would start this one in the middle.
    m_rows.MoveTo(0);
}

void CTotalPointReward_UIList::DrawContent(const Canvas&) {
    // The winners have a fixed number of rows, including grades nobody has won, while the history
    // has as many rows as entries. Counting on each draw keeps the scroll range right when entries
    // arrive while the window is open.
    m_rows.SetCount(mode() == Winners ? PointReward::MostGrades : static_cast<int>(m_board.history().size()));
}
