/*
 * Runs the controls of one window: buttons, edit boxes, number fields, scroll bars, animated
 * pictures and repeated functions. ShowControls sets the mode that decides which of them are
 * there, with 0 for a closed window. UpdateControls then has to be called again and again, as it
 * applies what the rows' functions say and runs what is due. Many buttons and all edit boxes live
 * in collections of the Ui, so they are given back when the window closes or goes away. A number
 * being typed is held in m_typed and is taken before a click or the wheel can act.
 */
#include "Interface/Controls.h"

#include "Interface/Ui.h"
#include "Interface/UxScrollControl.h"

#include <ranges>

Controls::Controls(Ui& ui, std::string name, Rect area) : m_ui{ui}, m_area{area}, m_name{std::move(name)} {}

Controls::~Controls() {
    if (m_typed) CloseNumber();
    // In mode 0 the boxes are hidden already, and another window may be using them by now. The
    // typed number above is dropped, not taken, so no callback runs here.
    if (m_shownMode != 0)
        for (auto& edit : m_edits) ShowEdit(edit, false);
    for (auto& entry : m_classic) {
        entry.button->Forget();
        m_ui.table.Remove(entry.button);
    }
    for (auto& [name, entry] : m_mapButton) {
        entry.button->Forget();
        m_ui.buttons.DeleteButton(name);
    }
    for (auto* entries : {&m_behind, &m_keys})
        for (auto& entry : *entries) entry.button->Forget();
}

// The reference is kept alive by m_asked only, so don't hold it across another call: an unknown
// button's substitute is gone by then.
button_type& Controls::Button(const ButtonId& key, int number) {
    if (auto* name = std::get_if<std::string>(&key)) {
        m_asked = m_ui.buttons.GetButton(FullName(*name, number));
    } else if (m_asked = m_ui.table.at(std::get<int>(key)); !m_asked) {
        m_ui.log.Print("There is no button %d", std::get<int>(key));
        m_asked = std::make_shared<button_type>();
    }
    return *m_asked;
}

std::string Controls::Text(int group, int index) const { return m_ui.texts.GetGameText(group, index); }

void Controls::ShowControls(int mode) {
    // Only opening and closing start animations and intervals anew, not a change between two
    // modes. An interval of 1000 opened at 5000 is first due at 6000.
    if (m_shownMode == 0 || mode == 0) {
        for (auto& picture : m_pictures) picture.began.reset();
        for (auto& repeated : m_repeated) repeated.next = m_ui.clock.GetElapsedMs() + repeated.interval;
        if (m_typed) CloseNumber();
    }
    // Must be set before the buttons are shown, because Follow reads it and would otherwise undo
    // what Show has just done.
    m_shownMode = mode;
    for (auto& slots : m_slots)
        if (!InMode(slots.row->options.modes, mode)) m_ui.hand.ResetFrom(*slots.row);
    EachButton([&](auto& row, button_type& button) {
        button.Show(row.IsThere(mode, button.number), m_ui.pointer.at);
        // A closed window doesn't ask its rows' functions.
        if (mode != 0) Follow(row, button);
    });
    for (auto& edit : m_edits) ShowEdit(edit, InMode(edit.modes, mode));
}

// Some boxes are shared by several windows.
void Controls::ShowEdit(const EditRow& edit, bool shown) {
    m_ui.edits.set_edit_state(edit.slot, shown ? EditState::Active : EditState::Hidden);
    auto& box = m_ui.edits[edit.slot];
    // Also done when hiding, so that a shared box doesn't keep this row's callbacks.
    if (edit.onEnter || edit.onChange || edit.most) m_ui.edits.ResetActions(edit.slot);
    if (!shown) return;
    m_ui.edits.set_edit_rect(edit.slot, *edit.area + m_area.origin());
    if (edit.onEnter) box.onEnter = edit.onEnter;
    // The limit comes first, so that the row's own callback sees the corrected number. An empty
    // box is left alone, or the player couldn't clear it to type anew. Both functions are captured
    // as copies and don't depend on the row staying in place.
    if (edit.onChange || edit.most)
        box.onChange = [most = edit.most, changed = edit.onChange](EditBox& of) {
            if (most && !of.empty()) of.ClampNumber(most());
            if (changed) changed(of);
        };
}

void Controls::UpdateEdits() {
    for (auto& edit : m_edits)
        if (edit.at && InMode(edit.modes, m_shownMode))
            m_ui.edits.set_edit_rect(edit.slot, Rect::at(m_area.origin() + edit.at(), edit.area->size()));
    // Losing the focus accepts the number, just as Enter does. That resets m_typed, so it is
    // tested again below.
    if (m_typed && m_ui.edits.focused() != &TypedBox()) TakeNumber();
    if (m_typed) FollowNumber(TypedNumber());
}

// The sum that a number costs must be right before a click pays it, so it follows while the player types.
void Controls::FollowNumber(std::uint64_t wanted) {
    const auto& its = m_numbers[m_typed->row];
    const int number = m_typed->number;
    // Rows without an upper limit don't follow; their number is passed on only when it is taken.
    if (!its.most || !its.options.IsThere(m_shownMode, number)) return;
    // Called only when the number differs, so an idle box doesn't repeat the callback at each
    // update.
    if (auto take = its.onTake; take && wanted != its.value(number)) take(number, wanted);
}

