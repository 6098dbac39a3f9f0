/*
 * Holds one question at a time and leads each way of closing to the matching function. Ask opens
 * the window and stores the question; a button goes to Give, which closes the window and runs the
 * chosen answer. Closing without an answer is left to Show, which runs unanswered.
 */
#include "Interface/Dialog.h"

#include "Interface/TextLines.h"
#include "Interface/Ui.h"

Question Question::YesOrNo(std::vector<std::string> lines, const std::function<void(bool yes)>& answer) {
    const auto no = [answer] { answer(false); };
    return {.lines = std::move(lines),
            .yes = [answer] { answer(true); },
            .no = no,
            .close = no,
            .unanswered = no};
}

std::vector<std::string> GameLines(const Ui& ui, TextId first, int count) {
    std::vector<std::string> lines;
    for (int i = 0; i < count; ++i) lines.push_back(ui.texts.GetGameText(first + i));
    return lines;
}

std::vector<std::string> Dialog::Fit(const std::vector<std::string>& lines, int left) const {
    constexpr int column = 6, right = 6;
    constexpr std::size_t most = 5;
    return FitLines(lines, (area().width() - left - right) / column, most);
}

void Dialog::Ask(Question question, int mode) {
    // Show empties the question and stops the timer, so both are set only after opening. If
    // opening fails, none of the question's functions runs.
    if (!m_ui.windows.ShowWindow(mode, id())) return;
    const Point place = area().origin();
    SetPos({question.x.value_or(place.x), question.y.value_or(place.y)});
    m_question = std::move(question);
    m_since = m_ui.clock.GetElapsedMs();
    if (m_question.closeAfter > 0)
        m_timer.emplace(m_ui.clock, m_question.closeAfter, [this] { return OnTimeOut(), true; });
}

// Opened without a question, it has no old one either.
void Dialog::Show(int mode) {
    // Taken out first and run last, so that it may ask the next question without having it wiped
    // here.
    const auto unanswered = std::exchange(m_question, {}).unanswered;
    m_timer.reset();
    window::Show(mode);
    if (unanswered) unanswered();
}

void Dialog::Draw(const Canvas& screen) {
    if (m_timer) m_timer->Update();
    if (IsOpenFlag()) window::Draw(screen);
}

ButtonRef Dialog::ButtonOf(Key key) {
    return key == Key::Enter && m_question.surprises ? nullptr : window::ButtonOf(key);
}

void Dialog::Give(Answer answer, button_type& button) {
    if (m_question.surprises && m_ui.clock.GetElapsedMs() < m_since + Presses::Reaction) return;
    auto action = m_question.*answer;
    // Otherwise closing would also count as unanswered, and a YesOrNo question would be answered
    // twice. The action is copied beforehand because Show clears the question.
    m_question.unanswered = {};
    Hide();
    if (action) action(button);
}
