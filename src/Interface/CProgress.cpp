/*
 * Turns a value into a ratio and shows that much of the fill picture. SetRange and SetValue lead
 * through Fit to SetRatio, which sets the target. The shown ratio jumps there or glides, and
 * gliding advances only in Draw.
 */
#include "Interface/CProgress.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr Milliseconds Step = 50;
constexpr float Near = 0.005f; // the smallest difference that still moves it

} // namespace

// The members must stay declared in this order, since m_shown is initialised from m_data and
// m_target from m_shown.
CProgress::CProgress(const FrameClock& clock, Data data)
    : m_data{std::move(data)}, m_shown{m_data.shown}, m_target{m_shown}, m_timer{clock, Step, [this] {
                                                                                     return Glide(), true;
                                                                                 }} {
    m_timer.Pause();
}

void CProgress::SetRange(float minimum, float maximum) {
    m_minimum = minimum;
    m_maximum = maximum;
    Fit();
}

void CProgress::SetValue(float value) {
    m_value = std::max(m_minimum, std::min(value, m_maximum));
    Fit();
}

void CProgress::Fit() {
    auto range = m_maximum - m_minimum;
    // A range without width gives 0 instead of a division by zero.
    SetRatio(range == 0 ? 0 : m_value / range);
}

void CProgress::SetRatio(float ratio) {
    m_target = std::clamp(ratio, 0.0f, 1.0f);
    if (!m_data.glides)
        m_shown = m_target;
    else if (m_shown != m_target)
        m_timer.Resume();
}

void CProgress::Glide() {
    auto way = m_target - m_shown;
    // A way of 0.4 moves by 0.04, one of 0.03 by the minimum of 0.005, and anything shorter than
    // that ends the glide.
    if (std::abs(way) < Near) {
        m_shown = m_target;
        m_timer.Pause();
    } else {
        m_shown += std::copysign(std::max(std::abs(way) / 10, Near), way);
    }
}

void CProgress::Draw(const Canvas& canvas, Point at, Anchor anchor) {
    m_timer.Update();
    if (!m_data.background.empty()) at = GetImgRecordAlignedPos(anchor, m_data.background, at);
    canvas.Picture(at, m_data.background);

    auto corner = at + m_data.fillAt;
    // Upwards, a height of 40 at 0.25 moves the top down by 30, so the lowest 10 rows remain.
    auto filled = Rect::at(corner, m_data.fill.size);
    if (m_data.upwards)
        filled.top += static_cast<int>((1 - m_shown) * static_cast<float>(filled.height()));
    else
        filled.right = filled.left + static_cast<int>(static_cast<float>(filled.width()) * m_shown);
    canvas.Clipped(filled).Picture(corner, m_data.fill);
}
