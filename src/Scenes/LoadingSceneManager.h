#pragma once
// The screens that are shown while the game is loading: first the logos, then a screen with a progress bar.
//
//     LoadingSceneManager scenes{images, clock, progress};
//     scenes.Draw(canvas);                // in each frame
//     if (scenes.finished()) ...

#include "Data/Images.h"
#include "Data/LoadingThread.h"
#include "Interface/Canvas.h"
#include "Support/Clock.h"

class LoadingSceneManager {
public:
    LoadingSceneManager(const ImageSource& source, const FrameClock& clock, LoadingProgress& progress);

    void Draw(const Canvas& screen);
    bool finished() const { return m_current == 0; }

private:
    void SetScene(int number);
    void Update();
    void DrawGroup(const Canvas& screen, int group, int alpha) const;

    ImageSource m_source;
    const FrameClock& m_clock;
    LoadingProgress& m_progress;

    int m_current = 0; // counted from 1
    CImageData m_images;
    Milliseconds m_start = 0;
    int m_fade = 0;
    std::optional<Milliseconds> m_faded; // when the scene had completely faded
};
