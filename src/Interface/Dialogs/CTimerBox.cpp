/*
 * Shows a countdown in one of several styles and closes itself when the time is up. ShowCountdown
 * starts the timer, Draw updates it, and each Tick takes off one second until the box hides and
 * queues its own removal. What is written where comes from Rows, of which DrawContent uses those
 * with the current style.
 */
#include "Interface/Dialogs/CTimerBox.h"

#include "Interface/Ui.h"

namespace {

constexpr TextId MinutesWord{254, 2}, SecondsWord{276, 4};

// 59940 seconds, so the minutes never need more than three digits.
constexpr int Longest = 999 * 60;

// The centre of a text, as a fraction of the box's size.
struct Part {
    int part;
    int whole;
    // Multiplying first keeps the fraction: 70 * 3 / 7 is 30, whereas 3 / 7 alone would be 0 in
    // whole numbers.
    int In(int length) const { return length * part / whole; }
};
enum class Shows { Minutes, Seconds, Both, MinutesUnit, SecondsUnit };
struct Row {
    int style;
    Shows text;
    FontSlot font;
    Part x;
    Part y;
};
// clang-format off
constexpr Row Rows[] = {
    {CTimerBox::BelowEachOther, Shows::Minutes,     FontSlot::Large24,  {3, 7},   {1, 5}},
    {CTimerBox::BelowEachOther, Shows::Seconds,     FontSlot::Small10,  {3, 4},   {2, 3}},
    {CTimerBox::WithUnits,      Shows::Minutes,     FontSlot::Large24,  {3, 7},   {1, 5}},
    {CTimerBox::WithUnits,      Shows::Seconds,     FontSlot::Standard, {1, 2},   {2, 3}},
    {CTimerBox::WithUnits,      Shows::MinutesUnit, FontSlot::Standard, {11, 14}, {2, 5}},
    {CTimerBox::WithUnits,      Shows::SecondsUnit, FontSlot::Standard, {11, 14}, {2, 3}},
    {CTimerBox::Clock,          Shows::Both,        FontSlot::Title,    {1, 2},   {1, 3}},
};
// clang-format on

} // namespace

CTimerBox::CTimerBox(Ui& ui)
    : window{ui,
             {.id = Id,
              .images = {{"TwoDigitBox", "data\\inter\\TwoDigitBoxInterface.dat", ImageFile::Interface}},
              .background = {"TwoDigitBox", 0, 0},
              .at = TopRight(-50, 10),
              .titleBar = {.height = TitleBarData::Whole}}} {}

void CTimerBox::ShowCountdown(Ui& ui, int seconds, int style) {
    auto box = ui.windows.Demand<CTimerBox>();
    // A time out of range doesn't touch a countdown that is already running; only the style
    // changes.
    if (0 <= seconds && seconds <= Longest) box->Start(seconds);
    box->m_style = style;
    ui.windows.ShowWindow(1, Id);
}

void CTimerBox::CloseCountdown(Ui& ui) {
    const auto contest = ui.ask.contest();
    // During these two contests the request is ignored and the countdown goes on.
    if (contest == Contest::InfinityGym || contest == Contest::BattleOfTheWarrior) return;
    ui.windows.ShowWindow(0, Id);
    ui.windows.RemoveWindow(Id);
}

void CTimerBox::Start(int seconds) {
    m_seconds = seconds;
    m_countdown.emplace(ui().clock, 1000, [this] { return Tick(), true; });
}

void CTimerBox::Tick() {
    // The 0 stays visible for a whole interval: from 2 the ticks give 1, 0 and -1, and only the
    // third closes the box.
    if (--m_seconds >= 0) return;
    m_countdown->Stop();
    Hide();
    // The removal is queued because this runs inside the box's own timer and Draw, which still
    // need the object.
    ui().windows.QueueRemoveWindow(Id);
}

void CTimerBox::Draw(const Canvas& screen) {
    if (m_countdown) m_countdown->Update();
    // Update may just have hidden the box with m_seconds at -1, which mustn't be drawn any more.
    if (IsOpenFlag()) window::Draw(screen);
}

void CTimerBox::DrawContent(const Canvas& canvas) {
    auto text = [this](Shows what) {
        switch (what) {
        case Shows::Minutes:
            return std::to_string(m_seconds / 60);
        case Shows::Seconds:
            return Sprintf("%02d", m_seconds % 60);
        case Shows::Both:
            return Sprintf("%d:%02d", m_seconds / 60, m_seconds % 60);
        case Shows::MinutesUnit:
            return Text(MinutesWord);
        case Shows::SecondsUnit:
            return Text(SecondsWord);
        }
        return std::string{};
    };
    // A style without rows gets no text. With 65 seconds left, Clock writes "1:05", while the
    // other styles place "1" and "05" separately.
    for (auto& row : Rows)
        if (row.style == m_style)
            canvas.Text({row.x.In(area().width()), row.y.In(area().height())}, text(row.text),
                        {.align = Align::Centre, .font = row.font});
}
