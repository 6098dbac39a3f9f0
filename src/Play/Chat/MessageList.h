#pragma once
// The message list on the main bar, with the chat and the game's messages. The newest line is the last.
//
//     chat.lines.Add("$6You have learnt it"); // a message of the game
//
// Text that is too long for the bar continues in the next line.

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// Kinds of lines, as the game's tables number them. Channels.h has the others.
namespace LineKind {
enum : int { Plain = 0, System = 5 };
}

struct ChatLine {
    int kind = LineKind::Plain;
    std::string text;
    bool goesOn = false; // continues the previous line
    bool lit = false;    // with a light behind its icon
};

class MessageList {
public:
    static constexpr int Columns = 64;
    static constexpr std::size_t Most = 256, Kept = 128; // at `Most` lines only the newest `Kept` stay

    void Add(std::string_view text, int kind = LineKind::Plain, bool lit = false);
    void Clear() { m_lines.clear(); }

    // Lines are numbered from the very first one, including deleted lines, so a line's number never changes.
    std::size_t first() const { return m_end - m_lines.size(); }
    std::size_t end() const { return m_end; }
    const ChatLine& operator[](std::size_t number) const { return m_lines.at(number - first()); }

private:
    std::vector<ChatLine> m_lines;
    std::size_t m_end = 0;
};
