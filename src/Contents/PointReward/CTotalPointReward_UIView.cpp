/*
 * Builds the board's page once, with controls for the largest number of groups, grades and prizes,
 * and lets small functions read PointReward for what they show. A new page therefore needs no
 * rebuilding here. Clicks go to PointReward, and the state it changes comes back through the same
 * functions. DrawContent() moves the button that takes a prize and draws the gauge's marks, while
 * DrawOver() paints what lies above the controls. Buttons work only while no list is open.
 */
#include "PointReward/CTotalPointReward_UIView.h"

#include "PointReward/SeasonLook.h"

namespace {

using Season::Sheet;

// A button uses consecutive pictures from its first number, so the gaps belong to it: WideButton
// is 6 and takes 6 to 8, which is why GradeButton begins at 9.
enum Picture { Tab = 1, Fill = 4, MarkPicture, WideButton, GradeButton = 9, Slot = 12, Corner = 16 };
constexpr TextId TotalTab{Season::Words, 0}, GroupTab{Season::Words, 1}, TotalTitle{Season::Words, 2},
    GroupTitle{Season::Words, 3}, GradesWord{Season::Words, 20}, MyPrizes{Season::Words, 21},
    AllWinners{Season::Words, 22}, GradesCaption{Season::Words, 23}, GradeName{Season::Words, 24},
    PrizesOfGrade{Season::Words, 25}, PrizeCaption{Season::Words, 26}, Zero{Season::Words, 29},
    PointsCaption{Season::Words, 30}, ItemCaption{Season::Words, 31}, NameCaption{Season::Words, 32},
    TextCaption{Season::Words, 33}, TakeWord{Season::Words, 34};

// FirstPrize is the middle of a slot's top edge, not its corner. With PrizeStep the slots are
// centred at 82, 203 and 324.
constexpr Point FirstTab{19, 17}, FirstGrade{27, 197}, FirstPrize{82, 309};
constexpr int PrizeStep = 121;
constexpr PointF Raised{479, 408}, Lowered{479, 438};
constexpr Milliseconds Blink = 400;
// RecvPage() opens the window with the group plus one, because mode 0 closes it, so the group
// Total has mode 1.
constexpr int AllPoints = 1; // the window's mode for the page of all points

constexpr ButtonLook Look(int first) { return {Sheet, 0, {first, first + 1, first + 2, first}}; }
// Where a button's text is: it counts from the button's top left corner.
constexpr Point Middle(Size button) { return {button.width / 2, button.height / 2 - 5}; }

} // namespace

// The base class is built first and gets the sheet, which PictureSize() needs while m_gauge is
// initialised. The gauge takes the smaller height of its fill and its mark.
CTotalPointReward_UIView::CTotalPointReward_UIView(Ui& ui, const World& world, PointReward& board)
    : window{ui,
             {.id = Id,
              .images = {{std::string{Sheet}, Season::File}},
              .background = {Sheet},
              .at = TopMiddle(0, 0),
              .titleBar = {.height = 40, .rightMargin = 21, .eased = true}}},
      m_portraits{world}, m_board{board},
      m_gauge{Rect::at({58, 96}, {PictureSize(Fill).width,
                                  std::min(PictureSize(Fill).height, PictureSize(MarkPicture).height)})},
      m_take{Raised, Lowered} {
    Buttons({{"Cancle",
              TopRight(0, 0),
              CloseButton,
              [this] { Hide(); },
              {.enabled = [this] { return IsFree(); }, .key = Key::Escape}}});
    Texts({{[this] { return Title(); }, {50, 61}}});
    AddTabs();
    AddGauge();
    AddGrades();
    AddPrizes();
}

Size CTotalPointReward_UIView::PictureSize(int number) const { return m_ui.Picture({Sheet, 0, number}).size; }

std::string CTotalPointReward_UIView::Title() const {
    const int group = m_board.group();
    if (group == PointReward::Total) return Text(TotalTitle);
    // The name of a group follows GroupTitle in the texts: group 2 is read from index 3 + 2 = 5.
    return Text(GroupTitle) + std::to_string(group) + Text(Season::Words, GroupTitle.index + group);
}

void CTotalPointReward_UIView::AddTabs() {
    const Size size = PictureSize(Tab);
    const RowOptions each{.count = PointReward::MostGroups,
                          .step = {size.width + 5, 0},
                          .when = [this](int group) { return group < m_board.groups(); }};
    auto tab = each;
    tab.enabled = [this] { return IsFree(); };
    tab.checked = [this](int group) { return group == m_board.group(); };
    Buttons({{"Title%d", FirstTab, Look(Tab), [this](int group) { m_board.AskForPage(group); }, tab}});
    Texts({{[this](int group) {
                return group == PointReward::Total ? Text(TotalTab) : Text(GroupTab) + std::to_string(group);
            },
            FirstTab + Middle(size), Align::Centre, "", each}});
}

