#pragma once
// The codes inside the game's texts: "$" and a character.

#include "Platform/Colour.h"

#include <string>
#include <string_view>

// Which codes a text may hold. None: "$" is a character like any other, as in what a player types.
enum class Codes { None, Line, Clipped, Multiline };

// What is left of a text for measuring and for plain copies.
std::string strip_color_codes(std::string_view text);

// The last code of a text ("$5"), to go on with in the next one; empty when there is none.
std::string last_color_code(std::string_view text);

bool is_color_code_char(char character);
