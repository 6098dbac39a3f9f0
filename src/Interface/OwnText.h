#pragma once
// What windows say and the game's texts don't have.

#include "Support/TextCode.h"

inline auto OwnText(std::string_view utf8) {
    return [text = FromUtf8(utf8)] { return text; };
}
