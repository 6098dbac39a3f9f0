#pragma once
// A picture by the set that holds it, its group and its number: {"CommonUIBack", 0, 1}.

#include <string>

struct PictureId {
    std::string set = {};
    int group = 0;
    int number = 0;

    bool empty() const { return set.empty(); }
};
