#pragma once
// Shows that the client is waiting: eight dots in a circle, of which three are lit and run round.

#include "Graphic/Quads.h"
#include "Support/Beat.h"

class BusySpinner {
public:
    // `at` is the top left corner of the circle, which is 32 pixels wide.
    void Draw(const RenderTarget& target, Point at, const ImgRecord& dot, Milliseconds now);

private:
    int m_lit = 0; // index of the faintest lit dot
    Beat m_step{100};
};
