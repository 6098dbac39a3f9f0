/*
 * Shows the journal in four tabs: three QuestPages with a list and the details of the chosen
 * quest, and a HistoryPage. Turn() changes the background and the page and asks the journal for
 * fresh data. The pages copy or count that data only in Show(), so ShowNews() has to run after an
 * answer has arrived. From a quest page the hero can also travel: the button asks for the price,
 * and the journal gets the order after a yes.
 */
#include "Quests/QuestInfoMainUI.h"

#include "Graphic/TextCodes.h"
#include "Interface/Dialogs/CMessageCheck.h"
#include "Support/At.h"
#include "Support/Lines.h"

namespace {

constexpr TextId Confirm{471, 0};

constexpr std::string_view Images = "QuestInfoUI"; // has a background for the lists, and one for the history
constexpr int Words = 561;
constexpr TextId QuestHeading{Words, 7}, StateHeading{Words, 8}, StoryHeading{Words, 9},
    GoThereWord{Words, 10}, DateHeading{Words, 11}, EventHeading{Words, 12}, FirstTab{Words, 3},
    FirstState{Words, 13}, PriceQuestion{Words, 15};
constexpr ButtonLook Tab{"CommonUIBtn", 10, {0, 1, 2, 3}}, Ok{"CommonUIBtn", 9, {0, 1, 2, 3}};

constexpr Point TravelAt{86, 382}; // the button that takes the hero to the chosen quest

// The types of quests that the first tabs list. The history follows them.
struct QuestTypes {
    int first, last;
};
// One entry for each tab before the history. A page is made with the first type, while Turn() asks
// for all types from first to last: tab 2 shows the list of type 2 and asks for types 2 and 3.
constexpr QuestTypes Lists[] = {{1, 1}, {2, 3}, {4, 4}};
constexpr int HistoryTab = 4;

// The middle of the button, with the text raised by 5. An 80 x 24 picture at {98, 415} gives {138,
// 422}.
Point LabelOn(const Ui& ui, const ButtonLook& look, Point button) {
    const Size size = ui.Pictures(look).size();
    return button + Point{size.width / 2, size.height / 2 - 5};
}

// A list of quests of one kind, with the details of the chosen one.
class QuestPage final : public CUIPage {
public:
    QuestPage(window& of, const GameTools& game, Journal& journal, int type)
        : CUIPage{of}, m_game{game}, m_journal{journal}, m_type{type} {
        AddList();
        AddInformation();
    }

    // Also called when more quests have arrived. The quest that the player has clicked stays chosen.
    void Show() override {
        // Has to be read before m_quests changes, because destination() looks the chosen row up in
        // the current list.
        const auto before = destination();
        m_quests = m_journal.lists.ListOf(m_type);
        m_rows.SetCount(static_cast<int>(m_quests.size()));
        // Rows can move when a list is replaced, so the quest is found by its number. NumberOf()
        // keeps the low 16 bits: 0x20005 and 0x30005 are both quest 5. Without a click m_clicked
        // is empty, equals no number, and the first row is chosen.
        const auto clicked = std::ranges::find(m_quests, m_clicked, NumberOf);
        if (clicked != m_quests.end()) return Choose(static_cast<int>(clicked - m_quests.begin()));
        m_rows.MoveTo(0);
        Choose(0);
        // A click that is on its way to the button was meant for the quest before.
        if (before != 0 && destination() != before)
            m_ui.presses.OnRows(QuestInfoMainUI::Id, Rect::at(TravelAt, m_ui.Pictures(LargeButton).size()));
    }
    void Hide() override {
        m_clicked.reset();
        // With no rows destination() is 0, so the next Show() has no earlier button to protect
        // from a late click.
        m_rows.SetCount(0); // the next list replaces nothing that the player sees
    }

private:
    // The same in all stages of a quest.
    static std::uint32_t NumberOf(const QuestEntry& entry) { return entry.quest & 0xFFFF; }

