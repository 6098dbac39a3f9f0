#pragma once
// Forbidden words. Chat lines and names are checked before they are sent or shown.
//
//     if (words.FilterText(line)) Warn();

#include "Data/DataFolder.h"

#include <string>
#include <vector>

class c_refword {
public:
    // Without the file nothing is forbidden. False when the file is damaged, which ends the client.
    bool Load(const DataFolder& folder);

    // Replaces forbidden words by "-" and returns true when there were any. Ignores commands ("/...").
    bool FilterText(std::string& text) const;

    bool check_char_name(std::string name) const; // whether a character may have this name

private:
    std::vector<std::string> m_words; // the first word that matches is replaced
};
