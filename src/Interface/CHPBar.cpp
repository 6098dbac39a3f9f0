/*
 * A window with a bar that glides to a given ratio, and a countdown below it. The static functions
 * get the window through Demand and change its state. Both timers are paused until there is
 * something to do, and they advance in Draw, so nothing moves while the window isn't drawn.
 */
#include "Interface/CHPBar.h"

#include "Interface/Ui.h"

#include <cmath>

namespace {

constexpr int Second = 1000;
constexpr int Minute = 60 * Second;
constexpr float Nearest = 0.005f; // it doesn't glide over less, nor in smaller steps

bool IsRatio(float value) { return 0 <= value && value <= 1; }

} // namespace

CHPBar::CHPBar(Ui& of, float ratio)
    : window{of,
             {.id = Id,
              .images = {{"HPBar", "data\\inter\\HPBarInterface.dat"}},
              .background = {"HPBar", 0, 0},
              .at = TopMiddle(0, 5),
              .titleBar = {.height = TitleBarData::Whole}}},
      m_fill{of.Picture({"HPBar", 0, 1})}, m_gliding{of.clock, 50, [this] { return Glide(), true; }},
      m_countdown{of.clock, Second, [this] { return Tick(), true; }} {
    // A valid first ratio is shown at once; only later changes glide.
    if (IsRatio(ratio)) m_shown = m_target = ratio;
    m_gliding.Pause();
    m_countdown.Pause();
}

void CHPBar::ShowRatio(Ui& ui, float ratio) {
    ui.windows.Demand<CHPBar>(ratio)->SetTarget(ratio);
    ui.windows.ShowWindow(1, Id);
}

void CHPBar::ShowTimer(Ui& ui, int seconds) {
    auto bar = ui.windows.Demand<CHPBar>();
    bar->m_remaining = seconds * Second;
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
    // Values outside of 0 to 1, and NaN, are ignored rather than limited.
    if (!IsRatio(ratio)) return;
    m_target = ratio;
    if (m_shown != m_target) m_gliding.Resume();
}

void CHPBar::Glide() {
    float way = m_target - m_shown;
    // Each step covers a tenth of the way left, but at least Nearest: from 0 to 1 the first steps
    // are 0.1 and 0.09. As a way shorter than Nearest is finished in one jump, it never
    // overshoots.
    if (std::abs(way) < Nearest) {
        m_shown = m_target;
        m_gliding.Pause();
    } else {
        m_shown += std::copysign(std::max(std::abs(way) / 10, Nearest), way);
    }
}

void CHPBar::Tick() {
    m_remaining -= Second;
    // The tick that reaches 0 doesn't stop the timer; the next one falls below, is set back to 0
    // and pauses it.
    if (m_remaining < 0) {
        m_remaining = 0;
        m_countdown.Pause();
    }
    // Whole minutes, rounded down: 119 seconds show as 1, 59 as 0.
    m_timeLeft = " " + Text(254, 0) + " " + std::to_string(m_remaining / Minute) + Text(254, 2);
}

void CHPBar::Draw(const Canvas& screen) {
    m_gliding.Update();
    m_countdown.Update();
    window::Draw(screen);
}

void CHPBar::DrawContent(const Canvas& canvas) {
    // The picture is cut off, not squeezed: at 0.5, a width of 200 shows its left 100 pixels.
    int filled = static_cast<int>(static_cast<float>(m_fill.size.width) * m_shown);
    canvas.Clipped(Rect::at({26, 24}, {filled, m_fill.size.height})).Picture({26, 24}, m_fill);
    int middle = area().width() / 2;
    canvas.Text({middle, 8}, m_title, Align::Centre);
    canvas.Text({middle, 24}, Sprintf("%d%%", static_cast<int>(m_shown * 100)), Align::Centre);
    canvas.Text({middle, 39}, m_timeLeft, Align::Centre);
}