    const QuestUITable& table() const { return m_game.world.data.quests; }
    QuestEntry At(int row) const { return ::At(m_quests, row); }

    void AddList() {
        List({.scroll = m_rows,
              .at = {21, 116},
              .step = 22,
              .columns =
                  {{[this](int row) { return table().GetQuestUIText(At(row)); }, {93, 4}, Align::Centre},
                   {[this](int row) {
                        // The flag is added to the first state's text, so the texts of the states
                        // must follow each other in the order of the flags.
                        return Text(FirstState + static_cast<int>(table().GetQuestUIKeepFlag(At(row))));
                    },
                    {220, 4},
                    Align::Centre}},
              .row = {247, 21},
              .chosen = [this](int row) { return row == m_chosen; },
              .onClick =
                  [this](int row) {
                      m_clicked = NumberOf(At(row));
                      Choose(row);
                  }});
        Scroll(m_rows, {{"Up", "Down", "Thumb"}, {278, 103}, {278, 222}});
        Texts({{QuestHeading, {114, 94}, Align::Centre},
               {StateHeading, {241, 94}, Align::Centre},
               {StoryHeading, {148, 247}, Align::Centre}});
    }

    void AddInformation() {
        const auto line = [this](int i) {
            const auto number = static_cast<std::size_t>(m_text.first + i);
            return number < m_lines.size() ? m_lines[number] : std::string{};
        };
        const auto leadsSomewhere = [this] { return destination() != 0; };
        Texts({{line, {18, 274}, Align::Left, "", {.count = m_text.visible, .step = {0, 14}}},
               {GoThereWord,
                LabelOn(m_ui, LargeButton, TravelAt),
                Align::Centre,
                "",
                {.when = leadsSomewhere}}});
        Scroll(m_text, {{"TextUp", "TextDown", "TextThumb"}, {278, 257}, {278, 380}, {}, {.when = [this] {
                            return m_text.count > m_text.visible;
                        }}});
        Buttons({{"Warp", TravelAt, LargeButton, [this] { AskForPrice(); }, {.when = leadsSomewhere}}});
    }

    // Accepts row 0 of an empty list too. The row is then not below the count, so the text stays
    // empty and destination() is 0.
    void Choose(int row) {
        m_chosen = row;
        m_lines.clear();
        if (row < m_rows.count) m_lines = SplitLines(table().GetQuestUIHelpText(At(row)));
        m_text.SetCount(static_cast<int>(m_lines.size()));
        m_text.MoveTo(0);
    }

    // 0: the chosen quest can't take the hero anywhere.
    std::uint32_t destination() const {
        if (m_chosen >= m_rows.count) return 0;
        const auto to = table().GetQuestUIValue0(At(m_chosen));
        // Two conditions must hold: the table has a price for the place, and the quest's flag
        // isn't 0. The button and its label appear only then.
        return table().HasQuestWarpCost(to) && table().GetQuestUIKeepFlag(At(m_chosen)) != 0 ? to : 0;
    }

    void AskForPrice() {
        const auto to = destination();
        const auto question = Text(PriceQuestion, Money(table().GetQuestWarpCost(to)));
        // `to` is copied into the answer. If another quest is chosen while the question is open, a
        // yes still leads to the place whose price was shown.
        CMessageCheck::ShowMessage(
            m_ui, {.lines = SplitLines(question), .yes = [this, to] { m_journal.Travel(to); }},
            {.buttons = MessageLook::OkAndCancel});
    }

