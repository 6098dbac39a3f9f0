#pragma once
// A page of the help book, laid out once: where each word stands and which of them lead to other pages.

#include "Interface/Canvas.h"

struct HelpPage {
    static constexpr int LineHeight = 14;

    struct Piece {
        int line;
        int left, right;
        std::string text; // with the codes that it is drawn with
        FontSlot font;
        int link; // its number; -1: none
    };
    int lines = 0;
    std::vector<Piece> pieces = {};      // line by line
    std::vector<std::string> links = {}; // the names of their pages

    // What lies at a place of the page; -1: no link.
    int LinkAt(Point at) const;
    // The lines from the first one on, with one link lit up.
    void Draw(const Canvas& canvas, int first, int count, int lit) const;
};

HelpPage LayOut(std::string_view text, const CFontMng& fonts);
