/*
 * Builds three windows: the list of all guilds, the members of one guild, and the choice of
 * members to summon. The first leads to the second through the menu on a chosen guild, and a
 * button there asks for the guilds again. The lists read their rows from the shared Guild whenever
 * they need them, so a choice or a check mark is tied to a name and not to a row. The summoning
 * window collects its names in m_marked until they are sent.
 */
#include "Guild/OtherPages.h"

namespace {

constexpr TextId AllGuilds{470, 15}, NumberHeading{470, 16}, GuildHeading{470, 17}, MarkHeading{470, 18},
    LevelHeading{470, 12}, MembersHeading{470, 19}, ShowMembersWord{476, 0}, UnknownLevel{237, 2};

} // namespace

GuildMainOtherGuildListUI::GuildMainOtherGuildListUI(Ui& ui, Guild& guild) : GuildPage{ui, guild, Id, 1, 0} {
    constexpr Point top{14, 98};
    constexpr int step = 23;
    LowerButton("Join", {27, 417}, 4,
                [this] {
                    // OnClose empties the choice, so the name is copied before the window is
                    // hidden.
                    const std::string wanted = chosen().name;
                    Hide();
                    if (!wanted.empty()) m_guild.recruiting.Apply(wanted);
                },
                {.when = [&guild] { return !guild.hasGuild(); }});
    Texts({{AllGuilds, {173, 34}, Align::Centre},
           {NumberHeading, {33, 80}, Align::Centre},
           {GuildHeading, {108, 80}, Align::Centre},
           {MarkHeading, {190, 80}, Align::Centre},
           {LevelHeading, {241, 80}, Align::Centre},
           {MembersHeading, {291, 80}, Align::Centre}});
    Scroll(m_scroll, {{1111, 1112, 1113}, {326, 73}, {326, 366}});
    const auto name = [this](int row) {
        constexpr int sides = 4;
        const auto& [text, side] = std::tie(At(row).name, At(row).side);
        // Sides 0 and 2 get "$3", 1 and 3 get "$4", and from 4 on it is "$8".
        return (side >= sides ? "$8" : side % 2 == 0 ? "$3" : "$4") + text;
    };
    // Columns are given in the window's coordinates, but the list wants them relative to its
    // corner: 33 becomes {19, 5}.
    const auto in = [top](int x) { return Point{x, 103} - top; };
    const PictureSource mark = [this](int row) { return m_guild.marks().Of(At(row).guild); };
    const PictureSource icon = [this](int row) { return PictureId{"mark_dummy", 0, At(row).icon}; };
    List({.scroll = m_scroll,
          .at = top,
          .step = step,
          .columns = {{[this](int row) { return std::to_string(At(row).number); }, in(33), Align::Centre},
                      {mark, in(56)},
                      {name, in(108), Align::Centre},
                      {icon, in(184)},
                      {[this](int row) { return std::to_string(At(row).level); }, in(241), Align::Centre},
                      {[this](int row) { return Sprintf("$6%d$2/$0%d", At(row).present, At(row).members); },
                       in(291), Align::Centre}},
          .row = {302, 22},
          .chosen = [this](int row) { return At(row).name == chosen().name; },
          .onClick = [this](int row) { m_chosen = At(row); }});
    Menu({{1117, Text(ShowMembersWord), [this] { m_guild.ShowMembers(chosen().guild); }}},
         [this, top](Point at) {
             const Rect rows = Rect::at(area().origin() + top, {302, step * m_scroll.visible});
             if (!rows.contains(at)) return false;
             // With 10 rows scrolled away, a click 50 pixels below the upper edge is on row 10 +
             // 50 / 23 = 12. The menu opens only on the guild already chosen. The test for an
             // empty name keeps it shut below the last guild when nothing is chosen.
             const auto& under = At(m_scroll.first + (at.y - rows.top) / step).name;
             return !under.empty() && under == chosen().name;
         });
}

void GuildMainOtherGuildListUI::OnOpen(int) { m_scroll.MoveTo(0); }

void GuildMainOtherGuildListUI::OnClose() {
    m_chosen = {}; // OnOpen can't do this: it is also called for each new list
    GuildPage::OnClose();
}

const GuildEntry& GuildMainOtherGuildListUI::At(int row) const {
    // Rows outside the list share this empty entry. It is static because a reference to it is
    // returned.
    static const GuildEntry none;
    const auto& guilds = m_guild.guilds();
    // A negative row becomes a huge index here, so the one comparison below covers both ends.
    const auto index = static_cast<std::size_t>(row);
    return index < guilds.size() ? guilds[index] : none;
}

GuildMainOtherMemberListUI::GuildMainOtherMemberListUI(Ui& ui, Guild& guild)
    : MemberPage{ui, guild, Id, 1, 1, {148, 407}} {
    // The list of guilds isn't opened here, only asked for.
    LowerButton("GuildList", {37, 407}, 3, [&guild] { guild.AskForGuilds(); });
    AddTitle();
    Texts({{LevelHeading, {232, 76}, Align::Centre}});
    Scroll(m_scroll, {{1108, 1109, 1110}, {265, 69}, {265, 362}});
    auto columns = Names();
    columns.push_back({232, [this](auto& member) { return LevelOf(member, UnknownLevel); }});
    AddMembers({{17, 92}, {237, 22}, 7}, columns);
}

