/*
 * Draws the war's scoreboard in a window with three modes: one castle, all castles side by side,
 * or folded to a button. The buttons ask for the window again, and each Show steps to the next
 * mode. DrawContent sets the size for the mode and calls DrawCastle for each castle in view, which
 * leaves the guilds' lines to DrawRows. The figures are read from the siege's War at each drawing,
 * so the window itself keeps little more than its mode and the last single castle shown.
 */
#include "Siege/WarfarePointUI.h"

#include "Graphic/Quads.h"
#include "World/GuildMarks.h"

namespace {

constexpr TextId RankHeading{232, 0}, GuildHeading{233, 0}, PointsHeading{451, 25}, GatesLabel{469, 12},
    TotemsLabel{469, 13}, OwnerLabel{228, 1};

constexpr int Width = 192, Top = 129, Right = 741, Line = 15;

std::string Marked(const char* code, const std::string& text, bool lit) { return lit ? code + text : text; }

} // namespace

WarfarePointUI::WarfarePointUI(Ui& ui, Siege& siege)
    : window{ui, {.id = Id, .at = {Right - Width, Top}, .size = {Width, 24}}}, m_siege{siege} {
    const auto next = [this] { m_ui.windows.ShowWindow(1, Id); };
    // Puts the button into the last column: x is 0 with one column and 384 with three.
    const auto corner = [](int columns) { return Position{{Width * (columns - 1), 4}, 2, 0}; };
    Buttons({{"ToggleL", corner(1), LeftButton, next, {.modes = {One}}},
             {"ToggleR", corner(3), RightButton, next, {.modes = {All}}},
             {"ToggleM", corner(1), DownButton, next, {.modes = {Folded}}}});
}

void WarfarePointUI::Show(int wanted) {
    // Modes 0, 1, 2, 3 become 1, 2, 3, 1, and only a wanted 0 closes the window. The position has
    // to change with the mode to keep the right edge at 741: three columns start at 741 - 576 =
    // 165.
    const int shown = wanted == 0 ? 0 : mode() % Folded + 1;
    const int columns = shown == All ? Castles::Count : 1;
    SetPos({Right - Width * columns, Top});
    window::Show(shown);
}

// The castle at which the hero is, otherwise the first one for which the hero's guild fights.
int WarfarePointUI::ShownCastle() {
    const War& war = m_siege.war();
    if (const auto here = war.here()) return m_castle = *here;
    const auto standings = war.StandingOf(war.guild());
    for (std::size_t castle = 0; castle < standings.size(); ++castle)
        if (standings[castle].side != Standing::Apart) return m_castle = static_cast<int>(castle);
    // Neither rule applies, so the castle shown last stays; at first that is castle 0.
    return m_castle;
}

void WarfarePointUI::DrawContent(const Canvas& canvas) {
    const int columns = mode() == All ? Castles::Count : 1;
    // Set at each drawing because rows() can change while the window is open: 3 rows make it 155
    // high, 5 rows 189.
    SetSize({Width * columns, mode() == Folded ? 24 : 104 + 17 * rows()});
    if (mode() == Folded) return;
    if (mode() == One) return DrawCastle(canvas, ShownCastle());
    for (int castle = 0; castle < Castles::Count; ++castle)
        DrawCastle(canvas.Moved({Width * castle, 0}), castle);
}

