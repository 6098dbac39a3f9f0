#pragma once
// Texts of windows that the game's tables don't contain.

#include "Support/TextCode.h"

inline auto OwnText(std::string_view utf8) {
    return [text = FromUtf8(utf8)] { return text; };
}
