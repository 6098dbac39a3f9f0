#pragma once
// A text while it is typed: bytes in code page 936, a caret and a selection. Positions count bytes and are
// always between two characters. A line break is "\r\n" and counts as one character.

#include <string>
#include <string_view>

struct TextRange {
    std::size_t first = 0;
    std::size_t last = 0; // the position after the last character

    friend bool operator==(TextRange, TextRange) = default;
    bool empty() const { return first == last; }
    std::size_t size() const { return last - first; }
};

std::size_t NextCharacter(std::string_view text, std::size_t at);
std::size_t PreviousCharacter(std::string_view text, std::size_t at);

class TextInput {
public:
    const std::string& text() const { return m_text; }
    std::size_t caret() const { return m_caret; }
    TextRange selection() const;
    std::string_view selected() const;

    void Set(std::string_view text); // the caret goes to the end
    void SelectAll();

    // Replaces the selection. False when the text would be longer than the limit; 0 means no limit.
    bool Type(std::string_view character, std::size_t maxBytes);
    // Deletes the selection, or the character after (1) or before (-1) the caret. False when there is none.
    bool Erase(int direction);

    void MoveTo(std::size_t place, bool select); // extends the selection or starts one at the caret
    void Step(int direction, bool select);       // one character, or to the end of the selection

private:
    void Replace(TextRange range, std::string_view by);

    std::string m_text;
    std::size_t m_caret = 0;
    std::size_t m_anchor = 0; // the fixed end of the selection
};
