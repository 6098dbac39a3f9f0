#pragma once
// What was said and what the game tells: the lines on the main bar. The newest is the last.
//
//     chat.lines.Add("$6You have learnt it"); // of the game
//
// Each line is as wide as the bar allows; what is longer goes on in the next one.

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// What a line is, by its number in the game's tables. Channels.h has the others.
namespace LineKind {
enum : int { Plain = 0, System = 5 };
}

struct ChatLine {
    int kind = LineKind::Plain;
    std::string text;
    bool goesOn = false; // begins in the line before
};

class MessageList {
public:
    static constexpr int Columns = 64;
    static constexpr std::size_t Most = 256, Kept = 128; // with so many lines, only the newest stay

    void Add(std::string_view text, int kind = LineKind::Plain);
    void Clear() { m_lines.clear(); }

    // Lines are counted from the first one that there ever was, so that a number always means the same line.
    std::size_t first() const { return m_end - m_lines.size(); }
    std::size_t end() const { return m_end; }
    const ChatLine& operator[](std::size_t number) const { return m_lines.at(number - first()); }

private:
    std::vector<ChatLine> m_lines;
    std::size_t m_end = 0;
};

// Breaks a text with colour codes, which go on in the next row.
std::vector<std::string> BreakMarked(std::string_view text, int columns);