// The typed number as it will be taken.
std::uint64_t Controls::TypedNumber() const {
    const auto& its = m_numbers[m_typed->row];
    const int number = m_typed->number;
    auto typed = TypedBox().number();
    // The upper limit is applied last and wins: with limits of 1 and 20, 0 becomes 1 and 50
    // becomes 20, but with an upper limit of 0 the result is 0.
    if (its.least) typed = std::max(typed, its.least(number));
    if (its.most) typed = std::min(typed, its.most(number));
    return typed;
}

EditBox& Controls::TypedBox() const { return m_ui.edits[m_numbers[m_typed->row].slot]; }

void Controls::OpenNumber(std::size_t row, int number) {
    // The names must match the fields of NumberRow in number and order.
    auto& [slot, area, value, onTake, least, most, align, style, options, next] = m_numbers[row];
    auto& box = m_ui.edits[slot];
    m_ui.edits.ResetActions(slot);
    // One box serves the whole row and moves to the number's place: if the row starts at 10,
    // number 12 is two steps along.
    m_ui.edits.set_edit_rect(slot, area + m_area.origin() + options.Steps(number - options.first));
    m_ui.edits.set_edit_state(slot, EditState::Active);
    m_ui.edits.focus_edit(slot);
    const auto before = value(number);
    box.SetText(std::to_string(before));
    box.SelectAll();
    box.onEnter = [this](EditBox&) { EnterNumber(); };
    // The value may have followed the typing already, so Escape passes on the one from before.
    box.onEscape = [this](EditBox&) {
        FollowNumber(m_typed->before);
        CloseNumber();
    };
    m_typed = {row, number, before};
}

// Needs an open number. The reset comes last, as TypedBox looks up the slot through m_typed.
void Controls::CloseNumber() {
    m_ui.edits.set_edit_state(TypedBox().slot(), EditState::Hidden);
    m_typed.reset();
}

void Controls::TakeNumber() {
    if (!m_typed) return;
    if (TypedBox().state() == EditState::Hidden) return m_typed.reset(); // a feature has taken the box away
    const auto [row, number, before] = *m_typed;
    // Read while the box is still open. Closing comes before the callback, which may open another
    // number or destroy this object; therefore onTake is copied and no member is used after it.
    const auto typed = TypedNumber();
    CloseNumber();
    if (auto take = m_numbers[row].onTake) take(number, typed);
}

void Controls::EnterNumber() {
    // Copied now, since TakeNumber clears m_typed. Enter then moves on to the same number in the
    // row that uses the next slot, if there is one.
    const auto [row, number, before] = *m_typed;
    const int slot = m_numbers[row].next;
    if (slot == 0) return TakeNumber(); // which may even destroy the window
    TakeNumber();
    const auto next = std::ranges::find(m_numbers, slot, &NumberRow::slot);
    if (next != m_numbers.end()) OpenNumber(static_cast<std::size_t>(next - m_numbers.begin()), number);
}

// A callback may do anything to the window, so no iterator or reference is kept across the call.
void Controls::UpdateTimes() {
    auto now = m_ui.clock.GetElapsedMs();
    // The mode is tested in each round, because a callback may close the window.
    for (std::size_t i = 0; i < m_repeated.size() && m_shownMode != 0; ++i) {
        auto& [interval, does, next] = m_repeated[i];
        if (now < next) continue;
        // Keeps the rhythm but doesn't make up for missed calls. With an interval of 100 due at
        // 1000, a call at 1030 sets 1100, while one at 1250 sets 1251.
        next = std::max(next + interval, now + 1);
        auto copy = does; // a copy, as the function may add others
        copy();
    }
    for (std::size_t i = 0; i < m_pictures.size(); ++i) {
        auto& entry = m_pictures[i];
        auto* pictures = entry.source.animation();
        if (!pictures) continue;
        int number = entry.row.first + entry.copy;
        // A picture that goes out of sight starts from the beginning when it returns.
        if (!entry.row.IsThere(m_shownMode, number)) {
            entry.began.reset();
        } else if (!entry.began) {
            entry.began = now;
            entry.ended = false;
        } else if (pictures->onEnd && !entry.ended &&
                   now - *entry.began >= pictures->each * static_cast<Milliseconds>(pictures->count)) {
            // Happens once per showing: 8 pictures of 100 ms end 800 ms after the start. The flag
            // is set and the function copied first, as the entry may be gone after the call.
            entry.ended = true;
            auto ended = pictures->onEnd;
            ended(number);
        }
    }
}

// Applies what the row's functions say now.
void Controls::Follow(const RowOptions& row, button_type& button) const {
    const int number = button.number;
    // A row without one of these functions leaves that property as it was last set.
    if (row.when)
        if (bool there = row.IsThere(m_shownMode, number); there != button.shown)
            button.Show(there, m_ui.pointer.at);
    if (row.enabled) button.SetEnable(row.enabled(number), m_ui.pointer.at);
    if (row.checked) button.SetChecked(row.checked(number), m_ui.pointer.at);
    if (row.lit) button.lit = row.lit(number);
}

