#pragma once
// Animals and other creatures. Each has its own body, but they share their motions.

#include "TestWorld/Art.h"
#include "TestWorld/ArtSolid.h"

namespace Art {

inline constexpr Vec DarkEye = Rgb(0x1D1210);

// The state of a beast's body at a time from 0 to 1.
struct Moment {
    Action action;
    float time;
    float breath = 0; // while standing
    float stride = 0; // while running
    float forward = 0;
    float rise = 0;
    float pitch = 0; // raises the front
    float roll = 0;  // falls to the side
    float bite = 0;

    Moment(Action action, float time);
};

// Sizes of a body with four legs. Lengths and widths are halved.
struct FourLegs {
    float length;
    float height; // of the shoulders
    float thick;
    float head;
    float snout;
    float neck; // how far the head is above the shoulders
    float ears;
    float tail;
    float tailThick;
    float ruff = 0; // long fur at neck and cheeks
    Vec coat;
    Vec belly;
    Vec eye = Rgb(0xF2B53A);
    bool stripes = false;
    bool tusks = false;
    bool mane = false;
    bool roundEars = false;
};

void BuildFourLegs(Solid& solid, const FourLegs& beast, const Moment& now);
void BuildApe(Solid& solid, const Moment& now, Vec coat, float size, bool burns);
void BuildSnake(Solid& solid, const Moment& now);
void BuildSlime(Solid& solid, const Moment& now);
void BuildToad(Solid& solid, const Moment& now);
void BuildSpider(Solid& solid, const Moment& now);
void BuildGhost(Solid& solid, const Moment& now);

void BuildBeast(Solid& solid, Dweller beast, const Moment& now);
Figure DrawBeast(Dweller beast);

} // namespace Art
