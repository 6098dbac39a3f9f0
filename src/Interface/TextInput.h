#pragma once
// A text that is being typed: bytes in code page 936, a caret and a selection. Places are numbers of bytes in
// front of them, always between two characters. A line break is "\r\n" and counts as one character.

#include <string>
#include <string_view>

struct TextRange {
    std::size_t first = 0;
    std::size_t last = 0; // behind its last character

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

    void Set(std::string_view text); // the caret stands behind it
    void SelectAll();

    // In place of the selection. False when the text would grow beyond the limit (0 is none).
    bool Type(std::string_view character, std::size_t maxBytes);
    // The selection, or the character behind the caret (1) or in front of it (-1). False when there is none.
    bool Erase(int direction);

    void MoveTo(std::size_t place, bool select); // from where the caret was, or goes on selecting
    void Step(int direction, bool select);       // one character; out of a selection to its end

private:
    void Replace(TextRange range, std::string_view by);

    std::string m_text;
    std::size_t m_caret = 0;
    std::size_t m_anchor = 0; // where the selection began
};
