/*
 * Builds the windows in which the owner of a training centre sees and changes its sign, fee, money
 * box and members. The constructors lay out buttons, boxes and texts once; the lambdas among them
 * read the current centre and the CentreBook when a value is needed, so new data appears without a
 * rebuild. What the player does goes to the shared OwnersDesk, which sends the packets, and its
 * answers change the same Centre that these windows read.
 */
#include "TrainingCentre/OwnerPages.h"

#include "Interface/Dialogs/GameMessageBox.h"
#include "Support/At.h"
#include "TrainingCentre/OwnerWindows.h"
#include "TrainingCentre/TrainingCentre.h"

namespace {

// Slots in ui.edits, which OwnerWindows.cpp uses too, with 91, 93, 111 and 112. A number used
// twice would give two windows the same box.
enum Box { TitleBox = 90, FeeBox = 92, NameBox = 94 };

// The pages in the order of their tabs from the left. The size sets the number of tab buttons and
// labels, and OwnerPage::Show hides just these windows, so a new page needs an entry here.
constexpr std::array TabWindows{WindowId::UxPTCDescSetupUI, WindowId::UxPTCTitleSetupUI,
                                WindowId::UxPTCChargeSetupUI, WindowId::UxPTCMoneyBoxSetupUI,
                                WindowId::UxPTCLevelSetupUI};

constexpr int LineHeight = 15;
constexpr TextId FirstTab{463, 17}, KeepersWords{463, 15}, OwnersDuties{463, 16}, LevelHeading{463, 21},
    CentreIsYours{464, 7}, LookIntoMoneyBox{464, 12}, HigherLevels{464, 16}, ClearWord{463, 11},
    SignHeading{463, 22}, SignAdvice{464, 19}, FeeHeading{463, 25}, IncomeHeading{463, 26}, DoWord{463, 10};
constexpr TextId FeeAdvice{464, 9}, MembersAdvice{464, 56}, BalanceHeading{463, 27}, MoneyBoxAdvice{464, 28},
    PutInWord{464, 30}, TakeOutWord{464, 31}, LevelsTitle{464, 36}, LevelsAdvice{464, 38}, AddWord{463, 12},
    OkWord{463, 8}, MembersWord{464, 55}, NameWord{464, 58}, MemberCount{464, 60}, ExpelAdvice{464, 62},
    MemberList{464, 59}, MemberName{464, 64}, ExpelHeading{464, 65}, SureToExpel{464, 70},
    RateOfLevel{464, 72}, CostsOfLevel{464, 37};

// Options for a block of lines: five of them from y 107 stand at 107, 122, 137, 152 and 167.
RowOptions LinesOf(int count) { return {.count = count, .step = {0, LineHeight}}; }

} // namespace

std::vector<Hook> ProvideOwnerPages(const GameTools& game, TrainingCentre& centres) {
    auto& windows = game.ui.windows;
    return {windows.Provide<UxPTCDescSetupUI>(centres),   windows.Provide<UxPTCTitleSetupUI>(centres),
            windows.Provide<UxPTCChargeSetupUI>(centres), windows.Provide<UxPTCMoneyBoxSetupUI>(centres),
            windows.Provide<UxPTCLevelSetupUI>(centres),  windows.Provide<UxPTCMembership>(centres)};
}

OwnerPage::OwnerPage(Ui& ui, TrainingCentre& centres, int id, int picture)
    : CentreWindow{ui, centres.book, id, picture}, m_desk{centres.desk} {
    const RowOptions tabs{.count = static_cast<int>(TabWindows.size()), .step = {63, 0}};
    Buttons({{"Exit", {325, 0}, CloseButton, [this] { Hide(); }},
             {"Tab%d",
              {19, 38},
              Area(57, 19),
              [this](int tab) {
                  const int chosen = At(TabWindows, tab);
                  if (chosen != this->id()) GoTo(chosen);
              },
              tabs}});
    Texts({{FirstTab, {22, 42}, Align::Left, "$P$9", tabs}});
    LargeButtons({{"Close", {216, 417}, CancelWord, [this] { Hide(); }}});
}

