#pragma once
// Reads the small files of the mini games: the common header, the number of groups, the number of records of
// each group, and the records, which consist of numbers.

#include "Data/DataFolder.h"

#include <vector>

struct NumberGroups {
    using Record = std::vector<std::int32_t>;
    std::vector<std::vector<Record>> groups; // empty when the file is missing or too short
    bool exact = false;                      // the file has no bytes left over
};

NumberGroups ReadNumberGroups(const DataFolder& folder, std::string_view name, std::size_t numbersInRecord);
