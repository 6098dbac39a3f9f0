/*
 * Stores two kinds of messages and draws them: up to eight lines at the top left, and notices with
 * a deadline in the middle of the screen. New lines pass through Add, which shortens them, makes
 * room and starts the flash. Draw first updates both timers and removes the notices whose time is
 * over, then draws what is left, so the ageing depends on Draw being called each frame.
 */
#include "World/Notices.h"

#include "Graphic/Quads.h"
#include "Support/TextCode.h"

#include <algorithm>

namespace {

constexpr std::size_t LongestText = 255;

} // namespace

// Both timers' functions hold this, so a copied object would go on changing the lines of the first
// one. That is why copying is deleted.
Notices::Notices(const FrameClock& clock)
    : m_clock{clock}, m_leaving{clock, 8000,
                                [this] {
                                    // The lines may have been cleared in the meantime, and
                                    // pop_front on an empty deque is undefined.
                                    if (!m_lines.empty()) m_lines.pop_front();
                                    return true;
                                }},
      m_fading{clock, 30, [this] {
                   // The flash starts at 240 and loses 8 a call, so it is gone after 30 calls. The
                   // difference is an int and can go below 0, where max stops it before the cast
                   // to a byte.
                   m_flash.alpha = static_cast<std::uint8_t>(std::max(m_flash.alpha - 8, 0));
                   for (auto& notice : m_timed) notice.flash = std::max(notice.flash - 1, 0);
                   return true;
               }} {}

void Notices::Add(std::string_view text, Colour flash) {
    if (text.empty()) return; // the data has no words for it
    if (m_lines.size() == MostLines) m_lines.pop_front();
    m_lines.emplace_back(CutText(text, LongestText));
    m_flash = {flash.red, flash.green, flash.blue, 240};
    m_leaving.Restart();
}

void Notices::add_notice_line(std::string_view text, Colour flash) {
    // The stored line was cut, so the new text must be cut too before comparing, or a long one
    // would never match. The equal line is taken out and added again: the list doesn't grow, but
    // the line flashes anew.
    if (!m_lines.empty() && m_lines.back() == CutText(text, LongestText)) m_lines.pop_back();
    Add(text, flash);
}

void Notices::add_notice_message(std::string_view text) { Add(text, Argb(0xFF0000FF)); }

void Notices::ShowTimedNotice(std::string_view text, bool on) {
    // Removing comes first in both cases. Showing a text again thus gives it a new deadline
    // instead of a second row, and hiding a text that isn't shown does nothing.
    std::erase_if(m_timed, [&](const TimedNotice& notice) { return notice.text == text; });
    if (on) m_timed.push_back({std::string{text}, Deadline::In(5, m_clock.GetElapsedMs())});
}

void Notices::Draw(const TextPainter& text) {
    m_leaving.Update();
    m_fading.Update();
    std::erase_if(m_timed,
                  [now = m_clock.GetElapsedMs()](const auto& notice) { return notice.end.IsOver(now); });
    if (!m_lines.empty()) DrawLines(text);
    DrawTimed(text);
}

void Notices::DrawLines(const TextPainter& text) const {
    constexpr Point corner{5, 25};
    constexpr int usual = 500, rim = 5, most = 800 - 2 * corner.x;
    const int step = text.fonts().Height(FontSlot::Standard) + 3;
    const int count = static_cast<int>(m_lines.size());
    int width = usual;
    for (const auto& line : m_lines) width = std::max(width, std::min(text.Width(line) + 2 * rim, most));
    draw_solid_quad(text.target(), Box::at(corner, {width, step * count + 7}), Argb(0x80404040));
    const Point newest = corner + Point{0, 4 + step * (count - 1)};
    if (m_flash.alpha > 0) draw_solid_quad(text.target(), Box::at(newest, {width, step}), m_flash);
    Point at = corner + Point{rim, 5};
    for (const auto& line : m_lines) {
        text.Draw(at, line, {.width = width - 2 * rim});
        at.y += step;
    }
}

void Notices::DrawTimed(const TextPainter& text) const {
    const int height = text.fonts().Height(FontSlot::Standard);
    // Chat sizes 0, 1 and 2 give 440, 360 and 280. The oldest notice is the lowest, and each later
    // one stands 20 higher.
    int y = 440 - 80 * std::clamp(chatSize, 0, 2);
    for (const auto& notice : m_timed) {
        const Colour green{0, 64, 0, static_cast<std::uint8_t>(notice.flash)};
        constexpr int middle = 400, usual = 422, most = 790;
        const int width = std::clamp(text.Width(notice.text) + 12, usual, most);
        const int left = middle - width / 2;
        draw_solid_quad(text.target(), Box::at({left, y - 5}, {width, height + 10}), Argb(0x80000000));
        draw_solid_quad(text.target(), Box::at({left + 2, y - 2}, {width - 4, height + 4}), green);
        text.Draw({middle + 5, y}, notice.text, {.align = Align::Centre, .width = width - 12});
        y -= 20;
    }
}

std::optional<std::string> NoticeMessage(Gain what, int value, const TextDeal& texts,
                                         const SkillProfile& skills) {
    constexpr int messages = 7, weapons = 6;
    // Gain counts from 1 and the texts from 0, so both must stay in the same order.
    const auto& pattern = texts.GetGameText(messages, static_cast<int>(what) - 1);
    switch (what) {
    case Gain::Mana:
    case Gain::LessMana:
        return Sprintf(pattern, value);
    case Gain::Weapon:
        return Sprintf(pattern, texts.GetGameText(weapons, value));
    case Gain::NewSkill: {
        const auto* skill = skills.FindSkillInfo(static_cast<std::uint32_t>(value));
        if (!skill || skill->name.empty()) return {};
        return Sprintf(pattern, skill->name);
    }
    default:
        return pattern;
    }
}
