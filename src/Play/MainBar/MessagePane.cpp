/*
 * Draws a section of the message list with the newest line at the bottom. The position is the
 * number after the last visible line; an empty m_last means that the list follows new lines.
 * Buttons and slider set it through ShowUntil, which limits it and notes the time, and Draw clears
 * it after a pause.
 */
#include "Play/MainBar/MessagePane.h"

#include <algorithm>

namespace {

enum Button { Older = 16, Newer, Grip };
// After this time without scrolling, the newest lines are shown again.
constexpr Milliseconds Patience = 10'000;
constexpr int Left = 204, BehindIcon = 216;
constexpr PictureId Icons{"gamein", 7, 0};
constexpr int IconCount = 13;

// Gives an index into m_icons. The guild test covers all higher kinds too, so the single kinds are
// tested first.
std::optional<std::size_t> IconOf(int kind) {
    if (kind == RowOf(Channel::Room).kind) return 4;
    if (kind == RowOf(Channel::Whisper).kind) return 7;
    if (kind == RowOf(Channel::Group).kind) return 12;
    if (kind >= RowOf(Channel::Guild).kind) return 5;
    return {};
}

} // namespace

MessagePane::MessagePane(Ui& ui, const Chat& chat) : m_ui{ui}, m_lines{chat.lines}, m_marks{chat.marks} {
    Unfold(0);
    for (int i = 0; i < IconCount; ++i) m_icons.push_back(ui.Picture({Icons.set, Icons.group, i}));
}

void MessagePane::Unfold(int rows) {
    // The lower edge stays at 559 in each row: 475 + 6 * 14, 405 + 11 * 14 and 321 + 17 * 14.
    constexpr Room rooms[] = {{475, 6}, {405, 11}, {321, 17}};
    m_room = rooms[std::clamp(rows, 0, 2)];
}

std::size_t MessagePane::Oldest() const { return std::min(m_lines.first() + count(), m_lines.end()); }

// First() can have moved past the stored position, which is then raised to Oldest().
std::size_t MessagePane::Last() const { return m_last ? std::max(*m_last, Oldest()) : m_lines.end(); }

void MessagePane::ShowUntil(std::size_t last) {
    m_read = m_ui.clock.GetElapsedMs();
    m_last = std::clamp(last, Oldest(), m_lines.end());
    // At the end the position is dropped, or the pane would stay at this number when new lines
    // arrive.
    if (m_last == m_lines.end()) m_last.reset();
}

void MessagePane::Scroll(int lines) {
    const auto by = static_cast<std::size_t>(std::abs(lines));
    const auto last = Last();
    // The numbers are unsigned, so the step back is limited to `last`; ShowUntil does the rest.
    ShowUntil(lines < 0 ? last + by : last - std::min(by, last));
}

void MessagePane::AddButtons(Controls& bar) {
    constexpr int way = 46;
    bar.Buttons({{Older, ByPicture(), UpButton, [this] { Scroll(1); }},
                 {Newer, ByPicture(), DownButton, [this] { Scroll(-1); }}});
    const auto images = m_ui.Pictures(Thumb);
    bar.AddButton(Grip, images.normal.offset - bar.area().origin(),
                  {.kind = ButtonKind::Slider,
                   .images = images,
                   .onMove =
                       [this](button_type& moved) {
                           // With Oldest() at 106 and the end at 150, 44 lines are hidden, and a
                           // slider at half its way shows the lines up to 128.
                           const auto hidden = m_lines.end() - Oldest();
                           ShowUntil(Oldest() + hidden * static_cast<std::size_t>(moved.GetScrollValue()) /
                                                    Track::Whole);
                       },
                   .down = Track{.length = way}});
}

void MessagePane::Draw(const Canvas& screen) {
    const auto thumb = m_ui.table.at(Grip);
    const bool held = thumb && thumb->state == ButtonState::Pressed;
    const auto now = m_ui.clock.GetElapsedMs();
    // Holding the thumb counts as scrolling, so the pause can't run out meanwhile.
    if (held) m_read = now;
    if (m_last && now >= m_read + Patience) m_last.reset();

    const auto last = Last();
    // A held thumb is left to the player. If nothing is hidden, it rests at the end, which also
    // avoids a division by zero.
    if (const auto hidden = m_lines.end() - Oldest(); !held)
        m_ui.table.set_button_scroll_pos(
            Grip, hidden == 0 ? Track::Whole : static_cast<int>((last - Oldest()) * Track::Whole / hidden));
    Point at{Left, m_room.top};
    // Starts up to count() lines before the last, but not before the first line that exists.
    for (auto line = std::max(last - std::min(count(), last), m_lines.first()); line < last; ++line) {
        const auto& [kind, text, goesOn, lit] = m_lines[line];
        const auto icon = IconOf(kind);
        // Only the first line of a message has an icon. A guild's own mark, if there is one,
        // replaces the general picture.
        if (icon && !goesOn) {
            const auto& mark = m_marks.Of(GuildOf(kind));
            if (lit) screen.Fill(Rect::at(at + Point{-3, -1}, {14, 14}), PartyLight(now));
            if (mark.empty())
                screen.Picture(at + Point{0, 2}, m_icons[*icon]);
            else
                screen.Picture(at + Point{-2, 0}, mark);
        }
        const bool system = kind == LineKind::System && !goesOn;
        // The rest of a long line is indented, or it could pass for a line of the game or of another player.
        screen.Text({icon || goesOn ? BehindIcon : Left, at.y}, system ? "$BSystem:" + text : text);
        at.y += Step;
    }
}
