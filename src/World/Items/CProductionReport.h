#pragma once
// How many things of each kind a player has made, and the level that follows from it.

#include <map>

class CProductionReport {
public:
    std::map<int, int> values; // by the kind of thing

    int GetValue(int kind) const; // -1 when there is none
    int GetLevel(int kind) const; // 0 to 10
};