GuildMainSummonMemberListUI::GuildMainSummonMemberListUI(Ui& ui, Guild& guild)
    : MemberPage{ui, guild, Id, 1, 1, {37, 407}} {
    constexpr int boxes = 232; // centre of the column with check boxes
    constexpr Size box{14, 14};
    Button("Ok").onClick = [this] { Summon(); };
    LowerButton("Cancel", {148, 407}, 1, [this] { Hide(); });
    AddTitle();
    Scroll(m_scroll, {{1114, 1115, 1116}, {265, 69}, {265, 362}});
    // The empty size makes the rows themselves unclickable, since members are picked with the
    // check boxes.
    AddMembers({{17, 92}, {}, 7}, Names());

    const ButtonLook check{"CommonUIBtn", 8, {-1, -1, 0, -1}, box}; // only the check mark is drawn
    // The boxes belong to visible lines, not to members. Each looks up who is in its line at the
    // moment, so scrolling needs no update, and a line without a present member has no box.
    Buttons({{"Check%d",
              {boxes - box.width / 2, 98},
              check,
              [this](int line) { Mark(line, !IsMarked(line)); },
              {.count = m_scroll.visible,
               .step = {0, Step},
               .when = [this](int line) { return InLine(line) != nullptr; },
               .checked = [this](int line) { return IsMarked(line); }}},
             {"AllCheck",
              {boxes - box.width / 2, 75},
              check,
              [this] {
                  // This is decided once before the loop, because every Mark can change the answer
                  // of AllMarked. Only visible lines are switched, and marks that are scrolled out
                  // of view stay as they are.
                  const bool comes = !AllMarked();
                  for (int line = 0; line < m_scroll.visible; ++line) Mark(line, comes);
              },
              {.checked = [this] { return AllMarked(); }}}});
}

void GuildMainSummonMemberListUI::OnOpen(int mode) {
    MemberPage::OnOpen(mode);
    // Marks from the last time must not survive, or Summon would call members whom the player
    // didn't pick now.
    m_marked.clear();
    m_guild.AskForMembers(m_guild.number());
}

// The check boxes have their own background pictures.
void GuildMainSummonMemberListUI::DrawContent(const Canvas& canvas) {
    MemberPage::DrawContent(canvas);
    constexpr int middle = 232, step = 23;
    const auto draw = [&](int picture, int y) {
        const auto ground = ui().Picture({"GuildMainUI", 1, picture});
        canvas.Picture({middle - ground.size.width / 2, y}, ground);
    };
    draw(2, 74);
    // The step must equal that of the check boxes. Each background starts one pixel above its box,
    // at 97 instead of 98 in the first line.
    for (int line = 0; line < m_scroll.visible; ++line)
        if (InLine(line)) draw(3, 97 + step * line);
}

int GuildMainSummonMemberListUI::hidden() const {
    const auto& members = m_guild.members();
    const auto isChief = [](const GuildMember& member) { return member.grade == GuildGrade::Chief; };
    // Counts the chiefs at the front of the list, so they are left out of the choice. This relies
    // on the order by grade, and an empty list gives 0.
    return static_cast<int>(std::ranges::find_if_not(members, isChief) - members.begin());
}

const GuildMember* GuildMainSummonMemberListUI::InLine(int line) const {
    // Lines count from the upper edge of the window, so the scroll position is added. Absent
    // members are shown but can't be marked, and all the functions for marks rely on this null.
    const auto* member = MemberAt(m_scroll.first + line);
    return member && member->grade != GuildGrade::Absent ? member : nullptr;
}

bool GuildMainSummonMemberListUI::IsMarked(int line) const {
    const auto* member = InLine(line);
    return member && m_marked.contains(member->name);
}

bool GuildMainSummonMemberListUI::AllMarked() const {
    bool any = false;
    for (int line = 0; line < m_scroll.visible; ++line) {
        // Lines without a box are passed over. If no line has one, the result is false, and the
        // upper box stays unchecked.
        if (InLine(line) && !IsMarked(line)) return false;
        any |= IsMarked(line);
    }
    return any;
}

void GuildMainSummonMemberListUI::Mark(int line, bool comes) {
    const auto* member = InLine(line);
    if (!member) return;
    if (comes)
        m_marked.insert(member->name);
    else
        m_marked.erase(member->name);
}

void GuildMainSummonMemberListUI::Summon() {
    // The names are taken out before the window is hidden, and m_marked is left empty. Marked
    // members who are scrolled out of view are summoned too, each with a call of its own.
    const auto called = std::exchange(m_marked, {});
    Hide();
    for (const auto& name : called) m_guild.Summon(name);
}
