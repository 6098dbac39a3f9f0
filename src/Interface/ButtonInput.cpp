/*
 * Turns presses of the mouse and the keyboard into button states and callbacks. A press starts
 * with Press or PressByKey, may go on in Drag, and ends with Release, ReleaseByKey or Cancel.
 * m_hold tells which device holds the button, and m_active refers to it without keeping it alive,
 * so each step locks it again. For the mouse BeginPress comes first, because Begin needs to know
 * whether this is a second click.
 */
#include "Interface/ButtonInput.h"

bool ButtonInput::BeginPress(bool twice) {
    if (m_hold == Hold::Keyboard) return false;
    m_twice = twice;
    return true;
}

// While a list is open it gets every press: one outside of its rows only closes it.
bool ButtonInput::PickRow(const ButtonRef& button, Point at) {
    auto& list = *button->list;
    int count = static_cast<int>(list.items.size());
    if (count == 0) return false;
    list.open = false;
    auto [width, height] = button->size;
    // A press above the first row ends here too, so the row calculated below can't be negative.
    if (!Rect::at(button->at + Point{0, height}, {width, height * count}).contains(at)) return true;
    // With the button at y 100 and a height of 20, a press at 145 gives 45 / 20 - 1 = 1, the
    // second row.
    list.selected = (at.y - button->at.y) / height - 1;
    // Callbacks are copied before they are called, here and below: one of them may call Forget or
    // replace itself, which would destroy the function while it runs.
    if (auto picked = button->onClick) picked(*button);
    return true;
}

bool ButtonInput::Press(const ButtonRef& button, Point at) {
    if (!button || !button->live()) return false;
    auto& b = *button;
    // Has to come before the hit test, because the rows lie outside the button's own area.
    if (b.listOpen()) return PickRow(button, at);
    if (b.state == ButtonState::Disabled) return false;

    if (b.HitTest(at)) {
        if (b.list) b.list->open = true, b.list->hovered = b.list->selected;
        Begin(button, at - b.at);
        if (b.clickSound >= 0) m_effects.playSound(b.clickSound);
    } else if (b.kind == ButtonKind::Slider && !(b.across && b.down)) {
        // A press beside the thumb moves the thumb to the pointer and starts dragging it.
        auto track = b.area();
        // `at` is the thumb's left edge and can reach start + length, so the area that can be
        // pressed is one thumb longer than the track.
        if (b.across)
            track.left = b.across->start, track.right = track.left + b.across->length + b.size.width;
        if (b.down) track.top = b.down->start, track.bottom = track.top + b.down->length + b.size.height;
        if (!track.contains(at)) return false;
        auto grab = at - b.at;
        // The thumb's middle goes under the pointer: with a width of 12, a press at x 100 puts its
        // left edge at 94, as far as the track allows.
        if (b.across) grab.x = b.size.width / 2;
        if (b.down) grab.y = b.size.height / 2;
        // Begin stores the grab, from which DragThumb calculates the new position, so it goes
        // first.
        Begin(button, grab);
        DragThumb(b, at);
    } else {
        return false;
    }
    if (b.kind == ButtonKind::Slider)
        if (auto pressed = b.onPress) pressed(b);
    return true;
}

void ButtonInput::Begin(const ButtonRef& button, Point grab) {
    m_hold = Hold::Mouse;
    m_active = button;
    // A double click needs both presses on the same button. The comparison has to happen before
    // m_before is overwritten.
    m_twice = m_twice && m_before.lock() == button;
    m_before = button;
    m_grab = grab;
    // Lets the first Drag call onMove even if the pointer hasn't moved since the press.
    m_lastMove.reset();
    button->state = ButtonState::Pressed;
}

void ButtonInput::DragThumb(button_type& b, Point to) {
    auto corner = to - m_grab;
    if (b.across) {
        b.at.x = b.across->Nearest(corner.x);
        b.across->Follow(b.at.x);
    }
    if (b.down) {
        b.at.y = b.down->Nearest(corner.y);
        b.down->Follow(b.at.y);
    }
}

