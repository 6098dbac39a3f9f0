/*
 * Shows the challenges as a scrolling list of wrapped lines, with the hero's points above. The
 * text rows read m_lines, which DrawContent fills anew from Challenges, beginning with the
 * challenge at the scroll position.
 */
#include "Challenges/Challenge.h"

#include "Challenges/Challenges.h"
#include "Interface/TextLines.h"
#include "Interface/Ui.h"
#include "Support/At.h"

Challenge::Challenge(Ui& ui, const Challenges& challenges)
    : window{ui, {.id = Id, .background = {"gamein", 12, 0}, .size = {286, 460}}}, m_challenges{challenges} {
    constexpr int lines = 20, step = 15;
    const auto line = [this](int row) {
        // The list is often shorter than the 20 rows; those past its end stay blank.
        return row < std::ssize(m_lines) ? At(m_lines, row) : std::string{};
    };
    const auto points = [this] {
        const auto& [first, second] = m_challenges.points();
        return Sprintf("$8%d / %d", first, second);
    };
    Buttons({{"Exit", TopRight(-2, 3), Cross, [this] { Hide(); }, {.key = Key::Escape}}});
    Scroll(m_scroll, {{"Up", "Down", "Thumb"}, {230, 111}, {230, 372}});
    Texts({{line, {42, 116}, Align::Left, "", {.count = lines, .step = {0, step}}},
           {points, {132, 40}, Align::Centre}});
}

void Challenge::DrawContent(const Canvas&) {
    m_scroll.SetCount(m_challenges.count());
    m_lines.clear();
    for (const std::string& line : m_challenges.Lines(m_scroll.first)) {
        constexpr int columns = 30;
        const auto rows = BreakMarked(line, columns);
        m_lines.insert(m_lines.end(), rows.begin(), rows.end());
        // Lines separates challenges by an empty line. When wrapping yields no rows for it, a
        // blank one keeps the gap.
        if (rows.empty()) m_lines.emplace_back();
    }
}