void Controls::UpdateControls() {
    EachButton([&](auto& row, button_type& button) {
        Follow(row, button);
        // A button can appear under a resting pointer, and so can something else above it.
        if (button.state == ButtonState::Hover && !m_ui.routing.input.pressing() &&
            m_ui.windows.ButtonAt(m_ui.pointer.at).get() != &button)
            button.state = ButtonState::Normal;
    });
    for (auto& scroll : m_scrolls) scroll->Update();
    UpdateEdits();
    // Comes last, since its callbacks may change the rows that the steps above go through.
    UpdateTimes();
}

void Controls::MoveControls(Point by) {
    m_area = m_area + by;
    EachButton([=](auto&, button_type& button) { button.MoveBy(by); });
    for (auto& edit : m_edits) // another window may be using it now
        if (InMode(edit.modes, m_shownMode))
            m_ui.edits.set_edit_rect(edit.slot, m_ui.edits[edit.slot].area() + by);
    // The open number box isn't among m_edits, so it is moved separately.
    if (m_typed) m_ui.edits.set_edit_rect(TypedBox().slot(), TypedBox().area() + by);
    for (auto& scroll : m_scrolls) scroll->MoveBy(by);
}

// This isn't simply the reverse of the drawing order: when named buttons overlap, the first one gets the
// click.
std::vector<ButtonRef> Controls::PressOrder() const {
    // In the reversed lists, what was added last gets the click first. The buttons in m_keys are
    // left out, as only ButtonOf finds them.
    std::vector<ButtonRef> buttons;
    for (int number : m_menu | std::views::reverse) buttons.push_back(m_ui.table.at(number));
    for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.button);
    for (auto& entry : m_classic | std::views::reverse) buttons.push_back(entry.button);
    for (auto& entry : m_behind | std::views::reverse) buttons.push_back(entry.button);
    // A number in m_menu may have no button in the table.
    std::erase(buttons, nullptr);
    // An open list is above all other buttons.
    std::ranges::stable_partition(buttons, [](auto& b) { return b->listOpen(); });
    return buttons;
}

// The caller must have begun the press with BeginPress. A click into the open number box is
// refused here, so that typing goes on.
bool Controls::PressControls(Point at) {
    if (m_typed && TypedBox().area().contains(at)) return false;
    TakeNumber(); // accept a typed number before a button uses it
    return std::ranges::any_of(PressOrder(),
                               [&](auto& button) { return m_ui.routing.input.Press(button, at); });
}

ButtonRef Controls::ButtonAt(Point at) const {
    // An open list takes the pointer wherever it is, and PressOrder puts it before the others.
    for (auto& button : PressOrder())
        if (button->live() && (button->HitTest(at) || button->listOpen())) return button;
    return nullptr;
}

ButtonRef Controls::ButtonOf(Key key) const {
    auto pressable = [key](const ButtonEntry& entry) {
        // A disabled button is passed over, so another one with the same key can still answer.
        return entry.row.key == key && entry.button->live() && entry.button->state != ButtonState::Disabled;
    };
    for (auto& [name, entry] : m_mapButton)
        if (pressable(entry)) return entry.button;
    for (auto* entries : {&m_classic, &m_keys})
        for (auto& entry : *entries)
            if (pressable(entry)) return entry.button;
    return nullptr;
}

bool Controls::HasEdit(int slot) const {
    // A number's box counts only while it is open, those of m_edits in every mode.
    return (m_typed && TypedBox().slot() == slot) || std::ranges::count(m_edits, slot, &EditRow::slot) > 0;
}

bool Controls::ClickEdits(Point at) {
    return (m_typed && m_ui.edits.click_edit(TypedBox().slot(), at)) ||
           std::ranges::any_of(m_edits, [&](auto& edit) { return m_ui.edits.click_edit(edit.slot, at); });
}

bool Controls::CloseLists() {
    auto buttons = PressOrder(); // with open lists first
    // Open lists come first, so looking at the front is enough. Only one list is closed per call.
    if (buttons.empty() || !buttons.front()->listOpen()) return false;
    buttons.front()->list->open = false;
    return true;
}

bool Controls::WheelControls(int steps, Point at) {
    TakeNumber(); // accept a typed number before its row moves
    return std::ranges::any_of(m_scrolls, [=](auto& scroll) { return scroll->OnWheel(steps, at); });
}

// Unlike PressOrder, this starts with the buttons behind and includes those in m_keys.
std::vector<ButtonRef> Controls::AllButtons() const {
    std::vector<ButtonRef> buttons;
    for (auto& entry : m_behind) buttons.push_back(entry.button);
    for (auto& entry : m_classic) buttons.push_back(entry.button);
    for (auto& [name, entry] : m_mapButton) buttons.push_back(entry.button);
    for (auto& entry : m_keys) buttons.push_back(entry.button);
    for (int number : m_menu) buttons.push_back(m_ui.table.at(number));
    std::erase(buttons, nullptr);
    return buttons;
}
