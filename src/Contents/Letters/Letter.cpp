/*
 * One window for the mail in three modes: the lists of letters, buddies and blocked players, a
 * page for writing and a page for reading. The letters and names belong to Letters; the window
 * keeps just the tab, the chosen name and the scroll position. List rows are looked up when they
 * are needed and never stored, while the text of a letter is put into the edit box when the page
 * opens.
 */
#include "Letters/Letter.h"

#include "Interface/OwnText.h"

namespace {

constexpr TextId Title{323, 4};

constexpr int RecipientBox = 16, TextBox = 17;
constexpr int Rows = 5;
constexpr Point FirstRow{14, 64};
constexpr Size Row{238, 48};
// Rows are 48 high, so a step of 54 leaves a gap of 6 between them. DrawContent and the list both
// use these values and so stay in line.
constexpr int Step = 54;
constexpr Colour Hollow = Argb(0x50000000);

} // namespace

Letter::Letter(Ui& ui, Letters& letters)
    : window{ui, {.id = Id, .images = {{"Letter", "data\\inter\\Letter.dat"}}, .background = {"Letter"}}},
      m_letters{letters} {
    GameButtons({{37, [this] { Hide(); }, {.key = Key::Escape}}, {38, [this] { Hide(); }}});
    Texts({{Title, {143, 12}, Align::Centre, "$6"}});
    AddLists();
    AddPages();
}

void Letter::AddLists() {
    const RowOptions here{.modes = {Lists}};
    Buttons({{"Tab%d",
              {14, 34},
              {"CommonUIBtn", 1, {0, 1, 2, 3}},
              [this](int tab) { Turn(tab); },
              {.count = 3, .step = {80, 0}, .modes = {Lists}, .checked = [this](int tab) {
                   return tab == m_tab;
               }}}});
    // The captions are placed by hand, 35 to the right of each tab's left edge: 49, 129 and 209.
    // They have to move along if the tabs' step of 80 changes.
    Texts({{OwnText("信件"), {49, 40}, Align::Centre, "", here},
           {OwnText("好友"), {129, 40}, Align::Centre, "", here},
           {OwnText("黑名单"), {209, 40}, Align::Centre, "", here}});
    // Delete has two meanings: on the Received tab it needs an open letter, on the others a chosen
    // name.
    GameButtons({{39, [this] { Show(Writing); }, here},
                 {42, [this] { Delete(); }, {.modes = {Lists}, .enabled = [this] {
                                                 return m_tab == Received ? m_letters.open() != nullptr
                                                                          : !m_chosen.empty();
                                             }}}});
    GameScroll(m_scroll, {5, 6, 7}, {}, here);
    List({.scroll = m_scroll,
          .at = FirstRow,
          .step = Step,
          .columns = {{[this](int row) { return RowText(row); }, {12, 17}}},
          .row = Row,
          .chosen = [this](int row) { return IsChosen(row); },
          .onClick = [this](int row) { Choose(row); },
          .options = here});
}

void Letter::AddPages() {
    const RowOptions writing{.modes = {Writing}}, reading{.modes = {Reading}},
        both{.modes = {Writing, Reading}};
    // Asked anew at each call, because the open letter changes with ReadNext and can be missing.
    const auto sender = [this] { return m_letters.open() ? m_letters.open()->sender : std::string{}; };
    Texts({{OwnText("收信人"), {38, 58}, Align::Left, "", writing},
           {OwnText("寄信人"), {38, 58}, Align::Left, "", reading},
           {sender, {38, 77}, Align::Left, "$6", reading},
           {OwnText("内容"), {38, 102}, Align::Left, "", both}});
    // Writing and reading share one text box, so OnOpen has to set its content and its lock each
    // time.
    Edits({{RecipientBox, {}, {}, {}, {Writing}}, {TextBox, {}, {}, {}, {Writing, Reading}}});
    GameButtons({{40, [this] { Send(); }, writing},
                 {41, [this] { m_letters.GoBack(); }, both},
                 {43, [this] { m_letters.ReadNext(-1); }, reading},
                 {44, [this] { m_letters.ReadNext(1); }, reading}});
}

void Letter::OnOpen(int mode) {
    auto& text = ui().edits[TextBox];
    // Set before the return for the lists, so the box doesn't stay locked after reading.
    text.readOnly = mode == Reading;
    if (mode == Lists) return;
    // A letter whose text isn't there yet shows an empty page. Writing also starts empty, so a
    // draft is lost when the page opens again.
    text.SetText(mode == Reading && m_letters.open() ? m_letters.open()->text.value_or("") : "");
    if (mode == Writing) {
        ui().edits[RecipientBox].SetText("");
        ui().edits.focus_edit(RecipientBox);
    }
}

void Letter::DrawContent(const Canvas& canvas) {
    // The count depends on the tab and is taken with each drawing, so it follows both a change of
    // tab and a packet.
    const auto count = m_tab == Received ? m_letters.letters().size() : Names().size();
    m_scroll.SetCount(static_cast<int>(count));
    if (mode() == Lists) {
        for (int row = 0; row < Rows; ++row)
            canvas.Fill(Rect::at(FirstRow + Point{0, Step * row}, Row), Hollow);
    } else {
        canvas.Fill({34, 73, 124, 93}, Hollow);
        canvas.Fill({34, 117, 224, 263}, Hollow);
    }
}

const std::vector<std::string>& Letter::Names() const {
    // Each tab but Buddies gives the blocked players here, so callers deal with Received before
    // they ask.
    return m_tab == Buddies ? m_letters.buddies() : m_letters.blocked();
}

// A packet may have shortened the lists since the last frame.
std::string Letter::RowText(int row) const {
    const auto i = static_cast<std::size_t>(row);
    if (m_tab != Received) return i < Names().size() ? Names()[i] : "";
    if (i >= m_letters.letters().size()) return {};
    const auto& letter = m_letters.letters()[i];
    // An unread letter has its sender in $6 and a mark in $5 after it; a read one shows the plain
    // name.
    return letter.unread ? "$6" + letter.sender + "  $5" + OwnText("新")() : letter.sender;
}

bool Letter::IsChosen(int row) const {
    const auto i = static_cast<std::size_t>(row);
    if (m_tab != Received) return i < Names().size() && Names()[i] == m_chosen;
    // Letters are compared by address, since two can have the same sender. With none open the
    // pointer is null and no row matches.
    return i < m_letters.letters().size() && &m_letters.letters()[i] == m_letters.open();
}

void Letter::Choose(int row) {
    const auto i = static_cast<std::size_t>(row);
    // A click on a letter opens it, and open() then marks its row. A click on a name just
    // remembers it for Delete.
    if (m_tab == Received)
        m_letters.Read(i);
    else if (i < Names().size())
        m_chosen = Names()[i];
}

void Letter::Turn(int tab) {
    m_tab = tab;
    // Without this a name picked among the buddies would still be chosen on the next tab, and
    // Delete would act on it there.
    m_chosen.clear();
    // The new list may be shorter than the old position.
    m_scroll.MoveTo(0);
}

void Letter::Delete() {
    if (m_tab == Received) return m_letters.DeleteOpen();
    // The name is taken out as it is passed on, so the button is disabled until the player picks
    // another one.
    if (!m_chosen.empty()) m_letters.Forget(std::exchange(m_chosen, {}));
}

void Letter::Send() {
    // Both texts go on as typed; the boxes aren't emptied here but in OnOpen.
    const auto& to = ui().edits[RecipientBox].text();
    m_letters.Send(to, ui().edits[TextBox].text());
}
