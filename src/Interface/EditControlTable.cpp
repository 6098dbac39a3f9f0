/*
 * Owns the boxes, passes keys, text and clicks to the right one, and tells the input method where
 * the next text will appear. The handlers for keys, text and composition ask focused() for their
 * box, which falls back to the chat line when the current box is hidden, disabled or held back.
 * Edits by the player end in Changed, which updates the input method's area before it runs the
 * box's callback. FollowCaret has to run after whatever moves the caret or the focus.
 */
#include "Interface/EditControlTable.h"

#include "Interface/Ui.h"
#include "Support/TextCode.h"

#include <ranges>

namespace {

constexpr int TradeMoney = 5;
constexpr int ChatEnd = 500; // on the screen: the chat line is full when the caret gets here

constexpr Milliseconds BlinkStep = 40;
constexpr int BlinkSteps = 16; // from bright to dark

// Such a box doesn't select its text when it gets the focus, and can't be copied.
bool IsPlain(const EditBox& box) { return box.data.kind.lines || box.slot() == TradeMoney; }

std::string InCodePage(std::string_view utf8) {
    auto text = Utf8ToWide(utf8);
    std::erase_if(text, [](char32_t c) { return !IsInCodePage(c); });
    return WStringToString(text);
}

} // namespace

EditControlTable::EditControlTable(Ui& ui) : m_ui{ui} {
    // Fills all slots first, so that a slot is also its index. Those without a row keep a hidden
    // box, which can't get the focus.
    for (int slot = 0; slot < Slots; ++slot) m_boxes.emplace_back(EditData{.slot = slot}, ui.fonts);
    for (auto& row : EditRows()) Create(row);
}

// Replaces the whole box, so text, state and callbacks start afresh, and it stays hidden until
// set_edit_state shows it.
void EditControlTable::Create(const EditData& row) {
    (*this)[row.slot] = EditBox{row, m_ui.fonts};
    ResetActions(row.slot);
}

void EditControlTable::ResetActions(int slot) {
    auto& box = (*this)[slot];
    box.onChange = box.onEscape = nullptr;
    box.onEnter = nullptr;
    if (auto act = box.data.onEnter) box.onEnter = [this, act](EditBox& of) { act(m_ui, of); };
}

void EditControlTable::set_edit_state(int slot, EditState state) {
    auto& box = (*this)[slot];
    box.m_state = state;
    if (state != EditState::Active && m_current == slot) {
        // Comes before the text is emptied below, so the password is still in the box during this
        // call.
        if (box.data.kind.password && m_ui.hearsServer()) m_ui.presses.OnPasswordTaken(slot);
        SetFocus(Chat);
    }
    if (state == EditState::Hidden) box.SetText("");
    FollowCaret();
}

EditBox* EditControlTable::focused() {
    // m_current stays as it is while its box is held back, so the box gets the keys again after
    // the release.
    for (int slot : {m_current, Chat})
        if (auto& box = (*this)[slot]; InPlay(box)) return &box;
    return nullptr;
}

bool EditControlTable::InPlay(const EditBox& box) const {
    return box.state() == EditState::Active && !m_ui.held.HoldsEdit(box.slot());
}

void EditControlTable::focus_edit(int slot) {
    auto& box = (*this)[slot];
    // A box that already has the focus keeps its caret and selection.
    if (!InPlay(box) || m_current == slot) return;
    SetFocus(slot);
    if (!IsPlain(box)) box.SelectAll();
    FollowCaret();
}

// Text that is still being composed doesn't go to the next box.
void EditControlTable::SetFocus(int slot) {
    auto* display = m_ui.display();
    if (auto& left = (*this)[m_current]; display && !left.m_composed.empty()) {
        left.Compose("", "");
        display->EndTyping();
        // Typing has ended, so the told area must be forgotten. Otherwise FollowCaret could find
        // the same area and not begin again.
        m_typingAt.reset();
    }
    m_current = slot;
    // Starts half a cycle in, at step 16, where the caret is darkest.
    m_bright = m_ui.clock.GetElapsedMs() - BlinkSteps * BlinkStep;
}

void EditControlTable::FollowHolds() {
    if (m_ui.held.HoldsEdit(m_current)) SetFocus(m_current); // to discard text that was being composed
    FollowCaret();
}

bool EditControlTable::click_edit(Point at) {
    return std::ranges::any_of(m_boxes, [&](auto& box) { return click_edit(box.slot(), at); });
}

bool EditControlTable::click_edit(int slot, Point at) {
    auto& box = (*this)[slot];
    if (!InPlay(box) || !box.area().contains(at)) return false;
    // Has to be read before focus_edit changes m_current. The first click on a usual box selects
    // its text, and only the next one places the caret; plain boxes place it at once.
    bool had = m_current == slot;
    focus_edit(slot);
    if (had || IsPlain(box)) box.PutCaret(at);
    FollowCaret();
    return true;
}

