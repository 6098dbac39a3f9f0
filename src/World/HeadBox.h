#pragma once
// A box with rows of text over a character's head, for names, titles, signs and speech. It always stays on
// the screen.
//
//     const HeadRow rows[] = {{"Li Wei"}, {"Mei", Argb(0x400080FF)}};
//     const Rect box = DrawHeadBox(text, head, rows, {Argb(0x50202020)});

#include "Data/Images.h"
#include "Graphic/Text.h"
#include "Support/Clock.h"

#include <span>

struct HeadRow {
    std::string text;         // can contain colour codes
    Colour light{0, 0, 0, 0}; // colour behind the row
    ImgRecord mark = {};      // a guild's mark in front of the text
    bool ally = false;        // belongs to the hero's party: a light stands there, behind the guild's mark
    ImgRecord team = {};      // a team's mark, before everything else
};

struct HeadBoxLook {
    Colour ground;
    bool framed = false;
    Colour allies = White; // the light of the hero's party
};

// The light of the hero's party glows in one colour after the other.
Colour PartyLight(Milliseconds now);
inline constexpr Size PartyLightSize{16, 16};

// The box stands with its lower edge on the point `head`, if there is room.
Rect HeadBoxArea(const TextPainter& text, Point head, std::span<const HeadRow> rows);
Rect DrawHeadBox(const TextPainter& text, Point head, std::span<const HeadRow> rows, const HeadBoxLook& look);
