#pragma once
// How a text falls into lines where it may be only so wide. All characters of the game's fonts are one or two
// columns wide, so nothing has to be measured.

#include "Interface/TextInput.h"

#include <vector>

int Columns(std::string_view text);

// Breaks where the text does, else behind a blank or beside a wide character, else anywhere. There is always
// a line, be it an empty one.
std::vector<TextRange> BreakLines(std::string_view text, int columns);
