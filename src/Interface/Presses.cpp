#include "Interface/Presses.h"

#include "Interface/Ui.h"
#include "Interface/Window.h"

#include <ranges>

namespace {

bool IsSame(const std::weak_ptr<const void>& one, const std::weak_ptr<const void>& other) {
    return !one.owner_before(other) && !other.owner_before(one); // also when it no longer exists
}

} // namespace

bool IsSameSpot(Point one, Point other) {
    constexpr int shaking = 5;
    const Point way = one - other;
    return std::max(std::abs(way.x), std::abs(way.y)) <= shaking;
}

Hook Presses::Question(std::function<bool(Point)> covers) {
    const auto now = m_ui.clock.GetElapsedMs();
    const bool walks = m_last.key == Mouse && IsSame(m_under, {}) && now < m_last.time + Reaction;
    auto asked = std::make_shared<Asked>(Asked{std::move(covers), m_last, now, m_ui.hearsServer(), walks});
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

void Presses::OnRows(int window, Rect list) {
    if (m_ui.windows.IsShown(window)) m_rows = {window, list, m_ui.clock.GetElapsedMs()};
}

bool Presses::HasJustMoved(Point at) const {
    if (!m_rows || m_ui.clock.GetElapsedMs() >= m_rows->when + Reaction) return false;
    const auto under = m_ui.windows.At(at);
    return under && under->id() == m_rows->window && m_rows->list.contains(at - under->area().origin());
}

// Whether the rest of a word would go to another box. The player's own way to one, or to a window that brings it, is a
// click or a key that writes nothing.
bool Presses::Strays(const InputEvent& event) {
    const auto* composed = std::get_if<CompositionEvent>(&event);
    const bool writes = std::holds_alternative<TextEvent>(event) || (composed && !composed->utf8.empty());
    const auto* key = std::get_if<KeyEvent>(&event);
    const auto* button = std::get_if<MouseButtonEvent>(&event);
    if (!writes && !(key && key->pressed) && !(button && button->pressed)) return false;
    if (key && (key->key == Key::Shift || key->key == Key::Control || key->key == Key::Alt)) return false;

    const auto now = m_ui.clock.GetElapsedMs();
    const auto* box = m_ui.edits.focused();
    const int slot = box ? box->slot() : -1;
    const bool leaves =
        button || (key && (key->key == Key::PageUp || (key->key >= Key::F1 && key->key <= Key::F12)));
    if (leaves || now >= m_typed + LookingUp) m_typesIn.reset();
    if (m_typesIn && *m_typesIn != slot) {
        if (writes) m_typed = now;
        return true;
    }
    if (writes && box) m_typesIn = slot, m_typed = now;
    const bool ends = key && (key->key == Key::Tab || key->key == Key::Escape ||
                              (key->key == Key::Enter && !(box && box->data.kind.lines)));
    if (ends) m_typesIn.reset();
    return false;
}

void Presses::OnBoxTaken(int slot) {
    m_typesIn = slot;
    m_typed = std::max(m_typed + LookingUp, m_ui.clock.GetElapsedMs() + Reaction) - LookingUp;
}

bool Presses::Accept(const InputEvent& event) {
    const auto* key = std::get_if<KeyEvent>(&event);
    const auto* button = std::get_if<MouseButtonEvent>(&event);
    if (Strays(event)) {
        if (key && !key->repeated && key->key != Mouse) m_ignored.push_back(key->key);
        return false;
    }
    if (std::holds_alternative<TextEvent>(event)) OnText();
    if (!key && !button) return true;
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
    const auto now = m_ui.clock.GetElapsedMs();
    const bool follows = press.doubleClick || (m_again && now < m_last.time + Reaction);
    const bool isSecondHalf = follows && m_last.key == Mouse && IsSameSpot(press.at, m_last.at);
    m_again = isSecondHalf && IsDone();

    const auto asked = Newest();
    const bool early = asked && IsEarly(*asked) && asked->covers(press.at);
    // Who only goes on clicking his way through the world hasn't read it yet.
    if (early && asked->walks && IsSameSpot(press.at, asked->before.at)) asked->since = now;
    if (m_again) return TakesMore();
    if (early || HasJustMoved(press.at)) return false;
    m_last = {Mouse, press.at, now};
    m_under = Under(press.at);
    m_changed = m_movedWindows = false;
    return true;
}

bool Presses::AcceptKey(Key key, bool repeated) {
    const auto now = m_ui.clock.GetElapsedMs();
    const auto asked = Newest();
    const bool answers = key == Key::Escape || (key == Key::Enter && !TypesElsewhere());
    if (asked && answers && !asked->typed) {
        const Press& before = asked->before;
        if (before.key == key && (repeated || now < before.time + Reaction)) return false;
        if (key == Key::Enter && IsEarly(*asked)) return false;
    }
    if (!repeated) m_last = {key, {}, now};
    return true;
}

bool Presses::IsEarly(const Asked& asked) const {
    return asked.surprises && !asked.typed && m_ui.clock.GetElapsedMs() < asked.since + Reaction;
}

bool Presses::IsQuestionNew() const {
    const auto asked = Newest();
    return asked && IsEarly(*asked);
}

// Then Enter belongs to that text. In a box that does nothing with it, it would answer.
bool Presses::TypesElsewhere() const {
    const auto* box = m_ui.edits.focused();
    return box && !box->empty() && (box->onEnter || box->data.kind.lines) &&
           !m_ui.windows.AsksIn(box->slot());
}

void Presses::OnText() {
    const auto* box = m_ui.edits.focused();
    const auto asked = Newest();
    if (!asked) return;
    if (box && m_ui.windows.AsksIn(box->slot()))
        asked->typed = true;
    else if (IsEarly(*asked)) // who only goes on typing hasn't read it yet
        asked->since = m_ui.clock.GetElapsedMs();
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
    return m_movedWindows || !IsSame(m_under, Under(m_last.at));
}

bool Presses::TakesMore() const {
    const auto button = m_ui.windows.ButtonAt(m_last.at);
    return !m_changed && button && button->onTwice && IsSame(m_under, Under(m_last.at));
}
