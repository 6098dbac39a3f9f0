#pragma once
// Data shown over the picture. On the developers' network F8 switches between the marks of the zone's cells,
// the drawing order, the state of the frame, and nothing.

#include "Places/FrameRate.h"
#include "Play/GameTools.h"
#include "World/DrawObjects.h"

class DisplayModes {
public:
    struct Services {
        const GameTools& game;
        const DrawObjectBuffer& drawn;
        const FrameRate& frameRate;
        const PixelBuffer& picture;
        bool inHouse;
    };
    explicit DisplayModes(const Services& services);

private:
    enum class Mode { Off, Cells, DrawList, Statistics, Count };

    void StepDisplayMode();
    void Draw(const RenderTarget& screen) const;
    void DrawZoneCellNumbers(const Canvas& view) const;
    void DrawDrawListBoxes(const Canvas& view) const;
    void DrawStatistics(const Canvas& screen) const;

    const Services m_with;
    Mode m_mode = Mode::Off;
    PlaceHooks<DisplayModes> m_places;
};
