#pragma once
// Marks a text in the game's code page where UTF-8 is expected. It is converted when it is written:
//
//     log.Print("RECV::P_TRADE %s", GameText{name});

#include "Support/TextCode.h"

class GameText {
public:
    explicit GameText(std::string_view text) : m_text{text} {}
    operator std::string() const { return ToUtf8(m_text); }

private:
    std::string_view m_text;
};
