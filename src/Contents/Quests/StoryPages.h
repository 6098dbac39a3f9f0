#pragma once
// What somebody tells comes from the server line by line. This makes the pages of it that the player turns.

#include <algorithm>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Numbers of pictures; of those that nobody has, none is shown.
struct StoryPictures {
    static constexpr int None = -1;

    int scene = None;
    int portrait = None;
    int figure = None; // in place of the portrait

    friend bool operator==(const StoryPictures&, const StoryPictures&) = default;
};

struct StoryLine {
    // Begins a page with the speaker's name, or says something. Some end their page, and some of these want its
    // buttons in the middle.
    enum Kind { Speaker = -1, Says, Ends, EndsInTheMiddle };

    int kind = Says;
    std::string text;
    StoryPictures pictures = {}; // of a speaker
    int answer = 0;              // what the server hears when the story ends with this line
};

struct StoryPage {
    std::string speaker = {};
    StoryPictures pictures = {};
    std::vector<std::string> lines = {};
    bool buttonsInTheMiddle = false;

    friend bool operator==(const StoryPage&, const StoryPage&) = default;
};

std::vector<StoryPage> MakePages(std::span<const StoryLine> lines);
