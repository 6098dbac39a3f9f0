/*
 * Lets the player carry what is in a slot and drop it on a button or outside the windows. The hand
 * keeps only a weak link to the row, with an index and an id, so Draw and Drop first ask Look
 * whether the content is still there.
 */
#include "Interface/Hand.h"

#include "Interface/Rows.h"
#include "Interface/Ui.h"

std::optional<SlotContent> Hand::Look() {
    auto from = m_from.lock();
    if (!from) return {};
    auto at = [&](int index) {
        auto content = from->content(index);
        if (!content || content->id != m_what.id) return std::optional<SlotContent>{};
        m_what.index = index;
        return content;
    };
    // The last known index goes first, so among slots with the same id the carried one is kept.
    // The others are searched only when it no longer matches, and m_what.index follows.
    if (auto content = at(m_what.index)) return content;
    for (int index = from->options.first; index < from->end(); ++index)
        if (auto content = at(index)) return content;
    Reset();
    return {};
}

std::optional<Carried> Hand::carried() { return Look() ? std::optional{m_what} : std::nullopt; }

void Hand::Take(const std::shared_ptr<const SlotRow>& from, int index, Point grab) {
    auto content = from->source != 0 ? from->content(index) : std::nullopt;
    if (!content) return;
    m_from = from;
    m_what = {from->source, index, content->id};
    m_grab = grab;
}

bool Hand::Drop(Point at) {
    if (m_from.expired()) return false;
    auto what = carried();
    // Comes before the callbacks, so they find the hand empty and what they take isn't cleared
    // afterwards.
    Reset();
    if (!what) return true;
    auto target = m_ui.windows.ButtonAt(at);
    if (auto drop = target && target->state != ButtonState::Disabled ? target->onDrop : nullptr)
        drop(*what);
    else if (!m_ui.hit_window_rects(at))
        dropOutside(*what, at);
    return true;
}

bool Hand::CarriesFrom(const SlotRow& slots, int index) const {
    // A row that is gone locks to null, so it can't be mistaken for a new one at the same address.
    return m_from.lock().get() == &slots && m_what.index == index;
}

void Hand::Draw(const Canvas& screen) {
    auto content = Look();
    if (!content) return;
    bool outside = content->indoors && !m_ui.hit_window_rects(m_ui.pointer.at);
    DrawSlotIcon(screen, m_ui.pointer.at - m_grab, *content,
                 outside ? SlotShade::CarriedOutside : SlotShade::Carried);
}
