#pragma once
// Messages of the game to the player, drawn over the world.
//
//     world.Tell(TooPoor);                                       // a text of the game; it flashes red
//     world.Tell(HasJoined, NoticeColour::Green, name);          // with a value
//     world.notices.add_notice_line(words, NoticeColour::Blue);  // any other text
//     world.notices.ShowTimedNotice(text, true);                 // in the middle of the screen

#include "Data/Tables/ProfileTables.h"
#include "Data/TextDeal.h"
#include "Graphic/Text.h"
#include "Support/Deadline.h"
#include "Support/Timers.h"
#include "World/Gain.h"

#include <deque>

// The colours in which a new line can flash.
namespace NoticeColour {
inline constexpr Colour Blue = Argb(0xFF004080), Red = Argb(0xFF800000), BrightRed = Argb(0xFFFF0000),
                        Green = Argb(0xFF008000), Purple = Argb(0xFF800080);
}

class Notices {
public:
    static constexpr std::size_t MostLines = 8;

    explicit Notices(const FrameClock& clock);
    Notices(const Notices&) = delete;

    // Lines at the top left: the newest one flashes, and the oldest disappears after a while. A text that is
    // the same as the newest line isn't added again ...
    void add_notice_line(std::string_view text, Colour flash);
    void add_notice_message(std::string_view text); // ... but with this function it is
    void clear_notice_lines() { m_lines.clear(); }
    const std::deque<std::string>& lines() const { return m_lines; }

    // Shows a notice in the middle of the screen, above the chat, for five seconds or until it is hidden.
    void ShowTimedNotice(std::string_view text, bool on);
    void Clear() { // removes all notices when the hero leaves the world
        m_lines.clear();
        m_timed.clear();
    }
    int chatSize = 0; // size of the chat window, 0 to 2: the notices are above it

    void Draw(const TextPainter& text); // call it once a frame

private:
    struct TimedNotice {
        std::string text;
        Deadline end;
        int flash = 255;
    };
    void Add(std::string_view text, Colour flash);
    void DrawLines(const TextPainter& text) const;
    void DrawTimed(const TextPainter& text) const;

    const FrameClock& m_clock;
    std::deque<std::string> m_lines;
    Colour m_flash;
    std::vector<TimedNotice> m_timed;
    CMultiTimer m_leaving;
    CMultiTimer m_fading;
};

// The text about the hero's growth. The value is the amount of mana, the kind of weapon or the new skill. Nothing
// when that skill has no name.
std::optional<std::string> NoticeMessage(Gain what, int value, const TextDeal& texts,
                                         const SkillProfile& skills);
