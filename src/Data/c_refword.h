#pragma once
// Words that nobody shall read. Chat lines and names go through it before they are sent or shown.
//
//     if (words.FilterText(line)) Warn();

#include "Data/DataFolder.h"

#include <string>
#include <vector>

class c_refword {
public:
    // Without the file nothing is forbidden. False when it is damaged, which ends the client.
    bool Load(const DataFolder& folder);

    // Puts "-" in place of each forbidden word. True when there was one. Commands ("/...") stay as they are.
    bool FilterText(std::string& text) const;

    bool check_char_name(std::string name) const; // whether somebody may be called so

private:
    std::vector<std::string> m_words; // the first that fits counts
};
