#include "Interface/UxScrollControl.h"

void UxScrollControl::OnThumbDrag(const button_type& thumb) {
    int before = m_model.first;
    m_model.DragTo(thumb.GetScrollValue());
    if (m_onScroll) m_onScroll(m_model.first > before ? 1 : -1);
}

bool UxScrollControl::OnWheel(int steps, Point at) {
    if (steps == 0 || !m_wheelArea.contains(at)) return false;
    Step(steps > 0 ? -1 : 1);
    return true;
}

void UxScrollControl::Update() {
    if (m_thumb && m_thumb->state != ButtonState::Pressed) m_thumb->SetScrollValue(m_model.thumb());
}

void UxScrollControl::Step(int direction) {
    m_model.MoveTo(m_model.first + direction);
    if (m_onScroll) m_onScroll(direction);
}
