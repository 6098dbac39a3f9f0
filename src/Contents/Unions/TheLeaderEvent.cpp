/*
 * Lays out the board on which a leader plans union events and members read the announcements. The
 * constructor registers buttons, texts and boxes once, tied to pages through modes, and the
 * closures read the state of UnionEvents when they are called. Selector buttons write straight
 * into its plan and halls, while typed text stays in the edit boxes until a submit button fetches
 * it through Typed. UnionEvents does the checking and sending. OnOpen fills the boxes of Schedule,
 * OnClose resets the plan, and DrawContent rebuilds the announcement lines.
 */
#include "Unions/TheLeaderEvent.h"

#include "Play/LongText.h"
#include "Support/At.h"
#include "Support/Format.h"
#include "Unions/UnionEvents.h"

namespace {

using enum UnionEvents::Page;

// Numbers of text groups. Choices is the first of five groups in a row, 337 to 341, one for each
// exercise.
enum Group {
    Plans = 331,
    Contents = 333,
    Prizes = 334,
    Contests = 335,
    Exercises = 336,
    Choices = 337,
    Abilities = 345
};
// First boxes of two runs: the dates use boxes 26 to 32, the prize amounts 35 to 37.
enum Box { FirstDate = 26, FirstAmount = 35 };
constexpr int TextColumns = 28, TextLines = 4; // for longer texts
constexpr TextId PrizeUnit{Prizes, 3}, ExerciseUnit{Exercises, 7};

std::string Value(int number) { return "$3" + std::to_string(number) + "$0"; }

} // namespace

TheLeaderEvent::TheLeaderEvent(Ui& ui, UnionEvents& events)
    : window{ui, {.id = Id, .size = {230, 460}}}, m_events{events} {
    AddPictures();
    const Modes planning{Schedule, Content, Funds, Exercise, Halls};
    const auto close = [this] { Hide(); };
    // Escape is bound twice, to button 66 on the planning pages and to 164 on Announced, so that
    // it closes the board on both kinds of page.
    GameButtons({
        {66, close, {.modes = planning, .key = Key::Escape}},
        {67, [this] { m_events.Show(Schedule); }, {.modes = planning}},
        {68, close, {.modes = planning}},
        {69, [this] { m_events.SubmitUnionEventSchedule(Typed<7>(FirstDate)); }, {.modes = {Schedule}}},
        {70, [this] { m_events.SubmitUnionEventContent(); }, {.modes = {Content}}},
        {79, [this] { m_events.SubmitUnionEventFunds(Typed<3>(FirstAmount)); }, {.modes = {Funds}}},
        {84, [this] { m_events.SendCharUnionSub73(); }, {.modes = {Exercise}}},
        {145, [this] { m_events.SendCharUnionUnderSet(); }, {.modes = {Halls}}},
        // The tabs of the last two pages. Only the server opens these pages.
        {80, {}, {.count = 3, .modes = {Exercise, Halls}}},
        {163, close, {.modes = {Announced}}},
        {164, close, {.modes = {Announced}, .key = Key::Escape}},
    });
    AddHeader();
    AddContest();
    AddTimes();
    AddContent();
    AddExercise();
    AddHalls();
    AddAnnounced();
}

void TheLeaderEvent::AddPictures() {
    // A page can occur in several rows. Funds shows picture 4 at the corner and picture 6 at x =
    // 250, which is beyond the window's own width of 230.
    const struct {
        int picture;
        Point at;
        Modes pages;
    } rows[] = {{4, {0, 0}, {Schedule, Content, Funds}},
                {5, {0, 0}, {Content}},
                {6, {250, 0}, {Funds}},
                {7, {0, 0}, {Exercise}},
                {8, {180, 6}, {Exercise}},
                {10, {0, 0}, {Halls}},
                {15, {0, 0}, {Announced}}};
    for (const auto& [picture, at, pages] : rows) Pictures({{{"gamein", 1, picture}, at, {.modes = pages}}});
}

// The closures keep a reference to the caller's variable, so it must live, at the same address, as
// long as the window. Stepping back adds count - 1 instead of subtracting 1, which keeps the
// remainder from going negative: with count 4, value 0 becomes (0 + 3) % 4 = 3.
void TheLeaderEvent::Selector(int button, int& value, int count, const Modes& modes) {
    GameButtons({{button, [&value, count] { value = (value + 1) % count; }, {.modes = modes}},
                 {button + 1, [&value, count] { value = (value + count - 1) % count; }, {.modes = modes}}});
}

