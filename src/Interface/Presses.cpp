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
    auto asked = std::make_shared<Asked>(
        Asked{std::move(covers), m_last, m_ui.clock.GetElapsedMs(), m_ui.hearsServer()});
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

bool Presses::Accept(const InputEvent& event) {
    if (std::holds_alternative<TextEvent>(event)) OnText();
    const auto* key = std::get_if<KeyEvent>(&event);
    const auto* button = std::get_if<MouseButtonEvent>(&event);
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
    if (m_again) return TakesMore();

    const auto asked = Newest();
    if (asked && IsEarly(*asked) && asked->covers(press.at)) return false;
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

// Then Enter belongs to that text.
bool Presses::TypesElsewhere() const {
    const auto* box = m_ui.edits.focused();
    return box && !box->empty() && !m_ui.windows.AsksIn(box->slot());
}

void Presses::OnText() {
    const auto* box = m_ui.edits.focused();
    const auto asked = Newest();
    if (asked && box && m_ui.windows.AsksIn(box->slot())) asked->typed = true;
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
