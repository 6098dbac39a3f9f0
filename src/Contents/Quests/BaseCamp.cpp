/*
 * Shows numbers in one of two modes: those found in a line that was read out, or two pages with
 * the values of the base camp. The data belongs to someone else and is only read here, so the
 * window shows changes at once. Closing the window counts as the answer to the reading, unless
 * Dismiss closes it.
 */
#include "Quests/BaseCamp.h"

#include "Graphic/TextCodes.h"
#include "Support/At.h"

namespace {

constexpr int LastPage = 1, Rows = 12;
constexpr ButtonLook Back{"btn_game", 7, {9, 9, 10, 9}}, Forth{"btn_game", 7, {11, 11, 12, 11}};

} // namespace

BaseCamp::BaseCamp(Ui& ui, const BaseCampInfo& info, Conversation& conversation)
    : window{ui, {.id = Id, .background = {"CommonUIBack", 0, 5}, .at = {{0, -70}, 1, 1}}}, m_info{info},
      m_conversation{conversation} {
    // Makes the condition that shows a group of texts only on its page.
    const auto on = [this](int page) { return [this, page] { return m_page == page; }; };
    Buttons({{"Exit", TopRight(0, 1), CloseButton, [this] { Hide(); }, {.key = Key::Escape}},
             {"Back",
              {180, 290},
              Back,
              [this] { --m_page; },
              {.modes = {Camp}, .enabled = [this] { return m_page > 0; }}},
             {"Forth", {250, 290}, Forth, [this] { ++m_page; }, {.modes = {Camp}, .enabled = [this] {
                                                                     // Together with the check of Back, this keeps m_page
                                                                     // at 0 or 1, the two pages that have texts.
                                                                     return m_page < LastPage;
                                                                 }}}});
    Texts({
        {[this] { return m_info.said; }, {220, 40}, Align::Centre, "$6", {.modes = {Admission}}},
        {[this](int i) { return Number(i); },
         {80, 100},
         Align::Centre,
         "",
         {.count = 8, .step = {90, 40}, .columns = 4, .modes = {Admission}}},
        {[this] { return std::to_string(m_info.level); }, {220, 30}, Align::Centre, "$6", {.modes = {Camp}}},
        {[this](int i) { return std::to_string(At(m_info.values, i)); },
         {120, 70},
         Align::Right,
         "",
         {.count = Rows, .step = {180, 34}, .columns = 2, .modes = {Camp}, .when = on(0)}},
        {[this](int i) { return Money(At(m_info.amounts, i)); },
         {170, 70},
         Align::Right,
         "",
         {.count = Rows, .step = {200, 34}, .columns = 2, .modes = {Camp}, .when = on(1)}},
        {[this] { return Sprintf("%d / %d", m_page + 1, LastPage + 1); },
         {222, 290},
         Align::Centre,
         "",
         {.modes = {Camp}}},
    });
}

// Finds the i-th run of digits, counted from 0: in "Lv 12 of 40", 1 gives "40". After the last
// number the rest is empty, so a higher i gives an empty text. A negative i would never reach 0 on
// the way down.
std::string BaseCamp::Number(int i) const {
    constexpr std::string_view digits = "0123456789";
    std::string_view text = m_info.admission;
    for (;; --i) {
        text.remove_prefix(std::min(text.find_first_of(digits), text.size()));
        const auto number = text.substr(0, text.find_first_not_of(digits));
        if (i == 0) return std::string{number};
        text.remove_prefix(number.size());
    }
}

void BaseCamp::OnClose() {
    // The conversation waits for this answer, however the player closes the window.
    if (!m_isAnswered) m_conversation.AnswerReading();
}

void BaseCamp::Dismiss() {
    // Set only while the window closes, so that OnClose sends nothing this time but does after the
    // next reading.
    m_isAnswered = true;
    Show(0);
    m_isAnswered = false;
}
