#pragma once
// Breaks a text into lines of limited width. All characters of the game's fonts are one or two columns wide,
// so nothing has to be measured.

#include "Interface/TextInput.h"

#include <vector>

int Columns(std::string_view text);

// Breaks at line breaks, or after a blank, or beside a wide character, or anywhere if there is no other way.
// An empty text has one empty line.
std::vector<TextRange> BreakLines(std::string_view text, int columns);

// Breaks a text with colour codes. The colour continues in the next line.
std::vector<std::string> BreakMarked(std::string_view text, int columns);

// Breaks lines that are too long for a box, as long as that makes no more than `most` lines.
std::vector<std::string> FitLines(const std::vector<std::string>& lines, int columns, std::size_t most);