bool ButtonInput::Drag(Point to) {
    auto button = m_active.lock();
    if (!pressing() || !button || button->IsLocked()) return false;
    if (auto way = to - button->at - m_grab;
        button->onPull && std::max(std::abs(way.x), std::abs(way.y)) > Shaking) {
        auto pulled = button->onPull;
        // The press is over before the callback runs, so a later Release finds nothing to click.
        Cancel();
        pulled(*button);
        return true;
    }
    if (button->kind != ButtonKind::Slider) {
        // Away from the button the press goes on, and the button looks pressed again when the
        // pointer returns.
        button->state = button->HitTest(to) ? ButtonState::Pressed : ButtonState::Hover;
        return true;
    }
    DragThumb(*button, to);
    if (m_lastMove != to) {
        m_lastMove = to;
        if (auto moved = button->onMove) moved(*button);
    }
    return true;
}

bool ButtonInput::Release(Point at) {
    if (m_hold == Hold::Keyboard) return false;
    const bool twice = std::exchange(m_twice, false);
    // The press is cleared before any callback runs, so that a callback can begin a new one
    // without losing it here.
    if (std::exchange(m_hold, Hold::None) == Hold::None) return false;
    auto button = std::exchange(m_active, {}).lock();
    // The button may have been removed or disabled while it was pressed.
    if (!button || !button->live() || button->state == ButtonState::Disabled) return false;

    auto& b = *button;
    bool inside = b.HitTest(at);
    if (b.kind == ButtonKind::Slider) {
        // The thumb moves to the final position before the hit test, and onMove hears of it even
        // without a Drag. A slider's onClick follows wherever the pointer is.
        DragThumb(b, at);
        inside = b.HitTest(at);
        b.state = inside ? ButtonState::Hover : ButtonState::Normal;
        if (auto moved = b.onMove) moved(b);
    } else {
        b.state = inside ? ButtonState::Hover : ButtonState::Normal;
        // A named radio button switches off its group even when the pointer has left it.
        if (b.kind == ButtonKind::Radio && (inside || b.index == button_type::Named))
            m_effects.uncheckOthers(b);
        // Released outside, the button isn't clicked, but the press still counts as handled.
        if (!inside) return true;
        if (b.kind == ButtonKind::Toggle) b.checked = !b.checked;
        if (b.kind == ButtonKind::Radio) b.checked = true;
        if (b.checked) b.state = ButtonState::Pressed;
    }
    // The check mark is already up to date when the callback reads it. The first half of a double
    // click has called onClick as usual; only the second calls onTwice.
    if (auto clicked = twice && b.onTwice ? b.onTwice : b.onClick) clicked(b);
    return true;
}

// Calls no callback. A checked button goes on looking pressed.
void ButtonInput::Cancel() {
    if (auto button = m_active.lock(); button && button->state == ButtonState::Pressed && !button->checked)
        button->state = ButtonState::Normal;
    m_twice = false;
    m_active.reset();
    m_hold = Hold::None;
}

bool ButtonInput::PressByKey(const ButtonRef& button) {
    if (pressing() || !button || !button->live() || button->state == ButtonState::Disabled) return false;
    m_twice = false;
    // The button's own corner serves as the pointer. It lies above the rows, so a key closes an
    // open list without choosing, and it leaves a slider's thumb where it is.
    if (!Press(button, button->at)) return false;
    if (pressing()) m_hold = Hold::Keyboard; // choosing from a list holds nothing
    return true;
}

bool ButtonInput::ReleaseByKey() {
    if (m_hold != Hold::Keyboard) return false;
    // Release refuses a press that the keyboard holds.
    m_hold = Hold::Mouse; // the press now ends like one of the mouse
    auto button = m_active.lock();
    return Release(button ? button->at : Point{}); // ends the press even when the button is gone
}

// Sets the check mark without a click, so onClick isn't called. Other kinds of button ignore it.
void ButtonInput::SetCheck(button_type& b, bool checked) {
    switch (b.kind) {
    case ButtonKind::Toggle:
        b.checked = checked;
        b.state = checked ? ButtonState::Pressed : ButtonState::Normal;
        break;
    case ButtonKind::Radio: // only choosing another one switches it off
        if (checked && !b.checked) {
            m_effects.uncheckOthers(b);
            b.checked = true;
        }
        if (b.checked) b.state = ButtonState::Pressed;
        break;
    default:
        break;
    }
}
