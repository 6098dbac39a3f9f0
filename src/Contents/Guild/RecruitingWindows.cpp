/*
 * Builds the two recruiting windows on top of Recruiting, which owns the data and sends the
 * requests. In both, a click on a row copies a name into an edit box, and the buttons act on what
 * the box contains rather than on a chosen row. A name can therefore also be typed, and a changing
 * list doesn't change what is about to be sent. GuildRecruit has two modes, which decide the
 * visible controls.
 */
#include "Guild/RecruitingWindows.h"

#include "Interface/OwnText.h"
#include "Interface/TextLines.h"

namespace {

constexpr TextId NameHeading{470, 10}, LevelHeading{470, 12};

// Keys into the shared ui.edits: 61, 62 and 63.
enum Box { GuildBox = 61, ApplicantBox, TextBox };
constexpr Size Frame{285, 460};

WindowData Described(int id, const char* set, const char* file) {
    return {.id = id, .images = {{set, file}}, .background = {set}, .size = Frame};
}

// Returns an empty record when the row has just been removed.
template <typename Record>
const Record& InRow(const std::vector<Record>& list, int row) {
    // Static, so that the returned reference stays valid after the call.
    static const Record none{};
    // A negative row becomes a huge index, so the single comparison below covers both ends.
    const auto index = static_cast<std::size_t>(row);
    return index < list.size() ? list[index] : none;
}

void Put(Ui& ui, Box box, const std::string& text) {
    ui.edits[box].SetText(text);
    ui.edits.focus_edit(box);
}

} // namespace

GuildRecruit::GuildRecruit(Ui& ui, Recruiting& recruiting)
    : window{ui, Described(Id, "GuildRecruit", "data\\inter\\GuildRecruit.dat")}, m_recruiting{recruiting} {
    // Wraps an action so that it gets the name in the box at the time of the click, and does
    // nothing when the box is empty. The action is copied, since the constructor's variables are
    // gone by then.
    const auto answer = [this](auto does) {
        return [this, does] {
            if (const auto name = m_ui.edits[ApplicantBox].text(); !name.empty()) does(name);
        };
    };
    // Admitting closes the window, while refusing leaves it open with a shorter list.
    const auto admit = [this](const std::string& name) {
        m_recruiting.Admit(name);
        Hide();
    };
    const auto refuse = [this](const std::string& name) { m_recruiting.Refuse(name); };
    // Controls with modes appear only in those; the last button has none and serves both.
    GameButtons({{202,
                  [this] {
                      m_recruiting.Advertise(m_ui.edits[TextBox].text());
                      Hide();
                  },
                  {.modes = {Notice}}},
                 {203, answer(admit), {.modes = {Applicants}}},
                 {204, answer(refuse), {.modes = {Applicants}}},
                 {205, [this] { Hide(); }, {.key = Key::Escape}}});
    GameScroll(m_scroll, {206, 207, 208}, {}, {.modes = {Applicants}});
    Edits({{TextBox, {}, {}, {}, {Notice}}, {ApplicantBox, {}, {}, {}, {Applicants}}});

    constexpr int top = 80, step = 46;
    const RowOptions list{.modes = {Applicants}};
    // Without the written return type the lambda would return a copy of the record. For a row that
    // has gone, InRow gives empty names and level 0.
    const auto at = [this](int row) -> const auto& { return InRow(m_recruiting.applicants(), row); };
    Texts({{OwnText("招人"), TopMiddle(0, 20), Align::Centre, "$6"},
           {OwnText("告示"), {98, 116}, Align::Right, "", {.modes = {Notice}}},
           {NameHeading, {110, 50}, Align::Centre, "", list},
           {LevelHeading, {205, 50}, Align::Centre, "", list}});
    List({.scroll = m_scroll,
          .at = {25, top},
          .step = step,
          .columns =
              {{[](int row) { return std::to_string(row + 1); }, {15, 2}, Align::Centre, "$6"},
               {[at](int row) { return at(row).name; }, {85, 2}, Align::Centre, "$6"},
               {[at](int row) { return std::to_string(at(row).level); }, {180, 2}, Align::Centre, "$6"}},
          .row = {213, 17},
          .onClick = [this, at](int row) { Put(m_ui, ApplicantBox, at(row).name); },
          .options = list});
}

void GuildRecruit::OnOpen(int mode) {
    // The stored text replaces whatever was typed before and not sent.
    if (mode == Notice) Put(m_ui, TextBox, m_recruiting.text());
}

GuildApply::GuildApply(Ui& ui, Recruiting& recruiting)
    : window{ui, Described(Id, "GuildApply", "data\\inter\\GuildApply.dat")}, m_recruiting{recruiting} {
    const auto hide = [this] { Hide(); };
    GameButtons({{196,
                  [this] {
                      auto& box = m_ui.edits[GuildBox];
                      if (!box.empty()) m_recruiting.AnswerOffer(box.text());
                      // Emptied after each click, so a second click doesn't apply to the same
                      // guild again.
                      box.SetText("");
                  },
                  {.enabled = [this] { return !m_recruiting.offers().empty(); }}},
                 {197, hide},
                 {198, hide, {.key = Key::Escape}}});
    GameScroll(m_scroll, {199, 200, 201});
    Edits({{GuildBox}});
    Texts({{OwnText("各派招人"), TopMiddle(0, 20), Align::Centre, "$6"}});

    // Each offer takes 160 in height: the names at the top, and below them the guild's text,
    // broken at 34 columns.
    constexpr int top = 60, step = 160, columns = 34;
    const auto at = [this](int row) -> const auto& { return InRow(m_recruiting.offers(), row); };
    List({.scroll = m_scroll,
          .at = {25, top},
          .step = step,
          .columns = {{[at](int row) { return at(row).guild; }, {55, 2}, Align::Centre, "$6"},
                      {[at](int row) { return at(row).master; }, {160, 2}, Align::Centre, "$6"},
                      {[at](int row) { return JoinStrings(BreakMarked(at(row).text, columns), "\n"); },
                       {5, 26}}},
          .row = {212, 16},
          .onClick = [this, at](int row) { Put(m_ui, GuildBox, at(row).guild); }});
}
