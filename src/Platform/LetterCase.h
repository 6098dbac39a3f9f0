#pragma once
// Compares names of files, options and commands without regard to the case of ASCII letters, in every locale.

#include <algorithm>
#include <string>
#include <string_view>

constexpr char LowerCase(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + ('a' - 'A')) : c; }

inline std::string LowerCase(std::string text) {
    for (char& c : text) c = LowerCase(c);
    return text;
}

constexpr bool EqualIgnoringCase(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                      [](char x, char y) { return LowerCase(x) == LowerCase(y); });
}
