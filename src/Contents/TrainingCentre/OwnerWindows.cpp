/*
 * Runs the owner's small dialogs: buying a charm, choosing the picture for the sign, and moving
 * coins into or out of the money box. The mode given at opening selects the charm or the direction
 * of the coins, and texts, limits and prices are worked out from it on demand. Coins are put in at
 * once, but taking them out leads through a second dialog, with the amount kept in
 * OwnersDesk::toTakeOut between the two. The desk checks and sends what the dialogs hand over.
 */
#include "TrainingCentre/OwnerWindows.h"

#include "TrainingCentre/TrainingCentre.h"

namespace {

enum Box { FileBox = 91, MoneyBox = 93, FirstAmountBox = 111, SecondAmountBox };
constexpr int CharmTexts = 462, CharmNames = 5; // group of texts, and the index of the first name
constexpr TextId BuyWord{463, 7}, EffectWord{463, 13}, AmountWord{463, 14}, HoursWord{463, 4},
    Blesses{464, 0}, EffectAdvice{464, 1}, SoMuchHelp{464, 5}, ComeAndTrain{464, 6}, ConfirmWord{463, 12},
    MarkTitle{463, 23}, MarkAdvice{464, 24}, PutInWord{463, 36}, TakeOutWord{463, 37},
    TakeOutQuestion{464, 32};

} // namespace

std::vector<Hook> ProvideOwnerWindows(const GameTools& game, TrainingCentre& centres) {
    auto& windows = game.ui.windows;
    return {windows.Provide<UxPTCSelCharmEffectUI>(centres), windows.Provide<UxPTCTitleRegImageUI>(centres),
            windows.Provide<UxPTCMoneyBoxInOutUI>(centres, game.world),
            windows.Provide<UxPTCMoneyBoxCheckUI>(centres)};
}

UxPTCSelCharmEffectUI::UxPTCSelCharmEffectUI(Ui& ui, TrainingCentre& centres)
    : CentreWindow{ui, centres.book, Id, 1}, m_desk{centres.desk} {
    constexpr int step = 15;
    // The charm's number counts from 1, so charm 1 has its name at index 6. Index 5 itself holds
    // the word that the title puts after the name.
    const auto name = [this] { return Text(CharmTexts, CharmNames + mode()); };
    Buttons({{"Exit", {264, 0}, CloseButton, [this] { Hide(); }}});
    LargeButtons({{"Buy", {36, 416}, BuyWord, [this] { Buy(); }},
                  {"Cancel", {147, 416}, CancelWord, [this] { Hide(); }}});
    Texts({{[this, name] { return name() + " " + Text(CharmTexts, CharmNames); }, {140, 59}, Align::Centre},
           {EffectWord, {32, 115}},
           {AmountWord, {32, 154}},
           {HoursWord, {32, 192}},
           {SumWord, {32, 229}},
           {[this] { return Money(m_desk.PriceOf(mode(), m_amounts)); }, {235, 230}, Align::Right},
           {[this, name] { return Text(Blesses, name()); }, {15, 283}},
           {EffectAdvice, {15, 298}, Align::Left, "", {.count = 4, .step = {0, step}}},
           {[this, name] { return Text(SoMuchHelp, name(), name()); }, {15, 358}},
           {ComeAndTrain, {15, 373}}});
    AddAmount(0, FirstAmountBox, 150);
    AddAmount(1, SecondAmountBox, 188);
    Combos({{"Effect", {132, 115}, {108, 22}, {}}});
}

