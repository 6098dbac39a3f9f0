/*
 * Keeps the buttons in a fixed row of slots, where the index is the number. Lookups go through
 * at(), which gives null for an empty slot and an invalid number alike, so the other methods need
 * a single check. set_button fills a slot; later calls change the shared button in place and use
 * the pointer's current position where its state depends on it.
 */
#include "Interface/StaticButtonTable.h"

#include "Support/At.h"

// The order of the checks matters: a 10 by 10 button with number 50 gets none, as its range comes
// first, but with number 850 it gets the small sound, although 846 to 955 have none otherwise.
int ClickSound(int index, Size size) {
    auto in = [index](int first, int last) { return first <= index && index <= last; };
    constexpr int none = -1;
    constexpr int panel = 284;
    constexpr int small = 287;
    if (in(0, 3)) return panel;
    if (in(23, 88) || in(395, 405) || in(408, 422)) return none;
    if (size == Size{10, 10} || in(956, 970)) return small;
    if (in(846, 955) || in(971, 974)) return none;
    return button_type::DefaultSound;
}

StaticButtonTable::StaticButtonTable(const Pointer& pointer, XLog& log) : m_pointer{pointer}, m_log{log} {}

ButtonRef StaticButtonTable::at(int index) const {
    return index >= 0 && index < Slots ? At(m_slots, index) : nullptr;
}

bool StaticButtonTable::set_button(int index, button_type button) {
    if (index < 0 || index >= Slots) {
        m_log.Print("Create Button Failed wrong index %d", index);
        return false;
    }
    if (at(index)) m_log.Print("Button %d takes the place of another one", index);
    button.index = index;
    // Has to come before the choice of the sound, as ClickSound looks at the size.
    if (button.size.empty()) button.size = button.images.size();
    // A button that has its own sound keeps it.
    if (button.clickSound == button_type::DefaultSound) button.clickSound = ClickSound(index, button.size);
    At(m_slots, index) = std::make_shared<button_type>(std::move(button));
    return true;
}

void StaticButtonTable::Remove(const ButtonRef& button) {
    if (button && at(button->index) == button) At(m_slots, button->index) = nullptr;
}

bool StaticButtonTable::show_button(int index, bool visible) {
    auto button = at(index);
    if (button) button->Show(visible, m_pointer.at);
    return button != nullptr;
}

bool StaticButtonTable::enable_button(int index, bool enable) {
    auto button = at(index);
    // This is also false when SetEnable returns false, so the result alone doesn't tell that the
    // slot is empty.
    return button && button->SetEnable(enable, m_pointer.at);
}

bool StaticButtonTable::set_button_pos(int index, Point to) {
    auto button = at(index);
    if (button) button->SetPosition(to);
    return button != nullptr;
}

bool StaticButtonTable::set_button_scroll_pos(int index, int value) {
    auto button = at(index);
    if (!button) return false;
    button->SetScrollValue(value);
    // The move can bring the button under a resting pointer, so a Normal one is judged anew. Other
    // states stay.
    if (button->state == ButtonState::Normal) button->state = button->Idle(m_pointer.at);
    return true;
}

bool StaticButtonTable::set_button_flash(int index, bool on) {
    auto button = at(index);
    if (button) button->flash.on = on;
    return button != nullptr;
}

void StaticButtonTable::uncheck_button_group(int group, int keep, ButtonKind kind) {
    // Group 0 is never unchecked here. For other groups a `keep` of -1 spares no button, as
    // numbers start at 0.
    if (group == 0) return;
    for (auto& button : m_slots)
        if (button && button->index != keep && button->kind == kind && button->group == group &&
            button->checked)
            button->checked = false, button->state = ButtonState::Normal;
}

int StaticButtonTable::find_button_at(Point at) const {
    // Where buttons overlap, the lowest number wins.
    for (auto& button : m_slots)
        if (button && button->usedAndShown() && button->HitTest(at)) return button->index;
    return -1;
}

void StaticButtonTable::draw_static_button(int index, const Canvas& canvas) const {
    if (auto button = at(index)) button->Draw(canvas);
}
