/*
 * Lays out what the pages of the guild window share: frame, tabs and, for pages with members, a
 * scrolling list. Each page is a window of its own, and a tab asks the guild to turn from this
 * page's id to another. The list keeps no members itself; it reads the guild's current ones by row
 * whenever it needs them. Rows count from the first member that isn't hidden, so hidden() has to
 * be added to reach the member's place in the guild's list.
 */
#include "Guild/GuildPage.h"

namespace {

constexpr TextId TabNames{470, 0}, GradeNames{236, 0}, GradeHeading{470, 9}, NameHeading{470, 10},
    JobHeading{470, 11}, JobNames{451, 35}, BeginnerWord{237, 3};

} // namespace

GuildPage::GuildPage(Ui& ui, Guild& guild, int id, int group, int picture, Point ok)
    : window{ui,
             {.id = id,
              .images = {{"GuildMainUI", "data\\inter\\Guild_Main.dat"}},
              .background = {"GuildMainUI", group, picture}}},
      m_guild{guild} {
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}}});
    LowerButton("Ok", ok, 0, [this] { Hide(); });
}

void GuildPage::LowerButton(const char* buttonName, Point at, int text, ButtonAction action,
                            RowOptions options) {
    constexpr Point middle{51, 6};
    Buttons({{buttonName, at, LargeButton, std::move(action), options}});
    Texts({{TextId{471, text}, at + middle, Align::Centre, "", {.when = options.when}}});
}

void GuildPage::AddTabs() {
    // Tabs count from 1, so tab 1 gives GuildMainInfomationUI itself. The ids of the five pages
    // must therefore follow one another in the order of the tabs.
    constexpr int before = WindowId::GuildMainInfomationUI - 1;
    RowOptions tabs{.count = 5, .step = {62, 0}, .first = 1};
    Texts({{TabNames, {48, 42}, Align::Centre, "", tabs}});
    // Set after the labels have taken their copy of the options, so that only the buttons get the
    // checked state.
    tabs.checked = [this](int tab) { return before + tab == id(); };
    Buttons({{"Tap%d", {18, 35}, Area(60, 24), [this](int tab) { m_guild.Turn(id(), before + tab); }, tabs}});
}

void MemberPage::AddMembers(const Lines& lines, const std::vector<Column>& columns) {
    // Kept because MemberAt(Point) later needs the same place and width to find the row under a
    // point.
    m_lines = lines;
    ListData list{.scroll = m_scroll,
                  .at = lines.at,
                  .step = Step,
                  .columns = {},
                  .row = lines.row,
                  .chosen = [this](int row) { return IsChosen(row); },
                  .onClick =
                      [this](int row) {
                          // A click on a row without a member does nothing.
                          if (const auto* member = MemberAt(row)) {
                              Choose(*member);
                              m_guild.WhisperTo(member->name);
                          }
                      }};
    // Columns are given by their middle within the window, but the list wants them relative to its
    // own left edge: with the list at 20, a middle of 117 becomes 97. The member is used without a
    // test, so a cell may be asked for only when its row has one.
    for (const auto& [middle, text] : columns)
        list.columns.push_back({.shows = [this, text](int row) { return text(*MemberAt(row)); },
                                .at = {middle - lines.at.x, lines.text},
                                .align = Align::Centre});
    List(std::move(list));
}

void MemberPage::AddTitle() {
    Texts(
        {{[this] { return m_guild.header().name; }, TopMiddle(0, 33), Align::Centre, "$P$9", {.width = 200}},
         {GradeHeading, {40, 76}, Align::Centre},
         {NameHeading, {117, 76}, Align::Centre},
         {JobHeading, {190, 76}, Align::Centre}});
}

std::vector<MemberPage::Column> MemberPage::Names() const {
    return {{40, [this](auto& member) { return GradeOf(member); }},
            {117, [this](auto& member) { return NameOf(member); }},
            {190, [this](auto& member) { return JobOf(member); }}};
}

void MemberPage::OnOpen(int) {
    m_scroll.MoveTo(0);
    m_chosen.clear();
}

void MemberPage::DrawContent(const Canvas&) {
    const auto& members = m_guild.members();
    // Counted anew at each drawing, since the guild's list can change while the page is open. With
    // 12 members and 2 hidden, 10 rows can be scrolled.
    m_scroll.SetCount(static_cast<int>(members.size()) - hidden());
}

// Until the player has chosen a member, the first row counts as chosen.
bool MemberPage::IsChosen(int row) const {
    const auto* member = MemberAt(row);
    // The choice is kept as a name and not as a row, so it stays with the member when the list is
    // reordered, and falls back to the first row when that member is gone.
    return member && (m_guild.FindMember(m_chosen) ? member->name == m_chosen : row == 0);
}

// With one hidden member, row 0 is members[1]. Rows below 0 or past the end give null. The pointer
// leads into the guild's vector, so don't keep it beyond a change of the list.
const GuildMember* MemberPage::MemberAt(int row) const {
    const auto& members = m_guild.members();
    const auto index = static_cast<std::size_t>(row + hidden());
    return row >= 0 && index < members.size() ? &members[index] : nullptr;
}

const GuildMember* MemberPage::MemberAt(Point at) const {
    const Rect rows = Rect::at(area().origin() + m_lines.at, {m_lines.row.width, Step * m_scroll.visible});
    // The test of the rectangle comes first, as the division would round a point just above the
    // list to the first row. With 3 rows scrolled away, a point two and a half steps down gives
    // row 3 + 2 = 5.
    return rows.contains(at) ? MemberAt(m_scroll.first + (at.y - rows.top) / Step) : nullptr;
}

std::string MemberPage::GradeOf(const GuildMember& member) const {
    // Grades count from 1 and the texts from 0, so grade 1 takes the first name. A grade without a
    // text leaves the cell empty.
    const TextId grade = GradeNames + (member.grade - 1);
    if (!m_ui.texts.Has(grade)) return {};
    return ColourOf(member) + Text(grade);
}

std::string MemberPage::NameOf(const GuildMember& member) const { return ColourOf(member) + member.name; }

std::string MemberPage::JobOf(const GuildMember& member) const {
    if (member.grade == GuildGrade::Absent) return "$2?";
    return m_ui.texts.Has(JobNames + member.job) ? Text(JobNames + member.job) : std::string{};
}

std::string MemberPage::LevelOf(const GuildMember& member, TextId unknown) const {
    // Unknown and Beginner are marks kept in the level field, so they must be caught before the
    // level is printed as a number. The caller picks the words for an unknown level.
    if (member.level == GuildMember::Unknown) return Text(unknown);
    if (member.level == GuildMember::Beginner) return Text(BeginnerWord);
    return std::to_string(member.level);
}
