/*
 * Filters input by time, place and what has changed since the last press that counted. Accept
 * sends letters to AcceptText, left clicks to AcceptClick, and keys and the middle button to
 * AcceptKey. A refused press stays in m_ignored, so that its repeats and its release are refused
 * too. Question, Changed, OnWindow and OnRows record what the screen did, m_last and m_under what
 * the player did. Questions are held weakly, so one ends when its hook is dropped.
 */
#include "Interface/Presses.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

#include <ranges>

namespace {

bool IsSame(const std::weak_ptr<const void>& one, const std::weak_ptr<const void>& other) {
    // Compares owners, not addresses: two empty pointers are the same, and an expired one never
    // equals a new object at the same address.
    return !one.owner_before(other) && !other.owner_before(one); // also when it no longer exists
}

} // namespace

bool IsSameSpot(Point one, Point other) {
    constexpr int shaking = 5;
    const Point way = one - other;
    // The larger of both distances counts: from (10, 10) to (15, 6) it is 5, the same spot; to
    // (16, 10) it is 6, another one.
    return std::max(std::abs(way.x), std::abs(way.y)) <= shaking;
}

Milliseconds Presses::now() const { return m_ui.clock.GetElapsedMs(); }

Hook Presses::Question(std::function<bool(Point)> covers) {
    const bool walks = m_last.key == Mouse && IsSame(m_under, {}) && now() < m_last.time + Reaction;
    auto asked = std::make_shared<Asked>(
        Asked{std::move(covers), m_last, walks, m_ui.hearsServer() ? now() + Reaction : 0});
    std::erase_if(m_questions, [](auto& closed) { return closed.expired(); });
    m_questions.push_back(asked);
    Changed();
    return asked;
}

std::shared_ptr<Presses::Asked> Presses::Newest() const {
    for (const auto& question : m_questions | std::views::reverse)
        if (auto asked = question.lock()) return asked;
    return nullptr;
}

bool Presses::IsNew(const Asked& asked) const { return now() < asked.newTill; }

bool Presses::IsQuestionNew() const {
    const auto asked = Newest();
    return asked && IsNew(*asked);
}

void Presses::OnRows(int window, Rect list) {
    constexpr Milliseconds rest = 3000;
    if (!m_ui.windows.IsShown(window)) return;
    auto& rows = m_rows[window];
    if (now() >= rows.time + rest) rows.refused.reset();
    rows.list = list;
    rows.time = now();
}

// Some lists never rest. There a click counts when the player has had time to look since the first ignored one.
bool Presses::IgnoreMovedRow(Point at) {
    const auto under = m_ui.windows.At(at);
    const auto found = under ? m_rows.find(under->id()) : m_rows.end();
    if (found == m_rows.end() || !found->second.list.contains(at - under->area().origin())) return false;
    auto& [list, time, refused] = found->second;
    // With rows that move every 400 ms the first test never succeeds. A click refused at 1000 then
    // lets one at 1600 through, and the next one after that is refused and starts a new wait.
    if (now() >= time + Reaction || (refused && now() >= *refused + Reaction)) {
        refused.reset();
        return false;
    }
    if (!refused) refused = now();
    return true;
}

bool Presses::HasLostBox() const {
    const auto* box = m_ui.edits.focused();
    return m_word && now() < m_word->till && !(box && box->slot() == m_word->box);
}

// When the answer comes late, the player may be about to type his password again.
void Presses::OnPasswordTaken(int slot) {
    if (now() >= m_last.time + LookingUp) m_word = {slot, now() + Reaction};
}

bool Presses::AcceptText() {
    if (HasLostBox()) {
        // Each refused letter extends the wait, so only a pause of 1000 ms ends it: letters 300 ms
        // apart are all refused.
        m_word->till = now() + LookingUp;
        return false;
    }
    const auto* box = m_ui.edits.focused();
    if (box) m_word = {box->slot(), now() + LookingUp};

    // A letter in a box that belongs to a question removes both delays, so Enter counts at once. A
    // letter elsewhere restarts the 600 ms, but only while they still run.
    const auto asked = Newest();
    if (asked && box && m_ui.windows.AsksIn(box->slot()))
        asked->before = {}, asked->newTill = 0;
    else if (asked && IsNew(*asked))
        asked->newTill = now() + Reaction;
    return true;
}

