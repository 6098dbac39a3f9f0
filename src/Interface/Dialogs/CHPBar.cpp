/*
 * Runs a single bar that callers reach through static functions, which get the window from Demand
 * and then change its gauge, title or countdown. The countdown is created paused, resumed by
 * ShowTimer and updated only in Draw. When the time is up it pauses again and the bar stays open
 * until Close.
 */
#include "Interface/Dialogs/CHPBar.h"

#include "Interface/Ui.h"

namespace {

constexpr TextId TimeLeft{254, 0}, MinutesWord{254, 2};

// NaN fails both comparisons, so it is refused just like 1.5 or -0.1.
bool IsRatio(float value) { return 0 <= value && value <= 1; }

} // namespace

CHPBar::CHPBar(Ui& ui, float ratio)
    : window{ui,
             {.id = Id,
              .images = {{"HPBar", "data\\inter\\HPBarInterface.dat"}},
              .background = {"HPBar", 0, 0},
              .at = TopMiddle(0, 5),
              .titleBar = {.height = TitleBarData::Whole}}},
      m_gauge{ui.clock,
              {.fill = ui.Picture({"HPBar", 0, 1}),
               .fillAt = {26, 24},
               .glides = true,
               .shown = IsRatio(ratio) ? ratio : 0}},
      m_countdown{ui.clock, 1000, [this] { return Tick(), true; }} {
    m_countdown.Pause();
}

void CHPBar::ShowRatio(Ui& ui, float ratio) {
    // The ratio is passed twice: as the starting value for a new bar, and as the target for one
    // that already exists.
    ui.windows.Demand<CHPBar>(ratio)->SetTarget(ratio);
    ui.windows.ShowWindow(1, Id);
}

void CHPBar::ShowTimer(Ui& ui, int seconds) {
    auto bar = ui.windows.Demand<CHPBar>();
    bar->m_secondsLeft = seconds;
    bar->m_countdown.Resume();
}

void CHPBar::SetTitle(Ui& ui, const std::string& title) {
    auto bar = ui.windows.Demand<CHPBar>();
    if (!title.empty()) bar->m_title = title;
}

void CHPBar::Close(Ui& ui) {
    ui.windows.ShowWindow(0, Id);
    ui.windows.RemoveWindow(Id);
}

void CHPBar::ResetPosition() { SetPos({area().left, 40}); }

void CHPBar::SetTarget(float ratio) {
    if (IsRatio(ratio)) m_gauge.SetRatio(ratio);
}

void CHPBar::Tick() {
    // From 600 the first tick leaves 599, shown as 9 minutes because the division rounds down. The
    // pause comes one tick after 0 is reached, and a negative start ends at 0 too.
    if (m_secondsLeft > 0) {
        --m_secondsLeft;
    } else {
        m_secondsLeft = 0;
        m_countdown.Pause();
    }
    m_timeLeft = " " + Text(TimeLeft) + " " + std::to_string(m_secondsLeft / 60) + Text(MinutesWord);
}

void CHPBar::Draw(const Canvas& screen) {
    m_countdown.Update();
    window::Draw(screen);
}

void CHPBar::DrawContent(const Canvas& canvas) {
    m_gauge.Draw(canvas, {});
    int middle = area().width() / 2;
    canvas.Text({middle, 8}, m_title, Align::Centre);
    // Cut off, not rounded: 0.999 is shown as 99%.
    canvas.Text({middle, 24}, Sprintf("%d%%", static_cast<int>(shown() * 100)), Align::Centre);
    canvas.Text({middle, 39}, m_timeLeft, Align::Centre);
}
