#pragma once
// What the game tells the player over the view of the world.
//
//     world.Tell(TooPoor);                                       // a text of the game, flashes red
//     world.Tell(HasJoined, NoticeColour::Green, name);          // with a value
//     world.notices.add_notice_line(words, NoticeColour::Blue);  // somebody's own words
//     world.notices.ShowTimedNotice(text, true);                 // stays until told to go

#include "Data/Tables/ProfileTables.h"
#include "Data/TextDeal.h"
#include "Graphic/Text.h"
#include "Network/MarkedTexts.h"
#include "Support/Timers.h"

#include <deque>

// What a new line flashes in.
namespace NoticeColour {
inline constexpr Colour Blue = Argb(0xFF004080), Red = Argb(0xFF800000), BrightRed = Argb(0xFFFF0000),
                        Green = Argb(0xFF008000), Purple = Argb(0xFF800080);
}

class Notices {
public:
    static constexpr std::size_t MostLines = 8;

    explicit Notices(const FrameClock& clock);
    Notices(const Notices&) = delete;

    // At the top left: the newest line flashes, the oldest goes after a while. What the newest one says isn't
    // said again, ...
    void add_notice_line(std::string_view text, Colour flash);
    void add_notice_message(std::string_view text); // ... unless it happened again
    void clear_notice_lines() { m_lines.clear(); }
    const std::deque<std::string>& lines() const { return m_lines; }

    // In the middle, above the chat.
    void ShowTimedNotice(std::string_view text, bool on);
    void Clear() { // all of them: the world is left
        m_lines.clear();
        m_timed.clear();
    }
    int chatSize = 0; // of its window, 0 to 2: they stand on it

    void Draw(const TextPainter& text); // with each frame

private:
    struct TimedNotice {
        std::string text;
        int flash = 240;
    };
    void Add(std::string_view text, Colour flash);
    void DrawLines(const TextPainter& text) const;
    void DrawTimed(const TextPainter& text) const;

    std::deque<std::string> m_lines;
    Colour m_flash;
    std::vector<TimedNotice> m_timed;
    CMultiTimer m_leaving;
    CMultiTimer m_fading;
};

// What happened to the hero, by its number: 1 and 9 name a number, 5 an item, 7 a skill. Nothing for a skill
// without a name.
std::optional<std::string> NoticeMessage(int type, std::uint32_t value, const TextDeal& texts,
                                         const SkillProfile& skills, const MarkedTexts& marked);
