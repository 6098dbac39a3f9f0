#pragma once
// The codes inside the game's texts: "$" and a character.
//
//     TextLook look;
//     for (TextWalk walk{text, Codes::Line}; auto piece = walk.Next();) {
//         look.Apply(piece->code, Codes::Line);
//         ... piece->text in that look

#include "Platform/Colour.h"

#include <optional>
#include <string>
#include <string_view>

// Texts for different places know different codes.
enum class Codes {
    None,      // "$" is a character like any other, as in what a player types
    Line,      // one line; all colours and outlines
    Clipped,   // one line in a list; fewer of them, and "$$" is a dollar sign
    Multiline, // the same, and links
    Stripped   // what is left out for measuring and for plain copies
};

std::string strip_color_codes(std::string_view text);

// The last code of a text ("$5"), to go on with in the next one; empty when there is none.
std::string last_color_code(std::string_view text);

bool is_color_code_char(char character);

// Each group of digits of "1,234,567" in its colour.
std::string color_digit_groups(std::string_view number);
std::string Money(std::uint64_t amount); // with commas, each thousand in its colour

// What stands between two codes, and the code in front of it (0 at the beginning and where a "$" isn't
// followed by a code).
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

// An outlined text is drawn around itself in its colour and then over that in the colour of its core.
struct TextLook {
    Colour colour = White;
    std::optional<Colour> core = {};
    bool outlined = false; // without a core's colour, the text only grows thicker

    void Apply(char code, Codes codes);
};