bool Presses::Accept(const InputEvent& event) {
    const auto* composed = std::get_if<CompositionEvent>(&event);
    if (std::holds_alternative<TextEvent>(event) || (composed && !composed->utf8.empty()))
        return AcceptText();
    const auto* key = std::get_if<KeyEvent>(&event);
    const auto* button = std::get_if<MouseButtonEvent>(&event);
    if (!key && !button) return true;
    if (button && button->pressed) EndWord();
    if (button && button->button == MouseButton::Right) {
        if (button->pressed) m_last = {.key = m_last.key}; // only a key that is still held repeats anything
        return true;
    }

    const bool clicks = button && button->button == MouseButton::Left;
    const Key pressed = key ? key->key : clicks ? Mouse : Key::Enter; // the middle button stands in for Enter
    if (key && key->repeated) return std::ranges::count(m_ignored, pressed) == 0 && AcceptKey(pressed, true);
    const bool wasIgnored = std::erase(m_ignored, pressed) > 0;
    if (!(key ? key->pressed : button->pressed)) return !wasIgnored;

    const bool counts = clicks ? AcceptClick(*button) : AcceptKey(pressed, false);
    if (!counts) m_ignored.push_back(pressed);
    return counts;
}

bool Presses::AcceptClick(const MouseButtonEvent& press) {
    const bool follows = press.doubleClick || (m_again && now() < m_last.time + Reaction);
    // After such a second click m_last stays that of the first. With the first at 0 ms, a third at
    // 500 still follows it, and one at 700 doesn't, unless it is reported as a double click.
    const bool isSecondHalf = follows && m_last.key == Mouse && IsSameSpot(press.at, m_last.at);
    m_again = isSecondHalf && IsDone();

    const auto asked = Newest();
    const bool unread = asked && IsNew(*asked) && asked->covers(press.at);
    if (unread && asked->walks && IsSameSpot(press.at, asked->before.at)) asked->newTill = now() + Reaction;
    if (m_again) return TakesMore();
    if (unread || IgnoreMovedRow(press.at)) return false;
    m_last = {Mouse, press.at, now()};
    // Taken before the click has its effect, so that IsDone can compare it with what lies there
    // afterwards.
    m_under = Under(press.at);
    m_changed = m_movedWindows = false;
    return true;
}

bool Presses::AcceptKey(Key key, bool repeated) {
    if (key == Key::Enter && HasLostBox()) return false;
    const auto asked = Newest();
    if (asked && (key == Key::Escape || (key == Key::Enter && !EntersText()))) {
        const Press& before = asked->before;
        // A held key is refused however long it has been down. A fresh one has to wait: if Enter
        // at 1000 ms preceded the question, Enter at 1500 is refused.
        if (before.key == key && (repeated || now() < before.time + Reaction)) return false;
        if (key == Key::Enter && IsNew(*asked)) return false;
    }
    const auto* box = m_ui.edits.focused();
    if (key == Key::Enter && !(box && box->data.kind.lines)) EndWord();
    if (!repeated) m_last = {key, {}, now()};
    return true;
}

// As EditControlTable does: a box without a use for Enter passes it on.
bool Presses::EntersText() const {
    const auto* box = m_ui.edits.focused();
    if (!box || m_ui.windows.AsksIn(box->slot())) return false;
    // The line break is tried on a copy, so the player's text stays as it is.
    return box->data.kind.lines ? EditBox{*box}.Type("\r\n") : !box->empty() && box->onEnter;
}

std::shared_ptr<const void> Presses::Under(Point at) const {
    for (int i = ButtonRouting::FirstOfSystemBox; i <= ButtonRouting::LastOfSystemBox; ++i)
        if (const auto button = m_ui.table.at(i); button && button->live() && button->HitTest(at))
            return button;
    if (const auto button = m_ui.windows.ButtonAt(at)) return button;
    return m_ui.windows.At(at);
}

bool Presses::IsDone() const {
    const std::weak_ptr<const void> world;
    if (m_changed) return true;
    if (IsSame(m_under, world)) return false; // a person opens a menu where he stands: its first click counts
    // Looks at the spot of the first click, since the second can be up to 5 away and over
    // something else.
    return m_movedWindows || !IsSame(m_under, Under(m_last.at));
}

bool Presses::TakesMore() const {
    const auto button = m_ui.windows.ButtonAt(m_last.at);
    return !m_changed && button && button->onTwice && IsSame(m_under, Under(m_last.at));
}
