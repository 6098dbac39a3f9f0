#pragma once
// Splits a text into lines. An empty text has one empty line.

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

inline std::vector<std::string> SplitLines(std::string_view text) {
    std::vector<std::string> lines;
    for (std::size_t begin = 0; begin <= text.size();) {
        const auto end = std::min(text.find('\n', begin), text.size());
        lines.emplace_back(text.substr(begin, end - begin));
        begin = end + 1;
    }
    return lines;
}
