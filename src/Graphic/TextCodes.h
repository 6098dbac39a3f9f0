#pragma once
// Codes in the game's texts: a "$" and a character, which change the colour or the outline, or make a link.
//
//     TextLook look;
//     for (TextWalk walk{text, Codes::Line}; auto piece = walk.Next();) {
//         look.Apply(piece->code, Codes::Line);
//         ... draw piece->text with that look

#include "Platform/Colour.h"

#include <optional>
#include <string>
#include <string_view>

// Which codes are understood depends on where the text is shown.
enum class Codes {
    None,      // "$" is an ordinary character, as in what a player types
    Line,      // for one line; all colours and outlines
    Clipped,   // for one line in a list; fewer codes, and "$$" is a dollar sign
    Multiline, // like Clipped, with links
    Stripped   // the codes to remove for measuring and for plain copies
};

std::string strip_color_codes(std::string_view text);

// Nothing in the game uses the next two. The first returns the last code in a text ("$5"), with which the next text
// can continue; empty when there is none.
std::string last_color_code(std::string_view text);
bool is_color_code_char(char character);

// Gives each group of digits in "1,234,567" its own colour.
std::string color_digit_groups(std::string_view number);
std::string Money(std::uint64_t amount); // with commas, and each group of digits in its own colour

// The text between two codes, and the code in front of it. The code is 0 at the start of the text, and when
// the "$" isn't followed by a code.
struct TextPiece {
    char code = 0;
    std::string_view text;
};

class TextWalk {
public:
    TextWalk(std::string_view text, Codes codes) : m_rest{text}, m_codes{codes} {}
    std::optional<TextPiece> Next();

private:
    std::string_view m_rest;
    Codes m_codes;
};

// An outlined text is first drawn around its position in one colour, and then over that in the core's colour.
struct TextLook {
    Colour colour = White;
    std::optional<Colour> core = {};
    bool outlined = false; // without a core's colour the text only becomes bolder

    void Apply(char code, Codes codes);
};