void TheLeaderEvent::AddHeader() {
    const RowOptions planning{.modes = {Schedule, Content, Funds, Exercise, Halls}};
    RowOptions named = planning;
    named.width = 240;
    Texts(
        {{[this] { return Text(Plans, m_events.info().whose); }, {133, 22}, Align::Centre, "", planning},
         {[this] {
              const auto& name = m_events.info().name;
              return Text(Plans, 2, name) + name;
          },
          {133, 43},
          Align::Centre,
          "",
          named},
         {[this] { return format_comma_u64(m_events.info().money); }, {160, 436}, Align::Right, "", planning},
         {[this] { return InLines(m_events.content(), TextColumns, TextLines); },
          {18, 370},
          Align::Left,
          "",
          {.modes = {Schedule, Content, Funds, Exercise}, .line = 16}}});
}

void TheLeaderEvent::AddContest() {
    constexpr auto outlined = "$F"; // it stands over the world
    // The row text below dereferences contest(), so it relies on this condition to hold it back
    // while the pointer is null.
    const auto runs = [this] { return m_events.contest() != nullptr; };
    Texts({{[this] {
                return Text(Contests, 0) + " : " + std::to_string(m_events.secondsLeft()) + Text(Contests, 1);
            },
            {590, 8},
            Align::Left,
            outlined,
            {.when = runs}},
           {[this](int row) {
                // Texts 0 and 1 of the group belong to the clock, so the four places begin at text
                // 2: row 0 uses text 2 and row 3 uses text 5.
                const auto& [name, count] = At(m_events.contest()->guilds, row);
                const auto place = Text(Contests, row + 2) + " : ";
                // Without a guild the first three places show text 8, and the fourth shows only
                // its label.
                if (name.empty()) return place + (row < 3 ? Text(Contests, 8) : "");
                return Sprintf("%s%s %s (%d %s)", place, name, Text(Contests, 6), count, Text(Contests, 7));
            },
            {590, 26},
            Align::Left,
            outlined,
            {.count = 4, .step = {0, 18}, .when = runs}}});
}

// The unit starts again at text 6 on each line, so both lines carry the same four labels, 6 to 9,
// from left to right.
void TheLeaderEvent::GridLabels(const std::array<int, 4>& columns, const std::array<int, 2>& lines,
                                const Modes& modes) {
    for (const int y : lines)
        for (int unit = 6; const int x : columns)
            Texts({{TextId{Plans, unit++}, {x, y}, Align::Centre, "", {.modes = modes}}});
}

void TheLeaderEvent::AddTimes() {
    const Modes pages{Schedule, Content, Funds};
    Selector(77, m_events.plan.kind, 2, {Schedule});
    Texts({{[this] { return Text(Plans, m_events.plan.kind + 3); },
            {146, 102},
            Align::Centre,
            "",
            {.modes = pages}}});
    GridLabels({50, 90, 150, 190}, {154, 206}, pages);
    // Only Schedule has boxes. Content and Funds show the submitted times as plain text in the
    // same grid.
    for (int box = 0; box < 7; ++box) Edits({{FirstDate + box, {}, {}, {}, {Schedule}}});
    for (int part = 0; const int x : {31, 73, 133, 173}) {
        Texts({{[this, part](int line) { return Value(At(m_events.times(), 4 * line + part)); },
                {x, 154},
                Align::Centre,
                "",
                {.count = 2, .step = {0, 52}, .modes = {Content, Funds}}}});
        ++part;
    }
}

void TheLeaderEvent::AddContent() {
    // Content and Funds share the three heights 261, 286 and 311, and the modes decide which texts
    // appear there.
    for (int row = 0; row < 3; ++row) {
        const int y = 261 + 25 * row;
        const RowOptions content{.modes = {Content}}, funds{.modes = {Funds}};
        int& chosen = At(m_events.plan.content, row);
        Selector(71 + 2 * row, chosen, 4, content.modes);
        // The pair of texts at 2 * row and 2 * row + 1 is also what SubmitUnionEventContent parses
        // as numbers, so these texts must remain plain digits. The four choices follow from text
        // 6: choice 3 shows text 9.
        Texts({{TextId{Contents, 2 * row}, {102, y}, Align::Centre, "", content},
               {TextId{Contents, 2 * row + 1}, {139, y}, Align::Centre, "", content},
               {[this, &chosen] { return Text(Contents, chosen + 6); }, {183, y}, Align::Centre, "", content},
               {TextId{Prizes, row}, {109, y}, Align::Centre, "", funds},
               {PrizeUnit, {186, y}, Align::Centre, "", funds}});
        Edits({{FirstAmount + row, {}, {}, {}, {Funds}}});
    }
}