void CTotalPointReward_UIView::AddGauge() {
    const int width = area().width();
    const auto isGroup = [this] { return m_board.group() != PointReward::Total; };
    Texts({{PointsCaption, {width - 150, 61}, Align::Right, "", {.when = isGroup}},
           {[this] { return std::to_string(m_board.gauge().points); },
            {width - 50, 61},
            Align::Right,
            "$P$9",
            {.when = isGroup}},
           {Zero, {m_gauge.left, m_gauge.bottom + 3}, Align::Centre}});
    Pictures({{{Sheet, 0, Fill}, m_gauge.origin(), {.filled = [this] { return m_board.gauge().filled(); }}}});

    constexpr int beside = 20;
    // The last mark lies on the gauge's right edge, and GradeUnderPointer() accepts 10 pixels on
    // either side of it, so the hover areas reach beyond the gauge.
    const Rect around{m_gauge.left - beside, m_gauge.top, m_gauge.right + beside, m_gauge.bottom};
    // Over the gauge the text tells the level and the progress within the next grade. The strip
    // below tells how many points the grade under the pointer needs in all.
    HoverTexts({{around,
                 [this] {
                     const GradeGauge& gauge = m_board.gauge();
                     return Sprintf("%d%s %.2f%%", gauge.level, Text(GradesWord), gauge.progress() * 100);
                 }},
                {{around.left, around.bottom, around.right, around.bottom + 18},
                 [this] { return format_comma_u64(m_board.gauge().After(GradeUnderPointer())); },
                 {.when = [this] { return GradeUnderPointer() > 0; }}}});
}

int CTotalPointReward_UIView::MarkAt(int grade) const {
    // Multiplying before dividing keeps the rounding small: with a width of 500 and 7 grades, mark
    // 3 is 214 from the left, where 500 / 7 * 3 would give 213. The divisor is at least 1 because
    // the gauge may have no grades yet.
    return m_gauge.left + grade * m_gauge.width() / std::max(1, m_board.gauge().grades());
}

int CTotalPointReward_UIView::GradeUnderPointer() const {
    constexpr int near = 10;
    // The marks count from the window's left edge, so the pointer is brought to the same origin.
    const int x = m_ui.pointer.at.x - area().left;
    for (int grade = 1; grade <= m_board.gauge().grades(); ++grade)
        if (std::abs(x - MarkAt(grade)) <= near) return grade;
    return 0;
}

void CTotalPointReward_UIView::AddGrades() {
    const Size size = PictureSize(GradeButton);
    // Buttons count grades from 0 and claimable() from 1, so its 0 for no grade matches no button.
    // The state changes every 400 ms.
    const auto blinks = [this](int grade) {
        return grade + 1 == m_board.claimable() && m_ui.clock.GetElapsedMs() / Blink % 2 == 0;
    };
    Texts({{GradesCaption, {50, 168}}});
    // For a claimable grade that isn't chosen, blinking switches `checked` on and off. The chosen
    // one is checked already, so there `checked` goes off while `lit` comes on, and the two
    // alternate. With 10 columns, 20 grades fill two rows.
    Buttons({{"Grade%d",
              FirstGrade,
              {Sheet, 0, {GradeButton + 2, GradeButton + 1, GradeButton, GradeButton + 2}},
              [this](int grade) { m_board.ChooseGrade(grade); },
              {.count = PointReward::MostGrades,
               .step = {size.width + 1, size.height + 1},
               .columns = 10,
               .when = [this](int grade) { return grade < m_board.gauge().grades(); },
               .enabled = [this] { return IsFree(); },
               .checked = [this, blinks](int grade) { return (grade == m_board.grade()) != blinks(grade); },
               .lit = [this, blinks](int grade) { return grade == m_board.grade() && blinks(grade); },
               .hoverText = [this](int grade) { return Text(GradeName, grade + 1); }}}});

    const Size wide = PictureSize(WideButton);
    // The 5 cancels the 5 that Middle() takes off, so a label's y is 168 - height / 2 + 5 + height
    // / 2 - 5 = 168, level with GradesCaption.
    const int y = 168 - wide.height / 2 + 5, right = area().width();
    const auto list = [&](const char* name, TextId text, int x, PointReward::List which,
                          std::vector<int> modes) {
        Buttons({{name,
                  {x, y},
                  Look(WideButton),
                  [this, which] { m_board.AskForList(which); },
                  {.modes = modes, .enabled = [this] { return IsFree(); }}}});
        Texts({{text, Point{x, y} + Middle(wide), Align::Centre, "", {.modes = modes}}});
    };
    list("ViewAll", AllWinners, right - 2 * wide.width - 25, PointReward::List::Winners, {AllPoints});
    list("ViewMe", MyPrizes, right - wide.width - 20, PointReward::List::History, {});
}