void UxPTCSelCharmEffectUI::AddAmount(std::size_t which, int box, int y) {
    m_ui.edits.Create({.slot = box, .size = {80, 20}, .maxBytes = 2, .kind = {.digits = true}});
    // Makes a callback for one end of the range. It asks the desk at each call, because the limits
    // change with the mode and the centre's level, while this code runs once in the constructor.
    const auto limit = [this, which](int CentreCharm::Range::*end) {
        return [this, which, end] { return static_cast<std::uint64_t>(m_desk.LimitsOf(mode(), which).*end); };
    };
    Numbers(
        {{.slot = box,
          .area = {152, y + 4, 192, y + 19},
          .value = [this, which] { return static_cast<std::uint64_t>(m_amounts[which]); },
          .onTake = [this, which](int, std::uint64_t taken) { m_amounts[which] = static_cast<int>(taken); },
          .least = limit(&CentreCharm::Range::least),
          .most = limit(&CentreCharm::Range::most),
          .align = Align::Centre}});
    const std::string number = std::to_string(which);
    Buttons({{"More" + number, {218, y}, UpButton, [this, which] { Change(which, 1); }},
             {"Less" + number, {218, y + 11}, DownButton, [this, which] { Change(which, -1); }}});
}

// The list of effects is built again at each opening, since the last charm offers three and the
// others five. The amounts start at the lowest allowed, so nothing remains from the charm shown
// before.
void UxPTCSelCharmEffectUI::OnOpen(int charm) {
    constexpr int effects = 5, effectsOfLast = 3;
    DropList list;
    for (int i = 0; i < (charm == OwnersDesk::Charms ? effectsOfLast : effects); ++i)
        list.items.push_back(Text(CharmTexts, i));
    Button("Effect").list = std::move(list);
    for (const std::size_t which : {0, 1}) m_amounts[which] = m_desk.LimitsOf(charm, which).least;
}

// After the highest number the count starts again at the lowest.
void UxPTCSelCharmEffectUI::Change(std::size_t which, int by) {
    // With a range from 1 to 10, one more than 10 gives 1, and one less than 1 stays at 1.
    const auto [least, most] = m_desk.LimitsOf(mode(), which);
    const int wanted = m_amounts[which] + by;
    m_amounts[which] = wanted > most || wanted < least ? least : wanted;
}

void UxPTCSelCharmEffectUI::Buy() {
    // The place in the list is sent as the effect, so the order of the items built in OnOpen
    // matters.
    m_desk.SendPtcUseCharmRequest(Button("Effect").list->selected, mode(), m_amounts);
    Hide();
}

OwnerDialog::OwnerDialog(Ui& ui, TrainingCentre& centres, int id, int picture)
    : CentreWindow{ui, centres.book, id, picture, {{0, -60}, 1, 1}}, m_desk{centres.desk} {}

// The cross and the second button both need the leave action, so it is passed on twice and must
// not be moved from the first time.
void OwnerDialog::AddAnswers(int y, TextSource yes, ButtonAction confirm, ButtonAction leave) {
    Buttons({{"Exit", {264, 0}, CloseButton, leave}});
    LargeButtons(
        {{"Ok", {36, y}, std::move(yes), std::move(confirm)}, {"Cancel", {147, y}, CancelWord, leave}});
}

UxPTCTitleRegImageUI::UxPTCTitleRegImageUI(Ui& ui, TrainingCentre& centres)
    : OwnerDialog{ui, centres, Id, 4} {
    ui.edits.Create({.slot = FileBox, .maxBytes = 260});
    AddAnswers(
        240, ConfirmWord, [this] { Load(); }, [this] { GoTo(WindowId::UxPTCTitleSetupUI); });
    Edits({{FileBox, Rect::at({109, 126}, {140, 20}), [this](EditBox&) { Load(); }}});
    Texts({{MarkTitle, TopMiddle(0, 61), Align::Centre, "$5"},
           {[this] { return Text(Words, Word::Picture) + " : "; }, {33, 126}},
           {MarkAdvice, {30, 166}, Align::Left, "", {.count = 2, .step = {0, 15}}}});
}

void UxPTCTitleRegImageUI::OnOpen(int) {
    m_ui.edits[FileBox].SetText(m_desk.LastMarkFile());
    m_ui.edits.focus_edit(FileBox);
}

// A file that isn't a picture stays in the box.
void UxPTCTitleRegImageUI::Load() {
    // The title page is opened again only after the mark has loaded, and its preview then shows
    // the new picture.
    if (m_desk.ChooseMark(m_ui.edits[FileBox].text())) GoTo(WindowId::UxPTCTitleSetupUI);
}

