#pragma once
// The small files of the games: 33 bytes that nobody reads, how many groups there are, how many records each of them
// has, and the records, which are numbers.

#include "Data/DataFolder.h"

#include <vector>

struct NumberGroups {
    using Record = std::vector<std::int32_t>;
    std::vector<std::vector<Record>> groups; // empty when the file is missing or cut short
    bool exact = false;                      // and nothing is left over behind them
};

NumberGroups ReadNumberGroups(const DataFolder& folder, std::string_view name, std::size_t numbersInRecord);