void CTotalPointReward_UIView::AddPrizes() {
    const RowOptions each{.count = PointReward::MostPrizes, .step = {PrizeStep, 0}};
    // The captions use `each`, so they stay above a slot that is hidden because its prize is 0.
    auto slot = each;
    slot.when = [this](int number) { return At(m_board.prizes(), number) != 0; };
    slot.enabled = [this] { return IsFree(); };
    slot.checked = [this](int number) { return At(m_board.prizes(), number) == m_board.prize(); };
    const Size slotSize = PictureSize(Slot + 1);
    // The place given to RewardGet is only a start, as DrawContent() moves the button whenever it
    // draws. Its text isn't among the Texts() below because DrawOver() draws it where the button
    // is.
    Buttons({{"Item%d",
              FirstPrize - Point{slotSize.width / 2, 0},
              {Sheet, 0, {Slot, Slot + 1, Slot + 1, Slot}},
              [this](int number) { m_board.ChoosePrize(number); },
              slot},
             {"RewardGet",
              {static_cast<int>(Raised.x), static_cast<int>(Raised.y)},
              Look(WideButton),
              [this] { m_board.Take(); },
              {.enabled = [this] { return IsFree() && m_board.CanTake(); }}}});
    Texts({{[this] { return Text(PrizesOfGrade, Text(GradeName, m_board.grade() + 1)); },
            {203, 267},
            Align::Centre},
           {PrizeCaption, FirstPrize - Point{0, 15}, Align::Centre, "", each},
           {ItemCaption, {541, 267}, Align::Centre},
           {NameCaption, {444, 305}, Align::Centre},
           {TextCaption, {444, 330}, Align::Centre},
           {[this] { return m_board.prizeName(); }, {481, 305}}});
    Season::Scroll(*this, m_text, {657, 325}, {657, 386});
    List({.scroll = m_text,
          .at = {481, 330},
          .step = 14,
          .columns = {{[this](int line) { return At(m_board.prizeText(), line); }, {}}}});
}

void CTotalPointReward_UIView::OnOpen(int) {
    m_ui.collapse_main_hud();
    m_take.SnapToPoint(1);
}

void CTotalPointReward_UIView::DrawContent(const Canvas& canvas) {
    // std::exchange() returns the prize of the last drawing while it stores the present one. A new
    // prize shows its text from the top, but the text's later arrival doesn't move it.
    if (std::exchange(m_described, m_board.prize()) != m_board.prize()) m_text.MoveTo(0);
    m_text.SetCount(static_cast<int>(m_board.prizeText().size()));
    m_take.SelectPoint(m_board.CanTake() ? 0 : 1);
    m_take.Update(m_ui.clock);
    const Point take{static_cast<int>(m_take.current.x), static_cast<int>(m_take.current.y)};
    Button("RewardGet").at = area().origin() + take;

    const ImgRecord mark = m_ui.Picture({Sheet, 0, MarkPicture});
    for (int grade = 1; grade <= m_board.gauge().grades(); ++grade) {
        const int x = MarkAt(grade);
        canvas.Picture({x - mark.size.width / 2, m_gauge.top}, mark);
        canvas.Text({x, m_gauge.bottom + 3}, "$P$9" + std::to_string(grade), Align::Centre);
    }
}

// The corner of the frame hides the lowered button.
void CTotalPointReward_UIView::DrawOver(const Canvas& canvas) {
    const auto prizes = m_board.prizes();
    const Point inSlot = FirstPrize + Point{4 - PictureSize(Slot + 1).width / 2, 4};
    // x moves on even when a slot is empty, so each portrait stays in the column of its prize.
    for (int x = inSlot.x; const std::uint32_t prize : prizes) {
        if (prize != 0) canvas.Picture({x, inSlot.y}, m_portraits.Get(prize));
        x += PrizeStep;
    }
    canvas.Text(Button("RewardGet").at - area().origin() + Middle(PictureSize(WideButton)), Text(TakeWord),
                Align::Centre);
    const ImgRecord corner = m_ui.Picture({Sheet, 0, Corner});
    canvas.Picture({area().width() - corner.size.width, area().height() - corner.size.height}, corner);
}
