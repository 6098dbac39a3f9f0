#pragma once
// What a master makes, and how he speaks of it.

#include <cstdint>
#include <string>
#include <vector>

struct MakingState {
    // The kinds that are special; the others differ in their pictures and choices only.
    enum Kind { Jewels = 5, Tray = 6 };
    static constexpr int Squares = 9;

    std::uint16_t firstKey = 0, secondKey = 0; // the server's own, which it wants back with each request
    int master = 0;
    int kind = 0;
    int choice = 0;        // of what his things shall become, from 1; 0: none yet
    int squares = Squares; // that can be used: a thing has fewer for its jewels
    std::string title = {};
    std::vector<std::string> text = {}, message = {};
};
