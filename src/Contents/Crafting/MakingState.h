#pragma once
// What a master can make, and the master's texts.

#include <cstdint>
#include <string>
#include <vector>

struct MakingState {
    // Special kinds. The others only differ in pictures and choices.
    enum Kind { Jewels = 5, Tray = 6 };
    static constexpr int Squares = 9;

    std::uint16_t firstKey = 0, secondKey = 0; // numbers from the server that each request must return
    int master = 0;
    int kind = 0;
    int choice = 0;        // the chosen result, from 1; 0: none yet
    int squares = Squares; // how many squares can be used; for setting jewels it depends on the item
    std::string title = {};
    std::vector<std::string> text = {}, message = {};
};