void TheLeaderEvent::AddExercise() {
    const RowOptions here{.modes = {Exercise}};
    GridLabels({119, 149, 179, 209}, {103, 129}, here.modes);
    Selector(85, m_events.plan.exerciseKind, 2, here.modes);
    constexpr Point names[] = {{88, 233}, {88, 253}, {88, 273}, {91, 293}, {94, 313}};
    for (int row = 0; const Point name : names) {
        int& chosen = At(m_events.plan.exercise, row);
        Selector(87 + 2 * row, chosen, 3, here.modes);
        // The names are stored in reverse order: row 0 shows text 4 and row 4 shows text 0.
        Texts({{TextId{Exercises, 4 - row}, name, Align::Centre, "", here},
               {[this] { return Text(Exercises, m_events.plan.exerciseKind + 5); },
                {146, name.y},
                Align::Centre,
                "",
                here},
               {[this, row, &chosen] { return Text(Choices + row, chosen); },
                {182, name.y},
                Align::Centre,
                "",
                here},
               {ExerciseUnit, {197, name.y}, Align::Centre, "", here}});
        ++row;
    }
}

void TheLeaderEvent::AddHalls() {
    const RowOptions here{.modes = {Halls}};
    for (int row = 0; auto& hall : m_events.halls) {
        // Each hall owns eight button numbers. For row 1 they start at 113: the abilities use 113,
        // 115 and 117, the grade 119, each with its partner one higher. A fourth ability would
        // collide with the grade.
        const int button = 105 + 8 * row, y = 127 + 46 * row;
        for (int column = 0; int& ability : hall.abilities) {
            Selector(button + 2 * column, ability, 8, here.modes);
            Texts({{[this, &ability] { return Text(Abilities, ability); },
                    {41 + 68 * column, y},
                    Align::Centre,
                    "",
                    here}});
            ++column;
        }
        Selector(button + 6, hall.grade, 3, here.modes);
        // The fee is worked out again from the hall on each call, so it follows the selectors
        // without being stored.
        Texts({{[this, &hall] { return format_comma_u64(m_events.FeeOf(hall)); },
                {194, y - 22},
                Align::Right,
                "",
                here}});
        ++row;
    }
}

void TheLeaderEvent::AddAnnounced() {
    GameScroll(m_scroll, {165, 166, 167}, {}, {.modes = {Announced}});
    List({.scroll = m_scroll,
          .at = {30, 110},
          .step = 16,
          .columns = {{[this](int line) { return At(m_lines, line); }, {0, 0}}},
          .options = {.modes = {Announced}}});
}

// Count is given by the caller and must match the array that the submit method takes. The texts
// are returned as typed, and UnionEvents checks them.
template <std::size_t Count>
std::array<std::string, Count> TheLeaderEvent::Typed(int firstBox) const {
    std::array<std::string, Count> typed;
    for (auto& text : typed) text = ui().edits[firstBox++].text();
    return typed;
}

void TheLeaderEvent::OnOpen(int page) {
    // A question from the same person stays open.
    if (!m_ui.windows.IsShown(WindowId::Miscellaneous)) m_ui.windows.close_all_windows(0, Id);
    if (page == Schedule) {
        const auto times = m_events.Suggested();
        // Suggested returns eight values, but there are only seven boxes: the minute of the end is
        // not typed. What the boxes held before is overwritten.
        for (int box = 0; box < 7; ++box) ui().edits[FirstDate + box].SetText(std::to_string(At(times, box)));
        ui().edits.focus_edit(FirstDate);
    }
    if (page == Funds) ui().edits.focus_edit(FirstAmount);
    m_scroll.MoveTo(0);
}

// Assigning in place keeps the references held by the selectors valid. The halls are not part of
// the plan, so their choices survive closing the board.
void TheLeaderEvent::OnClose() { m_events.plan = {}; }

// Announcements are separated by an empty line.
void TheLeaderEvent::DrawContent(const Canvas&) {
    // Clearing on the other pages too leaves the scroll model with a count of 0 there.
    m_lines.clear();
    if (mode() == Announced)
        for (const auto& text : m_events.announced()) {
            for (auto& line : SplitString(InLines(text, TextColumns, TextLines), "\n"))
                m_lines.push_back(std::move(line));
            // The last announcement also gets its empty line: two announcements of 2 and 3 lines
            // make 7 lines in all.
            m_lines.emplace_back();
        }
    m_scroll.SetCount(static_cast<int>(m_lines.size()));
}