bool EditControlTable::OnKey(const KeyEvent& event) {
    if (!event.pressed) {
        // The exchange clears the flag, so one press of the button is released only once.
        if (event.key == Key::Enter && std::exchange(m_pressesButton, false))
            m_ui.routing.click_button(nullptr, false);
        return false;
    }
    auto* box = focused();
    if (!box) return false;
    m_bright = m_ui.clock.GetElapsedMs();
    auto [shift, control, alt] = event.modifiers;
    switch (event.key) {
    case Key::Tab:
        return !control && !alt && PressTab(*box, shift);
    case Key::Enter:
        return !alt && PressEnter(*box, event.repeated);
    case Key::Escape:
        // The callback is copied before the call, as it may reset the box's actions and would then
        // destroy itself while running. PressEnter and Changed do the same.
        if (auto act = box->onEscape) act(*box);
        if (!box->empty() && !box->readOnly) {
            box->SetText("");
            Changed(*box, true);
        }
        break;
    case Key::Backspace:
        Changed(*box, box->Erase(-1));
        break;
    case Key::Delete:
        Changed(*box, box->Erase(1));
        break;
    default:
        // Control together with Alt isn't a shortcut, since keyboards with AltGr can report it as
        // both. PressArrow has no move for other keys.
        if (control && !alt)
            PressShortcut(*box, event.key);
        else
            box->PressArrow(event.key, shift);
    }
    FollowCaret();
    return false;
}

bool EditControlTable::PressTab(const EditBox& box, bool shift) {
    int next = shift ? box.data.leadsTo.shiftTab : box.data.leadsTo.tab;
    if (next < 0 || !InPlay((*this)[next])) return false;
    focus_edit(next);
    return true;
}

// Enter in an empty line presses the default button of the open window. A repeated Enter doesn't: it could
// answer a question that has only just appeared.
bool EditControlTable::PressEnter(EditBox& box, bool repeated) {
    if (box.data.kind.lines) {
        bool changed = box.Type("\r\n");
        Changed(box, changed);
        return changed;
    }
    if (repeated) return true;
    // Decided before the callback, which may empty the box. An empty box still runs its callback,
    // but leaves the key to others.
    bool taken = !box.empty() && box.onEnter;
    if (auto act = box.onEnter) act(box);
    FollowCaret();
    return taken;
}

void EditControlTable::PressUntilReleased(int button) {
    m_pressesButton = m_ui.routing.click_button(button, true);
}

void EditControlTable::PressShortcut(EditBox& box, Key key) {
    if (key == Key::A) box.SelectAll();
    // A password can be selected and pasted over, but not copied or cut.
    if (box.data.kind.password && key != Key::V) return;
    auto* display = m_ui.display();
    if (!display) return;
    // Pasting takes the same way as typing, so the filters and limits of the box apply to it.
    if (key == Key::V && !IsPlain(box)) OnText({display->ClipboardText()});
    if (box.selected().empty()) return;
    if (key == Key::X || (key == Key::C && !IsPlain(box))) display->SetClipboardText(ToUtf8(box.selected()));
    if (key == Key::X) Changed(box, box.Erase(1));
}

bool EditControlTable::OnText(const TextEvent& event) {
    auto* box = focused();
    if (!box) return false;
    m_bright = m_ui.clock.GetElapsedMs();
    // Has to come first: composed text is part of what is shown, and TypingArea measures that.
    box->Compose("", "");
    // Checks where the text begins, so one that starts left of 500 may still end beyond it.
    if (box->slot() != Chat || box->TypingArea().left < ChatEnd)
        Changed(*box, box->Type(InCodePage(event.utf8)));
    return true;
}

bool EditControlTable::OnComposition(const CompositionEvent& event) {
    auto* box = focused();
    if (!box) return false;
    auto text = Utf8ToWide(event.utf8);
    // Keeps the caret between 0 and the length. The split comes before the conversion, because the
    // caret counts characters, and one can take several bytes in the code page.
    auto caret = std::min(text.size(), static_cast<std::size_t>(std::max(0, event.caret)));
    box->Compose(WStringToString(text.substr(0, caret)), WStringToString(text.substr(caret)));
    return true;
}

void EditControlTable::Changed(EditBox& box, bool changed) {
    FollowCaret();
    if (auto act = box.onChange; changed && act) act(box);
}

void EditControlTable::FollowCaret() {
    auto* display = m_ui.display();
    if (!display) return;
    auto* box = focused();
    auto place = box ? std::optional{box->TypingArea()} : std::nullopt;
    // Tells the input method only about a change, so this can be called for every drawn frame.
    if (std::exchange(m_typingAt, place) == place) return;
    if (place)
        display->BeginTyping(*place);
    else
        display->EndTyping();
}

void EditControlTable::draw_edit_control(int slot, const Canvas& canvas) {
    auto& box = (*this)[slot];
    if (m_ui.held.HoldsEdit(slot)) return;
    if (focused() != &box) return box.Draw(canvas, {});
    FollowCaret(); // features can change the text, too
    // A cycle has 32 steps of 40 ms, 1280 ms in all. Steps 0 to 4 are capped at 192, step 16 gives
    // 0, and step 24 is back at 128.
    auto step = static_cast<int>((m_ui.clock.GetElapsedMs() - m_bright) / BlinkStep % (2 * BlinkSteps));
    box.Draw(canvas, std::min(192, 16 * std::abs(BlinkSteps - step)));
}