// Every mode but 0 shows the page, and then the other pages are hidden first, so that no two are
// open together. Mode 0 has to skip the loop, or hiding one page would go on to hide the rest.
void OwnerPage::Show(int mode) {
    if (mode != 0)
        for (const int page : TabWindows)
            if (page != id()) m_ui.windows.ShowWindow(0, page);
    CentreWindow::Show(mode);
}

UxPTCDescSetupUI::UxPTCDescSetupUI(Ui& ui, TrainingCentre& centres) : OwnerPage{ui, centres, Id, 2} {
    Heading(KeepersWords, 74);
    Heading(OwnersDuties, 199);
    Heading(LevelHeading, 316);
    Texts({{CentreIsYours, {30, 107}, Align::Left, "", LinesOf(5)},
           {LookIntoMoneyBox, {30, 227}, Align::Left, "", LinesOf(4)},
           {HigherLevels, {30, 341}, Align::Left, "", LinesOf(3)}});
}

UxPTCTitleSetupUI::UxPTCTitleSetupUI(Ui& ui, TrainingCentre& centres) : OwnerPage{ui, centres, Id, 3} {
    ui.edits.Create({.slot = TitleBox, .maxBytes = 118, .kind = {.lines = true}});
    Heading(Joined({Word::Centre, Word::Sign}), 74);
    Edits({{TitleBox, Rect{62, 216, 322, 306}}});
    LargeButtons(
        {{"Choose", {115, 151}, DoWord, [this] { GoTo(UxPTCTitleRegImageUI::Id); }},
         {"Clear", {223, 151}, ClearWord, [this] { m_desk.ForgetMark(); }},
         {"Confirm", {27, 417}, DoWord, [this] { m_desk.SendPtcTitleText(m_ui.edits[TitleBox].text()); }}});
    // A picture that the player has just chosen goes before the mark that the centre has now.
    Pictures({{[this] {
                   const auto& own = m_desk.preview();
                   return own.empty() && centre() ? centre()->mark.picture : own;
               },
               {47, 130},
               {.fit = {32, 32}}}});
    Texts({{SignHeading, TopMiddle(47, 123), Align::Centre},
           {SignAdvice, {30, 323}, Align::Left, "", LinesOf(5)}});
}

void UxPTCTitleSetupUI::OnOpen(int) {
    m_ui.edits[TitleBox].SetText(centre() ? centre()->title : "");
    m_ui.edits.focus_edit(TitleBox);
}

// SendPtcTitleText sends whatever mark is still held, so one that was chosen but not confirmed has
// to go now, or it would leave with a later title.
void UxPTCTitleSetupUI::OnClose() { m_desk.ForgetMark(); }

// The box counts in units of FeeUnit coins, up to 99,999 of them. A fee is therefore divided by
// FeeUnit on its way into the box and multiplied by it on its way out.
UxPTCChargeSetupUI::UxPTCChargeSetupUI(Ui& ui, TrainingCentre& centres) : OwnerPage{ui, centres, Id, 5} {
    constexpr int half = CentreBook::Levels / 2;
    constexpr std::uint64_t highest = 99'999;
    ui.edits.Create({.slot = FeeBox,
                     .maxBytes = 32,
                     .kind = {.digits = true, .money = true, .times = OwnersDesk::FeeUnit},
                     .text = "0"});
    Heading(FeeHeading, 74);
    Heading(IncomeHeading, 183);
    Edits({{.slot = FeeBox, .area = Rect::at({98, 128}, {140, 20}), .most = [] { return highest; }}});
    LargeButtons(
        {{"Confirm", {27, 417}, DoWord, [this] { Confirm(); }}, {"Members", {216, 330}, DoWord, [this] {
                                                                     // The request has to be sent here, as the window
                                                                     // with the members doesn't ask for them itself.
                                                                     m_desk.SendPtcChargeInfoRequest();
                                                                     GoTo(UxPTCMembership::Id);
                                                                 }}});
    // Two columns share the levels, the left one from index 0 and the right one from half. With 10
    // levels they would show 1 to 5 and 6 to 10.
    for (const int side : {0, 1}) {
        RowOptions levels = LinesOf(half);
        levels.first = half * side;
        Texts({{[this](int level) { return Text(RateOfLevel, level + 1, At(m_book.levels, level).rate); },
                TopMiddle(side == 0 ? -45 : 35, 203), Align::Centre, "", levels}});
    }
    Texts({{PerHour, {27, 128}},
           {CoinsWord, {240, 128}, Align::Left, "$5"},
           {FeeAdvice, {40, 286}, Align::Left, "", LinesOf(2)},
           {MembersWord, {40, 334}},
           {MembersAdvice, {40, 362}}});
}

