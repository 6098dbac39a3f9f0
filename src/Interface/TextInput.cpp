/*
 * Keeps a text with its caret and edits it by whole characters. The selection lies between
 * m_anchor and m_caret, in either order. Typing and erasing both end in Replace, which leaves the
 * caret behind the new text with nothing selected.
 */
#include "Interface/TextInput.h"

#include "Support/TextCode.h"

#include <algorithm>

std::size_t NextCharacter(std::string_view text, std::size_t at) {
    if (at >= text.size()) return text.size();
    return at + (text.substr(at).starts_with("\r\n") ? 2 : CharacterLength(text, at));
}

// Has to start at the beginning of the text: only from there is it clear where characters begin.
std::size_t PreviousCharacter(std::string_view text, std::size_t at) {
    std::size_t place = 0;
    // In "a\r\nb", 3 leads to 1: the walk stops at the last place whose next one isn't below 3.
    // For 0 the result is 0.
    for (auto next = place; (next = NextCharacter(text, place)) < at;) place = next;
    return place;
}

TextRange TextInput::selection() const { return {std::min(m_anchor, m_caret), std::max(m_anchor, m_caret)}; }

std::string_view TextInput::selected() const {
    return std::string_view{m_text}.substr(selection().first, selection().size());
}

void TextInput::Set(std::string_view text) {
    m_text = text;
    MoveTo(m_text.size(), false);
}

void TextInput::SelectAll() {
    m_anchor = 0;
    m_caret = m_text.size();
}

void TextInput::Replace(TextRange range, std::string_view by) {
    m_text.replace(range.first, range.size(), by);
    MoveTo(range.first + by.size(), false);
}

bool TextInput::Type(std::string_view character, std::size_t maxBytes) {
    // The selected bytes go, so they don't count: with a limit of 10, a full text with 2 bytes
    // selected still takes a two-byte character.
    if (maxBytes != 0 && m_text.size() - selection().size() + character.size() > maxBytes) return false;
    Replace(selection(), character);
    return true;
}

bool TextInput::Erase(int direction) {
    // Without a selection, a step selects the neighbouring character; at the end of the text it
    // selects nothing.
    if (selection().empty()) Step(direction, true);
    if (selection().empty()) return false;
    Replace(selection(), {});
    return true;
}

void TextInput::MoveTo(std::size_t place, bool select) {
    m_caret = std::min(place, m_text.size());
    if (!select) m_anchor = m_caret;
}

void TextInput::Step(int direction, bool select) {
    auto [first, last] = selection();
    if (!select && first != last) return MoveTo(direction < 0 ? first : last, false);
    MoveTo(direction < 0 ? PreviousCharacter(m_text, m_caret) : NextCharacter(m_text, m_caret), select);
}