    const GameTools& m_game;
    Journal& m_journal;
    const int m_type;
    std::vector<QuestEntry> m_quests;
    ScrollModel m_rows{.visible = 5}, m_text{.visible = 6};
    std::vector<std::string> m_lines;
    // A row of m_quests, valid only below m_rows.count. It changes its meaning with each new list,
    // unlike m_clicked.
    int m_chosen = 0;
    std::optional<std::uint32_t> m_clicked; // a quest's number
};

class HistoryPage final : public CUIPage {
public:
    HistoryPage(window& of, const Journal& journal) : CUIPage{of}, m_journal{journal} {
        constexpr int toTheEdge = 272; // of the window: long lines pass below the scroll bar
        List({.scroll = m_lines,
              .at = {28, 122},
              .step = 22,
              .columns = {
                  {[this](int i) { return Line(i); }, {0, 0}, Align::Left, "", {.width = toTheEdge}}}});
        Scroll(m_lines, {{"Up", "Down", "Thumb"}, {278, 104}, {278, 403}});
        Texts({{DateHeading, {52, 97}, Align::Centre}, {EventHeading, {180, 97}, Align::Centre}});
    }

    // The number of rows is fixed here. Each call goes back to the top, also when ShowNews() makes
    // it while the player is reading.
    void Show() override {
        m_lines.SetCount(static_cast<int>(m_journal.history().size()));
        m_lines.MoveTo(0);
    }

private:
    // The history may have been cleared while a new one is on its way.
    std::string Line(int i) const {
        const auto& history = m_journal.history();
        const auto number = static_cast<std::size_t>(i);
        return number < history.size() ? history[number] : std::string{};
    }

    const Journal& m_journal;
    ScrollModel m_lines{.visible = 13};
};

} // namespace

QuestInfoMainUI::QuestInfoMainUI(Ui& ui, const GameTools& game, Journal& journal)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Images}, "data\\inter\\QuestInfoUI.dat"}},
              .background = {Images},
              .at = TopRight(0, 0)}},
      m_game{game}, m_journal{journal} {
    const auto list = [this](int type) {
        return [this, type] { return std::make_unique<QuestPage>(*this, m_game, m_journal, type); };
    };
    Pages({0, 0}, {list(Lists[0].first), list(Lists[1].first), list(Lists[2].first),
                   [this] { return std::make_unique<HistoryPage>(*this, m_journal); }});
    // The buttons count from 1 and the pages from 0. With three columns the fourth button, Tap4,
    // begins a second row at {8, 51}. The labels further down repeat the same count, step and
    // columns and must change together with these.
    const RowOptions tabs{.count = 4, .step = {94, 28}, .columns = 3, .first = 1, .checked = [this](int tab) {
                              return page() == tab - 1;
                          }};
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Tap%d", {8, 23}, Tab, [this](int tab) { Turn(tab); }, tabs},
             {"Ok", {98, 415}, Ok, [this] { Hide(); }}});
    Texts({{FirstTab,
            LabelOn(ui, Tab, {8, 23}),
            Align::Centre,
            "",
            {.count = 4, .step = {94, 28}, .columns = 3}},
           {Confirm, LabelOn(ui, Ok, {98, 415}), Align::Centre}});
}

void QuestInfoMainUI::OnOpen(int) {
    // Taken before the first tab opens and kept in m_menu, so the hold lasts until OnClose()
    // resets it.
    m_menu = m_ui.held.Window(WindowId::SystemOption);
    Turn(1);
}

void QuestInfoMainUI::OnClose() {
    m_menu.reset();
    m_ui.windows.ShowWindow(0, WindowId::SystemOption);
}

void QuestInfoMainUI::Turn(int tab) {
    if (tab == HistoryTab) m_journal.AskForHistory();
    SetBackground({Images, 0, tab == HistoryTab ? 1 : 0});
    SetPage(tab - 1);
    // The history has no entry in Lists, so the index below would be out of range for it.
    if (tab == HistoryTab) return;
    const auto [first, last] = Lists[tab - 1];
    for (int type = first; type <= last; ++type) m_journal.lists.Ask(type, m_game.world.now());
}

// A quest page keeps the clicked quest if the new list still has it.
void QuestInfoMainUI::ShowNews() { PageAt(page())->Show(); }
