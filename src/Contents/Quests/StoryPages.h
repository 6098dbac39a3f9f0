#pragma once
// The server sends stories line by line. This divides the lines into pages.

#include <algorithm>
#include <optional>
#include <span>
#include <string>
#include <vector>

// Numbers of pictures. A number without a picture shows nothing.
struct StoryPictures {
    static constexpr int None = -1;

    int scene = None;
    int portrait = None;
    int figure = None; // replaces the portrait

    friend bool operator==(const StoryPictures&, const StoryPictures&) = default;
};

struct StoryLine {
    // A line starts a page with the speaker's name, or is spoken. Some lines end their page, and some of
    // those put the buttons in the middle.
    enum Kind { Speaker = -1, Says, Ends, EndsInTheMiddle };

    int kind = Says;
    std::string text;
    StoryPictures pictures = {}; // for the line with the speaker's name
    int answer = 0;              // is sent to the server when the story ends with this line
};

struct StoryPage {
    std::string speaker = {};
    StoryPictures pictures = {};
    std::vector<std::string> lines = {};
    bool buttonsInTheMiddle = false;

    friend bool operator==(const StoryPage&, const StoryPage&) = default;
};

std::vector<StoryPage> MakePages(std::span<const StoryLine> lines);