UxPTCMoneyBoxInOutUI::UxPTCMoneyBoxInOutUI(Ui& ui, TrainingCentre& centres, const World& world)
    : OwnerDialog{ui, centres, Id, 7}, m_world{world} {
    ui.edits.Create({.slot = MoneyBox, .maxBytes = 32, .kind = {.digits = true, .money = true}, .text = "0"});
    AddAnswers(
        205, [this] { return Text(mode() == PutsIn ? PutInWord : TakeOutWord); }, [this] { Confirm(); },
        [this] { GoTo(WindowId::UxPTCMoneyBoxSetupUI); });
    Edits({{.slot = MoneyBox, .area = Rect::at({110, 150}, {130, 20}), .most = [this] { return most(); }}});
    // Rows for the two directions share the same places, and the window's mode decides which of
    // them appear. The amount in the last row has no such limit, as most() looks at the mode
    // itself.
    const RowOptions in{.modes = {PutsIn}}, out{.modes = {TakesOut}};
    Texts({{Joined({Word::MoneyBox, Word::PutIn, Word::HowMuch}, "$5"), TopMiddle(0, 61), Align::Centre, "",
            in},
           {Joined({Word::MoneyBox, Word::TakeOut, Word::HowMuch}, "$5"), TopMiddle(0, 61), Align::Centre, "",
            out},
           {Joined({Word::Own, Word::Coins}), {38, 121}, Align::Left, "", in},
           {Joined({Word::MoneyBox, Word::Coins}), {38, 121}, Align::Left, "", out},
           {Joined({Word::PutIn, Word::Coins}), {38, 150}, Align::Left, "", in},
           {Joined({Word::TakeOut, Word::Coins}), {38, 150}, Align::Left, "", out},
           {[this] { return Money(most()); }, {228, 121}, Align::Right}});
}

void UxPTCMoneyBoxInOutUI::OnOpen(int) {
    m_ui.edits[MoneyBox].SetText("0");
    m_ui.edits.focus_edit(MoneyBox);
}

// The most that can be moved: the player's own gold when putting in, the centre's balance when
// taking out, and 0 without a centre. One move is capped, so 2,500,000,000 gold gives 999,999,999.
std::uint64_t UxPTCMoneyBoxInOutUI::most() const {
    constexpr std::uint64_t atOnce = 999'999'999;
    const auto there = mode() == PutsIn ? m_world.own.gold : centre() ? centre()->balance : 0;
    return std::min<std::uint64_t>(there, atOnce);
}

void UxPTCMoneyBoxInOutUI::Confirm() {
    // The gold or the balance can have dropped since the number was typed, so it is limited once
    // more here.
    const auto amount = std::min(m_ui.edits[MoneyBox].number(), most());
    if (mode() == TakesOut) {
        // Nothing is sent yet; the next dialog reads the amount from the desk, so it has to be
        // stored before that one opens.
        m_desk.toTakeOut = amount;
        return GoTo(UxPTCMoneyBoxCheckUI::Id);
    }
    m_desk.SendPtcMoneyBoxRequest(OwnersDesk::PutIn, amount);
    GoTo(WindowId::UxPTCMoneyBoxSetupUI);
}

UxPTCMoneyBoxCheckUI::UxPTCMoneyBoxCheckUI(Ui& ui, TrainingCentre& centres)
    : OwnerDialog{ui, centres, Id, 8} {
    AddAnswers(
        205, TakeOutWord,
        [this] {
            m_desk.SendPtcMoneyBoxRequest(OwnersDesk::TakeOut, m_desk.toTakeOut);
            GoTo(WindowId::UxPTCMoneyBoxSetupUI);
        },
        [this] { GoTo(UxPTCMoneyBoxInOutUI::Id, UxPTCMoneyBoxInOutUI::TakesOut); });
    Texts({{TakeOutQuestion, TopMiddle(0, 76), Align::Centre, "", {.count = 4, .step = {0, 15}}}});
}
