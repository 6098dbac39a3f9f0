/*
 * Moves a window by a slider button laid over its top. The button's place is where the window
 * should be: OnDrag makes it the target of m_motion, and the window gets there at once or, when
 * eased, through Update.
 */
#include "Interface/TitleBar.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

namespace {

Point Whole(PointF p) { return {static_cast<int>(p.x), static_cast<int>(p.y)}; }

} // namespace

CAttachTitleBar::CAttachTitleBar(Ui& ui, window& owner, const TitleBarData& data)
    : m_ui{ui}, m_owner{owner}, m_data{data} {
    m_button = std::make_shared<button_type>(
        button_type{.kind = ButtonKind::Slider, .onMove = [this] { OnDrag(); }});
    Fit();
}

void CAttachTitleBar::Fit() {
    auto area = m_owner.area();
    m_button->at = area.origin();
    m_button->size = {area.width() - m_data.rightMargin, std::min(m_data.height, area.height())};
    // The tracks end where the window would leave the screen or pass the floor. A window that is
    // larger than that gets a track of length 0.
    m_button->across = Track{0, std::max(0, window::Screen.width - area.width())};
    m_button->down = Track{0, std::max(0, window::Floor - area.height())};
    m_motion.current = m_motion.target = Exact(area.origin());
}

void CAttachTitleBar::ShowBar(bool shown) { m_button->Show(shown, m_ui.pointer.at); }
void CAttachTitleBar::SetDraggable(bool draggable) { m_button->SetEnable(draggable, m_ui.pointer.at); }

void CAttachTitleBar::MoveTo(Point place) {
    m_button->at = place;
    OnDrag();
}

void CAttachTitleBar::OnDrag() {
    m_motion.target = Exact(m_button->at);
    if (!m_data.eased) Arrive();
    m_ui.windows.RaiseWindow(m_owner.id());
}

void CAttachTitleBar::Arrive() {
    m_motion.current = m_motion.target;
    m_owner.MoveTo(Whole(m_motion.current));
}

void CAttachTitleBar::Open(bool slides) {
    ShowBar(true);
    // Only the start is shifted. The target stays, so Update brings the window back to its place.
    if (m_data.eased && slides)
        m_motion.current = m_motion.target + PointF{0, static_cast<float>(m_data.slideFrom)};
}

void CAttachTitleBar::Close() {
    ShowBar(false);
    // Otherwise a window closed while it glides would stay halfway.
    Arrive();
}

void CAttachTitleBar::Update() {
    if (!m_data.eased) return;
    m_motion.Update(m_ui.clock);
    m_owner.MoveTo(Whole(m_motion.current));
}
