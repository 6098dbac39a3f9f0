#pragma once
// How much somebody has made of each kind of thing, and which level that is.

#include <map>

class CProductionReport {
public:
    std::map<int, int> values; // by the kind of thing

    int GetValue(int kind) const; // -1 when there is none
    int GetLevel(int kind) const; // 0 to 10
};