void UxPTCChargeSetupUI::OnOpen(int) {
    ShowFee(centre() ? centre()->fee : 0);
    m_ui.edits.focus_edit(FeeBox);
}

// Takes a fee in coins and drops what is less than one unit. m_shownFee gets the centre's fee and
// not the argument: after Confirm has shown a raised fee, the centre still has the old one until
// the server answers, and DrawContent would otherwise put that back at once.
void UxPTCChargeSetupUI::ShowFee(std::uint64_t fee) {
    m_shownFee = centre() ? centre()->fee : 0;
    m_ui.edits[FeeBox].SetText(std::to_string(fee / OwnersDesk::FeeUnit));
}

// The server has accepted the new fee, or has sent another one.
void UxPTCChargeSetupUI::DrawContent(const Canvas&) {
    // The box is filled again just when the centre's fee changes; doing it at each drawing would
    // wipe out what the player types.
    if (centre() && centre()->fee != m_shownFee) ShowFee(centre()->fee);
}

// The desk returns the fee that it sent, or 0 if it sent none. At level 3 the least is 15 units,
// so a typed 4 comes back as 15 units, and the box then shows the player the raised fee.
void UxPTCChargeSetupUI::Confirm() {
    const auto typed = m_ui.edits[FeeBox].number() * OwnersDesk::FeeUnit;
    const auto sent = m_desk.SendPtcEntryFee(typed);
    if (sent == 0 || sent == typed) return;
    ShowFee(sent);
    m_ui.edits.focus_edit(FeeBox);
}

UxPTCMoneyBoxSetupUI::UxPTCMoneyBoxSetupUI(Ui& ui, TrainingCentre& centres) : OwnerPage{ui, centres, Id, 6} {
    using Mode = UxPTCMoneyBoxInOutUI::Mode;
    Heading(Joined({Word::Centre, Word::MoneyBoxTab}), 74);
    LargeButtons(
        {{"PutIn", {216, 251}, DoWord, [this] { GoTo(UxPTCMoneyBoxInOutUI::Id, Mode::PutsIn); }},
         {"TakeOut", {216, 330}, DoWord, [this] { GoTo(UxPTCMoneyBoxInOutUI::Id, Mode::TakesOut); }}});
    Texts({{IncomeHeading, {27, 115}},
           {BalanceHeading, {27, 170}},
           {MoneyBoxAdvice, {26, 197}, Align::Left, "$5", LinesOf(2)},
           {Joined({Word::MoneyBox, Word::PutIn}), {27, 255}},
           {PutInWord, {47, 282}},
           {Joined({Word::MoneyBox, Word::TakeOut}), {27, 334}},
           {TakeOutWord, {47, 361}}});
    // Labels and fields are named differently: balance, from which coins are taken out, stands
    // beside IncomeHeading, and savings beside BalanceHeading.
    Amount([](const Centre& its) { return its.balance; }, {268, 115}, Align::Centre);
    Amount([](const Centre& its) { return its.savings; }, {239, 170}, Align::Centre);
}

UxPTCLevelSetupUI::UxPTCLevelSetupUI(Ui& ui, TrainingCentre& centres) : OwnerPage{ui, centres, Id, 9} {
    // The index of the highest level. The list covers the levels below it, and this one gets a
    // line of its own with its costs but no yields. That line has a fixed y of 355, which must fit
    // the number of levels.
    constexpr int last = CentreBook::Levels - 1;
    Heading(Joined({Word::Centre, Word::LevelTab}), 74);
    // The row with the level uses centre() without a check, so it depends on the options from
    // known().
    Texts({{Joined({Word::Centre, Word::Level}), {32, 132}},
           {[this] { return std::to_string(centre()->level); }, {203, 132}, Align::Left, "", known()},
           {LevelsTitle, TopMiddle(0, 203), Align::Centre},
           {[this](int level) {
                const auto& row = At(m_book.levels, level);
                return Text(CostsOfLevel, level + 1, Money(row.costs), Money(row.yields),
                            Text(Words, Word::Coins));
            },
            {57, 220},
            Align::Left,
            "",
            LinesOf(last)},
           {[this] {
                return Sprintf("%d %s : %s $0%s %s", CentreBook::Levels, Text(Words, Word::Level),
                               Money(m_book.levels[last].costs), Text(Words, Word::Coins),
                               Text(Words, Word::Costs));
            },
            {57, 355}},
           {LevelsAdvice, TopMiddle(0, 375), Align::Centre}});
}

