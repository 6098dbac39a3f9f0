/*
 * Turns arrows, thumb and wheel into changes of the list's first row and then reports the
 * direction.
 */
#include "Interface/UxScrollControl.h"

void UxScrollControl::OnThumbDrag(const button_type& thumb) {
    int before = m_model.first;
    m_model.DragTo(thumb.GetScrollValue());
    Tell(m_model.first > before ? 1 : -1);
}

bool UxScrollControl::OnWheel(int steps, Point at) {
    if (steps == 0 || !m_wheelArea.contains(at) || (m_thumb && !m_thumb->shown)) return false;
    // Turning by 3 at row 5 asks for row 4.
    Step(steps > 0 ? -1 : 1);
    return true;
}

void UxScrollControl::Update() {
    // While it is pressed, the thumb moves the list, not the other way round.
    if (m_thumb && m_thumb->state != ButtonState::Pressed) m_thumb->SetScrollValue(m_model.thumb());
}

void UxScrollControl::Step(int direction) {
    m_model.MoveTo(m_model.first + direction);
    Tell(direction);
}

void UxScrollControl::Tell(int direction) const {
    if (auto told = m_onScroll) told(direction); // a copy, as the callback may delete this object
}
