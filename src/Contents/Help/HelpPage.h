#pragma once
// A page of the help book with its layout: the position of each word, and its links.

#include "Interface/Canvas.h"

struct HelpPage {
    static constexpr int LineHeight = 14;

    struct Piece {
        int line;
        int left, right;
        std::string text; // with colour codes
        FontSlot font;
        int link; // index of the link; -1: none
    };
    int lines = 0;
    std::vector<Piece> pieces = {};      // line by line
    std::vector<std::string> links = {}; // names of the linked pages

    // The link at this position; -1: none.
    int LinkAt(Point at) const;
    // Draws `count` lines from `first` on, and highlights one link.
    void Draw(const Canvas& canvas, int first, int count, int lit) const;
};

HelpPage LayOut(std::string_view text, const CFontMng& fonts);