UxPTCMembership::UxPTCMembership(Ui& ui, TrainingCentre& centres)
    : CentreWindow{ui, centres.book, Id, 11, {258, 0}}, m_desk{centres.desk} {
    ui.edits.Create({.slot = NameBox, .maxBytes = 12});
    const auto back = [this] { GoTo(UxPTCChargeSetupUI::Id); };
    Buttons({{"Exit", {264, 0}, CloseButton, back}});
    LargeButtons({{"Invite", {157, 75}, AddWord, [this] { Invite(); }}, {"Close", {147, 416}, OkWord, back}});
    Edits({{NameBox, Rect{31, 79, 126, 99}, [this](EditBox&) { Invite(); }}});
    Texts({{MembersWord, {140, 11}, Align::Centre},
           {NameWord, {84, 60}, Align::Centre},
           {MemberList, {140, 129}, Align::Centre},
           {MemberName, {105, 153}, Align::Centre},
           {ExpelHeading, {212, 153}, Align::Centre},
           {ExpelAdvice, {135, 349}, Align::Centre, "", LinesOf(2)}});
    AddMembers();
}

void UxPTCMembership::AddMembers() {
    const auto member = [this](int row) -> const Centre::Member& { return At(centre()->members, row); };
    List({.scroll = m_rows,
          .at = {184, 172},
          .step = 18,
          .columns = {{[member](int row) { return member(row).name; }, {-79, -1}, Align::Centre},
                      {[this](int) { return Text(ExpelHeading); }, {26, -1}, Align::Centre, "$B"}},
          .row = {52, 16},
          .onClick = [this, member](int row) { Expel(member(row).id); },
          .options = {.when = [this](int row) {
              // Protects the callbacks above, which use centre() unchecked. Five rows are visible,
              // so with three members rows 3 and 4 have nobody to show or to expel.
              return centre() && row < static_cast<int>(centre()->members.size());
          }}});
    Scroll(m_rows, {{"Up", "Down", "Thumb"}, {239, 169}, {239, 246}});
    RowOptions pairs = known();
    pairs.count = 2;
    pairs.step = {0, 24};
    Texts({{MemberCount, {33, 286}, Align::Left, "", {.count = 2, .step = {0, 24}}},
           {[this](int pair) {
                // Pair 0 takes memberCounts 0 and 1, pair 1 takes 2 and 3, so the array needs four
                // entries.
                const auto* counts = &At(centre()->memberCounts, 2 * pair);
                return Sprintf("%d / %d", counts[0], counts[1]);
            },
            {208, 286},
            Align::Centre,
            "",
            pairs}});
}

void UxPTCMembership::OnOpen(int) {
    m_ui.edits[NameBox].SetText("");
    m_rows.MoveTo(0);
}

// Members arrive one packet at a time and the list can shrink while the window is open, so the
// count is taken anew at each drawing.
void UxPTCMembership::DrawContent(const Canvas&) {
    m_rows.SetCount(centre() ? static_cast<int>(centre()->members.size()) : 0);
}

void UxPTCMembership::Invite() {
    auto& box = m_ui.edits[NameBox];
    m_desk.SendPtcMemberInvite(box.text());
    box.SetText("");
}

// The list can change before the player confirms.
void UxPTCMembership::Expel(std::uint32_t member) {
    // The answer keeps the member's id and not the row, where somebody else may stand by then. The
    // desk ignores an id that has left the list.
    m_ui.windows.ShowMessageBox(
        GameMessageBox::Confirm,
        {.lines = {Text(SureToExpel)}, .yes = [this, member] { m_desk.SendPtcMemberRemove(member); }});
}
