#pragma once
// Lines that the player has typed before and can bring back with a key.

#include <deque>
#include <string>
#include <string_view>
#include <vector>

// The last hundred different lines.
class CChatHistory {
public:
    static constexpr std::size_t Most = 100;

    void Add(std::string_view line);
    std::string Older(); // stops at the oldest
    std::string Newer(); // ends with an empty line

private:
    std::deque<std::string> m_lines;
    std::size_t m_recalled = 0; // position of the recalled line, counted from the newest; 0: none
};

// The names in the player's whispers, sent and received, as the beginning of the next whisper: "'Li ".
class WhisperNames {
public:
    static constexpr std::size_t Most = 32;

    void remember_whisper_name(std::string_view name, bool rewind);
    void Rewind() { m_place = m_names.size(); }
    std::string Step(int by);                                         // starts again after the last name
    const std::vector<std::string>& names() const { return m_names; } // the newest is the last

private:
    std::vector<std::string> m_names;
    std::size_t m_place = 0;
};
