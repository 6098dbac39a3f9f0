#pragma once
// Eight dots in a circle, three of them lit and running: the client waits for something.

#include "Graphic/Quads.h"
#include "Support/Clock.h"

class BusySpinner {
public:
    // The circle is 32 pixels wide; the place is its top left corner, to which each dot is added.
    void Draw(const RenderTarget& target, Point at, const ImgRecord& dot, Milliseconds now);

private:
    int m_lit = 0; // the faintest of the three
    Milliseconds m_stepped = 0;
};