void WarfarePointUI::DrawCastle(const Canvas& canvas, int number) const {
    constexpr Colour ground = Argb(0xC8000000), band = Argb(0x60000000);
    const War& war = m_siege.war();
    const Castle& castle = At(war.castles, number);
    const int below = Line * rows();
    const bool lit = war.blinks();
    canvas.Fill(Rect::at({0, 0}, {Width, 104 + 17 * rows()}), ground);
    for (const int y : {1, 17, 38 + below, 59 + below, 75 + below, 91 + below})
        canvas.Fill(Rect::at({1, y}, {Width - 2, Line}), band);
    canvas.Fill(Rect::at({1, 33}, {Width - 2, below}), band);

    canvas.Text({Width / 2, 3}, war.NameOf(number), Align::Centre);
    canvas.Text({20, 18}, Text(RankHeading), Align::Centre);
    canvas.Text({55, 18}, Text(GuildHeading), Align::Centre);
    canvas.Text({130, 18}, Text(PointsHeading), Align::Centre);
    DrawRows(canvas, castle);

    const auto time = [&](int y, const Deadline& ends) {
        if (const int seconds = war.Left(ends)) canvas.Text({182, y}, war.Clock(seconds), Align::Right);
    };
    std::string gates, totems;
    // The highest gate comes first, so the leftmost letter is gate 2. For totems, X covers held as
    // well as destroyed, since every value but 0 gives it.
    for (int gate = 2; gate >= 0; --gate) gates += m_siege.IsGateShut(number, gate) ? 'O' : 'X';
    for (const int totem : castle.board.totems) totems += totem == 0 ? 'O' : 'X';
    canvas.Text({20, 60 + below}, Text(GatesLabel));
    canvas.Text({102, 60 + below}, gates, Align::Centre);
    canvas.Text({20, 75 + below}, Text(TotemsLabel));
    canvas.Text({102, 75 + below}, totems, Align::Centre);
    time(75 + below, castle.battle.ends);
    const auto& name = castle.board.name;
    canvas.Text({6, 90 + below}, Marked("$8", Text(OwnerLabel), lit && !name.empty()));
    constexpr int usual = 70, clock = 130; // the longest names would reach the clock
    // Names up to 60 wide start at 70. A wider one moves left so that it ends at 130: one that is
    // 80 wide starts at 50. The width is measured without the colour code.
    canvas.Text({std::min(usual, clock - canvas.Width(name)), 90 + below}, Marked("$6", name, lit));
    time(90 + below, castle.board.ends);
}

// The line of the hero's guild blinks, and is repeated below the others.
void WarfarePointUI::DrawRows(const Canvas& canvas, const Castle& castle) const {
    constexpr std::uint32_t unlisted = 50;
    const War& war = m_siege.war();
    const auto& own = m_siege.heroGuild();
    const auto guild = GuildNumber::Bare(war.guild());
    // Rows of the ranking have names but no guild numbers, and rows of the damage have numbers but
    // no names. That is why the tests for an empty row and for the hero's guild differ below.
    const auto& score = war.ranked ? castle.ranking : castle.damage;
    const bool lit = war.blinks();
    std::uint32_t rank = unlisted, points = 0;
    const auto line = [&](int y, std::uint32_t place, const std::string& name, std::uint32_t has, bool isOwn,
                          const char* pointColour = "$6") {
        canvas.Text({10, y}, Marked("$6", Sprintf("%d   %s", place, name), isOwn && lit));
        canvas.Text({182, y}, Marked(pointColour, std::to_string(has), isOwn && lit), Align::Right);
    };
    // Runs over all five rows even if three are shown, because the hero's guild in row 4 still
    // supplies rank and points for the line at the bottom.
    for (std::size_t row = 0; row < score.rows.size(); ++row) {
        const auto& [itsGuild, itsName, has] = score.rows[row];
        if (war.ranked ? has == 0 : itsGuild == 0) continue;
        const auto known = std::ranges::find(castle.applicants, itsGuild, &Castle::Applicant::guild);
        const bool isOwn = guild != 0 && (war.ranked ? itsName == own : itsGuild == guild);
        const auto& name = war.ranked                         ? itsName
                           : known != castle.applicants.end() ? known->name
                           : isOwn                            ? own
                                                              : itsName;
        if (itsGuild != 0 && name.empty()) m_siege.MissName(itsGuild);
        const auto place = static_cast<std::uint32_t>(row) + 1;
        if (isOwn) rank = place, points = has;
        if (static_cast<int>(row) < rows()) line(33 + Line * static_cast<int>(row), place, name, has, isOwn);
    }
    if (guild == 0) return;
    // The server's figures replace those from the rows only if both are set. With neither source
    // the line shows rank 50 and 0 points.
    const bool ranked = score.rank != 0 && score.points != 0; // by the server
    if (ranked) rank = score.rank, points = score.points;
    line(40 + Line * rows(), rank, own, points, true, ranked ? "$8" : "$6");
}
